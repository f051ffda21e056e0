#pragma once

#include <string_view>

#include "engine/core/math.h"
#include "foundation/effects/fx_one_shot_registry.h"
#include "foundation/singleton.h"

namespace engine {
class ParticleSystem;
}

namespace client {

// Plays effects by name for the games without a player of their own: from a one-shot emitter where
// one was registered, else with an object from the pool of that name.
class GameFXPlayer : public Singleton<GameFXPlayer> {
 public:
  bool AddFXOneShotEmitter(std::string_view strBundle, std::string_view strEffect) {
    return m_kEmitters.Add(strBundle, strEffect);
  }
  void Clear() override { m_kEmitters.Clear(); }  // the emitters go with their scene

  bool PlayFXOneShotEmit(std::string_view strEffect, engine::Vec3 vPos, const engine::Quat& rot, float fScale,
                         engine::SceneObject* kParent);
  // The pooled effect; none when an emitter played it, when it can't play, or while the game is paused.
  engine::ParticleSystem* PlayFX(std::string_view strEffect, engine::Vec3 vPos, const engine::Quat& rot,
                                 float fScale = 1, engine::SceneObject* kAttach = nullptr);

 private:
  FXOneShotRegistry m_kEmitters;
};

}  // namespace client
