#pragma once

#include <atomic>
#include <memory>
#include <string_view>

#include "net/socket/packet_queue.h"

namespace client {

struct ServerAddress;

// The client's one connection to a game socket server. Everything here belongs to the main thread;
// the connection itself works on a thread of its own.
class Client {
 public:
  static constexpr int kConnectWait = 5000;   // milliseconds for which an attempt may hold up the frame
  static constexpr int m_iMaxSendBuffer = 8;  // messages on their way out at a time

  // An attempt has ended, in a connection or not: after a failed one the health test finds it broken.
  inline static std::atomic<bool> m_RealTimeConnected = false;  // to a village server
  inline static std::atomic<bool> m_PVPConnected = false;       // to a card-battle or game-room server

  // Nothing happens while there is a connection already. An attempt that takes longer than the
  // wait goes on, until the next one begins or the client closes.
  static void ConnectRealTimeServer_Async(const ServerAddress& kServer);
  static void ConnectPVPServer_Async(const ServerAddress& kServer);
  static void Close();  // what was received before stays in the queue

  static bool IsConnected();
  static bool IsWeakConnected() { return m_RealTimeConnected || m_PVPConnected; }
  static bool Update();  // the health test: there is a connection and it looks sound

  // False where it is dropped: without a connection, and while too many others are still on their way.
  static bool SendAsync(std::string_view message);

  static PacketQueue& GetQueue() { return ms_kQueue; }  // what was received

 private:
  class Connection;

  static void ConnectServer_Async(const ServerAddress& kServer, std::atomic<bool>& bDone);

  static PacketQueue ms_kQueue;
  static std::unique_ptr<Connection> m_AsyncSocket;
};

}  // namespace client
