/*
 * Registers the component classes of the pet windows with the engine. A class added to these
 * windows has to be named in one of the two calls to be registered here.
 */
#include "pets/windows/classes.h"

#include "engine/scene/class_info.h"
#include "pets/windows/mmo_pet_model_viewer.h"
#include "pets/windows/panel_pet_action.h"
#include "pets/windows/panel_pet_inventory.h"
#include "pets/windows/panel_pet_reward.h"
#include "pets/windows/panel_pet_shop.h"
#include "pets/windows/pet_list_item.h"
#include "pets/windows/pet_shop_detail.h"

namespace client {

void RegisterPetsWindowsClasses() {
  engine::registerClasses<MMOPetModelViewer, PetListItem, PetInventoryDetail, Panel_PetInventory, PetShopDetail,
                          Panel_PetShop>();
  engine::registerClasses<Panel_PetAction, Panel_PetReward>();
}

}  // namespace client
