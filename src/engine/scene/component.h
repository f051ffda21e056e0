#pragma once

#include <array>
#include <cstdint>
#include <functional>

#include "engine/core/ref.h"
#include "engine/scene/routine.h"

namespace engine {

struct CallbackLine;
struct ClassInfo;
class SceneObject;
class World;

// Something that an object does. Subclasses override the callbacks they need, publicly;
// those that don't override a per-frame callback cost nothing in a frame.
class Component : public Tracked {
 public:
  Component() = default;
  ~Component() override = default;

  SceneObject& object() const { return *object_; }
  World& world() const;
  const ClassInfo& classInfo() const { return *class_; }

  bool enabled() const { return enabled_; }
  void setEnabled(bool enabled);
  bool activeAndEnabled() const;
  void destroy();  // this component alone, at the end of the frame

  // Once, inside the call that adds the component, clones its template or first activates its object.
  virtual void onCreate() {}
  // At every change of "the object is active and the component enabled".
  virtual void onEnable() {}
  virtual void onDisable() {}
  // Once, before the first per-frame callback.
  virtual void onStart() {}
  virtual void onFrame() {}
  virtual void onLate() {}  // after all per-frame work and animation, ordered by kLateOrder
  virtual void onFixedStep() {}
  virtual void onDestroy() {}  // only where onCreate has run
  virtual void onQuit() {}
  virtual void onPause(bool) {}

  // Runs the routine up to its first wait at once. It ends with its object's activity.
  // On an inactive object it doesn't start at all.
  RoutineHandle run(Routine routine);
  void stopAllRoutines();

  // Calls later, in game time, never inside this call; survives deactivation, ends with the component.
  void callLater(float seconds, std::function<void()> function);
  void cancelCalls();

 private:
  friend class SceneObject;
  friend class World;
  friend class RoutineScheduler;
  friend class TreeCloner;
  friend class TreeReader;
  friend struct CallbackLine;

  enum Line { kFrame, kLate, kFixedStep, kLineCount };

  void activate();
  void deactivate();
  void joinLines();
  void leaveLines();
  void endWork();  // its last callback, once

  SceneObject* object_ = nullptr;
  const ClassInfo* class_ = nullptr;
  Component* cloneTarget_ = nullptr;  // only while a tree is cloned
  RoutineTask* firstRoutine_ = nullptr;
  std::array<CallbackLine*, kLineCount> lines_{};
  std::array<std::uint32_t, kLineCount> places_{};
  bool enabled_ = true;
  bool created_ = false;
  bool destroyed_ = false;  // has had its destruction callback
  bool active_ = false;
  bool started_ = false;
  bool startQueued_ = false;
  bool hasCalls_ = false;
};

}  // namespace engine
