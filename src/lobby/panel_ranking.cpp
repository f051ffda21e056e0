#include "lobby/panel_ranking.h"

#include <cmath>

#include "engine/scene/description.h"
#include "engine/ui/grid.h"
#include "engine/ui/label.h"
#include "engine/ui/panel.h"
#include "engine/ui/scroll_view.h"
#include "lobby/lobby.h"
#include "lobby/string_ids.h"
#include "net/web/common_web_packet_process.h"
#include "net/web/recv_global_data.h"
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
  if (m_grid) m_listItem.Create(m_objListItemTemplate, &m_grid->object());
}

void Panel_Ranking::SetRankingList(bool bTopRanking) {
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
  const bool bKnown = DataManager::Instance().GetGameDataNowGame() != nullptr;
  const RankingItem::Shown shown{!bKnown || Lobby::ms_bNeedCharacterSelect, !bKnown || Lobby::ms_bNeedDifficultySelect};
  std::int32_t ownRow = -1;
  m_listItem.Show(list.size(), [&](RankingItem& row, std::size_t i) {
    row.SetRankItemData(i, *list[i], shown);
    if (list[i]->m_IDX == store.m_lIdx) ownRow = static_cast<std::int32_t>(i);
  });
  m_listItem.ScrollToStart();
  if (ownRow >= 0) ShowOwnRow(ownRow);
}

void Panel_Ranking::ShowOwnRow(std::int32_t iOwnRow) {
  const auto* panel = m_sc ? m_sc->object().get<engine::Panel>() : nullptr;
  if (panel == nullptr || !m_grid) return;
  const std::int32_t row =
      GetCenterRow(iOwnRow, static_cast<std::int32_t>(m_listItem.Count()), m_grid->cellHeight(), panel->clipSize().y);
  const RankingItem* item = row < 0 ? nullptr : m_listItem.At(static_cast<std::size_t>(row));
  if (item) m_sc->springTo(m_sc->positionCentering(item->object()));
}

std::int32_t Panel_Ranking::GetCenterRow(std::int32_t iOwnRow, std::int32_t iRows, float fCell, float fView) {
  const float below = (static_cast<float>(iOwnRow) + 0.5f) * fCell;  // from the list's top to the row's middle
  if (below <= fView / 2) return -1;
  const float rest = static_cast<float>(iRows) * fCell - below;
  if (rest >= fView / 2) return iOwnRow;
  return iOwnRow - static_cast<std::int32_t>(std::floor((fView / 2 - rest) / fCell));
}

}  // namespace client
