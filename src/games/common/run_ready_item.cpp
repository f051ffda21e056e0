#include "games/common/run_ready_item.h"

#include <string>

#include "engine/scene/description.h"
#include "engine/ui/sprite_widget.h"
#include "lobby/mini_game.h"
#include "tables/data_manager.h"

namespace client {

void RunReadyItem::describe(engine::Description& d) {
  d.field("ItemIndex", &RunReadyItem::ItemIndex).child("Icon", &RunReadyItem::m_spriteIcon);
}

// A season's race shows the pictures of the game that it is about.
void RunReadyItem::RefreshItem() {
  const auto game = static_cast<eGameDefine>(ChosenGame::ms_iGameIndex);
  const eGameDefine about = game == eGameDefine::Shooting_Season ? eGameDefine::Shooting
                            : game == eGameDefine::Run_Season    ? eGameDefine::Run
                                                                 : game;
  const std::int32_t picture = static_cast<std::int32_t>(about) * 10 + 1 + ItemIndex;
  if (m_spriteIcon) m_spriteIcon->setSprite(std::to_string(picture));
}

}  // namespace client
