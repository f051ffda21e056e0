/*
 * Fills one row of a ranking from a FriendObject and reacts to clicks on it. SetRankItemData keeps
 * a copy of the entry first, since ShowGame and both click handlers read the player, nickname and
 * game from it later. Pictures go through names: an empty one hides its sprite, so a row that is
 * filled again loses what the last entry showed.
 */
#include "screens/people/ranking_item.h"

#include <string>

#include "engine/core/text.h"
#include "engine/scene/description.h"
#include "engine/ui/label.h"
#include "engine/ui/sprite_widget.h"
#include "foundation/client_front.h"
#include "screens/people/rank_pictures.h"
#include "tables/data_manager.h"
#include "tables/string_manager.h"
#include "ui/string_ids.h"
#include "ui/window_manager.h"
#include "ui/windows/label_text.h"

namespace client {
namespace {

constexpr engine::Color ms_colorBG{0.7764706f, 0.9490196f, 1, 1};
constexpr engine::Color kWhite{1, 1, 1, 1};
constexpr float kBehindSeason = 32;  // where a title stands that has a season's mark before it

}  // namespace

void RankingItem::describe(engine::Description& d) {
  using C = RankingItem;
  d.field("m_spriteBG", &C::m_spriteBG).field("spriteIcon", &C::spriteIcon).field("m_spriteChar", &C::m_spriteChar);
  d.field("m_spriteDifficulty", &C::m_spriteDifficulty).field("m_textureProfile", &C::m_textureProfile);
  d.field("labelName", &C::labelName).field("labelScore", &C::labelScore).field("labelRank", &C::labelRank);
  d.field("labelGame", &C::labelGame).field("m_GroupSeason", &C::m_GroupSeason);
  d.field("labelSeasonTitle", &C::labelSeasonTitle).field("labelSeasonCount", &C::labelSeasonCount);
  d.field("changeBGColor", &C::changeBGColor);
  d.operation("OnClickItem", &C::OnClickItem).operation("OnClickProfile", &C::OnClickProfile);
}

void RankingItem::SetRankItemData(std::size_t uIndex, const FriendObject& kRank, const Shown& kShown) {
  m_kRank = kRank;
  m_kPortrait.Show(m_textureProfile, kRank.m_IDX);
  SetLabelText(labelName, kRank.m_strNick);
  SetLabelText(labelScore, engine::grouped(kRank.m_Score));
  // Both colours are set, not just the tint, so that a row filled again at another place does not
  // keep its old one: 0, 2, 4 are tinted, 1, 3, 5 white.
  if (changeBGColor && m_spriteBG) m_spriteBG->setColor(uIndex % 2 == 0 ? ms_colorBG : kWhite);

  // Hero 0 lies outside 1 to 4, so it yields no name and the sprite hides.
  ShowSprite(m_spriteChar, GetHeroPicture(kShown.bHero ? kRank.m_iCharNum : 0));
  const std::string medal = GetMedal(kRank.m_iRank);
  ShowSprite(spriteIcon, medal);
  // The medal takes the place of the number: ranks 1 to 3 hide the label, and any other rank shows
  // it. A negative rank reads "-".
  if (labelRank) labelRank->object().setActive(medal.empty());
  SetLabelText(labelRank, kRank.m_iRank < 0 ? "-" : std::to_string(kRank.m_iRank));
  // Difficulty counts from 0 and the pictures from 1: 0 shows "common_icon_level1". Any negative
  // value hides the sprite.
  const std::int32_t difficulty = kShown.bDifficulty ? kRank.m_iDifficulty : -1;
  ShowSprite(m_spriteDifficulty, difficulty < 0 ? std::string() : "common_icon_level" + std::to_string(difficulty + 1));
  ShowGame();
}

void RankingItem::ShowGame() {
  // Game numbers count from 1 here and the lookup from 0, so game 1 asks for 0. A row without a
  // game label skips the lookup and ends below.
  const GameInfo* game = labelGame ? DataManager::Instance().GetGameData(m_kRank.m_iGameNum - 1) : nullptr;
  if (game == nullptr) return;
  SetLabelText(labelGame, game->m_iTitleID);
  if (!m_GroupSeason) return;
  m_GroupSeason->setActive(game->m_bIsSeason);
  SetLabelText(labelSeasonTitle, string_id::Season);
  SetLabelText(labelSeasonCount, std::to_string(game->m_iSeasonCount));
  engine::SceneObject& title = labelGame->object();
  // Only x depends on the season: 32 leaves room for the mark, 0 closes the gap again. The height
  // is kept as it was laid out.
  title.setLocalPosition({game->m_bIsSeason ? kBehindSeason : 0, title.localPosition().y, 0});
}

void RankingItem::OnClickItem() {
  if (!m_kRank.m_isMe) ClientFront::current().JoinPlayer(m_kRank.m_strNick_Real);
}

// The ranking would hide the profile.
void RankingItem::OnClickProfile() {
  WindowManager::CloseRankingPopup(false);
  WindowManager::OpenProfile(m_kRank.m_IDX, m_kRank.m_strNick_Real);
}

}  // namespace client
