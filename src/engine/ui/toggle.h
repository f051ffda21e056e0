#pragma once

#include <cstdint>

#include "engine/scene/component.h"
#include "engine/scene/scene_event.h"
#include "engine/ui/pointer.h"

namespace engine {

enum class Notice : std::uint8_t { Send, Silent };

// On or off. Of the toggles of one group number at most one is on; choosing one switches the old one off first.
class Toggle : public Component, public PointerHandler {
 public:
  bool value() const { return value_; }
  void setValue(bool on, Notice notice = Notice::Send);
  void setGroup(int group);
  void setAllowsNone(bool allows) { allowsNone_ = allows; }  // a tap may leave the whole group off
  static int newGroup();                                     // a number that nobody uses
  static Toggle* active(int group);
  static Toggle* current();  // whose change is being handled

  SceneEvent onChanged;
  SceneEvent onClicked;  // after the change; from a finger only

  static void describe(Description& d);
  void onCreate() override;
  void onEnable() override;
  void onDisable() override;
  void onClick(const Pointer& pointer) override;

 private:
  void show();
  void change(bool on, Notice notice);

  bool value_ = false;
  int group_ = 0;
  bool allowsNone_ = false;
  Ref<SceneObject> on_;   // shown while on
  Ref<SceneObject> off_;  // shown while off
};

}  // namespace engine
