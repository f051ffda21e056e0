#pragma once

#include <cstdint>
#include <memory>

#include "engine/core/current.h"
#include "engine/core/math.h"
#include "engine/scene/routine.h"
#include "games/voxel/blocks/block_type.h"

namespace engine {
class Material;
}

namespace client {

class BlockVoxelWorld;
class VoxelWorldActorBase;

// The game that actors of a land of blocks take part in, as they see it. This base class stands in where no game runs.
class VoxelGame : public engine::Current<VoxelGame> {
 public:
  virtual ~VoxelGame() = default;

  virtual BlockVoxelWorld* GetWorld() const { return nullptr; }
  BlockVoxel_BlockType GetBlockType(engine::Vec3 vPoint) const;  // Air where nothing is known
  float GetWaterPositionY(engine::Vec3 vPoint) const;            // the surface there
  virtual bool IsNetworkConnect() const { return false; }        // others are told what the player does

  // --- the player ---
  virtual void OnSpawnPlayer(VoxelWorldActorBase& /*kActor*/) {}
  virtual void OnChangePlayerPosition(int /*x*/, int /*z*/) {}
  virtual void OnFinishActorDie(std::int64_t /*lIdx*/) {}
  virtual void OnChangeCameraTarget(std::int64_t /*lIdx*/) {}
  virtual float GetZoomValue() const { return 0; }
  // Onto the ground at the place or, where there is none, far up; false then.
  virtual bool GetSurfacePosition(engine::Vec3& /*vPosition*/, float /*fOffset*/) const { return false; }
  // Takes the player there once the ground is drawn, but not before the delay is over.
  virtual engine::Routine ProcessPlayerTransform(engine::Vec3 /*vPosition*/, engine::Quat /*qRotation*/,
                                                 bool /*bCheckPositionLimit*/, float /*fDelay*/) {
    co_return;
  }

  // --- blocks ---
  virtual void BlockChange(IVec3 /*vCell*/, BlockVoxel_BlockType /*eType*/, VoxelWorldActorBase* /*kActor*/) {}
  virtual void AddOwnBlockCount(VoxelWorldActorBase& /*kActor*/, BlockVoxel_BlockType /*eType*/, int /*iCount*/) {}
  virtual void SelectCreateBlock(BlockVoxel_BlockType /*eType*/) {}
  virtual void ShowBlockSelection(const IVec3* /*vCell*/) {}  // none: nothing is aimed at
  virtual void OnStartPlayerAction(IVec3 /*vCell*/) {}
  virtual void OnProcessPlayerAction(float /*fProgress*/) {}
  virtual void OnEndPlayerAction() {}

  virtual std::shared_ptr<engine::Material> GetSelectPlayerMaterial() { return nullptr; }  // draws an outline
};

}  // namespace client
