/*
 * Fills one scrolling list with the chosen game's scores, of friends or of everyone, and lets the
 * player add a friend by name. A change of tab moves the list's area; then Refresh shows what the
 * global store holds or first asks the server, and both ways end in the same step, which reads the
 * store. Adding a friend runs from the click over the request and the push message to a dialog,
 * whose callback refreshes the list.
 */
#include "lobby/raking_popup.h"

#include "engine/scene/description.h"
#include "engine/ui/input_field.h"
#include "engine/ui/label.h"
#include "engine/ui/panel.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/toggle.h"
#include "foundation/game_util.h"
#include "lobby/lobby.h"
#include "lobby/string_ids.h"
#include "net/web/common_web_packet_process.h"
#include "net/web/recv_global_data.h"
#include "screens/common/long_list.h"
#include "screens/common/string_ids.h"
#include "screens/people/friendship.h"
#include "screens/people/push_message.h"
#include "screens/people/ranking_item.h"
#include "tables/string_manager.h"
#include "tables/tell_player.h"
#include "ui/show_object.h"
#include "ui/window_manager.h"
#include "ui/windows/label_text.h"
#include "ui/windows/typed_name.h"

namespace client {

// The compiler can't check these strings. Tab1 is also compared by name in ChangeTab, so a tab
// renamed here has to be renamed there as well.
void RakingPopup::describe(engine::Description& d) {
  using C = RakingPopup;
  d.field("rankingItemTemplate", &C::rankingItemTemplate).field("itemRoot", &C::itemRoot);
  d.field("itemScrollView", &C::itemScrollView).field("objFriendAdd", &C::objFriendAdd);
  d.field("m_widgetRectFriendList", &C::m_widgetRectFriendList);
  d.field("m_widgetRectRankingList", &C::m_widgetRectRankingList);
  d.child("Tab1", &C::m_kFriendsTab);
  d.child("Tab1/On/Label", &C::m_labelTab1On).child("Tab1/Off/Label", &C::m_labelTab1Off);
  d.child("Tab2/On/Label", &C::m_labelTab2On).child("Tab2/Off/Label", &C::m_labelTab2Off);
  d.child("FriendAdd/AddButton/Label", &C::m_labelAdd).child("FriendAdd/Input", &C::m_kFriendTarget);
  d.operation("ChangeTab", &C::ChangeTab).operation("ClickAddFriend", &C::ClickAddFriend);
}

void RakingPopup::onCreate() {
  // A tab has one label for its on state and one for its off state; both get the same text, or it
  // would change with the click.
  SetLabelText(m_labelTab1On, string_id::FriendsTab);
  SetLabelText(m_labelTab1Off, string_id::FriendsTab);
  SetLabelText(m_labelTab2On, string_id::EveryoneTab);
  SetLabelText(m_labelTab2Off, string_id::EveryoneTab);
  SetLabelText(m_labelAdd, string_id::AddFriend);
  if (m_kFriendTarget) m_kFriendTarget->setPlaceholder(StringManager::GetString(string_id::FriendsName));
}

// --- tabs ---

void RakingPopup::ChangeTab() {
  const engine::Toggle* toggle = engine::Toggle::current();
  // A switch of tabs turns one toggle off and another on. Only the one that is now on counts, or
  // the tab being left would be handled too.
  if (toggle == nullptr || !toggle->value()) return;
  const std::string& name = toggle->object().name();
  const std::int32_t tab = name == "Tab1" ? kFriends : name == "Tab2" ? kTop : kNone;
  if (tab == kNone) return;
  // Done even when the tab stays the same: m_iTab starts as kFriends, so a first notice for Tab1
  // would otherwise leave the area unset.
  ShowArea(tab == kFriends ? m_widgetRectFriendList : m_widgetRectRankingList);
  if (tab == m_iTab) return;
  m_iTab = tab;
  Refresh();
  ShowObject(objFriendAdd, tab == kFriends);
}

// One scroll view serves both tabs. It takes over the place and size of the widget that marks the
// tab's area.
void RakingPopup::ShowArea(const engine::Ref<engine::Widget>& kArea) {
  auto* panel = itemScrollView ? itemScrollView->object().get<engine::Panel>() : nullptr;
  if (panel == nullptr || !kArea) return;
  panel->object().setLocalPosition(kArea->object().localPosition());
  panel->setClip({0, 0}, kArea->size());
  panel->setClipOffset({0, 0});
}

// --- the lists ---

void RakingPopup::Refresh() {
  m_kServer.HangUp();  // the other tab's answer comes too late
  RecvGlobalData& store = RecvGlobalData::Instance();
  const std::int32_t game = Lobby::GetNowGameID();
  const bool bTop = m_iTab == kTop;
  // Reads the store when it is called, so it serves stored data as well as data that has just
  // come. Without data the list stays as it is, which after a request means empty.
  const auto show = [this, bTop, &store] {
    RecvFriendData* data = bTop ? store.GetRecvRankDataNowGame() : store.GetRecvFriendDataNowGame();
    if (data) Fill(data->GetFriendDataList());
  };
  if (!(bTop ? store.GetNeedRankRefresh(game) : store.GetNeedFriendRefresh(game))) return show();
  Fill({});  // those of another tab or game would be taken for the asked ones
  m_kServer.Ask(
      [game, bTop, show](CommonWebPacketProcess& web, const ServerTalk::Answer& answer) {
        if (bTop) {
          web.Send_Packet_Rank(game, answer(show), answer.Failure());
        } else {
          web.Send_Packet_FriendList(game, eFriendListType::Friend, answer(show), answer.Failure());
        }
      },
      [this](int) { Failed(); });
}

// That the friends can't be had, the request tells by itself.
void RakingPopup::Failed() {
  if (m_iTab != kTop) return;
  WindowManager::OpenDialogPopup_Internet({});
  if (m_kFriendsTab) m_kFriendsTab->setValue(true);
}

void RakingPopup::Fill(const RecvFriendData::List& list) {
  if (!itemRoot) return;
  // The list is captured by value, since rows may be asked for after Fill has returned, when a
  // reference to its parameter would dangle.
  itemRoot->Show<RankingItem>(rankingItemTemplate, list.size(), [list](RankingItem& row, std::size_t i) {
    row.SetRankItemData(i, *list[i], {Lobby::ms_bNeedCharacterSelect, Lobby::ms_bNeedDifficultySelect});
  });
  itemRoot->ScrollToStart();
}

// --- a new friend ---

void RakingPopup::ClickAddFriend() {
  // m_bSendAddPacket holds off further clicks from AddFriend until the request fails or TellAdded
  // runs, so it stays set while the push message is being sent. The first check below that refuses
  // the name ends the click without a request.
  if (m_bSendAddPacket || !m_kFriendTarget) return;
  const std::string name = GetTypedName(m_kFriendTarget);
  if (name.empty()) return TellPlayer(string_id::NoSuchFriend, {});
  if (!GameUtil::IsStringOnlyWord(name)) return TellPlayer(string_id::OnlyPlainLetters, {});
  if (IsFriend(name)) return TellPlayer(string_id::FriendAlready, {});
  AddFriend(name);
}

void RakingPopup::AddFriend(const std::string& strName) {
  m_bSendAddPacket = true;
  m_kFriendServer.Ask(
      [this, strName](CommonWebPacketProcess& web, const ServerTalk::Answer& answer) {
        web.Send_Packet_FriendByName(strName, Lobby::GetNowGameID(),
                                     answer([this](const std::string& strFriend) { AddSuccess(strFriend); }),
                                     answer.Failure());
      },
      [this](int) { m_bSendAddPacket = false; });
}

void RakingPopup::AddSuccess(const std::string& strName) {
  SendPush(m_kFriendServer, strName, StringManager::GetString(string_id::IsYourFriendNow), [this] { TellAdded(); });
}

void RakingPopup::TellAdded() {
  m_bSendAddPacket = false;
  // The dialog may outlive this popup, so its callback holds a Ref that it checks and not a bare
  // pointer.
  WindowManager::OpenDialogPopup(ePopupType::Popup_OK, string_id::FriendsNow, [self = engine::Ref(this)] {
    if (!self) return;
    if (self->m_kFriendTarget) self->m_kFriendTarget->setText({}, engine::Notice::Silent);
    self->Refresh();
  });
}

}  // namespace client
