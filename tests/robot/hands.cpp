/*
 * Turns named fingers into touch events. fingers_ records what is down, and put() and lift()
 * change it together with the event they send. touch() and slide() let frames pass; hold(),
 * release() and press() only add events.
 */
#include "tests/robot/hands.h"

#include <algorithm>

namespace robot {

using engine::InputEvent;
using engine::Vec2;

void Hands::touch(const std::vector<Way>& ways, int frames) {
  std::map<std::string, Way> named;  // no path or text of a script begins with a blank
  for (const Way& way : ways) named[" " + std::to_string(named.size())] = way;
  for (const auto& [name, way] : named) put(name, way.from);
  // One frame at the start, so that coming down and moving fall into different frames.
  frame_();
  move(named, frames);
  for (const auto& [name, way] : named) lift(name);
  frame_();
  frame_();
}

void Hands::hold(const std::string& name, Vec2 place) {
  // put() would overwrite the entry, and the old id would never get its FingerUp.
  if (fingers_.contains(name)) lift(name);
  put(name, place);
}

bool Hands::slide(const std::string& name, Vec2 place, int frames) {
  const auto finger = fingers_.find(name);
  if (finger == fingers_.end()) return false;
  move({{name, {finger->second.place, place}}}, frames);
  return true;
}

bool Hands::release(const std::string& name) {
  if (!fingers_.contains(name)) return false;
  lift(name);
  return true;
}

void Hands::press(const std::string& key, bool down) {
  input_.add({.type = down ? InputEvent::Type::KeyDown : InputEvent::Type::KeyUp, .text = key});
}

void Hands::put(const std::string& name, Vec2 place) {
  const auto taken = [this](int id) {
    return std::any_of(fingers_.begin(), fingers_.end(), [id](const auto& finger) { return finger.second.id == id; });
  };
  // The lowest free id: with 0 and 2 down it is 1. FishPlayer and FoePlayer use 8 to 10, so theirs
  // stay apart while at most eight are held here.
  int id = 0;
  while (taken(id)) ++id;
  fingers_[name] = {id, place};
  input_.setTouchDevice(true);
  input_.add({.type = InputEvent::Type::FingerDown, .id = id, .position = place});
}

void Hands::lift(const std::string& name) {
  // A copy, as the entry is gone before the event is built.
  const Finger finger = fingers_.at(name);
  fingers_.erase(name);
  input_.add({.type = InputEvent::Type::FingerUp, .id = finger.id, .position = finger.place});
}

void Hands::move(const std::map<std::string, Way>& ways, int frames) {
  for (int i = 1; i <= frames; ++i) {
    for (const auto& [name, way] : ways) {
      Finger& finger = fingers_.at(name);
      // Reckoned from the start each time, so rounding doesn't add up: 100 in 4 frames gives 25,
      // 50, 75, 100.
      finger.place = way.from + (way.to - way.from) * (static_cast<float>(i) / static_cast<float>(frames));
      input_.add({.type = InputEvent::Type::FingerMove, .id = finger.id, .position = finger.place});
    }
    frame_();
  }
}

}  // namespace robot
