// Who hears of what the server refuses, leaves out or never gets.
#include "engine/core/log.h"
#include "net/web/chosen_play.h"
#include "tests/net/web/web_api_fixture.h"

namespace client {
namespace {

using WebRulesTest = WebApiTest;

// One operation of each kind: what its caller and the player see for a reply.
TEST_F(WebRulesTest, Replies) {
  // saysCode() adds the code to its text, so a case can tell a missing result (fail0) from an
  // answer that can't be read (fail-1).
  const auto feed = [this] { api().Send_Packet_Feed("x", says("done"), saysCode("fail")); };
  const auto buy = [this] { api().Send_Packet_BuyInvenItem(1, 1, says("done"), saysCode("fail")); };
  const auto friends = [this] {
    api().Send_Packet_FriendList(1, eFriendListType::Follower, says("done"), says("fail"));
  };
  const auto byName = [this] {
    // On success the callback gets the name that was asked for, since the reply doesn't have to
    // repeat it.
    api().Send_Packet_FriendByName(
        "A", 1, [this](auto& name) { note("got " + name); }, says("fail"));
  };
  const auto use = [this] { api().Send_Packet_UseParam(0, says("done"), says("fail")); };
  const auto revive = [this] { api().Send_Packet_UserAdParam(2, says("done"), says("fail")); };
  const auto buyParam = [this] { api().Send_Packet_BuyParam(0, 0, says("done"), saysCode("fail")); };
  const auto heart = [this] { api().Send_Packet_CheckHeart(says("done"), says("fail")); };
  const auto restart = [this] { api().Send_Packet_GameRestart(says("done"), saysCode("fail")); };
  const auto change = [this] {
    api().Send_Packet_IDChange("n", "o", eSiteType::Guest, says("done"), saysCode("fail"));
  };
  const auto login = [this] { api().Send_Packet_Login("id", eSiteType::Guest, {}, saysCode("fail")); };
  const auto target = [this] { api().Send_Packet_GameTargetIDX(0, -1, {}, saysCode("fail")); };
  // With -91000 only some of the mails were taken. That ends as "done", and the coins in the reply
  // count.
  const auto mail = [this] { api().Send_Packet_PostChoiceAll(says("done"), says("fail")); };
  const auto receipt = [this] {
    // The gain is the difference to the jewels in the store. Two cases below send the same jewel
    // value of 9: result 20000 gives +0 and the next one +9, so the first must not have stored it.
    const auto done = [this](auto, auto gained) { note("+" + std::to_string(gained)); };
    api().Send_Packet_BuyJewel("p", "s", "o", done, saysCode("fail"));
  };
  const auto makeFriend = [this] { api().Send_Packet_Friend(8, 1); };
  // The same reply can mean different things to different operations. A missing result is 0 for a
  // feed but -1 for a purchase from the shop. -41000 goes to a feed's caller, while a restart
  // shows the session dialog. Where a dialog tells of the failure, the caller often hears of it
  // only when the button is pressed, hence the two texts.
  struct Case {
    std::function<void()> send;
    const char* strReply;
    const char* strSeen;          // at once
    const char* strPressed = "";  // once the dialog's button is pressed
  } const cases[] = {
      {feed, R"({"result": 1})", "done"},
      {feed, "{}", "fail0"},
      {feed, R"({"result": -40000})", "[session]"},
      {feed, R"({"result": -41000})", "fail-41000"},
      {feed, "[1", "fail-1"},
      {buy, "{}", "fail-1"},
      {buy, R"({"result": -97000})", "fail-97000"},
      {buy, "no JSON", "fail-1"},
      {friends, R"({"result": 5})", "[failed|Code : 5]", "fail"},
      {friends, "no JSON", "[failed\noffline]", "fail"},
      {byName, R"({"result": 1})", "got A"},
      {byName, R"({"result": -1062})", "[friend already] fail", "fail"},
      {byName, "{}", "[nobody] fail", "fail"},
      {byName, "no JSON", "[failed\noffline]", "fail"},
      {use, R"({"result": 5})", "[failed|Code : 5] fail", "fail"},
      {revive, "{}", "done"},  // the ticket may be gone
      {buyParam, R"({"result": -98000})", "fail-98000"},
      {buyParam, R"({"result": -97000})", "[failed|Code : -97000] fail-97000"},
      {heart, R"({"result": 0})", "done"},
      {heart, "no JSON", "[failed\noffline]", "fail"},
      {restart, R"({"result": -41000})", "[session]"},
      {restart, "{}", "fail0"},
      {change, R"({"result": 803})", "[logged out]", "log out"},
      {change, R"({"result": 800})", "fail800"},
      {change, "[]", "fail-1"},
      {login, "no JSON", "fail-1"},
      {target, "no JSON", "fail-1"},
      {mail, "{}", "[failed|Error : 0]", "fail"},
      {mail, R"({"result": -91000, "coin": 5})", "[some]", "done"},
      {receipt, R"({"result": 20000, "jewel": 9})", "+0"},
      {receipt, R"({"result": 1, "jewel": 9})", "+9"},
      {receipt, R"({"result": -40000})", "fail-40000"},
      {makeFriend, R"({"result": 5})", ""},
      {makeFriend, "{}", ""},
      {receipt, "no JSON", "fail-1"},
  };
  for (const Case& c : cases) {
    reply(c.strReply);
    // Forgets the button of the case before, which would otherwise be pressed again for a case
    // without a dialog.
    press = {};
    c.send();
    finish();
    EXPECT_EQ(seen(), c.strSeen) << sent() << c.strReply;
    // Many cases show no dialog and leave this empty, so it isn't called directly.
    Call(press);
    EXPECT_EQ(seen(), c.strPressed) << c.strReply;
  }
  // From the mail case with -91000. Later replies name no coins and so leave the 5 as it is.
  EXPECT_EQ(store().m_iCoin, 5);
}

// No reply is planned, so every attempt fails. Each request must go out 1 + 3 = 4 times, and its
// caller must hear of the failure once and not four times.
TEST_F(WebRulesTest, UndeliveredRequestsAreRepeatedThreeTimes) {
  struct Case {
    std::function<void()> send;
    const char* strSeen;
    const char* strPressed = "";
  } const cases[] = {
      {[this] { api().Send_Packet_Feed("x", says("done"), saysCode("fail")); }, "fail-1"},
      {[this] { api().Send_Packet_PostList(says("done"), says("fail")); }, "[failed\noffline]", "fail"},
      {[this] { api().Send_Packet_PetList(says("finish")); }, "[failed]", "finish"},
      {[this] { api().Send_Packet_BuyParam(0, 0, says("done"), saysCode("fail")); }, "[failed\noffline] fail-1"},
      {[this] { api().Send_Packet_FriendDel(8, says("done"), saysCode("fail")); }, "fail-1"},
      {[this] { api().Send_Packet_Friend(8, 1); }, ""},
      {[this] { api().Send_Packet_UserAdParam(2, says("done"), says("fail")); }, "done"},
      {[this] { api().Send_Packet_Score(5, eHeroDefine::Zunder, says("done"), says("fail")); }, "fail"},
  };
  // The score is only sent for a game whose season runs; otherwise its caller would hear "done"
  // without any request.
  store().GetRecvGameData(1)->m_iSeasonIdx = 1;
  for (const Case& c : cases) {
    press = {};
    c.send();
    finish();
    EXPECT_EQ(seen(), c.strSeen);
    EXPECT_EQ(requests.size(), 4u);
    // The attempts are alike up to send_index, so only what stands before it is compared.
    EXPECT_EQ(requests.front().substr(0, requests.front().find("send_index")),
              requests.back().substr(0, requests.back().find("send_index")));
    // The four attempts share one order number.
    EXPECT_EQ(orders.size(), 1u) << "the server knows that it is the same";
    // Both records are emptied, since the counts above are meant for a single operation.
    orders.clear();
    sent();
    // Only cases that show a dialog have a button to press.
    if (*c.strPressed != '\0') press();
    EXPECT_EQ(seen(), c.strPressed);
  }
  // The score was the last case. As it never arrived, the guard is released and it can be sent
  // again.
  EXPECT_FALSE(CommonWebPacketProcess::g_bSendScore);
}

// Whoever presses again after a lost answer isn't charged again.
TEST_F(WebRulesTest, APurchaseKeepsItsNumberUntilItIsAnswered) {
  // Returns the order numbers of this purchase alone: the exchange leaves an empty record for the
  // next one.
  const auto buy = [this](int count) {
    api().Send_Packet_BuyInvenItem(80, count, {}, {});
    finish();
    return std::exchange(orders, {});
  };
  store().SetNeedRefreshMMOItemData(false);
  const auto first = buy(1);
  EXPECT_EQ(first.size(), 1u);
  EXPECT_TRUE(store().GetNeedRefresMMOItemData()) << "it may have come all the same";
  // An answer that can't be read settles nothing, just like none at all, so the number stays the
  // same.
  reply("no JSON");
  EXPECT_EQ(buy(1), first);
  reply(R"({"result": 1})");
  EXPECT_NE(buy(2), first) << "that is another purchase";
  reply(R"({"result": 1})");
  // Numbers are kept for each purchase by itself. Buying two was answered in between, but buying
  // one was still open and goes on with its first number.
  EXPECT_EQ(buy(1), first);
  // The purchase before was answered, so this is a new one. It gets no reply and is still open
  // when the session changes.
  const auto second = buy(1);
  EXPECT_NE(second, first);
  store().m_lSession = 901;
  EXPECT_NE(buy(1), second) << "the server has forgotten the old session's orders";
}

// So does what can happen only once. Of an item's uses the last one counts: another look or name ends the others.
TEST_F(WebRulesTest, AUseKeepsItsNumberUntilAnotherIsWanted) {
  // Returns a copy, so that a number can be compared with those of later sends after the record is
  // cleared.
  const auto orderOf = [this](const std::function<void()>& send) {
    orders.clear();
    send();
    finish();
    return orders;
  };
  const auto rename = [](const char* name) { return [name] { api().Send_Packet_UseNameItem(5, 80, name, {}, {}); }; };
  const std::function<void()> uses[] = {rename("Ann"), [] { api().Send_Packet_OutWarehouseItem(5, {}, {}); },
                                        [] { api().Send_Packet_Workbook_Answer({1}, {2}, true, {}, {}); }};
  const auto ann = orderOf(uses[0]);
  // Neither of the two sends gets a reply, so the second is a repetition of the first.
  for (const auto& send : uses) EXPECT_EQ(orderOf(send), orderOf(send));
  EXPECT_EQ(orderOf(uses[0]), ann) << "the others have nothing to do with it";
  // Another name for the same item 5 replaces the wish for Ann. Coming back to her is then a new
  // wish with a new number.
  orderOf(rename("Ben"));
  EXPECT_NE(orderOf(uses[0]), ann);
}

// What is taken into a match, too. But who has read meanwhile what there is, and presses then, wants another one. So
// does who uses another one, for the first has acted.
TEST_F(WebRulesTest, AReadyItemKeepsItsNumberUntilAllAreRead) {
  // Taken as a reference, so that the test sees the game's own mark next to what the store says
  // through GetNeedRefresh().
  RecvGameData& game = *store().GetRecvGameData(1);
  const auto orderOf = [this](const std::function<void()>& send) {
    orders.clear();
    send();
    finish();
    return orders;
  };
  const auto buy = [] { api().Send_Packet_BuyParam(0, 2, {}, {}); };
  const auto use = [] { api().Send_Packet_UseParam(0, {}, {}); };
  // Gets no answer and stays open until the end, where the last check needs it.
  api().Send_Packet_GameStart({}, {});
  finish();
  // There are two marks, and only one may change: the store must ask for a refresh after the lost
  // answer while this one stays false.
  game.m_bNeedRefresh = false;
  const auto used = orderOf(use);
  EXPECT_TRUE(store().GetNeedRefresh(1)) << "it may have been carried out";
  EXPECT_FALSE(game.m_bNeedRefresh) << "the way back from the match leads on as ever";
  EXPECT_EQ(used.size(), 1u) << "whatever the seed";
  EXPECT_NE(orderOf(use), used);
  // A purchase keeps its number while it is open, unlike the use above, which gets a new one each
  // time.
  const auto bought = orderOf(buy);
  EXPECT_EQ(orderOf(buy), bought);
  reply(R"({"result": 1})");
  // This goes out only because the lost answers marked the list as stale. Its good answer is what
  // ends the open purchase.
  api().Send_Packet_UserParamListDetail(1, {}, {});
  finish();
  EXPECT_FALSE(store().GetNeedRefresh(1));
  EXPECT_NE(orderOf(buy), bought);
  // The last purchase is open again. It is known by its item and the second number together, so
  // the same item with 1 doesn't count.
  EXPECT_TRUE(api().IsBuyParamUnanswered(0, 2));
  EXPECT_FALSE(api().IsBuyParamUnanswered(0, 1));
  EXPECT_TRUE(api().IsGameStartUnanswered()) << "the heart isn't among what was read";
}

TEST_F(WebRulesTest, ADroppedRequestChangesNothing) {
  // One reply is enough, since only the first request may go out.
  reply(R"({"result": 1})");
  // A start that goes out would release the guard for the new play. It has to stay set, because
  // this start is dropped.
  CommonWebPacketProcess::g_bSendScore = true;
  api().Send_Packet_Feed("first", says("first"), {});
  api().Send_Packet_Feed("second", says("second"), {});
  api().Send_Packet_GameStart(says("start"), {});
  // The return value is all that tells the caller, as neither callback runs for a dropped request.
  EXPECT_FALSE(api().Send_Packet_CheckHeart(says("heart"), {}));
  EXPECT_TRUE(CommonWebPacketProcess::g_bSendScore);
  finish();
  EXPECT_EQ(seen(), "first");
}

// Its sheet would take the pad, or the button that a finger is just about to press.
TEST_F(WebRulesTest, WhatNobodyWaitsForShowsNoLoadingIcon) {
  // UseParam does this only when its last argument is false; the others do it by themselves.
  const std::function<void()> unseen[] = {
      [] { api().Send_Packet_UseParam(0, {}, {}, false); }, [] { api().Send_Packet_PetGrow(1, {}, {}); },
      [] { api().Send_Packet_PetFriendship(1, {}, {}); },   [] { api().Send_Packet_Friend(8, 1); },
      [] { api().Send_Packet_CheckHeart({}, {}); },
  };
  for (const auto& send : unseen) {
    send();
    // Checked before the icon, for a request that never started would show none either.
    EXPECT_FALSE(WebPacketModule::ms_bCallCallback);  // it is on its way
    EXPECT_EQ(loadingIcons, 0);
    // The next request in the list would be dropped if this one were still under way.
    finish();
  }
  // The counterpart: feeding a pet shows the icon, so the zeros above aren't just a counter that
  // never moves.
  api().Send_Packet_PetFeed(1, {}, {});
  EXPECT_EQ(loadingIcons, 1);
}

TEST_F(WebRulesTest, SomeRequestsWaitForTheirTurn) {
  // Five replies for six calls, as the second score doesn't go out: there is one score a play.
  for (int i = 0; i < 5; ++i) reply(R"({"result": 1})");
  api().Send_Packet_Feed("x", says("feed"), {});
  // Unlike a feed, these aren't dropped while another request is under way. They are sent one
  // after the other in the order of the calls.
  api().Send_Packet_BuyJewel("p", "s", "o", [this](auto, auto) { note("jewel"); }, {});
  api().Send_Packet_Score(5, eHeroDefine::Zunder, says("score"), {});
  api().Send_Packet_Score(6, eHeroDefine::Zunder, says("second score"), {});
  api().Send_Packet_UserAdParam(2, says("revival"), {});
  api().Send_Packet_FishingResult(1, true, says("fish"), {});
  finish();
  EXPECT_EQ(seen(), "feed jewel score revival fish");
}

TEST_F(WebRulesTest, AnyRequestCanWaitAndItsEndIsTold) {
  reply(R"({"result": 1})");
  reply(R"({"result": -98000})");  // of which the score's caller hears nothing
  reply(R"({"result": 1})");
  api().Send_Packet_Feed("x", says("feed"), {});
  CommonWebPacketProcess::g_bSendScore = false;
  // The second callback tells that the request has ended, however it ended. That is why it runs
  // here although the score's own callbacks stay silent.
  api().WhenFree([this] { api().Send_Packet_Score(5, eHeroDefine::Zunder, says("score"), says("no score")); },
                 says("score ended"));
  // Friend takes no callbacks at all, so this is the way to learn that it is over.
  api().WhenFree([this] { api().Send_Packet_Friend(8, 1); }, says("friend ended"));
  // Even when nothing was sent the end is told, or whoever waits for it would wait forever.
  api().WhenFree([] {}, says("nothing ended"));
  finish();
  // Gives the waiting entries, and the word of their end, two more frames to run.
  frames(2);
  EXPECT_EQ(seen(), "feed score ended friend ended nothing ended");

  // A request that is repeated ends with its last attempt.
  for (int i = 0; i < 4; ++i) plan({500, "", false});
  CommonWebPacketProcess::g_bSendScore = false;
  // The caller hears "given up" first and the end after it, both once, although there were four
  // attempts.
  api().WhenFree([this] { api().Send_Packet_Score(5, eHeroDefine::Zunder, {}, says("given up")); }, says("ended"));
  finish();
  frames(2);
  EXPECT_EQ(seen(), "given up ended");
}

TEST_F(WebRulesTest, ErrorDialogs) {
  // When a text for the code is given, it is shown in place of the number: A5 and not 5.
  CommonWebPacketProcess::ShowError("text", 5, says("ok"), "A5");
  EXPECT_EQ(seen(), "[text|Code : A5]");
  // While a dialog is open no second one is shown. The callback runs at once instead, so that its
  // caller isn't left waiting for a button.
  dialogOpen = true;
  CommonWebPacketProcess::ShowError("", -1, says("ok"));
  EXPECT_EQ(seen(), "ok");
}

}  // namespace
}  // namespace client
