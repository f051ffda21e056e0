/*
 * Makes the block game known to the program: the engine gets its component classes, and the lobby
 * gets a row that describes the game and leads to its manager. A new component of this game has to
 * join one of the lists here.
 */
#include "games/block/classes.h"

#include "engine/scene/class_info.h"
#include "games/block/ball.h"
#include "games/block/block_game_hero.h"
#include "games/block/block_game_manager.h"
#include "games/block/block_game_player.h"
#include "games/block/block_game_projectile.h"
#include "games/block/block_use_item.h"
#include "games/block/brick.h"
#include "games/block/item.h"
#include "games/block/panel_block_hud.h"
#include "games/block/weapon.h"
#include "lobby/common_game_manager_util.h"

namespace client {

void RegisterBlockGame() {
  engine::registerClasses<BlockGameManager, Ball, Brick, Item, Weapon, BlockGameProjectile>();
  engine::registerClasses<BlockGamePlayer, BlockGamePlayerAnimationEvent, BlockGameHero, BlockHeroAnimationEvent>();
  engine::registerClasses<Panel_BlockHUD, BlockUseItem, BlockHeroOutline>();
  // Being static, the row outlives this call. Its first functions are static members of the
  // manager and go in directly, while GetScore and GetHeroType go through AskManager.
  static const MiniGame kRow{
      .strScene = "Block",
      .strVideo = "block",
      .GetReadyItemDesc = BlockGameManager::GetReadyItemDesc,
      .ReserveUserData = BlockGameManager::ReserveUserData,
      .SetReadyData = BlockGameManager::SetReadyData,
      .GetScore = AskManager<std::int64_t, BlockGameManager, &BlockGameManager::GetScore>,
      .GetHeroType = AskManager<eHeroDefine, BlockGameManager, &BlockGameManager::GetMyHeroType>};
  CommonGameManagerUtil::Enter(kRow, {eGameDefine::Block});
}

}  // namespace client
