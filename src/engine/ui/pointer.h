#pragma once

#include "engine/core/math.h"
#include "engine/core/ref.h"

namespace engine {

class SceneObject;
class UiCamera;
struct Typed;

// A finger or the mouse, as the components under it see it. Screen points are pixels from the lower left corner.
struct Pointer {
  int finger = 0;
  Vec2 position{0};
  Vec2 delta{0};  // since the last event of this kind
  Vec2 start{0};
  Ref<SceneObject> pressed;  // what the touch began on; events stay with it
  Ref<SceneObject> over;     // what lies under it now
  Ref<UiCamera> camera;      // through which it touches; none on the world
  bool moved = false;        // too far for a click

  // Where it is in an object's plane, in its space; the object's origin where that can't be told.
  Vec2 on(const SceneObject& plane) const;
};

// Components on a touched object get what happens to it. Only a finger or the mouse causes these.
class PointerHandler {
 public:
  virtual ~PointerHandler() = default;

  virtual void onHover(const Pointer&, bool /*over*/) {}
  virtual void onPress(const Pointer&) {}
  virtual void onPressBelow(const Pointer&) {}  // on an object below this one
  virtual void onRelease(const Pointer&) {}
  virtual void onForsake() {}              // in place of the release, where the touch area was switched off meanwhile
  virtual void onClick(const Pointer&) {}  // after the release, where it stayed on the object

  // The first object upwards that answers true has the drag from here on.
  virtual bool onDragStart(const Pointer&) { return false; }
  virtual void onDrag(const Pointer&) {}
  virtual void onDragEnd(const Pointer&) {}
  virtual bool onWheel(float /*steps*/) { return false; }  // true: used up

  virtual void onSelect(bool /*selected*/) {}
  virtual void onType(const Typed&) {}  // while its object is selected
};

}  // namespace engine
