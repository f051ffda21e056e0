#include "lockstep/play/udp_socket.h"

#include <cstdint>
#include <utility>

#include "engine/core/log.h"
#include "engine/net/udp_socket.h"
#include "lockstep/action_generator.h"

namespace client {

UDPSocket::UDPSocket() = default;
UDPSocket::~UDPSocket() = default;

void UDPSocket::InitSocket(bool bMaster, int iPort) {
  m_bMaster = bMaster;
  if (m_client) return;
  m_client = std::make_unique<engine::UdpSocket>(iPort, [this](std::string_view datagram) { Receive(datagram); });
  if (m_client->port() != 0) return;
  engine::logWarning("The port " + std::to_string(iPort) + " can't be had");
  m_client.reset();
}

void UDPSocket::TargetSetting(const std::string& strTarget) {
  const std::optional<engine::IpAddress> address = engine::lookUpHost(strTarget);
  if (!m_client || !address || address->isV6) return engine::logWarning("There is no device " + strTarget);
  m_client->setTarget(*address, m_bMaster ? ms_iGuestPort : ms_iMasterPort);
}

// An action travels as a bundle of one.
bool UDPSocket::SendPacket(const LockStepAction& kPacket) {
  if (!m_client) return false;
  ActionGenerator generator;
  const auto bytes = generator.GetBytes({.m_listActions = {kPacket}});
  return m_client->send({reinterpret_cast<const char*>(bytes.data()), bytes.size()});
}

void UDPSocket::Receive(std::string_view strDatagram) {
  ActionGenerator generator;
  const auto bundle =
      generator.GenActions({reinterpret_cast<const std::uint8_t*>(strDatagram.data()), strDatagram.size()});
  if (!bundle || bundle->m_listActions.size() != 1) return;
  std::lock_guard lock(m_kLock);
  m_quePacket.push_back(bundle->m_listActions.front());
}

std::optional<LockStepAction> UDPSocket::TakePacket() {
  std::lock_guard lock(m_kLock);
  if (m_quePacket.empty()) return std::nullopt;
  const LockStepAction first = m_quePacket.front();
  m_quePacket.pop_front();
  return first;
}

void UDPSocket::Close() {
  m_client.reset();
  m_quePacket.clear();
}

}  // namespace client
