/*
 * Makes an effect by asking four factories in turn; the first that knows the kind wins, otherwise
 * null is returned.
 */
#include "games/run/runner/run_effects.h"

#include "games/run/runner/run_effect.h"

namespace client {

std::unique_ptr<RunEffect> RunEffectUtil::CreateEffect(eRunEffectType eType) {
  for (const auto create : {CreateMovementEffect, CreateSurvivalEffect, CreateBlockEffect, CreateShownEffect}) {
    if (std::unique_ptr<RunEffect> effect = create(eType)) return effect;
  }
  return nullptr;
}

}  // namespace client
