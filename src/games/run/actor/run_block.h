#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "games/run/actor/run_actor_base.h"
#include "games/run/collision/run_collider.h"

namespace client {

// A piece of a track: ground, an obstacle, something to pick up. It comes out of the pool of its template, whose name
// also tells its shape.
class RunBlock : public RunActorBase {
 public:
  static constexpr IFloat CELL_SIZE = IFloat::iHalf;

  static void describe(engine::Description& d);

  void onCreate() override;
  void LogicInit(const IVector3& vCreatePos, IFloat fCreateRotZ) override;
  void Simulate() override;
  void TransformRender() override;
  void OnDespawn() override;
  void SetPosition(const IVector3& vPosition) override;
  void SetRotationZ(IFloat fRotation) override;

  bool Raycast(IVector2 vOrigin, IVector2 vDirection, IFloat fMaxDistance, eRunCollisionLayerMask eLayerMask,
               RunRaycastHit& kHitInfo) const;
  bool OverlapCircle(IVector2 vCenter, IFloat fRadius) const;
  bool OverlapPolygon(IMath::Polygon arrPoints, eRunCollisionLayerMask eLayerMask) const;
  bool IsInBound(const IVector3& vPosition, IFloat fRange) const;  // its bounds, widened by the range

  eRunBlockType GetBlockType() const { return m_eBlockType; }
  eRunItemType GetItemType() const { return m_eItemType; }
  const IVector3& GetCenter() const { return m_vCenter; }
  IVector2 GetMinBound() const { return m_vMinBound; }
  IVector2 GetMaxBound() const { return m_vMaxBound; }
  const std::vector<IVector3>& GetCellPositions() const { return m_arrCellPositions; }
  std::int32_t GetScore() const;
  bool UpgradeItem(std::int32_t iScoreMultiplier, float fScale);  // false: it is as good already

  std::uint32_t GetLife() const { return m_uLife; }  // another number each time that it comes out of its pool

 protected:
  std::unique_ptr<ProcessBase> CreateState(eRunActorState eState) override;

 private:
  void SetBlockData(const RunBlockExtraData* kExtraData);  // none: nothing touches it
  void UpdateTransform();

  eRunBlockType m_eBlockType = eRunBlockType::None;
  eRunItemType m_eItemType = eRunItemType::None;
  const RunBlockExtraData* m_kExtraData = nullptr;
  IVector2 m_vMinBound, m_vMaxBound;
  IVector3 m_vCenter;
  std::vector<IVector3> m_arrCellPositions;
  std::vector<std::unique_ptr<RunColliderBase>> m_listCollider;
  IQuaternion m_qRotation = IQuaternion::Identity;
  std::int32_t m_iScoreMultiplier = 1;
  std::uint32_t m_uLife = 0;
  bool m_bMoved = true;  // since it was last shown
};

// A block that somebody remembers for a while: none once it is gone, even if its pool has sent it out again.
class KeptBlock {
 public:
  KeptBlock() = default;
  explicit KeptBlock(RunBlock* kBlock) : m_kBlock(kBlock), m_uLife(kBlock ? kBlock->GetLife() : 0) {}
  RunBlock* Get() const {
    RunBlock* block = m_kBlock.get();
    return block && block->GetLife() == m_uLife && block->GetState() == eRunActorState::Active ? block : nullptr;
  }

 private:
  engine::Ref<RunBlock> m_kBlock;
  std::uint32_t m_uLife = 0;
};

namespace RunUtil {

// Solid two game frames later. None where there is no such template, or no more of them.
RunBlock* SpawnBlock(const std::string& strTemplate, const IVector3& vPosition, IFloat fRotation,
                     engine::SceneObject* kParent, RunnerBase* kPlayer);

}  // namespace RunUtil
}  // namespace client
