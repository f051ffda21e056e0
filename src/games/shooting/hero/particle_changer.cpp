/*
 * Notes the start sizes of an object's particle systems once, in onCreate, and later writes those
 * sizes times a scale into their settings. Restoring is the same write with a scale of one. Before
 * onCreate the list is empty, and scaling changes nothing.
 */
#include "games/shooting/hero/particle_changer.h"

#include "engine/render/particle_system.h"
#include "engine/scene/description.h"
#include "engine/scene/scene_object.h"

namespace client {

void ParticleChanger::describe(engine::Description& d) {
  d.field("IncludeChild", &ParticleChanger::IncludeChild).field("IgnoreFirst", &ParticleChanger::IgnoreFirst);
}

void ParticleChanger::onCreate() {
  const auto take = [this](engine::ParticleSystem& kParticles) {
    const engine::ParticleSettings& settings = kParticles.settings();
    m_listParticle.push_back(
        {&kParticles, {settings.startSize.size(), settings.startSizeY.size(), settings.startSizeZ.size()}});
  };
  auto* own = object().get<engine::ParticleSystem>();
  if (own && !IgnoreFirst) take(*own);
  if (!IncludeChild) return;
  for (auto* particles : object().allBelow<engine::ParticleSystem>()) {
    if (particles != own || IgnoreFirst) take(*particles);
  }
}

void ParticleChanger::ChangeStart3DXYZSizeScale(const engine::Vec3& vScale) {
  for (const Entry& entry : m_listParticle) {
    if (!entry.kParticles || !entry.kParticles->settings().sizePerAxis) continue;
    engine::ParticleSettings& settings = entry.kParticles->settings();
    // The stored size is the base, not the current one, so calls don't add up: size 2 scaled by 3
    // gives 6, and by 1.5 after that gives 3.
    settings.startSize.setSize(entry.vSize.x * vScale.x);
    settings.startSizeY.setSize(entry.vSize.y * vScale.y);
    settings.startSizeZ.setSize(entry.vSize.z * vScale.z);
  }
}

}  // namespace client
