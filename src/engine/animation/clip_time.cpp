/*
 * Maps a clock that runs on to a place in a clip, and fires the events passed between two moments
 * of that clock. Both count in rounds of the clip's length, where every odd round of a ping-pong
 * clip runs backwards. An event reaches the components through an operation looked up by name, and
 * stays readable through a shared pointer during the call.
 */
#include "engine/animation/clip_time.h"

#include <algorithm>
#include <cmath>

#include "engine/scene/class_info.h"
#include "engine/scene/scene_object.h"

namespace engine {
namespace {

// So that a clip of almost no length can't hold up the frame.
constexpr double kMaxRounds = 100;

const ClipEvent* current = nullptr;

Argument argumentOf(const ClipEvent& event) {
  // A value of 0 counts as not given: an event with value 0 and number 3 passes 3.
  if (!event.text.empty()) return event.text;
  if (event.value != 0) return event.value;
  return event.number;
}

void fire(SceneObject& object, const ClipEvent& event) {
  // An operation may destroy the object or change its components, hence the check and the fresh
  // size in each step. The outer event is put back afterwards, as an operation may itself fire
  // events.
  const Ref<SceneObject> alive(&object);
  const ClipEvent* outer = std::exchange(current, &event);
  for (std::size_t i = 0; alive && i < object.components().size(); ++i) {
    Component& component = *object.components()[i];
    const Operation* operation = component.classInfo().description->findOperation(event.function);
    if (operation) operation->call(component, argumentOf(event));
  }
  current = outer;
}

}  // namespace

const ClipEvent* currentClipEvent() { return current; }

bool endsByItself(WrapMode wrap) { return wrap == WrapMode::Default || wrap == WrapMode::Once; }

float placeInClip(double time, float length, WrapMode wrap) {
  if (length <= 0 || time <= 0) return 0;
  if (wrap != WrapMode::Loop && wrap != WrapMode::PingPong) return std::min(static_cast<float>(time), length);
  // With length 2, time 3.5 lies in round 1 at 1.5; a loop shows 1.5, a ping-pong 0.5. The
  // division is done in double to keep long-running clocks exact enough.
  const double round = std::floor(time / length);
  const float place = static_cast<float>(time - round * length);
  const bool backwards = wrap == WrapMode::PingPong && std::fmod(round, 2) == 1;
  return std::clamp(backwards ? length - place : place, 0.0f, length);
}

void fireClipEvents(SceneObject& object, const Clip& clip, WrapMode wrap, double after, double upTo) {
  if (clip.events.empty() || upTo <= after) return;
  const bool repeats = (wrap == WrapMode::Loop || wrap == WrapMode::PingPong) && clip.length > 0;
  const double length = clip.length;
  const double lastRound = repeats ? std::floor(upTo / length) : 0;
  // One round earlier than needed, since a quotient may be rounded up.
  double round = repeats ? std::max({std::floor(after / length) - 1, lastRound - kMaxRounds, 0.0}) : 0;
  const Ref<SceneObject> alive(&object);
  for (; round <= lastRound; ++round) {
    const bool backwards = wrap == WrapMode::PingPong && std::fmod(round, 2) == 1;
    for (std::size_t i = 0; i < clip.events.size(); ++i) {
      const ClipEvent& event = clip.events[backwards ? clip.events.size() - 1 - i : i];
      // A backward round mirrors the times and walks the list from its end, so events still fire
      // in order: with length 2, one at 0.5 falls on 2 + 1.5 = 3.5. Leaving out "after" and
      // including "upTo" keeps adjoining calls from firing an event twice.
      const double at = round * length + (backwards ? length - event.time : event.time);
      if (at > after && at <= upTo && alive) fire(object, event);
    }
  }
}

}  // namespace engine
