/*
 * Makes the memory game known to the rest of the program. Its scene classes are registered with
 * the engine, and a row with its scene name and three functions is entered in the lobby under
 * eGameDefine::Memory, so the lobby can ask about ready items and winners without knowing the
 * game's classes.
 */
#include "games/memory/classes.h"

#include "engine/scene/class_info.h"
#include "games/memory/memory_animation_events.h"
#include "games/memory/memory_card_ui_controller.h"
#include "games/memory/memory_game_card.h"
#include "games/memory/memory_game_card_fx.h"
#include "games/memory/memory_game_dummy.h"
#include "games/memory/memory_game_manager.h"
#include "games/memory/memory_game_player.h"
#include "games/memory/memory_game_xenos.h"
#include "games/memory/memory_projectile_laser.h"
#include "games/memory/memory_projectile_magic_missile.h"
#include "games/memory/memory_ready_item.h"
#include "games/memory/memory_shield.h"
#include "games/memory/memory_user_param_skill.h"
#include "games/memory/memory_user_state.h"
#include "games/memory/panel_memory_hud.h"
#include "games/memory/panel_memory_waiting.h"
#include "lobby/common_game_manager_util.h"

namespace client {

void RegisterMemoryGame() {
  engine::registerClasses<MemoryGameManager, MemoryGameCard, MemoryGameCardFX, MemoryCardUIController>();
  engine::registerClasses<MemoryGamePlayer, MemoryGameDummy, MemoryShield, MemoryGameXenos, MemoryPlayerAnimationEvent,
                          MemoryXenosAnimationEvent>();
  engine::registerClasses<MemoryProjectile_Laser, MemoryProjectile_MagicMissile>();
  engine::registerClasses<Panel_MemoryHUD, Panel_MemoryWaiting, MemoryUserState, MemoryUserParamSkill>();
  // Static, so the row outlives this call and a reference to it stays valid. The AskManager
  // entries wrap member functions of the manager as plain functions, which lets the row hold them
  // without an object.
  static const MiniGame kRow{
      .strScene = "Memory",
      .GetReadyItemDesc = MemoryReadyItem::GetDesc,
      .GetWinnerName = AskManager<std::string, MemoryGameManager, &MemoryGameManager::GetWinnerName>,
      .HasWon = AskManager<bool, MemoryGameManager, &MemoryGameManager::HasWon>};
  CommonGameManagerUtil::Enter(kRow, {eGameDefine::Memory});
}

}  // namespace client
