/*
 * Makes the scene helpers known to the engine in a single call, among them billboards, camera
 * helpers, image effects and model movers.
 */
#include "foundation/scene/classes.h"

#include "engine/scene/class_info.h"
#include "foundation/scene/billboards.h"
#include "foundation/scene/camera_helpers.h"
#include "foundation/scene/image_effects.h"
#include "foundation/scene/material_collection.h"
#include "foundation/scene/model_movers.h"
#include "foundation/scene/render_queue_modifier.h"
#include "foundation/scene/scene_helpers.h"

namespace client {

void RegisterSceneHelperClasses() {
  // A new component needs both its header among the includes above and its place in this list; the
  // order here is alphabetical.
  engine::registerClasses<ActiveTrigger, AnimatorPlayer, BillboardSetting, CameraFacingBillboard, CameraShaderReplacer,
                          DelayedActivator, GameViewPort, GetFrameRate, MaterialCollection, MirrorCamera,
                          ModelLeftRight, ModelRotate, ModelUpDown, ModelUpDown2, ObjectSwitch, PostEffectBase,
                          PostEffectBase2, PostEffectTempTextureEffect, RenderQueueModifier, SimpleRotater, UVOffset>();
}

}  // namespace client
