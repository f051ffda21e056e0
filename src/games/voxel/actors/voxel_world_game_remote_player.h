#pragma once

#include "games/voxel/actors/received_way.h"
#include "games/voxel/actors/voxel_world_actor_base.h"

namespace client {

// Somebody else's figure. It goes the way that the game socket tells, a moment later, and does what its player did.
class VoxelWorldGameRemotePlayer : public VoxelWorldActorBase {
 public:
  void SetPose(const message::Pose& kPose) override;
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
  void Stay();  // where it is, and forget where it went

  ReceivedWay m_kWay;
  engine::Vec3 m_vecPosition{0};
  float m_fTargetRotate = 0;
  IVec3 m_vecShovelingTargetCoord{0};
  bool m_bShoveling = false;
};

}  // namespace client
