/*
 * Plays in a land of blocks by holding and sliding named fingers, a bit with each call. go() and
 * seek() use run(), which pushes the stick towards the next cell from land_path; look(), dig() and
 * build() use turnTo(), which drags a finger until the view meets a point. looks_, works_ and
 * pause_ carry the progress from call to call, so lift() has to come between two operations.
 */
#include "tests/robot/land_player.h"

#include <algorithm>
#include <cmath>
#include <vector>

#include "engine/core/text.h"
#include "engine/graphics/window.h"
#include "engine/physics/collider.h"
#include "engine/physics/physics.h"
#include "engine/scene/scene_object.h"
#include "engine/scene/world.h"
#include "engine/ui/event_system.h"
#include "games/hideseek/hide_seek_game_manager.h"
#include "games/voxel/actors/voxel_world_actor_manager.h"
#include "games/voxel/actors/voxel_world_camera.h"
#include "games/voxel/actors/voxel_world_game_const.h"
#include "games/voxel/blocks/voxel_world_data_manager.h"
#include "games/voxel/world/block_voxel_world.h"
#include "tests/robot/land_path.h"
#include "tests/robot/sight.h"
#include "tests/robot/village_steps.h"

namespace robot {
namespace {

using namespace client;
using engine::Vec2;
using engine::Vec3;

// The blank keeps kLook apart from the paths of a script; the other names are also what
// findPlace() looks for.
const std::string kStick = "HUD/Stick", kAct = "Button_A", kJump = "Button_B", kLook = " look";

VoxelWorldActorBase* ownActor() {
  const VoxelWorldActorManager* actors = VoxelWorldActorManager::Instance();
  return actors ? actors->GetPlayer() : nullptr;
}

VoxelWorldActorBase* actorNamed(const std::string& word) {
  const VoxelWorldActorManager* actors = VoxelWorldActorManager::Instance();
  if (!actors || !word.starts_with('"')) return nullptr;
  const auto list = actors->GetActorList();
  const auto found = std::ranges::find_if(list, [&](const auto* actor) { return actor->GetName() == word.substr(1); });
  return found != list.end() ? *found : nullptr;
}

// All or nothing: 3,x gives an empty list. Callers tell a column from a cell by the count, two or
// three.
std::vector<float> numbersOf(const std::string& word) {
  std::vector<float> numbers;
  for (const std::string_view each : engine::split(word, ',')) {
    const auto number = engine::parseFloat(each);
    if (!number) return {};
    numbers.push_back(*number);
  }
  return numbers;
}

// Blocks have their middle on whole numbers, so cell 3 reaches from 2.5 to 3.5.
IVec3 rounded(Vec3 place) {
  return {engine::roundToInt(place.x), engine::roundToInt(place.y), engine::roundToInt(place.z)};
}

BlockVoxel_BlockType typeAt(IVec3 cell) { return BlockVoxelWorld::Instance()->GetWorldData().GetBlock(cell); }
bool isSolidAt(IVec3 cell) { return IsSolid(VoxelWorldDataManager::GetBlock(typeAt(cell))); }

std::optional<IVec2> columnOf(const std::string& word) {
  if (const VoxelWorldActorBase* actor = actorNamed(word)) {
    const IVec3 cell = rounded(actor->object().position());
    return IVec2{cell.x, cell.z};
  }
  const std::vector<float> numbers = numbersOf(word);
  return numbers.size() == 2 ? std::optional(IVec2{engine::roundToInt(numbers[0]), engine::roundToInt(numbers[1])})
                             : std::nullopt;
}

// Land and player are made.
bool isThere() { return BlockVoxelWorld::Instance() && VoxelWorldCamera::Instance() && ownActor(); }

Vec3 eyeOf(const VoxelWorldActorBase& actor) {
  return actor.object().position() + VoxelWorldCamera::Instance()->GetTargetLocalPos();
}

}  // namespace

// --- ways ---

bool LandPlayer::go(const std::string& column) {
  const std::optional<IVec2> goal = columnOf(column);
  return goal && run(*goal);
}

// Plans anew with each call, so drift or a changed block is taken into account. True comes only in
// the goal's column with the feet within 0.25 of its middle; without a way it lets go of stick and
// jump and returns false.
bool LandPlayer::run(IVec2 column) {
  constexpr float kArrived = 0.25f, kPush = 0.15f;  // of the screen's height
  const auto stick = findPlace(world_, kStick);
  if (!isThere() || !stick) return false;
  const BlockVoxelWorld& land = *BlockVoxelWorld::Instance();
  const Vec3 feet = ownActor()->object().position();
  const IVec3 cell = footCell(land, feet);
  const std::optional<IVec3> next = nextCell(land, cell, column);
  const Vec2 way = next ? Vec2(next->x, next->z) - Vec2(feet.x, feet.z) : Vec2(0);
  if (!next || (*next == cell && glm::length(way) < kArrived)) {
    hands_.release(kStick);
    press(kJump, false);
    return next.has_value();
  }
  // In water the button stays down even on a level way.
  press(kJump, next->y > cell.y || typeAt(cell) == BlockVoxel_BlockType::Water);
  if (!hands_.holds(kStick)) hands_.hold(kStick, *stick);
  // slide() also lets one frame pass, which hold() doesn't.
  hands_.slide(kStick, *stick + pushFor(world_, way) * engine::screenSize().y * kPush, 1);
  return false;
}

// --- the camera ---

bool LandPlayer::look(const std::string& place) {
  constexpr Vec3 kBelt{0, 0.5f, 0};
  if (const VoxelWorldActorBase* actor = actorNamed(place)) return turnTo(actor->object().position() + kBelt);
  const std::vector<float> numbers = numbersOf(place);
  return numbers.size() == 3 && turnTo({numbers[0], numbers[1], numbers[2]});
}

// Closes in on the direction over several calls, and is true without touching anything once less
// than 0.3 degrees are left.
bool LandPlayer::turnTo(Vec3 place) {
  constexpr float kDegrees = 320, kNear = 0.3f;  // a drag over the whole width; how well it has to be met
  constexpr float kStep = 0.1f;                  // of the width, in a frame
  if (!isThere()) return false;
  const VoxelWorldActorBase* me = ownActor();
  const Vec3 way = place - eyeOf(*me);
  const float yaw = std::atan2(way.x, way.z) * engine::kRadToDeg;
  const float pitch = -std::atan2(way.y, std::hypot(way.x, way.z)) * engine::kRadToDeg;
  // The short way round: from -170 to 170 it is -20, not 340. The pitch is clamped to the actor's
  // limits, or a place steeper than those would never be met.
  const Vec2 turn{std::remainder(yaw - me->GetCameraRotateYaw(), 360.0f),
                  me->GetCameraRotatePitch() -
                      std::clamp(pitch, VoxelWorldActorBase::ms_fMinPitch, VoxelWorldActorBase::ms_fMaxPitch)};
  if (glm::length(turn) < kNear) return true;
  const Vec2 screen = engine::screenSize();
  // On a width of 1280 a degree is 4 pixels: 40 degrees would be 160, cut to 128, and the rest
  // follows in later calls.
  const Vec2 drag = glm::clamp(turn * (screen.x / kDegrees), Vec2(-kStep * screen.x), Vec2(kStep * screen.x));
  if (looks_) {
    const Vec2 goal = *looks_ + drag;
    // Clamping leaves goal unchanged only within the screen. Otherwise the finger is lifted and
    // comes down elsewhere, and the turn goes on with the next call.
    if (goal == glm::clamp(goal, Vec2(1), screen - Vec2(2))) {
      looks_ = goal;
      hands_.slide(kLook, goal, 1);
      return false;
    }
    hands_.release(kLook);
  }
  looks_ = freePlace();
  if (looks_) hands_.hold(kLook, *looks_);
  return false;
}

// Where a finger that comes down turns the camera.
std::optional<Vec2> LandPlayer::freePlace() const {
  const Vec2 screen = engine::screenSize();
  // Fractions of the screen in order of preference; the first without a part of the interface
  // under it is taken.
  for (const Vec2 place : {Vec2{0.6f, 0.55f}, {0.5f, 0.5f}, {0.7f, 0.7f}, {0.5f, 0.75f}, {0.75f, 0.5f}, {0.5f, 0.3f}}) {
    if (!engine::EventSystem::current().interfaceAt(world_, place * screen)) return place * screen;
  }
  return std::nullopt;
}

// --- blocks ---

std::optional<IVec3> LandPlayer::cellOf(const std::string& word, bool above) const {
  const std::vector<float> numbers = numbersOf(word);
  if (numbers.size() == 3) return rounded({numbers[0], numbers[1], numbers[2]});
  const std::optional<IVec2> column = columnOf(word);
  if (!column) return std::nullopt;
  // Starts just above the eye and goes down to the first solid block or to 0: with the eye at 6.6
  // it begins at 8, so a roof higher up is passed over.
  IVec3 cell{column->x, engine::roundToInt(eyeOf(*ownActor()).y) + 1, column->y};  // not a tree's top
  while (cell.y > 0 && !isSolidAt(cell)) --cell.y;
  return cell + IVec3{0, above ? 1 : 0, 0};
}

// A point of that side of a block that the player sees; none where it is hidden.
std::optional<Vec3> LandPlayer::faceOf(IVec3 block, IVec3 side) {
  constexpr float kNear = 0.02f;
  const Vec3 eye = eyeOf(*ownActor()), normal(side), middle = Vec3(block) + normal * 0.5f;
  if (glm::dot(eye - middle, normal) <= 0) return std::nullopt;
  // Two axes along the side: x and z for (0, 1, 0), y and z for (1, 0, 0). Their signs don't
  // matter, as the five points lie evenly around the middle.
  const Vec3 right(normal.y + normal.z, normal.x, 0), up(0, normal.z, normal.x + normal.y);
  for (const Vec2 aside : {Vec2{0, 0}, {0.3f, 0.3f}, {-0.3f, 0.3f}, {0.3f, -0.3f}, {-0.3f, -0.3f}}) {
    const Vec3 point = middle + right * aside.x + up * aside.y;
    const auto hit = engine::Physics::of(world_).raycast({eye, point - eye}, engine::kUnlimited,
                                                         engine::layerMask(VoxelWorldGameConst::ms_iGroundLayer));
    // Something in front stops the ray before the point; then the next of the five is tried.
    if (hit && glm::distance(hit->point, point) < kNear) return point;
  }
  return std::nullopt;
}

std::optional<Vec3> LandPlayer::anyFaceOf(IVec3 block) {
  for (const IVec3 side : kDirectionVectors) {
    if (const auto point = faceOf(block, side)) return point;
  }
  return std::nullopt;
}

bool LandPlayer::dig(const std::string& block) {
  if (!isThere()) return false;
  // Kept from the first call: looked up again once the block is gone, a column would give the one
  // below, and digging would never end.
  if (!works_) works_ = cellOf(block, false);
  if (!works_ || !isSolidAt(*works_)) return works_.has_value();
  const auto point = anyFaceOf(*works_);
  // The button stays down from here until lift(), also while the aim is corrected.
  if (point && turnTo(*point)) press(kAct, true);
  return false;
}

bool LandPlayer::build(const std::string& place) {
  constexpr int kPause = 10;
  if (!isThere()) return false;
  if (!works_) works_ = cellOf(place, true);
  if (!works_ || isSolidAt(*works_)) return works_.has_value();
  for (const IVec3 side : kDirectionVectors) {
    // A block is set against a solid neighbour: for the side that points up, this is the block
    // below the wanted cell.
    const auto point = isSolidAt(*works_ - side) ? faceOf(*works_ - side, side) : std::nullopt;
    if (!point) continue;
    // Counts calls on target: the button is down at 6 to 9 of each ten, and losing the target
    // starts again at 0 with it up.
    pause_ = turnTo(*point) ? pause_ + 1 : 0;
    press(kAct, pause_ % kPause > kPause / 2);
    return false;
  }
  return false;
}

bool LandPlayer::shows(const std::string& block, std::string_view type) const {
  const std::optional<IVec3> cell = isThere() ? cellOf(block, false) : std::nullopt;
  return cell && kBlockTypeNames[static_cast<std::size_t>(typeAt(*cell))] == type;
}

// --- others ---

bool LandPlayer::seek(const std::string& name) {
  constexpr int kPause = 20;
  const HideSeekGameManager* match = HideSeekGameManager::instance();
  const VoxelWorldActorBase *me = ownActor(), *hider = actorNamed(name);
  if (!match || !me || !hider) return false;
  if (!match->IsHiddenPlayer(hider->GetIdx())) return true;
  if (!me->IsInAttackRange(*hider)) {
    press(kAct, false);
    // The result is left aside: standing in the hider's column isn't a catch yet, only the match
    // tells that above.
    go(name);
    return false;
  }
  hands_.release(kStick);
  // Taps: down at 11 to 19 of each twenty calls.
  press(kAct, ++pause_ % kPause > kPause / 2);
  return false;
}

// --- fingers ---

void LandPlayer::press(const std::string& button, bool down) {
  // Nothing is sent without a change, so callers may ask in each frame. A button that findPlace()
  // doesn't find stays up until a later call.
  if (down == hands_.holds(button)) return;
  if (!down) {
    hands_.release(button);
  } else if (const auto place = findPlace(world_, button)) {
    hands_.hold(button, *place);
  }
}

// Without the reset of works_, the next dig() or build() would judge the old cell.
void LandPlayer::lift() {
  for (const std::string& name : {kStick, kAct, kJump, kLook}) hands_.release(name);
  looks_.reset();
  works_.reset();
  pause_ = 0;
}

}  // namespace robot
