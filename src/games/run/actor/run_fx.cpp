/*
 * Plays pooled particle effects, either at a fixed place or attached to an object. Both ways take
 * the particles from their pool, pose them and hand a RunFX to the field as a process; the caller
 * gets a reference by which to stop it. Where the pool gives nothing, the reference is empty.
 */
#include "games/run/actor/run_fx.h"

#include <memory>

#include "engine/render/particle_system.h"
#include "engine/render/trail_renderer.h"
#include "foundation/object_pooling_manager.h"
#include "games/run/actor/run_field.h"
#include "games/run/actor/run_trail_width_updater.h"

namespace client {

RunFX::RunFX(engine::ParticleSystem& kParticles) : ProcessFXAutoDestroy(kParticles), m_kParticles(&kParticles) {}

void RunFX::StopEmission() const {
  if (m_kParticles) m_kParticles->stop();
}

void RunFX::Stop() const {
  if (m_kParticles) m_kParticles->stopAndClear();
}

namespace {

engine::Ref<RunFX> Play(engine::ParticleSystem& kParticles) {
  kParticles.object().setActive(true);
  auto effect = std::make_unique<RunFX>(kParticles);
  // Taken before the move below, which leaves the pointer empty.
  const engine::Ref<RunFX> playing = effect.get();
  RunField::current().AddProcess(std::move(effect));
  return playing;
}

}  // namespace

engine::Ref<RunFX> RunUtil::PlayFX(const std::string& strEffect, engine::Vec3 vPos) {
  auto* particles = ObjectPoolingManager::GetObjectFromQueueIfPooled<engine::ParticleSystem>(strEffect);
  if (particles == nullptr) return nullptr;
  particles->object().setPose(vPos, engine::kNoRotation);
  return Play(*particles);
}

engine::Ref<RunFX> RunUtil::PlayFX_Attach(const std::string& strEffect, engine::SceneObject& kParent) {
  auto* particles = ObjectPoolingManager::GetObjectFromQueueIfPooled<engine::ParticleSystem>(strEffect);
  if (particles == nullptr) return nullptr;
  const engine::SceneObject& model = *ObjectPoolingManager::GetPooledObj(strEffect);
  engine::SceneObject& effect = particles->object();
  effect.setParent(&kParent, engine::Keep::Local);
  // Gives the effect the local pose of its template, now relative to the new parent.
  effect.setLocalPose(model.localPosition(), model.localRotation(), model.localScale());
  const engine::Ref<RunFX> playing = Play(*particles);
  for (const auto* trail : effect.allBelow<engine::TrailRenderer>(engine::Include::Inactive)) {
    // A pooled effect may have its updater from an earlier use, so it is only pointed at the new
    // parent.
    trail->object().getOrAdd<RunTrailWidthUpdater>()->SetScaler(kParent);
  }
  return playing;
}

}  // namespace client
