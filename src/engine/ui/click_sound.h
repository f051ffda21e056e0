#pragma once

#include <functional>
#include <string>

#include "engine/scene/component.h"
#include "engine/ui/pointer.h"

namespace engine {

class Description;

// Plays a sound when its object is clicked, unless that is a button which is switched off.
class ClickSound : public Component, public PointerHandler {
 public:
  std::string sound = "click";
  float volume = 1;

  // Of all sounds of the interface.
  static void setGlobalVolume(float volume);
  // Who plays them; nobody at first.
  using Player = std::function<void(const std::string& sound, float volume)>;
  static void setPlayer(Player player);

  static void describe(Description& d);
  void onClick(const Pointer& pointer) override;
};

}  // namespace engine
