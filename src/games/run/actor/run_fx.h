#pragma once

#include <string>

#include "engine/core/math.h"
#include "engine/core/recycled.h"
#include "engine/core/ref.h"
#include "lockstep/actor/process_fx_auto_destroy.h"

namespace engine {
class SceneObject;
}

namespace client {

// An effect that plays. It is gone when its object is back in the pool, where the next one may take it.
class RunFX : public ProcessFXAutoDestroy, public engine::Tracked, public engine::Recycled {
 public:
  explicit RunFX(engine::ParticleSystem& kParticles);

  engine::ParticleSystem* GetParticles() const { return m_kParticles.get(); }
  void StopEmission() const;  // particles that are out already live on
  void Stop() const;

 private:
  engine::Ref<engine::ParticleSystem> m_kParticles;
};

namespace RunUtil {

// None where there is no such effect, or no more of them.
engine::Ref<RunFX> PlayFX(const std::string& strEffect, engine::Vec3 vPos);
// Stands under its parent as its template says, and its trails are as wide as the parent is large.
engine::Ref<RunFX> PlayFX_Attach(const std::string& strEffect, engine::SceneObject& kParent);

}  // namespace RunUtil
}  // namespace client
