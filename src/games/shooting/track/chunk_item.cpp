/*
 * Gives a piece of track its place and answers where the boss and the players stand on it.
 * onCreate reads the places and the box from the scene once; SpawnChunk and DespawnChunk then
 * begin and end each use of the pooled piece. Move changes only the reckoned position, and
 * TransformRender passes it on to the scene. During a boss's fight an offset shifts the places,
 * and the box is taken off the chunk to be shown.
 */
#include "games/shooting/track/chunk_item.h"

#include "engine/scene/description.h"
#include "games/shooting/data/stage_data.h"
#include "games/shooting/track/chunk_boss_pos.h"
#include "games/shooting/track/track_motion.h"
#include "lockstep/play/lockstep_manager.h"

namespace client {
namespace {

IVector3 LocalPosition(const engine::Ref<engine::SceneObject>& place) {
  // A place that isn't set counts as the chunk's own origin.
  return place ? IVector3::Create(place->localPosition()) : IVector3::Zero;
}

float MiddleOfArena() {
  const ShootingLimit& arena = ShootingLimits::kBoss;
  // Halfway between the shared limits, not this chunk's own box: 5 and 15 give 10.
  return (arena.m_fLimitNearZ + (arena.m_fLimitFarZ - arena.m_fLimitNearZ) * IFloat::iHalf).AsFloat();
}

}  // namespace

void ChunkItem::describe(engine::Description& d) {
  using C = ChunkItem;
  d.field("m_transBossStartPos", &C::m_transBossStartPos);
  d.field("m_transSinglePlayerStartPos", &C::m_transSinglePlayerStartPos);
  d.field("m_transPlayerStartPos", &C::m_transPlayerStartPos);
  d.field("m_transLimit", &C::m_transLimit).field("m_bVisibleLimit", &C::m_bVisibleLimit);
}

void ChunkItem::onCreate() {
  m_vecBossLocalPos = LocalPosition(m_transBossStartPos);
  m_vecSinglePlayerLocalPos = LocalPosition(m_transSinglePlayerStartPos);
  for (const auto& place : m_transPlayerStartPos) m_vecPlayerLocalPos.push_back(LocalPosition(place));
  for (ChunkBossPos* places : object().allBelow<ChunkBossPos>()) {
    // If two sets name the same phase, the first one found is kept.
    m_dicCustomBossStartPosData.try_emplace(places->GetTargetPhase(), places);
  }
  if (!m_transLimit) return;
  const IVector3 middle = LocalPosition(m_transLimit),
                 half = IVector3::Create(m_transLimit->localScale()) * IFloat::iHalf;
  // Must be read before InvisibleLimit, which moves the box. A middle of 2 with a length of 10
  // along Z gives -3 to 7; across, half the width is added to the middle for the one limit on X.
  m_kLocalLimit = ShootingLimit{middle.X + half.X, middle.Z - half.Z, middle.Z + half.Z};
  InvisibleLimit();
}

// --- its place ---

void ChunkItem::SpawnChunk(const Origin& kOrigin, std::int32_t iBossID, const IVector3& vPosition) {
  // The piece may have served an earlier fight, whose offset would still shift its places.
  SetBossStartPosOffset(IVector3::Zero);
  m_kOrigin = kOrigin;
  m_iBossID = iBossID;
  m_vecPosition = vPosition;
  object().setActive(true);
  TransformRender();
}

void ChunkItem::DespawnChunk() {
  object().setActive(false);
  // Clears the origin, so whoever needs it must read it before the despawn, as ChunkPlayer does.
  m_kOrigin = {};
  m_iBossID = 0;
}

void ChunkItem::Move(IFloat fDelta, IFloat fHeight) {
  m_vecPosition += TrackMotion::kDirection * fDelta;
  m_vecPosition.Y = fHeight;
}

void ChunkItem::TransformRender() { object().setPosition(m_vecPosition.AsVector3()); }

// --- the fight on it ---

bool ChunkItem::HasBoss(std::int32_t iTargetStageID) const {
  // With a stage given, a piece without an origin or from another stage doesn't count.
  if (iTargetStageID > 0 && (!m_kOrigin.kChunkData || m_kOrigin.kChunkData->m_iStageID != iTargetStageID)) return false;
  return m_transBossStartPos && m_iBossID > 0;
}

IVector3 ChunkItem::GetBossStartPos(std::int32_t iBossID, std::int32_t iPhase, bool bAddChunkPosition) const {
  const auto custom = m_dicCustomBossStartPosData.find(iPhase);
  std::optional<IVector3> place;
  if (custom != m_dicCustomBossStartPosData.end() && custom->second) place = custom->second->GetBossPosition(iBossID);
  // The phase's own place already holds the offset, so it is added only to the general one. That
  // one also serves when the phase has a set but this boss isn't in it.
  return place.value_or(m_vecBossLocalPos + m_vecPosOffset) + (bAddChunkPosition ? m_vecPosition : IVector3::Zero);
}

void ChunkItem::SetBossStartPosOffset(const IVector3& vOffset) {
  m_vecPosOffset = vOffset;
  for (const auto& [phase, places] : m_dicCustomBossStartPosData) {
    // All phases get it at once, so the offset still holds when the boss changes phase.
    if (places) places->SetBossStartPosOffset(vOffset);
  }
}

IVector3 ChunkItem::GetPlayerStartPos(std::int32_t iPlayerID) const {
  const auto place = static_cast<std::size_t>(iPlayerID);
  // A negative ID becomes a huge index here and so falls back to the single player's place, as
  // does an ID beyond the list.
  const bool own = !LockStepManager::ms_singleGame && place < m_vecPlayerLocalPos.size();
  return (own ? m_vecPlayerLocalPos[place] : m_vecSinglePlayerLocalPos) + m_vecPosition + m_vecPosOffset;
}

// The box stands still while the track runs on below it.
void ChunkItem::VisibleLimit() {
  if (!m_transLimit) return;
  ShootingLimits::g_bUseBossLimit = m_bVisibleLimit;
  if (!m_bVisibleLimit) return;
  // Off the chunk, the box no longer moves with it, and the position set next is one in the world.
  m_transLimit->setParent(nullptr);
  m_transLimit->setPosition({0, 0, MiddleOfArena()});
  m_transLimit->setActive(true);
}

// Hides the box and hangs it on the chunk again, undoing VisibleLimit. onCreate calls it as well,
// so a piece starts with its box hidden.
void ChunkItem::InvisibleLimit() {
  if (!m_transLimit) return;
  m_transLimit->setActive(false);
  m_transLimit->setParent(&object());
  m_transLimit->setLocalPosition({0, 0, MiddleOfArena()});
}

}  // namespace client
