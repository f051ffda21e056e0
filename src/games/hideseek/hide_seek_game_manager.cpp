/*
 * Leads a match through its phases, each of which is a routine started by ChangeState. The
 * server's messages arrive in OnRecvReady and OnRecvPhase, which note the seeker or the phase and
 * then change the state. When the hiding time is over, a device asks for the next phase instead of
 * entering it by itself; offline, the request is answered on the spot. The phases share the area,
 * the HUD's controls and the notice, so each sets what it needs when it begins.
 */
#include "games/hideseek/hide_seek_game_manager.h"

#include <string>
#include <utility>

#include "engine/core/text.h"
#include "engine/render/particle_system.h"
#include "engine/scene/description.h"
#include "foundation/awaited_call.h"
#include "foundation/effects/fx_one_shot_emitter.h"
#include "foundation/sound/sound_manager.h"
#include "games/hideseek/hide_seek_area.h"
#include "games/hideseek/hide_seek_player.h"
#include "games/hideseek/hide_seek_ui_range_indicator.h"
#include "games/hideseek/hide_seek_ui_timer.h"
#include "games/hideseek/hide_seek_ui_user_info.h"
#include "games/hideseek/panel_hide_seek_hud.h"
#include "games/hideseek/string_ids.h"
#include "games/voxel/actors/voxel_world_actor_manager.h"
#include "games/voxel/match/voxel_world_block_inventory.h"
#include "net/socket/tcp_packet_send.h"
#include "shell/server_info/server_info.h"
#include "tables/string_manager.h"
#include "ui/show_object.h"

// The phases of a match.
namespace client {
namespace {

constexpr float kTaskTime = 5;  // for which one reads what to do
constexpr int kNoticeChannel = 10;
constexpr const char* kFreeNotice = "오프라인 자율모드";

}  // namespace

void HideSeekGameManager::describe(engine::Description& d) {
  using C = HideSeekGameManager;
  VoxelWorldGameManager::describe(d);
  d.field("m_listArea", &C::m_listArea).field("m_transSelectionMarker", &C::m_transSelectionMarker);
  d.field("m_kFixSeeker", &C::m_kFixSeeker).field("m_kFXSeeker", &C::m_kFXSeeker);
  d.operation("OnButtonCameraZoom", &C::OnButtonCameraZoom).operation("OnButtonRespawn", &C::OnButtonRespawn);
}

void HideSeekGameManager::onCreate() {
  VoxelWorldGameManager::onCreate();
  ms_kInst = this;
  ShowObject(m_transSelectionMarker, false);
  if (m_kFXSeeker) m_kFXSeeker->stopAndClear();
}

void HideSeekGameManager::onFrame() {
  CheckResult();
  FollowSeeker();
}

// The cast isn't checked, so m_kHUD has to be a Panel_HideSeekHUD.
Panel_HideSeekHUD* HideSeekGameManager::GetHUD() const { return static_cast<Panel_HideSeekHUD*>(m_kHUD.get()); }

HideSeekPlayer* HideSeekGameManager::GetHideSeekPlayer() { return static_cast<HideSeekPlayer*>(GetOwnPlayer()); }

// Until OnRecvReady has come, m_lSeekerIDX is -1 and names nobody, hence the flag.
bool HideSeekGameManager::IamSeeker() const { return m_bOnReady && IsOwn(m_lSeekerIDX); }

// Somebody who isn't in the map takes no part and counts as not hidden.
bool HideSeekGameManager::IsHiddenPlayer(std::int64_t lIdx) const {
  const auto found = m_dicHiddenPlayer.find(lIdx);
  return found != m_dicHiddenPlayer.end() && found->second;
}

VoxelWorldActorBase* HideSeekGameManager::GetSeeker() const {
  return m_bOnReady && GetActors() ? GetActors()->GetActor(m_lSeekerIDX) : nullptr;
}

std::string HideSeekGameManager::GetNameOf(std::int64_t lIdx) const {
  const VoxelWorldActorBase* actor = GetActors()->GetActor(lIdx);
  return actor ? actor->GetName() : std::string();
}

// --- the way in ---

void HideSeekGameManager::OnTablesLoaded() {
  GetHUD()->GetBlockInventory()->InitInventoryListItem(HideSeekConst::ms_iMaxOwnBlockCount);
  ChangeState(eState::PlayerWait);
}

void HideSeekGameManager::CreatePlayer() {
  const message::Pose place = GetSpawnPose(HideSeekConst::ms_iPlayerCount);
  // Of the pose's rotation, just the turn about the vertical axis is handed on.
  GetActors()->CreatePlayerActor(place.position, engine::toEuler(place.rotation).y, GetMyUserIndex());
  if (HideSeekPlayer* player = GetHideSeekPlayer()) player->SetBlockOwnMaxCount(HideSeekConst::ms_iMaxOwnBlockCount);
}

void HideSeekGameManager::OnLoadingComplete() {
  VoxelWorldGameManager::OnLoadingComplete();
  SetForceCameraZoom(false);
  // Without a connection no server would name a seeker, so the player may roam freely.
  if (!IsNetworkConnect()) ChangeState(eState::Free);
}

// --- phases ---

void HideSeekGameManager::ChangeState(eState eNext) {
  // A phase that is announced twice goes on instead of starting anew.
  if (eNext == m_eCurrState) return;
  if (!IsLoaded() && eNext != eState::PlayerWait) return;  // this device is still loading
  using C = HideSeekGameManager;
  using Process = engine::Routine (C::*)();
  // The order has to be that of eState, as its value is the index: Seek is 4 and finds
  // ProcessSeek. A new state needs its entry at the same place.
  static constexpr std::array<Process, static_cast<std::size_t>(C::eState::Count)> kProcess{
      &C::ProcessNone, &C::ProcessPlayerWait, &C::ProcessSelectSeeker, &C::ProcessHide,
      &C::ProcessSeek, &C::ProcessGameOver,   &C::ProcessFree};
  // The state changes before the routine is made, so that whatever the routine calls already sees
  // the new phase.
  m_eCurrState = eNext;
  m_kProcess.Start(*this, (this->*kProcess[static_cast<std::size_t>(eNext)])());
}

void HideSeekGameManager::SetUINotice(const std::string& strNotice, float fSeconds) {
  // An empty text clears the notice and makes no sound.
  if (!strNotice.empty()) SoundManager::PlayMMOSFX("Magic1", kNoticeChannel);
  GetHUD()->SetNotice(strNotice, fSeconds);
}

void HideSeekGameManager::AskForPhase(std::uint8_t byPhase) {
  if (IsNetworkConnect()) return TcpPacketSend::Send_MMOGAME_PHASE_REQ(byPhase);
  // Offline, the phase takes the same way as one that the server has sent.
  OnRecvPhase(byPhase);
}

engine::Routine HideSeekGameManager::ProcessNone() {
  GetActors()->EnableControlExecute(false);
  GetHUD()->SetControls({});
  co_return;
}

engine::Routine HideSeekGameManager::ProcessPlayerWait() {
  GetHUD()->SetControls({.bHome = true});
  SetUINotice({});
  GetHUD()->GetRangeIndicator().SetActiveRangeIndicator(false, false);
  SetArea(eAreaType::WaitPlayer, true);  // where the own player appears
  while (!GetOwnPlayer()) co_await engine::nextFrame();
  SetArea(eAreaType::WaitPlayer, true);  // and where he then has to stay
  // The loop has no end of its own; it lasts until another phase takes over.
  for (int last = 0;; co_await engine::nextFrame()) {
    const int count = GetActors()->GetActorCount();
    // std::exchange stores the new count and returns the old one, so the notice and its sound come
    // only when the number changes. If 6 players are needed and 4 are there, the text says 2.
    if (std::exchange(last, count) == count) continue;
    const int missing = HideSeekConst::ms_iPlayerCount - count;
    SetUINotice(missing <= 0
                    ? StringManager::GetString(string_id::ChoosingSeeker)
                    : engine::fill(StringManager::GetString(string_id::PlayersMissing), {std::to_string(missing)}));
  }
}

// The seeker sees nobody while they hide.
void HideSeekGameManager::HideOthersFromSeeker(bool bHide) {
  // This concerns the seeker's device alone; on the others everybody stays visible.
  if (!IamSeeker()) return;
  for (VoxelWorldActorBase* actor : GetActors()->GetActorList()) {
    if (!IsOwn(actor->GetIdx())) actor->CameraOnEye(bHide);
  }
}

// From now on others bump into those who hide.
void HideSeekGameManager::GiveHidersBodies() {
  for (VoxelWorldActorBase* actor : GetActors()->GetActorList()) {
    // The seeker is left out, so his physics stay as they are.
    if (!IsSeeker(actor->GetIdx())) actor->UsePhysics(true);
  }
}

engine::Routine HideSeekGameManager::ProcessHide() {
  const bool seeks = IamSeeker();
  HideOthersFromSeeker(true);
  GetHideSeekPlayer()->SetCameraRotatePitch(0);  // the roulette was seen from above, and showed only the ground
  SetUINotice(seeks ? std::string() : StringManager::GetString(string_id::HideNow));
  SetForceCameraZoom(false);
  GiveHidersBodies();
  GetActors()->EnableControlExecute(true);
  // Controls that aren't named keep their defaults. Hiders can act, and get the inventory if
  // creating is enabled; the seeker gets neither while he waits.
  GetHUD()->SetControls({.bInventory = HideSeekConst::ms_bEnableCreate && !seeks, .bAction = !seeks});
  // The limit is still off here, since the player may stand outside the new area; the spawn step
  // below is given it as its first argument.
  SetArea(seeks ? eAreaType::SeekerArea : eAreaType::Play, false);
  co_await ProcessPlayerAreaSpawnTransform(true, 0);
  const AwaitedCall over;
  // The timer calls the awaited call when the time is up, and the loop below waits for that.
  GetHUD()->GetTimer().SetTimer(HideSeekConst::ms_fHideTime, over);
  while (!over.Came()) co_await engine::nextFrame();
  // This doesn't start the seeking by itself: the phase comes back through OnRecvPhase.
  AskForPhase(kSeekPhase);
}

engine::Routine HideSeekGameManager::ProcessSeek() {
  const bool seeks = IamSeeker();
  HideOthersFromSeeker(false);
  SetForceCameraZoom(false);
  GetActors()->EnableControlExecute(true);
  GetHUD()->SetControls({.bRespawn = seeks, .bInventory = seeks, .bAction = seeks});
  // A player who was caught before this phase began isn't bound to the area.
  if (m_bActiveActor) SetArea(eAreaType::Play, true);
  // The phase can be reached without ProcessHide, for instance by a device that was still loading,
  // so the bodies are given here too.
  GiveHidersBodies();
  SetUINotice(StringManager::GetString(seeks ? string_id::SeekNow : string_id::StayHidden), kTaskTime);
  // The timer may outlast the manager, so it holds a Ref and checks it. It notes the end of time
  // unless a result was already told or heard; onFrame then calls CheckResult.
  GetHUD()->GetTimer().SetTimer(HideSeekConst::ms_fSeekTime, [self = engine::Ref<HideSeekGameManager>(this)] {
    if (self && !self->m_bResult) self->m_eResult = eHideSeekResult::TimeOver;
  });
  GetHUD()->GetRangeIndicator().SetActiveRangeIndicator(m_bActiveActor, seeks);
  // The timer starts afresh, so that the time spent in earlier phases doesn't count.
  m_kSeekTimer = TimeHelperReal(true);
  // Runs each frame until the own player is out. For one who was caught earlier it doesn't run at
  // all, and a hider goes straight to the notice below.
  for (; m_bActiveActor; co_await engine::nextFrame()) UpdateStateSeek();
  if (seeks) co_return;
  SetUINotice(StringManager::GetString(string_id::YouWereCaught));
  GetHUD()->GetRangeIndicator().SetActiveRangeIndicator(false, false);
}

engine::Routine HideSeekGameManager::ProcessFree() {
  SetArea(eAreaType::Free, true);
  SetForceCameraZoom(false);
  GetActors()->EnableControlExecute(true);
  GetHUD()->SetControls({.bHome = true, .bRespawn = true, .bInventory = true, .bAction = true});
  SetUINotice(kFreeNotice);
  GetHUD()->GetUserInfo().SetActiveViewSelect(true);
  co_return;
}

// --- what the server tells ---

void HideSeekGameManager::OnRecvReady(std::int64_t lSeekerIdx) {
  // Both values have to be set before ChangeState, because the phases ask IamSeeker, which reads
  // them.
  m_bOnReady = true;
  m_lSeekerIDX = lSeekerIdx;
  m_dMatchTime = world().clock().preciseRealTime();
  ChangeState(eState::SelectSeeker);
}

void HideSeekGameManager::OnRecvPhase(std::uint8_t byPhase) {
  // The number is kept even if ChangeState turns the phase away because this device is still
  // loading.
  m_byPhase = byPhase;
  if (IsLoaded() && m_bOnReady && !m_bSeekerFix) SettleRoles();  // the roulette hasn't ended here, or was missed
  // Any other number is stored but changes no state here.
  if (byPhase == kHidePhase) ChangeState(eState::Hide);
  if (byPhase == kSeekPhase) ChangeState(eState::Seek);
}

}  // namespace client
