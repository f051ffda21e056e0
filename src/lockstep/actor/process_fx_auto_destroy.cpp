#include "lockstep/actor/process_fx_auto_destroy.h"

#include "engine/animation/clip_player.h"
#include "engine/render/particle_system.h"
#include "foundation/object_pooling_manager.h"

namespace client {

ProcessFXAutoDestroy::ProcessFXAutoDestroy(engine::ParticleSystem& _kFX) : m_kFX(&_kFX) {
  if (const engine::SceneObject* child = _kFX.object().child(0)) m_kAni = child->get<engine::ClipPlayer>();
}

void ProcessFXAutoDestroy::OnStart() {
  if (m_kAni) m_kAni->play();
  if (m_kFX) m_kFX->play();
}

bool ProcessFXAutoDestroy::OnProcess() {
  if (!m_kFX || (m_kAni && !m_kAni->playing())) return false;
  return m_kFX->alive(engine::WithChildren::No);
}

void ProcessFXAutoDestroy::OnEnd() {
  m_bEnd = true;
  if (!m_kFX) return;  // gone with what it stood on
  m_kFX->stop();
  m_kFX->object().setParent(nullptr);
  ObjectPoolingManager::DeactiveObject(m_kFX->object());
}

}  // namespace client
