/*
 * Takes the track's speed off the z velocity of particles that live in world space. onCreate
 * gathers their systems with the original limits, and onFrame writes new limits when the speed has
 * changed.
 */
#include "games/shooting/actor/fx_follow_chunk.h"

#include "engine/render/particle_system.h"
#include "engine/scene/description.h"
#include "games/shooting/actor/shooting_field.h"
#include "games/shooting/track/track_motion.h"

namespace client {

void FXFollowChunk::describe(engine::Description& d) { d.field("m_bRecusive", &FXFollowChunk::m_bRecusive); }

// Particles that belong to their object go with that.
void FXFollowChunk::onCreate() {
  for (auto* particles : object().allBelow<engine::ParticleSystem>(engine::Include::Inactive)) {
    const engine::ParticleSettings& settings = particles->settings();
    const bool own = &particles->object() == &object();
    if (settings.space != engine::ParticleSpace::World || (!own && !m_bRecusive)) continue;
    m_listParticle.push_back({particles, settings.velocity.z.constantMin, settings.velocity.z.constantMax});
  }
}

void FXFollowChunk::onStart() {
  if (ShootingField::current().GetStageID() == 0) object().setActive(false);
}

void FXFollowChunk::onFrame() {
  const IFloat speed = TrackMotion::Now().m_fSpeed;
  if (speed == m_fLastChunkSpeed) return;
  m_fLastChunkSpeed = speed;
  for (const Entry& entry : m_listParticle) {
    if (!entry.kParticles) continue;
    engine::ParticleMotion& velocity = entry.kParticles->settings().velocity;
    velocity.on = true;
    // Worked out from the stored limits, not the current ones, so changes of speed don't add up.
    // Limits of 1 and 2 become -4 and -3 at speed 5, then -2 and -1 at speed 3.
    velocity.z.constantMin = entry.fMin - speed.AsFloat();
    velocity.z.constantMax = entry.fMax - speed.AsFloat();
  }
}

}  // namespace client
