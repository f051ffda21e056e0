#pragma once

#include <cstdint>
#include <string>

#include "net/socket/room_values.h"

namespace client {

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
