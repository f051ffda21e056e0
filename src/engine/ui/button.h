#pragma once

#include "engine/scene/component.h"
#include "engine/scene/scene_event.h"
#include "engine/ui/pointer.h"
#include "engine/ui/style.h"

namespace engine {

class Widget;

// Tints its widget by its state and tells of presses and clicks. Code that wants a click's effect calls that itself:
// the events come from fingers only.
class Button : public Component, public PointerHandler {
 public:
  SceneEvent onClicked;
  SceneEvent onPressed;
  SceneEvent onReleased;

  // A disabled component hears nothing and looks disabled; one that only looks so still reacts.
  void setLooksDisabled(bool looksDisabled);
  bool looksDisabled() const { return looksDisabled_ || !enabled(); }
  bool pressed() const { return pressed_; }
  void setNormalColor(const Color& color);

  static Button* current();  // whose event is being handled

  static void describe(Description& d);
  void onCreate() override;
  void onEnable() override;
  void onDisable() override;

  void onHover(const Pointer& pointer, bool over) override;
  void onPress(const Pointer& pointer) override;
  void onRelease(const Pointer& pointer) override;
  void onForsake() override;
  void onClick(const Pointer& pointer) override;

 private:
  static StyleColor unchosen();
  Color tint() const;
  void show();
  void raise(SceneEvent& event);

  Ref<Widget> face_;  // none: the one on its object
  // What isn't chosen follows from the normal colour, and that is the face's own.
  StyleColor normal_ = unchosen();
  StyleColor hover_ = unchosen();
  StyleColor pressedColor_ = unchosen();
  StyleColor disabled_ = unchosen();
  bool looksDisabled_ = false;
  bool over_ = false;
  bool pressed_ = false;
};

}  // namespace engine
