/*
 * Registers the component classes of hide-and-seek with the engine in a single call: the match's
 * manager, its areas, the own and remote players, and the panels and widgets of its interface. It
 * keeps no state and creates no objects itself.
 */
#include "games/hideseek/classes.h"

#include "engine/scene/class_info.h"
#include "games/hideseek/hide_seek_area.h"
#include "games/hideseek/hide_seek_game_manager.h"
#include "games/hideseek/hide_seek_player.h"
#include "games/hideseek/hide_seek_remote_player.h"
#include "games/hideseek/hide_seek_ui_range_indicator.h"
#include "games/hideseek/hide_seek_ui_timer.h"
#include "games/hideseek/hide_seek_ui_user_info.h"
#include "games/hideseek/hide_seek_ui_user_info_item.h"
#include "games/hideseek/panel_hide_seek_hud.h"
#include "games/hideseek/panel_hide_seek_result.h"

namespace client {

void RegisterHideSeekClasses() {
  engine::registerClasses<HideSeekGameManager, HideSeekArea, HideSeekPlayer, HideSeekRemotePlayer, Panel_HideSeekHUD,
                          Panel_HideSeekResult, HideSeekUITimer, HideSeekUIUserInfo, HideSeekUIUserInfoItem,
                          HideSeekUIRangeIndicator>();
}

}  // namespace client
