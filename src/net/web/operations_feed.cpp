// Posts, likes, comments and reports.
#include <algorithm>
#include <utility>

#include "engine/data/json.h"
#include "foundation/game_util.h"
#include "net/web/common_web_packet_process.h"
#include "net/web/recv_global_data.h"
#include "net/web/web_request.h"

namespace client {
namespace {

// Sends posts, likes, comments and reports, and files the lists that come back by feed type and
// page. Paging starts at page 0, and later pages send back the time kept for that feed. The first
// page of the Like feed also yields the top posts, at most this many. Likes, reports and removed
// comments are changed in the stored feeds directly, whereas a new or deleted post and a new
// comment just call the caller, leaving the stored lists as they were.
constexpr std::size_t kTopPosts = 3;  // get a medal

// Later pages show the feed as it was when its first one came.
WebValue PageTime(eFeedType eType, std::int32_t iPage) {
  // Page 0 goes out without a time and so starts afresh. Page 2, say, carries the stored one.
  if (iPage <= 0) return {};
  return RecvGlobalData::Instance().GetTargetTime(eType);
}

void TakeTopPosts() {
  // Reads the page back from the store, so it has to run after SetData. Without a stored page the
  // earlier ranking stays.
  const RecvFeedData::Page* page = RecvGlobalData::Instance().GetFeedDataList(eFeedType::Like, 0);
  if (page == nullptr) return;
  std::vector<std::int64_t> top;
  // A page of ten posts gives three places, a page of two gives two, and an empty page leaves the
  // ranking empty. Page order is rank order.
  for (std::size_t i = 0; i < std::min(page->size(), kTopPosts); ++i) top.push_back((*page)[i]->m_IDX);
  RecvFeedData::SetTopRank(std::move(top));
}

}  // namespace

void CommonWebPacketProcess::Send_Packet_Feed(const std::string& strContent, CommonCallBack funcSuccess,
                                              CommonCallBackInt funcFail) {
  Send({packet::Feed, {GameUtil::EncodingJsonStringValue(strContent)}, JustCall(funcSuccess), funcFail});
}

void CommonWebPacketProcess::Send_Packet_Feed_Like(std::int64_t lFeedIDX, CommonCallBack funcSuccess,
                                                   CommonCallBackInt funcFail) {
  const auto done = [=](const engine::Json& objReply, int) {
    // The server's number decides, not a local toggle: 1 marks the post as liked, 0 clears the
    // mark.
    RecvGlobalData::Instance().SetFeedLike(lFeedIDX, objReply["like"].asInt() > 0);
    Call(funcSuccess);
  };
  Send({packet::Feed_Like, {lFeedIDX}, done, funcFail});
}

void CommonWebPacketProcess::Send_Packet_Feed_Delete(std::int64_t lFeedIDX, CommonCallBack funcSuccess,
                                                     CommonCallBackInt funcFail) {
  Send({packet::Feed_Delete, {lFeedIDX}, JustCall(funcSuccess), funcFail});
}

void CommonWebPacketProcess::Send_Packet_FeedList(eFeedType eType, std::int32_t iPage, CommonCallBack funcSuccess,
                                                  CommonCallBackInt funcFail) {
  const auto done = [=](const engine::Json& objReply, int) {
    RecvGlobalData::Instance().GetRecvFeedData(eType).SetData(objReply, iPage);
    // Later pages hold lower places, and the other feeds aren't sorted out into ranks, so neither
    // may touch the ranking.
    if (eType == eFeedType::Like && iPage == 0) TakeTopPosts();
    Call(funcSuccess);
  };
  Send({packet::FeedList, {iPage, static_cast<std::int32_t>(eType), PageTime(eType, iPage)}, done, funcFail});
}

void CommonWebPacketProcess::Send_Packet_UserFeedList(std::int64_t lUserIDX, std::int32_t iPage,
                                                      CommonCallBack funcSuccess, CommonCallBackInt funcFail) {
  const auto done = [=](const engine::Json& objReply, int) {
    // Different players' feeds go into the same User slot, so the posts asked for last take the
    // place of another player's page of the same number.
    RecvGlobalData::Instance().GetRecvFeedData(eFeedType::User).SetData(objReply, iPage);
    Call(funcSuccess);
  };
  Send({packet::UserFeedList, {lUserIDX, iPage, PageTime(eFeedType::User, iPage)}, done, funcFail});
}

void CommonWebPacketProcess::Send_Packet_Feed_Comment(std::int64_t lFeedIDX, const std::string& strContent,
                                                      CommonCallBack funcSuccess, CommonCallBackInt funcFail) {
  const std::string content = GameUtil::EncodingJsonStringValue(strContent);
  Send({packet::Feed_Comment, {lFeedIDX, content}, JustCall(funcSuccess), funcFail});
}

void CommonWebPacketProcess::Send_Packet_Feed_Comment_Delete(std::int64_t lFeedIDX, std::int64_t lCommentIDX,
                                                             CommonCallBack funcSuccess, CommonCallBackInt funcFail) {
  const auto done = [=](const engine::Json&, int) {
    // The server finds the comment by its own index. The post's index is needed just here, to find
    // the stored post it hangs on.
    RecvGlobalData::Instance().RemoveFeedCommentData(lFeedIDX, lCommentIDX);
    Call(funcSuccess);
  };
  Send({packet::Feed_Comment_Delete, {lCommentIDX}, done, funcFail});
}

void CommonWebPacketProcess::Send_Packet_Feed_CommentList(std::int64_t lFeedIDX, CommonCallBack funcSuccess,
                                                          CommonCallBackInt funcFail) {
  const auto done = [=](const engine::Json& objReply, int) {
    // SetFeedCommentData gets the "data" part of the reply, not the whole of it.
    RecvGlobalData::Instance().SetFeedCommentData(lFeedIDX, objReply["data"]);
    Call(funcSuccess);
  };
  Send({packet::Feed_CommentList, {lFeedIDX}, done, funcFail});
}

void CommonWebPacketProcess::Send_Packet_Feed_Report(std::int64_t lFeedIDX, CommonCallBack funcSuccess,
                                                     CommonCallBackInt funcFail) {
  const auto done = [=](const engine::Json& objReply, int) {
    // Takes the server's count instead of adding one, so reports by other players are included.
    RecvGlobalData::Instance().SetFeedReport(lFeedIDX, objReply["report_count"].asInt());
    Call(funcSuccess);
  };
  Send({packet::Feed_Report, {lFeedIDX}, done, funcFail});
}

}  // namespace client
