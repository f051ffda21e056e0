/*
 * Runs the ready screen itself: it sets the screen up on opening, takes it down on closing,
 * decides where the back button leads and shows the player's own rank. OpenPanel clears what the
 * last visit left, draws the items, then asks for outdated data, so the screen can be seen before
 * the server answers. The rank comes through AskRanking, which ends in SetRankingItem directly or
 * after the answer.
 */
#include "lobby/panel_ready.h"

#include <utility>

#include "engine/scene/description.h"
#include "engine/ui/grid.h"
#include "engine/ui/label.h"
#include "engine/ui/sprite_widget.h"
#include "lobby/common_game_manager_util.h"
#include "lobby/lobby.h"
#include "lobby/lobby_view.h"
#include "lobby/ready_item.h"
#include "lobby/result_popup.h"
#include "lobby/string_ids.h"
#include "lockstep/play/lockstep_manager.h"
#include "lockstep/play/relay_manager.h"
#include "net/web/common_web_packet_process.h"
#include "net/web/recv_global_data.h"
#include "screens/people/ranking_item.h"
#include "services/advertisements.h"
#include "ui/show_object.h"
#include "ui/top_title.h"
#include "ui/window_manager.h"
#include "ui/windows/label_text.h"

namespace client {

void Panel_Ready::describe(engine::Description& d) {
  LobbyPanel::describe(d);
  using C = Panel_Ready;
  d.field("spritePortate", &C::spritePortate).field("m_objItemResource", &C::m_objItemResource);
  d.field("labelTitleName", &C::labelTitleName).field("spriteChoiseItem", &C::spriteChoiseItem);
  d.field("labelChoiseItem", &C::labelChoiseItem).field("labelChoiseItemDesc", &C::labelChoiseItemDesc);
  d.field("labelChoiseItemNextLevel", &C::labelChoiseItemNextLevel);
  d.field("labelChoiseItemCounter", &C::labelChoiseItemCounter).field("labelChoiseItemCoin", &C::labelChoiseItemCoin);
  d.field("labelBuyItemButton", &C::labelBuyItemButton).field("k1pReady", &C::k1pReady).field("k2pReady", &C::k2pReady);
  d.child("Items/Label_Tip", &C::m_labelTip).child("Items/Grid_Button", &C::m_kItemGrid);
  d.child("Items/Grid_Button/ItemAD", &C::m_kItemAD);
  d.child("Group_Ranking", &C::m_objGroupRanking).child("Group_Ranking/RankingItem", &C::m_kRankingItem);
  d.child("Group_Ranking/Label_Caption", &C::m_labelRanking);
  d.operation("SelectItem", &C::SelectItem).operation("OnLevelUpButton", &C::OnLevelUpButton);
  d.operation("OnReadyButton", &C::OnReadyButton).operation("OnButtonRanking", &C::OnButtonRanking);
  d.operation("OpenShopPanel_Coin", &C::OpenShopPanel_Coin);
}

void Panel_Ready::onCreate() {
  PanelBase::onCreate();
  Instance = this;
  SetLabelText(labelTitleName, string_id::Items);
  SetLabelText(m_labelTip, string_id::ItemsTip);
  SetLabelText(m_labelRanking, string_id::Ranking);
  // The rows are created under the grid's object, which is also what FitItems scales.
  if (m_kItemGrid) readyItems.Create(m_objItemResource, &m_kItemGrid->object());
}

// Looked up afresh at each call, so callers don't hold on to data of an earlier game. Either
// pointer can be null; test the result before using it.
Panel_Ready::Game Panel_Ready::GetGame() {
  return {DataManager::Instance().GetGameDataNowGame(), RecvGlobalData::Instance().GetRecvGameDataNowGame()};
}

// --- opening and closing ---

void Panel_Ready::OpenPanel(OnCommonFunc funcOnClose) {
  CommonGameManagerUtil::ReserveUserData();
  Show(std::move(funcOnClose));
  // HasLaunched reads both flags. Left set from the last game, they would block the start and the
  // back button.
  m_bStartMovie = m_bSendReady = false;
  // The pictures count from 1: hero 0 gets "profile_pic_01".
  if (spritePortate) spritePortate->setSprite("profile_pic_0" + std::to_string(Lobby::ms_iSelectCharacter + 1));
  const Game game = GetGame();
  if (!game) return;
  if (m_kItemAD) m_kItemAD->object().setActive(Advertisements::ms_bUseAD && !game.kRow->m_bBattle);
  // SelectItem takes a second choice of the same item as an order to buy it. Without this reset,
  // reopening the screen with item 0 still selected would go on to a purchase.
  m_iSelectItem = -1;
  RefreshUI();
  SelectItem(0);
  FitItems();
  // RecvReady flips these marks instead of setting them, so both have to start switched off.
  ShowObject(k1pReady, false);
  ShowObject(k2pReady, false);
  ReadWhatIsInDoubt();
  AskRanking();
  Advertisements& adverts = Advertisements::current();
  // The count runs across games and starts again from 0 once it has led to an advert.
  if (ResultPopup::ms_iResultCallCount >= Advertisements::ms_iInterstiCount) {
    ResultPopup::ms_iResultCallCount = 0;
    adverts.Show_Intersiti();
  }
  adverts.JustShow_Banner();
}

void Panel_Ready::ShowTitle() {
  SetTitle(string_id::GetReady);
  if (LockStepManager::ms_singleGame) TopTitle::ShowButtonHome(true);
}

bool Panel_Ready::ClosePanel(bool bImmediate, bool bNotify) {
  // Asked before the base class closes the panel, so a repeated call during closing leaves the
  // home button alone.
  if (!IsClosing() && bNotify) TopTitle::ShowButtonHome(false);
  Advertisements::current().Hide_Banner();
  return LobbyPanel::ClosePanel(bImmediate, bNotify);
}

// Alone, the player just goes back. In a room the guest leaves it, while the master sends the
// request to return to the hero choice. After the launch the button does nothing.
void Panel_Ready::ClickBButton() {
  if (HasLaunched()) return;
  if (LockStepManager::ms_singleGame) return GoBack();
  if (!RelayManager::ms_bMaster) return LeaveRoom();
  if (LobbyView::Instance) LobbyView::Instance->Send_GoCharacterSelect();
}

// --- the own rank ---

void Panel_Ready::AskRanking() {
  const std::int32_t game = Lobby::GetNowGameID();
  if (!RecvGlobalData::Instance().GetNeedRankByMyRankRefresh(game)) return SetRankingItem();
  // Hidden until the answer is there, so no outdated rank is seen; after a failure it stays
  // hidden.
  ShowObject(m_objGroupRanking, false);
  m_kServer.Ask(
      [this, game](CommonWebPacketProcess& web, const ServerTalk::Answer& answer) {
        web.Send_Packet_MyRank(game, answer([this] { SetRankingItem(); }), answer.Failure());
      },
      [](int) { WindowManager::OpenDialogPopup_Internet({}); });
}

void Panel_Ready::SetRankingItem() {
  const RecvGlobalData& store = RecvGlobalData::Instance();
  const FriendObjectPtr mine = store.GetMyRank();
  ShowObject(m_objGroupRanking, mine != nullptr);
  if (mine == nullptr || !m_kRankingItem) return;
  // A copy, since the changes below are for display only and mustn't reach the store.
  FriendObject row = *mine;
  row.m_strNick = row.m_strNick_Real = store.m_strNickname;
  row.m_isMe = true;
  // Without a score there is no rank to show, so the row describes the coming game instead. The
  // numbers are shifted for the row: hero 2 becomes 3, difficulty level 3 becomes 2.
  if (row.m_Score <= 0) {
    row.m_iRank = -1;
    row.m_Score = 0;
    row.m_iCharNum = Lobby::ms_iSelectCharacter + 1;
    row.m_iDifficulty = CommonGameManagerUtil::ms_iDifficultyLevel - 1;
  }
  m_kRankingItem->SetRankItemData(1, row, {Lobby::ms_bNeedCharacterSelect, Lobby::ms_bNeedDifficultySelect});
}

void Panel_Ready::OnButtonRanking() { WindowManager::OpenRankingPopup(false); }

}  // namespace client
