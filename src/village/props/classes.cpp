/*
 * Registers the village's prop components with the engine in a single call.
 */
#include "village/props/classes.h"

#include "engine/scene/class_info.h"
#include "village/props/local_prop_behaviors.h"
#include "village/props/mmo_camera_blocker.h"
#include "village/props/mmo_camping_area.h"
#include "village/props/mmo_game_portal.h"
#include "village/props/mmo_material_property_animator.h"
#include "village/props/mmo_npc_name.h"
#include "village/props/mmo_portal.h"
#include "village/props/mmo_prop_open.h"
#include "village/props/mmo_tent.h"
#include "village/props/world_effects.h"

namespace client {

void RegisterVillagePropClasses() {
  // The list holds all eight behaviors of local_prop_behaviors.h, even
  // MMOLocalPropBehavior_IgnoreActorRootOffset, which has no code of its own, but not their base
  // MMOLocalPropBehavior. It is kept by hand: a component class added to the props needs its
  // header included above and its name entered here.
  engine::registerClasses<MMOLocalPropBehavior_ChangeActorAniState, MMOLocalPropBehavior_DoForce,
                          MMOLocalPropBehavior_IgnoreActorRootOffset, MMOLocalPropBehavior_PlaceActor,
                          MMOLocalPropBehavior_PlayAnimation, MMOLocalPropBehavior_Rotate,
                          MMOLocalPropBehavior_RotateActor, MMOLocalPropBehavior_TriggerEvent, MMOPropOpenPanel,
                          MMOPropOpenPopup, MMOPortal, MMOGamePortal, HideSeekPortal, MMOTent, MMOCampingArea,
                          MMOCampingManager, MMOLineRendererONOFF, MMOFirework, MMOMaterialPropertyAnimator, MMONPCName,
                          MMONPCAnimatorFX, MMOCameraBlocker>();
}

}  // namespace client
