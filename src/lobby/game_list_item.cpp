/*
 * Fills one entry of the game list from the table row that GameIndex points to, and marks it when
 * it is chosen. onCreate prepares a resting tween on the icon, Refresh copies the row into sprites
 * and labels and tells the caller whether the game is open, and Select switches toggle, effect and
 * tween together.
 */
#include "lobby/game_list_item.h"

#include "engine/scene/description.h"
#include "engine/ui/label.h"
#include "engine/ui/sprite_widget.h"
#include "engine/ui/toggle.h"
#include "engine/ui/tweens.h"
#include "lobby/string_ids.h"
#include "tables/data_manager.h"
#include "ui/show_object.h"
#include "ui/windows/label_text.h"

namespace client {

void GameListItem::describe(engine::Description& d) {
  using C = GameListItem;
  d.field("GameIndex", &C::GameIndex).field("spriteIcon", &C::spriteIcon).field("spriteIconBG", &C::spriteIconBG);
  d.field("labelTitle", &C::labelTitle).field("objSeasonRoot", &C::objSeasonRoot);
  d.field("labelSeason", &C::labelSeason).field("labelSeasonCount", &C::labelSeasonCount);
  d.field("labelSeasonDate", &C::labelSeasonDate).field("m_objToggleFX", &C::m_objToggleFX);
  d.child("Toggle_Select", &C::m_kToggleSelect);
}

void GameListItem::onCreate() {
  if (!spriteIcon) return;
  engine::SceneObject& icon = spriteIcon->object();
  m_kTween = icon.add<engine::TweenPosition>();
  // The bob starts from where the scene placed the icon and goes 3 units down and back.
  m_kTween->from = {icon.localPosition().x, icon.localPosition().y, 0};
  m_kTween->to = m_kTween->from - engine::Vec3(0, 3, 0);
  m_kTween->setDuration(0.5f);
  m_kTween->setStyle(engine::TweenStyle::PingPong);
  // Rests until Select wakes it, else every entry would bob from the start.
  m_kTween->setEnabled(false);
}

const GameInfo* GameListItem::GetLocalGameInfo() const { return DataManager::Instance().GetGameData(GameIndex); }

bool GameListItem::Refresh() {
  const GameInfo* game = GetLocalGameInfo();
  // A missing row counts as a game that isn't open, and the widgets keep what they showed.
  if (game == nullptr) return false;
  if (spriteIcon) spriteIcon->setSprite(game->m_strIcon);
  if (spriteIconBG) spriteIconBG->setSprite(game->m_strIconBG);
  SetLabelText(labelTitle, game->m_iTitleID);
  ShowObject(objSeasonRoot, game->m_bIsSeason);
  SetLabelText(labelSeason, string_id::Season);
  SetLabelText(labelSeasonCount, std::to_string(game->m_iSeasonCount));
  if (game->m_bIsSeason) {
    constexpr const char* kDay = "yyyy-MM-dd";
    SetLabelText(labelSeasonDate,
                 game->GetSeasonStartLocalTime().format(kDay) + "~" + game->GetSeasonEndLocalTime().format(kDay));
  }
  return game->m_bIsOpen;
}

void GameListItem::Select(bool bSelect) {
  // Silent, so that a choice made by code isn't reported to the toggle's listeners like a tap.
  if (m_kToggleSelect) m_kToggleSelect->setValue(bSelect, engine::Notice::Silent);
  ShowObject(m_objToggleFX, bSelect);
  // An entry without an icon never got a tween in onCreate.
  if (!m_kTween) return;
  m_kTween->setEnabled(bSelect);
  if (bSelect) m_kTween->restart();
}

}  // namespace client
