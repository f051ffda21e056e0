/*
 * Shows one ready item's picture and plays its animation, whose end is told to the caller.
 * RefreshItem has to run first, or the index stays 0 and the icon keeps its old sprite.
 */
#include "games/common/run_ready_item.h"

#include <string>

#include "engine/scene/description.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/sprite_widget.h"
#include "engine/ui/tween_player.h"
#include "engine/ui/tweens.h"
#include "lobby/mini_game.h"
#include "tables/data_manager.h"

namespace client {

void RunReadyItem::describe(engine::Description& d) {
  // Both references come from the same child: its sprite and its movement.
  d.child("Icon", &RunReadyItem::m_spriteIcon).child("Icon", &RunReadyItem::m_kFlight);
}

void RunReadyItem::onCreate() { m_kPlay.Set(object().get<engine::TweenPlayer>()); }

// A season's race shows the pictures of the game that it is about.
void RunReadyItem::RefreshItem(std::int32_t iIndex) {
  ItemIndex = iIndex;
  const auto game = static_cast<eGameDefine>(ChosenGame::ms_iGameIndex);
  const eGameDefine about = game == eGameDefine::Shooting_Season ? eGameDefine::Shooting
                            : game == eGameDefine::Run_Season    ? eGameDefine::Run
                                                                 : game;
  // Each game has a block of ten picture numbers that starts at 1. For game 3, index 2 gives 3 *
  // 10 + 1 + 2 = 33; index 10 would already be the first picture of game 4.
  const std::int32_t picture = static_cast<std::int32_t>(about) * 10 + 1 + ItemIndex;
  if (m_spriteIcon) m_spriteIcon->setSprite(std::to_string(picture));
}

}  // namespace client
