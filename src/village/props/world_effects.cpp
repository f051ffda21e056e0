/*
 * Two effects driven frame by frame. The line follows the active state of another object: onFrame
 * notices a change and switches the line at once or through a delayed routine. The firework
 * component counts time and sets off a random entry of its list with the matching sound.
 */
#include "village/props/world_effects.h"

#include "engine/core/clock.h"
#include "engine/render/line_renderer.h"
#include "engine/scene/description.h"
#include "engine/scene/scene_object.h"
#include "foundation/game_util.h"
#include "foundation/sound/sound_object.h"

namespace client {

// --- line ---

void MMOLineRendererONOFF::describe(engine::Description& d) {
  using L = MMOLineRendererONOFF;
  d.field("IndexObj", &L::IndexObj).field("m_fActiveDelay", &L::m_fActiveDelay);
  d.field("m_fDuration", &L::m_fDuration).field("m_fInactiveDelay", &L::m_fInactiveDelay);
}

void MMOLineRendererONOFF::onCreate() {
  m_kRenderer = object().get<engine::LineRenderer>();
  Show(false);
}

void MMOLineRendererONOFF::Show(bool bOn) {
  if (m_kRenderer) m_kRenderer->setEnabled(bOn);
}

void MMOLineRendererONOFF::onFrame() {
  const bool active = IndexObj && IndexObj->active();
  // Acts on changes alone; otherwise the delay would start anew in each frame.
  if (active == m_bActive) return;
  m_bActive = active;
  // A switch still waiting from the last change must not come after the new one.
  m_processActive.stop();
  const float delay = active ? m_fActiveDelay : m_fInactiveDelay;
  if (delay > 0) {
    m_processActive = run(ProcessSwitch(active, delay));
  } else {
    Show(active);
  }
}

engine::Routine MMOLineRendererONOFF::ProcessSwitch(bool bOn, float fDelay) {
  co_await engine::waitSeconds(fDelay);
  Show(bOn);
  // With a delay of 0.5 and a duration of 2, the line shows from 0.5 to 2.5 seconds after the
  // object came. A duration of 0 leaves it on until the object goes.
  if (!bOn || m_fDuration <= 0) co_return;
  co_await engine::waitSeconds(m_fDuration);
  Show(false);
}

// --- fireworks ---

void MMOFirework::describe(engine::Description& d) {
  d.field("m_fDelay", &MMOFirework::m_fDelay).field("m_objFireworkList", &MMOFirework::m_objFireworkList);
}

void MMOFirework::onCreate() { m_kSoundObj = object().get<SoundObject>(); }

void MMOFirework::onFrame() {
  if (m_objFireworkList.empty()) return;
  m_fTimer += engine::Clock::current().deltaTime();
  if (m_fTimer < m_fDelay) return;
  m_fTimer = 0;
  // The result serves as an index, so the list's size must be an exclusive upper bound.
  const int chosen = GameUtil::GetRandom(0, static_cast<int>(m_objFireworkList.size()));
  if (const auto& firework = m_objFireworkList[static_cast<std::size_t>(chosen)]) firework->setActive(true);
  // The sound has the same index as the firework, so both lists must keep the same order.
  if (m_kSoundObj) m_kSoundObj->Play3D(chosen, false);
}

}  // namespace client
