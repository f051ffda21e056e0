#pragma once

#include <string>

#include "engine/core/math.h"
#include "games/voxel/blocks/block_type.h"

namespace engine {
class Description;
}

// Every device makes the same land from these. Single precision throughout, and in this order.
namespace client {

// Smooth ups and downs over a plane, about 0 to 1, level at whole numbers.
float PerlinNoise(float x, float z);

// The shape of one noise. Offsets count in its own space.
struct BlockVoxel_NoiseSettings {
  float noiseZoom = 0.01f;
  int octaves = 1;
  // Whole numbers that add up. The land's seed takes the place of the second one.
  engine::Vec2 offset{0}, worldOffset{0};
  float persistance = 0.5f;
  float redistributionModifier = 1;
  float exponent = 1;

  static void describe(engine::Description& d);
  // By its name among the tables; one that is missing is flat.
  static BlockVoxel_NoiseSettings Load(const std::string& strName);

  float OctavePerlin(float x, float z, IVec2 vWorldOffset) const;
  float Redistribution(float fNoise) const;
};

// Bends a noise, so that its hills don't lie in rows.
struct BlockVoxelDomainWarping {
  std::string m_strNoiseDomainX, m_strNoiseDomainY;
  int amplitudeX = 20, amplitudeY = 20;

  static void describe(engine::Description& d);
  void LoadAssetBundleObjects();

  engine::Vec2 GenerateDomainOffset(int x, int z) const;
  IVec2 GenerateDomainOffsetInt(int x, int z) const;
  float GenerateDomainNoise(int x, int z, const BlockVoxel_NoiseSettings& kNoise, IVec2 vSeed) const;

 private:
  BlockVoxel_NoiseSettings noiseDomainX, noiseDomainY;
};

// A noise that a part of the land follows, straight or bent.
struct LandNoise {
  std::string m_strNoiseSettings;
  bool useDomainWarping = false;
  BlockVoxelDomainWarping domainWarping;

  static void describe(engine::Description& d);
  void LoadAssetBundleObjects();
  float At(int x, int z, IVec2 vSeed) const;
  const BlockVoxel_NoiseSettings& GetSettings() const { return m_kSettings; }

 private:
  BlockVoxel_NoiseSettings m_kSettings;
};

}  // namespace client
