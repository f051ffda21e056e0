/*
 * Ties the turn logic of LockStepTurns to the scene: the fixed step drives it, InputControl
 * supplies the heroes, and LockStepView carries actions and confirmations to the other device.
 * SetSimulator, PrepGameStart and GameStart must run in this order, since the turns are prepared
 * with the simulator and the start refuses to go without one. The static ms_startGame gates the
 * stepping and is also read by the view and the relay's callbacks.
 */
#include "lockstep/play/lockstep_manager.h"

#include <memory>

#include "engine/core/log.h"
#include "engine/files/files.h"
#include "engine/files/folders.h"
#include "engine/relay/relay_client.h"
#include "fixed/frame_timer.h"
#include "lockstep/lockstep_simulator.h"
#include "lockstep/match_log.h"
#include "lockstep/play/input_control.h"
#include "lockstep/play/lockstep_view.h"
#include "lockstep/play/pad_root.h"
#include "shell/service_manager.h"

namespace client {

// In a running match the turns know the number, which may differ from the one planned. Before that
// it is 1 alone and kMostLockStepPlayers otherwise, which is what LockStepView::IsReady waits for.
int LockStepManager::GetPlayerCount() {
  if (ms_startGame && Instance) return Instance->GetNumberOfPlayers();
  return ms_singleGame ? 1 : kMostLockStepPlayers;
}

void LockStepManager::onCreate() {
  Instance = this;
  ms_startGame = false;
  ms_iPing = 0;
}

void LockStepManager::onDestroy() {
  // A newer manager may have taken Instance in its onCreate; the end of an older one must not stop
  // that one's match.
  if (Instance != this) return;
  ms_startGame = false;
  Instance.reset();
}

void LockStepManager::SetSimulator(LockStepSimulator* kSimulator) {
  FrameTimer::InitFrame();
  m_kGame = kSimulator;
}

void LockStepManager::PrepGameStart() {
  // The number is static and may still be that of an earlier room.
  if (ms_singleGame) ms_iMyPlayerID = 0;
  PrepareTurns(m_kGame.get(), GetPlayerCount(), ms_iMyPlayerID);
  // The member found for the last match is forgotten first, because GetOtherMember keeps any
  // number other than 0.
  m_iOtherMember = 0;
  GetOtherMember();
  if (ServiceManager* services = ServiceManager::Instance()) services->Load_RewardAd(1);
}

void LockStepManager::GameStart() {
  if (!m_kGame) return engine::logError("A match without a game can't start");
  OpenLog();
  setEnabled(true);
  ms_startGame = true;
  if (PadRoot* pad = PadRoot::Instance()) pad->SetEnablePad(true);
}

void LockStepManager::OpenLog() {
#ifndef NDEBUG
  const std::string folder = engine::Folders::current().data() + "/Logs";
  engine::createFolder(folder);
  // The former log writes to this very stream, so it has to go before the stream is replaced.
  SetLog(nullptr);
  m_kLogFile = std::ofstream(folder + "/match.log", std::ios::trunc);
  if (m_kLogFile) SetLog(std::make_unique<MatchLog>(m_kLogFile, FrameTimer::ms_fOneFrameTick));
#endif
}

void LockStepManager::onFixedStep() {
  // A pause holds back whole turns, and the ping keeps its last value meanwhile.
  if (!ms_startGame || FrameTimer::ms_bPause || !m_kGame) return;
  GameFrameTurn();
  ms_iPing = GetReportedNetworkTime();
}

void LockStepManager::RemoveUser() {
  if (!ms_startGame || !m_kGame) return;
  LockStepTurns::RemoveUser();
  // Read after the base has dealt with the leaving, so that GetMyPlayer in InputControl looks
  // under the number the turns now use.
  ms_iMyPlayerID = static_cast<std::uint8_t>(GetPlayerID());
}

PlayerBase* LockStepManager::GetPlayer(int iPlayerID) {
  const InputControl* input = InputControl::Instance();
  return input ? input->GetPlayer(iPlayerID) : nullptr;
}

void LockStepManager::ChangePlayerID(int iSrcPlayerID, int iDestPlayerID) {
  if (InputControl* input = InputControl::Instance()) input->ChangePlayerID(iSrcPlayerID, iDestPlayerID);
}

// --- the other device ---

// Its first bundle may come before this device's match has started. One who has left keeps the number: what is sent
// there gets lost.
int LockStepManager::GetOtherMember() {
  if (ms_singleGame || m_iOtherMember != 0) return m_iOtherMember;
  const engine::RelayClient& relay = engine::RelayClient::of(world());
  for (const engine::RelayMember& member : relay.members()) {
    // Takes the first member that isn't this device and keeps it. If nobody else is there yet, 0
    // is returned and the next call searches again.
    if (member.number != relay.myNumber()) return m_iOtherMember = member.number;
  }
  return 0;
}

void LockStepManager::SendAction(std::span<const std::uint8_t> actionAsBytes) {
  const int member = GetOtherMember();
  // Without a member or a view the action is not sent, which is also how a match played alone
  // passes through here.
  if (member != 0 && LockStepView::Instance) LockStepView::Instance->Send_RecieveAction(member, actionAsBytes);
}

void LockStepManager::SendConfirmAction(std::int32_t lockStepTurn) {
  const int member = GetOtherMember();
  if (member == 0 || !LockStepView::Instance) return;
  LockStepView::Instance->Send_ConfirmAction(member, lockStepTurn, GetPlayerID());
}

}  // namespace client
