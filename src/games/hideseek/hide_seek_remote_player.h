#pragma once

#include <cstdint>

#include "games/voxel/actors/voxel_world_game_remote_player.h"

namespace client {

// What players of a match tell each other; below Transform as in every land of blocks.
enum class eHideSeekActor_Action : std::uint8_t { Transform = 7, PickPlayer = 8 };

// Another player of a match.
class HideSeekRemotePlayer : public VoxelWorldGameRemotePlayer {
 public:
  void SpawnActor() override;
  void DoAttack() override;
  void DoDie() override;
  void DoAction(const message::RoomAction& kAction) override;
};

}  // namespace client
