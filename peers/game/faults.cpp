/*
 * Finds the fault ordered earliest among those that fit a message and its receiver, and removes it
 * while handing it over.
 */
#include "peers/game/faults.h"

#include <algorithm>

namespace peers {

std::optional<Fault> Faults::take(std::int64_t idx, client::Protocol message) {
  const auto found = std::find_if(waiting_.begin(), waiting_.end(), [&](const Fault& fault) {
    return fault.message == message && (fault.idx == 0 || fault.idx == idx);
  });
  if (found == waiting_.end()) return std::nullopt;
  const Fault fault = *found;
  waiting_.erase(found);
  return fault;
}

}  // namespace peers
