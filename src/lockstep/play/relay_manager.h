#pragma once

#include <string>
#include <string_view>

#include "foundation/singleton.h"
#include "foundation/time_helper.h"
#include "lockstep/play/relay_callback.h"

namespace client {

// The way to the other player of a mini-game: a room for two on the relay.
class RelayManager : public SingletonMonoDontDestroy<RelayManager> {
 public:
  using Done = RelayCallback::delegateVoidCallback;
  using DoneInt = RelayCallback::delegateIntCallback;

  static inline bool ms_bConnected = false;
  static inline bool ms_bMaster = false;         // this device has created the room
  static inline bool ms_bTryDisconnect = false;  // asked for, so that its event shows no error

  void ConnectServer(Done succFunc, Done failFunc);
  void DisConnectRelay();
  void CreateRoom(std::string_view strName, Done succFunc, DoneInt failFunc);
  void JoinRoom(std::string_view strName, Done succFunc, Done failFunc);
  void LeaveRoom() { Relay().leaveRoom(); }
  engine::SceneObject* CreateLobbyView() { return Relay().create("LobbyView"); }
  engine::SceneObject* CreateLockstepView();
  int GetPing() const { return Relay().ping(); }  // ms
  void PutPing() const;                           // into the log

  void onCreate() override;

 private:
  engine::RelayClient& Relay() const { return engine::RelayClient::of(world()); }
  engine::Routine ConnectCheck();

  engine::Ref<RelayCallback> m_relayCallback;
  TimeHelperReal m_kCheckTimer{true};
};

}  // namespace client
