/*
 * Turns the relay's events into the callbacks that RelayManager has stored, into windows, or into
 * calls on the running match. Connecting, creating and joining have a pair of callbacks each, and
 * whichever outcome comes first empties both. What a lost line or a leaving member leads to
 * depends on where the player is: in a match, in the lobby, or in a game's scene before the start.
 */
#include "lockstep/play/relay_callback.h"

#include <utility>

#include "engine/core/log.h"
#include "foundation/client_front.h"
#include "lockstep/play/lockstep_manager.h"
#include "lockstep/play/relay_manager.h"
#include "lockstep/play/string_ids.h"
#include "shell/scene_changer.h"
#include "tables/string_manager.h"
#include "ui/window_manager.h"

namespace client {
namespace {

// Forgets both callbacks before it runs one of them, since that may ask for something new.
template <class Chosen, class Other, class... A>
void CallOnce(Chosen& chosen, Other& other, A... arguments) {
  if (!chosen) return;
  const Chosen function = std::exchange(chosen, nullptr);
  // Emptied too, so that an opposite event later finds nothing to call.
  other = nullptr;
  function(arguments...);
}

// What was played counts. Where the game has ended already, its result comes by itself, and its own OK leads on.
void ShowMatchLost() {
  WindowManager::CloseContinuePopup();
  WindowManager::OpenWaitingDialog(StringManager::GetString(string_id::Disconnected), [] {
    // Asked when OK is pressed, not when the dialog opens, because the result may have appeared in
    // between.
    if (!WindowManager::GetWindow(eWindow::Result)) ClientFront::current().EndGame();
  });
}

}  // namespace

void RelayCallback::ShowNobodyThere() {
  // The same dialog serves both cases: with the line still up it must be the friend who is
  // missing.
  const std::int64_t text = RelayManager::ms_bConnected ? string_id::FriendLeft : string_id::Disconnected;
  WindowManager::OpenWaitingDialog(StringManager::GetString(text), SceneChanger::GotoLobbyScene);
}

void RelayCallback::relayConnected() {
  // Set before the callback runs, which may already ask for the connection's state.
  RelayManager::ms_bConnected = true;
  CallOnce(m_kSuccConnectFunc, m_kFailConnectFunc);
  WindowManager::CloseWaitingPopup();
}

void RelayCallback::FailConnect() { CallOnce(m_kFailConnectFunc, m_kSuccConnectFunc); }

void RelayCallback::relayDisconnected(engine::RelayEnd cause) {
  RelayManager::ms_bConnected = false;
  // An end this device asked for needs no message. The mark is taken back here, and until then
  // ConnectServer refuses to begin.
  if (std::exchange(RelayManager::ms_bTryDisconnect, false)) return;
  // The order matters from here on: a failed attempt belongs to whoever asked for it, a running
  // match has to be ended with its result, and the lobby alone can simply go back to its list.
  if (cause == engine::RelayEnd::NotReached) return FailConnect();
  if (LockStepManager::ms_startGame) return ShowMatchLost();
  if (!ClientFront::current().IsLobby()) return ShowNobodyThere();
  ClientFront::current().ReturnToGameList();
}

void RelayCallback::roomCreated() { CallOnce(m_kSuccCreateFunc, m_kFailCreateFunc); }

void RelayCallback::roomNotCreated(std::int16_t code) { CallOnce(m_kFailCreateFunc, m_kSuccCreateFunc, code); }

void RelayCallback::roomJoined() { CallOnce(m_kSuccFunc, m_kFailFunc); }

void RelayCallback::roomNotJoined() {
  engine::logInfo("The relay's room can't be joined");
  CallOnce(m_kFailFunc, m_kSuccFunc);
}

void RelayCallback::memberEntered(const engine::RelayMember&) {
  // During a match the lobby's texts are of no concern.
  if (LockStepManager::ms_startGame) return;
  ClientFront::current().SetIPString(1, StringManager::GetString(string_id::Connected));
}

void RelayCallback::memberLeft(const engine::RelayMember&, bool wasMaster) {
  if (wasMaster) engine::logInfo("The relay's room has a new master");
  LockStepManager* game = LockStepManager::Instance.get();
  // The match isn't ended here: the manager removes the other player from its turns and takes over
  // its own number anew.
  if (LockStepManager::ms_startGame && game) return game->RemoveUser();
  // Place 0 is the master's and 1 the guest's. If the text could be set, the lobby has shown the
  // leaving and no dialog is needed.
  if (ClientFront::current().SetIPString(wasMaster ? 0 : 1, "")) return;
  // The game's scene still waits for the one who left, and would wait for ever.
  if (game && !LockStepManager::ms_singleGame) ShowNobodyThere();
}

}  // namespace client
