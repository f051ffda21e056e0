#pragma once

#include <array>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/animation/curve.h"
#include "engine/core/math.h"

namespace engine {

enum class WrapMode { Default = 0, Once = 1, Loop = 2, PingPong = 4, ClampForever = 8 };

inline constexpr std::array kWrapModes{"Default", "Once", "Loop", "", "PingPong", "", "", "", "ClampForever"};
inline const auto& enumNames(WrapMode) { return kWrapModes; }

enum class Joining { Linear, Step, Smooth };
inline constexpr std::array kJoinings{"Linear", "Step", "Smooth"};
inline const auto& enumNames(Joining) { return kJoinings; }

// A bone's value over time: one entry a key in every list, ordered by time.
template <class T>
struct Track {
  std::vector<float> times;
  std::vector<T> values;
  std::vector<T> inTangents;  // change per second, only where the joining is smooth
  std::vector<T> outTangents;
  Joining joining = Joining::Linear;

  bool empty() const { return times.empty(); }
  T sample(float time) const;  // the end values hold outside the keys; must not be empty
};
extern template struct Track<Vec3>;
extern template struct Track<Quat>;

struct BoneTracks {
  std::string bone;  // path below the animated object, "root/spine"; empty for the object itself
  Track<Vec3> position;
  Track<Quat> rotation;
  Track<Vec3> scale;
};

// A described number of a component that changes over time. Without a component: the object's own activity.
struct ValueTrack {
  std::string object;  // path below the animated object
  std::string component;
  std::string field;
  Curve curve;

  static void describe(Description& d);
};

// Something that happens at a time in a clip: calls the operation of that name on the animated object.
struct ClipEvent {
  float time = 0;
  std::string function;
  std::string text;
  int number = 0;
  float value = 0;

  static void describe(Description& d);
};

// A movement as plain data; shared by everything that plays it.
struct Clip {
  std::string name;
  float length = 0;  // seconds
  WrapMode wrap = WrapMode::Default;
  std::vector<BoneTracks> bones;
  std::vector<ValueTrack> values;
  std::vector<ClipEvent> events;  // ordered by time

  static void describe(Description& d);  // all but the bones
};

// What every maker of a clip calls last: orders the events, finds a missing length and missing tangents,
// turns neighbouring rotations to the same side, and drops tracks whose lists don't fit together.
void finishClip(Clip& clip);

// All clips of one model or file.
struct ClipSet {
  static constexpr bool kSharedAsset = true;

  std::string name;
  std::vector<std::shared_ptr<const Clip>> clips;

  std::shared_ptr<const Clip> find(std::string_view clipName) const;
};

}  // namespace engine
