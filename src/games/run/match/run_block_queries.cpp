/*
 * Answers what a ray, a polygon or a circle touches by walking the list of live blocks from front
 * to back. The three queries share the filter Counts, and each can leave out blocks that end left
 * of a given point. They change no block themselves.
 */
#include "games/run/match/run_manager.h"

// The run game knows no other bodies than its blocks. Each runner meets those of his own track, and those of nobody.
namespace client {
namespace {

bool Counts(const RunBlock& kBlock, const RunnerBase* kPlayer) {
  return kBlock.GetState() == eRunActorState::Active &&
         (kBlock.GetPlayer() == kPlayer || kBlock.GetPlayer() == nullptr);
}

}  // namespace

RunBlock* RunManager::Raycast(IVector2 vOrigin, IVector2 vDirection, IFloat fMaxDistance,
                              eRunCollisionLayerMask eLayerMask, RunRaycastHit& kHitInfo, const RunnerBase* kPlayer,
                              bool bIgnoreLeft) const {
  RunBlock* nearest = nullptr;
  for (RunBlock* block : m_listBlock.Get()) {
    if (!Counts(*block, kPlayer) || (bIgnoreLeft && block->GetMaxBound().X < vOrigin.X)) continue;
    RunRaycastHit hit;
    if (!block->Raycast(vOrigin, vDirection, fMaxDistance, eLayerMask, hit)) continue;
    // The hit is local first, so a farther or equally far one can't overwrite kHitInfo. Where
    // nothing is hit, kHitInfo keeps what the caller put in.
    if (nearest && hit.fDistance >= kHitInfo.fDistance) continue;
    nearest = block;
    kHitInfo = hit;
  }
  return nearest;
}

RunBlock* RunManager::OverlapPolygon(IMath::Polygon arrPoints, eRunCollisionLayerMask eLayerMask,
                                     const RunnerBase* kPlayer, IFloat fMinY, const IVector3& vBase, IFloat fMaxRange,
                                     bool bIgnoreLeft) const {
  for (RunBlock* block : m_listBlock.Get()) {
    if (!Counts(*block, kPlayer) || block->GetPosition().Y <= fMinY) continue;
    if (bIgnoreLeft && block->GetMaxBound().X < vBase.X) continue;
    // The first match in list order is returned, not the nearest one.
    if (block->IsInBound(vBase, fMaxRange) && block->OverlapPolygon(arrPoints, eLayerMask)) return block;
  }
  return nullptr;
}

void RunManager::FindBlocksInRange(eRunBlockType eType, IVector2 vCenter, IFloat fRange, bool bIgnoreLeft,
                                   const RunnerBase* kPlayer, bool bOnlyCheckX, Blocks& listFound) const {
  for (RunBlock* block : m_listBlock.Get()) {
    if (block->GetBlockType() != eType || !Counts(*block, kPlayer)) continue;
    if (bIgnoreLeft && block->GetMaxBound().X < vCenter.X) continue;
    // Measured from the block's position, not its edge: with a centre at 10 and a range of 3, a
    // block at 13.5 is out however wide it is. Found blocks are appended to listFound, which isn't
    // cleared.
    if (IFloat::Abs(block->GetPosition().X - vCenter.X) > fRange) continue;
    if (bOnlyCheckX || block->OverlapCircle(vCenter, fRange)) listFound.push_back(block);
  }
}

}  // namespace client
