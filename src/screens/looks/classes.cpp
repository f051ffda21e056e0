/*
 * Makes the wardrobe with its tabs and rows, the purchase popup and the item window with its
 * canvas known to the engine, all in one call.
 */
#include "screens/looks/classes.h"

#include "engine/scene/class_info.h"
#include "screens/looks/fashion_item_buy_popup.h"
#include "screens/looks/panel_custom_item.h"
#include "screens/looks/panel_custom_item_canvas.h"
#include "screens/looks/panel_wardrobe.h"
#include "screens/looks/wardrobe_list_item.h"

namespace client {

void RegisterScreensLooksClasses() {
  engine::registerClasses<Panel_Wardrobe, WardrobeCategory, WardrobeListItem, FashionItemBuyPopup>();
  engine::registerClasses<Panel_CustomItem, Panel_CustomItem_Canvas>();
}

}  // namespace client
