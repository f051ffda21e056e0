#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "net/socket/server_address.h"

namespace client {

// The game socket servers of one region.
struct ClientElement {
  ServerAddress m_kRealTimeServer;                 // the village's entry
  std::vector<ServerAddress> m_listChatServer;     // which host the village's channels
  std::vector<ServerAddress> m_listPVPServer;      // card battle
  std::vector<ServerAddress> m_listMMOGameServer;  // games in rooms

  // An unknown place gives the first server, an empty list one that can't be reached.
  static const ServerAddress& GetServer(const std::vector<ServerAddress>& listServer, std::int32_t iIndex);
};

// All regions, as start-up found them in the server information.
class ClientInfo {
 public:
  inline static std::vector<ClientElement> ms_listRegion;
  inline static std::int32_t m_curRegion = -1;           // -1: none chosen yet
  inline static std::int32_t m_curChatServerIndex = -1;  // -1: the village hasn't assigned one yet
  inline static std::string ms_strLocalTestHost = "127.0.0.1";

  static const ClientElement* GetClientRegion(std::int32_t iRegion);
  static const ClientElement* GetCurrentClientRegion() { return GetClientRegion(m_curRegion); }

  // For a scene that is started by itself: a user without an account, and the servers on one host.
  static void DefaultSetting();
};

}  // namespace client
