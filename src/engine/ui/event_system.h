#pragma once

#include <vector>

#include "engine/core/current.h"
#include "engine/ui/pointer.h"

namespace engine {

class TouchArea;
class World;

// Leads touches, mouse and keys to the interface once a frame.
class EventSystem : public Current<EventSystem> {
 public:
  void step(World& world);

  void setEnabled(bool enabled);  // off: ends all touches and starts none

  // What was touched last. Where a touch meets nothing of the interface it is the interface root: the world has it.
  SceneObject* selected() const { return selected_.get(); }
  void select(SceneObject* object);

  // The touch whose event is being handled, or the last one.
  const Pointer& pointer() const { return pointer_; }
  // True while that finger is down on something of the interface, or the mouse stands over it.
  bool overInterface(int finger = 0) const;

  // The topmost touchable thing of the interface at a point; none where there is only the world.
  SceneObject* interfaceAt(World& world, Vec2 pixels) const;

  // A finger that is down on that object presses it from now on, if what it pressed before has gone or closed. So a
  // stick stays held while the scene changes.
  bool takeOver(SceneObject& object);

 private:
  struct Hold {
    Pointer pointer;
    Ref<SceneObject> dragged;
    bool onInterface = false;
  };

  Hold* holdOf(int finger);
  void begin(World& world, int finger, Vec2 position);
  void move(World& world, int finger, Vec2 position);
  void end(World& world, int finger, bool cancelled);
  void letGo(const Hold& hold);
  void hover(World& world);
  void deliverKeys();
  SceneObject* objectAt(World& world, Vec2 pixels, bool& onInterface) const;

  std::vector<Hold> holds_;
  Pointer pointer_;
  Ref<SceneObject> selected_;
  Ref<SceneObject> hovered_;
  bool enabled_ = true;
};

}  // namespace engine
