/*
 * Opens the ready screen on a made-up table and server record and checks its buttons, the amounts
 * handed to the game, and what happens when a payment or a start gets no answer. A test sets the
 * number of items first, as open() writes the record from it and the table is built from it when
 * it is loaded. The amounts then come back through the SetReadyData callback of kGame.
 */
#include "engine/scene/scene_object.h"
#include "lobby/classes.h"
#include "lobby/common_game_manager_util.h"
#include "lobby/panel_ready.h"
#include "screens/people/classes.h"
#include "services/advertisements.h"
#include "tables/data_manager.h"
#include "tests/screens/common/served_windows.h"

namespace client {
namespace {

// It lies outside the fixture because the callback below captures nothing. It outlives each test,
// so a test that relies on a fresh value clears it first.
ReadyParams taken;
const MiniGame kGame{.GetReadyItemDesc = [](const std::string& text, std::int32_t, std::int32_t) { return text; },
                     .SetReadyData = [](const ReadyData& data) { taken = data.iParams; }};

// The ready screen of a game that has so many items, in its table and on the server.
class ReadyScreenTest : public ServedWindows {
 protected:
  ReadyScreenTest() {
    RegisterScreensPeopleClasses();
    RegisterLobbyClasses();
    DataManager::SetInstance(nullptr);
    Advertisements::ms_bUseAD = true;
    CommonGameManagerUtil::Enter(kGame, {eGameDefine::Run});
    ChosenGame::ms_iGameIndex = static_cast<std::int32_t>(eGameDefine::Run);
    CommonGameManagerUtil::SetStartPaid(0);
    store().SetNeedRefreshRankByMyRankList(2, false);
  }
  ~ReadyScreenTest() override {
    DataManager::SetInstance(nullptr);
    Advertisements::ms_bUseAD = false;
  }

  std::optional<std::string> LoadBundleText(const std::string&, const std::string& asset) override {
    if (asset != "Game") return std::nullopt;
    std::string rows;
    // All rows have the same id and texts, so only their place in the table tells them apart.
    for (int i = 1; i <= items; ++i) rows += R"(<item id="1" nameid="20100001" descid="20100002" consume="1"/>)";
    return R"(<?xml version="1.0"?><games><game id="1" resid="10">)" + rows + "</game></games>";
  }

  Panel_Ready* open() {
    // The sixth amount is there even if the table has fewer rows, since it belongs to the adverts'
    // gift. Three items give param1 to param3 as 10, 20 and 30, and param6 as 60; the loop leaves
    // out 6 lest the key appear twice.
    std::string reply = R"({"param6": 60, "param1_init": 100, "param1_max_param": 99)";
    for (int i = 1; i <= items; ++i) {
      if (i != 6) reply += ", \"param" + std::to_string(i) + "\": " + std::to_string(i * 10);
    }
    engine::JsonDocument document;
    document.parse(reply + "}");
    RecvGlobalData::Instance().GetRecvGameData(2)->SetData(document.root());
    auto* panel = add(R"({"name": "Ready", "include": "windows/lobby_ready"})")->get<Panel_Ready>();
    panel->OpenPanel({});
    step(0.5f);
    return panel;
  }

  int items = 0;
  Advertisements adverts;  // goes before the device that shows them
};

// More or fewer than the usual five and the adverts' gift, which has the sixth number.
TEST_F(ReadyScreenTest, EachRowOfTheTableIsAButtonAndIsTakenAlong) {
  // The buttons are named from zero, so the gift's place is the missing 5. In the first case the
  // amounts of items four and five stay zero, but the sixth is still 60.
  const struct {
    int items;
    const char* buttons;
    ReadyParams taken;
  } kCases[] = {{3, "0 1 2 ItemAD ", {10, 20, 30, 0, 0, 60}},
                {6, "0 1 2 3 4 ItemAD ", {10, 20, 30, 40, 50, 60}},
                {8, "0 1 2 3 4 6 7 ItemAD ", {10, 20, 30, 40, 50, 60, 70, 80}},
                {11, "0 1 2 3 4 6 7 8 9 10 ItemAD ", {10, 20, 30, 40, 50, 60, 70, 80, 90, 100, 110}}};
  for (const auto& kind : kCases) {
    items = kind.items;
    // The table is dropped so that the next open() loads one with this case's number of rows.
    DataManager::SetInstance(nullptr);
    Panel_Ready* panel = open();
    // The map sorts the buttons by their x, so the names read from left to right whatever the
    // order of the children. Two buttons in one place would share a key, and a name would be
    // missing.
    std::map<float, std::string> places;
    for (const auto& button : panel->object().find("Items/Grid_Button")->children()) {
      if (button->active()) places[button->position().x * 360] = button->name();
    }
    std::string buttons;
    for (const auto& [place, name] : places) buttons += name + " ";
    EXPECT_EQ(buttons, kind.buttons);
    EXPECT_LT(places.rbegin()->first, 500) << "inside the window";

    // Of six items the last is the gift, so the fifth is chosen, with index 4 and the amount 50.
    // Of three it is index 2 with 30.
    panel->SelectItem(items == 6 ? 4 : items - 1);
    EXPECT_EQ(panel->object().find<engine::Label>("Choice/Label_Desc")->text(), "20100002");
    EXPECT_EQ(panel->object().find<engine::Label>("Choice/Label_Counter")->text(),
              std::to_string(items == 6 ? 50 : items * 10));
    // With the start marked as paid the button hands over the items at once, without a settle()
    // for an answer.
    CommonGameManagerUtil::SetStartPaid(2);
    panel->OnReadyButton();
    EXPECT_EQ(taken, kind.taken);
    panel->object().destroyNow();
  }
}

TEST_F(ReadyScreenTest, WhatWasPaidWithoutAnAnswerIsSeenAndNotPaidAgain) {
  items = 1;
  store().m_iCoin = 101;
  store().m_iHeart = 1;
  Panel_Ready& panel = *open();
  const auto count = [&panel] { return panel.object().find<engine::Label>("Choice/Label_Counter")->text(); };
  panel.OnLevelUpButton();
  settle();
  EXPECT_EQ(answer(), "20200031\n20200016");
  EXPECT_GT(takeAsked("BuyParam"), 1);

  // Neither could be read anew. By now the player knows elsewhere that the coins are gone.
  EXPECT_EQ(count(), "10");
  store().m_iCoin = 0;
  // The first purchase is still undecided, so the request goes out again even with no coins left.
  panel.OnLevelUpButton();
  settle();
  answer();
  EXPECT_GT(takeAsked("BuyParam"), 1) << "it may be paid already";

  reply("UserParamListDetail", R"({"result": 1, "param1": 11, "param1_init": 100, "param1_max_param": 99})");
  reply("InvenItemList", R"({"result": 1, "coin": 50})");
  // Both replies can be had now. The start still has to wait for them, and then shows 11 in place
  // of 10 and 50 coins in place of none.
  panel.OpenPanel({});
  panel.OnReadyButton();
  settle();
  EXPECT_EQ(takeAsked("GameStart"), 0) << "until it is known what is taken along";
  EXPECT_EQ(count(), "11");
  EXPECT_EQ(store().m_iCoin, 50);
  panel.OnLevelUpButton();
  settle();
  EXPECT_EQ(takeAsked("BuyParam"), 0) << "the next one costs more than there is";

  // This start gets no answer, as its reply is served only further down. The next try must get
  // through without a heart.
  panel.OnReadyButton();
  settle();
  answer();
  store().m_iHeart = 0;
  taken = {};
  reply("GameStart", R"({"result": 1})");
  panel.OnReadyButton();
  settle();
  EXPECT_EQ(taken, (ReadyParams{11})) << "the heart that is gone was for this start";
}

// Another device may claim anything.
TEST(ReadyParamsTest, NoMatchReckonsWithWhatCannotBe) {
  constexpr std::int32_t kHuge = 2'147'483'647;
  const ReadyParams params{kHuge, -kHuge, 9};
  // Get() keeps amounts within 0 and 999: the huge one reads as 999, the negative one as 0, and 9
  // stays. Items without a value read as 0.
  const std::int32_t want[] = {0, 999, 0, 9, 0, 0, 0, 0};
  for (std::int32_t item = 0; item < 8; ++item) EXPECT_EQ(params.Get(item), want[item]) << item;
}

}  // namespace
}  // namespace client
