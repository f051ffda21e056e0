// Posts may stand in several feeds at once: what happens to one happens to all its copies.
#include "engine/core/clock.h"
#include "foundation/kept.h"
#include "net/web/recv_global_data.h"
#include "net/web/sums.h"

namespace client {
namespace {

// Serves as the second key of the report count: Get and Set must be given the same form of the
// day, or a stored count isn't found again.
std::string Today() { return engine::Clock::current().now().format("yyyyMMdd"); }

}  // namespace

template <class Change>
void RecvGlobalData::ChangeFeeds(std::int64_t lFeedIDX, Change&& change) {
  // A feed that doesn't hold the post returns null and is passed over, so a number that no feed
  // knows changes nothing.
  for (auto& [type, feeds] : m_dicRecvFeedData) {
    if (const FeedObjectPtr feed = feeds.GetData(lFeedIDX)) change(*feed);
  }
}

const RecvFeedData::Page* RecvGlobalData::GetFeedDataList(eFeedType eType, std::int32_t iPage) {
  // GetRecvFeedData looks up with operator[], so asking for a type for the first time creates its
  // empty feed; that is why this getter isn't const.
  return GetRecvFeedData(eType).GetFeedData(iPage);
}

void RecvGlobalData::SetFeedLike(std::int64_t lFeedIDX, bool bLike) {
  ChangeFeeds(lFeedIDX, [bLike](FeedObject& feed) {
    feed.m_bLike = bLike;
    // The step is taken whatever m_bLike held before, so one call must stand for one real change.
    Add(feed.m_iLikeCount, bLike ? 1 : -1);
  });
}

void RecvGlobalData::SetFeedCommentData(std::int64_t lFeedIDX, const engine::Json& arrComment) {
  const FeedCommentsPtr comments = RecvFeedData::ParseCommentData(arrComment);
  for (auto& [type, feeds] : m_dicRecvFeedData) feeds.SetComments(lFeedIDX, comments);
}

void RecvGlobalData::RemoveFeedCommentData(std::int64_t lFeedIDX, std::int64_t lCommentIDX) {
  ChangeFeeds(lFeedIDX, [lCommentIDX](FeedObject& feed) { feed.RemoveComment(lCommentIDX); });
}

void RecvGlobalData::SetFeedReport(std::int64_t lFeedIDX, std::int32_t iReportCount) {
  m_dicFeedReportedByMe.insert(lFeedIDX);
  // iReportCount replaces the post's total, while the call below counts the user's own reports of
  // the day.
  ChangeFeeds(lFeedIDX, [iReportCount](FeedObject& feed) { feed.m_iReportCount = iReportCount; });
  IncreaseFeedReportCount();
}

std::int32_t RecvGlobalData::GetFeedReportCount() const { return kept::FeedReports.Get(Today()); }

void RecvGlobalData::IncreaseFeedReportCount() { kept::FeedReports.Set(GetFeedReportCount() + 1, Today()); }

}  // namespace client
