/*
 * Makes the component classes of the village's actors known to the engine, in one function that
 * holds nothing but the lists. A new class needs its header included above and its name in one of
 * them.
 */
#include "village/actors/classes.h"

#include "engine/scene/class_info.h"
#include "village/actors/camera_manager.h"
#include "village/actors/fx_manager.h"
#include "village/actors/mmo_actor_controller.h"
#include "village/actors/mmo_actor_dice.h"
#include "village/actors/mmo_actor_fx_manager.h"
#include "village/actors/mmo_actor_local_player.h"
#include "village/actors/mmo_actor_manager.h"
#include "village/actors/mmo_actor_net.h"
#include "village/actors/mmo_actor_net_prop.h"
#include "village/actors/mmo_actor_projectile.h"
#include "village/actors/mmo_analog_move_handler.h"
#include "village/actors/mmo_animation_event.h"
#include "village/actors/mmo_animator_state_event_handler.h"
#include "village/actors/mmo_area_index_checker.h"
#include "village/actors/mmo_building.h"
#include "village/actors/mmo_ice_fx.h"
#include "village/actors/mmo_local_prop.h"
#include "village/actors/mmo_prop_button.h"
#include "village/actors/target_attach_camera.h"

namespace client {

void RegisterVillageActorsClasses() {
  // The classes are template arguments, so a name that isn't declared stops the build instead of
  // failing while the game runs.
  engine::registerClasses<MMOActorManager, MMOActorController, MMOAnalogMoveHandler, TargetAttachCamera,
                          CameraManager>();
  engine::registerClasses<MMOActorPlayer, MMOActorLocalPlayer, MMOActorNet, MMOActorNetProp, MMOActorDice,
                          MMOActorProjectile>();
  engine::registerClasses<MMOLocalProp, MMOPropButton, MMOAreaIndexChecker, MMOBuilding>();
  engine::registerClasses<MMOAnimationEvent, MMOAnimatorStateEventHandler>();
  // PSControl is implemented together with FXManager, whose CreatePSControl looks for it on the
  // objects it clones, so the two belong in the same list.
  engine::registerClasses<FXManager, PSControl, MMOActorFXManager, MMOIceFX>();
}

}  // namespace client
