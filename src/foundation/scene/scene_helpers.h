#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/core/math.h"
#include "engine/scene/component.h"
#include "engine/scene/scene_event.h"

namespace engine {
class Material;
}

namespace client {

// Moves the texture of its object's model.
class UVOffset : public engine::Component {
 public:
  static void describe(engine::Description& d);
  void SetOffset(engine::Vec2 vOffset) { m_vOffset = vOffset; }
  void SetOffsetX(float fOffset) { m_vOffset.x = fOffset; }
  void SetOffsetY(float fOffset) { m_vOffset.y = fOffset; }
  void onCreate() override;
  void onFrame() override;

 private:
  float m_fOffsetScale = 1;
  engine::Vec2 m_vOffset{0};
  std::shared_ptr<engine::Material> m_kMaterial;
};

// Lets buttons and events lead the animator on its object to a state.
class AnimatorPlayer : public engine::Component {
 public:
  static void describe(engine::Description& d);
  void CrossFadeInFixedTime(std::string strStateName);

 private:
  float fadeDuration = 0.2f;
};

// Tells others when its object is switched on or off.
class ActiveTrigger : public engine::Component {
 public:
  engine::SceneEvent onActive;
  engine::SceneEvent onInactive;

  static void describe(engine::Description& d);
  void onEnable() override { onActive.invoke(*this); }
  void onDisable() override { onInactive.invoke(*this); }
};

// Lets events switch things of the scene on and off together.
class ObjectSwitch : public engine::Component {
 public:
  static void describe(engine::Description& d);
  void Show() { SetActive(true); }
  void Hide() { SetActive(false); }

 private:
  void SetActive(bool bActive);

  std::vector<engine::Ref<engine::SceneObject>> targets;
};

// Switches another object on after a while.
class DelayedActivator : public engine::Component {
 public:
  static void describe(engine::Description& d);
  void SetActiveDelayed(float fDelay);
  void SetActive();

 private:
  engine::Ref<engine::SceneObject> target;
};

// Shows the frame rate on the label beside it.
class GetFrameRate : public engine::Component {
 public:
  void onFrame() override;
};

}  // namespace client
