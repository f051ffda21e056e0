#pragma once

#include <deque>
#include <memory>
#include <mutex>
#include <optional>
#include <string>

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
  void TargetSetting(const std::string& strTarget);  // name or address; an unknown one changes nothing
  bool SendPacket(const LockStepAction& kPacket);
  std::optional<LockStepAction> TakePacket();  // the oldest one that has come
  void Close();
  bool GetIsMaster() const { return m_bMaster; }
  bool IsOpen() const { return m_client != nullptr; }

 private:
  void Receive(std::string_view strDatagram);

  bool m_bMaster = true;
  std::mutex m_kLock;  // for the queue, which fills on another thread
  std::deque<LockStepAction> m_quePacket;
  std::unique_ptr<engine::UdpSocket> m_client;
};

}  // namespace client
