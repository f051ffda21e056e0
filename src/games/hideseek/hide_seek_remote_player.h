#pragma once

#include <cstdint>

#include "games/voxel/actors/voxel_world_game_remote_player.h"

namespace client {

// Another player of a match.
class HideSeekRemotePlayer : public VoxelWorldGameRemotePlayer {
 public:
  void SpawnActor() override;
  void DoAttack() override;
  void DoDie() override;
  void DoAction(const message::RoomAction& kAction) override;
};

}  // namespace client
