#pragma once

#include "engine/core/ref.h"
#include "lockstep/process_base.h"

namespace engine {
class ClipPlayer;
class ParticleSystem;
}  // namespace engine

namespace client {

class ScrollingGround;

// Plays an effect out of a pool and gives it back when it is over.
class ProcessFXAutoDestroy : public ProcessBase {
 public:
  // One that lies on the ground goes along with it.
  explicit ProcessFXAutoDestroy(engine::ParticleSystem& _kFX, const ScrollingGround* _kGround = nullptr);

  void OnStart() override;
  bool OnProcess() override;
  void Discard() override;

 private:
  void FollowGround();

  engine::Ref<engine::ParticleSystem> m_kFX;
  engine::Ref<engine::ClipPlayer> m_kAni;  // of its first child: it decides how long the effect lasts
  engine::Ref<const ScrollingGround> m_kGround;
  float m_fLandingOffsetY = 0;  // above the ground
};

}  // namespace client
