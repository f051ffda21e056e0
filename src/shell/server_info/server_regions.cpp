/*
 * Turns the children of the root element into ClientElements, each with one realtime server and
 * lists of chat, PVP and MMO game servers. ReadServerRegions makes a ServerAttributes and a
 * short-lived RegionReader for each element, and the reader asks for attributes by names it puts
 * together. A fault isn't returned by the single reads but stays in the ServerAttributes, where
 * List looks to end its loop and ReadServerRegions looks after each region.
 */
#include "shell/server_info/server_regions.h"

#include <optional>

#include "engine/data/xml.h"
#include "engine/net/address.h"
#include "shell/server_info/server_attributes.h"

namespace client {
namespace {

class RegionReader {
 public:
  RegionReader(ServerAttributes& kAttributes, bool bDev)
      : m_kAttributes(kAttributes), m_strStart(bDev ? "" : "live_") {}

  ClientElement Read() {
    // Only older clients use these counts, but they must be there.
    m_kAttributes.Number("chatRoomcount");
    m_kAttributes.Number("pvpRoomcount");
    ClientElement region;
    region.m_kRealTimeServer = Address("realtime", "", m_kAttributes.Number("realtimedns") == 1);
    region.m_listChatServer = List("chat");
    region.m_listPVPServer = List("pvp");
    region.m_listMMOGameServer = List("mmogame");
    return region;
  }

 private:
  std::vector<ServerAddress> List(const std::string& strKind) {
    const int count = m_kAttributes.Number(strKind + "count");
    const bool lookUp = m_kAttributes.Number(strKind + "dns") == 1;
    std::vector<ServerAddress> list;
    // Where the count is too high, the first missing server is a fault and ends the loop.
    for (int i = 1; i <= count && m_kAttributes.GetFault().empty(); ++i) {
      list.push_back(Address(strKind, std::to_string(i), lookUp));
    }
    return list;
  }

  ServerAddress Address(const std::string& strKind, const std::string& strNumber, bool bLookUp) {
    ServerAddress server;
    // Only the host's attribute takes the start. For chat server 2 without bDev the host comes
    // from "live_chatip2", the port from "chatport2".
    server.m_strHost = m_kAttributes.Text(m_strStart + strKind + "ip" + strNumber);
    server.m_iPort = m_kAttributes.Number(strKind + "port" + strNumber);
    if (bLookUp) server.m_kAddress = engine::lookUpHost(server.m_strHost);
    // A host that was looked up is kept as the address's text; if the look-up gave none, the name
    // stays.
    if (server.m_kAddress) server.m_strHost = server.m_kAddress->text();
    return server;
  }

  ServerAttributes& m_kAttributes;
  std::string m_strStart;
};

}  // namespace

std::string ReadServerRegions(engine::Xml kRoot, bool bDev, std::vector<ClientElement>& listRegion) {
  for (const engine::Xml element : kRoot) {
    if (element.attributeCount() == 0) continue;
    ServerAttributes attributes(element);
    // The region goes in before the fault is checked, so a faulty one stays in the list and is
    // counted: with an empty list at the start, a fault in the first reads "region 1: ...".
    listRegion.push_back(RegionReader(attributes, bDev).Read());
    if (!attributes.GetFault().empty())
      return "region " + std::to_string(listRegion.size()) + ": " + attributes.GetFault();
  }
  return {};
}

}  // namespace client
