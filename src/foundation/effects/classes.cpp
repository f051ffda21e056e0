/*
 * Hands the component classes of the effects to the engine's class registration in one call; a new
 * effect component belongs in this list too.
 */
#include "foundation/effects/classes.h"

#include "engine/scene/class_info.h"
#include "foundation/effects/auto_destruct_shuriken.h"
#include "foundation/effects/cache_manager.h"
#include "foundation/effects/effect_base.h"
#include "foundation/effects/fx_one_shot_emitter.h"
#include "foundation/effects/fx_param_anim.h"

namespace client {

void RegisterEffectClasses() {
  engine::registerClasses<AutoDestructShuriken, CacheManager, EffectBase, FXOneShotEmitter, FXParamAnim>();
}

}  // namespace client
