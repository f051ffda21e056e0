/*
 * Lists friends or followers page by page, and adds, deletes and gives presents to them.
 * LoadFriendData fills m_listFriendData from the global store, CreateList cuts the current page
 * out of it, and SetRow gives the rows callbacks that lead back to Give, AskDelete or AddFriend.
 * Adding goes through three steps, the request, a push message to the other player, and then a
 * reload. Requests share m_kServer, and AddFriend and DeleteFriend do nothing while it waits.
 */
#include "screens/people/panel_mmo_friend.h"

#include <algorithm>
#include <utility>

#include "engine/scene/description.h"
#include "engine/ui/input_field.h"
#include "engine/ui/label.h"
#include "foundation/callbacks.h"
#include "net/web/common_web_packet_process.h"
#include "net/web/recv_global_data.h"
#include "screens/common/tell.h"
#include "screens/people/friendship.h"
#include "screens/people/mmo_friend_list_item.h"
#include "screens/people/push_message.h"
#include "screens/people/string_ids.h"
#include "screens/people/tabs.h"
#include "screens/people/typed_text.h"
#include "services/advertisements.h"
#include "tables/string_manager.h"
#include "tables/tell_player.h"
#include "ui/show_object.h"
#include "ui/window_manager.h"
#include "ui/windows/label_text.h"
#include "ui/windows/typed_name.h"

namespace client {
namespace {

constexpr TabColors kTabColors{"#4799B2", "#E4E4E4"};
// For rows when m_colorItemBG is empty.
constexpr engine::Color kWhite{1, 1, 1, 1};

}  // namespace

void Panel_MMOFriend::describe(engine::Description& d) {
  WindowBase::describe(d);
  using C = Panel_MMOFriend;
  d.field("m_objListItemResource", &C::m_objListItemResource).field("m_colorItemBG", &C::m_colorItemBG);
  d.field("m_iItemCountInPage", &C::m_iItemCountInPage).field("m_listCategory", &C::m_listCategory);
  d.child("Window/List/Grid", &C::m_grid)
      .child("Window/Empty", &C::m_objEmpty)
      .child("Window/Group_Search/Input", &C::m_kInput);
  d.child("Window/Group_Page/Button_Previous", &C::m_objButtonPrevious);
  d.child("Window/Group_Page/Button_Next", &C::m_objButtonNext).child("Window/Group_Page/Label_Page", &C::m_labelPage);
  d.child("GiftInventoryPos", &C::m_objGiftInvenPos);
  d.operation("OnButtonCategory", &C::OnButtonCategory).operation("OnButtonFriendAdd", &C::OnButtonFriendAdd);
  d.operation("OnButtonPrevious", &C::OnButtonPrevious).operation("OnButtonNext", &C::OnButtonNext);
}

void Panel_MMOFriend::OpenWindow(const WindowArguments& kArguments) {
  // exchange stores the new callback before the old one runs, so an opener that is replaced still
  // hears that its window has ended.
  Call(std::exchange(m_funcOnClose, kArguments.funcClose));
  m_kServer.HangUp();
  m_kGift.Close();
  m_listItem.Create(m_objListItemResource, m_grid.get());
  if (m_kInput) m_kInput->setPlaceholder(StringManager::GetString(string_id::FriendsName));
  ClearInput(m_kInput);
  Advertisements::current().JustShow_Banner();
  // Comes before SetCategory, because LoadFriendData asks GetNeedFriendRefresh there.
  ReloadFriends();  // somebody may have a new name, and presents go by names
  // The category is the one already set, so without bForce SetCategory would return at once and
  // nothing would load.
  SetCategory(m_eCategory, true);
}

void Panel_MMOFriend::OnCloseWindow() {
  // The callback given to the picker in Give shows the banner, so the picker is closed before the
  // banner is hidden.
  m_kGift.Close();
  Advertisements::current().Hide_Banner();
  // Emptied before the call, so it runs once, and a callback that opens this window again can
  // leave a new one here.
  Call(std::exchange(m_funcOnClose, {}));
}

void Panel_MMOFriend::OnButtonClose() {
  // With the picker open the button closes only that; the window takes a second press.
  if (m_kGift.IsOpen()) return m_kGift.OnButtonClose();
  CloseWindow();
}

// --- the list ---

void Panel_MMOFriend::OnButtonCategory() {
  // The position of the tab is the category, so m_listCategory has to be in the order of
  // eFriendListType.
  const auto eType = static_cast<eFriendListType>(FindTouchedTab(m_listCategory));
  if (eType == m_eCategory) return;
  // Otherwise page 3 of the friends would lead to page 3 of the followers.
  m_iCurrPage = 1;
  SetCategory(eType, false);
}

void Panel_MMOFriend::SetCategory(eFriendListType eType, bool bForce) {
  if (!bForce && eType == m_eCategory) return;
  m_eCategory = eType;
  ChooseTab(m_listCategory, static_cast<std::size_t>(eType), kTabColors);
  LoadFriendData();
}

// What is known already shows until the server has answered, and stays where it doesn't.
void Panel_MMOFriend::LoadFriendData() {
  // Draws from the store first; the same method runs again when the answer has come.
  OnLoadFriendData();
  m_listItem.ScrollToStart();
  // Only the list of friends can be spared a request; the other category is asked for each time it
  // loads.
  if (m_eCategory == eFriendListType::Friend && !RecvGlobalData::Instance().GetNeedFriendRefresh(kVillage)) return;
  // The request keeps the category it was made for, while OnLoadFriendData reads m_eCategory when
  // the answer arrives, so a late answer still draws the category that shows by then.
  m_kServer.Ask([this, eType = m_eCategory](CommonWebPacketProcess& web, const ServerTalk::Answer& answer) {
    web.Send_Packet_FriendList(kVillage, eType, answer([this] { OnLoadFriendData(); }), answer.Failure());
  });
}

void Panel_MMOFriend::OnLoadFriendData() {
  RecvGlobalData& store = RecvGlobalData::Instance();
  // May be null, which gives an empty list.
  RecvFriendData* friends = store.GetRecvFriendData(kVillage);
  m_listFriendData = friends ? friends->GetFriendDataList(m_eCategory) : RecvFriendData::List();
  // Takes the player out of the window's own list, before CreateList counts the pages.
  std::erase_if(m_listFriendData, [&store](const auto& row) { return row->m_IDX == store.m_lIdx; });
  CreateList();
}

void Panel_MMOFriend::ShowPage(std::int32_t iPage) {
  // Not checked here, CreateList brings it into range.
  m_iCurrPage = iPage;
  CreateList();
  m_listItem.ScrollToStart();
}

// Works out the pages anew on each call. 31 friends at 15 a page make (31 + 14) / 15 = 3 pages,
// and page 3 starts at 30 and shows min(1, 15) = 1 row. Without friends it is still page 1 of 1,
// with no rows.
void Panel_MMOFriend::CreateList() {
  const auto iCount = static_cast<std::int32_t>(m_listFriendData.size());
  // At least 1, since the scene may set 0 and the next line divides by it.
  const std::int32_t iRows = std::max(m_iItemCountInPage, 1);
  const std::int32_t iMaxPage = std::max((iCount + iRows - 1) / iRows, 1);
  m_iCurrPage = std::clamp(m_iCurrPage, 1, iMaxPage);  // the last page may have lost its only friend
  const std::int32_t iFirst = iRows * (m_iCurrPage - 1);
  m_listItem.Show(static_cast<std::size_t>(std::min(iCount - iFirst, iRows)),
                  [this, iFirst](MMOFriendListItem& row, std::size_t i) {
                    SetRow(row, m_listFriendData[static_cast<std::size_t>(iFirst) + i], i);
                  });
  ShowObject(m_objEmpty, iCount == 0);
  SetLabelText(m_labelPage, std::to_string(m_iCurrPage) + " / " + std::to_string(iMaxPage));
  ShowObject(m_objButtonPrevious, m_iCurrPage > 1);
  ShowObject(m_objButtonNext, m_iCurrPage < iMaxPage);
}

void Panel_MMOFriend::SetRow(MMOFriendListItem& kItem, const FriendObjectPtr& kFriend, std::size_t uPlace) {
  // uPlace counts within the page, so each page starts with the first colour. With two colours,
  // place 3 takes number 1.
  const engine::Color color = m_colorItemBG.empty() ? kWhite : m_colorItemBG[uPlace % m_colorItemBG.size()];
  if (m_eCategory == eFriendListType::Friend) {
    kItem.SetFriendListItem(
        kFriend, string_id::Give, [this](MMOFriendListItem& row) { Give(*row.GetFriendData()); },
        [this](MMOFriendListItem& row) { AskDelete(row.GetFriendData()); }, color);
  } else {
    // Someone outside the friends can be followed but not deleted, hence the empty callback.
    kItem.SetFriendListItem(
        kFriend, string_id::Follow, [this](MMOFriendListItem& row) { AddFriend(row.GetFriendData()->m_strNick_Real); },
        {}, color);
  }
  // Set with every fill, so the mark stays with the person when another page or list moves into
  // the rows.
  kItem.SetSelect(kFriend->m_IDX == m_lGiftTarget);
}

// --- adding ---

void Panel_MMOFriend::OnButtonFriendAdd() { AddFriend(GetTypedName(m_kInput)); }

// Serves both the typed name and the follow button of a row. The name is checked here first, so a
// faulty one or that of a friend costs no request.
void Panel_MMOFriend::AddFriend(const std::string& strNickname) {
  if (m_kServer.IsWaiting()) return;
  if (const std::int64_t lFault = FindNicknameFault(strNickname)) return TellPlayer(lFault, {});
  if (IsFriend(strNickname)) return TellPlayer(string_id::FriendAlready, {});
  const auto added = [this](const std::string& strAdded) { OnFriendAddSuccess(strAdded); };
  m_kServer.Ask([strNickname, added](CommonWebPacketProcess& web, const ServerTalk::Answer& answer) {
    web.Send_Packet_FriendByName(strNickname, kVillage, answer(added), answer.Failure());
  });
}

void Panel_MMOFriend::OnFriendAddSuccess(const std::string& strNickname) {
  // The list waits for the push to end. SendPush calls back after a failure too, so a friend who
  // couldn't be told still appears.
  SendPush(m_kServer, strNickname, StringManager::GetString(string_id::TellAdded), [this] { OnPushSuccess(); });
}

void Panel_MMOFriend::OnPushSuccess() {
  ClearInput(m_kInput);
  ReloadFriends();
  // Among the friends the new row is message enough; elsewhere the player is told, and the list
  // loads after that.
  if (m_eCategory == eFriendListType::Friend) return LoadFriendData();
  TellPlayer(string_id::FriendAdded, IfAlive(this, &Panel_MMOFriend::LoadFriendData));
}

// --- deleting ---

void Panel_MMOFriend::AskDelete(const FriendObjectPtr& kFriend) {
  const std::string question = kFriend->m_strNick + "\n\n" + StringManager::GetString(string_id::AskRemoveFriend);
  // The friend is bound to the question, so the answer concerns him even if the rows have changed
  // meanwhile. IfAlive is there because the popup may outlast the window.
  WindowManager::OpenDialogPopup(ePopupType::Popup_Yesno, question, {},
                                 IfAlive(this, &Panel_MMOFriend::DeleteFriend, kFriend));
}

void Panel_MMOFriend::DeleteFriend(const FriendObjectPtr& kFriend) {
  if (m_kServer.IsWaiting()) return;
  m_kServer.Ask(
      [this, kFriend](CommonWebPacketProcess& web, const ServerTalk::Answer& answer) {
        web.Send_Packet_FriendDel(kFriend->m_IDX, answer([this, kFriend] { OnDeleteSuccess(kFriend); }),
                                  answer.Failure());
      },
      [this](int iResult) {
        ReloadFriends();  // without an answer he may have gone all the same
        // Here the rows stay as they are; after any other error they are loaded again once the
        // message is closed.
        if (iResult == ServerTalk::kLost) return WindowManager::OpenDialogPopup_Internet({});
        CommonWebPacketProcess::ShowError({}, iResult, IfAlive(this, &Panel_MMOFriend::LoadFriendData));
      });
}

void Panel_MMOFriend::OnDeleteSuccess(const FriendObjectPtr& kFriend) {
  // Drops the row without asking the server again. If 16 friends become 15 while page 2 shows,
  // CreateList goes back to page 1.
  std::erase(m_listFriendData, kFriend);
  CreateList();
}

// --- gifts ---

void Panel_MMOFriend::Give(const FriendObject& kFriend) {
  if (!m_objGiftInvenPos) return;
  // The picker may end after this window, so the callback checks its reference before it touches
  // the window. It undoes the two steps below: banner and mark.
  m_kGift.Open(*m_objGiftInvenPos, kFriend.m_strNick_Real, [self = engine::Ref(this)] {
    if (!self) return;
    Advertisements::current().JustShow_Banner();
    self->SetGiftTarget(0);
  });
  // Where the picker didn't open, banner and mark stay as they were.
  if (!m_kGift.IsOpen()) return;
  Advertisements::current().Hide_Banner();
  SetGiftTarget(kFriend.m_IDX);
}

void Panel_MMOFriend::SetGiftTarget(std::int64_t lUserIDX) {
  m_lGiftTarget = lUserIDX;
  // Changes only the marks of the rows that exist, without filling them again, so the list doesn't
  // scroll.
  for (std::size_t i = 0; i < m_listItem.Count(); ++i) {
    MMOFriendListItem* row = m_listItem.At(i);
    if (row) row->SetSelect(row->GetFriendData()->m_IDX == lUserIDX);
  }
}

}  // namespace client
