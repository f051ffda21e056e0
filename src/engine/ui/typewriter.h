#pragma once

#include "engine/scene/component.h"
#include "engine/scene/scene_event.h"

namespace engine {

class Label;

// Lets the text of the label on its object appear letter by letter, from its enabling on.
class Typewriter : public Component {
 public:
  float charactersPerSecond = 20;
  SceneEvent onFinished;

  void restart();  // from the first character
  void finish();   // all at once, with the finish notice
  bool typing() const { return typing_; }

  static void describe(Description& d);
  void onEnable() override;
  void onDisable() override;
  void onFrame() override;

 private:
  float shown_ = 0;
  bool typing_ = false;
};

}  // namespace engine
