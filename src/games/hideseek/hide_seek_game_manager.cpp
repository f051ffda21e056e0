#include "games/hideseek/hide_seek_game_manager.h"

#include <string>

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
#include "net/web/recv_global_data.h"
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

Panel_HideSeekHUD* HideSeekGameManager::GetHUD() const { return static_cast<Panel_HideSeekHUD*>(m_kHUD.get()); }

HideSeekPlayer* HideSeekGameManager::GetHideSeekPlayer() { return static_cast<HideSeekPlayer*>(GetOwnPlayer()); }

bool HideSeekGameManager::IamSeeker() const { return m_bOnReady && IsOwn(m_lSeekerIDX); }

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
  GetActors()->CreatePlayerActor(place.position, engine::toEuler(place.rotation).y, GetMyUserIndex());
  if (HideSeekPlayer* player = GetHideSeekPlayer()) player->SetBlockOwnMaxCount(HideSeekConst::ms_iMaxOwnBlockCount);
}

void HideSeekGameManager::OnLoadingComplete() {
  VoxelWorldGameManager::OnLoadingComplete();
  ResetZoom();
  if (!IsNetworkConnect()) ChangeState(eState::Free);
}

// --- phases ---

void HideSeekGameManager::ChangeState(eState eState) {
  if (eState == m_eCurrState) return;
  if (!IsLoaded() && eState != eState::PlayerWait) return;  // it takes no part yet
  using C = HideSeekGameManager;
  using Process = engine::Routine (C::*)();
  static constexpr std::array<Process, static_cast<std::size_t>(C::eState::Count)> kProcess{
      &C::ProcessNone, &C::ProcessPlayerWait, &C::ProcessSelectSeeker, &C::ProcessHide,
      &C::ProcessSeek, &C::ProcessGameOver,   &C::ProcessFree};
  m_eCurrState = eState;
  m_kProcess.Start(*this, (this->*kProcess[static_cast<std::size_t>(eState)])());
}

void HideSeekGameManager::SetUINotice(const std::string& strNotice, float fSeconds) {
  SoundManager* sounds = SoundManager::Instance();
  if (!strNotice.empty() && sounds) sounds->PlayMMOSFX("Magic1", kNoticeChannel);
  GetHUD()->SetNotice(strNotice, fSeconds);
}

void HideSeekGameManager::AskForPhase(std::uint8_t byPhase) {
  if (IsNetworkConnect()) return TcpPacketSend::Send_MMOGAME_PHASE_REQ(byPhase);
  OnRecvPhase(byPhase);
}

engine::Routine HideSeekGameManager::ProcessNone() {
  GetActors()->EnableControlExecute(false);
  GetHUD()->SetControls({});
  co_return;
}

engine::Routine HideSeekGameManager::ProcessPlayerWait() {
  GetHUD()->SetControls({.bHome = true});
  GetHUD()->SetNotice({}, 0);
  GetHUD()->GetRangeIndicator().SetActiveRangeIndicator(false, false);
  SetArea(eAreaType::WaitPlayer, true);
  while (!GetOwnPlayer()) co_await engine::nextFrame();
  SetArea(eAreaType::WaitPlayer, true);
  for (int last = 0;; co_await engine::nextFrame()) {
    const int count = GetActors()->GetActorCount();
    if (std::exchange(last, count) == count) continue;
    const int missing = HideSeekConst::ms_iPlayerCount - count;
    SetUINotice(missing <= 0
                    ? StringManager::GetString(string_id::ChoosingSeeker)
                    : engine::fill(StringManager::GetString(string_id::PlayersMissing), {std::to_string(missing)}));
  }
}

// The seeker sees nobody while they hide.
void HideSeekGameManager::HideOthersFromSeeker(bool bHide) {
  if (!IamSeeker()) return;
  for (VoxelWorldActorBase* actor : GetActors()->GetActorList()) {
    if (!IsOwn(actor->GetIdx())) actor->CameraOnEye(bHide);
  }
}

engine::Routine HideSeekGameManager::ProcessHide() {
  const bool seeks = IamSeeker();
  HideOthersFromSeeker(true);
  GetHideSeekPlayer()->SetCameraRotatePitch(0);
  SetUINotice(seeks ? std::string() : StringManager::GetString(string_id::HideNow));
  ResetZoom();
  for (VoxelWorldActorBase* actor : GetActors()->GetActorList()) {
    if (!IsSeeker(actor->GetIdx())) actor->UsePhysics(true);
  }
  GetActors()->EnableControlExecute(true);
  GetHUD()->SetControls({.bInventory = HideSeekConst::ms_bEnableCreate && !seeks, .bAction = !seeks});
  SetArea(seeks ? eAreaType::SeekerArea : eAreaType::Play, false);
  co_await ProcessPlayerAreaSpawnTransform(true, 0);
  const AwaitedCall over;
  GetHUD()->GetTimer().SetTimer(HideSeekConst::ms_fHideTime, over);
  while (!over.Came()) co_await engine::nextFrame();
  AskForPhase(2);
}

engine::Routine HideSeekGameManager::ProcessSeek() {
  const bool seeks = IamSeeker();
  HideOthersFromSeeker(false);
  ResetZoom();
  GetActors()->EnableControlExecute(true);
  GetHUD()->SetControls({.bRespawn = seeks, .bInventory = seeks, .bAction = seeks});
  if (seeks) SetArea(eAreaType::Play, true);
  for (VoxelWorldActorBase* actor : GetActors()->GetActorList()) {
    if (!IsSeeker(actor->GetIdx())) actor->UsePhysics(true);
  }
  SetUINotice(StringManager::GetString(seeks ? string_id::SeekNow : string_id::StayHidden), kTaskTime);
  GetHUD()->GetTimer().SetTimer(HideSeekConst::ms_fSeekTime, [self = engine::Ref<HideSeekGameManager>(this)] {
    if (self && !self->m_bResult) self->m_eResult = eHideSeekResult::TimeOver;
  });
  m_kLastNearActor.reset();
  GetHUD()->GetRangeIndicator().SetActiveRangeIndicator(m_bActiveActor, seeks);
  m_kSeekTimer = TimeHelperReal(true);
  for (; m_bActiveActor; co_await engine::nextFrame()) UpdateStateSeek();
  if (seeks) co_return;
  SetUINotice(StringManager::GetString(string_id::YouWereCaught));
  GetHUD()->GetRangeIndicator().SetActiveRangeIndicator(false, false);
}

engine::Routine HideSeekGameManager::ProcessFree() {
  SetArea(eAreaType::Free, true);
  ResetZoom();
  GetActors()->EnableControlExecute(true);
  GetHUD()->SetControls({.bHome = true, .bRespawn = true, .bInventory = true, .bAction = true});
  SetUINotice(kFreeNotice);
  GetHUD()->GetUserInfo().SetActiveViewSelect(true);
  co_return;
}

// --- what the server tells ---

void HideSeekGameManager::OnRecvReady(std::int64_t lSeekerIdx) {
  m_bOnReady = true;
  m_lSeekerIDX = lSeekerIdx;
  m_dMatchTime = world().clock().preciseRealTime();
  ChangeState(eState::SelectSeeker);
}

void HideSeekGameManager::OnRecvPhase(std::uint8_t byPhase) {
  m_byPhase = byPhase;
  if (m_bOnReady && !m_bSeekerFix) SettleRoles();  // the roulette was late, or missed
  if (byPhase == 1) ChangeState(eState::Hide);
  if (byPhase == 2) ChangeState(eState::Seek);
}

}  // namespace client
