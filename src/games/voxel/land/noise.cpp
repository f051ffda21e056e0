/*
 * Computes a noise over the plane that depends on nothing but the place, the settings and the
 * seed, and loads those settings from tables. PerlinNoise mixes the slopes at the four
 * whole-numbered points around a place, and OctavePerlin adds up finer and finer layers of it.
 * Domain warping first moves the place aside by two more noises. LandNoise::At chooses between the
 * plain and the bent way; LoadAssetBundleObjects has to run before it, or the named tables have no
 * effect.
 */
#include "games/voxel/land/noise.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <cstddef>
#include <cstdint>
#include <numeric>
#include <utility>

#include "engine/core/log.h"
#include "engine/data/json.h"
#include "engine/scene/description.h"
#include "fixed/delphi_random.h"
#include "fixed/exact_math.h"
#include "tables/game_data_util.h"

namespace client {
namespace {

// The numbers from 0 to 255 in an order that every device knows.
std::array<std::uint8_t, 256> Shuffled() {
  std::array<std::uint8_t, 256> numbers{};
  std::iota(numbers.begin(), numbers.end(), std::uint8_t{0});
  DelphiRandom random(1);
  // A Fisher-Yates shuffle: place i swaps with one from 0 to i, so each number stays in the table
  // exactly once. Another seed or another order of these steps would change all the land.
  for (std::int32_t i = 255; i > 0; --i) {
    std::swap(numbers[static_cast<std::size_t>(i)], numbers[static_cast<std::size_t>(random.Next(i + 1))]);
  }
  return numbers;
}

// The ways in which the plane slopes at whole-numbered points.
constexpr float kDiagonal = 0.70710678f;
constexpr struct {
  // The length factor scales the diagonals, 1.414 long, back to 1, so that they don't rise more
  // steeply than the straight ones.
  float x, z, fLength;
} kSlopes[]{{1, 0, 1},         {-1, 0, 1},         {0, 1, 1},          {0, -1, 1},
            {1, 1, kDiagonal}, {1, -1, kDiagonal}, {-1, 1, kDiagonal}, {-1, -1, kDiagonal}};

// How high it is beside such a point, seen from there.
float Slope(int iX, int iZ, float x, float z) {
  // Built at the first call; C++ makes other threads wait until it is done.
  static const std::array<std::uint8_t, 256> kNumbers = Shuffled();
  const auto numberOf = [](int iPlace) { return kNumbers[static_cast<std::size_t>(iPlace & 255)]; };
  // The masks wrap places around, negative ones too: -1 becomes 255, and the pattern repeats after
  // 256 points. Going through the table twice mixes x and z, and the last three bits choose one of
  // the eight slopes.
  const auto& slope = kSlopes[numberOf(numberOf(iX) + iZ) & 7];
  return (slope.x * x + slope.z * z) * slope.fLength;
}

// Leads from 0 to 1 with no slope at either end, so that neighbouring squares join without a
// crease; 0.5 stays 0.5.
float Soft(float fShare) { return fShare * fShare * fShare * (fShare * (fShare * 6 - 15) + 10); }
float Mix(float fFrom, float fTo, float fShare) { return fFrom + (fTo - fFrom) * fShare; }

}  // namespace

float PerlinNoise(float x, float z) {
  // Rounds down for negative places as well: -0.25 lies 0.75 into the square that starts at -1,
  // where a plain cast would give 0.
  const float cornerX = std::floor(x), cornerZ = std::floor(z);
  const float inX = x - cornerX, inZ = z - cornerZ;
  const auto column = static_cast<int>(cornerX), row = static_cast<int>(cornerZ);
  const float near = Mix(Slope(column, row, inX, inZ), Slope(column + 1, row, inX - 1, inZ), Soft(inX));
  const float far = Mix(Slope(column, row + 1, inX, inZ - 1), Slope(column + 1, row + 1, inX - 1, inZ - 1), Soft(inX));
  // At a whole-numbered point the mix is 0 and the answer 0.5. In the middle of a square whose
  // four slopes all rise towards it, the mix is 0.7071 and the answer 1.
  return 0.5f + kDiagonal * Mix(near, far, Soft(inZ));
}

// --- one noise ---

void BlockVoxel_NoiseSettings::describe(engine::Description& d) {
  using C = BlockVoxel_NoiseSettings;
  d.field("noiseZoom", &C::noiseZoom).field("octaves", &C::octaves).field("offset", &C::offset);
  d.field("worldOffset", &C::worldOffset);
  d.field("persistance", &C::persistance).field("redistributionModifier", &C::redistributionModifier);
  d.field("exponent", &C::exponent);
}

BlockVoxel_NoiseSettings BlockVoxel_NoiseSettings::Load(const std::string& strName) {
  BlockVoxel_NoiseSettings noise;
  const auto text = GameDataUtil::LoadBundleTable("table", strName);
  engine::JsonDocument document;
  if (text && document.parse(*text)) {
    engine::readJson(noise, document.root(), strName);
  } else {
    engine::logWarning("There is no noise " + strName);
    // Without octaves OctavePerlin answers 0 everywhere, so a missing or unreadable table makes
    // flat noise instead of one from default settings.
    noise.octaves = 0;
  }
  return noise;
}

float BlockVoxel_NoiseSettings::OctavePerlin(float x, float z, IVec2 vWorldOffset) const {
  const float baseX = noiseZoom * x + noiseZoom, baseZ = noiseZoom * z + noiseZoom;
  // The seed is added after the zoom, so it counts in squares of the noise and not in blocks.
  const float offsetX = offset.x + static_cast<float>(vWorldOffset.x);
  const float offsetZ = offset.y + static_cast<float>(vWorldOffset.y);
  float frequency = 1, amplitude = 1, sum = 0, amplitudeSum = 0;
  for (int i = 0; i < octaves; ++i) {
    // Each octave is twice as fine and weighs persistance times the one before. Noises of 0.6 and
    // 0.3 at a persistance of 0.5 give (0.6 + 0.15) / 1.5 = 0.5.
    sum += PerlinNoise(frequency * (baseX + offsetX), frequency * (baseZ + offsetZ)) * amplitude;
    amplitudeSum += amplitude;
    amplitude *= persistance;
    frequency *= 2;
  }
  // Dividing by the weights keeps the range the same for any number of octaves; with none there is
  // nothing to divide by.
  return amplitudeSum > 0 ? sum / amplitudeSum : 0;
}

float BlockVoxel_NoiseSettings::Redistribution(float fNoise) const {
  // Cut off at 0, as a negative base has no real power for a broken exponent. A modifier of 1.2, a
  // noise of 0.5 and an exponent of 2 give 0.36.
  return exact::Pow(std::max(redistributionModifier * fNoise, 0.0f), exponent);
}

// --- bent ones ---

void BlockVoxelDomainWarping::describe(engine::Description& d) {
  using C = BlockVoxelDomainWarping;
  d.field("m_strNoiseDomainX", &C::m_strNoiseDomainX).field("m_strNoiseDomainY", &C::m_strNoiseDomainY);
  d.field("amplitudeX", &C::amplitudeX).field("amplitudeY", &C::amplitudeY);
}

void BlockVoxelDomainWarping::LoadAssetBundleObjects() {
  noiseDomainX = BlockVoxel_NoiseSettings::Load(m_strNoiseDomainX);
  noiseDomainY = BlockVoxel_NoiseSettings::Load(m_strNoiseDomainY);
}

// The same in every land.
engine::Vec2 BlockVoxelDomainWarping::GenerateDomainOffset(int x, int z) const {
  const auto shareAt = [x, z](const BlockVoxel_NoiseSettings& kNoise) {
    return kNoise.OctavePerlin(static_cast<float>(x), static_cast<float>(z), IVec2(kNoise.worldOffset));
  };
  // The noise is a share of the amplitude: 0.5 with an amplitudeX of 20 moves x by 10.
  return {shareAt(noiseDomainX) * static_cast<float>(amplitudeX),
          shareAt(noiseDomainY) * static_cast<float>(amplitudeY)};
}

IVec2 BlockVoxelDomainWarping::GenerateDomainOffsetInt(int x, int z) const {
  const engine::Vec2 offset = GenerateDomainOffset(x, z);
  return {engine::roundToInt(offset.x), engine::roundToInt(offset.y)};
}

float BlockVoxelDomainWarping::GenerateDomainNoise(int x, int z, const BlockVoxel_NoiseSettings& kNoise,
                                                   IVec2 vSeed) const {
  const engine::Vec2 offset = GenerateDomainOffset(x, z);
  // The seed goes to the outer noise alone; the offset has been found without it.
  return kNoise.OctavePerlin(static_cast<float>(x) + offset.x, static_cast<float>(z) + offset.y, vSeed);
}

// --- what the land follows ---

void LandNoise::describe(engine::Description& d) {
  d.field("m_strNoiseSettings", &LandNoise::m_strNoiseSettings).field("useDomainWarping", &LandNoise::useDomainWarping);
  d.field("domainWarping", &LandNoise::domainWarping);
}

void LandNoise::LoadAssetBundleObjects() {
  if (m_strNoiseSettings.empty()) return;
  m_kSettings = BlockVoxel_NoiseSettings::Load(m_strNoiseSettings);
  // Loaded just where it is used, so plain noises don't warn about domain names they lack. Turning
  // the flag on later needs another load.
  if (useDomainWarping) domainWarping.LoadAssetBundleObjects();
}

float LandNoise::At(int x, int z, IVec2 vSeed) const {
  return useDomainWarping ? domainWarping.GenerateDomainNoise(x, z, m_kSettings, vSeed)
                          : m_kSettings.OctavePerlin(static_cast<float>(x), static_cast<float>(z), vSeed);
}

}  // namespace client
