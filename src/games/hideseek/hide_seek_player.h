#pragma once

#include "games/voxel/actors/voxel_world_game_player.h"

namespace client {

// The player in a match. What he may do depends on his role and the phase; blocks don't hurt him.
class HideSeekPlayer : public VoxelWorldGamePlayer {
 public:
  void RespawnActor();                                    // the same player at his place again
  void SetNearAttackTarget(VoxelWorldActorBase* kActor);  // who could be caught

  BlockVoxel_BlockType SetSelectBlockType(BlockVoxel_BlockType eType) override;
  void DoAttack() override;
  void OnFinishAttack() override;

 protected:
  void UpdateTarget() override;
  ePlayerPickType GetAction() const override;
  void StartAction_Attack() override;
  void DoDamageFunc(int) override {}
  void DoDieFunc() override;
  void OnChangeTargetType() override { RefreshActionIcon(); }
  bool IsHurtByBlocks() const override { return false; }

 private:
  bool IsInView(const VoxelWorldActorBase& kActor) const;
  void RefreshActionIcon();
  static void GlideCamera();  // to where it belongs

  engine::Ref<VoxelWorldActorBase> m_kAttackTargetPlayer;
  TimeHelper m_kSeekTimer{true};  // since the last catch
};

}  // namespace client
