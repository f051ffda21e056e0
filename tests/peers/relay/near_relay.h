#pragma once

#include <deque>
#include <memory>
#include <optional>
#include <string>
#include <utility>

#include "engine/relay/relay_line.h"
#include "peers/relay/relay_service.h"

namespace peers {

// The relay service without sockets, on a clock of its own: hours of play pass in a moment, and always alike.
class NearRelay {
 public:
  RelayService service;

  double now() const { return now_; }
  void advance(double seconds) { service.advance(now_ += seconds); }

  std::unique_ptr<engine::RelayLine> open() { return std::make_unique<Line>(*this); }

 private:
  class Line : public engine::RelayLine {
   public:
    explicit Line(NearRelay& relay)
        : relay_(relay),
          guest_(relay.service.enter({[this](const std::string& message) {
                                        arrived_.push_back({message, relay_.now_});
                                      },
                                      [this] { cut_ = true; }})) {}
    ~Line() override {
      if (guest_) relay_.service.leave(*guest_);
    }
    State state() const override { return guest_ && !cut_ ? State::Open : State::Ended; }
    double time() const override { return relay_.now_; }
    void send(const std::string& message) override {
      if (state() == State::Open) relay_.service.receive(*guest_, message);
    }
    std::optional<Arrival> receive() override {
      if (arrived_.empty()) return std::nullopt;
      Arrival first = std::move(arrived_.front());
      arrived_.pop_front();
      return first;
    }

   private:
    NearRelay& relay_;
    std::deque<Arrival> arrived_;
    bool cut_ = false;
    RelayService::Guest* guest_;
  };

  double now_ = 0;
};

}  // namespace peers
