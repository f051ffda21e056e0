#include "net/socket/client.h"

#include <string>

#include "engine/core/log.h"
#include "engine/net/event.h"
#include "engine/net/io_thread.h"
#include "engine/net/socket.h"
#include "net/socket/packet_stream.h"
#include "net/socket/server_address.h"

namespace client {

// One attempt and what comes of it. The atomic members are all that both threads touch.
class Client::Connection {
 public:
  ~Connection() {
    m_kSocket.close();
    m_kThread->stop();  // from here on nothing of it runs any more
  }

  // True once it has ended, whatever way.
  bool Connect(const engine::IpAddress& kAddress, int iPort, std::atomic<bool>& bDone) {
    m_kSocket.connect(kAddress, iPort, [this, &bDone, kAddress, iPort](engine::SocketResult eResult) {
      if (eResult == engine::SocketResult::Failed) {
        engine::logWarning("No answer from the game server " + kAddress.text() + ":" + std::to_string(iPort));
      }
      m_kSocket.setNoDelay(true);  // a wish of the player's doesn't wait for the next one
      // A failed one counts as connected, too: its first receive fails and tells so.
      m_bInstalled = true;
      bDone = true;
      Receive();
      m_clientDone.set();
    });
    return m_clientDone.wait(kConnectWait);
  }

  bool IsInstalled() const { return m_bInstalled; }
  bool IsConnected() const { return m_bInstalled && m_kSocket.connected(); }
  bool IsSound() const { return m_bInstalled && !m_bDisConnect; }

  bool Send(std::string_view message) {
    if (!m_bInstalled || m_iSending >= m_iMaxSendBuffer) return false;
    ++m_iSending;
    // After a failure the place stays taken: nothing more can leave here.
    m_kSocket.send(std::string(message), [this](engine::SocketResult eResult) {
      if (eResult == engine::SocketResult::Done) --m_iSending;
    });
    return true;
  }

 private:
  void Receive() {
    m_kSocket.receive(m_kStream.GetRoom(), [this](engine::SocketResult eResult, std::size_t iCount) {
      if (eResult != engine::SocketResult::Done) {
        m_bDisConnect = true;
      } else if (!m_kStream.Receive(iCount, [](std::string_view message) { ms_kQueue.Add(message); })) {
        engine::logWarning("The game server announced a message that is too long");
        m_bDisConnect = true;
      } else {
        Receive();
      }
    });
  }

  std::shared_ptr<engine::IoThread> m_kThread = std::make_shared<engine::IoThread>();
  engine::TcpSocket m_kSocket{m_kThread};
  PacketStream m_kStream;  // only its thread's
  engine::Event m_clientDone;
  std::atomic<bool> m_bInstalled = false;
  std::atomic<bool> m_bDisConnect = false;  // the receiving side saw it end
  std::atomic<int> m_iSending = 0;
};

PacketQueue Client::ms_kQueue;  // before the connection that fills it, so that it goes after it
std::unique_ptr<Client::Connection> Client::m_AsyncSocket;

void Client::ConnectRealTimeServer_Async(const ServerAddress& kServer) {
  ConnectServer_Async(kServer, m_RealTimeConnected);
}

void Client::ConnectPVPServer_Async(const ServerAddress& kServer) { ConnectServer_Async(kServer, m_PVPConnected); }

void Client::ConnectServer_Async(const ServerAddress& kServer, std::atomic<bool>& bDone) {
  if (m_AsyncSocket != nullptr && m_AsyncSocket->IsInstalled()) return;
  Close();  // an older attempt that is still pending
  const auto address = kServer.m_kAddress ? kServer.m_kAddress : engine::IpAddress::parse(kServer.m_strHost);
  if (!address) {
    engine::logWarning("The game server has no usable address: \"" + kServer.m_strHost + "\"");
    bDone = true;  // without a connection the health test fails, as after a refused attempt
    return;
  }
  ms_kQueue.Drop();  // what an older line still told would count for the new one
  m_AsyncSocket = std::make_unique<Connection>();
  m_AsyncSocket->Connect(*address, kServer.m_iPort, bDone);
}

void Client::Close() {
  m_AsyncSocket.reset();
  m_RealTimeConnected = false;
  m_PVPConnected = false;
}

bool Client::IsConnected() { return m_AsyncSocket != nullptr && m_AsyncSocket->IsConnected(); }

bool Client::Update() { return m_AsyncSocket != nullptr && m_AsyncSocket->IsSound(); }

bool Client::SendAsync(std::string_view message) { return m_AsyncSocket != nullptr && m_AsyncSocket->Send(message); }

}  // namespace client
