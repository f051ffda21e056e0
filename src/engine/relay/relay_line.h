#pragma once

#include <memory>
#include <optional>
#include <string>

#include "engine/net/address.h"

namespace engine {

// A client's connection to the relay service. It begins with the object and ends with it. Looked at from the main
// thread only; whole messages go in and out, in order.
class RelayLine {
 public:
  enum class State { Opening, Open, Ended };
  struct Arrival {
    std::string message;
    double time;  // when it came, on this line's clock; it may have waited for a slow frame since
  };

  virtual ~RelayLine() = default;
  virtual State state() const = 0;
  virtual double time() const = 0;  // seconds
  virtual void send(const std::string& message) = 0;
  virtual std::optional<Arrival> receive() = 0;  // also what is left after the end
};

// Over TCP.
std::unique_ptr<RelayLine> openRelayLine(const IpAddress& address, int port);

}  // namespace engine
