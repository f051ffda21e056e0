// What replies do to the store, and what callers hear.
#include "net/web/chosen_play.h"
#include "net/web/recv_workbook_data.h"
#include "tests/net/web/web_api_fixture.h"

namespace client {
namespace {

// Each test plans what the server will answer, sends, and then compares both the text that
// callbacks and dialogs left and the fields of the store.
class WebRepliesTest : public WebApiTest {
 protected:
  // The reply is planned before the send, so that it is there when the request asks for it.
  // finish() lets the request run to its end, and seen() hands over what was noted since it was
  // last called, so one answer's text doesn't leak into the next.
  template <class Send>
  std::string answered(const char* text, Send send) {
    reply(text);
    send();
    finish();
    return seen();
  }
  // Writes a flag into the same text as says() and saysCode(), so that seen() shows which of the
  // callbacks ran as well as the value it got.
  CommonCallBackBool saysFlag() {
    return [this](bool flag) { note(flag ? "yes" : "no"); };
  }
};

// A full login answer. The values differ from one another so that a mixed-up field shows. The
// dates are chosen for the sums below: one minute into a heart's charge of 300 seconds, and 30
// seconds short of a day since the last mission.
constexpr const char* kSession = R"({"result": 1, "idx": 5, "session_seq": 9, "name": "TWluYQ==", "coin": 10,
    "heart": 3, "jewel": 4, "mail_total_count": 2, "last_heart_upd_date": "2021-06-01 11:00:00", "heart_max_count": 5,
    "heart_charge_time": 300, "max_inven_count": 30, "warehouse_supply": 6, "warehouse_supply_limit": 50,
    "warehouse_supply_max": 700, "now": "2021-06-01 11:01:00", "complete_date": "2021-05-31 11:01:30",
    "body": [[9]], "fashion": [{"idx": 1, "id": 70, "equip": 1}],
    "item": [{"idx": 2, "id": 80, "overlap": 1, "equip": 6}],
    "pet": [{"idx": 3, "pet_id": 90, "equip": true}], "push_on": 1})";

// Result 10 is a success that passes true, and result 1 one that passes false. After result 10 idx
// is taken but heart_max_count isn't: 9 was sent and m_iMaxHeart stays 0.
TEST_F(WebRepliesTest, Login) {
  const auto login = [this] { api().Send_Packet_Login("key", eSiteType::Guest, saysFlag(), saysCode("fail")); };
  store().InitData();
  // Set by hand, so that finding it false afterwards proves that the login itself clears it.
  store().m_bSessionOver = true;
  EXPECT_EQ(answered(R"({"result": 10, "idx": 4, "session_seq": 8, "heart_max_count": 9})", login), "yes");
  EXPECT_FALSE(store().m_bSessionOver);
  EXPECT_EQ(store().m_lIdx, 4);
  EXPECT_EQ(store().m_iMaxHeart, 0);
  EXPECT_EQ(answered(kSession, login), "no");
  EXPECT_EQ(store().m_strID, "key");
  EXPECT_EQ(store().m_strNickname, "Mina");
  // Three fields in one check: 10 coins + 4 jewels + 2 mails = 16.
  EXPECT_EQ(store().m_iCoin + store().m_iJewel + store().m_iMailCount, 16);
  // The last heart was counted at 11:00:00 and it is 11:01:00, so 300 - 60 = 240 seconds remain.
  // The tolerance is for the time that the answer itself takes.
  EXPECT_NEAR(store().GetRemainTime(), 240, 1);
  EXPECT_FALSE(store().EnableMission());
  // The mission comes back a day after complete_date, which is at 11:01:30. At 11:01:00 that is
  // still 30 seconds away.
  world.clock().advance(30);
  EXPECT_TRUE(store().EnableMission());
  const MMOUserCustomData look = store().GetUserCustomData();
  // The first number of the first body row belongs in slot 3.
  EXPECT_EQ(look.bodyValues[3], 9);
  EXPECT_EQ(look.Cloth(eMMOClothPart::Hat).fashionID, 70);
  EXPECT_EQ(look.equipItemID[6], 80);
  EXPECT_EQ(store().GetEquipMMOPetID(), 90);
  // The store's maximum comes from warehouse_supply_limit (50), not from warehouse_supply_max
  // (700).
  EXPECT_EQ(store().m_kRecvMMOWarehouseData.m_iMaxSupply, 50);
  EXPECT_EQ(preferences.getText("LastLoginID"), "key");
  // Left-out fields aren't treated alike: without heart_max_count the maximum falls from 5 to 0,
  // while without coin the 10 coins stay.
  EXPECT_EQ(answered(R"({"result": 1})", login), "no");
  EXPECT_EQ(store().m_iMaxHeart, 0);
  EXPECT_EQ(store().m_iCoin, 10);
  // Other operations show the session dialog for this code, but a login gives it to its caller.
  EXPECT_EQ(answered(R"({"result": -40000})", login), "fail-40000");
  // An object without a result reads as result 0, which is a failure here.
  EXPECT_EQ(answered("{}", login), "fail0");
}

TEST_F(WebRepliesTest, Score) {
  const auto send = [this] { api().Send_Packet_Score(900, eHeroDefine::Zunder, says("done"), says("fail")); };
  // The reply brings the new total and not the gain: 1500 - 1200 = 300 in m_iRecvAddCoin.
  store().m_iCoin = 1200;
  // All hearts are there, so the 4 in the reply is the first one missing. That starts the charge
  // anew, and the elapsed time is about 0.
  store().m_iHeart = store().m_iMaxHeart = 5;
  // Cleared first, so that the need to refresh found below can only come from the score.
  store().SetNeedRefreshFriendListNowGame(false);
  EXPECT_EQ(answered(R"({"result": 2, "coin": 1500, "score": 900, "heart": 4})", send), "done");
  EXPECT_EQ(store().m_iRecvAddCoin, 300);
  EXPECT_EQ(store().m_iRecvScore, 900);
  EXPECT_TRUE(store().m_bNewScore);
  EXPECT_TRUE(store().GetNeedFriendRefresh(1));
  EXPECT_NEAR(store().GetElapsedTime(), 0, 1);
  EXPECT_EQ(answered("{}", send), "");  // one score a play
  // The second send never went out and so took no reply. The planned one has to go, or the first
  // case below would get it.
  replies.clear();

  // bStaysSent is the guard after the answer: while it is set, another score isn't sent. Most
  // failures release it so that the score can be tried again, but -95000 counts as done and keeps
  // it. After -98000 it is released although neither callback runs.
  struct Case {
    const char* strReply;
    const char* strSeen;
    bool bStaysSent;
  } const cases[] = {{R"({"result": 1})", "done", true},
                     {R"({"result": -98000})", "", false},
                     {R"({"result": -40000})", "[session]", false},
                     {R"({"result": -95000})", "done", true},
                     {R"({"result": -5, "coin": 1})", "fail", false},
                     {"{}", "fail", false},
                     {"no JSON", "fail", false}};
  for (const Case& c : cases) {
    // Each case needs its own request, and a case that ended with the guard set would block the
    // next one.
    CommonWebPacketProcess::g_bSendScore = false;
    EXPECT_EQ(answered(c.strReply, send), c.strSeen) << c.strReply;
    EXPECT_EQ(CommonWebPacketProcess::g_bSendScore, c.bStaysSent) << c.strReply;
  }
  // The coins of the refused reply (result -5, coin 1) were taken all the same. The replies after
  // it name no coins and leave them.
  EXPECT_EQ(store().m_iCoin, 1);

  ChosenGame::ms_iGameIndex = 2;  // its season doesn't run on the server
  CommonWebPacketProcess::g_bSendScore = false;
  // Empties the list of requests. Below, seen() and sent() are joined, so "done" alone means that
  // the caller was answered and nothing was sent.
  sent();
  send();
  EXPECT_EQ(seen() + sent(), "done");
  EXPECT_EQ(store().m_iInstancePlayScore, 0);
}

TEST_F(WebRepliesTest, Mails) {
  // The mail must be in the store, for one that isn't there is not asked for at all.
  store().GetRecvPostData().SetData(json(R"({"data": [{"idx": 3}]})"), "data");
  const auto take = [this] { api().Send_Packet_PostChoice(3, says("done"), says("fail")); };
  store().m_iCoin = 1200;
  // For type 1 the value is the new total, and the dialog shows the difference: 1500 - 1200 = 300.
  // For type 11 it is the number of pieces itself, and the sender's name is shown.
  EXPECT_EQ(answered(R"({"result": 1, "type": 1, "value": 1500})", take), "[300 coins|reward]");
  EXPECT_EQ(answered(R"({"result": 1, "type": 11, "value": 3, "item_id": 80, "name": "Bo"})", take),
            "[Bo sent 3 shell|reward]");
  // Cleared so that the next answer has to set it. A full bag is a reason to read the bag again.
  store().SetNeedRefreshMMOItemData(false);
  EXPECT_EQ(answered(R"({"result": -91000})", take), "[full]");
  EXPECT_TRUE(store().GetNeedRefresMMOItemData());
  // The caller hears nothing until the dialog's button is pressed, and then it is "done" in spite
  // of the negative result.
  press();
  EXPECT_EQ(seen(), "done");
  EXPECT_EQ(store().m_iCoin, 1500);
  const auto push = [this] { api().Send_Packet_PushOnOff(true, saysFlag(), {}); };
  // Without push_on in the reply the requested value holds. With it the server's value wins, so
  // asking for true can end in "no".
  EXPECT_EQ(answered(R"({"result": 1})", push), "yes");
  EXPECT_EQ(answered(R"({"result": 1, "push_on": 0})", push), "no");
}

TEST_F(WebRepliesTest, Pets) {
  // Nine hours ahead of UTC, so that a date which isn't converted shows: 10:00 from the server
  // must become 19:00.
  world.clock().setUtcOffset(9 * 3600);
  store().GetRecvMMOPetData().SetData(json(R"([{"idx": 1, "pet_id": 90}])"));
  // Held through the whole test: the answers have to change this very object, since others may
  // hold it too.
  const MMOPetObjectPtr pet = store().GetMMOPetData(1);
  const auto grow = [this] { api().Send_Packet_PetGrow(1, says("done"), saysCode("fail")); };
  EXPECT_EQ(answered(R"({"result": 2, "idx": 1, "pet_id": 91, "grow_date": "2021-06-01 10:00:00"})", grow), "done");
  EXPECT_EQ(pet->m_iItemID, 91);
  EXPECT_EQ(pet->m_kGrowDate.format(), "2021-06-01 19:00:00");
  // Result 2 grew the pet to 91, but 4 is a failure, and its pet_id of 92 must not be taken.
  EXPECT_EQ(answered(R"({"result": 4, "idx": 1, "pet_id": 92})", grow), "fail4");
  // The server speaks of pet 9, which isn't in the list. The caller still hears "done", and pet 1
  // keeps its 91.
  EXPECT_EQ(answered(R"({"result": 1, "idx": 9, "pet_id": 92})", grow), "done");
  EXPECT_EQ(pet->m_iItemID, 91);
  // The reply names no pet, so which one to change comes from the call.
  answered(R"({"result": 1})", [this] { api().Send_Packet_PetEquip(1, true, {}, {}); });
  EXPECT_TRUE(pet->m_bEquip);
  store().SetNeedRefreshMMOItemData(false);
  // A date that can't be read must not stop the rest of the reward from being handled. With an
  // item_id the reward is an item, so the bag has to be read again.
  answered(R"({"result": 1, "item_id": 80, "item_count": 2, "friendship_date": "never"})",
           [this] { api().Send_Packet_PetReward(1, {}, {}); });
  EXPECT_EQ(pet->m_iRewardCount, 2);
  EXPECT_TRUE(store().GetNeedRefresMMOItemData());
  const std::int64_t coins = store().m_iCoin;
  // Without an item_id the same item_count is a sum of coins.
  answered(R"({"result": 1, "item_count": 30})", [this] { api().Send_Packet_PetReward(1, {}, {}); });
  EXPECT_EQ(store().m_iCoin, coins + 30);
}

TEST_F(WebRepliesTest, GameItemsAndTheDailyMission) {
  RecvGameData& game = *store().GetRecvGameData(1);
  // Item 1 is counted for each hero in a byte of one number: for hero 3 that is bit 3 * 8 = 24, so
  // one piece reads 1 << 24. Item 0 has a plain count.
  ChosenPlay::ms_iSelectCharacter = 3;
  for (const int item : {0, 1}) {
    answered(R"({"result": 1, "coin": 70})", [this, item] { api().Send_Packet_BuyParam(item, 3, {}, {}); });
  }
  EXPECT_EQ(game.m_kParams[0].m_iParam, 1);
  EXPECT_EQ(game.m_kParams[1].m_iParam, 1 << 24);  // counted by hero
  // The replies carry no counts. The store counts by itself: item 0 goes from 1 back to 0, and the
  // ad item from 0 to 1.
  answered(R"({"result": 1})", [this] { api().Send_Packet_UseParam(0, {}, {}); });
  answered(R"({"result": 1})", [this] { api().Send_Packet_UserAdParam(1, {}, {}); });
  EXPECT_EQ(game.m_kParams[0].m_iParam, 0);
  EXPECT_EQ(game.Get_AdItemCount(), 1);

  const auto claim = [this] {
    api().Send_Packet_DailyMission(
        [this](int item, int count) { note(std::to_string(item) + "x" + std::to_string(count)); }, saysCode("fail"));
  };
  EXPECT_EQ(answered(R"({"result": 1, "item_id": 0, "item_count": 50, "complete_date": "2021-06-01 12:00:00"})", claim),
            "0x50");
  // Item 0 stands for coins: 70 from the purchases + 50 = 120.
  EXPECT_EQ(store().m_iCoin, 120);
  // A refusal can still set things right: both dates are taken. Exactly a day lies between them,
  // so the mission is open again.
  EXPECT_EQ(answered(R"({"result": -99000, "current_date": "2021-07-01 00:00:00",
                         "complete_date": "2021-06-30 00:00:00"})",
                     claim),
            "fail-99000");
  EXPECT_EQ(store().GetNowTime().format("MM"), "07");
  EXPECT_TRUE(store().EnableMission());
}

TEST_F(WebRepliesTest, BagAndMoney) {
  store().SetUserCustomData(MMOUserCustomData());
  answered(R"({"result": 1, "item": [{"idx": 5, "id": 80, "overlap": 2}, {"idx": 6, "id": 81, "overlap": 1}]})",
           [this] { api().Send_Packet_InvenItemList({}); });
  // The attachable bone Head is slot 1 of equipItemID.
  const auto wear = [this](std::int64_t idx, std::int32_t id) {
    answered(R"({"result": 1, "max_inven_count": 60})",
             [=, this] { api().Send_Packet_UseInvenItem(idx, id, eMMOAttachableBone::Head, {}, {}); });
  };
  wear(6, 81);  // is used, not worn
  EXPECT_EQ(store().GetUserCustomData().equipItemID[1], 0);
  // The bag's size comes from the reply, whatever kind of item was used.
  EXPECT_EQ(store().m_iMaxInvenCount, 60);
  wear(5, 80);
  EXPECT_EQ(store().GetUserCustomData().equipItemID[1], 80);
  // There is no entry 99 to change. The call only has to get through.
  wear(99, 80);  // gone from the bag
  answered(R"({"result": 1})", [this] { api().Send_Packet_RegWarehouseItem(5, 80, {}, {}); });
  // One of the two pieces went into the warehouse. Its supply rises to 3 although the reply has no
  // number for it, so the item's own value is what counts.
  EXPECT_EQ(store().GetMMOItemData(5, 80)->m_iCount, 1);
  EXPECT_EQ(store().m_kRecvMMOWarehouseData.m_iSupply, 3);
  EXPECT_EQ(answered(R"({"result": 1})",
                     [this] {
                       api().Send_Packet_UseNameItem(
                           6, 81, "Bo", [this](auto, auto, auto& from, auto& to) { note(from + ">" + to); }, {});
                     }),
            "Mina>Bo");
  // The callback gets the gain: 5000 - 3000 = 2000. A reply without coins means a gain of 0, and
  // the jewels of the earlier one stay.
  store().m_iCoin = 3000;
  const auto buy = [this] {
    api().Send_Packet_BuyCoin(1, [this](auto, auto gained) { note(std::to_string(gained)); }, {});
  };
  EXPECT_EQ(answered(R"({"result": 1, "coin": 5000, "jewel": 20})", buy), "2000");
  EXPECT_EQ(answered(R"({"result": 1})", buy), "0");
  EXPECT_EQ(store().m_iJewel, 20);
}

// Nobody waits for these answers: windows may have gone.
TEST_F(WebRepliesTest, WhatIsUsedWornAndSoldCountsByItself) {
  store().SetUserCustomData(MMOUserCustomData());
  store().m_kRecvMMOWarehouseData.m_iMaxSupply = 100;
  store().GetRecvMMOItemData().SetData(json(R"([{"idx": 3, "id": 83, "overlap": 2}])"));
  answered(R"({"result": 1})", [this] { api().Send_Packet_UseInvenItem(3, 83, eMMOAttachableBone::None, {}, {}); });
  // The reply names no limit, so the item's own effect is added here: 100 + 40 = 140.
  EXPECT_EQ(store().m_kRecvMMOWarehouseData.m_iMaxSupply, 140);
  EXPECT_EQ(store().GetMMOItemData(3, 83)->m_iCount, 1);

  for (const bool buys : {true, false}) {
    // Cleared in each round, or the sale would pass on the mark that the purchase left.
    store().SetNeedRefreshMMOPetData(false);
    answered(R"({"result": 1, "coin": 70})", [this, buys] {
      buys ? api().Send_Packet_PetBuy(90, "Bo", {}, {}) : api().Send_Packet_PetSell(1, {}, {});
    });
    EXPECT_TRUE(store().GetNeedRefresMMOPetData());
  }
  store().GetRecvFriendData(1)->SetData(eFriendListType::Friend, json(R"({"friend": [{"idx": 8}]})"), "friend", false,
                                        true);
  answered(R"({"result": 1})", [this] { api().Send_Packet_FriendDel(8, {}, {}); });
  EXPECT_FALSE(store().GetRecvFriendData(1)->IsExist(eFriendListType::Friend, 8));
  EXPECT_TRUE(store().GetNeedFriendRefresh(1));
}

TEST_F(WebRepliesTest, WhatIsInDoubtStaysSoUntilTheListHasCome) {
  // Fills coins, avatar and pet, so that the lists below have something they could wrongly wipe.
  answered(kSession, [this] { api().Send_Packet_Login("key", eSiteType::Guest, {}, {}); });
  const auto bag = [this] { api().Send_Packet_InvenItemList(says("shown")); };
  const auto pets = [this] { api().Send_Packet_PetList(says("shown")); };
  answered(R"({"result": 1, "item": []})", bag);
  answered(R"({"result": 1, "pets": []})", pets);
  EXPECT_FALSE(store().GetNeedRefresMMOItemData() || store().GetNeedRefresMMOPetData());
  EXPECT_EQ(store().m_iCoin, 10) << "a server that tells only of things";
  EXPECT_EQ(store().GetUserCustomData().Cloth(eMMOClothPart::Hat).fashionID, 70);

  // An answer without a result leaves open whether the sale took place, so what the player owns is
  // in doubt.
  answered("{}", [this] { api().Send_Packet_SellInvenItem(2, 1, {}, {}); });
  EXPECT_TRUE(store().IsOwnedInDoubt());
  // A refused list proves nothing, so the marks must outlast it. Only the two good lists that
  // follow lift them.
  answered(R"({"result": -5})", bag);
  answered(R"({"result": -5})", pets);
  EXPECT_TRUE(store().GetNeedRefresMMOItemData() && store().GetNeedRefresMMOPetData());
  answered(R"({"result": 1, "pets": [{"idx": 4, "pet_id": 91, "equip": true}]})", pets);
  answered(
      R"({"result": 1, "name": "Qm8=", "coin": 7, "jewel": 8, "heart": 6, "max_inven_count": 40, "warehouse_supply": 9,
               "warehouse_supply_limit": 90, "body": [[8]], "fashion": [{"idx": 2, "id": 71, "equip": 1}],
               "item": [{"idx": 5, "id": 80, "overlap": 1, "equip": 1}]})",
      bag);
  EXPECT_FALSE(store().GetNeedRefresMMOItemData() || store().GetNeedRefresMMOPetData() || store().IsOwnedInDoubt());
  EXPECT_EQ(store().m_strNickname, "Bo");
  // One digit for each field: 7 coins, 8 jewels and 6 hearts make 786.
  EXPECT_EQ(store().m_iCoin * 100 + store().m_iJewel * 10 + store().m_iHeart, 786);
  EXPECT_EQ(store().m_iMaxInvenCount, 40);
  EXPECT_EQ(store().m_kRecvMMOWarehouseData.m_iSupply, 9);
  EXPECT_EQ(store().m_kRecvMMOWarehouseData.m_iMaxSupply, 90);
  const MMOUserCustomData look = store().GetUserCustomData();
  EXPECT_EQ(look.bodyValues[3], 8);
  // The new list replaces the old one: the hat 70 isn't in it and comes off, while 71 is worn as
  // hair.
  EXPECT_EQ(look.Cloth(eMMOClothPart::Hat).fashionID, 0);
  EXPECT_EQ(look.Cloth(eMMOClothPart::Hair).fashionID, 71);
  EXPECT_EQ(look.equipItemID[1], 80);
  EXPECT_EQ(store().GetEquipMMOPetID(), 91);
}

TEST_F(WebRepliesTest, QuizScores) {
  // Right answers, questions, score and the number of the text. The score is a percentage cut to a
  // whole number: 7 of 9 is 77.7 and gives 77. 70 and 77 share a text, while 85 and 66 have
  // others.
  const std::tuple<int, int, int, int> cases[] = {
      {7, 9, 77, 20100214}, {6, 7, 85, 20100213}, {7, 10, 70, 20100214}, {2, 3, 66, 20100215}};
  for (const auto& [right, asked, score, words] : cases) {
    WorkbookResult result;
    // Round brackets give this many zeros. Only the number of questions matters for the score.
    const std::vector<std::int64_t> questions(static_cast<std::size_t>(asked));
    const std::vector<std::int32_t> answers(questions.size());
    const std::string text = R"({"result": 1, "reward": 30, "answer_result": [2], "answer_count": )";
    answered((text + std::to_string(right) + "}").c_str(), [&] {
      api().Send_Packet_Workbook_Answer(questions, answers, true, [&](const WorkbookResult& r) { result = r; }, {});
    });
    EXPECT_EQ(result.m_iScore, score);
    EXPECT_EQ(result.m_iResultFormat, words);
    EXPECT_EQ(result.m_iRightAnswer, std::vector<std::int32_t>{2});
  }
  // Each of the four answers adds its reward: 4 * 30 = 120.
  EXPECT_EQ(store().m_iCoin, 120);
  EXPECT_EQ(answered(R"({"result": -99000, "workbook_time": "2021-06-03 00:00:00"})",
                     [this] { api().Send_Packet_Workbook_List(1, 1, 1, {}, saysCode("fail")); }),
            "fail-99000");
  EXPECT_EQ(store().m_dateWorkbookSolvingTime.format("dd"), "03");
}

TEST_F(WebRepliesTest, TheMostLikedPostsAreRemembered) {
  const auto load = [this](eFeedType type, const char* text) {
    answered(text, [this, type] { api().Send_Packet_FeedList(type, 0, {}, {}); });
  };
  // Only the first three posts get a rank, so 13 is third and 14 has none (-1).
  load(eFeedType::Like, R"({"result": 1, "data": [{"idx": 11}, {"idx": 12}, {"idx": 13}, {"idx": 14}]})");
  // Neither a list of another type nor an empty one of the liked posts may disturb the ranks.
  load(eFeedType::New, R"({"result": 1, "data": [{"idx": 14}]})");
  load(eFeedType::Like, R"({"result": 1, "data": []})");
  EXPECT_EQ(RecvFeedData::GetRank(13), 3);
  EXPECT_EQ(RecvFeedData::GetRank(14), -1);
}

}  // namespace
}  // namespace client
