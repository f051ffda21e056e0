/*
 * Finds regions and servers by an index that may be out of range: a bad region gives null, a bad
 * server index a fallback.
 */
#include "net/socket/client_info.h"

#include "engine/core/clock.h"
#include "engine/core/random.h"
#include "net/web/recv_global_data.h"

namespace client {

const ServerAddress& ClientElement::GetServer(const std::vector<ServerAddress>& listServer, std::int32_t iIndex) {
  // Static, because the caller gets a reference that has to outlive this call.
  static const ServerAddress kNone;
  if (listServer.empty()) return kNone;
  const auto index = static_cast<std::size_t>(iIndex);
  return iIndex >= 0 && index < listServer.size() ? listServer[index] : listServer.front();
}

const ClientElement* ClientInfo::GetClientRegion(std::int32_t iRegion) {
  const auto index = static_cast<std::size_t>(iRegion);
  return iRegion >= 0 && index < ms_listRegion.size() ? &ms_listRegion[index] : nullptr;
}

void ClientInfo::DefaultSetting() {
  engine::Random& random = engine::Random::shared();
  random.seed(static_cast<std::uint64_t>(engine::Clock::current().ticks()));
  // Users are told apart by this number, so the clock's seed keeps two local clients from drawing
  // the same one by rule.
  RecvGlobalData::Instance().m_lIdx = random.range(1, 1000000);
  RecvGlobalData::Instance().m_strNickname = "localtest";
  if (!ms_listRegion.empty()) return;
  // The capture is initialised once, so one host lookup serves all the addresses.
  const auto server = [address = engine::lookUpHost(ms_strLocalTestHost)](int iPort) {
    return ServerAddress{ms_strLocalTestHost, iPort, address};
  };
  ms_listRegion.push_back({server(12002), {server(12002)}, {server(12100)}, {server(12200)}});
}

}  // namespace client
