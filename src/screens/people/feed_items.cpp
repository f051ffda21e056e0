/*
 * Fills the rows for posts and comments and sends what the player does with them to the server.
 * SetFeedItem and SetFeedCommentItem bind a row to its record, and the buttons read that record
 * without asking whether there is one, so binding comes first. After an accepted like or report
 * OnChanged redraws the counts and lets the panel refresh its lists. Deleting goes another way: a
 * post is deleted through the panel, a comment by its own row, which then tells the list through a
 * callback.
 */
#include "screens/people/feed_items.h"

#include <utility>

#include "engine/core/text.h"
#include "engine/scene/description.h"
#include "engine/ui/anchor.h"
#include "engine/ui/label.h"
#include "engine/ui/sprite_widget.h"
#include "engine/ui/toggle.h"
#include "foundation/client_front.h"
#include "net/web/common_web_packet_process.h"
#include "net/web/recv_global_data.h"
#include "screens/common/tell.h"
#include "screens/people/panel_mmo_feed.h"
#include "screens/people/rank_pictures.h"
#include "screens/people/string_ids.h"
#include "shell/server_info/server_info.h"
#include "tables/string_manager.h"
#include "tables/tell_player.h"
#include "ui/show_object.h"
#include "ui/widgets/emoji_label.h"
#include "ui/window_manager.h"
#include "ui/windows/label_text.h"

namespace client {
namespace {

constexpr std::int32_t kMostCounted = 999;

void Tell(int iResult) { TellError(iResult); }

}  // namespace

// --- what posts and comments share ---

void FeedEntryItem::describe(engine::Description& d) {
  using C = FeedEntryItem;
  d.field("m_texturePortrait", &C::m_texturePortrait).field("m_labelName", &C::m_labelName);
  d.field("m_labelRegDate", &C::m_labelRegDate).field("m_kMessage", &C::m_kMessage);
  d.field("m_kUpdateAnchorTarget", &C::m_kUpdateAnchorTarget);
}

void FeedEntryItem::ShowEntry(const FeedEntry& kEntry, const std::string& strMessage) {
  SetLabelText(m_labelName, kEntry.m_strName);
  SetLabelText(m_labelRegDate, kEntry.m_kRegDate.format("yyyy-MM-dd"));
  if (m_kMessage) m_kMessage->SetLabelText(strMessage);
  // Comes after the text has been set, since its new height moves what is anchored around it.
  for (const auto& anchor : m_kUpdateAnchorTarget) {
    if (anchor) anchor->update();
  }
}

void FeedEntryItem::OpenProfile(const FeedEntry& kEntry) {
  WindowManager::OpenProfile(kEntry.m_lUserIDX, kEntry.m_strName);
}

bool FeedEntryItem::IsMine(const FeedEntry& kEntry) { return kEntry.m_lUserIDX == RecvGlobalData::Instance().m_lIdx; }

// --- posts ---

void FeedItem::describe(engine::Description& d) {
  // A static describe hides that of the base, so the shared fields have to be added by hand.
  FeedEntryItem::describe(d);
  using C = FeedItem;
  d.field("m_labelLikeCount", &C::m_labelLikeCount).field("m_labelCommentsCount", &C::m_labelCommentsCount);
  d.field("m_labelReportCount", &C::m_labelReportCount).field("m_toggleLike", &C::m_toggleLike);
  d.field("m_objButtonInvite", &C::m_objButtonInvite).field("m_objGroupButtons", &C::m_objGroupButtons);
  d.field("m_spriteRankIcon", &C::m_spriteRankIcon);
  d.operation("OnButtonLike", &C::OnButtonLike).operation("OnButtonReport", &C::OnButtonReport);
  d.operation("OnButtonDelete", &C::OnButtonDelete).operation("OnButtonDetail", &C::OnButtonDetail);
  d.operation("OnButtonProfile", &C::OnButtonProfile);
}

// Nothing at all for 0 or less, so a post without likes has an empty label; 999 gives "999" and
// 1000 gives "999+".
std::string FeedItem::GetCountString(std::int32_t iCount) {
  if (iCount <= 0) return {};
  return iCount > kMostCounted ? std::to_string(kMostCounted) + "+" : std::to_string(iCount);
}

void FeedItem::SetFeedItem(const FeedObjectPtr& kData) {
  // A row is used again for other posts, and a late answer about the former one would run
  // OnChanged on the new one. The same post keeps its request.
  if (m_kData != kData) m_kServer.HangUp();
  m_kData = kData;
  ShowAuthor(m_kData->m_lUserIDX);
  ShowObject(m_objGroupButtons, IsMine(*m_kData));
  UpdateUIFeedItem();
}

void FeedItem::UpdateUIFeedItem() {
  if (!m_kData) return;
  ShowEntry(*m_kData, m_kData->m_strMessage);
  ShowCounts();
  ShowSprite(m_spriteRankIcon, GetMedal(RecvFeedData::GetRank(m_kData->m_IDX)));
}

void FeedItem::ShowCounts() {
  // Silent, because this is the known state being drawn and not a touch of the player.
  if (m_toggleLike) m_toggleLike->setValue(m_kData->m_bLike, engine::Notice::Silent);
  SetLabelText(m_labelLikeCount, GetCountString(m_kData->m_iLikeCount));
  SetLabelText(m_labelCommentsCount, GetCountString(m_kData->m_iComment));
  SetLabelText(m_labelReportCount, GetCountString(m_kData->m_iReportCount));
}

void FeedItem::SetActiveButtonInvite(bool bActive) { ShowObject(m_objButtonInvite, bActive); }

// The other copies of the post follow.
void FeedItem::OnChanged() {
  // The panel reaches only the rows in its open lists. This row may stand elsewhere, so it draws
  // its own counts.
  ShowCounts();
  if (Panel_MMOFeed::instance) Panel_MMOFeed::instance->UpdateFeed(m_kData->m_IDX);
}

// The finger has switched the heart already, but the server decides.
void FeedItem::OnButtonLike() {
  // Puts the heart back to m_bLike until the answer comes. It stands before the test for a waiting
  // request, or a touch refused there would leave the heart switched.
  ShowCounts();
  if (m_kServer.IsWaiting()) return;
  m_kServer.Ask(
      [this, lFeedIDX = m_kData->m_IDX](CommonWebPacketProcess& web, const ServerTalk::Answer& answer) {
        web.Send_Packet_Feed_Like(lFeedIDX, answer([this] { OnChanged(); }), answer.Failure());
      },
      Tell);
}

void FeedItem::OnButtonReport() {
  const RecvGlobalData& store = RecvGlobalData::Instance();
  // An own post or a request under way gives no reaction, a post reported before gives a notice,
  // and a reached limit gives a dialog that names it.
  if (IsMine(*m_kData) || m_kServer.IsWaiting()) return;
  if (store.IsFeedReportByMe(m_kData->m_IDX)) return TellPlayer(string_id::ReportedAlready, {});
  const std::int32_t iLimit = ServerInfo::ms_iDeclarationCount;
  // With a limit of 5 the fifth report still goes through, as the count is then 4; the sixth finds
  // 5 and is refused.
  if (store.GetFeedReportCount() >= iLimit) {
    const std::string text = engine::fill(StringManager::GetString(string_id::ReportLimit), {std::to_string(iLimit)});
    ClientFront::current().OpenDialogPopup(text, {}, {});
    return;
  }
  // While the question is open the row may go away or be given another post. The report is sent
  // only if the row still shows the post that was asked about.
  const auto yes = [self = engine::Ref(this), kPost = m_kData] {
    if (self && self->m_kData == kPost) self->Report();
  };
  WindowManager::OpenDialogPopup(ePopupType::Popup_Yesno, string_id::AskReport, yes);
}

void FeedItem::Report() {
  // Runs when the server has accepted the report: the counts are drawn first, then the player is
  // told.
  const auto reported = [this] {
    OnChanged();
    TellPlayer(string_id::Reported, {});
  };
  m_kServer.Ask(
      [reported, lFeedIDX = m_kData->m_IDX](CommonWebPacketProcess& web, const ServerTalk::Answer& answer) {
        web.Send_Packet_Feed_Report(lFeedIDX, answer(reported), answer.Failure());
      },
      Tell);
}

void FeedItem::OnButtonDelete() {
  if (!IsMine(*m_kData)) return;
  // The panel does the deleting, because the post has to leave its lists and the detail page too.
  // Only the number is captured, so the answer needs neither this row nor its post.
  WindowManager::OpenDialogPopup(ePopupType::Popup_Yesno, string_id::AskDeletePost, [lFeedIDX = m_kData->m_IDX] {
    Panel_MMOFeed* feed = Panel_MMOFeed::instance.get();
    if (feed) feed->DeleteFeed(lFeedIDX);
  });
}

void FeedItem::OnButtonDetail() {
  if (Panel_MMOFeed::instance) Panel_MMOFeed::instance->OpenDetail(m_kData);
}

void FeedItem::OnButtonProfile() { OpenProfile(*m_kData); }

// --- comments ---

void FeedCommentItem::describe(engine::Description& d) {
  FeedEntryItem::describe(d);
  using C = FeedCommentItem;
  d.field("m_objButtonDelete", &C::m_objButtonDelete);
  d.operation("OnButtonDelete", &C::OnButtonDelete).operation("OnButtonProfile", &C::OnButtonProfile);
}

void FeedCommentItem::SetFeedCommentItem(const FeedCommentsObjectPtr& kData,
                                         OnFeedCommentDeleteSuccess funcOnDeleteSuccess) {
  // As with posts, an answer about the former comment must not reach a row that shows another one.
  if (m_kData != kData) m_kServer.HangUp();
  m_kData = kData;
  m_funcOnDeleteSuccess = std::move(funcOnDeleteSuccess);
  ShowAuthor(m_kData->m_lUserIDX);
  ShowObject(m_objButtonDelete, IsMine(*m_kData));
  ShowEntry(*m_kData, StringManager::ReplaceNewLine(m_kData->m_strMessage, 1, true));
}

void FeedCommentItem::OnButtonDelete() {
  if (!IsMine(*m_kData) || m_kServer.IsWaiting()) return;
  // The callback may rebuild the list and so replace m_funcOnDeleteSuccess in this very row; the
  // copy keeps the function alive while it runs. The row does not remove itself, that is left to
  // the callback, which may be empty.
  const auto deleted = [func = m_funcOnDeleteSuccess, kComment = m_kData] {
    if (func) func(kComment->m_IDX);
  };
  m_kServer.Ask(
      [deleted, kComment = m_kData](CommonWebPacketProcess& web, const ServerTalk::Answer& answer) {
        web.Send_Packet_Feed_Comment_Delete(kComment->m_lFeedIDX, kComment->m_IDX, answer(deleted), answer.Failure());
      },
      Tell);
}

void FeedCommentItem::OnButtonProfile() { OpenProfile(*m_kData); }

}  // namespace client
