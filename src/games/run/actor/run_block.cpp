/*
 * Keeps a pooled piece of track in step with its shape. The shape is looked up once by the
 * object's name; after that, a new position or rotation goes through UpdateTransform, which works
 * out bounds, cells and colliders anew and marks the block for TransformRender. Rays and overlaps
 * are then answered by those colliders. SpawnBlock fetches a block, sets it up through LogicInit
 * and starts its states, and OnDespawn switches its object off again.
 */
#include "games/run/actor/run_block.h"

#include <algorithm>
#include <array>
#include <utility>

#include "engine/scene/description.h"
#include "engine/scene/scene_object.h"
#include "foundation/object_pooling_manager.h"
#include "games/run/actor/run_actor_processes.h"
#include "games/run/actor/run_block_states.h"
#include "games/run/actor/run_score_effect.h"
#include "games/run/actor/run_sounds.h"
#include "games/run/data/run_data_manager.h"
#include "lockstep/actor/animation_controller.h"

namespace client {

void RunBlock::describe(engine::Description& d) {
  RunActorBase::describe(d);
  d.field("m_eBlockType", &RunBlock::m_eBlockType).field("m_eItemType", &RunBlock::m_eItemType);
}

// Looks everything up now, so that there is nothing left to do when it comes out of its pool in play.
void RunBlock::onCreate() {
  RunActorBase::onCreate();
  RunDataManager& tables = RunDataManager::Instance();
  SetBlockData(tables.GetBlockExtraData(object().name()));
  // A template may bring this process with distances of its own; a second one would take the block
  // away by other rules.
  if (object().get<RunActorProcessAutoDestroy>()) return;
  const RunGlobalData* global = tables.GetGlobalData();
  object().add<RunActorProcessAutoDestroy>()->SetDistance(global ? global->BLOCK_VISIBLE_RANGE : IFloat::iFive);
}

// --- its place ---

void RunBlock::SetBlockData(const RunBlockExtraData* kExtraData) {
  m_kExtraData = kExtraData;
  if (kExtraData == nullptr) return;
  // A copy, because UpdateTransform writes the turned and moved cells into it. Its length must
  // stay that of the table, as the loop there reads both by the same index.
  m_arrCellPositions = kExtraData->cellPositions;
  for (const auto& circle : kExtraData->circleColliders) {
    m_listCollider.push_back(std::make_unique<RunCircleCollider>(circle));
  }
  for (const auto& segment : kExtraData->segmentColliders) {
    m_listCollider.push_back(std::make_unique<RunSegmentCollider>(segment));
  }
  for (const auto& polygon : kExtraData->polygonColliders) {
    m_listCollider.push_back(std::make_unique<RunPolygonCollider>(polygon));
  }
}

void RunBlock::LogicInit(const IVector3& vCreatePos, IFloat fCreateRotZ) {
  // KeptBlock compares this number, so a block remembered from an earlier life no longer matches.
  ++m_uLife;
  // An upgrade from an earlier life would otherwise carry over, in the score as well as in the
  // scale below.
  m_iScoreMultiplier = 1;
  RunActorBase::LogicInit(vCreatePos, IFloat::Zero);
  object().setLocalScale(engine::Vec3(1));
  SetRotationZ(fCreateRotZ);
  TransformRender();
}

void RunBlock::TransformRender() {
  // Reads the mark and clears it in one step, so a block that stands still is handed to the base
  // class only once.
  if (std::exchange(m_bMoved, false)) RunActorBase::TransformRender();
}

void RunBlock::SetPosition(const IVector3& vPosition) {
  m_vPosition = vPosition;
  UpdateTransform();
}

void RunBlock::SetRotationZ(IFloat fRotation) {
  m_fRotationZ = fRotation;
  // Must be renewed before UpdateTransform, which turns corners, cells and colliders by it.
  m_qRotation = GetRotation();
  UpdateTransform();
}

// The corners turn with the block, its middle doesn't.
void RunBlock::UpdateTransform() {
  m_bMoved = true;
  if (m_kExtraData == nullptr) return;
  const RunBlockExtraData& shape = *m_kExtraData;
  const IVector2 place = m_vPosition.ToIVector2();
  m_vCenter = shape.center + m_vPosition;
  const std::array corners{shape.minBound, shape.maxBound, IVector2{shape.minBound.X, shape.maxBound.Y},
                           IVector2{shape.maxBound.X, shape.minBound.Y}};
  // Begins inside out, so that the first corner replaces both. All four corners are needed, since
  // a turned lowest corner needn't be the lowest any more: bounds from (-2, -1) to (2, 1) turned
  // by 90 degrees become (-1, -2) to (1, 2).
  IVector2 low{IFloat::MaxValue, IFloat::MaxValue}, high = low * IFloat::iMinusOne;
  for (const IVector2 corner : corners) {
    const IVector2 turned = m_qRotation * corner;
    low = {IFloat::Min(low.X, turned.X), IFloat::Min(low.Y, turned.Y)};
    high = {IFloat::Max(high.X, turned.X), IFloat::Max(high.Y, turned.Y)};
  }
  m_vMinBound = low + place;
  m_vMaxBound = high + place;
  for (std::size_t i = 0; i < m_arrCellPositions.size(); ++i) {
    // Always worked out from the table and not from the last result, so that rounding can't add up
    // over many moves.
    m_arrCellPositions[i] = m_qRotation * shape.cellPositions[i] + m_vPosition;
  }
  for (const auto& collider : m_listCollider) {
    collider->SetPosition(place);
    collider->SetRotation(m_qRotation);
    collider->UpdateTransform();
  }
}

// --- who touches it: the first collider that answers ---

bool RunBlock::Raycast(IVector2 vOrigin, IVector2 vDirection, IFloat fMaxDistance, eRunCollisionLayerMask eLayerMask,
                       RunRaycastHit& kHitInfo) const {
  return std::ranges::any_of(m_listCollider, [&](const auto& collider) {
    return collider->Raycast(vOrigin, vDirection, fMaxDistance, eLayerMask, kHitInfo);
  });
}

bool RunBlock::OverlapCircle(IVector2 vCenter, IFloat fRadius) const {
  return std::ranges::any_of(m_listCollider,
                             [&](const auto& collider) { return collider->OverlapCircle(vCenter, fRadius); });
}

bool RunBlock::OverlapPolygon(IMath::Polygon arrPoints, eRunCollisionLayerMask eLayerMask) const {
  return std::ranges::any_of(m_listCollider,
                             [&](const auto& collider) { return collider->OverlapPolygon(arrPoints, eLayerMask); });
}

// Tests a box and not the shape itself, with its edges included: bounds from X 2 to 4 with a range
// of 1 take in X 1 to 5.
bool RunBlock::IsInBound(const IVector3& vPosition, IFloat fRange) const {
  return vPosition.X + fRange >= m_vMinBound.X && vPosition.X - fRange <= m_vMaxBound.X &&
         vPosition.Y + fRange >= m_vMinBound.Y && vPosition.Y - fRange <= m_vMaxBound.Y;
}

// --- its worth ---

std::int32_t RunBlock::GetScore() const {
  return RunUtil::GetScoreByType(m_eBlockType, m_eItemType) * m_iScoreMultiplier;
}

// Only a higher multiplier counts: a block at 3 refuses 2 and 3 alike, and keeps its scale too.
bool RunBlock::UpgradeItem(std::int32_t iScoreMultiplier, float fScale) {
  if (m_iScoreMultiplier >= iScoreMultiplier) return false;
  m_iScoreMultiplier = iScoreMultiplier;
  object().setLocalScale(engine::Vec3(fScale));
  return true;
}

// --- its life ---

// Shows at once what its animation begins with: a block that comes again from its pool looks unharmed from its first
// frame on.
void RunBlock::Simulate() {
  RunActorBase::Simulate();
  if (m_animation) m_animation->Sample(false);
}

void RunBlock::OnDespawn() {
  RunActorBase::OnDespawn();
  object().setActive(false);
}

std::unique_ptr<ProcessBase> RunBlock::CreateState(eRunActorState eState) { return CreateRunBlockState(eState, *this); }

// The block is placed before it changes to Spawn, so its bounds and colliders are right when that
// state calls OnSpawn. Visibility depends on whether the runner is the local one; the block is set
// up the same for the others.
RunBlock* RunUtil::SpawnBlock(const std::string& strTemplate, const IVector3& vPosition, IFloat fRotation,
                              engine::SceneObject* kParent, RunnerBase* kPlayer) {
  auto* block = ObjectPoolingManager::GetObjectIfPooled<RunBlock>(strTemplate);
  if (block == nullptr) return nullptr;
  block->object().setParent(kParent, engine::Keep::Local);
  block->SetPlayer(kPlayer);
  block->LogicInit(vPosition, fRotation);
  block->ChangeState(eRunActorState::Spawn);
  block->SetVisible(IsLocal(kPlayer));
  return block;
}

}  // namespace client
