/*
 * Shows a post with its comments, and lets the player write a comment or befriend the author.
 * OpenFeedDetail draws the post with an empty list, then takes the comments from the post if they
 * are recent or asks the server. Answers are shown by reading the post again, so m_kFeedData is
 * the state that the steps share. Requests go through one ServerTalk, and while it waits no
 * comment or friend request is started.
 */
#include "screens/people/feed_detail.h"

#include <algorithm>
#include <utility>

#include "engine/core/clock.h"
#include "engine/core/text.h"
#include "engine/data/json.h"
#include "engine/scene/description.h"
#include "engine/ui/grid.h"
#include "engine/ui/input_field.h"
#include "engine/ui/tween_player.h"
#include "net/web/common_web_packet_process.h"
#include "net/web/recv_global_data.h"
#include "records/user_custom_json.h"
#include "screens/common/long_list.h"
#include "screens/common/tell.h"
#include "screens/people/feed_items.h"
#include "screens/people/friendship.h"
#include "screens/people/panel_mmo_feed.h"
#include "screens/people/push_message.h"
#include "screens/people/string_ids.h"
#include "screens/people/typed_text.h"
#include "services/advertisements.h"
#include "tables/string_manager.h"
#include "tables/tell_player.h"
#include "ui/widgets/emoji_label.h"
#include "village/signs/sign_tweens.h"

namespace client {
namespace {

// Gives Ask a failure handler that takes the result alone.
void Tell(int iResult) { TellError(iResult); }

MMOUserCustomData ReadLook(const FeedObject& kFeed) {
  engine::JsonDocument look;
  look.parse(kFeed.m_strCustomData);
  return ParseUserCustomData(look.root());
}

}  // namespace

void MMOFeedContents_Detail::describe(engine::Description& d) {
  using C = MMOFeedContents_Detail;
  d.field("m_playPopup", &C::m_playPopup).field("m_objCommentItemResource", &C::m_objCommentItemResource);
  d.child("Input_Comment", &C::m_kInput).child("Input_Comment/Label_Emoji", &C::m_kEmoji);
  d.child("List/Table", &C::m_table).child("List/Table/MainFeed", &C::m_kMainFeed);
  d.child("List/Table/Table_Comments", &C::m_tableComments);
  d.operation("OnButtonClose", &C::OnButtonClose);
  d.operation("OnButtonConfirmComment", &C::OnButtonConfirmComment).operation("OnInputChange", &C::OnInputChange);
  d.operation("OnButtonAddFriend", &C::OnButtonAddFriend);
}

void MMOFeedContents_Detail::OpenFeedDetail(const FeedObjectPtr& kFeed, CommonCallBack funcOnClose) {
  // Comes first because the answers read m_kFeedData when they arrive: one meant for the former
  // post would otherwise be shown with this one.
  m_kServer.HangUp();
  if (m_playPopup) {
    ShowStart(*m_playPopup);
    m_playPopup->playForward();
  }
  m_kFeedData = kFeed;
  m_funcOnClose = std::move(funcOnClose);
  if (Panel_MMOFeed::instance) Panel_MMOFeed::instance->ShowPreview(ReadLook(*kFeed), kFeed->iPetID);
  if (m_kInput) m_kInput->setPlaceholder(StringManager::GetString(string_id::WriteComment));
  // Clears the former post's comments at once; the new ones may have to wait for the server.
  ShowComments({});
  UpdateUIFeedDetail();
  LoadComments(false);
}

void MMOFeedContents_Detail::OnButtonClose() {
  Advertisements::current().JustShow_Banner();
  object().setActive(false);
  if (Panel_MMOFeed::instance) Panel_MMOFeed::instance->ShowHost();
  // The member is emptied before the call, so the callback runs once, and one that opens another
  // post doesn't lose the callback set by that.
  Call(std::exchange(m_funcOnClose, {}));
}

void MMOFeedContents_Detail::UpdateUIFeedDetail() {
  if (m_kMainFeed) {
    m_kMainFeed->SetFeedItem(m_kFeedData);
    m_kMainFeed->SetActiveButtonInvite(!IsFriend(m_kFeedData->m_strName));
  }
  ClearInput(m_kInput);
  // Called by hand after each ClearInput, so that the emoji label follows the emptied input.
  OnInputChange();
  if (m_table) m_table->layoutNow();
  if (m_tableComments) m_tableComments->ScrollToStart();
}

void MMOFeedContents_Detail::OnInputChange() { ShowTypedText(m_kInput, m_kEmoji); }

// --- comments ---

void MMOFeedContents_Detail::LoadComments(bool bForce, bool bShowLast) {
  constexpr double kMinute = 60;
  const double fAge = world().clock().utcNow().secondsSince(m_kFeedData->m_dateLastCommentsLoadTime);
  // Age is in seconds and the limit in minutes: at 1 minute, comments loaded 45 seconds ago are
  // shown as they are, those of 61 seconds ago are asked for again. A post without a list always
  // asks. bShowLast isn't passed on here; the one caller that sets it also forces the load.
  if (!bForce && m_kFeedData->m_listComments && fAge <= ms_fReloadCommentsTime * kMinute) return UpdateUIComments();
  m_kServer.Ask(
      [this, bShowLast, lFeedIDX = m_kFeedData->m_IDX](CommonWebPacketProcess& web, const ServerTalk::Answer& answer) {
        const auto show = [this, bShowLast] { UpdateUIComments(bShowLast); };
        web.Send_Packet_Feed_CommentList(lFeedIDX, answer(show), answer.Failure());
      },
      Tell);
}

void MMOFeedContents_Detail::UpdateUIComments(bool bShowLast) {
  const FeedCommentsPtr comments = m_kFeedData->m_listComments;
  // A copy of the list with the same comment objects, empty if the post has none. Rows are removed
  // from this copy.
  ShowComments(comments ? *comments : std::vector<FeedCommentsObjectPtr>());
  OnCommentsChanged();
  // After OnCommentsChanged, whose layout the end of the list depends on.
  if (bShowLast && m_tableComments) m_tableComments->ScrollToEnd();
}

void MMOFeedContents_Detail::ShowComments(std::vector<FeedCommentsObjectPtr> listComment) {
  // Stored before the table is filled, as the rows look up their comment by index in the member.
  // It has to keep the length and order of the table.
  m_listComment = std::move(listComment);
  if (!m_tableComments) return;
  m_tableComments->Show<FeedCommentItem>(
      m_objCommentItemResource, m_listComment.size(), [this](FeedCommentItem& row, std::size_t i) {
        row.SetFeedCommentItem(m_listComment[i], [this](std::int64_t lIDX) { RemoveCommentListItem(lIDX); });
      });
}

void MMOFeedContents_Detail::RemoveCommentListItem(std::int64_t lCommentIDX) {
  const auto removed =
      std::ranges::find_if(m_listComment, [lCommentIDX](const auto& comment) { return comment->m_IDX == lCommentIDX; });
  if (removed == m_listComment.end()) return;
  // Taken before erase, which makes the iterator invalid. The table then drops the row at the same
  // index, 2 for the third comment, and both stay in step. An unknown ID changes nothing.
  const auto uIndex = static_cast<std::size_t>(removed - m_listComment.begin());
  m_listComment.erase(removed);
  if (m_tableComments) m_tableComments->Remove(uIndex);
  OnCommentsChanged();
}

void MMOFeedContents_Detail::OnCommentsChanged() {
  if (m_kMainFeed) m_kMainFeed->UpdateUIFeedItem();
  if (m_table) m_table->layoutNow();
  if (Panel_MMOFeed::instance) Panel_MMOFeed::instance->UpdateFeed(m_kFeedData->m_IDX);
}

void MMOFeedContents_Detail::OnButtonConfirmComment() {
  // A second tap while the first is on its way would post the comment twice.
  if (!m_kInput || m_kServer.IsWaiting()) return;
  const std::string text = StringManager::ReplaceNewLine(m_kInput->text(), 1);
  // Trimming only tests for blank text; what is sent keeps its outer spaces.
  if (engine::trim(text).empty()) {
    ClearInput(m_kInput);
    OnInputChange();
    return TellPlayer(string_id::WriteHere, {});
  }
  m_kFeedData->m_dateLastCommentsLoadTime = {};  // whatever answer is lost: the next look asks again
  m_kServer.Ask(
      [this, lFeedIDX = m_kFeedData->m_IDX, clean = StringManager::ReplaceSLangWord(text)](
          CommonWebPacketProcess& web, const ServerTalk::Answer& answer) {
        web.Send_Packet_Feed_Comment(lFeedIDX, clean, answer([this] { OnCommentSuccess(); }), answer.Failure());
      },
      Tell);
}

// The steps follow one another: the author gets a push message, and its continuation loads the
// comments by force and scrolls to the last.
void MMOFeedContents_Detail::OnCommentSuccess() {
  ClearInput(m_kInput);
  OnInputChange();
  SendPush(m_kServer, m_kFeedData->m_strName, StringManager::GetString(string_id::TellComment),
           [this] { LoadComments(true, true); });
}

// --- the author ---

void MMOFeedContents_Detail::OnButtonAddFriend() {
  if (!m_kMainFeed || m_kServer.IsWaiting()) return;
  const bool bMine = m_kFeedData->m_lUserIDX == RecvGlobalData::Instance().m_lIdx;
  // No request for the player's own post or a present friend. The button just goes, and only the
  // friend gets a message.
  if (bMine || IsFriend(m_kFeedData->m_strName)) {
    if (!bMine) TellPlayer(string_id::FriendAlready, {});
    return m_kMainFeed->SetActiveButtonInvite(false);
  }
  const auto added = [this](const std::string&) { OnFriendAddSuccess(); };
  m_kServer.Ask([added, name = m_kFeedData->m_strName](CommonWebPacketProcess& web, const ServerTalk::Answer& answer) {
    web.Send_Packet_FriendByName(name, kVillage, answer(added), answer.Failure());
  });
}

// Reached only through OnButtonAddFriend, which has checked m_kMainFeed. The request went by name;
// TakeFriend also gets the user ID from the post.
void MMOFeedContents_Detail::OnFriendAddSuccess() {
  TakeFriend(m_kFeedData->m_lUserIDX, m_kFeedData->m_strName);
  m_kMainFeed->SetActiveButtonInvite(false);
  TellPlayer(string_id::FriendAdded, {});
}

}  // namespace client
