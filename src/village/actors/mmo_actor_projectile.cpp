/*
 * Fires a shot in two steps: DoFire hides the view and starts a routine that, 0.07 seconds later,
 * shows it, plays the sound and begins the parabola. From then on onFrame watches for the end of
 * the flight and has the object destroyed half a second after it.
 */
#include "village/actors/mmo_actor_projectile.h"

#include "engine/core/clock.h"
#include "engine/scene/description.h"
#include "engine/scene/scene_object.h"
#include "village/actors/mmo_actor_player.h"

namespace client {

void MMOActorProjectile::describe(engine::Description& d) {
  using P = MMOActorProjectile;
  d.field("m_fFireLength", &P::m_fFireLength).field("m_fLength", &P::m_fLength);
  d.field("m_fParavolaRate", &P::m_fParavolaRate).field("m_fSpeed", &P::m_fSpeed);
}

void MMOActorProjectile::DoFire(const engine::Vec3& vTarget, MMOActorPlayer* kPlayer) {
  m_kPlayer = kPlayer;
  if (engine::SceneObject* view = object().child(0)) view->setActive(false);
  run(ProcessFire(vTarget));
}

// The target comes by value, since the routine outlives the call that DoFire's reference belongs
// to.
engine::Routine MMOActorProjectile::ProcessFire(engine::Vec3 vTarget) {
  co_await engine::waitSeconds(0.07f);
  if (engine::SceneObject* view = object().child(0)) view->setActive(true);
  if (m_kPlayer) m_kPlayer->Play3DAudio("watergun", 0, false);
  DoParabola(vTarget, m_fParavolaRate, m_fSpeed);
}

void MMOActorProjectile::onFrame() {
  TransformUpdate(engine::Clock::current().deltaTime());
  if (!m_kParavola) return RenderUnit();
  if (m_bDestroy || !IsParabolaEnd()) return;
  // Keeps the frames of the last half second from ordering the destruction again.
  m_bDestroy = true;
  object().destroyAfter(0.5f);
}

}  // namespace client
