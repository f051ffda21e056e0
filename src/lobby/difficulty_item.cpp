/*
 * Shows one row of the difficulty select as either locked or open for the current game. Refresh
 * compares the row's place with the first locked difficulty in the player's data, switches touch,
 * backgrounds, colours and mark to match, and leaves the two info lines to ShowLocked or ShowOpen.
 * onCreate has to run before it, because an open row returns to the background colour that was
 * kept there.
 */
#include "lobby/difficulty_item.h"

#include <array>

#include "engine/core/text.h"
#include "engine/scene/description.h"
#include "engine/ui/label.h"
#include "engine/ui/sprite_widget.h"
#include "engine/ui/touch_area.h"
#include "lobby/string_ids.h"
#include "net/web/recv_global_data.h"
#include "tables/data_manager.h"
#include "tables/string_manager.h"
#include "ui/show_object.h"
#include "ui/windows/label_text.h"

namespace client {
namespace {

constexpr engine::Color kNameColor{1, 1, 1, 1};
constexpr engine::Color kLockedNameColor{0x53 / 255.0f, 0x53 / 255.0f, 0x53 / 255.0f, 1};
constexpr engine::Color kLockedInfoColor{0x73 / 255.0f, 0x73 / 255.0f, 0x73 / 255.0f, 1};
constexpr float kOutline = 2;

}  // namespace

void DifficultyItem::describe(engine::Description& d) {
  using C = DifficultyItem;
  d.field("iIndex", &C::iIndex).field("buttonCollider", &C::buttonCollider).field("objSpriteBG", &C::objSpriteBG);
  d.field("objDisable_SpriteBG", &C::objDisable_SpriteBG).field("spriteMark", &C::spriteMark);
  d.field("infoBG", &C::infoBG).field("labelName", &C::labelName);
  d.field("infoLabel1", &C::infoLabel1).field("infoLabel2", &C::infoLabel2);
}

void DifficultyItem::onCreate() {
  // Kept before Refresh can tint it, else the grey of a locked row would pass for the original.
  if (infoBG) m_colorInfoBGOrigin = infoBG->color();
}

void DifficultyItem::SetName(const std::string& strName) { SetLabelText(labelName, strName); }

void DifficultyItem::Refresh() {
  const GameInfo* game = DataManager::Instance().GetGameDataNowGame();
  const RecvGameData* data = RecvGlobalData::Instance().GetRecvGameDataNowGame();
  if (game == nullptr || data == nullptr) return;
  // Zero or less means that nothing is locked. With 2, the rows at 0 and 1 are open and those from
  // 2 on are locked.
  const bool bLocked = data->m_iLockedDifficulty > 0 && iIndex >= data->m_iLockedDifficulty;
  if (buttonCollider) buttonCollider->setEnabled(!bLocked);
  ShowObject(objSpriteBG, !bLocked);
  ShowObject(objDisable_SpriteBG, bLocked);
  if (labelName) {
    labelName->setColor(bLocked ? kLockedNameColor : kNameColor);
    labelName->setOutline(bLocked ? 0 : kOutline, {0, 0, 0, 0.6f});
  }
  if (spriteMark) {
    // Sprites count from 1, iIndex from 0: the row at 0 shows common_icon_level1.
    spriteMark->setSprite(bLocked ? "common_icon_level_lock" : "common_icon_level" + std::to_string(iIndex + 1));
  }
  if (infoBG) infoBG->setColor(bLocked ? kLockedInfoColor : m_colorInfoBGOrigin);
  const auto place = static_cast<std::size_t>(iIndex);
  // A row without an entry in the score list shows 0 instead of reading past its end; a negative
  // iIndex turns into a huge place and ends there, too.
  if (bLocked) return ShowLocked(place < game->m_iDifficultScore.size() ? game->m_iDifficultScore[place] : 0);
  // The factor grows with the row: with 0.5 in the table, the row at 2 gets 0.5 * 3 = 1.5.
  ShowOpen(game->m_fScoreFactor1.AsFloat() * static_cast<float>(iIndex + 1));
}

void DifficultyItem::ShowLocked(std::int64_t lScore) {
  // The white is written into the text, so the labels keep their own colour for when the row is
  // open.
  const auto white = [](const std::string& strText) { return "[c][ffffff]" + strText + "[-][/c]"; };
  const std::string score = engine::fill(StringManager::GetString(string_id::ReachScore), {engine::grouped(lScore)});
  SetLabelText(infoLabel1, white(score));
  SetLabelText(infoLabel2, white(StringManager::GetString(string_id::ToUnlock)));
}

void DifficultyItem::ShowOpen(float fFactor) {
  SetLabelText(infoLabel1, string_id::ScoreFactorTitle);
  if (fFactor <= 1) return SetLabelText(infoLabel2, string_id::PlainScore);
  const std::string factor = engine::upTo(static_cast<double>(fFactor), 3);
  SetLabelText(infoLabel2, engine::fill(StringManager::GetString(string_id::ScoreFactor), {factor}));
}

}  // namespace client
