/*
 * Loads the stages, keeps those whose boss exists, and plays one of them along the track. SetStage
 * queues the stage's cells and gives its chunks to the track; StartSpawn opens the queue, and
 * Simulate then releases a cell once the track has moved far enough. By its type a cell starts a
 * unit group, changes the surroundings or brings a wave boss. The stage's own boss takes another
 * way: it comes when its chunk is placed, whether or not the cells have begun.
 */
#include "games/shooting/match/shooting_spawner.h"

#include <algorithm>
#include <utility>

#include "engine/core/log.h"
#include "engine/scene/world.h"
#include "foundation/object_pooling_manager.h"
#include "games/shooting/actor/shooting_camera.h"
#include "games/shooting/actor/shooting_field.h"
#include "games/shooting/data/shooting_data_manager.h"
#include "games/shooting/enemy/shooting_boss.h"
#include "games/shooting/enemy/stage_music.h"
#include "games/shooting/match/spawn_unit_group.h"
#include "games/shooting/track/chunk_player.h"
#include "games/shooting/track/track_motion.h"
#include "lobby/mini_game.h"
#include "tables/data_manager.h"

namespace client {
namespace {

// A stage whose boss can't come would never end.
bool HasItsBoss(const StageData& kStage) {
  // Only the first chunk with a boss ID above 0 counts; IDs in later chunks aren't checked.
  const auto chunk = std::ranges::find_if(kStage.m_listChunkData, [](const ChunkData& c) { return c.m_iBossID > 0; });
  const std::int32_t id = chunk == kStage.m_listChunkData.end() ? 0 : chunk->m_iBossID;
  if (id > 0 && ShootingDataManager::Instance().GetBossData(id)) return true;
  engine::logWarning("Stage " + std::to_string(kStage.m_iStageID) +
                     " left out: " + (id > 0 ? "there is no boss " + std::to_string(id) : "it has no boss"));
  return false;
}

}  // namespace

ShootingSpawner::ShootingSpawner()
    : m_kProcessChangePlayerLimit([](const auto& kNow) {
        // The same order as in ChangePlayerLimit: X, near Z, far Z. Both places must change
        // together.
        ShootingLimits::kPlayer = {kNow[0], kNow[1], kNow[2]};
      }) {}

void ShootingSpawner::onCreate() {
  if (!Init()) return;
  m_kChunkPlayer = world().findFirst<ChunkPlayer>();
  if (m_kChunkPlayer) m_kChunkPlayer->SetOnPlaced([this](ChunkItem& kChunk) { OnPlaced(kChunk); });
}

void ShootingSpawner::Terminate() { ObjectPoolingManager::ClearPool(); }

// --- the stages ---

void ShootingSpawner::LoadStageData(std::int32_t iStageID) {
  const GameInfo* game = DataManager::Instance().GetGameData(static_cast<std::int32_t>(eGameDefine::Shooting));
  // A requested stage beyond the game's maximum is still tried: with 7 asked for and a maximum of
  // 5, stages 1 to 7 are. Without game data only those up to the requested one are.
  const std::int32_t last = std::max(iStageID, game ? game->m_iMaxStageID : 0);
  for (std::int32_t i = 1; i <= last; ++i) {
    // The qualifier reaches the free function; without it the name would mean this method.
    std::optional<StageData> stage = client::LoadStageData(i);
    // The key is the ID in the data, not the counter, and the first stage with an ID stays if
    // another has the same.
    if (stage && HasItsBoss(*stage)) m_dicStageData.try_emplace(stage->m_iStageID, *std::move(stage));
  }
}

std::int32_t ShootingSpawner::GetNextStage(std::int32_t iStageID) const {
  if (m_dicStageData.empty()) return iStageID;
  // Looks for the first ID strictly above: with stages 1, 2 and 4, both 2 and 3 lead to 4, and 4
  // leads back to 1. With no stages the ID comes back unchanged.
  const auto next = m_dicStageData.upper_bound(iStageID);
  return (next == m_dicStageData.end() ? m_dicStageData.begin() : next)->first;
}

bool ShootingSpawner::SetStage(std::int32_t iStageID) {
  constexpr IFloat kCameraDuration = IFloat::iThree;
  if (m_kBossChunk) m_kBossChunk->InvisibleLimit();
  // Must be empty before SetChunk, since OnPlaced ignores chunks while one is held. It is dropped
  // even if the new stage turns out to be missing.
  m_kBossChunk.reset();
  const auto found = m_dicStageData.find(iStageID);
  if (found == m_dicStageData.end()) return false;
  const StageData& stage = found->second;
  // Set before SetChunk, because OnPlaced compares a chunk with this ID.
  m_iStageID = iStageID;
  m_bStartSpawn = false;
  m_listCellData.clear();
  std::ranges::copy(stage.GetCells(), std::back_inserter(m_listCellData));
  ShootingField::ms_fBulletSpeedScale = stage.m_fBulletSpeedScale;
  if (m_kChunkPlayer) m_kChunkPlayer->SetChunk(stage.m_listChunkData, stage.m_iVisibleChunkCount);
  if (ShootingCamera* camera = ShootingCamera::Instance()) camera->ResetPose(kCameraDuration);
  return true;
}

void ShootingSpawner::OnPlaced(ChunkItem& kChunk) {
  // Chunks may be placed again and again; the first one with this stage's boss is kept and later
  // ones bring no second boss.
  if (m_kBossChunk || !kChunk.HasBoss(m_iStageID)) return;
  // Stored before the boss spawns, so GetBossChunk already answers while the boss is being set up.
  m_kBossChunk = &kChunk;
  const std::int32_t id = kChunk.GetBossID();
  ShootingActorBase* boss = ShootingField::current().SpawnBoss(id, kChunk.GetBossStartPos(id, 0, true), nullptr);
  if (boss && m_funcOnBoss) m_funcOnBoss(static_cast<ShootingBoss&>(*boss));
}

// --- its cells ---

void ShootingSpawner::StartSpawn() {
  // The cells' distances count from here, so the track's distance is reset, but not if spawning
  // was already running, as passed cells would then shift the rest.
  if (!std::exchange(m_bStartSpawn, !m_listCellData.empty()) && m_kChunkPlayer) m_kChunkPlayer->ResetMoveDistance();
}

void ShootingSpawner::Simulate() {
  // The track moves even while no cells are being spawned.
  if (m_kChunkPlayer) m_kChunkPlayer->Simulate();
  if (!m_bStartSpawn) return;
  // Running processes go first, so a group whose cell comes up in this frame gets its first
  // Process in the next.
  m_listProcessSpawn.Process();
  m_kProcessChangePlayerLimit.Step();
  SpawnNextCell();
  // Stays on until the queue is empty, the last unit process is done and the player's limits have
  // come to rest.
  m_bStartSpawn = !m_listCellData.empty() || !m_listProcessSpawn.IsEmpty() || !m_kProcessChangePlayerLimit.IsEnd();
}

void ShootingSpawner::TransformRender() const {
  if (m_kChunkPlayer) m_kChunkPlayer->TransformRender();
}

void ShootingSpawner::SpawnNextCell() {
  if (m_listCellData.empty()) return;
  // A copy, since pop_front destroys the queued cell before Spawn uses it.
  const CellData cell = m_listCellData.front();
  // A cell at 120 waits at distance 119 (offset -1) and goes at 123 with offset 3, which tells a
  // group how far the track has overshot. Only the front is looked at, so cells must be sorted by
  // distance.
  const std::int32_t offset = TrackMotion::Now().m_fMoveDistance.AsInt() - cell.m_iValidDistance;
  if (offset < 0) return;
  m_listCellData.pop_front();
  std::visit([&](const auto* data) { Spawn(*data, offset); }, cell.m_kData);
}

void ShootingSpawner::Spawn(const UnitGroupData& kGroup, std::int32_t iDistanceOffset) {
  // The cell is already out of the queue, so a group for difficulty 3 is gone for good when 2 is
  // deployed.
  if (kGroup.m_iValidDifficulty > ShootingField::ms_iDeployDifficulty) return;
  m_listProcessSpawn.Start(std::make_unique<SpawnUnitGroup>(
      kGroup, iDistanceOffset,
      [this](std::unique_ptr<SpawnUnit> kUnit) { m_listProcessSpawn.Start(std::move(kUnit)); }));
}

void ShootingSpawner::Spawn(const EnvironmentData& kChange, std::int32_t) {
  if (m_kChunkPlayer) {
    if (kChange.m_fChangeHeightDuration > IFloat::Zero) {
      m_kChunkPlayer->ChangeHeight(kChange.m_fChangeHeight, kChange.m_fChangeHeightDuration);
    }
    if (kChange.m_fChangeCurveDuration > IFloat::Zero) {
      m_kChunkPlayer->ChangeCurve({kChange.m_fCurveUpDownSize, kChange.m_fCurveUpDownOffset,
                                   kChange.m_fCurveLeftRightSize, kChange.m_fCurveLeftRightOffset},
                                  kChange.m_fChangeCurveDuration);
    }
    // Here the value decides, not the duration: a speed of zero means no change, so a cell can't
    // stop the track this way.
    if (!kChange.m_fChangeChunkSpeed.IsZero()) {
      m_kChunkPlayer->ChangeSpeed(kChange.m_fChangeChunkSpeed, kChange.m_fChangeSpeedDuration);
    }
  }
  PlayStageMusic(kChange.m_strBGM);
  if (ShootingCamera* camera = ShootingCamera::Instance()) {
    const std::pair<ShootingCamera::Part, const EnvironmentData::Glide&> glides[] = {
        {ShootingCamera::Pitch, kChange.m_kPitch},
        {ShootingCamera::Yaw, kChange.m_kYaw},
        {ShootingCamera::Roll, kChange.m_kRoll},
        {ShootingCamera::Zoom, kChange.m_kZoom},
        {ShootingCamera::OffsetZ, kChange.m_kOffsetZ}};
    for (const auto& [part, glide] : glides) {
      // Unlike the durations above, zero counts here; only a negative one leaves that part of the
      // camera alone.
      if (glide.fDuration >= IFloat::Zero) camera->Set(part, glide.fValue, glide.fDuration);
    }
  }
  if (kChange.m_fLimitDuration > IFloat::Zero) ChangePlayerLimit(kChange.m_kShootingLimit, kChange.m_fLimitDuration);
  if (kChange.m_bClearBullet) ShootingField::current().ClearBullet(eTeam::Enemy, true);
}

void ShootingSpawner::Spawn(const WaveBossData& kBoss, std::int32_t) {
  // A wave boss isn't reported through m_funcOnBoss, which is kept for the stage's own boss.
  ShootingActorBase* boss = ShootingField::current().SpawnBoss(kBoss.m_iBossID, kBoss.m_vecStartLocalPos, nullptr);
  if (boss) static_cast<ShootingBoss*>(boss)->SetWaveBossData(kBoss);
}

void ShootingSpawner::ChangePlayerLimit(const ShootingLimit& kLimit, IFloat fDuration) {
  const ShootingLimit& now = ShootingLimits::kPlayer;
  // Starts from the limits as they are now, so a change that comes during another goes on without
  // a jump.
  m_kProcessChangePlayerLimit.Start({now.m_fLimitX, now.m_fLimitNearZ, now.m_fLimitFarZ},
                                    {kLimit.m_fLimitX, kLimit.m_fLimitNearZ, kLimit.m_fLimitFarZ}, fDuration);
}

}  // namespace client
