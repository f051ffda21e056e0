/*
 * Gathers events as they come and turns them once a frame into the state of touches, mouse, keys
 * and typed text. add() only queues; beginFrame() ends the marks of the last frame and then
 * applies the queue. A finger event that would hide an earlier phase stays queued for the next
 * frame. Mouse buttons are kept as keys with names of their own.
 */
#include "engine/input/input.h"

#include <algorithm>
#include <utility>

#include "engine/core/find.h"

namespace engine {

void Input::add(InputEvent event) { waiting_.push_back(std::move(event)); }

void Input::beginFrame() {
  std::erase_if(touches_, [](const Touch& touch) {
    return touch.phase == TouchPhase::Ended || touch.phase == TouchPhase::Cancelled;
  });
  for (Touch& touch : touches_) {
    touch.phase = TouchPhase::Stationary;
    touch.delta = Vec2(0);
  }
  for (Key& key : keys_) key.pressed = key.released = false;
  std::fill(std::begin(axes_), std::end(axes_), 0.0f);
  typed_.clear();

  // Events that must wait are moved to the front in their order. If finger 0 goes down, moves and
  // lifts within one frame, the down is applied, the move is refused and the lift waits behind it.
  // The next frame applies both.
  std::size_t kept = 0;
  for (std::size_t i = 0; i < waiting_.size(); ++i) {
    if (!waitsFor(waiting_[i], kept) && apply(waiting_[i])) continue;
    if (kept != i) waiting_[kept] = std::move(waiting_[i]);
    ++kept;
  }
  waiting_.resize(kept);
}

// True where an earlier event of the same finger has to wait for the next frame.
bool Input::waitsFor(const InputEvent& event, std::size_t kept) const {
  // Relies on the finger types standing first in the enum. Only finger events are ever kept, so
  // comparing the id can't confuse a finger with a mouse button.
  return event.type <= InputEvent::Type::FingerCancel &&
         std::any_of(waiting_.begin(), waiting_.begin() + static_cast<std::ptrdiff_t>(kept),
                     [&event](const InputEvent& earlier) { return earlier.id == event.id; });
}

bool Input::apply(const InputEvent& event) {
  using Type = InputEvent::Type;
  switch (event.type) {
    case Type::FingerDown:
    case Type::FingerMove:
    case Type::FingerUp:
    case Type::FingerCancel:
      return applyTouch(event);
    case Type::MouseMove:
      mousePosition_ = event.position;
      // Several moves in one frame add up; beginFrame() has set the axes to 0.
      axes_[0] += event.delta.x;
      axes_[1] += event.delta.y;
      return true;
    case Type::Wheel:
      axes_[2] += event.delta.y;
      return true;
    case Type::MouseDown:
    case Type::MouseUp:
      mousePosition_ = event.position;
      break;
    case Type::KeyDown:
      // Repeats of a held key are typed again, but don't count as pressed again below.
      typed_.push_back({event.text, true});
      break;
    case Type::KeyUp:
      break;
    case Type::Text:
      typed_.push_back({event.text, false});
      return true;
  }
  const bool mouse = event.type == Type::MouseDown || event.type == Type::MouseUp;
  Key& key = change(mouse ? mouseName(event.id) : std::string_view(event.text));
  const bool down = event.type == Type::MouseDown || event.type == Type::KeyDown;
  // Down and up within one frame leave both marks set and held false.
  if (down && !key.held) key.pressed = true;
  if (!down && key.held) key.released = true;
  key.held = down;
  return true;
}

bool Input::applyTouch(const InputEvent& event) {
  using Type = InputEvent::Type;
  const auto found =
      std::find_if(touches_.begin(), touches_.end(), [&event](const Touch& t) { return t.finger == event.id; });
  if (event.type == Type::FingerDown) {
    // A finger that ended in this frame still has its old touch, so the new one waits until
    // beginFrame() has removed that.
    if (found != touches_.end()) return found->phase <= TouchPhase::Stationary;  // down twice counts once
    touches_.push_back({event.id, TouchPhase::Began, event.position, Vec2(0), event.position});
    return true;
  }
  if (found == touches_.end() || found->phase >= TouchPhase::Ended) return true;
  // Began has to stand for a whole frame.
  if (found->phase == TouchPhase::Began) return false;
  // Measured from the last position, so moves from 10 to 14 to 20 give 10.
  found->delta += event.position - found->position;
  found->position = event.position;
  found->phase = event.type == Type::FingerMove ? TouchPhase::Moved
                 : event.type == Type::FingerUp ? TouchPhase::Ended
                                                : TouchPhase::Cancelled;
  return true;
}

const Touch* Input::touch(int finger) const { return findBy(touches_, finger, &Touch::finger); }

bool Input::primaryReleased() const {
  const Touch* first = touch(0);
  return (first && first->phase == TouchPhase::Ended) || mouseReleased(0);
}

bool Input::tapped() const {
  return mousePressed(0) || std::any_of(touches_.begin(), touches_.end(),
                                        [](const Touch& touch) { return touch.phase == TouchPhase::Began; });
}

std::string_view Input::mouseName(int button) {
  constexpr std::string_view kNames[] = {"Mouse0", "Mouse1", "Mouse2"};
  return button >= 0 && button < 3 ? kNames[button] : std::string_view("MouseOther");
}

const Input::Key& Input::state(std::string_view name) const {
  // A name never seen reads as up, without adding to the list.
  static const Key kUp;
  const auto found = std::find_if(keys_.begin(), keys_.end(), [name](const Key& key) { return key.name == name; });
  return found == keys_.end() ? kUp : *found;
}

Input::Key& Input::change(std::string_view name) {
  const auto found = std::find_if(keys_.begin(), keys_.end(), [name](const Key& key) { return key.name == name; });
  return found != keys_.end() ? *found : keys_.emplace_back(Key{std::string(name)});
}

void Input::releaseAll() {
  for (const Touch& touch : touches_) add({InputEvent::Type::FingerCancel, touch.finger, touch.position});
  for (const Key& key : keys_) {
    if (!key.held) continue;
    // The number is the name's last character: "Mouse1" gives 1. "MouseOther" gives 66, which
    // mouseName() turns back into "MouseOther".
    const bool mouse = key.name.starts_with("Mouse");
    add({mouse ? InputEvent::Type::MouseUp : InputEvent::Type::KeyUp, mouse ? key.name.back() - '0' : 0, mousePosition_,
         Vec2(0), key.name});
  }
}

}  // namespace engine
