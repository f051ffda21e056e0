#pragma once

#include <string>
#include <vector>

#include "engine/core/ref.h"
#include "games/voxel/blocks/block_type.h"

namespace engine {
class ParticleSystem;
class SceneObject;
}  // namespace engine

namespace client {

class FigureSounds;

// What shows and rustles around an actor that moves through something: leaves, for example.
class MoveEffects {
 public:
  void Enter(engine::SceneObject& kActor, BlockVoxel_BlockType eBodyBlock, bool bMoves);
  void Play(bool bPlay);
  void PlaySounds(FigureSounds& kSounds, int iChannel) const;
  void Release();

 private:
  struct Effect {
    BlockVoxel_BlockType eBlock;
    engine::Ref<engine::ParticleSystem> m_kFX;  // from a pool
    std::string m_strSFX;
    bool m_bSet = false;  // the body is in such a block
  };
  void Add(engine::SceneObject& kActor, BlockVoxel_BlockType eBlock);

  std::vector<Effect> m_listEffect;
};

}  // namespace client
