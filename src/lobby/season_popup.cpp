/*
 * Tells about the current game's season and leads into it. Refresh writes the texts and the prize
 * rows, while OpenPopup and Click_Close run the animation and switch the object on and off. The
 * popup has two sides, season and prizes, and m_bRewardShow says which is up. The wish not to see
 * it again today is kept per game index, and IsSkippedToday reads it back.
 */
#include "lobby/season_popup.h"

#include <cmath>

#include "engine/core/clock.h"
#include "engine/core/text.h"
#include "engine/scene/description.h"
#include "engine/ui/grid.h"
#include "engine/ui/label.h"
#include "engine/ui/markup.h"
#include "engine/ui/toggle.h"
#include "engine/ui/tween_player.h"
#include "foundation/client_front.h"
#include "foundation/kept.h"
#include "lobby/common_game_manager_util.h"
#include "lobby/lobby.h"
#include "lobby/lobby_panel.h"
#include "lobby/string_ids.h"
#include "net/web/recv_global_data.h"
#include "tables/string_manager.h"
#include "tables/tell_player.h"
#include "ui/show_object.h"
#include "ui/windows/label_text.h"
#include "village/signs/sign_tweens.h"

namespace client {
namespace {

// Picks out the kept values of this game, so IsSkippedToday has to be given the index in the same
// form.
std::string GetGameIndex() { return std::to_string(Lobby::ms_iGameIndex); }

}  // namespace

void SeasonPopup::describe(engine::Description& d) {
  using C = SeasonPopup;
  d.field("tweenPlayer", &C::tweenPlayer).field("tweenPlayer_Season", &C::tweenPlayer_Season);
  d.field("tweenPlayer_Reward", &C::tweenPlayer_Reward).field("labelTitle", &C::labelTitle);
  d.field("labelButtonReward", &C::labelButtonReward).field("labelButtonEnter", &C::labelButtonEnter);
  d.field("labelSeasonTitle", &C::labelSeasonTitle).field("labelSeasonDate", &C::labelSeasonDate);
  d.field("labelSeasonDesc", &C::labelSeasonDesc).field("labelSkip", &C::labelSkip);
  d.field("toggleSkip", &C::toggleSkip).field("topReward", &C::topReward).field("gridReward", &C::gridReward);
  d.operation("Click_Yes", &C::Click_Yes).operation("Click_Skip", &C::Click_Skip);
  d.operation("Click_ShowReward", &C::Click_ShowReward).operation("Click_Close", &C::Click_Close);
}

void SeasonPopup::onCreate() {
  // m_bRewardShow starts as false, so the prizes have to start hidden.
  if (tweenPlayer_Reward) HideAtStart(*tweenPlayer_Reward);
}

// --- what it tells ---

void SeasonPopup::Refresh() {
  const GameInfo* game = DataManager::Instance().GetGameDataNowGame();
  if (game == nullptr) return;
  const std::string season = StringManager::GetString(string_id::Season) + std::to_string(game->m_iSeasonCount);
  SetLabelText(labelTitle, engine::stripMarkup(StringManager::GetString(game->m_iTitleID)) + " " + season);
  SetLabelText(labelButtonReward, m_bRewardShow ? string_id::ShowSeason : string_id::ShowPrizes);
  SetLabelText(labelButtonEnter, string_id::Enter);
  SetLabelText(labelSeasonTitle, season);
  SetLabelText(labelSeasonDesc, string_id::SeasonDesc);
  const engine::DateTime::Parts start = game->GetSeasonStartLocalTime().parts();
  SetLabelText(labelSeasonDate,
               engine::fill(StringManager::GetString(string_id::SeasonStart),
                            {std::to_string(start.year), std::to_string(start.month), std::to_string(start.day)}));
  // Silent, so that no handler takes this reset for a click of the player.
  if (toggleSkip) toggleSkip->setValue(false, engine::Notice::Silent);
  SetLabelText(labelSkip, string_id::NotAgainToday);
  ShowRewards(game->m_iSeasonTotalJewel);
}

void SeasonPopup::ShowRewards(std::int32_t iTotalJewel) {
  ShowReward(topReward.get(), 0, iTotalJewel);
  if (!gridReward) return;
  std::int32_t row = 0;
  // The top row is 0, so the grid's children start at 1.
  for (const auto& reward : gridReward->object().children()) ShowReward(reward.get(), ++row, iTotalJewel);
}

// Ten places share a row, and a row gets half of what the one before it got. With a total of 1000,
// row 2 covers the places 21 ~ 30: 1000 >> 3 is 125, a tenth of it is 12.5, and the prize shown is
// 13, since fractions are rounded up. From row 10 on, a fixed text replaces the places.
void SeasonPopup::ShowReward(const engine::SceneObject* kRow, std::int32_t iRow, std::int32_t iTotalJewel) {
  if (kRow == nullptr) return;
  const engine::Ref<engine::Label> band = kRow->find<engine::Label>("Ranking/Label");
  const engine::Ref<engine::Label> prize = kRow->find<engine::Label>("Reward/Count");
  if (iRow < 10) {
    SetLabelText(band, std::to_string(10 * iRow + 1) + " ~ " + std::to_string(10 * iRow + 10) +
                           StringManager::GetString(string_id::RankEnding));
  } else {
    SetLabelText(band, string_id::LastPrize);
  }
  // Shifting a 32-bit number by 32 or more is undefined, so the shift stops at 31.
  const float jewels = std::ceil(static_cast<float>(iTotalJewel >> std::min(iRow + 1, 31)) * 0.1f);
  SetLabelText(prize, std::to_string(static_cast<std::int32_t>(jewels)));
}

// --- opening and closing ---

void SeasonPopup::OpenPopup() {
  object().setActive(true);
  m_bClosing = false;
  if (tweenPlayer) {
    // Drops the handler that Click_Close may have added; otherwise the popup would hide itself as
    // soon as the opening animation ends.
    tweenPlayer->onFinished.handlers.clear();
    ShowStart(*tweenPlayer);
    tweenPlayer->playForward();
  }
  ClientFront::current().PlayUISound(eUISound::PopupOpen);
}

void SeasonPopup::Click_Close() {
  // A second click during the closing, or a missing animation, hides the popup at once.
  if (m_bClosing || !tweenPlayer) {
    if (tweenPlayer) tweenPlayer->finish();
    return object().setActive(false);
  }
  m_bClosing = true;
  tweenPlayer->onFinished.handlers.clear();
  tweenPlayer->onFinished.handlers.add([this] { object().setActive(false); });
  tweenPlayer->playBackward();
}

void SeasonPopup::Click_ShowReward() {
  m_bRewardShow = !m_bRewardShow;
  // The two sides play in opposite directions, so that one comes as the other goes.
  if (tweenPlayer_Reward) tweenPlayer_Reward->play(m_bRewardShow);
  if (tweenPlayer_Season) tweenPlayer_Season->play(!m_bRewardShow);
  SetLabelText(labelButtonReward, m_bRewardShow ? string_id::ShowSeason : string_id::ShowPrizes);
}

// --- the way in ---

void SeasonPopup::Click_Yes() {
  // Hidden before the season is checked, so the popup is gone even if the player is then told that
  // it's over.
  object().setActive(false);
  EnterSeason();
}

void SeasonPopup::EnterSeason() {
  if (RecvGlobalData::Instance().CheckSeasonState(Lobby::ms_iGameIndex) != 0) {
    return TellPlayer(string_id::SeasonOver, {});
  }
  LobbyPanel::GoTo(Lobby::GetFirstPanel());
}

// The day is set last, since it is what writes both to the disk.
void SeasonPopup::Click_Skip() {
  ClientFront::current().PlayUISound(eUISound::PopupClose);
  const std::string index = GetGameIndex();
  // An unticked or missing toggle is kept as 0, which takes back an earlier skip.
  kept::SeasonSkipped.Set(toggleSkip && toggleSkip->value() ? 1 : 0, index);
  kept::SeasonSkipDate.Set(std::to_string(engine::Clock::current().now().date().milliseconds), index);
}

bool SeasonPopup::IsSkippedToday(const std::string& strGameIndex) {
  if (kept::SeasonSkipped.Get(strGameIndex) == 0) return false;
  const engine::DateTime day{engine::parseInt(kept::SeasonSkipDate.Get(strGameIndex)).value_or(0)};
  // A skip holds for the day on which it was set and ends with the next. A date that can't be read
  // becomes 0, which lies before the present day, so the popup isn't skipped.
  return engine::Clock::current().now().date() <= day;
}

}  // namespace client
