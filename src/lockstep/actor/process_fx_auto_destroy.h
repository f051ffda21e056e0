#pragma once

#include "engine/core/ref.h"
#include "lockstep/process_base.h"

namespace engine {
class ClipPlayer;
class ParticleSystem;
}  // namespace engine

namespace client {

// Plays an effect out of a pool and gives it back when it is over.
class ProcessFXAutoDestroy : public ProcessBase {
 public:
  explicit ProcessFXAutoDestroy(engine::ParticleSystem& _kFX);

  void OnStart() override;
  bool OnProcess() override;
  void OnEnd() override;

 private:
  engine::Ref<engine::ParticleSystem> m_kFX;
  engine::Ref<engine::ClipPlayer> m_kAni;  // of its first child: it decides how long the effect lasts
};

}  // namespace client
