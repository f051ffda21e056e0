// What each operation sends: names, keys and their order are the server's.
#include "net/web/chosen_play.h"
#include "tests/net/web/web_api_fixture.h"

namespace client {
namespace {

using WebRequestsTest = WebApiTest;
using Api = CommonWebPacketProcess;

// The send is a plain function pointer, so a row's lambda can't capture anything and gets the api
// as its argument. Whatever else a request draws on, such as the token, the mail or the clock, has
// to be set up by the test that walks the table.
struct RequestCase {
  void (*send)(Api&);
  const char* strSent;  // without "Packet_", and without "idx" and "session" where "~" stands for them
};

// Arguments can decide which keys are sent. A gift with item 0 sends coins instead of an item, a
// target of -1 is left out, and a score with a win sends only that. Numbers may shift on the way:
// BuyParam and UseParam count from 1, so item 2 becomes param_num 3, but UserAdParam sends its 2
// unchanged. Most names travel in Base64, though FriendByName sends plain text. Message texts are
// escaped once before the JSON is written, so a quote arrives behind three backslashes. 5000000000
// shows that ids and scores don't fit in 32 bits.
const RequestCase kCases[] = {
    {[](Api& a) { a.Send_Packet_Login("id", eSiteType::GooglePlay, {}, {}); },
     R"(Login {"id":"id","site_type":1,"ver":112,"device_token":"token","push_on":1})"},
    {[](Api& a) { a.Send_Packet_IDChange("new", "old", eSiteType::Guest, {}, {}); },
     R"(IDChange {"old_id":"old","new_id":"new","site_type":0})"},
    {[](Api& a) { a.Send_Packet_Name("Mina", {}, {}); }, R"(Name {"name":"TWluYQ=="})"},
    {[](Api& a) { a.Send_Packet_CharacterInfo(5000000000, {}, {}); }, R"(CharacterInfo {~,"user_idx":5000000000})"},
    {[](Api& a) { a.Send_Packet_MyMessage("a \"b\"", {}, {}); }, R"(MyMessage {~,"message":"a \\\"b\\\""})"},
    {[](Api& a) { a.Send_Packet_Feed("\"", {}, {}); }, R"(Feed {~,"content":"\\\""})"},
    {[](Api& a) { a.Send_Packet_Feed_Like(1, {}, {}); }, R"(Feed_Like {~,"feed_idx":1})"},
    {[](Api& a) { a.Send_Packet_Feed_Delete(1, {}, {}); }, R"(Feed_Delete {~,"feed_idx":1})"},
    {[](Api& a) { a.Send_Packet_FeedList(eFeedType::Mine, 0, {}, {}); }, R"(FeedList {~,"page":0,"type":2})"},
    {[](Api& a) { a.Send_Packet_UserFeedList(8, 1, {}, {}); },
     R"(UserFeedList {~,"user_idx":8,"page":1,"t":"2021-06-01 12:00:00"})"},
    {[](Api& a) { a.Send_Packet_Feed_Comment(1, "c", {}, {}); }, R"(Feed_Comment {~,"feed_idx":1,"content":"c"})"},
    {[](Api& a) { a.Send_Packet_Feed_Comment_Delete(1, 2, {}, {}); }, R"(Feed_Comment_Delete {~,"comment_idx":2})"},
    {[](Api& a) { a.Send_Packet_Feed_CommentList(1, {}, {}); }, R"(Feed_CommentList {~,"feed_idx":1})"},
    {[](Api& a) { a.Send_Packet_Feed_Report(1, {}, {}); }, R"(Feed_Report {~,"feed_idx":1})"},
    {[](Api& a) { a.Send_Packet_Friend(8, 3); }, R"(Friend {~,"game_num":3,"friend_idx":8})"},
    {[](Api& a) { a.Send_Packet_FriendByName("Bo", 0, {}, {}); },
     R"(FriendByName {~,"game_num":0,"friend_name":"Bo"})"},
    {[](Api& a) { a.Send_Packet_FriendList(2, eFriendListType::Follower, {}, {}); },
     R"(FriendList {~,"game_num":2,"type":1})"},
    {[](Api& a) { a.Send_Packet_GiftToFriend("Mina", 5, 3, {}, {}); },
     R"(GiftToFriend {~,"friend_name":"TWluYQ==","item_idx":5,"overlap":3})"},
    {[](Api& a) { a.Send_Packet_GiftToFriend("Mina", 0, 500, {}, {}); },
     R"(GiftToFriend {~,"friend_name":"TWluYQ==","coin":500})"},
    {[](Api& a) { a.Send_Packet_FriendDel(8, {}, {}); }, R"(FriendDel {~,"friend_idx":8})"},
    {[](Api& a) { a.Send_Packet_PostChoice(3, {}, {}); }, R"(PostChoice {~,"post_idx":3})"},
    {[](Api& a) { a.Send_Packet_PostChoiceAll({}, {}); }, R"(PostChoiceAll {~})"},
    {[](Api& a) { a.Send_Packet_PostList({}, {}); }, R"(PostList {~})"},
    {[](Api& a) { a.Send_Packet_Push("Mina", "t", "b", {}, {}); },
     R"(Push {~,"name":"TWluYQ==","type":0,"title":"dA==","body":"Yg=="})"},
    {[](Api& a) { a.Send_Packet_Push("", "t", "b", {}, {}); }, R"(Push {~,"type":1,"title":"dA==","body":"Yg=="})"},
    {[](Api& a) { a.Send_Packet_PushOnOff(true, {}, {}); }, R"(PushOnOff {~,"push_on":1})"},
    {[](Api& a) { a.Send_Packet_PetList({}); }, R"(PetList {~})"},
    {[](Api& a) { a.Send_Packet_PetBuy(90, "Mina", {}, {}); }, R"(PetBuy {~,"pet_id":90,"name":"TWluYQ=="})"},
    {[](Api& a) { a.Send_Packet_PetSell(1, {}, {}); }, R"(PetSell {~,"pet_idx":1})"},
    {[](Api& a) { a.Send_Packet_PetEquip(1, true, {}, {}); }, R"(PetEquip {~,"pet_idx":1})"},
    {[](Api& a) { a.Send_Packet_PetFeed(1, {}, {}); }, R"(PetFeed {~,"pet_idx":1})"},
    {[](Api& a) { a.Send_Packet_PetGrow(1, {}, {}); }, R"(PetGrow {~,"pet_idx":1})"},
    {[](Api& a) { a.Send_Packet_PetFriendship(1, {}, {}); }, R"(PetFriendship {~,"pet_idx":1})"},
    {[](Api& a) { a.Send_Packet_PetReward(1, {}, {}); }, R"(PetReward {~,"pet_idx":1})"},
    {[](Api& a) { a.Send_Packet_Workbook_List(1, 2, 3, {}, {}); }, R"(Workbook_List {~,"grade":1,"lang":2,"type":3})"},
    {[](Api& a) {
       // The first of the five texts is the question and goes out as title; the other four become
       // answer1 to answer4 in their order. The number after them is sent as result.
       a.Send_Packet_Workbook_Add(1, 2, 3, {"q", "a", "b", "c", "d"}, 4, {}, {});
     },
     R"(Workbook_Add {~,"grade":1,"lang":2,"type":3,"title":"q","answer1":"a",)"
     R"("answer2":"b","answer3":"c","answer4":"d","result":4})"},
    {[](Api& a) {
       // The two lists are paired by position: question 11 with answer 1, and 12 with 4. They must
       // therefore be equally long and in the same order. The flag false is sent as place 1.
       a.Send_Packet_Workbook_Answer({11, 12}, {1, 4}, false, {}, {});
     },
     R"(Workbook_Answer {~,"answers":[{"idx":11,"answer":1},{"idx":12,"answer":4}],"place":1})"},
    {[](Api& a) { a.Send_Packet_GameStart({}, {}); }, R"(GameStart {~,"game_num":1})"},
    {[](Api& a) { a.Send_Packet_GameRestart({}, {}); }, R"(GameRestart {~,"game_num":1})"},
    {[](Api& a) { a.Send_Packet_Score(5000000000, eHeroDefine::Tobbel, {}, {}); },
     R"(Score {~,"game_num":1,"score":5000000000,"char_num":2,"difficulty":0})"},
    {[](Api& a) { a.Send_Packet_Score(0, eHeroDefine::None, {}, {}, 1); }, R"(Score {~,"game_num":1,"win":1})"},
    {[](Api& a) { a.Send_Packet_MyRank(2, {}, {}); }, R"(MyRank {~,"game_num":2})"},
    {[](Api& a) { a.Send_Packet_Rank(2, {}, {}); }, R"(Rank100 {~,"game_num":2})"},
    {[](Api& a) { a.Send_Packet_CheckHeart({}, {}); }, R"(CheckHeart {~})"},
    {[](Api& a) { a.Send_Packet_GameTargetIDX(0, 8, {}, {}); }, R"(GameTargetIDX {~,"game_num":1,"target_idx":8})"},
    {[](Api& a) { a.Send_Packet_GameTargetIDX(0, -1, {}, {}); }, R"(GameTargetIDX {~,"game_num":1})"},
    {[](Api& a) { a.Send_Packet_MMOGame_Result(4, {}, {}); }, R"(MMOGame_Result {~,"killcount":4})"},
    {[](Api& a) { a.Send_Packet_UserParamListDetail(2, {}, {}); }, R"(UserParamListDetail {~,"game_num":2})"},
    {[](Api& a) { a.Send_Packet_BuyParam(2, 3, {}, {}); }, R"(BuyParam {~,"game_num":1,"param_num":3,"shift":3})"},
    {[](Api& a) { a.Send_Packet_UseParam(0, {}, {}); }, R"(UseParam {~,"game_num":1,"seed":77,"param_type":1})"},
    {[](Api& a) { a.Send_Packet_UserAdParam(2, {}, {}); }, R"(UserAdParam {~,"game_num":1,"type":2})"},
    {[](Api& a) { a.Send_Packet_DailyMission({}, {}); }, R"(DailyMission {~})"},
    {[](Api& a) { a.Send_Packet_FishingStart(6, {}, {}); }, R"(FishingStart {~,"skill_id":6})"},
    {[](Api& a) { a.Send_Packet_FishingResult(6, true, {}, {}); }, R"(FishingResult {~,"skill_id":6,"success":1})"},
    {[](Api& a) { a.Send_Packet_InvenItemList({}); }, R"(InvenItemList {~})"},
    {[](Api& a) { a.Send_Packet_BuyInvenItem(80, 2, {}, {}); }, R"(BuyInvenItem {~,"id":80,"count":2})"},
    {[](Api& a) { a.Send_Packet_SellInvenItem(5, 2, {}, {}); }, R"(SellInvenItem {~,"item_idx":5,"count":2})"},
    {[](Api& a) { a.Send_Packet_UseInvenItem(5, 80, eMMOAttachableBone::Back, {}, {}); },
     R"(UseInvenItem {~,"item_idx":5,"equip":2})"},
    {[](Api& a) { a.Send_Packet_EquipBait(5, 80, true, {}, {}); }, R"(UseInvenItem {~,"item_idx":5,"equip":1000})"},
    {[](Api& a) { a.Send_Packet_EquipBait(5, 80, false, {}, {}); }, R"(UseInvenItem {~,"item_idx":5,"equip":0})"},
    {[](Api& a) { a.Send_Packet_RegWarehouseItem(5, 80, {}, {}); }, R"(RegWarehouseItem {~,"item_idx":5})"},
    {[](Api& a) { a.Send_Packet_OutWarehouseItem(5, {}, {}); }, R"(OutWarehouseItem {~,"warehouse_idx":5})"},
    {[](Api& a) { a.Send_Packet_WarehouseItemList(8, {}, {}); }, R"(WarehouseItemList {~,"user_idx":8})"},
    {[](Api& a) { a.Send_Packet_WarehouseItemFeed(5, {}, {}); }, R"(WarehouseItemFeed {~,"warehouse_idx":5})"},
    {[](Api& a) { a.Send_Packet_UseNameItem(5, 80, "Mina", {}, {}); },
     R"(UseNameItem {~,"item_idx":5,"name":"TWluYQ=="})"},
    {[](Api& a) { a.Send_Packet_ShopCoinList({}, {}); }, R"(ShopCoinList {~})"},
    {[](Api& a) { a.Send_Packet_ShopHeartList({}, {}); }, R"(ShopHeartList {~})"},
    {[](Api& a) { a.Send_Packet_ShopJewelList({}, {}); }, R"(ShopJewelList {~})"},
    {[](Api& a) { a.Send_Packet_BuyCoin(4, {}, {}); }, R"(BuyCoin {~,"shop_idx":4})"},
    {[](Api& a) { a.Send_Packet_BuyHeart(4, {}, {}); }, R"(BuyHeart {~,"shop_idx":4})"},
    {[](Api& a) { a.Send_Packet_BuyJewel("p", "s", "o", {}, {}); },
     R"(BuyJewel {"idx":7,"product_id":"p","sign":"s","order_id":"o","session":900,"os":1})"},
    {[](Api& a) {
       // Each id becomes an object of its own, in the order given. An empty list, as in the row
       // for EquipFashion, is still sent as an empty array and not left out.
       a.Send_Packet_BuyFashion({70, 71}, {}, {});
     },
     R"(BuyFashion {~,"fashion":[{"id":70},{"id":71}]})"},
    {[](Api& a) { a.Send_Packet_EquipFashion({}, {}, {}); }, R"(EquipFashion {~,"fashion":[]})"},
};

// The whole text is compared, so a key that is added, renamed or moved fails here even if the JSON
// would mean the same.
TEST_F(WebRequestsTest, CarryTheirKeysInOrder) {
  // The token is static and outlives this test, which is why it is cleared again at the end.
  RecvGlobalData::ms_strDeviceToken = "token";
  // PostChoice sends nothing for a mail that the store doesn't have, so its row needs mail 3.
  store().GetRecvPostData().SetData(json(R"({"data": [{"idx": 3}]})"), "data");
  for (const RequestCase& c : kCases) {
    // The table has more than one score, and the guard left by the first would keep back the next.
    Api::g_bSendScore = false;
    // The ticks become the seed in UseParam's row. They are set for every row because the clock
    // runs on while the rows before are answered.
    world.clock().setTicks(77);
    store().SetServerTime(json("\"2021-06-01 12:00:00\""));  // waiting for answers takes time, too
    // Without an answer the request would be repeated, and sent() would hold four of them instead
    // of one.
    reply(R"({"result": 1})");
    c.send(api());
    finish();
    std::string expected = c.strSent;
    // Only rows with the usual head have the sign. Login, IDChange and Name send no idx or
    // session, and BuyJewel has its session further back, so these are written out in full.
    const std::size_t head = expected.find('~');
    if (head != std::string::npos) expected.replace(head, 1, R"("idx":7,"session":900)");
    EXPECT_EQ(sent(), "Packet_" + expected);
  }
  RecvGlobalData::ms_strDeviceToken.clear();
}

// The avatar at sign-up and in the two later changes. The parts depend on each other: the
// sign-up's reply sets the idx that the later requests carry, and the look built here is used by
// all of them.
TEST_F(WebRequestsTest, CarryTheAvatar) {
  MMOUserCustomData look;
  // Slot 3 is the first number of the first body row, so this 5 must open the body below.
  look.bodyValues[3] = 5;
  // A reference into the look: what is set on the hat is part of the sign-up, and the same piece
  // is later sent alone to change its colors.
  MMOUserClothData& hat = look.Cloth(eMMOClothPart::Hat);
  hat.fashionID = 70;
  // Full red is written as FF0000. It is the first of the hat's eight colors, and the others stay
  // black.
  hat.colors[0].baseColor = {1, 0, 0, 1};
  // With the last field true the shoes go out as an id alone, while the hat brings its colors.
  // They also come before the hat in the list, although they are filled in after it.
  look.Cloth(eMMOClothPart::Shoes) = {71, 0, {}, true};
  look.Cloth(eMMOClothPart::Hair).fashionID = 72;  // not kept as an owned piece
  store().m_strID = "key";
  store().m_eLoginSiteType = eSiteType::GooglePlay;
  // Left over from before, to show that a sign-up removes it.
  preferences.setInt("choiseGame", 1);
  // Notifications are off, which has to arrive as push_on 0.
  preferences.setInt("Notification", 0);
  // The server answers with another body than was sent, 6 instead of 5, so the check below tells
  // whose value is kept. The new idx 9 shows in the requests that follow.
  reply(R"({"result": 1, "idx": 9, "body": [[6]], "name": "TWluYQ=="})");
  api().Send_Packet_SignUp("Mina", look, says("signed up"), {});
  finish();
  // The eight colors of the hat. They are expected in the body row, in the fashion list and once
  // more in the color change, so all three must be written alike.
  const std::string colors = R"(["FF0000","000000","000000","000000","000000","000000","000000","000000"])";
  // Three body rows, then the list of owned pieces. The hat is in both, as 70 in the first row and
  // as a piece with its colors.
  EXPECT_EQ(sent(), R"(Packet_SignUp {"id":"key","site_type":0,"os":1,"name":"TWluYQ==","body":[[5,128,)"
                    R"(["000000","000000"],70,)" +
                        colors +
                        R"(],[0,0,0],[null,0,5]],"fashion":[{"id":71},{"id":70,)"
                        R"("color":)" +
                        colors + R"(}],"push_on":0})");
  EXPECT_EQ(seen(), "signed up");
  EXPECT_EQ(store().GetUserCustomData().bodyValues[3], 6);
  EXPECT_FALSE(preferences.has("choiseGame"));
  // The sign-up also leaves what the next start needs to log in by itself: the id and the
  // AutoLogin mark.
  EXPECT_EQ(preferences.getText("LastLoginID"), "key");
  EXPECT_EQ(preferences.getInt("AutoLogin"), 1);

  // Both calls return false and send nothing. Were anything sent, it would show in the comparison
  // of sent() further down.
  EXPECT_FALSE(api().Send_Packet_ChangeBaseBody(5, 81, look, {}, {}));     // changes nothing of the look
  EXPECT_FALSE(api().Send_Packet_ChangeFashionColor(5, 80, hat, {}, {}));  // not owned
  // Now fashion 70 is owned, as entry 31. The color change names the piece by that entry and not
  // by its id.
  store().GetRecvMMOFashionData().SetData(json(R"([{"idx": 31, "id": 70}])"), true);
  // One answer for each of the two changes that follow.
  reply(R"({"result": 1})");
  reply(R"({"result": 1})");
  EXPECT_TRUE(api().Send_Packet_ChangeBaseBody(5, 80, look, {}, {}));
  // The first change must have ended before the second starts, since a request made while another
  // is under way can be dropped.
  finish();
  EXPECT_TRUE(api().Send_Packet_ChangeFashionColor(5, 80, hat, {}, {}));
  finish();
  // Only the one row that item 80 changes is sent, not the whole body. The requests are joined in
  // the order in which they went out.
  EXPECT_EQ(sent(), R"(Packet_ChangeBaseBody {"idx":9,"session":900,"item_idx":5,"body":[0,0,0]}; )"
                    R"(Packet_ChangeFashionColor {"idx":9,"session":900,"item_idx":5,"fashion_idx":31,"colors":)" +
                        colors + "}");
  // The reply holds nothing but its result, so the color in the store comes from the request.
  EXPECT_EQ(store().GetFashionData(70)->m_color->at(0).baseColor, (engine::Color{1, 0, 0, 1}));
}

// Five lists are marked as fresh, and asking for any of them has to return false without a
// request. Neither callback may run: the caller goes by the return value and uses what the store
// already has.
TEST_F(WebRequestsTest, FreshListsAreNotAskedFor) {
  RecvGlobalData& data = store();
  data.SetNeedRefresh(1, false);
  data.SetNeedRefreshFriendList(1, false, true);
  data.SetNeedRefreshRankList(1, false);
  data.SetNeedRefreshRankByMyRankList(1, false);
  data.SetNeedRefreshShopData(eShopCategory::Coin, false);
  EXPECT_FALSE(api().Send_Packet_UserParamListDetail(1, says("x"), says("x")));
  EXPECT_FALSE(api().Send_Packet_FriendList(1, eFriendListType::Friend, says("x"), says("x")));
  EXPECT_FALSE(api().Send_Packet_Rank(1, says("x"), says("x")));
  EXPECT_FALSE(api().Send_Packet_MyRank(1, says("x"), says("x")));
  EXPECT_FALSE(api().Send_Packet_ShopCoinList(says("x"), says("x")));
  // The store has no mail 3 here, so there is nothing to take.
  api().Send_Packet_PostChoice(3, says("x"), says("x"));
  // 7 is the player's own idx, and nobody becomes a friend of himself.
  api().Send_Packet_Friend(7, 1);
  // Gives a request that was started by mistake the time to show itself or to call back.
  finish();
  // Both texts joined must be empty: no request went out and none of the callbacks left its "x".
  EXPECT_EQ(sent() + seen(), "");
}

}  // namespace
}  // namespace client
