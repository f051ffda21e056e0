#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/callbacks.h"
#include "engine/core/clock.h"
#include "engine/core/math.h"
#include "engine/core/ref.h"
#include "engine/scene/include.h"

namespace engine {

class Component;
class RoutineScheduler;
class SceneObject;
class Templates;

// The places in a frame where the other engine libraries do their work, in this order.
enum class Phase {
  Input,       // touches and keys are read and handed to widgets
  Deliveries,  // answers of network, relay, device and workers reach the main thread
  FixedStep,   // after the components' fixed steps: solver and contacts
  Animation,   // after the per-frame callbacks and routines
  AfterLate,   // last thing before drawing
  Draw,
  Count
};

// The running scene: owns all objects and drives them frame by frame. Main thread only.
class World {
 public:
  explicit World(Clock::Source source = Clock::Source::System);
  ~World();
  World(const World&) = delete;
  World& operator=(const World&) = delete;

  static World& current();  // the newest one alive
  static World* currentOrNone();
  Clock& clock() { return clock_; }

  // Objects
  SceneObject* create(std::string name, SceneObject* parent = nullptr);
  // A copy with all children, last below the parent; takes the original's own active flag.
  SceneObject* clone(const SceneObject& original, SceneObject* parent = nullptr);
  SceneObject* clone(const SceneObject& original, Vec3 position, const Quat& rotation, SceneObject* parent = nullptr);
  const std::vector<std::unique_ptr<SceneObject>>& roots() const { return roots_; }
  SceneObject* findObject(std::string_view name) const;  // active ones only, by exact name
  // In scene order; disabled components count. Callers include scene_object.h.
  template <class T, class Object = SceneObject>
  T* findFirst(Include include = Include::ActiveOnly) const;
  template <class T, class Object = SceneObject>
  std::vector<T*> findAll(Include include = Include::ActiveOnly) const;
  void keepAcrossScenes(SceneObject& root);

  // Templates: whole trees that never run and are only cloned.
  Templates& templates() { return *templates_; }
  SceneObject* createStored(std::string name);

  // Scenes. A load is noted and happens at the end of the frame, after all callbacks; the old scene is gone
  // before the first creation callback of the new one.
  using SceneBuilder = std::function<bool(World&, const std::string& name)>;
  void setSceneBuilder(SceneBuilder builder) { sceneBuilder_ = std::move(builder); }
  void loadScene(std::string name);
  // Asked at the end of each frame while a scene waits: it opens once the answer is yes. The old one goes on until
  // then.
  void setSceneGate(std::function<bool(const std::string& name)> ready) { sceneReady_ = std::move(ready); }
  bool sceneChangePending() const { return !pendingScene_.empty(); }
  const std::string& activeScene() const { return activeScene_; }
  CallbackList<> sceneClosing;  // before the old scene is torn down
  CallbackList<> sceneOpened;   // after the creation callbacks of the new one

  // Frames
  void step(float realSeconds);                  // fixed steps as they come due
  void step(float realSeconds, int fixedSteps);  // exactly so many
  void addPhase(Phase phase, std::function<void()> work);
  void pause(bool paused);
  void quit();  // runs the quit callbacks; the main loop ends after the frame
  bool quitting() const { return quitting_; }

  // Text message to an operation of a named object, as the device's native side sends them.
  bool sendMessage(std::string_view objectName, std::string_view operation, const std::string& text);

 private:
  friend class Component;
  friend class SceneObject;
  friend class TreeReader;
  struct Callbacks;
  struct DelayedCall;

  void runFrame(int fixedSteps);
  void runFixedSteps(int count);
  void runStarts();
  void runDelayedCalls();
  void sweep();
  void changeScene();
  void tearDown(bool persistentToo);
  void runPhase(Phase phase);
  void destroyTree(SceneObject& object);
  void destroyComponent(Component& component);
  void destroyLater(SceneObject& object, float seconds);

  Clock clock_;
  World* previous_;
  std::unique_ptr<Callbacks> callbacks_;
  std::unique_ptr<RoutineScheduler> routines_;
  std::unique_ptr<Templates> templates_;
  std::vector<std::unique_ptr<SceneObject>> roots_;
  std::vector<std::unique_ptr<SceneObject>> stored_;
  std::vector<std::unique_ptr<SceneObject>> graveyard_;  // destroyed, but perhaps still on the call stack
  std::vector<std::unique_ptr<Component>> componentGraveyard_;
  struct Doom {
    Ref<SceneObject> object;
    double due;
  };
  std::vector<Ref<SceneObject>> doomed_;
  std::vector<Doom> doomedLater_;
  std::vector<Ref<Component>> doomedComponents_;
  std::vector<DelayedCall> calls_;
  std::vector<std::function<void()>> phases_[static_cast<int>(Phase::Count)];
  SceneBuilder sceneBuilder_;
  std::function<bool(const std::string& name)> sceneReady_;
  std::string activeScene_;
  std::string pendingScene_;
  bool quitting_ = false;
};

template <class T, class Object>
T* World::findFirst(Include include) const {
  for (const std::unique_ptr<Object>& root : roots_) {
    if (T* found = root->template getBelow<T>(include)) return found;
  }
  return nullptr;
}

template <class T, class Object>
std::vector<T*> World::findAll(Include include) const {
  std::vector<T*> found;
  for (const std::unique_ptr<Object>& root : roots_) {
    const std::vector<T*> below = root->template allBelow<T>(include);
    found.insert(found.end(), below.begin(), below.end());
  }
  return found;
}

}  // namespace engine
