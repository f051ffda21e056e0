#pragma once

#include <optional>

#include "engine/input/input.h"

namespace robot {

// A finger of somebody who plays by themselves, beside those of other steps.
class Finger {
 public:
  explicit Finger(int id) : id_(id) {}

  bool isDown() const { return place_.has_value(); }
  // It comes down there, from wherever it was before; without a place it leaves the screen.
  void put(engine::Input& input, const std::optional<engine::Vec2>& place) {
    using Type = engine::InputEvent::Type;
    if (place == place_) return;
    if (place_) input.add({.type = Type::FingerUp, .id = id_, .position = *place_});
    place_ = place;
    if (place_) input.add({.type = Type::FingerDown, .id = id_, .position = *place_});
  }

 private:
  int id_;
  std::optional<engine::Vec2> place_;
};

}  // namespace robot
