/*
 * Keeps the HUD's user list, the hidden-player map and the actors in step as connections come and
 * go. A login cancels the absence timer and is collected in m_listLoginIdx, until
 * OnLoginPlayerFinish hands the batch to one routine that restores roles. A logout during a match
 * merely deactivates the actor and starts a timer; when that runs out, ActorOut strikes the player
 * from m_dicHiddenPlayer and lets the result checks run. When the own connection returns,
 * OnRecvConnectionCheck decides between leaving and ProcessOnReConnect, which brings this device
 * up to the server's state.
 */
#include <utility>

#include "engine/core/text.h"
#include "games/hideseek/hide_seek_game_manager.h"
#include "games/hideseek/hide_seek_player.h"
#include "games/hideseek/hide_seek_remote_player.h"
#include "games/hideseek/hide_seek_ui_user_info.h"
#include "games/hideseek/panel_hide_seek_hud.h"
#include "games/hideseek/string_ids.h"
#include "games/voxel/actors/voxel_world_actor_manager.h"
#include "games/voxel/actors/voxel_world_game_const.h"
#include "games/voxel/match/string_ids.h"
#include "net/socket/async_update.h"
#include "net/socket/room_values.h"
#include "net/socket/tcp_packet_send.h"
#include "shell/server_info/server_info.h"
#include "tables/string_manager.h"
#include "village/signs/mmo_toast.h"

// Players who come, go and come back, and the own line that breaks.
namespace client {
namespace {

constexpr float kTimeOut = 15;    // for which a player may be gone
constexpr float kGraceTime = 16;  // beyond the phases' own times
constexpr float kToastTime = 2;

}  // namespace

// --- coming ---

void HideSeekGameManager::OnLoginPlayer(VoxelActor& kActor) {
  const auto& actor = static_cast<VoxelWorldActorBase&>(kActor);
  // Back in time: the timer is stopped and its entry removed, so ActorOut won't run for him, and a
  // later logout gets the full 15 seconds again.
  if (const auto waiting = m_dicTimeout.find(actor.GetIdx()); waiting != m_dicTimeout.end()) {
    waiting->second.stop();
    m_dicTimeout.erase(waiting);
  }
  GetHUD()->GetUserInfo().AddUser(actor.GetIdx(), actor.GetName(), actor.GetUserIndex());
  m_listLoginIdx.push_back(actor.GetIdx());
}

void HideSeekGameManager::OnLoginPlayerFinish() {
  // The exchange empties the list as it is handed over, so later logins form a batch of their own.
  if (!m_listLoginIdx.empty()) run(ProcessOnLoginPlayerFinish(std::exchange(m_listLoginIdx, {})));
}

// Who comes back into a match gets his role again.
engine::Routine HideSeekGameManager::ProcessOnLoginPlayerFinish(std::vector<std::int64_t> listIdx) {
  co_await engine::nextFrame();
  if (!m_bSeekerFix) co_return;
  for (const std::int64_t idx : listIdx) {
    if (VoxelWorldActorBase* actor = GetActors()->GetActor(idx)) GiveRoleAgain(*actor);
  }
  if (m_eCurrState == eState::Hide) HideOthersFromSeeker(true);
  if (!m_bActiveActor) GetHUD()->GetUserInfo().SetActiveViewSelect(true, IamSeeker());
}

void HideSeekGameManager::GiveRoleAgain(VoxelWorldActorBase& kActor) {
  const std::int64_t idx = kActor.GetIdx();
  SetActorCostume(kActor);
  GetHUD()->GetUserInfo().SetUISeeker(idx, IsSeeker(idx));
  // An entry already there is kept, so a hider who was caught before doesn't count as hidden
  // again.
  m_dicHiddenPlayer.try_emplace(idx, !IsSeeker(idx));  // this device may have missed the choice
  if (!kActor.GetDead()) return;
  GetHUD()->GetUserInfo().SetUIOut(idx);
  m_dicHiddenPlayer[idx] = false;
  if (IsOwn(idx) && m_bActiveActor) kActor.DoDie();  // once more, since he isn't in the pen yet
}

void HideSeekGameManager::SetMyUserIndex(std::int32_t iIndex) {
  VoxelWorldGameManager::SetMyUserIndex(iIndex);
  if (const HideSeekPlayer* player = GetHideSeekPlayer()) {
    GetHUD()->GetUserInfo().AddUser(player->GetIdx(), player->GetName(), iIndex);
  }
}

// --- going ---

void HideSeekGameManager::OnLogoutPlayer(std::int64_t lIdx) {
  VoxelWorldActorBase* actor = GetActors()->GetActor(lIdx);
  if (!actor || IsOwn(lIdx)) return;
  if (m_eCurrState == eState::GameOver) return ActorOut(lIdx, true);
  // Before m_bOnReady is set nobody is waited for. ActorOut must come before DeleteActor, because
  // it shows its toast only while the actor can still be found.
  if (!m_bOnReady) {
    ActorOut(lIdx, true);
    GetActors()->DeleteActor(lIdx);
    return GetHUD()->GetUserInfo().RemoveUser(lIdx);
  }
  if (GetActors()->GetCurrCameraTargetActor() == actor) WatchOwnPlayer();
  actor->SetActiveObject(false);
  GetHUD()->GetUserInfo().SetUIOffline(lIdx);
  WaitForReturn(lIdx);
}

void HideSeekGameManager::WaitForReturn(std::int64_t lIdx) {
  // A timer already running is kept, so a second call for the same player doesn't lengthen his
  // time. The routine waits before it erases its entry, so the handle is stored by then.
  if (!m_dicTimeout.contains(lIdx)) m_dicTimeout[lIdx] = run(ProcessTimeOut(lIdx));
}

engine::Routine HideSeekGameManager::ProcessTimeOut(std::int64_t lIdx) {
  co_await engine::waitRealSeconds(kTimeOut);
  m_dicTimeout.erase(lIdx);
  ActorOut(lIdx, true);
}

// Caught, or gone for good.
void HideSeekGameManager::ActorOut(std::int64_t lIdx, bool bLogout) {
  if (lIdx < 1) return;
  if (m_eCurrState == eState::Hide || m_eCurrState == eState::Seek) {
    // The entry must be false before CheckAllCaught counts, and the first result set stands. If
    // the last hidden player leaves in Seek, that gives AllCaught, and CheckLogout then finds a
    // result and changes nothing.
    if (const auto player = m_dicHiddenPlayer.find(lIdx); player != m_dicHiddenPlayer.end()) player->second = false;
    CheckAllCaught();
    CheckLogout(lIdx);
  }
  if (!IsSeeker(lIdx)) {
    bLogout ? GetHUD()->GetUserInfo().SetUIOffline(lIdx) : GetHUD()->GetUserInfo().SetUIOut(lIdx);
  }
  if (m_eCurrState == eState::GameOver || !GetActors()->GetActor(lIdx)) return;
  std::string side;
  if (m_byPhase == kSeekPhase) {
    side = "(" + StringManager::GetString(IsSeeker(lIdx) ? string_id::SeekerSide : string_id::HiderSide) + ")";
  }
  const std::string text = StringManager::GetString(bLogout ? string_id::PlayerLeft : string_id::PlayerCaught);
  MMOToast::Toast(engine::fill(text, {GetNameOf(lIdx), side}), kToastTime);
}

// --- the own line ---

void HideSeekGameManager::onPause(bool bPause) {
  AsyncUpdate* pump = AsyncUpdate::Instance();
  if (bPause && IsNetworkConnect() && IsLoaded() && pump && !AsyncUpdate::IsDisabled()) pump->OpenReConnectPopup(false);
}

// Without a connection nobody is seen coming back: the others' times begin anew once it stands.
void HideSeekGameManager::OnDisconnect() {
  for (auto& [idx, waiting] : std::exchange(m_dicTimeout, {})) waiting.stop();
  if (GetOwnPlayer()) WatchOwnPlayer();
  VoxelWorldGameManager::OnDisconnect();
}

void HideSeekGameManager::DeleteAllActor() {
  VoxelWorldGameManager::DeleteAllActor();
  GetHUD()->GetUserInfo().ClearUserInfo();
}

void HideSeekGameManager::OnRecvConnectionCheck(std::int32_t iServerState, std::int64_t lParam) {
  if (!IsLoaded()) return;
  VoxelWorldGameManager::OnRecvConnectionCheck(iServerState, lParam);
  if (lParam > 0) m_lSeekerIDX = lParam;
  if (iServerState < 0 || iServerState >= HideSeekState::Over) return OnButtonExitOK();
  // A match that has lasted longer than both phases plus 16 seconds of real time can't still be
  // running, so coming back is given up. An m_dMatchTime of 0 skips this test.
  const double longest = HideSeekConst::ms_fHideTime + HideSeekConst::ms_fSeekTime + kGraceTime;
  if (m_dMatchTime > 0 && world().clock().preciseRealTime() - m_dMatchTime > longest) {
    return OnRecvConnectionCheckFail();
  }
  m_processReConnect.Start(*this, ProcessOnReConnect(iServerState));
}

engine::Routine HideSeekGameManager::ProcessOnReConnect(std::int32_t iServerState) {
  co_await engine::nextFrame();
  GetHideSeekPlayer()->SendAction(eVoxelWorldActor_Action::Spawn);
  if (m_eCurrState == eState::PlayerWait) {
    co_await engine::nextFrame();
    TcpPacketSend::Send_MMOGAME_READY_REQ(true);
  }
  if (iServerState < HideSeekState::Selection) co_return;
  while (GetActors()->GetActorCount() < 2) co_await engine::nextFrame();
  // Who has no actor here gets his 15 seconds from now. The entries of the seeker and the own
  // player are kept; those of the others follow from whether the actor is dead.
  for (auto& [idx, hidden] : m_dicHiddenPlayer) {
    const VoxelWorldActorBase* actor = GetActors()->GetActor(idx);
    if (!actor) WaitForReturn(idx);
    if (actor && !IsSeeker(idx) && !IsOwn(idx)) hidden = !actor->GetDead();  // a catch may have got lost
  }
  // m_eResult is left alone, so with m_bResult cleared CheckResult passes its guards again and
  // sends the same result.
  if (std::exchange(m_bResult, false)) co_return;  // the server may not have heard of it: it is told again
  // This remembers whether m_bOnReady was set before the break. If not, OnRecvReady is called with
  // the known seeker; if it was, but the roles weren't settled, the short form settles them before
  // the hide phase is asked for.
  const bool chosen = std::exchange(m_bOnReady, true);
  if (iServerState == HideSeekState::Selection) {
    if (!chosen) co_return OnRecvReady(m_lSeekerIDX);
    if (!m_bSeekerFix) co_await ProcessReConnectionSeekerSelect();
    co_return AskForPhase(kHidePhase);
  }
  OnRecvPhase(iServerState == HideSeekState::Hiding ? kHidePhase : kSeekPhase);
  if (m_eCurrState == eState::Hide && !m_kProcess.Running()) AskForPhase(kSeekPhase);  // that, too, may have got lost
}

}  // namespace client
