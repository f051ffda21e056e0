/*
 * Exchanges single actions with one other device over a UDP socket. InitSocket has to succeed
 * before TargetSetting, because the target is kept in the socket. What arrives is decoded in
 * Receive on another thread and waits in a queue under m_kLock until TakePacket fetches it.
 */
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
  // A port of 0 means that the socket didn't get one; it is let go, so that IsOpen gives false and
  // InitSocket can be tried again.
  if (m_client->port() != 0) return;
  engine::logWarning("The port " + std::to_string(iPort) + " can't be had");
  m_client.reset();
}

void UDPSocket::TargetSetting(const std::string& strTarget) {
  if (strTarget.empty()) {
    m_targetPoint.clear();
    if (m_client) m_client->clearTarget();
    return;
  }
  const std::optional<engine::IpAddress> address = engine::lookUpHost(strTarget);
  if (!m_client || !address || address->isV6) return engine::logWarning("There is no device " + strTarget);
  // Each side sends to the port of the other part: the master to 12001, the guest to 12000. A
  // later change of part leaves a target that is already set on its old port.
  const int port = m_bMaster ? ms_iGuestPort : ms_iMasterPort;
  m_client->setTarget(*address, port);
  m_targetPoint = address->text() + ":" + std::to_string(port);
}

// An action travels as a bundle of one.
bool UDPSocket::SendPacket(const LockStepAction& kPacket) {
  ActionGenerator generator;
  const auto bytes = generator.GetBytes({.m_listActions = {kPacket}});
  return SendDgram({reinterpret_cast<const char*>(bytes.data()), bytes.size()});
}

bool UDPSocket::SendDgram(std::string_view dgram) { return m_client && m_client->send(dgram); }

std::string UDPSocket::GetLocalHostName() { return engine::localHostName(); }

std::string UDPSocket::GetLocalAddress() {
  const std::optional<engine::IpAddress> address = engine::lookUpHost(GetLocalHostName());
  return address ? address->text() : std::string();
}

void UDPSocket::Receive(std::string_view strDatagram) {
  ActionGenerator generator;
  const auto bundle =
      generator.GenActions({reinterpret_cast<const std::uint8_t*>(strDatagram.data()), strDatagram.size()});
  // Whatever can't be decoded, or holds no action or several, is dropped without a word. Decoding
  // is done before the lock is taken, so TakePacket waits only for the push.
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
  m_targetPoint.clear();
  m_quePacket.clear();
}

}  // namespace client
