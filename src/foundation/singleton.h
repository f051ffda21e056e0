#pragma once

#include <algorithm>
#include <memory>
#include <utility>
#include <vector>

#include "engine/core/log.h"
#include "engine/scene/class_info.h"
#include "engine/scene/component.h"
#include "engine/scene/scene_object.h"
#include "engine/scene/world.h"

// The one shared instance of a manager, in four kinds:
//
//   Singleton                   a plain object, made at its first use
//   SingletonMono               a component that a scene brings along; outside that scene there is none
//   SingletonMonoDontDestroy    a component made when missing, kept over scene loads
//   SingletonMonoCreateWhenNot  a component made when missing, gone with its scene
//
// A manager with start-up work of its own overrides onCreate and begins it with `if (!Init()) return;`.
// One that overrides onQuit or onDestroy calls the base's.
namespace client {

template <class T>
class Singleton {
 public:
  virtual ~Singleton() = default;

  static T& Instance() {
    if (!ms_instance) ms_instance = std::make_unique<T>();
    return *ms_instance;
  }
  static void SetInstance(std::unique_ptr<T> instance) { ms_instance = std::move(instance); }

  // Puts a new object in place of the shared one.
  virtual void Clear() {
    // The old one stays until the next time, because its own Clear may still be running.
    ms_cleared = std::move(ms_instance);
    ms_instance = std::make_unique<T>();
  }

 private:
  static inline std::unique_ptr<T> ms_instance;
  static inline std::unique_ptr<T> ms_cleared;
};

namespace detail {

template <class T>
class SingletonComponent : public engine::Component {
 public:
  void onQuit() override { ms_appIsClosing = true; }
  void onDestroy() override {
    if (IsInstance()) ms_instance.reset();
  }

 protected:
  SingletonComponent() { ms_all.push_back(this); }
  ~SingletonComponent() override { std::erase(ms_all, this); }

  // False where this component is a duplicate; its object is then about to go.
  bool Init() {
    if (ms_instance && !IsInstance()) {
      object().destroy();
      return false;
    }
    if (!ms_instance) {
      const std::vector<T*> found = FindActive();
      if (!found.empty()) ms_instance = found.front();
    }
    return true;
  }

  static T* Find() {
    if (!ms_instance) {
      const std::vector<T*> found = FindActive();
      if (found.size() > 1) {
        engine::logError("There is more than one " + engine::classOf<T>().name + " in the scene.");
      }
      if (!found.empty()) ms_instance = found.front();
    }
    return ms_instance.get();
  }

  static T* FindOrCreate() {
    if (T* found = Find()) return found;
    engine::World& world = engine::World::current();
    const std::string& name = engine::classOf<T>().name;
    engine::SceneObject* holder = world.findObject(name);
    return (holder ? holder : world.create(name))->template add<T>();
  }

  // A later world, as tests make them, starts afresh.
  static bool IsClosing() {
    const engine::World* world = engine::World::currentOrNone();
    return world == nullptr || (ms_appIsClosing && world->quitting());
  }

 private:
  bool IsInstance() const { return ms_instance == static_cast<const T*>(this); }

  // Managers are asked for all the time, also where there is none. So their own short list is searched first, not the
  // scene.
  static std::vector<T*> FindActive() {
    const engine::World& world = engine::World::current();
    const bool any = std::any_of(ms_all.begin(), ms_all.end(), [&world](const SingletonComponent* component) {
      return component->alive() && component->object().active() && &component->world() == &world;
    });
    return any ? world.findAll<T>() : std::vector<T*>();
  }

  static inline engine::Ref<T> ms_instance;
  static inline std::vector<SingletonComponent*> ms_all;
  static inline bool ms_appIsClosing = false;
};

}  // namespace detail

template <class T>
class SingletonMono : public detail::SingletonComponent<T> {
 public:
  static T* Instance() { return SingletonMono::IsClosing() ? nullptr : SingletonMono::Find(); }
  // Shows or hides its object where there is one.
  static void SetActive(bool bActive) {
    if (T* self = Instance()) self->object().setActive(bActive);
  }

  void onCreate() override { Init(); }
  void onDestroy() override {
    detail::SingletonComponent<T>::onDestroy();
    Terminate();
  }
  virtual void Terminate() {}

 protected:
  using detail::SingletonComponent<T>::Init;
};

template <class T>
class SingletonMonoCreateWhenNot : public detail::SingletonComponent<T> {
 public:
  static T* Instance() {
    return SingletonMonoCreateWhenNot::IsClosing() ? nullptr : SingletonMonoCreateWhenNot::FindOrCreate();
  }

  void onCreate() override { Init(); }

 protected:
  using detail::SingletonComponent<T>::Init;
};

template <class T>
class SingletonMonoDontDestroy : public SingletonMonoCreateWhenNot<T> {
 public:
  void onCreate() override { Init(); }

 protected:
  bool Init() {
    this->world().keepAcrossScenes(this->object());
    return SingletonMonoCreateWhenNot<T>::Init();
  }
};

}  // namespace client
