/*
 * Checks every half second whether the particles still live, starting anew each time the object is
 * enabled.
 */
#include "foundation/effects/auto_destruct_shuriken.h"

#include "engine/scene/description.h"
#include "engine/scene/scene_object.h"

namespace client {

void AutoDestructShuriken::describe(engine::Description& d) {
  d.field("OnlyDeactivate", &AutoDestructShuriken::OnlyDeactivate);
}

void AutoDestructShuriken::onEnable() {
  if (!m_ps) m_ps = object().getBelow<engine::ParticleSystem>();
  if (m_ps) run(CheckIfAlive());
}

engine::Routine AutoDestructShuriken::CheckIfAlive() {
  // The wait comes first, so even an effect without living particles stays half a second.
  do {
    co_await engine::waitSeconds(0.5f);
  } while (m_ps && m_ps->alive());
  if (OnlyDeactivate) {
    object().setActive(false);
  } else {
    object().destroy();
  }
}

}  // namespace client
