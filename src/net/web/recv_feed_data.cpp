/*
 * Reads feed replies into posts and comments and keeps the loaded pages of a feed. SetData fills
 * two maps with the same post objects, one by page for display and one by post number for lookup,
 * so a change made through GetData shows in the page as well. Loading page 0 starts the feed
 * afresh and fixes the time that later pages are asked for. Comments come separately:
 * ParseCommentData builds the list and SetComments attaches it to its post.
 */
#include "net/web/recv_feed_data.h"

#include <algorithm>
#include <utility>

#include "engine/core/clock.h"
#include "engine/core/find.h"
#include "engine/scene/description.h"
#include "net/web/recv_global_data.h"
#include "net/web/reply_reader.h"

namespace client {
namespace {

// Runs after ReadRecord, which fills in the UTC date that is converted here.
void ReadEntry(FeedEntry& kEntry, const engine::Json& objEntry) {
  kEntry.m_strMessage = ReadMessage(objEntry["content"]);
  kEntry.m_kRegDate = ToLocalTime(kEntry.m_kRegDateUTC);
  if (objEntry["body"].isObject()) kEntry.m_strCustomData = objEntry["body"].write();
}

FeedObjectPtr ReadFeed(const engine::Json& objFeed) {
  auto feed = std::make_shared<FeedObject>();
  ReadRecord(*feed, objFeed);
  ReadEntry(*feed, objFeed);
  // The reply gives a number here, so it is read by hand and not through describe.
  feed->m_bLike = objFeed["isLike"].asInt() > 0;
  feed->iPetID = objFeed["body"]["pet"]["pet_id"].asInt();
  return feed;
}

}  // namespace

void FeedEntry::describe(engine::Description& d) {
  d.field("idx", &FeedEntry::m_IDX)
      .field("user_idx", &FeedEntry::m_lUserIDX)
      .field("name", &FeedEntry::m_strName)
      .field("reg_date", &FeedEntry::m_kRegDateUTC);
}

void FeedCommentsObject::describe(engine::Description& d) {
  FeedEntry::describe(d);
  d.field("feed_idx", &FeedCommentsObject::m_lFeedIDX);
}

void FeedObject::describe(engine::Description& d) {
  FeedEntry::describe(d);
  d.field("like", &FeedObject::m_iLikeCount)
      .field("comment", &FeedObject::m_iComment)
      .field("report_count", &FeedObject::m_iReportCount);
}

void FeedObject::RemoveComment(std::int64_t lCommentIDX) {
  if (m_listComments == nullptr) return;
  const auto found = std::find_if(m_listComments->begin(), m_listComments->end(),
                                  [lCommentIDX](const auto& comment) { return comment->m_IDX == lCommentIDX; });
  if (found != m_listComments->end()) m_listComments->erase(found);
  // Counted even if nothing was found: another copy of the post may already have taken the comment
  // out of the shared list.
  m_iComment = static_cast<std::int32_t>(m_listComments->size());
}

void FeedObject::RemoveComment(const FeedCommentsObjectPtr& kComment) {
  if (m_listComments != nullptr) std::erase(*m_listComments, kComment);
}

void RecvFeedData::SetData(const engine::Json& objReply, std::int32_t iPage) {
  if (iPage == 0) {
    m_dicDataPage.clear();
    m_dicData.clear();
    m_strTargetTime = RecvGlobalData::Instance().GetNowTime().format();  // the device's clock may be wrong
  }
  // The page is taken out before counting, so that reloading the last page still counts as last.
  // With pages 0 to 2 loaded, reloading 2 leaves two pages and 2 == 2; reloading 1 gives 1 != 2,
  // and the flag from page 2 stays.
  m_dicDataPage.erase(iPage);
  const bool isLast = iPage == static_cast<std::int32_t>(m_dicDataPage.size());
  if (isLast && objReply["next"].exists()) m_bHasNextPage = objReply["next"].asInt() > 0;
  const engine::Json feeds = objReply["data"];
  if (!feeds.exists()) return;
  Page& page = m_dicDataPage[iPage];
  for (std::size_t i = 0; i < feeds.size(); ++i) {
    page.push_back(ReadFeed(feeds[i]));
    m_dicData[page.back()->m_IDX] = page.back();
  }
}

FeedObjectPtr RecvFeedData::GetData(std::int64_t lIDX) const { return engine::findKey(m_dicData, lIDX); }

const RecvFeedData::Page* RecvFeedData::GetFeedData(std::int32_t iPage) const {
  const auto found = m_dicDataPage.find(iPage);
  // An empty page still counts in GetNextPage, though callers get null for it.
  return found != m_dicDataPage.end() && !found->second.empty() ? &found->second : nullptr;
}

std::int32_t RecvFeedData::GetNextPage() const {
  if (m_dicDataPage.empty()) return 0;
  // Pages count from 0, so the size is the number of the next one. With three pages loaded this
  // gives 3 if more follow, else 2, the last page again.
  return static_cast<std::int32_t>(m_dicDataPage.size()) - (m_bHasNextPage ? 0 : 1);
}

std::string RecvFeedData::GetTargetTime() const {
  // Before page 0 has been loaded there is no fixed time, so the present one serves.
  return !m_strTargetTime.empty() ? m_strTargetTime : RecvGlobalData::Instance().GetNowTime().format();
}

void RecvFeedData::SetComments(std::int64_t lIDX, const FeedCommentsPtr& listComments) {
  const FeedObjectPtr feed = GetData(lIDX);
  if (feed == nullptr) return;
  // The list must not be null if the post is known; an empty one means loaded but without
  // comments.
  feed->m_iComment = static_cast<std::int32_t>(listComments->size());
  feed->m_listComments = listComments;
  feed->m_dateLastCommentsLoadTime = engine::Clock::current().utcNow();
}

FeedCommentsPtr RecvFeedData::ParseCommentData(const engine::Json& arrComment) {
  auto comments = std::make_shared<std::vector<FeedCommentsObjectPtr>>();
  for (std::size_t i = 0; i < arrComment.size(); ++i) {
    auto comment = std::make_shared<FeedCommentsObject>();
    ReadRecord(*comment, arrComment[i]);
    ReadEntry(*comment, arrComment[i]);
    comments->push_back(std::move(comment));
  }
  return comments;
}

std::int32_t RecvFeedData::GetRank(std::int64_t lIDX) {
  const auto found = std::find(ms_lRankIDX.begin(), ms_lRankIDX.end(), lIDX);
  // The place in the list is the rank: the first post gets 1.
  return found != ms_lRankIDX.end() ? static_cast<std::int32_t>(found - ms_lRankIDX.begin()) + 1 : -1;
}

}  // namespace client
