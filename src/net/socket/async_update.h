#pragma once

#include <cstdint>
#include <functional>
#include <limits>

#include "foundation/singleton.h"
#include "foundation/time_helper.h"
#include "net/socket/packet_process.h"
#include "net/socket/village_messages.h"
#include "net/web/web_callbacks.h"

namespace client {

// The main thread's side of the game socket. It connects to the server that the scene needs, hands on
// what was received, and watches the connection: when that breaks, a dialog offers to come back to
// the same place. While a web request is on its way it neither connects nor tests.
class AsyncUpdate : public SingletonMonoCreateWhenNot<AsyncUpdate> {
 public:
  static constexpr int kLateOrder = std::numeric_limits<int>::max();  // after everything else of the frame

  inline static bool ms_bUpdatePause = false;      // while a scene loads that will use the connection
  inline static bool ms_bCheckActionTime = false;  // a move waits for its echo; no new one may start

  void onCreate() override;
  void onQuit() override;
  void onLate() override;

  static bool IsDisabled() { return ms_eLink == eLink::Off || ms_eLink == eLink::Asking; }

  void StartAsync(eConnectTarget eTarget);
  static void EnableRealTimeNetwork(eConnectTarget eTarget);
  static void DisableRealTimeNetwork(bool bResetChannel);
  static void GiveUp();  // who leaves doesn't come back, even if the dialog that offers it closes
  // Who waits for the village in vain is led home after a while.
  static engine::Routine GoHomeUnless(std::function<bool()> funcArrived);
  static void StartActionCheckTime();
  static void StopActionCheckTime() { ms_bCheckActionTime = false; }

  void OpenReConnectPopup(bool bResetPos);      // closes the connection
  void RetryConnect();                          // the dialog's button
  void ForgetPlace() { m_bHasNoPlace = true; }  // who begins anew isn't taken back to where the connection broke

  // At once, or as soon as no web request is on its way.
  static void CallWhenWebIsFree(CommonCallBack func);

 private:
  enum class eLink {
    Off,         // nobody wants one, or a dialog offers to come back
    Asking,      // it broke, but another dialog is in the way of ours
    Connecting,  // as soon as the web is free
    Returning,   // the server doesn't know yet that the user is back
    Open
  };
  enum class eHealth { Sound, Broken, Fallen, NoEcho };

  static void PreUpdate();
  void PostUpdate();
  static void Connect();
  static void ResetTimer();
  static eHealth DisconnectCheckUpdate();
  static bool IsArriving();  // the village has no avatar for him yet, or the game no room
  void SendReconnection();
  void SendVillageReconnection();
  void KeepPlace(bool bResetPos);
  void RestorePlace();
  static void ShowPopup();
  engine::Routine WaitForWeb(CommonCallBack func);

  inline static eLink ms_eLink = eLink::Off;
  inline static eConnectTarget ms_eConnectTarget = eConnectTarget::None;
  inline static bool ms_bTold = false;  // who is on his way in has read once that the line broke
  inline static TimeHelperTick ms_kTimer{false};
  inline static TimeHelperTick ms_kConnectTimer{false};
  inline static TimeHelperTick ms_kActionCheckTimer{false};

  message::Pose m_kLastPlace;  // where the user stood when the connection broke
  bool m_bHasNoPlace = false;  // he stays where he is by now
};

}  // namespace client
