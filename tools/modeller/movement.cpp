/*
 * Turns movements told by a few keys per bone into clips with evenly spaced poses. For each time a
 * Poser first reads the turns and moves of the bones from soft curves, then bends the limbs
 * towards their goals, and finally writes the pose in the axes of the bones. The turns and moves
 * of the current pose are shared state, so posing has to come before writing. Which tracks a clip
 * gets is decided from all movements together, so a clip also states the rest pose of bones that
 * another one moves.
 */
#include "tools/modeller/movement.h"

#include <algorithm>
#include <cmath>

#include "engine/scene/description.h"
#include "tools/modeller/skeleton.h"

using Keys = content::BoneKeys::Keys;

void engine::ValueTraits<content::BoneKeys>::read(content::BoneKeys& value, Json json, const BindContext& context) {
  if (!json.isObject()) return context.problem("keys by the names of bones are expected");
  // Clears old keys before reading. If the JSON is no object, the value is left as it was.
  value = {};
  for (std::size_t i = 0; i < json.size(); ++i) {
    Keys keys;
    ValueTraits<Keys>::read(keys, json.member(i), context);
    value.add(std::string(json.key(i)), std::move(keys));
  }
}

void engine::ValueTraits<content::BoneKeys>::write(const content::BoneKeys& value, JsonWriter& writer) {
  writer.beginObject();
  for (const auto& [bone, keys] : value) {
    writer.key(bone);
    ValueTraits<Keys>::write(keys, writer);
  }
  writer.endObject();
}

namespace content {

using engine::Quat;
using engine::Vec3;

// A bone with an empty list counts as not found, so whoever gets a pointer can rely on at least
// one key. It points into this object and isn't a copy.
const Keys* BoneKeys::find(std::string_view bone) const {
  const auto found =
      std::find_if(bones_.begin(), bones_.end(), [bone](const auto& entry) { return entry.first == bone; });
  return found == bones_.end() || found->second.empty() ? nullptr : &found->second;
}

void Movement::describe(engine::Description& d) {
  d.field("name", &Movement::name).field("length", &Movement::length).field("loop", &Movement::loop);
  d.field("stays", &Movement::stays);
  d.field("alternating", &Movement::alternating).field("move", &Movement::move).field("turn", &Movement::turn);
  d.field("size", &Movement::size)
      .field("reach", &Movement::reach)
      .field("bend", &Movement::bend)
      .field("hold", &Movement::hold)
      .field("events", &Movement::events);
}

namespace {

constexpr float kStep = 1 / 24.0f;  // between two written poses

// The value at a time, on a soft curve through the keys.
Vec3 valueAt(const Keys& keys, float time, float length, bool loop) {
  // A key holds its time in x and its value in y, z and w. Keys must be in order of time, as the
  // search below stops at the first later one.
  const int count = static_cast<int>(keys.size());
  const auto key = [&](int i) {
    if (!loop) return keys[static_cast<std::size_t>(std::clamp(i, 0, count - 1))];
    // Numbers beyond the ends wrap round and shift by whole lengths. With 3 keys and a length of
    // 2, key -1 is the last one, 2 earlier, and key 3 is the first one, 2 later.
    engine::Vec4 k = keys[static_cast<std::size_t>(((i % count) + count) % count)];
    k.x += length * std::floor(static_cast<float>(i) / static_cast<float>(count));
    return k;
  };
  int next = 0;
  while (next < count && keys[static_cast<std::size_t>(next)].x <= time) ++next;
  const engine::Vec4 from = key(next - 1), to = key(next);
  const auto value = [](const engine::Vec4& k) { return Vec3(k.y, k.z, k.w); };
  const float span = to.x - from.x;
  // Before the first key or after the last one of a movement that doesn't loop, both keys are the
  // same. The value then holds, and the division by the span below is avoided.
  if (span <= 1e-5f) return value(from);
  const auto slope = [&](int i) {
    const engine::Vec4 before = key(i - 1), after = key(i + 1);
    // The slope between the two neighbours, scaled to this span, since the curve runs from 0 to 1.
    // A rise of 4 within 1 second gives 2 over a span of half a second.
    return after.x - before.x > 1e-5f ? (value(after) - value(before)) / (after.x - before.x) * span : Vec3(0);
  };
  // A movement that ends starts and stops softly.
  const Vec3 out = !loop && next - 1 <= 0 ? Vec3(0) : slope(next - 1);
  const Vec3 in = !loop && next >= count - 1 ? Vec3(0) : slope(next);
  return engine::hermite(value(from), out, value(to), in, (time - from.x) / span);
}

Vec3 mirrored(Vec3 v) { return {-v.x, v.y, v.z}; }
// Mirrored in x, a turn about x stays, while turns about y and z reverse.
Vec3 mirroredTurn(Vec3 v) { return {v.x, -v.y, -v.z}; }
Vec3 unchanged(Vec3 v) { return v; }

// What any of the figure's movements does with a bone.
struct Freedom {
  bool turns = false, moves = false, grows = false;
};

class Poser {
 public:
  Poser(const Movement& movement, const Skeleton& skeleton, const std::vector<Freedom>& free)
      : movement_(movement),
        skeleton_(skeleton),
        free_(free),
        turns_(skeleton.bones().size(), engine::kNoRotation),
        moves_(skeleton.bones().size(), Vec3(0)) {}

  std::shared_ptr<const engine::Clip> make() {
    auto clip = std::make_shared<engine::Clip>();
    clip->name = movement_.name;
    clip->length = movement_.length;
    if (movement_.stays) clip->wrap = engine::WrapMode::ClampForever;
    // Comes second, so looping wins where both are set.
    if (movement_.loop) clip->wrap = engine::WrapMode::Loop;
    clip->events = movement_.events;
    clip->bones.resize(free_.size());
    for (std::size_t i = 0; i < free_.size(); ++i) clip->bones[i].bone = skeleton_.path(static_cast<int>(i));
    // A length of 1 gives 24 steps and so 25 poses. The steps are stretched to end exactly at the
    // length, and there is at least one.
    const int steps = std::max(1, static_cast<int>(std::lround(movement_.length / kStep)));
    for (int step = 0; step <= steps; ++step) {
      const float time = movement_.length * static_cast<float>(step) / static_cast<float>(steps);
      pose(time);
      for (std::size_t i = 0; i < free_.size(); ++i) write(clip->bones[i], i, time);
    }
    // Comes after the last pose, because until then a bone's place in the list is its number in
    // the skeleton.
    std::erase_if(clip->bones, [](const engine::BoneTracks& tracks) {
      return tracks.rotation.empty() && tracks.position.empty() && tracks.scale.empty();
    });
    for (engine::BoneTracks& tracks : clip->bones) dropStill(tracks);
    engine::finishClip(*clip);
    return clip;
  }

 private:
  std::size_t bone(const std::string& name) const {
    // An unknown or empty name gives bone 0. So the first bone is its own parent, and the
    // functions below stop there.
    return static_cast<std::size_t>(std::max(skeleton_.find(name), 0));
  }
  const Bone& at(std::size_t i) const { return skeleton_.bones()[i]; }
  std::size_t parentOf(std::size_t i) const { return bone(at(i).parent); }

  // How far a bone has turned and moved from its own place, in the figure's space.
  Quat turnOf(std::size_t i) const { return i == 0 ? turns_[0] : turnOf(parentOf(i)) * turns_[i]; }
  Vec3 placeOf(std::size_t i) const {
    // The first bone has no parent to carry it, so its move is added as it is.
    if (i == 0) return at(0).at + moves_[0];
    return moved(at(i).at, parentOf(i)) + turnOf(parentOf(i)) * moves_[i];
  }
  // Where a point of the rest pose goes when it is fixed to a bone. With an unmoved bone at (0, 1,
  // 0) that is turned by half about z, the point (0, 2, 0) lands at (0, 0, 0).
  Vec3 moved(Vec3 restPoint, std::size_t withBone) const {
    return placeOf(withBone) + turnOf(withBone) * (restPoint - at(withBone).at);
  }

  // Tells a bone without keys from one whose keys say 0, which value alone can't do.
  static bool isTold(const BoneKeys& keys, const std::string& bone) {
    return keys.find(bone) != nullptr || (isLeft(bone) && keys.find(otherSide(bone)) != nullptr);
  }
  // The left side does what it is told itself, else the same as the right one.
  Vec3 value(const BoneKeys& keys, const std::string& bone, float time, Vec3 otherwise, Vec3 (*mirror)(Vec3)) const {
    if (const Keys* own = keys.find(bone)) return valueAt(*own, time, movement_.length, movement_.loop);
    const Keys* right = isLeft(bone) ? keys.find(otherSide(bone)) : nullptr;
    // The fallback is returned unmirrored, so it must already suit the bone's own side.
    if (right == nullptr) return otherwise;
    // The left side is half a length ahead: at 0.75 of a length of 1 it takes the right side's
    // value at 0.25. Keys of its own aren't shifted.
    if (movement_.alternating) time = std::fmod(time + movement_.length * 0.5f, movement_.length);
    return mirror(valueAt(*right, time, movement_.length, movement_.loop));
  }

  void pose(float time) {
    for (std::size_t i = 0; i < free_.size(); ++i) {
      moves_[i] = value(movement_.move, at(i).name, time, Vec3(0), mirrored);
      turns_[i] = engine::fromEuler(value(movement_.turn, at(i).name, time, Vec3(0), mirroredTurn));
    }
    // Needs the turns above, as goals may be carried by other bones. The limbs are solved in the
    // skeleton's order, so one carried by a bone of another limb sees that bone's final turn only
    // if the other limb comes earlier.
    for (const Limb& limb : skeleton_.limbs()) poseLimb(limb, time);
  }

  void poseLimb(const Limb& limb, float time) {
    const std::size_t end = bone(limb.end), lower = parentOf(end), upper = parentOf(lower);
    const Quat endTurn = turns_[end];
    Vec3 goal = value(movement_.reach, limb.end, time, limb.rest, mirrored);
    Vec3 way = value(movement_.bend, limb.end, time, limb.bend, mirrored);
    // The first bone holds the figure's space.
    const std::size_t with = limb.with.empty() ? 0 : bone(limb.with);
    // Goals are told as places in the rest pose and then carried along by the bone; the direction
    // is turned with it but not shifted.
    goal = moved(goal, with);
    way = turnOf(with) * way;
    bend(upper, lower, end, goal, way, limb.fold);
    if (isTold(movement_.hold, limb.end)) {
      const Vec3 held = value(movement_.hold, limb.end, time, Vec3(0), mirroredTurn);
      // Undoes the turns of everything above, so that the end follows the turn of the first bone
      // and its own held one, however the limb is bent. This needs the final turn of the lower
      // bone, so it comes after bend.
      turns_[end] = glm::conjugate(turnOf(lower)) * turns_[0] * engine::fromEuler(held);
    } else if (limb.level) {
      turns_[end] = glm::conjugate(turnOf(lower)) * turns_[0] * endTurn;
    }
  }

  // Turns two bones so that the third stands at the goal and the joint between points that way.
  void bend(std::size_t upper, std::size_t lower, std::size_t end, Vec3 goal, Vec3 way, Vec3 restWay) {
    turns_[upper] = turns_[lower] = engine::kNoRotation;
    const Vec3 start = placeOf(upper);
    const float a = glm::distance(at(upper).at, at(lower).at), b = glm::distance(at(lower).at, at(end).at);
    // Keeps the goal within reach, but a little short of fully stretched, so that the joint still
    // bends to a definite side. For bones of 0.5 and 0.3 the range is 0.204 to about 0.798. If the
    // goal is farther away, the end stops on the line towards it.
    const float reach = std::clamp(glm::distance(start, goal), std::abs(a - b) * 1.02f, (a + b) * 0.998f);
    const Vec3 ahead = engine::normalizedOrZero(goal - start);
    const Vec3 aside = engine::normalizedOrZero(engine::projectOnPlane(way, ahead));
    // How far along that line the joint's foot lies, by the law of cosines. Bones of 5 and 5 with
    // a reach of 8 give 64 / 16 = 4, and the joint then stands 3 aside. The lower limit of 0 keeps
    // rounding errors out of the root.
    const float along = (a * a - b * b + reach * reach) / (2 * reach);
    const Vec3 joint = start + ahead * along + aside * std::sqrt(std::max(a * a - along * along, 0.0f));
    aim(upper, at(lower).at - at(upper).at, joint - start, restWay, aside);
    // Has to follow the upper bone, since aim expresses the turn against the parent's current one.
    aim(lower, at(end).at - at(lower).at, start + ahead * reach - joint, restWay, aside);
  }

  void aim(std::size_t i, Vec3 restAhead, Vec3 ahead, Vec3 restWay, Vec3 way) {
    // Undoes the rest pose's frame and applies the new one, so that the rest direction falls on
    // the wanted one and the rest side on the wanted side.
    const Quat turn = engine::lookRotation(ahead, way) * glm::conjugate(engine::lookRotation(restAhead, restWay));
    turns_[i] = glm::conjugate(turnOf(parentOf(i))) * turn;
  }

  void write(engine::BoneTracks& tracks, std::size_t i, float time) const {
    // Turns are told in the figure's axes, but written in the bone's own.
    const Quat above = glm::quat_cast(glm::mat3(skeleton_.place(static_cast<int>(parentOf(i)))));
    const Quat own = glm::quat_cast(glm::mat3(skeleton_.place(static_cast<int>(i))));
    const auto add = [time](auto& track, const auto& value) {
      track.times.push_back(time);
      track.values.push_back(value);
    };
    // A bone that isn't turned gets its rest rotation against its parent here, not an empty one.
    if (free_[i].turns) add(tracks.rotation, glm::normalize(glm::conjugate(above) * turns_[i] * own));
    if (free_[i].moves) add(tracks.position, glm::conjugate(above) * (at(i).at - at(parentOf(i)).at + moves_[i]));
    if (free_[i].grows) add(tracks.scale, value(movement_.size, at(i).name, time, Vec3(1), unchanged));
  }

  // What doesn't move needs one key only.
  static void dropStill(engine::BoneTracks& tracks) {
    const auto drop = [](auto& track) {
      // Compares with the first value and not with the one before, so that a slow drift isn't
      // taken for standing still.
      const bool still = std::all_of(track.values.begin(), track.values.end(),
                                     [&track](const auto& v) { return glm::length(v - track.values[0]) < 1e-5f; });
      if (!still || track.values.empty()) return;
      track.times.resize(1);
      track.values.resize(1);
    };
    drop(tracks.rotation);
    drop(tracks.position);
    drop(tracks.scale);
  }

  const Movement& movement_;
  const Skeleton& skeleton_;
  // Belongs to clipsOf and must outlive the poser.
  const std::vector<Freedom>& free_;
  std::vector<Quat> turns_;  // of each bone against its parent, in the figure's axes
  std::vector<Vec3> moves_;
};

std::vector<Freedom> freedomOf(const std::vector<Movement>& movements, const Skeleton& skeleton) {
  std::vector<Freedom> result(skeleton.bones().size());
  const auto set = [&](const std::string& bone, bool Freedom::*way) {
    // Keys for a right bone also drive the left one, so both are marked. Keys for a left bone mark
    // just that one.
    for (const std::string& name : {bone, isRight(bone) ? otherSide(bone) : bone}) {
      // Names that the skeleton lacks are passed over.
      if (const int i = skeleton.find(name); i >= 0) result[static_cast<std::size_t>(i)].*way = true;
    }
  };
  for (const Movement& movement : movements) {
    for (const auto& [bone, keys] : movement.turn) set(bone, &Freedom::turns);
    for (const auto& [bone, keys] : movement.move) set(bone, &Freedom::moves);
    for (const auto& [bone, keys] : movement.size) set(bone, &Freedom::grows);
  }
  for (const Limb& limb : skeleton.limbs()) {
    std::string bone = limb.end;
    // The end of a limb and the two bones above it may turn in every movement, even without keys,
    // because the limb is solved for each pose.
    for (int i = 0; i < 3 && skeleton.find(bone) >= 0; ++i) {
      set(bone, &Freedom::turns);
      bone = skeleton.bones()[static_cast<std::size_t>(skeleton.find(bone))].parent;
    }
  }
  return result;
}

}  // namespace

std::vector<std::shared_ptr<const engine::Clip>> clipsOf(const std::vector<Movement>& movements,
                                                         const Skeleton& skeleton) {
  // Worked out once for all movements, so that their clips have the same choice of tracks. The
  // clips come in the order of the movements.
  const std::vector<Freedom> free = freedomOf(movements, skeleton);
  std::vector<std::shared_ptr<const engine::Clip>> clips;
  for (const Movement& movement : movements) clips.push_back(Poser(movement, skeleton, free).make());
  return clips;
}

}  // namespace content
