/*
 * Fills the window that lists a game's scores. SetRankingList notes which of the two lists is
 * wanted and asks the server only if the store reports that list as due for a refresh. With or
 * without a request, SetUIRankingList then draws from the store. The list first goes to its start
 * and, if the player is in it, moves on to bring the own row into view.
 */
#include "lobby/panel_ranking.h"

#include <algorithm>
#include <cmath>

#include "engine/scene/description.h"
#include "engine/ui/label.h"
#include "engine/ui/panel.h"
#include "engine/ui/scroll_view.h"
#include "lobby/lobby.h"
#include "lobby/string_ids.h"
#include "net/web/common_web_packet_process.h"
#include "net/web/recv_global_data.h"
#include "screens/common/long_list.h"
#include "screens/people/ranking_item.h"
#include "ui/window_manager.h"
#include "ui/windows/label_text.h"

namespace client {

void Panel_Ranking::describe(engine::Description& d) {
  WindowBase::describe(d);
  using C = Panel_Ranking;
  d.field("m_objListItemTemplate", &C::m_objListItemTemplate);
  d.child("Window/ScrollView", &C::m_sc).child("Window/ScrollView/Grid", &C::m_grid);
  d.child("Window/BG/Title/Label", &C::m_labelTitle).child("Button_Ok/Label", &C::m_labelOK);
  d.operation("OnButtonOK", &C::OnButtonOK);
}

void Panel_Ranking::onCreate() {
  SetLabelText(m_labelTitle, string_id::RankingTitle);
  SetLabelText(m_labelOK, string_id::Ok);
}

void Panel_Ranking::SetRankingList(bool bTopRanking) {
  // Kept before asking, because SetUIRankingList reads it to choose the list, also when it runs
  // later from the answer.
  m_bTopRanking = bTopRanking;
  const RecvGlobalData& store = RecvGlobalData::Instance();
  const std::int32_t game = Lobby::GetNowGameID();
  if (!(bTopRanking ? store.GetNeedRankRefresh(game) : store.GetNeedRankByMyRankRefresh(game))) {
    return SetUIRankingList();
  }
  m_kServer.Ask(
      [this, game, bTopRanking](CommonWebPacketProcess& web, const ServerTalk::Answer& answer) {
        const auto show = answer([this] { SetUIRankingList(); });
        if (bTopRanking) {
          web.Send_Packet_Rank(game, show, answer.Failure());
        } else {
          web.Send_Packet_MyRank(game, show, answer.Failure());
        }
      },
      [](int) { WindowManager::OpenDialogPopup_Internet({}); });
}

void Panel_Ranking::SetUIRankingList() {
  RecvGlobalData& store = RecvGlobalData::Instance();
  RecvFriendData* data = m_bTopRanking ? store.GetRecvRankDataNowGame() : store.GetRecvRankDataByMyRankNowGame();
  if (data == nullptr) return;
  const RecvFriendData::List& list = data->GetFriendDataList();
  // Without the game's table row the two lobby flags aren't relied on, and both hero and
  // difficulty are shown.
  const bool bKnown = DataManager::Instance().GetGameDataNowGame() != nullptr;
  const RankingItem::Shown shown{!bKnown || Lobby::ms_bNeedCharacterSelect, !bKnown || Lobby::ms_bNeedDifficultySelect};
  if (!m_grid) return;
  // The row filler holds its own copy of the list, so it doesn't depend on the reference into the
  // store.
  m_grid->Show<RankingItem>(m_objListItemTemplate, list.size(), [list, shown](RankingItem& row, std::size_t i) {
    row.SetRankItemData(i, *list[i], shown);
  });
  // This position stays if the player isn't in the list or GetCenterRow gives -1.
  m_grid->ScrollToStart();
  const auto own = std::ranges::find_if(list, [&store](const auto& rank) { return rank->m_IDX == store.m_lIdx; });
  if (own != list.end()) ShowOwnRow(static_cast<std::int32_t>(own - list.begin()));
}

// Uses m_grid unchecked: SetUIRankingList has tested and filled it before.
void Panel_Ranking::ShowOwnRow(std::int32_t iOwnRow) {
  const auto* panel = m_sc ? m_sc->object().get<engine::Panel>() : nullptr;
  if (panel == nullptr) return;
  const std::int32_t row =
      GetCenterRow(iOwnRow, static_cast<std::int32_t>(m_grid->Count()), m_grid->RowHeight(), panel->clipSize().y);
  if (row >= 0) m_grid->ScrollTo(static_cast<std::size_t>(row));
}

// With cells of 100, a view of 500 and 20 rows, row 1 has its middle at 150, within the first 250,
// and gives -1. Row 10 has 950 below its middle and is centred itself. Row 19 has only 50 left,
// 200 too few, so row 17 is centred and the view ends with the list.
std::int32_t Panel_Ranking::GetCenterRow(std::int32_t iOwnRow, std::int32_t iRows, float fCell, float fView) {
  const float below = (static_cast<float>(iOwnRow) + 0.5f) * fCell;  // from the list's top to the row's middle
  if (below <= fView / 2) return -1;
  const float rest = static_cast<float>(iRows) * fCell - below;
  if (rest >= fView / 2) return iOwnRow;
  return iOwnRow - static_cast<std::int32_t>(std::floor((fView / 2 - rest) / fCell));
}

}  // namespace client
