/*
 * Lists the player's mail and takes all of it at once. Opening the panel asks the server for the
 * list, and the answer makes Refresh build the rows from the shared store. Taking all goes through
 * up to three steps: reading the inventory if it is out of date, checking for room, and sending
 * the request, after which the list is read again. Panel_MMOPost puts the same panel into a
 * window.
 */
#include "screens/mail/panel_post.h"

#include <algorithm>
#include <utility>

#include "engine/scene/description.h"
#include "engine/ui/label.h"
#include "foundation/client_front.h"
#include "net/web/common_web_packet_process.h"
#include "net/web/recv_global_data.h"
#include "screens/common/long_list.h"
#include "screens/common/purchase.h"
#include "screens/mail/post_item.h"
#include "screens/mail/string_ids.h"
#include "services/advertisements.h"
#include "tables/game_table_data_util.h"
#include "ui/panel_changer.h"
#include "ui/show_object.h"
#include "ui/top_title.h"
#include "ui/window_manager.h"
#include "ui/windows/label_text.h"

namespace client {

void Panel_Post::describe(engine::Description& d) {
  PanelBase::describe(d);
  using C = Panel_Post;
  d.field("m_objItemResource", &C::m_objItemResource).field("itemRoot", &C::itemRoot);
  d.field("emptyObject", &C::emptyObject).field("labelEmpty", &C::labelEmpty);
  d.field("m_objButtonGetAll", &C::m_objButtonGetAll);
  d.child("BG/Title_Label", &C::m_labelTitle).child("BG/Label", &C::m_labelInfo);
  d.child("BG/Button_GetAll/Label", &C::m_labelGetAll).operation("OnButtonGetAll", &C::OnButtonGetAll);
}

void Panel_Post::onEnable() {
  // The first panel to be enabled holds the place, and a second one leaves it alone.
  if (!Instance) Instance = this;
}

void Panel_Post::onDisable() {
  // Only the holder gives it up, so hiding another panel of this class doesn't clear it.
  if (Instance == this) Instance.reset();
}

void Panel_Post::SetUIString() {
  SetLabelText(m_labelTitle, string_id::Mail);
  SetLabelText(m_labelInfo, string_id::MailIsKept);
  SetLabelText(m_labelGetAll, string_id::TakeAllMail);
  SetLabelText(labelEmpty, string_id::NoMail);
}

void Panel_Post::OpenPanel(OnCommonFunc funcOnClose) {
  ClientFront::current().SetEnablePad(false);
  PanelBase::OpenPanel(std::move(funcOnClose));
  SetUIString();
  // Has to come before the name is switched off, or ClosePanel would restore the wrong state.
  TopTitle::KeepShowGameName();
  TopTitle::SetTitleText(string_id::Mail);
  TopTitle::ShowGameName(false);
  Advertisements::current().JustShow_Banner();
  // Each opening asks anew; the rows follow when the answer arrives.
  SendPostList();
}

bool Panel_Post::ClosePanel(bool bImmediate, bool bNotify) {
  TopTitle::RestoreShowGameName();
  Advertisements::current().Hide_Banner();
  return PanelBase::ClosePanel(bImmediate, bNotify);
}

void Panel_Post::ClickBButton() { PanelChanger::ClosePanel(); }

// --- the list ---

void Panel_Post::SendPostList(bool bSilent) {
  // Raised before asking, so that the list from before isn't taken for current.
  RecvGlobalData::Instance().SetNeedRefreshPost(true);
  ReadOwnedInDoubt();
  m_kServer.Ask([this, bSilent](CommonWebPacketProcess& web, const ServerTalk::Answer& answer) {
    web.Send_Packet_PostList(answer([this] { Refresh(); }), answer.Failure(), bSilent);
  });
}

void Panel_Post::Refresh() {
  const std::vector<PostObject>& mails = RecvGlobalData::Instance().GetRecvPostData().m_listDatas;
  ShowObject(emptyObject, mails.empty());
  ShowObject(m_objButtonGetAll, !mails.empty());
  if (!itemRoot) return;
  // The list is copied into the function that fills the rows, so the two stay in step with the
  // count given here even if the store's list is replaced later.
  itemRoot->Show<PostItem>(m_objItemResource, mails.size(),
                           [mails](PostItem& row, std::size_t i) { row.SetPostItemData(mails[i], i); });
}

// --- taking all ---

void Panel_Post::OnButtonGetAll() {
  // A second touch while an answer is pending is ignored, so the mail isn't asked for twice.
  if (IsWaiting()) return;
  const RecvGlobalData& store = RecvGlobalData::Instance();
  if (store.GetPostCount() == 0) {
    WindowManager::OpenDialogPopup(ePopupType::Popup_OK, string_id::NothingToTake);
    return;
  }
  // Room is judged by the items in the store, so these are read first when they are marked as out
  // of date.
  if (!store.GetNeedRefresMMOItemData()) return CheckPostChoiceAll();
  m_kServer.Ask([this](CommonWebPacketProcess& web, const ServerTalk::Answer& answer) {
    web.Send_Packet_InvenItemList(answer([this] { CheckPostChoiceAll(); }), true);
  });
}

// Whether at least one of them can be taken.
void Panel_Post::CheckPostChoiceAll() {
  RecvGlobalData& store = RecvGlobalData::Instance();
  // Whether a mail can be taken without a free place in the bag. What isn't an item always can. An
  // item has to stack, and with 5 left on its stacks a mail of 3 passes. An item missing from the
  // tables doesn't.
  const auto fits = [&store](const PostObject& mail) {
    if (mail.m_type != static_cast<std::int32_t>(ePostType::Item)) return true;
    const auto* item = GameTableDataUtil::GetGameData<Data_Item>(mail.m_iItemID);
    return item && item->Overlap > 1 && store.GetMMOItemEmptyCount(mail.m_iItemID) > mail.m_value;
  };
  const bool bRoom = store.m_iMaxInvenCount > store.GetMMOInvenCount();
  // One free place or one fitting mail is enough to send the request; only when there is neither
  // is the player asked about a bigger bag.
  if (bRoom || std::ranges::any_of(store.GetRecvPostData().m_listDatas, fits)) return PostChoiceAll();
  WindowManager::OpenNeedBagExtend();
}

void Panel_Post::PostChoiceAll() {
  m_kServer.Ask(
      [this](CommonWebPacketProcess& web, const ServerTalk::Answer& answer) {
        // The list is read again after success and after failure, the second time silently, so the
        // rows show what the server still holds.
        web.Send_Packet_PostChoiceAll(answer([this] { SendPostList(); }), answer.Failure());
      },
      [this](int) { SendPostList(true); });
}

// --- in the village ---

void Panel_MMOPost::describe(engine::Description& d) {
  WindowBase::describe(d);
  d.child("Post", &Panel_MMOPost::m_kPost);
}

void Panel_MMOPost::OpenWindow(const WindowArguments& kArguments) {
  m_funcOnClose = kArguments.funcClose;
  // The inner panel gets no function of its own, as the window keeps the caller's and calls it on
  // closing.
  if (m_kPost) m_kPost->OpenPanel({});
}

void Panel_MMOPost::OnCloseWindow() {
  // Closing the window doesn't go through the inner panel's ClosePanel here, so the banner that
  // its OpenPanel showed is hidden separately.
  Advertisements::current().Hide_Banner();
  // The member is emptied before the call, so the function runs once, and a new one set during it
  // by opening the window again isn't lost.
  Call(std::exchange(m_funcOnClose, {}));
}

}  // namespace client
