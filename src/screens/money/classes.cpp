/*
 * Registers the shop's and the treasure boxes' classes with the engine; a new scene class of these
 * screens has to be added to one of the two lists.
 */
#include "screens/money/classes.h"

#include "engine/scene/class_info.h"
#include "screens/money/buy_popup.h"
#include "screens/money/panel_shop.h"
#include "screens/money/panel_treasure_box_result.h"
#include "screens/money/shop_list_item.h"
#include "screens/money/treasure_box.h"
#include "screens/money/treasure_box_item.h"

namespace client {

void RegisterScreensMoneyClasses() {
  engine::registerClasses<Panel_Shop, Panel_MMOShop, ShopListItem, BuyPopup>();
  engine::registerClasses<TreasureBox, TreasureBoxItem, Panel_TreasureBoxResult>();
}

}  // namespace client
