#include "tools/modeller/movement.h"

#include <algorithm>
#include <cmath>

#include "engine/scene/description.h"
#include "tools/modeller/skeleton.h"

namespace content {

using engine::Quat;
using engine::Vec3;
using Keys = Movement::Keys;

void Movement::describe(engine::Description& d) {
  d.field("name", &Movement::name).field("length", &Movement::length).field("loop", &Movement::loop);
  d.field("alternating", &Movement::alternating).field("hips", &Movement::hips).field("hipsTurn", &Movement::hipsTurn);
  d.field("belly", &Movement::belly).field("chest", &Movement::chest).field("head", &Movement::head);
  d.field("right", &Movement::right).field("left", &Movement::left);
  d.field("pet", &Movement::pet).field("events", &Movement::events);
}

void Movement::Side::describe(engine::Description& d) {
  d.field("hand", &Side::hand).field("handTurn", &Side::handTurn).field("elbow", &Side::elbow);
  d.field("foot", &Side::foot).field("footTurn", &Side::footTurn).field("knee", &Side::knee);
}

namespace {

constexpr float kStep = 1 / 24.0f;  // between two written poses

// The value at a time, on a soft curve through the keys.
Vec3 valueAt(const Keys& keys, float time, float length, bool loop, Vec3 otherwise) {
  const int count = static_cast<int>(keys.size());
  if (count == 0) return otherwise;
  const auto key = [&](int i) {
    if (!loop) return keys[static_cast<std::size_t>(std::clamp(i, 0, count - 1))];
    engine::Vec4 k = keys[static_cast<std::size_t>(((i % count) + count) % count)];
    k.x += length * std::floor(static_cast<float>(i) / static_cast<float>(count));
    return k;
  };
  int next = 0;
  while (next < count && keys[static_cast<std::size_t>(next)].x <= time) ++next;
  const engine::Vec4 from = key(next - 1), to = key(next);
  const auto value = [](const engine::Vec4& k) { return Vec3(k.y, k.z, k.w); };
  const float span = to.x - from.x;
  if (span <= 1e-5f) return value(from);
  const auto slope = [&](int i) {
    const engine::Vec4 before = key(i - 1), after = key(i + 1);
    return after.x - before.x > 1e-5f ? (value(after) - value(before)) / (after.x - before.x) * span : Vec3(0);
  };
  // A movement that ends starts and stops softly.
  const Vec3 out = !loop && next - 1 <= 0 ? Vec3(0) : slope(next - 1);
  const Vec3 in = !loop && next >= count - 1 ? Vec3(0) : slope(next);
  return engine::hermite(value(from), out, value(to), in, (time - from.x) / span);
}

Vec3 mirrored(Vec3 v) { return {-v.x, v.y, v.z}; }
Vec3 mirroredTurn(Vec3 v) { return {v.x, -v.y, -v.z}; }

class Poser {
 public:
  Poser(const Movement& movement, const Skeleton& skeleton)
      : movement_(movement), skeleton_(skeleton), turns_(skeleton.bones().size(), engine::kNoRotation) {
    for (const char* name : {"root.x", "spine_01.x", "spine_02.x", "head.x", "cc_pet.x"}) moved_.push_back(bone(name));
    for (const char* side : {".r", ".l"}) {
      for (const char* name : {"arm", "forearm", "hand", "thigh", "leg", "foot"}) {
        moved_.push_back(bone(std::string(name) + side));
      }
    }
  }

  std::shared_ptr<const engine::Clip> make() {
    auto clip = std::make_shared<engine::Clip>();
    clip->name = movement_.name;
    clip->length = movement_.length;
    clip->wrap = movement_.loop ? engine::WrapMode::Loop : engine::WrapMode::Default;
    clip->events = movement_.events;
    clip->bones.resize(moved_.size());
    for (std::size_t i = 0; i < moved_.size(); ++i) clip->bones[i].bone = pathOf(moved_[i]);
    const int steps = std::max(1, static_cast<int>(std::lround(movement_.length / kStep)));
    for (int step = 0; step <= steps; ++step) {
      const float time = movement_.length * static_cast<float>(step) / static_cast<float>(steps);
      pose(time);
      for (std::size_t i = 0; i < moved_.size(); ++i) write(clip->bones[i], moved_[i], time);
    }
    for (engine::BoneTracks& tracks : clip->bones) dropStill(tracks);
    engine::finishClip(*clip);
    return clip;
  }

 private:
  std::size_t bone(const std::string& name) const {
    return static_cast<std::size_t>(std::max(skeleton_.find(name), 0));
  }
  const Bone& at(std::size_t i) const { return skeleton_.bones()[i]; }
  std::size_t parentOf(std::size_t i) const { return bone(at(i).parent); }
  std::string pathOf(std::size_t i) const {
    return at(i).parent.empty() ? at(i).name : pathOf(parentOf(i)) + "/" + at(i).name;
  }

  // How far a bone has turned and moved from the rest pose, in the figure's space.
  Quat turnOf(std::size_t i) const { return i == 0 ? turns_[0] : turnOf(parentOf(i)) * turns_[i]; }
  Vec3 placeOf(std::size_t i) const { return i == 0 ? at(0).at : moved(at(i).at, parentOf(i)); }
  Vec3 moved(Vec3 restPoint, std::size_t withBone) const {
    const Vec3 joint = placeOf(withBone) + (at(withBone).name == "root.x" ? hips_ : Vec3(0));
    return joint + turnOf(withBone) * (restPoint - at(withBone).at);
  }

  Vec3 value(const Keys& keys, float time, Vec3 otherwise) const {
    return valueAt(keys, time, movement_.length, movement_.loop, otherwise);
  }
  // The left side does what it is told itself, else the same as the right one.
  Vec3 value(Keys Movement::Side::*keys, bool left, float time, Vec3 otherwise, Vec3 (*mirror)(Vec3)) const {
    if (left && !(movement_.left.*keys).empty()) return value(movement_.left.*keys, time, otherwise);
    if (left && movement_.alternating) time = std::fmod(time + movement_.length * 0.5f, movement_.length);
    const Vec3 right = value(movement_.right.*keys, time, otherwise);
    return left ? mirror(right) : right;
  }

  void pose(float time) {
    const auto turn = [&](const char* name, const Keys& keys) {
      turns_[bone(name)] = engine::fromEuler(value(keys, time, Vec3(0)));
    };
    hips_ = value(movement_.hips, time, Vec3(0));
    pet_ = value(movement_.pet, time, Vec3(0));
    turn("root.x", movement_.hipsTurn);
    turn("spine_01.x", movement_.belly);
    turn("spine_02.x", movement_.chest);
    turn("head.x", movement_.head);
    for (const bool left : {false, true}) {
      const std::string side = left ? ".l" : ".r";
      poseArm(side, left, time);
      poseLeg(side, left, time);
    }
  }

  void poseArm(const std::string& side, bool left, float time) {
    const std::size_t chest = bone("spine_02.x");
    const Vec3 hand = value(&Movement::Side::hand, left, time, {0.187, 0.447, 0.02}, mirrored);
    const Vec3 elbow = value(&Movement::Side::elbow, left, time, {0.45, 0, -1}, mirrored);
    bend(bone("arm" + side), bone("forearm" + side), bone("hand" + side), moved(hand, chest), turnOf(chest) * elbow,
         {left ? -0.4f : 0.4f, 0.4f, -1});
    turns_[bone("hand" + side)] =
        engine::fromEuler(value(&Movement::Side::handTurn, left, time, Vec3(0), mirroredTurn));
  }

  void poseLeg(const std::string& side, bool left, float time) {
    const std::size_t foot = bone("foot" + side);
    const Vec3 place = value(&Movement::Side::foot, left, time, skeleton_.bones()[bone("foot.r")].at, mirrored);
    const Vec3 knee = value(&Movement::Side::knee, left, time, {0.12, 0, 1}, mirrored);
    bend(bone("thigh" + side), bone("leg" + side), foot, place, knee, {0, 0, 1});
    const Vec3 turn = value(&Movement::Side::footTurn, left, time, Vec3(0), mirroredTurn);
    turns_[foot] = glm::conjugate(turnOf(parentOf(foot))) * engine::fromEuler(turn);
  }

  // Turns two bones so that the third stands at the goal and the joint between points that way.
  void bend(std::size_t upper, std::size_t lower, std::size_t end, Vec3 goal, Vec3 way, Vec3 restWay) {
    turns_[upper] = turns_[lower] = engine::kNoRotation;
    const Vec3 start = placeOf(upper);
    const float a = glm::distance(at(upper).at, at(lower).at), b = glm::distance(at(lower).at, at(end).at);
    const float reach = std::clamp(glm::distance(start, goal), std::abs(a - b) * 1.02f, (a + b) * 0.998f);
    const Vec3 ahead = engine::normalizedOrZero(goal - start);
    const Vec3 aside = engine::normalizedOrZero(engine::projectOnPlane(way, ahead));
    const float along = (a * a - b * b + reach * reach) / (2 * reach);
    const Vec3 joint = start + ahead * along + aside * std::sqrt(std::max(a * a - along * along, 0.0f));
    aim(upper, at(lower).at - at(upper).at, joint - start, restWay, aside);
    aim(lower, at(end).at - at(lower).at, start + ahead * reach - joint, restWay, aside);
  }

  void aim(std::size_t i, Vec3 restAhead, Vec3 ahead, Vec3 restWay, Vec3 way) {
    const Quat turn = engine::lookRotation(ahead, way) * glm::conjugate(engine::lookRotation(restAhead, restWay));
    turns_[i] = glm::conjugate(turnOf(parentOf(i))) * turn;
  }

  void write(engine::BoneTracks& tracks, std::size_t i, float time) const {
    // Turns are told in the figure's axes, but written in the bone's own.
    const Quat above = glm::quat_cast(glm::mat3(skeleton_.place(static_cast<int>(parentOf(i)))));
    const Quat own = glm::quat_cast(glm::mat3(skeleton_.place(static_cast<int>(i))));
    tracks.rotation.times.push_back(time);
    tracks.rotation.values.push_back(glm::normalize(glm::conjugate(above) * turns_[i] * own));
    const bool isHips = at(i).name == "root.x", isPet = at(i).name == "cc_pet.x";
    if (!isHips && !isPet) return;
    tracks.position.times.push_back(time);
    tracks.position.values.push_back(glm::conjugate(above) * (at(i).at - at(parentOf(i)).at + (isHips ? hips_ : pet_)));
  }

  // What doesn't move needs one key only.
  static void dropStill(engine::BoneTracks& tracks) {
    const auto drop = [](auto& track) {
      const bool still = std::all_of(track.values.begin(), track.values.end(), [&track](const auto& v) {
        return glm::length(v - track.values[0]) < 1e-5f;
      });
      if (!still || track.values.empty()) return;
      track.times.resize(1);
      track.values.resize(1);
    };
    drop(tracks.rotation);
    drop(tracks.position);
  }

  const Movement& movement_;
  const Skeleton& skeleton_;
  std::vector<std::size_t> moved_;
  std::vector<Quat> turns_;  // of each bone against its parent, in the figure's axes
  Vec3 hips_{0}, pet_{0};
};

}  // namespace

std::shared_ptr<const engine::Clip> clipOf(const Movement& movement, const Skeleton& skeleton) {
  return Poser(movement, skeleton).make();
}

}  // namespace content
