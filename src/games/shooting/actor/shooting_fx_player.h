#pragma once

#include <string_view>

#include "engine/core/math.h"
#include "fixed/iquaternion.h"
#include "foundation/effects/fx_one_shot_registry.h"
#include "foundation/singleton.h"

namespace client {

// Plays the shooting game's effects by name: from a one-shot emitter where one was registered, else with an object of
// the pool of that name. What isn't there isn't played.
class ShootingFXPlayer : public Singleton<ShootingFXPlayer> {
 public:
  bool AddFXOneShotEmitter(std::string_view strEffect) { return m_kEmitters.Add("shoot/fx", strEffect); }
  void Clear() override { m_kEmitters.Clear(); }  // the emitters go with their scene

  bool PlayFX(std::string_view strEffect, const IVector3& vPos, const IQuaternion& qRot, float fScale = 1,
              bool bLanding = false);
  bool PlayFX_Attach(std::string_view strEffect, engine::SceneObject* kParent, float fScale);
  bool PlayFX_UseFXParam(std::string_view strEffect, const engine::Vec3& vPos);  // it ends itself

 private:
  FXOneShotRegistry m_kEmitters;
};

}  // namespace client
