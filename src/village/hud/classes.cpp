/*
 * Registers the HUD's component classes with the engine, in three groups.
 */
#include "village/hud/classes.h"

#include "engine/scene/class_info.h"
#include "village/hud/channel_items.h"
#include "village/hud/mmo_action_box.h"
#include "village/hud/mmo_action_button.h"
#include "village/hud/mmo_action_item.h"
#include "village/hud/mmo_chat_box.h"
#include "village/hud/mmo_chat_box_item.h"
#include "village/hud/mmo_effect_icon.h"
#include "village/hud/mmo_screen_shot_viewer.h"
#include "village/hud/mmo_top_menu.h"
#include "village/hud/mmo_ui_root.h"
#include "village/hud/panel_channel.h"

namespace client {

void RegisterVillageHudClasses() {
  // The classes are passed as template arguments, so the headers above must declare each one. A
  // new component of this HUD needs its include and a place in one of these lists.
  engine::registerClasses<MMOUIRoot, MMOTopMenu, MMOEffectIcon, MMOActionBox, MMOActionItem, MMOActionButton>();
  engine::registerClasses<MMOChatBox, MMOChatBoxItem, MMOScreenShotViewer>();
  engine::registerClasses<Panel_Channel, ChannelGroupItem, ChannelItem>();
}

}  // namespace client
