#pragma once

#include "engine/render/particle_system.h"

namespace client {

// Takes its object away when its particles have died out.
class AutoDestructShuriken : public engine::Component {
 public:
  static void describe(engine::Description& d);
  void onEnable() override;
  void onDisable() override { stopAllRoutines(); }

 private:
  engine::Routine CheckIfAlive();

  bool OnlyDeactivate = false;  // as pooled effects want it
  engine::Ref<engine::ParticleSystem> m_ps;
};

}  // namespace client
