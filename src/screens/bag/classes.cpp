/*
 * Registers the component classes of the bag and the item shop with the engine, in two lists of
 * four; a caller needs only this function and none of the classes' headers.
 */
#include "screens/bag/classes.h"

#include "engine/scene/class_info.h"
#include "screens/bag/inven_list_item.h"
#include "screens/bag/inventory_detail.h"
#include "screens/bag/item_buy_popup.h"
#include "screens/bag/item_shop_items.h"
#include "screens/bag/mmo_item_model_viewer.h"
#include "screens/bag/panel_inventory.h"
#include "screens/bag/panel_item_shop.h"

namespace client {

void RegisterScreensBagClasses() {
  engine::registerClasses<InvenListItem, InventoryDetail, MMOItemModelViewer, Panel_Inventory>();
  engine::registerClasses<ItemShopListItem, ItemShopDetail, Panel_ItemShop, ItemBuyPopup>();
}

}  // namespace client
