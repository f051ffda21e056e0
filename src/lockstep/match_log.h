#pragma once

#include <cstdint>
#include <functional>
#include <iosfwd>
#include <optional>
#include <span>
#include <string_view>
#include <vector>

#include "fixed/ifloat.h"

namespace client {

class LockStepSimulator;
class PlayerBase;

// Writes a match down as one line a bundle and a frame, with a hash of the game's state. It never leaves the device:
// two devices' logs side by side name the first frame in which their games differ, and a log alone plays the match
// again.
class MatchLog {
 public:
  MatchLog(std::ostream& out, IFloat fOneFrameTick);

  void AddBundle(std::span<const std::uint8_t> bytes);  // executed before the next frame
  void AddPlayerLeft(bool bMovedUp);                    // this device's player takes the place of the first
  void AddFrame(std::int32_t iFrame, std::uint64_t lHash);

 private:
  std::ostream& m_out;
};

std::vector<std::uint8_t> ReadLoggedBundle(std::string_view strHex);  // the text behind "bundle"

// The first frame for which the logs name different states, if any. Once a player has left, each game goes its own way.
std::optional<std::int32_t> FindFirstDifference(std::istream& first, std::istream& second);

// Plays a log with a game that stands as it did before the first frame. Gives the first frame that went another way.
struct MatchReplay {
  std::int32_t iFrames = 0;
  std::optional<std::int32_t> firstDifference;
};
MatchReplay ReplayMatch(std::istream& log, LockStepSimulator& kSimulator,
                        const std::function<PlayerBase*(int iPlayerID)>& funcGetPlayer);

}  // namespace client
