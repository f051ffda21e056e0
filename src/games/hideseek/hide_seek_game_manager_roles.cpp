/*
 * Shows the server's choice as a roulette, hands out roles and runs the seek phase for both sides.
 * ProcessSelectSeeker goes through the whole show, while a returning device may take
 * ProcessReConnectionSeekerSelect; both reach SettleRoles, which sets m_bSeekerFix, marks the
 * seeker as not hidden and starts the costumes. From then on m_dicHiddenPlayer says who is left to
 * find, and LookForHiders reads it for the range indicator and the attack target. The own player,
 * once caught, passes through OnActorDie, OnFinishActorDie and ProcessCaught into the seeker's
 * area.
 */
#include <algorithm>
#include <cmath>
#include <limits>
#include <string_view>

#include "engine/core/random.h"
#include "engine/core/text.h"
#include "engine/render/particle_system.h"
#include "foundation/effects/fx_one_shot_emitter.h"
#include "foundation/sound/sound_manager.h"
#include "games/hideseek/hide_seek_game_manager.h"
#include "games/hideseek/hide_seek_player.h"
#include "games/hideseek/hide_seek_ui_range_indicator.h"
#include "games/hideseek/hide_seek_ui_user_info.h"
#include "games/hideseek/panel_hide_seek_hud.h"
#include "games/hideseek/string_ids.h"
#include "games/voxel/actors/voxel_world_actor_manager.h"
#include "games/voxel/match/voxel_world_block_inventory.h"
#include "tables/string_manager.h"
#include "ui/show_object.h"

// The server draws the seeker. Here players are shown who he is, get their roles, and are caught by him.
namespace client {
namespace {

constexpr const char* kMusic = "BGM03";
constexpr float kRouletteTime = 6;
constexpr float kLookTime = 0.5f;
constexpr int kRouletteChannel = 2;
constexpr VoxelWorldActorBase::Stats kSeekerStats{.fSpeed = 1, .fJump = 5, .fDamage = 5, .fRange = 3};

// What each role wears.
struct Costume {
  eMMOClothPart ePart;
  std::int32_t iSeeker, iHider;
};
constexpr Costume kCostumes[] = {{eMMOClothPart::Onepiece, 704210, 704110},
                                 {eMMOClothPart::Hat, 1303510, 1303710},
                                 {eMMOClothPart::Shoes, 1102010, 1102110}};

// Seconds until the roulette's marker jumps to the next player: few at first, then more.
float GetHopTime(float fElapsed) {
  // The angle is in radians. At 0, 2, 3 and 4 seconds the formula gives 0, 0.17, 0.37 and 0.64,
  // and the clamp makes the first 0.05 and the last 0.5. The marker thus slows down until about
  // 3.5 seconds and then keeps a steady pace.
  return std::clamp(kRouletteTime * (1 - std::cos(fElapsed / kRouletteTime)) / 2, 0.05f, 0.5f);
}

// One of those who can be seen, but not the last one again.
const VoxelWorldActorBase& Draw(std::vector<VoxelWorldActorBase*> listActor, std::int64_t lLast) {
  // The list is a copy, so erasing leaves the caller's alone. The last one drawn is removed only
  // if more than one remains, so a lone player is drawn again and again. At least one must be
  // active, since the final line indexes the list.
  std::erase_if(listActor, [](const auto* kActor) { return !kActor->object().active(); });
  if (listActor.size() > 1) std::erase_if(listActor, [lLast](const auto* kActor) { return kActor->GetIdx() == lLast; });
  return *listActor[static_cast<std::size_t>(engine::Random::shared().range(0, static_cast<int>(listActor.size())))];
}

}  // namespace

// --- the choice ---

engine::Routine HideSeekGameManager::ProcessSelectSeeker() {
  m_bActiveActor = true;
  SetForceCameraZoom(false);
  GetHUD()->SetControls({});
  // EnterPlayers removes nobody, so without this the players of an earlier match would still count
  // as hidden.
  m_dicHiddenPlayer.clear();
  EnterPlayers();
  SetUINotice(StringManager::GetString(string_id::ChoosingSeeker));
  co_await engine::waitSeconds(3);
  SetUINotice({});
  GetHideSeekPlayer()->SetCameraRotatePitch(40);
  SetForceCameraZoom(true);
  GetActors()->EnableControlExecute(false);
  SetArea(eAreaType::SelectSeeker, false);
  co_await ProcessPlayerAreaSpawnTransform(true, 0);
  co_await engine::waitSeconds(1);
  co_await TurnRoulette();
  SettleRoles();
  co_await engine::waitSeconds(2);
  AskForPhase(kHidePhase);
}

void HideSeekGameManager::EnterPlayers() {
  for (const VoxelWorldActorBase* actor : GetActors()->GetActorList()) {
    if (actor->object().active()) m_dicHiddenPlayer[actor->GetIdx()] = true;
  }
}

engine::Routine HideSeekGameManager::TurnRoulette() {
  SoundManager::StopBGM(true);
  SoundManager::PlayMMOSFX("HideSeek_SelectSeeker", kRouletteChannel);
  co_await engine::waitSeconds(1.5f);
  const TimeHelperReal timer(true);
  float next = 0;
  // A continue still runs the loop's co_await, so a frame passes on each turn. The draws are just
  // for show: wherever they end, the marker then moves to GetSeeker().
  for (std::int64_t last = 0; timer.GetElapsedTime() < kRouletteTime; co_await engine::nextFrame()) {
    if (timer.GetElapsedTime() < next) continue;
    const VoxelWorldActorBase& drawn = Draw(GetActors()->GetActorList(), last);
    last = drawn.GetIdx();
    ShowMarkerAt(&drawn);
    next = timer.GetElapsedTime() + GetHopTime(timer.GetElapsedTime());
  }
  ShowMarkerAt(GetSeeker());
  TellSeeker();
  co_await engine::waitSeconds(1);
}

void HideSeekGameManager::ShowMarkerAt(const VoxelWorldActorBase* kActor) const {
  ShowObject(m_transSelectionMarker, kActor != nullptr);
  if (!kActor || !m_transSelectionMarker) return;
  m_transSelectionMarker->setPose(kActor->object().position(), kActor->object().rotation());
}

void HideSeekGameManager::TellSeeker() {
  const VoxelWorldActorBase* seeker = GetSeeker();
  if (seeker) SetUINotice(engine::fill(StringManager::GetString(string_id::SeekerIs), {seeker->GetName()}));
}

void HideSeekGameManager::SettleRoles() {
  ShowObject(m_transSelectionMarker, false);
  SoundManager::PlayBGM_MMO(kMusic, false);
  m_bSeekerFix = true;
  // The map can be empty on a device that missed the start of the choice. EnterPlayers marks the
  // active players as hidden, the seeker too, so his entry must be set to false after it, or
  // CheckAllCaught would wait for him as well.
  if (m_dicHiddenPlayer.empty()) EnterPlayers();
  m_dicHiddenPlayer[m_lSeekerIDX] = false;
  m_processCostumes.Start(*this, ProcessCostumes());
  GetHUD()->GetUserInfo().SetUISeeker(m_lSeekerIDX);
  if (!IamSeeker()) return;
  GetHideSeekPlayer()->SetBlockOwnMaxCount(0);
  GetHUD()->GetBlockInventory()->SetUIBlockMaxCount(0);
}

// For a device that comes back while the seeker is being shown: without the roulette.
engine::Routine HideSeekGameManager::ProcessReConnectionSeekerSelect() {
  if (m_eCurrState == eState::SelectSeeker) ChangeState(eState::None);
  TellSeeker();
  co_await ProcessPlayerAreaSpawnTransform(false, 0);
  co_await engine::nextFrame();
  SettleRoles();
}

// --- costumes ---

// Dressing takes long: one in each frame.
engine::Routine HideSeekGameManager::ProcessCostumes() {
  std::vector<engine::Ref<VoxelWorldActorBase>> actors;
  for (VoxelWorldActorBase* actor : GetActors()->GetActorList()) actors.emplace_back(actor);
  for (const engine::Ref<VoxelWorldActorBase>& actor : actors) {
    // Frames pass between two costumes, so an actor from the list may be gone when his turn comes.
    if (!actor) continue;
    SetActorCostume(*actor);
    co_await engine::nextFrame();
  }
}

void HideSeekGameManager::SetActorCostume(VoxelWorldActorBase& kActor) {
  const bool seeker = IsSeeker(kActor.GetIdx());
  // Starting from the village look, not from what is worn now, makes repeated calls harmless:
  // GiveRoleAgain dresses a returning player a second time with the same outcome.
  MMOUserCustomData look = kActor.GetVillageLook();
  for (const eMMOClothPart part :
       {eMMOClothPart::Upper, eMMOClothPart::Lower, eMMOClothPart::Back, eMMOClothPart::Weapon}) {
    look.Cloth(part).fashionID = 0;
  }
  for (MMOUserClothData& cloth : look.clothData) cloth.useOriginalColor = true;
  look.equipItemID.fill(0);
  for (const Costume& costume : kCostumes) {
    look.Cloth(costume.ePart).fashionID = seeker ? costume.iSeeker : costume.iHider;
  }
  kActor.SetCustomData(look, false);
  if (m_kFixSeeker) m_kFixSeeker->Emit(kActor.object().position(), kActor.object().rotation(), 0);
  // Hiders get the default stats, which would also take back a seeker's values from an earlier
  // match.
  kActor.SetParamStats(seeker ? kSeekerStats : VoxelWorldActorBase::Stats{});
}

// Everybody but the seeker sees who he is.
void HideSeekGameManager::FollowSeeker() {
  if (!m_kFXSeeker) return;
  const VoxelWorldActorBase* seeker = m_bSeekerFix && !IamSeeker() ? GetSeeker() : nullptr;
  const bool shows = seeker && seeker->object().active();
  if (shows) m_kFXSeeker->object().setPosition(seeker->object().position());
  // play and stop are called on a change alone, so an effect already running isn't started over.
  if (shows != m_kFXSeeker->emitting()) shows ? m_kFXSeeker->play() : m_kFXSeeker->stop();
}

// --- seeking ---

void HideSeekGameManager::UpdateStateSeek() {
  if (!Every(kLookTime, m_kSeekTimer)) return;
  if (IamSeeker()) return LookForHiders();
  const VoxelWorldActorBase* seeker = GetSeeker();
  if (!seeker || !seeker->object().active()) return;
  // Those who aren't the seeker see their level distance to him: 3 along x and 4 along z give 5,
  // whatever the height.
  const engine::Vec3 way = seeker->object().position() - GetHideSeekPlayer()->object().position();
  GetHUD()->GetRangeIndicator().SetRange(std::hypot(way.x, way.z), 0);
}

void HideSeekGameManager::LookForHiders() {
  const HideSeekPlayer& player = *GetHideSeekPlayer();
  const engine::Vec3 position = player.object().position();
  VoxelWorldActorBase *nearest = nullptr, *target = nullptr;
  // Starting at ms_fNearMax leaves out hiders farther away. It shrinks with each nearer one, but
  // target moves along only if that one is in attack range, so it may stay on an earlier, farther
  // hider.
  float best = HideSeekUIRangeIndicator::ms_fNearMax;
  for (const auto& [idx, hidden] : m_dicHiddenPlayer) {
    VoxelWorldActorBase* actor = hidden ? GetActors()->GetActor(idx) : nullptr;
    if (!actor || !actor->object().active()) continue;
    const engine::Vec3 way = actor->object().position() - position;
    const float distance = std::hypot(way.x, way.z);
    if (distance > best) continue;
    best = distance;
    nearest = actor;
    if (player.IsInAttackRange(*actor)) target = actor;
  }
  HideSeekUIRangeIndicator& indicator = GetHUD()->GetRangeIndicator();
  indicator.SetName(nearest ? std::string_view(nearest->GetName()) : std::string_view());
  int upDown = 0;
  if (nearest) {
    // Heights are cut to whole numbers first. Seen from 10.9, a hider at 11.5 gives 11 - 10 = 1
    // and counts as level, one at 12 gives 2 and counts as above, and one at 9.9 gives -1 and
    // counts as below.
    const int higher = static_cast<int>(nearest->object().position().y) - static_cast<int>(position.y);
    upDown = higher > 1 ? 1 : higher < 0 ? -1 : 0;
  }
  // Without a nearest hider the indicator gets the largest float, and the null target below
  // replaces that of the last look.
  indicator.SetRange(nearest ? best : std::numeric_limits<float>::max(), upDown);
  GetHideSeekPlayer()->SetNearAttackTarget(target);
}

// --- being caught ---

// The camera swings over to the seeker.
void HideSeekGameManager::OnActorDie(std::int64_t lIdx) {
  const VoxelWorldActorBase* seeker = GetSeeker();
  if (!IsOwn(lIdx) || !seeker) return;
  const engine::Vec3 way = GetHideSeekPlayer()->object().position() - seeker->object().position();
  const float angle = engine::signedAngle(engine::kForward, engine::flat(way), engine::kUp);
  // The camera is attached first, since ProcessCameraEvent turns around the current target. It
  // also adds the target's yaw, so the seeker's is subtracted here: with an angle of 90 and a
  // seeker's yaw of 30 it is given 105 and ends at 135, 45 past the line from seeker to victim.
  GetActors()->AttachCamera(m_lSeekerIDX);
  m_processCameraEvent.Start(*this, ProcessCameraEvent(angle - seeker->GetRotationYaw() + 45));
}

void HideSeekGameManager::OnFinishActorDie(std::int64_t lIdx) {
  if (IsOwn(lIdx) && m_eCurrState == eState::Seek) m_processCaught.Start(*this, ProcessCaught());
}

// From the seeker's pen one watches the others.
engine::Routine HideSeekGameManager::ProcessCaught() {
  GetActors()->EnableControlExecute(false);
  SetArea(eAreaType::SeekerArea, false);
  co_await ProcessPlayerAreaSpawnTransform(true, 1);
  GetActors()->EnableControlExecute(true);
  WatchOwnPlayer();
  GetHideSeekPlayer()->RespawnActor();
  // This makes him a watcher: GiveRoleAgain no longer lets him die once more, and
  // OnChangeCameraTarget begins to show whom he watches.
  m_bActiveActor = false;
  SetForceCameraZoom(false);
  GetHUD()->GetUserInfo().SetActiveViewSelect(true, IamSeeker());
}

}  // namespace client
