#pragma once

#include "engine/scene/component.h"

namespace engine {
class ClipPlayer;
class Description;
class ParticleSystem;
}  // namespace engine

namespace client {

// The ice around a frozen avatar.
class MMOIceFX : public engine::Component {
 public:
  static void describe(engine::Description& d);
  static MMOIceFX* Create(engine::SceneObject& transAvatar);  // none where its template is missing

  void Play();
  void Stop();
  void onFrame() override;

 private:
  engine::Ref<engine::ClipPlayer> m_kAnimation;
  engine::Ref<engine::ParticleSystem> m_kParticle;
  bool m_bStopped = false;
};

}  // namespace client
