/*
 * Counts once, in Init, how many particles each system sends out, and repeats that with each Emit
 * at a new pose.
 */
#include "foundation/effects/fx_one_shot_emitter.h"

#include <algorithm>

#include "engine/scene/scene_object.h"

namespace client {
namespace {

int EmitCount(const engine::ParticleSettings& settings) {
  if (!settings.emission) return 0;
  if (settings.bursts.empty()) return 1;
  // Only a burst at the very start counts; with all of them later the system emits nothing.
  const auto first = std::ranges::find_if(settings.bursts, [](const auto& burst) { return burst.time <= 0; });
  return first == settings.bursts.end() ? 0 : static_cast<int>(first->count.at(0, 1));
}

}  // namespace

void FXOneShotEmitter::Init() {
  if (m_bInit) return;
  m_bInit = true;
  for (engine::ParticleSystem* system : object().allBelow<engine::ParticleSystem>()) {
    // Without children, as the loop visits the systems below one by one.
    system->stopAndClear(engine::WithChildren::No);
    m_listBurst.push_back({system, EmitCount(system->settings())});
  }
}

void FXOneShotEmitter::Emit(engine::Vec3 vPos, const engine::Quat& rot, float fScale) {
  Init();
  object().setPose(vPos, rot);
  if (fScale > 0) object().setLocalScale(engine::Vec3(fScale));
  for (const Burst& burst : m_listBurst) {
    if (burst.kParticles) burst.kParticles->emit(burst.iEmitCount);
  }
}

}  // namespace client
