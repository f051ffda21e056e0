#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/animation/clip.h"
#include "engine/scene/value_type.h"

namespace content {

class Skeleton;

// What bones do, by their names. Each list holds the time and three numbers a key.
class BoneKeys {
 public:
  using Keys = std::vector<engine::Vec4>;

  const Keys* find(std::string_view bone) const;
  void add(std::string bone, Keys keys) { bones_.emplace_back(std::move(bone), std::move(keys)); }
  auto begin() const { return bones_.begin(); }
  auto end() const { return bones_.end(); }

 private:
  std::vector<std::pair<std::string, Keys>> bones_;
};

// A movement told by where hands and feet are and how the trunk bends; arms and legs follow by themselves.
// Between the keys everything moves softly. What isn't told stays as it hangs by itself.
//
//   {"name": "Nod", "length": 1, "turn": {"head.x": [[0, 0, 0, 0], [0.5, 20, 0, 0]]}}
//
// The left side does what the right one does, unless it is told something else.
struct Movement {
  static void describe(engine::Description& d);

  std::string name;
  float length = 1;
  bool loop = false;
  bool stays = false;        // in its last pose, until another one begins
  bool alternating = false;  // the left side does the same half a length later; else at the same time
  BoneKeys move;             // by how much, from a bone's own place
  BoneKeys turn;             // angles, as seen in the figure's space
  BoneKeys size;             // with all that hangs on the bone
  BoneKeys reach;            // where a limb's end is, in the figure's space
  BoneKeys bend;             // the way that a limb's joint points then
  BoneKeys hold;             // angles of a limb's end in the figure's space, whatever the limb does
  std::vector<engine::ClipEvent> events;
};

// Each clip sets every bone that any of them moves, so that none stays behind where another one left it.
std::vector<std::shared_ptr<const engine::Clip>> clipsOf(const std::vector<Movement>& movements,
                                                         const Skeleton& skeleton);

}  // namespace content

template <>
struct engine::ValueTraits<content::BoneKeys> {
  static constexpr ValueKind kind = ValueKind::Other;
  static void read(content::BoneKeys& value, Json json, const BindContext& context);
  static void write(const content::BoneKeys& value, JsonWriter& writer);
};
