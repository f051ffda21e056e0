#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "engine/core/math.h"

namespace client {

enum class eConnectTarget : std::int32_t { None, Village, Memory, MMOGame };

// The user who has logged in, always as the store knows it.
struct OwnUser {
  operator std::int64_t() const;
};

// The receiving side of the game socket: what its messages and the scenes share, and the dispatch.
class PacketProcess {
 public:
  static constexpr int g_iMaxProcessTryCountCount = 30;  // messages handled a frame

  inline static constexpr OwnUser g_lIdx{};      // as this connection's messages name the user
  inline static std::int32_t g_iChannel = -1;    // of the village; -1: in none
  inline static std::int32_t g_iNextScene = -2;  // the stage to go to once the server agrees; below -1: none

  // The tent that the user is in. The own one is kept as it was pitched, to be pitched again.
  inline static bool ms_bInTent = false;
  inline static std::int64_t ms_lTentSeq = 0;
  inline static std::int32_t ms_iMyTentID = 0;
  inline static engine::Vec3 ms_vMyTentPos{0};
  inline static std::string ms_strMyTentTitle;
  inline static std::string ms_strMyTentPW;
  static void LeaveTent() {
    ms_bInTent = false;
    ms_lTentSeq = 0;
    g_iNextScene = -2;
  }

  inline static std::int32_t g_iPVPRoomID = -1;
  inline static std::int32_t g_iMMOGameRoomID = -1;

  // From now on only this target's messages have handlers.
  static void Register(eConnectTarget eTarget);
  // Handles what has been received. One broken message ends the frame's work.
  static void PacketParsing();

  // Adds a line to the chat log of this hour.
  static void SaveChat(std::string_view strChatText);
};

}  // namespace client
