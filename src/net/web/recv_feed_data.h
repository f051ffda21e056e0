#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "engine/core/date_time.h"
#include "engine/data/json.h"

namespace engine {
class Description;
}

namespace client {

enum class eFeedType : std::int32_t { None = -1, New, Like, Mine, MyComments, Friend, Honer, User, Count };

// What posts and comments share.
struct FeedEntry {
  static void describe(engine::Description& d);

  std::int64_t m_IDX = 0;
  std::int64_t m_lUserIDX = 0;
  std::string m_strName;
  std::string m_strMessage;
  engine::DateTime m_kRegDate;  // the device's local time
  engine::DateTime m_kRegDateUTC;
  std::string m_strCustomData;  // the author's look as JSON, read when it is shown; may be empty
};

struct FeedCommentsObject : FeedEntry {
  static void describe(engine::Description& d);

  std::int64_t m_lFeedIDX = 0;
};
using FeedCommentsObjectPtr = std::shared_ptr<FeedCommentsObject>;
// The copies of one post in several feeds share it.
using FeedCommentsPtr = std::shared_ptr<std::vector<FeedCommentsObjectPtr>>;

struct FeedObject : FeedEntry {
  static void describe(engine::Description& d);

  std::int32_t m_iComment = 0;
  std::int32_t m_iLikeCount = 0;
  bool m_bLike = false;  // by the player
  std::int32_t m_iReportCount = 0;
  FeedCommentsPtr m_listComments;               // none until loaded
  engine::DateTime m_dateLastCommentsLoadTime;  // UTC
  std::int32_t iPetID = 0;                      // the pet that walks with the author

  void RemoveComment(std::int64_t lCommentIDX);
  void RemoveComment(const FeedCommentsObjectPtr& kComment);  // the count stays
};
using FeedObjectPtr = std::shared_ptr<FeedObject>;

// The loaded pages of one kind of feed.
class RecvFeedData {
 public:
  using Page = std::vector<FeedObjectPtr>;

  void SetData(const engine::Json& objReply, std::int32_t iPage);
  FeedObjectPtr GetData(std::int64_t lIDX) const;
  const Page* GetFeedData(std::int32_t iPage) const;  // none for a page that is missing or empty
  std::int32_t GetNextPage() const;
  bool HasNextPage() const { return m_bHasNextPage; }
  std::string GetTargetTime() const;  // all pages show the feed as it was at this time
  void SetComments(std::int64_t lIDX, const FeedCommentsPtr& listComments);
  static FeedCommentsPtr ParseCommentData(const engine::Json& arrComment);

  // The most liked posts, the same for all feeds.
  static void SetTopRank(std::vector<std::int64_t> lRankIDX) { ms_lRankIDX = std::move(lRankIDX); }
  static bool HasRank() { return !ms_lRankIDX.empty(); }
  static std::int32_t GetRank(std::int64_t lIDX);  // from 1; -1 for all others

 private:
  inline static std::vector<std::int64_t> ms_lRankIDX;

  std::map<std::int32_t, Page> m_dicDataPage;
  std::map<std::int64_t, FeedObjectPtr> m_dicData;
  std::string m_strTargetTime;
  bool m_bHasNextPage = false;
};

}  // namespace client
