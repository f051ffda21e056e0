/*
 * Keeps the tree of scene objects with their components, activity and poses. A parent owns its
 * children, and an object without a parent is owned by one of two lists of the world, so moves go
 * through siblings() and detach(). Activity changes in two passes: updateActive() settles the
 * flags of a whole branch, then runActivity() makes the callbacks, which may change the tree
 * again. World matrices are worked out on demand: setters mark the branch with markMoved(), and
 * matrix() computes what is marked.
 */
#include "engine/scene/scene_object.h"

#include <algorithm>
#include <cmath>
#include <glm/matrix.hpp>

#include "engine/scene/binding.h"
#include "engine/scene/class_info.h"
#include "engine/scene/world.h"

namespace engine {

SceneObject::SceneObject(World& world, std::string name) : world_(&world), name_(std::move(name)) {}
SceneObject::~SceneObject() = default;

void SceneObject::setLayerBelow(int layer) {
  setLayer(layer);
  for (const auto& child : children_) child->setLayerBelow(layer);
}

SceneObject* SceneObject::child(int index) const {
  return index >= 0 && index < childCount() ? children_[static_cast<std::size_t>(index)].get() : nullptr;
}

SceneObject& SceneObject::root() {
  SceneObject* object = this;
  while (object->parent_) object = object->parent_;
  return *object;
}

bool SceneObject::isBelow(const SceneObject& ancestor) const {
  for (const SceneObject* object = this; object; object = object->parent_) {
    if (object == &ancestor) return true;
  }
  return false;
}

// Takes one name from the path in each turn, and the first child with that name wins, active or
// not. An empty path gives the object itself, and a name that isn't found gives null.
SceneObject* SceneObject::find(std::string_view path) const {
  const SceneObject* object = this;
  while (!path.empty()) {
    const std::size_t slash = path.find('/');
    const std::string_view name = path.substr(0, slash);
    path = slash == std::string_view::npos ? std::string_view() : path.substr(slash + 1);
    const auto& children = object->children_;
    const auto found =
        std::find_if(children.begin(), children.end(), [name](const auto& child) { return child->name_ == name; });
    if (found == children.end()) return nullptr;
    object = found->get();
  }
  return const_cast<SceneObject*>(object);
}

std::string SceneObject::path() const { return parent_ ? parent_->path() + "/" + name_ : name_; }

// --- tree ---

std::vector<std::unique_ptr<SceneObject>>& SceneObject::siblings() const {
  if (parent_) return parent_->children_;
  return stored_ ? world_->stored_ : world_->roots_;
}

int SceneObject::siblingIndex() const {
  const auto& all = siblings();
  for (std::size_t i = 0; i < all.size(); ++i) {
    if (all[i].get() == this) return static_cast<int>(i);
  }
  return -1;
}

// The index is clamped to the list, and the objects between the two places shift by one. With A B
// C D, moving B to 3 gives A C D B, and moving D to 1 gives A D B C.
void SceneObject::setSiblingIndex(int index) {
  auto& all = siblings();
  const int from = siblingIndex();
  const int to = std::clamp(index, 0, static_cast<int>(all.size()) - 1);
  if (from < 0 || from == to) return;
  const auto first = all.begin() + std::min(from, to);
  const auto last = all.begin() + std::max(from, to) + 1;
  std::rotate(first, from < to ? first + 1 : last - 1, last);
}

// The caller gets the ownership and must store it, or the object dies. The parent is cleared last,
// as it decides which list the object is taken from.
std::unique_ptr<SceneObject> SceneObject::detach() {
  auto& all = siblings();
  const auto place = all.begin() + siblingIndex();
  std::unique_ptr<SceneObject> self = std::move(*place);
  all.erase(place);
  parent_ = nullptr;
  return self;
}

void SceneObject::setParent(SceneObject* parent, Keep keep) {
  if (parent == parent_) return;
  if (parent && parent->isBelow(*this)) return;  // would cut the branch off the tree
  // The world pose depends on the ancestors, so it has to be read before the object leaves them.
  const Vec3 position = this->position();
  const Quat rotation = this->rotation();
  const Vec3 scale = worldScale();

  std::unique_ptr<SceneObject> self = detach();
  // Not before detach(), which needs the old value to pick the right list of the world.
  stored_ = false;
  parent_ = parent;
  (parent ? parent->children_ : world_->roots_).push_back(std::move(self));
  // The cached matrix still contains the old parent, even if no local value changes.
  markMoved();
  if (keep == Keep::World) {
    const Vec3 parentScale = parent ? parent->worldScale() : Vec3(1);
    // A world scale of 6 under a parent scaled by 2 becomes a local 3. On an axis where the
    // parent's scale is 0 nothing can be divided, and the world scale is taken as it is.
    setLocalScale({parentScale.x != 0 ? scale.x / parentScale.x : scale.x,
                   parentScale.y != 0 ? scale.y / parentScale.y : scale.y,
                   parentScale.z != 0 ? scale.z / parentScale.z : scale.z});
    setPose(position, rotation);
  }
  // Another object's creation callback may have moved this one here before its own was called. Its old parent won't
  // call it any more, so that is done now.
  const bool missed = telling_ == Telling::Due && (parent == nullptr || parent->telling_ == Telling::Done);
  if (updateActive() || missed) runActivity(active_);
}

// --- activity ---

void SceneObject::setActive(bool active) {
  if (activeSelf_ == active) return;
  activeSelf_ = active;
  refreshActive();
}

void SceneObject::refreshActive() {
  if (updateActive()) runActivity(active_);
}

// Reads the parent's flag, so a parent must be settled before its children. Where nothing changes,
// the branch below is skipped, since it depends on this object only through active_. Due marks
// callbacks that are still to come, which setParent() checks.
bool SceneObject::updateActive() {
  const bool now = activeSelf_ && !stored_ && alive() && (parent_ ? parent_->active_ : true);
  if (now == active_) return false;
  active_ = now;
  telling_ = Telling::Due;
  for (const auto& child : children_) child->updateActive();
  return true;
}

// Both loops end as soon as active_ differs from now: a callback has then switched the object
// back, and that change makes its own pass. For the same reason a child that is switched off
// itself gets no activation when its parent is switched on.
void SceneObject::runActivity(bool now) {
  telling_ = Telling::Now;
  // Callbacks may add components or children and switch this object: everything is looked at afresh.
  for (std::size_t i = 0; i < components_.size() && active_ == now; ++i) {
    Component& component = *components_[i];
    if (now) {
      component.activate();
    } else {
      component.deactivate();
      // After deactivate(), so that routines which that callback starts are stopped too.
      component.stopAllRoutines();
    }
  }
  for (std::size_t i = 0; i < children_.size() && active_ == now;) {
    const SceneObject* child = children_[i].get();
    children_[i]->runActivity(now);
    // If its callbacks moved this child or others away, those behind it have moved up: begin again. Nobody is told
    // twice.
    i = i < children_.size() && children_[i].get() == child ? i + 1 : 0;
  }
  telling_ = Telling::Done;
}

// --- components ---

Component* SceneObject::add(const ClassInfo& info) {
  Component* component = attachComponent(info);
  if (component == nullptr) return nullptr;
  // References to children are bound before activation, so the component's callbacks can already
  // use them.
  bindChildren(*component);
  if (active_) component->activate();
  return component;
}

// Neither binds children nor activates the component; that is left to the caller, as add() does
// it. A class without a make function gives null.
Component* SceneObject::attachComponent(const ClassInfo& info) {
  if (info.make == nullptr) return nullptr;
  components_.push_back(info.make());
  Component* component = components_.back().get();
  component->object_ = this;
  component->class_ = &info;
  return component;
}

// Compares the exact class, so a component of a derived class isn't found through its base.
Component* SceneObject::get(const ClassInfo& info) const {
  for (const auto& component : components_) {
    if (component->class_ == &info) return component.get();
  }
  return nullptr;
}

bool SceneObject::call(std::string_view operation, const Argument& argument) {
  for (const auto& component : components_) {
    if (const Operation* found = component->class_->description->findOperation(operation)) {
      found->call(*component, argument);
      // Only the first component with the operation is called. Returning at once also matters
      // because the call may have changed components_, which the loop couldn't survive.
      return true;
    }
  }
  return false;
}

// --- destruction ---

void SceneObject::destroy() {
  if (destroying_) return;
  destroying_ = true;
  world_->doomed_.emplace_back(this);
}

bool SceneObject::leaving() const { return destroying_ || (parent_ != nullptr && parent_->leaving()); }

void SceneObject::destroyAfter(float seconds) { world_->destroyLater(*this, seconds); }

void SceneObject::destroyNow() { world_->destroyTree(*this); }

// --- pose ---

void SceneObject::markMoved() const {
  // Rests on the rule that below a marked object everything is marked as well. matrix() keeps it
  // by bringing the parent up to date along with the child. Watchers therefore hear of the first
  // change only, until the matrix is asked for again.
  if (moved_) return;
  moved_ = true;
  for (PoseWatcher* watcher = watchers_; watcher; watcher = watcher->next_) watcher->poseChanged();
  for (const auto& child : children_) child->markMoved();
}

const Mat4& SceneObject::matrix() const {
  if (moved_) {
    moved_ = false;
    // Counts computations, not changes: three setters followed by one read raise it by 1.
    ++poseVersion_;
    matrix_ = composeMatrix(localPosition_, localRotation_, localScale_);
    if (parent_) matrix_ = parent_->matrix() * matrix_;
  }
  return matrix_;
}

std::uint32_t SceneObject::poseVersion() const {
  // Brings the matrix up to date first, or a pending move wouldn't show in the number.
  matrix();
  return poseVersion_;
}

// The list runs through the watchers themselves. Each has a single next_, so it can watch one
// object at a time and must be taken out before it dies.
void SceneObject::watchPose(PoseWatcher& watcher) {
  watcher.next_ = watchers_;
  watchers_ = &watcher;
}

void SceneObject::unwatchPose(PoseWatcher& watcher) {
  PoseWatcher** link = &watchers_;
  while (*link && *link != &watcher) link = &(*link)->next_;
  if (*link) *link = watcher.next_;
}

void SceneObject::setLocalPosition(Vec3 position) {
  localPosition_ = position;
  markMoved();
}

void SceneObject::setLocalRotation(const Quat& rotation) {
  localRotation_ = rotation;
  markMoved();
}

void SceneObject::setLocalScale(Vec3 scale) {
  localScale_ = scale;
  markMoved();
}

void SceneObject::setLocalPose(Vec3 position, const Quat& rotation, Vec3 scale) {
  localPosition_ = position;
  localRotation_ = rotation;
  localScale_ = scale;
  markMoved();
}

Quat SceneObject::rotation() const { return parent_ ? parent_->rotation() * localRotation_ : localRotation_; }

// Multiplies the scales axis by axis and leaves rotations out, so for a turned child of an
// unevenly scaled parent it is only an approximation.
Vec3 SceneObject::worldScale() const { return parent_ ? parent_->worldScale() * localScale_ : localScale_; }

void SceneObject::setPosition(Vec3 position) { setLocalPosition(parent_ ? parent_->toLocal(position) : position); }

void SceneObject::setRotation(const Quat& rotation) {
  // The conjugate is the inverse only for quaternions of length 1, so the rotations must be
  // normalised.
  setLocalRotation(parent_ ? glm::conjugate(parent_->rotation()) * rotation : rotation);
}

void SceneObject::setPose(Vec3 position, const Quat& rotation) {
  setPosition(position);
  setRotation(rotation);
}

// The sum of the coordinates is finite only if each of them is, so one test covers all three.
Vec3 SceneObject::toLocal(Vec3 worldPoint) const {
  const Vec3 local = transformPoint(glm::inverse(matrix()), worldPoint);
  // Scaled to nothing, as windows are while they open, it has no inverse.
  return std::isfinite(local.x + local.y + local.z) ? local : Vec3(0);
}

void SceneObject::lookAt(Vec3 target, Vec3 up) { setRotation(lookRotation(target - position(), up)); }

}  // namespace engine
