#pragma once

#include "games/voxel/match/voxel_world_game_manager.h"

namespace client {

// The free land: several players dig and build together, without an end.
class VoxelWorldSampleGameManager : public VoxelWorldGameManager {
 protected:
  VoxelWorldDataManager::Tables GetTables() const override { return {"VoxelWorldBlockInfo", {"VoxelWorldCache"}}; }
  void OnTablesLoaded() override;
  void CreatePlayer() override;
};

}  // namespace client
