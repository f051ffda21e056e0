#include "tests/peers/server/played_client.h"

namespace peers {
namespace {

namespace packet = client::packet;
using client::eFeedType;
using client::eFriendListType;
using Played = PlayedClient;

constexpr const char* kFriends =
    "SELECT coalesce(group_concat(name), '') FROM friend JOIN account ON idx = other WHERE owner = ?1";
constexpr const char* kTheosMail =
    "SELECT group_concat(mail.type || ':' || value) FROM mail JOIN account ON account.idx = owner "
    "WHERE account.name = 'Theo' AND mail.name IS NOT NULL AND value > 0";

std::int64_t newestPost(Played& c) { return c.number("SELECT max(idx) FROM post"); }
client::CommonCallBack tellsFeed(Played& c, eFeedType type) {
  return [&c, type] {
    for (const auto& post : *c.data().GetFeedDataList(type, 0)) {
      c.note(post->m_strName + ": " + post->m_strMessage + " " + std::to_string(post->m_iLikeCount));
    }
  };
}

const Step kSteps[] = {
    {packet::CharacterInfo,
     [](Played& c) {
       c.api().Send_Packet_CharacterInfo(
           c.user("Theo"), [&c] { c.note(c.data().m_kRecvCharacterInfoData.m_strName); }, c.refused());
     },
     "Theo", "", ""},
    {packet::Friend, [](Played& c) { c.api().Send_Packet_Friend(c.user("Mina"), 1); }, "", kFriends, "Mina"},
    {packet::FriendByName,
     [](Played& c) {
       c.api().Send_Packet_FriendByName(
           "Theo", 0, [&c](const std::string& name) { c.note(name); }, c.failed());
     },
     "Theo", kFriends, "Mina,Theo"},
    {packet::FriendList,
     [](Played& c) {
       c.api().Send_Packet_FriendList(
           0, eFriendListType::Friend,
           [&c] {
             for (const auto& row : c.data().GetRecvFriendData(0)->GetFriendDataList()) c.note(row->m_strNick_Real);
           },
           c.failed());
     },
     "Mina, Theo, Nina", "", ""},
    {packet::FriendDel, [](Played& c) { c.api().Send_Packet_FriendDel(c.user("Mina"), c.ok(), c.refused()); }, "ok",
     kFriends, "Theo"},
    {packet::GiftToFriend,
     [](Played& c) { c.api().Send_Packet_GiftToFriend("Theo", c.stack(131002), 1, c.ok(), c.refused()); }, "ok",
     kTheosMail, "11:3,2:2,3:5,11:1"},
    {packet::GiftToFriend, [](Played& c) { c.api().Send_Packet_GiftToFriend("Theo", 0, 450, c.ok(), c.refused()); },
     "ok", kTheosMail, "11:3,2:2,3:5,11:1,1:450"},
    {packet::Push, [](Played& c) { c.api().Send_Packet_Push("Theo", "Hello", "Come out!", c.ok(), c.refused()); }, "ok",
     "SELECT name || title || body FROM push", "TheoHelloCome out!"},

    {packet::PostList, [](Played& c) { c.api().Send_Packet_PostList(c.ok(), c.failed()); }, "ok", kOwned,
     "5000 coins, 679 jewels"},
    {packet::PostChoice,
     [](Played& c) {
       c.api().Send_Packet_PostChoice(c.data().GetRecvPostData().m_listDatas.front().m_IDX, c.ok(), c.failed());
     },
     "dialog, ok", kOwned, "5100 coins, 679 jewels"},
    {packet::DailyMission,
     [](Played& c) { c.api().Send_Packet_DailyMission([&c](int, int) { c.note("reward"); }, c.refused()); }, "reward",
     "SELECT complete_date > '2020' FROM account WHERE idx = ?1", "1"},
    {packet::DailyMission,
     [](Played& c) { c.api().Send_Packet_DailyMission([&c](int, int) { c.note("reward"); }, c.refused()); },
     "refused -99000", "", ""},

    {packet::Feed, [](Played& c) { c.api().Send_Packet_Feed("Who \"fishes\"?", c.ok(), c.refused()); }, "ok",
     "SELECT content FROM post ORDER BY idx DESC", "Who \\\"fishes\\\"?"},
    {packet::Feed_Like, [](Played& c) { c.api().Send_Packet_Feed_Like(newestPost(c), c.ok(), c.refused()); }, "ok",
     "SELECT count(*) FROM post_like WHERE owner = ?1", "1"},
    {packet::FeedList,
     [](Played& c) { c.api().Send_Packet_FeedList(eFeedType::Mine, 0, tellsFeed(c, eFeedType::Mine), c.refused()); },
     "Nina: Who \"fishes\"? 1", "", ""},
    {packet::Feed_Like, [](Played& c) { c.api().Send_Packet_Feed_Like(newestPost(c), c.ok(), c.refused()); }, "ok",
     "SELECT count(*) FROM post_like WHERE owner = ?1", "0"},
    {packet::Feed_Comment,
     [](Played& c) { c.api().Send_Packet_Feed_Comment(newestPost(c), "Nobody?", c.ok(), c.refused()); }, "ok",
     "SELECT group_concat(content) FROM comment WHERE owner = ?1", "Nobody?"},
    {packet::Feed_CommentList,
     [](Played& c) {
       c.api().Send_Packet_Feed_CommentList(
           newestPost(c),
           [&c] {
             c.note(c.data().GetFeedDataList(eFeedType::Mine, 0)->front()->m_listComments->front()->m_strMessage);
           },
           c.refused());
     },
     "Nobody?", "", ""},
    {packet::Feed_Comment_Delete,
     [](Played& c) {
       c.api().Send_Packet_Feed_Comment_Delete(newestPost(c), c.number("SELECT max(idx) FROM comment"), c.ok(),
                                               c.refused());
     },
     "ok", "SELECT count(*) FROM comment WHERE owner = ?1", "0"},
    {packet::Feed_Delete, [](Played& c) { c.api().Send_Packet_Feed_Delete(newestPost(c), c.ok(), c.refused()); }, "ok",
     "SELECT count(*) FROM post WHERE owner = ?1", "0"},
    {packet::Feed_Report, [](Played& c) { c.api().Send_Packet_Feed_Report(newestPost(c), c.ok(), c.refused()); }, "ok",
     "SELECT count(*) FROM post_report WHERE owner = ?1", "1"},
    {packet::UserFeedList,
     [](Played& c) { c.api().Send_Packet_UserFeedList(c.user("Theo"), 0, tellsFeed(c, eFeedType::User), c.refused()); },
     "Theo: I caught a trout as long as my arm. 1", "", ""},

    // The friend finds his presents.
    {packet::Login,
     [](Played& c) { c.api().Send_Packet_Login("theo", client::eSiteType::Guest, c.tells(), c.refused()); }, "no",
     kOwned, "1000 coins, 10 jewels, 1 of 110001, 20 of 110002"},
    {packet::PostChoiceAll, [](Played& c) { c.api().Send_Packet_PostChoiceAll(c.ok(), c.failed()); }, "dialog, ok",
     kOwned, "1550 coins, 15 jewels, 1 of 110001, 20 of 110002, 3 of 140009, 1 of 131002"},
};

}  // namespace

std::span<const Step> socialSteps() { return kSteps; }

}  // namespace peers
