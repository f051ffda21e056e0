#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/math.h"
#include "engine/core/ref.h"
#include "engine/scene/argument.h"
#include "engine/scene/component.h"
#include "engine/scene/include.h"

namespace engine {

class World;

// Stands in class_info.h. Who only adds a component doesn't need it: the class's library has registered it.
template <class T>
const ClassInfo& classOf();

enum class Keep { World, Local };  // which pose stays when the parent changes

// Hears when an object moves: once, and again only after its matrix has been read.
class PoseWatcher {
 public:
  virtual void poseChanged() = 0;

 protected:
  ~PoseWatcher() = default;

 private:
  friend class SceneObject;
  PoseWatcher* next_ = nullptr;
};

// A named thing in the scene: a place in space, children and components.
class SceneObject final : public Tracked {
 public:
  SceneObject(World& world, std::string name);
  ~SceneObject() override;

  World& world() const { return *world_; }
  const std::string& name() const { return name_; }
  void setName(std::string name) { name_ = std::move(name); }
  int layer() const { return layer_; }
  void setLayer(int layer) { layer_ = layer; }
  void setLayerBelow(int layer);  // of the whole subtree

  // Tree. New children come last.
  SceneObject* parent() const { return parent_; }
  int childCount() const { return static_cast<int>(children_.size()); }
  SceneObject* child(int index) const;  // none outside the range
  const std::vector<std::unique_ptr<SceneObject>>& children() const { return children_; }
  void setParent(SceneObject* parent, Keep keep = Keep::World);
  int siblingIndex() const;
  void setSiblingIndex(int index);
  bool isBelow(const SceneObject& ancestor) const;  // an object is below itself
  SceneObject& root();

  // "A/B/C": exact names, one level a segment, inactive objects too.
  SceneObject* find(std::string_view path) const;
  template <class T>
  T* find(std::string_view path) const;
  std::string path() const;  // from the root, for log lines

  // Activity
  bool activeSelf() const { return activeSelf_; }
  bool active() const { return active_; }  // it and all its ancestors
  void setActive(bool active);

  // Components. add() runs the creation callback before it returns, if the object is active.
  template <class T>
  T* add();
  Component* add(const ClassInfo& info);
  template <class T>
  T* get() const;  // the first of this class, a subclass, or behind this interface
  Component* get(const ClassInfo& info) const;
  template <class T>
  T* getOrAdd();
  template <class T>
  T* getAbove() const;  // on this object or its nearest ancestor
  template <class T>
  T* getBelow(Include include = Include::ActiveOnly) const;  // this object first, then depth first
  template <class T>
  std::vector<T*> allBelow(Include include = Include::ActiveOnly) const;
  const std::vector<std::unique_ptr<Component>>& components() const { return components_; }

  // Calls the operation of that name on the first component that has it; false where none has.
  bool call(std::string_view operation, const Argument& argument = {});

  // Destruction: at the end of the frame, after so many seconds of game time, or before the next statement.
  void destroy();
  bool leaving() const;  // it or an ancestor goes at the end of the frame
  void destroyAfter(float seconds);
  void destroyNow();

  // Pose
  Vec3 localPosition() const { return localPosition_; }
  Quat localRotation() const { return localRotation_; }
  Vec3 localScale() const { return localScale_; }
  Vec3 localEuler() const { return toEuler(localRotation_); }
  void setLocalPosition(Vec3 position);
  void setLocalRotation(const Quat& rotation);
  void setLocalEuler(Vec3 degrees) { setLocalRotation(fromEuler(degrees)); }
  void setLocalScale(Vec3 scale);
  void setLocalPose(Vec3 position, const Quat& rotation, Vec3 scale);

  const Mat4& matrix() const;  // local to world
  Vec3 position() const { return Vec3(matrix()[3]); }
  Quat rotation() const;
  Vec3 euler() const { return toEuler(rotation()); }
  Vec3 worldScale() const;
  void setPosition(Vec3 position);
  void setRotation(const Quat& rotation);
  void setPose(Vec3 position, const Quat& rotation);
  Vec3 forward() const { return rotation() * kForward; }
  Vec3 right() const { return rotation() * kRight; }
  Vec3 up() const { return rotation() * kUp; }
  Vec3 toWorld(Vec3 localPoint) const { return transformPoint(matrix(), localPoint); }
  Vec3 toLocal(Vec3 worldPoint) const;
  Vec3 directionToWorld(Vec3 direction) const { return rotation() * direction; }
  void lookAt(Vec3 target, Vec3 up = kUp);
  // Changes whenever the world pose does; cheap to compare.
  std::uint32_t poseVersion() const;
  void watchPose(PoseWatcher& watcher);
  void unwatchPose(PoseWatcher& watcher);

 private:
  friend class Component;
  friend class World;
  friend class TreeCloner;
  friend class TreeReader;

  template <class Visit>
  bool visitBelow(Include include, Visit&& visit) const;
  std::vector<std::unique_ptr<SceneObject>>& siblings() const;
  std::unique_ptr<SceneObject> detach();
  Component* attachComponent(const ClassInfo& info);  // without callbacks
  // First the whole subtree's flags, then its callbacks: these find everything that is active.
  void refreshActive();
  bool updateActive();
  void runActivity(bool now);
  void markMoved() const;

  // The fields that moving and drawing read stand together.
  mutable Mat4 matrix_{1.0f};
  Vec3 localPosition_{0};
  Quat localRotation_ = kNoRotation;
  Vec3 localScale_{1};
  mutable bool moved_ = true;  // the matrix is out of date, here and below
  bool activeSelf_ = true;
  bool active_ = false;
  bool stored_ = false;  // a template's root: nothing below it ever becomes active
  bool persistent_ = false;
  bool destroying_ = false;
  enum class Telling : std::uint8_t { Done, Due, Now };
  Telling telling_ = Telling::Done;  // whether its components know of its activity
  std::uint8_t layer_ = 0;
  mutable std::uint32_t poseVersion_ = 0;
  PoseWatcher* watchers_ = nullptr;
  SceneObject* parent_ = nullptr;
  std::vector<std::unique_ptr<SceneObject>> children_;
  std::vector<std::unique_ptr<Component>> components_;
  World* world_;
  SceneObject* cloneTarget_ = nullptr;  // only while a tree is cloned
  std::string name_;
};

template <class T>
T* SceneObject::get() const {
  for (const auto& component : components_) {
    if (T* found = dynamic_cast<T*>(component.get())) return found;
  }
  return nullptr;
}

template <class T>
T* SceneObject::find(std::string_view path) const {
  const SceneObject* object = find(path);
  return object ? object->get<T>() : nullptr;
}

template <class T>
T* SceneObject::add() {
  return static_cast<T*>(add(classOf<T>()));
}

template <class T>
T* SceneObject::getOrAdd() {
  T* present = get<T>();
  return present ? present : add<T>();
}

template <class T>
T* SceneObject::getAbove() const {
  for (const SceneObject* object = this; object; object = object->parent_) {
    if (T* found = object->get<T>()) return found;
  }
  return nullptr;
}

// visit(object) answers true to stop.
template <class Visit>
bool SceneObject::visitBelow(Include include, Visit&& visit) const {
  if (include == Include::ActiveOnly && !active_) return false;
  if (visit(*this)) return true;
  for (const auto& child : children_) {
    if (child->visitBelow(include, visit)) return true;
  }
  return false;
}

template <class T>
T* SceneObject::getBelow(Include include) const {
  T* found = nullptr;
  visitBelow(include, [&found](const SceneObject& object) { return (found = object.get<T>()) != nullptr; });
  return found;
}

template <class T>
std::vector<T*> SceneObject::allBelow(Include include) const {
  std::vector<T*> found;
  visitBelow(include, [&found](const SceneObject& object) {
    for (const auto& component : object.components_) {
      if (T* match = dynamic_cast<T*>(component.get())) found.push_back(match);
    }
    return false;
  });
  return found;
}

namespace detail {

template <class T>
T* componentOn(const SceneObject& object) {
  return object.get<T>();
}

}  // namespace detail
}  // namespace engine
