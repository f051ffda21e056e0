#pragma once

#include <memory>

#include "games/run/data/run_types.h"

namespace client {

class RunEffect;

namespace RunEffectUtil {

std::unique_ptr<RunEffect> CreateEffect(eRunEffectType eType);

// Its parts; each makes the kinds that it knows.
std::unique_ptr<RunEffect> CreateMovementEffect(eRunEffectType eType);
std::unique_ptr<RunEffect> CreateSurvivalEffect(eRunEffectType eType);
std::unique_ptr<RunEffect> CreateBlockEffect(eRunEffectType eType);
std::unique_ptr<RunEffect> CreateShownEffect(eRunEffectType eType);

}  // namespace RunEffectUtil
}  // namespace client
