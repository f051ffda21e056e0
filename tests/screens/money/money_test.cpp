/*
 * Tests the shop, the small purchase popup and the daily box with answers prepared in place of a
 * server's. Much of it is about pressing twice, losing an answer or closing a window too early: a
 * purchase must be sent once, its end told in one dialog, and the store's counts must follow the
 * server. Tests queue answers with reply(), press, let time pass with settle() or step(), and then
 * read requests, dialogs and sounds.
 */
#include "engine/render/render_system.h"
#include "engine/ui/toggle.h"
#include "engine/ui/touch_area.h"
#include "engine/ui/tween_player.h"
#include "foundation/scene/classes.h"
#include "screens/common/classes.h"
#include "screens/money/buy_popup.h"
#include "screens/money/classes.h"
#include "screens/money/panel_shop.h"
#include "screens/money/panel_treasure_box_result.h"
#include "screens/money/shop_list_item.h"
#include "screens/money/treasure_box.h"
#include "screens/money/treasure_box_item.h"
#include "shell/service_manager.h"
#include "tables/data_manager.h"
#include "tests/screens/common/served_windows.h"

namespace client {
namespace {

class MoneyTest : public ServedWindows {
 protected:
  // Statics outlive a test, so DataManager and the shop's last category are set back here. One
  // answer for the coin list is enough, since the store keeps the list when the shop closes; a
  // forced second fetch finds no answer and fails.
  MoneyTest() {
    engine::RenderSystem::registerComponents();
    RegisterSceneHelperClasses();
    RegisterScreensCommonClasses();
    RegisterScreensMoneyClasses();
    DataManager::SetInstance(nullptr);
    Panel_Shop::g_eShopCategory = eShopCategory::Jewel;
    store().m_iJewel = 100;
    reply("ShopCoinList", R"({"result": 1, "data": [{"idx": 1, "coin": 1000, "bonus": 200, "jewel": 5},
                              {"idx": 12, "coin": 80, "bonus": 20, "jewel": 1200}, {"idx": 3, "coin": 5000, "jewel": 7}]})");
  }
  ~MoneyTest() override { DataManager::SetInstance(nullptr); }

  std::optional<std::string> LoadBundleText(const std::string&, const std::string& asset) override {
    if (asset != "IAP") return std::nullopt;
    return R"(<?xml version="1.0"?><products><product id="1" android_pid="small"><part value="500"/></product></products>)";
  }

  void openShop(eShopCategory eTab) {
    // After a lost answer the possessions are in doubt, and the next opening asks for them as
    // well.
    if (store().IsOwnedInDoubt()) reply("InvenItemList", R"({"result": 1})");
    windows().OpenMMOShop(eTab, {});
    settle();
  }
  std::vector<ShopListItem*> rows() { return Panel_Shop::instance->object().allBelow<ShopListItem>(); }
  // Only visible labels count, so a row shows either its price in money or its price in jewels.
  std::string goods() {
    std::string all;
    for (const ShopListItem* row : rows()) {
      for (const char* part : {"Label_Name", "Group_Event/Label_Value", "Button_Buy/Group_IAP/Label_Price",
                               "Button_Buy/Group_Jewel/Label_Price"}) {
        const auto* label = row->object().find<engine::Label>(part);
        if (label->object().active()) all += label->text() + " ";
      }
      all += "| ";
    }
    return all;
  }
  // The tabs that look chosen.
  std::string chosen() {
    // If two tabs looked chosen, their names would run together as "CoinJewel"; comparing with one
    // name thus checks that the others are off.
    std::string names;
    for (const char* name : {"Coin", "Heart", "Jewel"}) {
      const auto* tab =
          Panel_Shop::instance->object().find<engine::Toggle>("Group_Tab/Button_" + std::string(name) + "/Toggle");
      if (tab->value()) names += name;
    }
    return names;
  }
  void tapTab(const std::string& name) { tapOn(eWindow::Shop, "Shop/Group_Tab/Button_" + name + "/Toggle"); }
  bool waits() { return Panel_Shop::instance->object().find("Group_Waiting")->activeSelf(); }
};

TEST_F(MoneyTest, ATabShowsWhatIsSoldThere) {
  windows().OpenMMOShop(eShopCategory::Coin, {});
  step(0.3f);
  ASSERT_TRUE(waits());
  tapTab("Jewel");
  EXPECT_EQ(chosen(), "Coin") << "until the list is there, it stays";
  settle();
  // In the first row 200 of 1,200 coins are a bonus, which is 16.67 percent and shown as 16. The
  // third row has no bonus, so the plus and the percentage are missing.
  EXPECT_EQ(goods(), "20100118:1,000+200 16% 5 | 20100118:80+20 19% 1,200 | 20100118:5,000 7 | ");
  tapTab("Coin");
  EXPECT_EQ(chosen(), "Coin") << "a tab isn't left by a tap on it";
  EXPECT_FALSE(Panel_Shop::instance->OnButtonTabFunc(eShopCategory::Heart, false)) << "there are none in the village";
  EXPECT_EQ(rows().size(), 3u);

  // Jewels wait for the phone's store. It doesn't know the second one.
  reply("ShopJewelList", R"({"result": 1, "data": [{"idx": 1, "jewel": 500, "shop_product_id": "small"},
                             {"idx": 2, "jewel": 900, "shop_product_id": "unknown"}]})");
  tapTab("Jewel");
  settle();
  // At first the jewel list isn't even asked for. Only when more time has run do the rows come,
  // with "-" as the price of the product the phone's store doesn't know.
  EXPECT_TRUE(waits() && rows().empty() && takeAsked("ShopJewelList") == 0);
  step(0.3f);
  settle();
  EXPECT_EQ(goods(), "20100120:500 $0.99 | 20100120:900 - | ");

  // A list that can't be had doesn't bar the way to the others.
  store().GetShopData(eShopCategory::Coin)->m_bNeedRefresh = true;
  store().GetShopData(eShopCategory::Coin)->m_listDatas.clear();
  tapTab("Coin");
  settle();
  EXPECT_TRUE(!waits() && rows().empty());
  EXPECT_EQ(answer(), "20200015");
  // The jewel list is still held from before, so its rows are there without settle().
  tapTab("Jewel");
  EXPECT_EQ(chosen(), "Jewel");
  EXPECT_EQ(rows().size(), 2u);
}

// Each end is played twice, with the shop left open and with it closed before the question is
// answered. The result must be told and booked even if the window that began the purchase is gone.
TEST_F(MoneyTest, APurchaseHappensOnceAndTellsItsEnd) {
  struct Case {
    const char* strReply;  // none: every answer is lost
    const char* strEnd;
    std::int64_t lJewels;
  } const cases[] = {
      {R"({"result": 1, "coin": 1200, "jewel": 95})", "20200107:1200", 95},
      {R"({"result": -98000})", "20200060|Error : -98000", 100},
      {"no JSON", "20200015", 100},
      {nullptr, "20200015", 100},
      {"{}", "20200015", 100},
  };
  for (const bool stays : {true, false}) {
    for (const Case& c : cases) {
      store().m_iCoin = 0;
      store().m_iJewel = 100;
      openShop(eShopCategory::Coin);
      if (c.strReply) reply("BuyCoin", c.strReply);
      rows()[0]->OnButtonBuy();
      takeHeard();
      if (!stays) windows().CloseMMOShop(false);
      EXPECT_EQ(answer(), "20200115:20100118:1,000+200");
      // An answer that can't be read isn't asked for again; a lost one is, three times.
      EXPECT_EQ(takeAsked("BuyCoin"), c.strReply ? 1 : 4);
      EXPECT_EQ(answer(), c.strEnd) << "shop open: " << stays;
      EXPECT_EQ(answer(), "nothing") << "one message is enough";
      EXPECT_EQ(store().m_iJewel, c.lJewels);
      // The sound must be heard just where jewels were spent, 95 against 100.
      EXPECT_EQ(takeHeard().find("money") != std::string::npos, c.lJewels < 100);
      windows().CloseMMOShop(false);
    }
  }

  openShop(eShopCategory::Coin);
  // This row costs 1,200 jewels and 100 are left, so the client refuses without asking the server.
  rows()[1]->OnButtonBuy();
  EXPECT_EQ(answer(), "20200097");
  EXPECT_EQ(chosen(), "Jewel") << "where the missing ones are sold";
  EXPECT_EQ(takeAsked("BuyCoin"), 0);
}

// The purchase is reported with 0 and no shop is open. The right number, 600 instead of 100, comes
// with the list of possessions, and no dialog appears.
TEST_F(MoneyTest, JewelsCreditedUnheardAreCountedInTheEnd) {
  store().SetNeedRefreshOwned();
  reply("InvenItemList", R"({"result": 1, "jewel": 600})");
  Panel_Shop::OnBuySuccess(eShopCategory::Jewel, 0);
  settle();
  EXPECT_EQ(answer(), "nothing");
  EXPECT_EQ(store().m_iJewel, 600);
}

// An empty strReply says that no request may go out. Ten jewels buy the coins and nine don't,
// which the client decides by itself; a server's -98000 leads to the same text. For hearts one
// jewel is enough to send the request. The jewel popup sends nothing and stays silent.
TEST_F(MoneyTest, TheSmallPackageIsBoughtOnce) {
  struct Case {
    eBuyPopupType eType;
    std::int64_t lJewels;
    const char* strReply;
    const char* strEnd;
  } const cases[] = {
      {eBuyPopupType::BuyPopup_Heart, 1, R"({"result": 1, "heart": 10, "jewel": 0})", "20200112:10"},
      {eBuyPopupType::BuyPopup_Coin, 10, R"({"result": 1, "coin": 2000, "jewel": 0})", "20200111:2000"},
      {eBuyPopupType::BuyPopup_Coin, 9, "", "20200097"},
      {eBuyPopupType::BuyPopup_Coin, 10, R"({"result": -98000})", "20200097"},
      {eBuyPopupType::BuyPopup_Heart, 10, R"({"result": -2})", "20200098"},
      {eBuyPopupType::BuyPopup_Heart, 10, "no JSON", "20200015"},
      {eBuyPopupType::BuyPopup_Jewel, 99, "", "nothing"},
  };
  for (const Case& c : cases) {
    store().m_iCoin = store().m_iHeart = 0;
    store().m_iJewel = c.lJewels;
    const std::string operation = c.eType == eBuyPopupType::BuyPopup_Heart ? "BuyHeart" : "BuyCoin";
    if (*c.strReply) reply(operation, c.strReply);
    windows().OpenBuyPopup(static_cast<std::int32_t>(c.eType));
    // A Ref can be tested after the first press, which may close the popup; a plain pointer would
    // then dangle.
    const engine::Ref<BuyPopup> popup = windows().GetWindow(eWindow::Buy)->get<BuyPopup>();
    popup->OnButtonYes();
    if (popup) popup->OnButtonYes();
    settle();
    EXPECT_EQ(takeAsked(operation), *c.strReply ? 1 : 0) << c.strEnd;
    EXPECT_EQ(answer(), c.strEnd);
    windows().CloseBuyPopup();
  }
}

// In each round the box appears after more than one second, and a scene built anew finds it at the
// same place. OnComplete ends that, and the next round starts with another box.
TEST_F(MoneyTest, TheDailyBoxKeepsItsPlaceUntilItIsTaken) {
  world.templates().setSource([](const std::string& name) -> std::optional<std::string> {
    if (name != "mmo/camping/TreasureBox") return {};
    return R"({"TreasureBoxItem": {}, "children": [{"name": "PropButton", "layer": 15}]})";
  });
  constexpr const char* kSpots = R"({"TreasureBox": {}, "children": [
      {"children": [{"name": "Mark"}]}, {"children": [{"name": "Mark"}]}, {"children": [{"name": "Mark"}]}]})";
  // Runs the time in tenths of a second and returns the first spot with a child, or -1. As any
  // child counts, -1 also shows that the spots have lost their Mark by then.
  const auto findBox = [this](TreasureBox& boxes, int iSeconds) {
    for (int i = 0; i < iSeconds * 10; ++i) step(0.1f);
    for (int i = 0; i < 3; ++i) {
      if (boxes.object().child(i)->childCount() > 0) return i;
    }
    return -1;
  };
  for (int round = 0; round < 4; ++round) {
    engine::SceneObject* scene = add(kSpots);
    auto& boxes = *scene->get<TreasureBox>();
    EXPECT_EQ(findBox(boxes, 1), -1);
    const int place = findBox(boxes, 3);
    ASSERT_GE(place, 0);
    EXPECT_EQ(scene->child(place)->child(0)->find("PropButton")->layer(), 15) << "fingers look for it there";
    scene->destroyNow();

    scene = add(kSpots);
    EXPECT_EQ(findBox(*scene->get<TreasureBox>(), 4), place);
    scene->get<TreasureBox>()->OnComplete(TreasureBoxItem::Coins);
    EXPECT_EQ(findBox(*scene->get<TreasureBox>(), 1), -1);
    scene->destroyNow();
  }
}

TEST_F(MoneyTest, TheDailyBoxIsOpenedOnce) {
  auto* box = add(R"({"TreasureBoxItem": {}})")->get<TreasureBoxItem>();
  std::string ends;
  box->SetTreasureBoxItem(false, [&ends](int iState) { ends += std::to_string(iState); });
  // Two answers stand ready for two presses, so a second request would raise the count to 2
  // instead of going unseen. As none is made, the -99000 stays queued for the next press.
  const auto open = [&](const char* text) {
    reply("DailyMission", text);
    reply("DailyMission", R"({"result": -99000})");
    box->OnGetTreasureBox();
    box->OnGetTreasureBox();
    settle();
    return takeAsked("DailyMission");
  };
  EXPECT_EQ(open(R"({"result": 1, "item_id": 0, "item_count": 1500})"), 1);
  EXPECT_EQ(textAt(eWindow::TreasureBoxResult, "Group_Reward/Group_Coin/Label_Count"), "1,500");

  // The first press only skips the opening.
  pressBack();
  ASSERT_TRUE(windows().GetWindow(eWindow::TreasureBoxResult));
  EXPECT_EQ(ends, "");
  pressBack();
  EXPECT_FALSE(windows().GetWindow(eWindow::TreasureBoxResult));
  // The state is reported when the result closes, not when the box is opened. exchange() empties
  // ends for the next check.
  EXPECT_EQ(std::exchange(ends, {}), "2");

  // Nothing is queued here, as this press gets the -99000 that open() left over.
  box->OnGetTreasureBox();
  settle();
  EXPECT_EQ(answer(), "20200203");
  EXPECT_EQ(std::exchange(ends, {}), "0") << "the box goes until it is due";
  // These failures don't run the callback, so the same box can be pressed again. MailTest expects
  // the first text when a mail finds no room in the bag.
  for (const auto& [text, told] : {std::pair{R"({"result": -91000})", "20200161"}, {"{}", "20200031|Error : 0"}}) {
    reply("DailyMission", text);
    box->OnGetTreasureBox();
    settle();
    EXPECT_EQ(answer(), told);
    EXPECT_EQ(ends, "") << "it stays";
  }
}

}  // namespace
}  // namespace client
