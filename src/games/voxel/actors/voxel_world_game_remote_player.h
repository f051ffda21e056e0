#pragma once

#include <vector>

#include "foundation/time_helper.h"
#include "games/voxel/actors/voxel_world_actor_base.h"

namespace client {

// Somebody else's figure. It goes the way that the game socket tells, a moment later, and does what its player did.
class VoxelWorldGameRemotePlayer : public VoxelWorldActorBase {
 public:
  void SpawnActor() override;
  void DoMoveStop() override;
  void DoShoveling() override;
  void HitBlock() override;
  void OnFinishShoveling() override;

  void StartRecvSyncTransform(const engine::Vec3& vPos, const engine::Vec3& vVel, const engine::Quat& qRot) override;
  void UpdateRecvSyncPosition(const engine::Vec3& vPos, const engine::Quat& qRot) override;
  void EndRecvSyncTransform(const engine::Vec3& vPos, const engine::Quat& qRot) override;
  void DoAction(const message::RoomAction& kAction) override;

  void onCreate() override;
  void onFixedStep() override;

 protected:
  void TransformUpdate() override;
  void SetTargetRotate(const engine::Quat& qRot) { m_fTargetRotate = engine::toEuler(qRot).y; }

 private:
  std::vector<engine::Vec3> m_listMovePoint;  // of the present way
  TimeHelper m_kRecvEventTimer{true};         // since it is being followed
  TimeHelper m_kRecvDeltaTimer{true};         // since the last point came
  float m_fTotalTime = 0;                     // that its player took for all points
  engine::Vec3 m_vecPosition{0}, m_vecTargetPosition{0};
  float m_fTargetRotate = 0;
  IVec3 m_vecShovelingTargetCoord{0};
  bool m_bShoveling = false;
};

}  // namespace client
