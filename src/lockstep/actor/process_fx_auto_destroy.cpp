/*
 * Plays an effect together with the clip of its first child, if it has one. OnProcess carries it
 * along with the ground and gives false once the clip or the particles are over. Discard hands the
 * object back to the pool.
 */
#include "lockstep/actor/process_fx_auto_destroy.h"

#include "engine/animation/clip_player.h"
#include "engine/render/particle_system.h"
#include "foundation/object_pooling_manager.h"
#include "lockstep/actor/scrolling_ground.h"

namespace client {

ProcessFXAutoDestroy::ProcessFXAutoDestroy(engine::ParticleSystem& _kFX, const ScrollingGround* _kGround)
    : m_kFX(&_kFX), m_kGround(_kGround) {
  if (const engine::SceneObject* child = _kFX.object().child(0)) m_kAni = child->get<engine::ClipPlayer>();
  if (m_kGround) m_fLandingOffsetY = _kFX.object().position().y - m_kGround->GetPositionY().AsFloat();
}

void ProcessFXAutoDestroy::OnStart() {
  if (m_kAni) m_kAni->play();
  if (m_kFX) m_kFX->play();
}

bool ProcessFXAutoDestroy::OnProcess() {
  if (!m_kFX || (m_kAni && !m_kAni->playing())) return false;
  FollowGround();
  // Particle systems below this one don't make it last longer.
  return m_kFX->alive(engine::WithChildren::No);
}

void ProcessFXAutoDestroy::FollowGround() {
  if (!m_kGround) return;
  engine::Vec3 place = m_kFX->object().position();
  place.y = m_kGround->GetPositionY().AsFloat() + m_fLandingOffsetY;
  // Moves by one frame's way, so it must run once a game frame: a delta of 0.2 takes z from 5 to
  // 4.8.
  place.z -= m_kGround->GetMoveDelta().AsFloat();
  m_kFX->object().setPosition(place);
}

void ProcessFXAutoDestroy::Discard() {
  if (!m_kFX) return;  // destroyed together with its parent
  m_kFX->stop();
  // Without a parent, the pooled object can't be destroyed along with it.
  m_kFX->object().setParent(nullptr);
  ObjectPoolingManager::DeactiveObject(m_kFX->object());
}

}  // namespace client
