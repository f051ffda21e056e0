#pragma once

#include <functional>

#include "engine/ui/pointer.h"
#include "engine/ui/sprite_widget.h"

namespace client {

// A picture full of colours: touching it takes the one under the finger. Without a picture of its own it shows all
// friendly ones, the frame's default among them.
class ColorField : public engine::TextureWidget, public engine::PointerHandler {
 public:
  std::function<void(const engine::Color& color)> m_funcOnPick;

  // Puts the marker where the picture has exactly this colour, or into the lower left corner.
  void SetFocusFromColor(const engine::Color& color);

  static void describe(engine::Description& d);
  void onCreate() override;
  void onPress(const engine::Pointer& pointer) override { PickColor(pointer); }
  bool onDragStart(const engine::Pointer&) override { return true; }
  void onDrag(const engine::Pointer& pointer) override { PickColor(pointer); }

 private:
  void PickColor(const engine::Pointer& pointer);
  void SetFocus(engine::Vec2 vPlace);

  engine::Ref<engine::SceneObject> m_transFocus;
};

}  // namespace client
