#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <vector>

#include "engine/core/steady_time.h"
#include "net/socket/protocol.h"

namespace peers {

// Mishaps on the way to a client, ordered by a test. Each happens once.
struct Fault {
  enum class Kind { Drop, Delay, WrongChecksum };
  Kind kind = Kind::Drop;
  std::int64_t idx = 0;  // 0 = the first client that it fits
  client::Protocol message{};
  double seconds = 0;
};

class Faults {
 public:
  bool keepAlives = true;
  double lag = 0;  // seconds by which every answer comes later, as over a slow line
  std::function<double()> clock = engine::steadySeconds;

  void add(const Fault& fault) { waiting_.push_back(fault); }
  std::optional<Fault> take(std::int64_t idx, client::Protocol message);

 private:
  std::vector<Fault> waiting_;
};

}  // namespace peers
