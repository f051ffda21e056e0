#pragma once

#include <cstdint>
#include <vector>

#include "engine/scene/component.h"

namespace engine {
class Description;
class LineRenderer;
}  // namespace engine

namespace client {

class SoundObject;

// Shows the line on its object after another object has come, and hides it after that has gone.
class MMOLineRendererONOFF : public engine::Component {
 public:
  static void describe(engine::Description& d);
  void onCreate() override;
  void onFrame() override;

 private:
  engine::Routine ProcessSwitch(bool bOn, float fDelay);
  void Show(bool bOn);

  engine::Ref<engine::SceneObject> IndexObj;
  float m_fActiveDelay = 0, m_fInactiveDelay = 0;
  float m_fDuration = 0;  // for which a delayed line shows; 0: as long as the object
  engine::Ref<engine::LineRenderer> m_kRenderer;
  engine::RoutineHandle m_processActive;
  bool m_bActive = false;
};

// Lets off one of its fireworks every few seconds.
class MMOFirework : public engine::Component {
 public:
  static void describe(engine::Description& d);
  void onCreate() override;
  void onFrame() override;

 private:
  float m_fDelay = 0;
  float m_fTimer = 0;
  std::vector<engine::Ref<engine::SceneObject>> m_objFireworkList;
  engine::Ref<SoundObject> m_kSoundObj;  // a clip for each
};

}  // namespace client
