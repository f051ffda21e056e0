/*
 * Shows posts page by page. LoadData draws a page from what RecvGlobalData keeps, or asks the
 * server first, and both ways end in UpdateUIFeed, which fills the rows and sets the buttons.
 * m_eCurrFeedType has to be right before that, as it chooses the request as well as the store that
 * is read afterwards. While an answer is awaited, the list of all posts is empty, but that of the
 * own posts shows the first page already known.
 */
#include "screens/people/feed_lists.h"

#include "engine/scene/description.h"
#include "engine/ui/label.h"
#include "engine/ui/tween_player.h"
#include "foundation/client_front.h"
#include "net/web/common_web_packet_process.h"
#include "net/web/recv_global_data.h"
#include "screens/people/feed_items.h"
#include "screens/people/panel_mmo_feed.h"
#include "ui/show_object.h"
#include "ui/windows/label_text.h"
#include "village/signs/sign_tweens.h"

namespace client {

void FeedPages::describe(engine::Description& d) {
  using C = FeedPages;
  d.field("m_playPopup", &C::m_playPopup).field("m_objFeedItemResource", &C::m_objFeedItemResource);
  d.child("List/Table", &C::m_table).child("Group_Page/Label_Page", &C::m_labelPage);
  d.child("Group_Page/Button_Previous", &C::m_objButtonPrevious).child("Group_Page/Button_Next", &C::m_objButtonNext);
  d.child("Empty", &C::m_objEmpty);
  d.operation("OnButtonPrevious", &C::OnButtonPrevious).operation("OnButtonNext", &C::OnButtonNext);
}

void FeedPages::PlayOpening() {
  // Stands before the test for the tween, since the rows are needed without an animation too.
  m_listItem.Create(m_objFeedItemResource, m_table.get());
  if (!m_playPopup) return;
  ShowStart(*m_playPopup);
  m_playPopup->playForward();
}

// An answer to what was asked before draws nothing any more.
void FeedPages::LoadData(std::int32_t iPage, bool bReload) {
  // Needed even if nothing is asked now, or a late answer would turn the list back to the page
  // wanted before.
  m_kServer.HangUp();
  if (!bReload) return UpdateUIFeed(iPage);
  const eFeedType eType = m_eCurrFeedType;
  const std::int64_t lUserIDX = m_lTargetUserIDX;
  const auto draw = [this, iPage] { UpdateUIFeed(iPage); };
  m_kServer.Ask(
      [=](CommonWebPacketProcess& web, const ServerTalk::Answer& answer) {
        if (eType == eFeedType::User) {
          web.Send_Packet_UserFeedList(lUserIDX, iPage, answer(draw), answer.Failure());
        } else {
          web.Send_Packet_FeedList(eType, iPage, answer(draw), answer.Failure());
        }
      },
      [this](int iResult) { OnFeedListFail(iResult); });
}

// A failed request leaves m_iPage as it was, because LoadData does not set it; the buttons go on
// counting from there.
void FeedPages::OnFeedListFail(int iResult) {
  if (iResult == ServerTalk::kLost) return ClientFront::current().OpenDialogPopup_Internet({});
  CommonWebPacketProcess::ShowError({}, iResult);
}

void FeedPages::ClearList() {
  m_listItem.Show(0, [](FeedItem&, std::size_t) {});
  // Whether there are no posts is not known before the next draw, so the sign for an empty list is
  // hidden until then.
  ShowObject(m_objEmpty, false);
}

void FeedPages::UpdateUIFeed(std::int32_t iPage) {
  m_iPage = iPage;
  RecvFeedData& feeds = RecvGlobalData::Instance().GetRecvFeedData(m_eCurrFeedType);
  const RecvFeedData::Page* page = feeds.GetFeedData(iPage);
  // Without a page the count is 0, so the null pointer is not read and the sign for an empty list
  // shows below.
  m_listItem.Show(page ? page->size() : 0, [page](FeedItem& row, std::size_t i) { row.SetFeedItem((*page)[i]); });
  m_listItem.ScrollToStart();
  ShowObject(m_objEmpty, page == nullptr);
  ShowObject(m_objButtonPrevious, iPage > 0);
  ShowObject(m_objButtonNext, iPage < feeds.GetNextPage());
  // Pages count from 0 but are shown from 1: page 0 reads "1".
  SetLabelText(m_labelPage, std::to_string(iPage + 1));
}

void FeedPages::OnButtonPrevious() {
  if (m_iPage > 0) LoadData(m_iPage - 1, false);
}

void FeedPages::OnButtonNext() {
  const RecvFeedData& feeds = RecvGlobalData::Instance().GetRecvFeedData(m_eCurrFeedType);
  const std::int32_t iNext = feeds.GetNextPage();
  if (m_iPage >= iNext) return;
  // With iNext 2, the step from page 0 to 1 draws what is stored. The step from page 1 to 2
  // reaches the last page known, so the server is asked if it has more.
  const bool bLast = m_iPage + 1 == iNext;
  LoadData(m_iPage + 1, bLast && feeds.HasNextPage());
}

FeedItem* FeedPages::FindFeedItem(std::int64_t lFeedIDX) const {
  return m_listItem.Find([lFeedIDX](const FeedItem& row) { return row.GetData()->m_IDX == lFeedIDX; });
}

void FeedPages::UpdateFeedItem(std::int64_t lFeedIDX) {
  FeedItem* item = FindFeedItem(lFeedIDX);
  if (item == nullptr) return;
  item->UpdateUIFeedItem();
  // Redrawing can change the height of the row, and the rows below have to follow.
  m_listItem.Layout();
}

void FeedPages::RemoveFeedItem(std::int64_t lFeedIDX) {
  FeedItem* item = FindFeedItem(lFeedIDX);
  if (item == nullptr) return;
  m_listItem.Hide(*item);
  // The test accepts any row, so Find returns null only when none is left.
  ShowObject(m_objEmpty, !m_listItem.Find([](const FeedItem&) { return true; }));
}

// --- all posts, or those of one user ---

void MMOFeedContents_FeedList::OpenFeedList(std::int64_t lUserIDX) {
  // Set before the list is opened, because LoadData reads it for the request.
  m_lTargetUserIDX = lUserIDX;
  OpenFeedList(eFeedType::User, true);
}

void MMOFeedContents_FeedList::OpenFeedList(eFeedType eType, bool bReload) {
  // Has to be worked out before m_eCurrFeedType is overwritten. Another type plays the opening
  // again and starts at page 0, since the old page number means nothing in it.
  const bool bOther = eType != m_eCurrFeedType;
  if (bOther || !object().activeSelf()) PlayOpening();
  m_eCurrFeedType = eType;
  if (bReload || bOther) m_iPage = 0;
  ClearList();
  LoadData(m_iPage, bReload);
}

// --- the own posts ---

void MMOFeedContents_MyFeed::describe(engine::Description& d) {
  FeedPages::describe(d);
  d.operation("OnButtonNewFeed", &MMOFeedContents_MyFeed::OnButtonNewFeed);
}

// What is known shows at once.
void MMOFeedContents_MyFeed::OpenMyFeed(bool bReload) {
  if (!object().activeSelf()) PlayOpening();
  // This also sets m_iPage to 0, so the request below is for the first page. Without bReload the
  // list comes back on the page where it was left.
  if (bReload) UpdateUIFeed(0);
  LoadData(m_iPage, bReload);
}

void MMOFeedContents_MyFeed::OnButtonNewFeed() {
  if (!Panel_MMOFeed::instance) return;
  // RefreshAllFeed sets the lists back to page 0 first. Then a published post loads that page from
  // the server, while a page closed without one draws it from the store.
  Panel_MMOFeed::instance->OpenFeedInput({}, [self = engine::Ref(this)](bool bPublished) {
    if (Panel_MMOFeed::instance) Panel_MMOFeed::instance->RefreshAllFeed();
    if (self) self->OpenMyFeed(bPublished);
  });
}

}  // namespace client
