#pragma once

#include <cstdint>
#include <optional>
#include <vector>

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

  void add(const Fault& fault) { waiting_.push_back(fault); }
  std::optional<Fault> take(std::int64_t idx, client::Protocol message);

 private:
  std::vector<Fault> waiting_;
};

}  // namespace peers
