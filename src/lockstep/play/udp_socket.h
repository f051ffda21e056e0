#pragma once

#include <deque>
#include <memory>
#include <mutex>
#include <optional>
#include <string>
#include <string_view>

#include "foundation/singleton.h"
#include "lockstep/lockstep_action.h"

namespace engine {
class UdpSocket;
}

namespace client {

// Sends single actions to a device in the same network, without any service between. The games use the relay.
class UDPSocket : public SingletonMonoDontDestroy<UDPSocket> {
 public:
  static constexpr int ms_iMasterPort = 12000;
  static constexpr int ms_iGuestPort = 12001;

  UDPSocket();
  ~UDPSocket() override;

  // A socket that is open already only changes its part.
  void InitSocket(bool bMaster, int iPort);
  // Name or address of the other device. An unknown one changes nothing, an empty one leaves none.
  void TargetSetting(const std::string& strTarget);
  bool SendPacket(const LockStepAction& kPacket);
  bool SendDgram(std::string_view dgram);
  bool SendString(const std::string& /*strMessage*/) { return SendDgram("Hi ! master!"); }  // a sign of life
  std::optional<LockStepAction> TakePacket();  // the oldest one that has come
  void Close();
  bool GetIsMaster() const { return m_bMaster; }
  bool IsOpen() const { return m_client != nullptr; }
  bool IsConnected() const { return IsOpen() && !m_targetPoint.empty(); }
  const std::string& GetTargetPoint() const { return m_targetPoint; }  // address and port
  static std::string GetLocalHostName();
  static std::string GetLocalAddress();

 private:
  void Receive(std::string_view strDatagram);

  bool m_bMaster = true;
  std::string m_targetPoint;
  std::mutex m_kLock;  // for the queue, which fills on another thread
  std::deque<LockStepAction> m_quePacket;
  std::unique_ptr<engine::UdpSocket> m_client;
};

}  // namespace client
