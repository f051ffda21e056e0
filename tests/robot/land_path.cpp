/*
 * Finds ways over blocks for feet that need two free cells, one above the other. footCell() turns
 * a position into the cell to start from, and nextCell() searches from there to a column with A*,
 * asking Ground::stepTo() for the neighbours. Only the first step comes back, so a caller asks
 * again from wherever it then is.
 */
#include "tests/robot/land_path.h"

#include <cmath>
#include <queue>
#include <unordered_map>

#include "games/voxel/blocks/voxel_world_data_manager.h"
#include "games/voxel/world/block_voxel_world.h"

namespace robot {
namespace {

using client::BlockVoxel_BlockType;
using client::IVec2;
using client::IVec3;

constexpr IVec3 kUp{0, 1, 0};

// Judges cells by their block. One of type Nothing is neither free nor firm, so no way leads
// through it or over it.
class Ground {
 public:
  explicit Ground(const client::BlockVoxelWorld& land) : land_(land) {}

  bool isWater(IVec3 cell) const { return typeAt(cell) == BlockVoxel_BlockType::Water; }
  // Feet stay there and the head has room.
  bool holds(IVec3 cell) const { return hasRoom(cell) && (isWater(cell) ? !isWater(cell + kUp) : carries(cell - kUp)); }
  bool hasRoom(IVec3 cell) const { return isFree(cell) && isFree(cell + kUp); }

  // Where one gets from there by one step to that side.
  std::optional<IVec3> stepTo(IVec3 from, IVec2 side) const {
    constexpr int kDeepest = 12;
    const IVec3 beside = from + IVec3{side.x, 0, side.y};
    // A diagonal step keeps its height and needs room on both sides of the corner, or the body
    // would catch on it.
    if (side.x != 0 && side.y != 0) {
      const bool isWide = hasRoom(from + IVec3{side.x, 0, 0}) && hasRoom(from + IVec3{0, 0, side.y});
      return isWide && holds(beside) ? std::optional(beside) : std::nullopt;
    }
    // A blocked side is climbed by one block, if there is room above the own head.
    if (!hasRoom(beside))
      return isFree(from + kUp * 2) && holds(beside + kUp) ? std::optional(beside + kUp) : std::nullopt;
    // Takes the first cell that holds, going down: from height 20, the lowest one tried is 8.
    for (int deep = 0; deep <= kDeepest; ++deep) {
      if (holds(beside - kUp * deep)) return beside - kUp * deep;
    }
    return std::nullopt;
  }

 private:
  BlockVoxel_BlockType typeAt(IVec3 cell) const { return land_.GetWorldData().GetBlock(cell); }
  bool isFree(IVec3 cell) const {
    const BlockVoxel_BlockType type = typeAt(cell);
    const client::BlockInfo* block = client::VoxelWorldDataManager::GetBlock(type);
    return type != BlockVoxel_BlockType::Nothing && (!client::IsSolid(block) || client::IsTransparentBlock(block));
  }
  bool carries(IVec3 cell) const {
    const BlockVoxel_BlockType type = typeAt(cell);
    return type != BlockVoxel_BlockType::Nothing && type != BlockVoxel_BlockType::Magma && !isFree(cell);
  }

  const client::BlockVoxelWorld& land_;
};

float distanceTo(IVec3 cell, IVec2 column) {
  return std::hypot(static_cast<float>(cell.x - column.x), static_cast<float>(cell.z - column.y));
}

}  // namespace

IVec3 footCell(const client::BlockVoxelWorld& land, engine::Vec3 feet) {
  constexpr int kHighest = 12;
  const Ground ground(land);
  const IVec3 cell = client::GetStandingBlock(feet) + kUp;
  // Tries one above the reckoned cell first, then goes down to eleven below it; if none holds, the
  // reckoned cell is the answer.
  for (int i = -1; i < kHighest; ++i) {
    if (ground.holds(cell - kUp * i)) return cell - kUp * i;
  }
  return cell;
}

std::optional<IVec3> nextCell(const client::BlockVoxelWorld& land, IVec3 from, IVec2 column) {
  constexpr std::size_t kMostCells = 20000;
  constexpr float kSwims = 2, kClimbs = 1, kHurts = 10;  // extra costs of a step
  struct Reached {
    float cost;
    IVec3 before;
  };
  struct Open {
    float length;  // of the whole way, at least
    float cost;
    IVec3 cell;
    // priority_queue gives the greatest first, so the shorter way has to count as greater.
    bool operator<(const Open& other) const { return length > other.length; }
  };
  const Ground ground(land);
  std::unordered_map<IVec3, Reached, client::PositionHash> reached{{from, {0, from}}};
  std::priority_queue<Open> open;
  open.push({distanceTo(from, column), 0, from});
  while (!open.empty() && reached.size() < kMostCells) {
    const Open now = open.top();
    open.pop();
    // A cell is pushed again when a cheaper way to it turns up; its older entries are dropped
    // here.
    if (now.cost > reached.at(now.cell).cost) continue;
    // distanceTo() never exceeds what is left to pay, so the first cell of the column that is
    // taken out ends the cheapest way.
    if (now.cell.x == column.x && now.cell.z == column.y) {
      IVec3 cell = now.cell;
      // Walks back until the predecessor is from: on the way from, A, B it returns A. If from is
      // in the column already, from itself comes back.
      for (IVec3 before = cell; before != from; before = reached.at(cell).before) cell = before;
      return cell;
    }
    for (int side = 0; side < 9; ++side) {
      const IVec2 way{side % 3 - 1, side / 3 - 1};
      const std::optional<IVec3> next = way == IVec2(0) ? std::nullopt : ground.stepTo(now.cell, way);
      if (!next) continue;
      // A level step costs 1, a diagonal one 1.41, a straight one up into water 1 + 2 + 1 = 4. A
      // fall of three or more costs 10 extra.
      const float cost = now.cost + std::hypot(static_cast<float>(way.x), static_cast<float>(way.y)) +
                         (ground.isWater(*next) ? kSwims : 0) + (next->y > now.cell.y ? kClimbs : 0) +
                         (next->y < now.cell.y - 2 ? kHurts : 0);
      const auto [known, isNew] = reached.try_emplace(*next, Reached{cost, now.cell});
      if (!isNew && known->second.cost <= cost) continue;
      known->second = {cost, now.cell};
      open.push({cost + distanceTo(*next, column), cost, *next});
    }
  }
  // Also the answer once 20000 cells are known without a result, which bounds the time of a call.
  return std::nullopt;
}

}  // namespace robot
