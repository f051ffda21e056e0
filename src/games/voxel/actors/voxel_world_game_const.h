#pragma once

#include <cstdint>

namespace client {

struct VoxelWorldGameConst {
  static constexpr float ms_fPacketSendTime = 0.1f;  // between two messages of a way
  static constexpr int ms_iActorLayer = 0;
  static constexpr int ms_iPlayerBodyLayer = 9;
  static constexpr int ms_iPlayerBodyLayerOnEye = 2;  // no camera of the game draws it
  static constexpr int ms_iGroundLayer = 13;
  static constexpr float ms_fDropDamageForceY = 5;  // from a harder landing on it hurts
  static constexpr float ms_fDropDamageMul = 0.25f;
  static constexpr float ms_fPlayerRespawnTime = 3;
  static constexpr float ms_fSpawnHeight = 0.5f;  // so far above the ground who comes there appears
  static constexpr float ms_fMagmaDamageTime = 1;
  static constexpr int ms_iMagmaDamage = 2;
};

}  // namespace client
