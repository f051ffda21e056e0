/*
 * Carries the messages of a match over the relay and hands those that arrive to LockStepManager.
 * The names given to answer in onCreate are the ones the Send methods call, so both ends must
 * change together. The list of ready players is static and shared by this device's view and the
 * copy of the other's, so reports through either count towards IsReady.
 */
#include "lockstep/play/lockstep_view.h"

#include "engine/core/find.h"
#include "engine/core/log.h"
#include "engine/scene/scene_object.h"
#include "lockstep/play/lockstep_manager.h"

namespace client {

using Keep = engine::RelayView::Keep;

// Each player is in the list once, so its size is the number of players ready. With two expected,
// a list holding 0 and 1 is enough, while 0 reported twice still counts as one.
bool LockStepView::IsReady() {
  return static_cast<int>(ms_listSceneLoadingReady.size()) >= LockStepManager::GetPlayerCount();
}

void LockStepView::onCreate() {
  m_view = object().getOrAdd<engine::RelayView>();
  m_view->answer("RecieveAction", this, &LockStepView::RecieveAction);
  m_view->answer("ConfirmAction", this, &LockStepView::ConfirmAction);
  m_view->answer("ConfirmDoubleAction", this, &LockStepView::ConfirmDoubleAction);
  m_view->answer("ReadyGameSceneLoading", this, &LockStepView::ReadyGameSceneLoading);
  // The copy of the other device's view answers calls as well, but it must not become the one this
  // device sends through.
  if (m_view->mine()) Instance = this;
}

void LockStepView::onDestroy() {
  // The end of a copy leaves the match alone. Without the own view nothing more can be sent, so
  // its end stops the match and the manager's steps.
  if (Instance != this) return;
  Instance.reset();
  LockStepManager::ms_startGame = false;
  if (LockStepManager::Instance) LockStepManager::Instance->setEnabled(false);
}

void LockStepView::Send_ReadyGameSceneLoading(std::int32_t playerID) {
  // Enters the own player here directly and then tells the others, who run the same method.
  ReadyGameSceneLoading(playerID);
  m_view->callOthers(Keep::Yes, "ReadyGameSceneLoading", playerID);
}

void LockStepView::ReadyGameSceneLoading(std::int32_t iPlayerID) {
  // The number comes from another device. One outside 0 to kMostLockStepPlayers - 1 would fill the
  // list and let IsReady be true too early.
  if (iPlayerID < 0 || iPlayerID >= kMostLockStepPlayers) {
    return engine::logWarning("The other device is ready as player " + std::to_string(iPlayerID));
  }
  auto& ready = ms_listSceneLoadingReady;
  if (!engine::contains(ready, iPlayerID)) ready.push_back(iPlayerID);
}

void LockStepView::Send_RecieveAction(int target, engine::RelayBytes action) {
  m_view->callMember(target, "RecieveAction", action);
}

void LockStepView::Send_ConfirmAction(int target, std::int32_t lockStepTurn, std::int32_t confirmingPlayerID) {
  m_view->callMember(target, "ConfirmAction", lockStepTurn, confirmingPlayerID);
}

void LockStepView::RecieveAction(engine::RelayBytes actionAsBytes) {
  // A message may arrive while no manager exists; it is dropped then.
  if (LockStepManager::Instance) LockStepManager::Instance->RecieveAction(actionAsBytes);
}

void LockStepView::ConfirmAction(std::int32_t lockStepTurn, std::int32_t confirmingPlayerID) {
  if (LockStepManager::Instance) LockStepManager::Instance->ConfirmAction(lockStepTurn, confirmingPlayerID);
}

// Two turns in one message; the second one's time doesn't count.
void LockStepView::ConfirmDoubleAction(std::int32_t lockStepTurn, std::int32_t lockStepTurn2,
                                       std::int32_t confirmingPlayerID) {
  ConfirmAction(lockStepTurn, confirmingPlayerID);
  if (LockStepManager::Instance) LockStepManager::Instance->ConfirmAction2(lockStepTurn2, confirmingPlayerID);
}

}  // namespace client
