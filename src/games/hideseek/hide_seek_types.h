#pragma once

#include <cstdint>
#include <string>

namespace client {

// Why a match has ended. The numbers travel over the game socket.
enum class eHideSeekResult : std::int32_t {
  None = -1,
  Draw,       // somebody left before the seeking
  TimeOver,   // the hiders win
  AllCaught,  // the seeker wins
  SeekerOut   // the hiders win
};

// The phases that the server leads to. Their numbers travel, too; higher ones are only kept.
inline constexpr std::uint8_t kHidePhase = 1, kSeekPhase = 2;

// One player at the end of a match.
struct HideSeekResultData {
  std::int64_t m_lIdx = 0;
  std::int32_t m_iUserIndex = 0;
  std::string m_strName;
  bool m_bSeeker = false;
  bool m_bAlive = false;  // never caught
  bool m_bConnected = true;
  std::int64_t m_lRewardCount = 0;
};

}  // namespace client
