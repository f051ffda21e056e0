#pragma once

#include <cstddef>
#include <cstdint>

#include "engine/core/math.h"
#include "games/voxel/blocks/block_type.h"

// Where blocks lie. Each fills the half unit around its whole-numbered place.
namespace client {

// The block that a point of a surface belongs to: one on a face lies in the block behind it.
IVec3 GetWorldCoordinate(engine::Vec3 vPoint, engine::Vec3 vNormal);
// Who stands at the point stands on that block, or in it.
inline IVec3 GetStandingBlock(engine::Vec3 vPoint) { return GetWorldCoordinate(vPoint, engine::kUp); }

// The next lower multiple. Others may send any number, so the lowest ones wrap.
constexpr int FloorTo(int iValue, int iSize) {
  const std::int64_t below = iValue % iSize;
  return static_cast<int>(iValue - below - (below < 0 ? iSize : 0));
}
constexpr IVec3 GetChunkOrigin(IVec3 vBlock, int iChunkSize, int iChunkHeight) {
  return {FloorTo(vBlock.x, iChunkSize), FloorTo(vBlock.y, iChunkHeight), FloorTo(vBlock.z, iChunkSize)};
}

struct PositionHash {
  std::size_t operator()(const IVec3& vPosition) const {
    const auto mix = [](int iValue, std::size_t uFactor) { return static_cast<std::size_t>(iValue) * uFactor; };
    return mix(vPosition.x, 73856093u) ^ mix(vPosition.y, 19349663u) ^ mix(vPosition.z, 83492791u);
  }
};

}  // namespace client
