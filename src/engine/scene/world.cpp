/*
 * Owns the trees of scene objects and drives them frame by frame. A frame runs the phases and the
 * components' callbacks in a fixed order, then sweeps away what was doomed, and last tells of
 * quitting or changes the scene. Destruction has two stages: callbacks run and references turn to
 * none first, while the memory waits in the graveyards for a sweep, so that code still on the call
 * stack can return. Callbacks may create, destroy and schedule at nearly any point, which is why
 * most loops here work on an index, a snapshot or a list taken out beforehand.
 */
#include "engine/scene/world.h"

#include <algorithm>
#include <cassert>

#include "engine/core/log.h"
#include "engine/core/tasks.h"
#include "engine/scene/class_info.h"
#include "engine/scene/delayed_call.h"
#include "engine/scene/routine_scheduler.h"
#include "engine/scene/scene_object.h"
#include "engine/scene/templates.h"
#include "engine/scene/tree_cloner.h"
#include "engine/scene/world_callbacks.h"

namespace engine {
namespace {

// Worlds nest: each remembers the one it found here and puts it back, so the newest must be
// destroyed first.
World* g_current = nullptr;

void tellQuit(const World& world) {
  for (Component* component : world.findAll<Component>()) {
    // The list is a snapshot, and an earlier quit callback may have ended a component on it.
    if (component->alive()) component->onQuit();
  }
}

}  // namespace

// Members are built in the order of their declaration, so this world is already current when the
// routines and templates are made. Templates gets it before roots_ and stored_ exist, so its
// constructor must not create objects.
World::World(Clock::Source source)
    : clock_(source),
      previous_(std::exchange(g_current, this)),
      callbacks_(std::make_unique<Callbacks>()),
      routines_(std::make_unique<RoutineScheduler>(clock_)),
      templates_(std::make_unique<Templates>(*this)) {}

World::~World() {
  // Done while the world is still current and its members whole, since destruction callbacks may
  // use both.
  tearDown(true);
  graveyard_.clear();
  componentGraveyard_.clear();
  stored_.clear();
  g_current = previous_;
}

World& World::current() {
  assert(g_current != nullptr);
  return *g_current;
}

World* World::currentOrNone() { return g_current; }

// --- objects ---

SceneObject* World::create(std::string name, SceneObject* parent) {
  auto& siblings = parent ? parent->children_ : roots_;
  siblings.push_back(std::make_unique<SceneObject>(*this, std::move(name)));
  SceneObject* object = siblings.back().get();
  object->parent_ = parent;
  object->refreshActive();
  return object;
}

SceneObject* World::createStored(std::string name) {
  stored_.push_back(std::make_unique<SceneObject>(*this, std::move(name)));
  // Stored trees aren't among the roots, so searches, frame callbacks and scene changes pass them
  // by; they last as long as the world.
  stored_.back()->stored_ = true;
  return stored_.back().get();
}

SceneObject* World::clone(const SceneObject& original, SceneObject* parent) {
  return clone(original, original.localPosition(), original.localRotation(), parent);
}

SceneObject* World::clone(const SceneObject& original, Vec3 position, const Quat& rotation, SceneObject* parent) {
  std::unique_ptr<SceneObject> copy = TreeCloner(*this).clone(original);
  SceneObject* object = copy.get();
  object->parent_ = parent;
  // Parent, pose and place among the siblings are set before refreshActive, so whatever that sets
  // off meets a finished object.
  object->setLocalPose(position, rotation, original.localScale());
  (parent ? parent->children_ : roots_).push_back(std::move(copy));
  object->refreshActive();
  return object;
}

SceneObject* World::findObject(std::string_view name) const {
  SceneObject* found = nullptr;
  for (const auto& root : roots_) {
    const bool stop = root->visitBelow(Include::ActiveOnly, [&](const SceneObject& object) {
      if (object.name() != name) return false;
      found = const_cast<SceneObject*>(&object);
      return true;
    });
    if (stop) break;
  }
  return found;
}

// The mark goes to the topmost object, whichever child was passed, because tearDown looks at roots
// only.
void World::keepAcrossScenes(SceneObject& root) { root.root().persistent_ = true; }

// --- the frame ---

void World::addPhase(Phase phase, std::function<void()> work) {
  phases_[static_cast<int>(phase)].push_back(std::move(work));
}

void World::runPhase(Phase phase) {
  // The size is asked anew on each turn, so work added meanwhile still runs in this pass.
  auto& list = phases_[static_cast<int>(phase)];
  // Work may add more work to the same phase, which moves the list: what runs is taken out of it.
  for (std::size_t i = 0; i < list.size(); ++i) {
    std::function<void()> work = std::move(list[i]);
    work();
    list[i] = std::move(work);
  }
}

void World::step(float realSeconds) { runFrame(clock_.beginFrame(realSeconds)); }

void World::step(float realSeconds, int fixedSteps) {
  // The clock must move on all the same; the number of steps it finds due is dropped for the
  // caller's.
  clock_.beginFrame(realSeconds);
  runFrame(fixedSteps);
}

void World::runFrame(int fixedSteps) {
  if (quitting_) return;
  callbacks_->inFrame = true;
  runPhase(Phase::Input);
  Tasks::current().deliver();
  runPhase(Phase::Deliveries);
  // Components made since the last frame start before the fixed steps; the second call does the
  // same for those made during the steps, ahead of onFrame.
  runStarts();
  runFixedSteps(fixedSteps);
  runStarts();
  callbacks_->frame.run<&Component::onFrame>(Component::kFrame);
  routines_->advanceFrame();
  runDelayedCalls();
  runPhase(Phase::Animation);
  for (auto& [order, line] : callbacks_->late) line.run<&Component::onLate>(Component::kLate);
  runPhase(Phase::AfterLate);
  runPhase(Phase::Draw);
  routines_->advanceEndOfFrame();
  sweep();
  callbacks_->inFrame = false;
  // A quit asked for within the frame is told here, once: later frames return at the top. A
  // waiting scene is no longer opened.
  if (quitting_) return tellQuit(*this);
  if (sceneChangePending() && (!sceneReady_ || sceneReady_(pendingScene_))) changeScene();
}

void World::runFixedSteps(int count) {
  for (int i = 0; i < count; ++i) {
    callbacks_->fixedStep.run<&Component::onFixedStep>(Component::kFixedStep);
    runPhase(Phase::FixedStep);
  }
}

void World::runStarts() {
  // A start callback may make new components: they start in the next round.
  std::vector<Ref<Component>>& queue = callbacks_->starts;
  while (!queue.empty()) {
    std::vector<Ref<Component>> round = std::move(queue);
    // A moved-from vector has no promised content, so it is emptied explicitly.
    queue.clear();
    std::erase(round, nullptr);  // destroyed ones can't be compared below
    // Stable, so components of equal start order start in the order they were queued.
    std::stable_sort(round.begin(), round.end(), [](const Ref<Component>& a, const Ref<Component>& b) {
      return a->class_->startOrder < b->class_->startOrder;
    });
    for (const Ref<Component>& component : round) {
      // An earlier start in this round may have destroyed this one.
      if (!component) continue;
      // Cleared before the checks, so that a component inactive now can be queued again later.
      component->startQueued_ = false;
      if (component->started_ || !component->active_) continue;
      component->started_ = true;
      component->joinLines();
      component->onStart();
    }
  }
}

void World::runDelayedCalls() {
  const double now = clock_.preciseTime();
  // Calls added by the functions below lie beyond this count and wait for the next frame, even
  // when already due.
  const std::size_t count = calls_.size();
  for (std::size_t i = 0; i < count; ++i) {
    if (!calls_[i].owner || now < calls_[i].due) continue;
    // An empty owner marks the call as done for the clean-up below. The function is moved out
    // before it runs, since new calls may move the list.
    calls_[i].owner.reset();
    const std::function<void()> function = std::move(calls_[i].function);
    function();
  }
  std::erase_if(calls_, [](const DelayedCall& call) { return !call.owner; });
}

void World::pause(bool paused) {
  for (Component* component : findAll<Component>()) {
    if (component->alive()) component->onPause(paused);
  }
}

// The quit callbacks end the managers. Within a frame they wait for its end, since the rest of it may still ask them.
void World::quit() {
  // The exchange makes a second quit do nothing.
  if (!std::exchange(quitting_, true) && !callbacks_->inFrame) tellQuit(*this);
}

bool World::sendMessage(std::string_view objectName, std::string_view operation, const std::string& text) {
  SceneObject* object = findObject(objectName);
  return object && object->call(operation, text);
}

// --- destruction ---

void World::destroyLater(SceneObject& object, float seconds) {
  doomedLater_.push_back({&object, clock_.preciseTime() + seconds});
}

void World::destroyComponent(Component& component) {
  component.deactivate();
  component.endWork();
  component.endLife();
  auto& components = component.object_->components_;
  // Looked up only now, because the callbacks above may have changed the list.
  const auto place =
      std::find_if(components.begin(), components.end(), [&](const auto& other) { return other.get() == &component; });
  componentGraveyard_.push_back(std::move(*place));
  components.erase(place);
}

void World::destroyTree(SceneObject& object) {
  if (!object.alive()) return;
  static std::vector<const SceneObject*> dyingTrees;
  // With Window/Close dying, a request for Window is put off, as the dying tree lies below it.
  const auto holds = [&object](const SceneObject* tree) { return tree->isBelow(object); };
  // Asked for by a destruction callback of its own tree: it goes once they are done.
  if (std::any_of(dyingTrees.begin(), dyingTrees.end(), holds)) return object.destroy();
  dyingTrees.push_back(&object);
  // Inside the guarded stretch, so that callbacks of the deactivation are covered too.
  object.setActive(false);
  // Destruction callbacks may add and destroy others below: those that are here now are told.
  std::vector<Ref<Component>> dying;
  for (Component* component : object.allBelow<Component>(Include::Inactive)) dying.emplace_back(component);
  for (const Ref<Component>& component : dying) {
    if (component) component->endWork();
  }
  dyingTrees.pop_back();
  // References read as none only now: destruction callbacks may still look at each other.
  object.visitBelow(Include::Inactive, [](const SceneObject& dead) {
    for (const auto& component : dead.components_) component->endLife();
    const_cast<SceneObject&>(dead).endLife();
    return false;
  });
  // Detaching takes the tree from its parent or the roots, which tearDown relies on to come to an
  // end.
  graveyard_.push_back(object.detach());
}

void World::sweep() {
  const double now = clock_.preciseTime();
  for (const Doom& doom : doomedLater_) {
    if (doom.object && now >= doom.due) doom.object->destroy();
  }
  std::erase_if(doomedLater_, [now](const Doom& doom) { return !doom.object || now >= doom.due; });

  // Destruction callbacks may ask for more to be destroyed: these are handled in the same loop.
  for (std::size_t i = 0; i < doomedComponents_.size(); ++i) {
    // A reference that reads none was destroyed in the meantime, so an entry listed twice is
    // handled once.
    if (Component* component = doomedComponents_[i].get()) destroyComponent(*component);
  }
  doomedComponents_.clear();
  for (std::size_t i = 0; i < doomed_.size(); ++i) {
    if (SceneObject* object = doomed_[i].get()) destroyTree(*object);
  }
  doomed_.clear();
  componentGraveyard_.clear();
  graveyard_.clear();
}

// --- scenes ---

void World::loadScene(std::string name) { pendingScene_ = std::move(name); }

void World::tearDown(bool persistentToo) {
  const auto leaves = [persistentToo](const auto& root) { return persistentToo || !root->persistent_; };
  // Destruction callbacks may create objects; those belong to the old scene, too.
  for (auto next = roots_.begin(); next != roots_.end();) {
    // Searched from the start each time: destroyTree changes roots_, which makes the old iterator
    // useless.
    next = std::find_if(roots_.begin(), roots_.end(), leaves);
    if (next != roots_.end()) {
      destroyTree(**next);
      next = roots_.begin();
    }
  }
}

void World::changeScene() {
  // Emptied at once, so that a name found here after the teardown is a new request. One made while
  // the new scene is built waits for the end of a later frame.
  std::string name = std::exchange(pendingScene_, {});
  sceneClosing.run();
  tearDown(false);
  sweep();
  if (sceneChangePending()) name = std::exchange(pendingScene_, {});  // a callback asked for another
  activeScene_ = name;
  templates_->startScene();
  // A failure is only logged: activeScene_ keeps the name, and sceneOpened still runs.
  if (!sceneBuilder_ || !sceneBuilder_(*this, name)) logWarning("Scene \"" + name + "\" can't be opened");
  sceneOpened.run();
}

}  // namespace engine
