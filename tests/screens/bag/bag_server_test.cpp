/*
 * Plays sales, purchases and a change of name through the real windows, against answers prepared
 * beforehand. reply() sets what a named request gets, answer() deals with the message on the
 * screen and returns its text, and takeAsked() tells how often a request was made since it was
 * last called. The item list is a request of its own, so after each change the tests set both the
 * answer to the deed and the list that the bag reads next. The order of these calls is what the
 * tests are about.
 */
#include "engine/ui/input_field.h"
#include "records/mmo_resource_table_manager.h"
#include "screens/bag/classes.h"
#include "screens/bag/inven_list_item.h"
#include "screens/bag/item_shop_items.h"
#include "screens/bag/panel_inventory.h"
#include "screens/bag/panel_item_shop.h"
#include "screens/common/classes.h"
#include "tests/records/record_fixture.h"
#include "tests/screens/common/served_windows.h"
#include "ui/windows/count_popup.h"
#include "ui/windows/input_popup.h"

namespace client {
namespace {

// The fixture has another base, so it reaches loadTable through this.
struct Tables : RecordTest {
  using RecordTest::loadTable;
};

// What the bag and the item shop ask the server, and what they make of its answers.
class BagServerTest : public ServedWindows {
 protected:
  BagServerTest() {
    RegisterScreensCommonClasses();
    RegisterScreensBagClasses();
    Tables::loadTable<Data_Item>(R"([
        {"ID": 1, "TitleID": 1, "Tap": 2, "Resource": 1, "CostType": 1, "CostValue": 40, "UICategory": 12, "Overlap": 99},
        {"ID": 2, "TitleID": 2, "Tap": 2, "Use": 9, "CostType": 1, "CostValue": 5, "UICategory": 12, "Overlap": 99},
        {"ID": 14, "TitleID": 14, "Tap": 2, "Use": 4, "Type": 14, "Overlap": 99}])");
    // Drops what an earlier test has left, so that Initialize() builds the table with this
    // fixture's MMOItem text.
    MMOResourceTableManager::SetInstance(nullptr);
    MMOResourceTableManager::Instance().Initialize();
    store().m_strNickname = "Mina";
    store().m_iCoin = 100;
    replyItems(kItems);
  }
  ~BagServerTest() override {
    // Both are shared by the whole process and would reach into the next test.
    GameTableDataUtil::g_mapList = {};
    MMOResourceTableManager::SetInstance(nullptr);
  }
  std::optional<std::string> LoadBundleText(const std::string&, const std::string& asset) override {
    if (asset != "MMOItem") return std::nullopt;
    return R"({"itemData": [{"id": 1, "parentBone": "RightHand"}]})";
  }

  // idx is the stack and id the item: two stacks of the same item differ only in idx.
  static constexpr const char* kItems = R"({"idx": 1, "id": 1, "overlap": 10}, {"idx": 2, "id": 2, "overlap": 7},
                                           {"idx": 3, "id": 14, "overlap": 2})";
  void replyItems(const std::string& items) { reply("InvenItemList", R"({"result": 1, "item": [)" + items + "]}"); }

  template <class T>
  T& window(eWindow eKind) {
    return *windows().GetWindow(eKind)->get<T>();
  }
  void openShop() {
    windows().OpenItemShop(4, {});
    settle();
  }
  // Things by their ids, and how many.
  std::string things() {
    // In the order of the rows, so the tests check the sorting too: "14x2 2x7 1x10 " for kItems.
    std::string all;
    for (const auto* row : window<Panel_Inventory>(eWindow::Inventory).object().allBelow<InvenListItem>()) {
      all += std::to_string(row->GetItemData().ID) + "x" + std::to_string(row->GetRecvItemData()->m_iCount) + " ";
    }
    return all;
  }
  // Needs an open bag and at least one stack of the item, as it takes the first one without
  // asking.
  InventoryDetail& look(int iItem) {
    auto& bag = window<Panel_Inventory>(eWindow::Inventory);
    bag.OpenUIItemDetail(store().GetMMOItemDataList(iItem)->front(), *GameTableDataUtil::GetGameData<Data_Item>(iItem));
    return *bag.object().find<InventoryDetail>("Anchor_Right/Group_Info");
  }
  void confirmCount(int iCount) {
    window<CountPopup>(eWindow::Count).SetValue(iCount);
    window<CountPopup>(eWindow::Count).OnButtonConfirm();
  }
};

TEST_F(BagServerTest, WhatIsSoldLeavesTheBag) {
  openShop();
  EXPECT_EQ(things(), "14x2 2x7 1x10 ");
  look(1).OnButtonAction1();
  confirmCount(3);
  // The request goes out only once the question is answered, so its reply can still be set after
  // the count.
  reply("SellInvenItem", R"({"result": -5})");
  EXPECT_EQ(answer(), "1 x3\n20200148");
  EXPECT_EQ(answer(), "20200031|Error : -5");
  EXPECT_TRUE(windows().GetWindow(eWindow::Count)) << "the player may try again";
  // This one is from opening the bag; the refusal has added none.
  EXPECT_EQ(takeAsked("InvenItemList"), 1) << "it is known that nothing has changed";

  // 160 coins are the 100 from before and 60 for three pieces.
  reply("SellInvenItem", R"({"result": 1, "coin": 160})");
  confirmCount(3);
  answer();
  EXPECT_EQ(things(), "14x2 2x7 1x10 ");
  // The rows stay as they were until this list is read. It names item 1 alone, with 10 - 3 = 7
  // pieces, so the other two rows go as well.
  replyItems(R"({"idx": 1, "id": 1, "overlap": 7})");
  EXPECT_EQ(answer(), "20200149");
  EXPECT_EQ(things(), "1x7 ");
  EXPECT_FALSE(windows().GetWindow(eWindow::Count));

  // Nobody knows whether a sale without an answer has happened, so the bag is read anew.
  takeAsked("InvenItemList");
  look(1).OnButtonAction1();
  confirmCount(7);
  answer();
  // No reply was set for this sale, and that comes out as error -1.
  EXPECT_EQ(answer(), "20200031|Error : -1");
  auto& bag = window<Panel_Inventory>(eWindow::Inventory);
  EXPECT_FALSE(bag.IsActiveDetail()) << "it would be sold once more";
  replyItems(R"({"idx": 2, "id": 2, "overlap": 1})");
  // The row still shows item 1, which the new list no longer has: the tap brings the new rows but
  // opens nothing. The next tap meets item 2 and opens it.
  bag.object().getBelow<InvenListItem>()->OnButtonItem();
  settle();
  EXPECT_EQ(things(), "2x1 ");
  EXPECT_FALSE(bag.IsActiveDetail()) << "there is no such thing any more";
  bag.object().getBelow<InvenListItem>()->OnButtonItem();
  EXPECT_TRUE(bag.IsActiveDetail());
  // One reading of the list serves both taps.
  EXPECT_EQ(takeAsked("InvenItemList"), 1);
}

TEST_F(BagServerTest, ACountIsOfWhatIsLookedAt) {
  openShop();
  look(1).OnButtonAction1();
  ASSERT_TRUE(windows().GetWindow(eWindow::Count));
  // Were the count to stay open, it would be confirmed for another item than the one it was asked
  // for.
  look(2);
  EXPECT_FALSE(windows().GetWindow(eWindow::Count));
}

TEST_F(BagServerTest, WhatIsBoughtCanBeHeldAtOnce) {
  openShop();
  auto& shop = window<Panel_ItemShop>(eWindow::ItemShop);
  // Two pieces at 40 cost 80 of the 100 coins, so 20 are left, and the coins must be filled up
  // before the next purchase.
  const auto buy = [&](const char* purchase) {
    shop.OpenUIItemDetail(*GameTableDataUtil::GetGameData<Data_Item>(1));
    shop.object().find<ItemShopDetail>("Anchor_Left/Group_Info")->OnButtonBuy();
    confirmCount(2);
    reply("BuyInvenItem", purchase);
    EXPECT_EQ(answer(), "1 x2\n20200033");
  };
  // Three refusals have a text of their own; the last stands for all others, which show their
  // number.
  for (const auto& [result, told] : {std::pair{"-910000", "20200161"},
                                     {"-98000", "20200097"},
                                     {"-97000", "20200086"},
                                     {"-7", "20200031|Error : -7"}}) {
    buy((std::string(R"({"result": )") + result + "}").c_str());
    EXPECT_EQ(answer(false), told);
  }
  buy(R"({"result": 1, "coin": 20, "jewel": 0})");
  // What was bought comes as a new stack, idx 9, beside the old one. It is the one to be put on,
  // though both are item 1.
  replyItems(R"({"idx": 1, "id": 1, "overlap": 10}, {"idx": 9, "id": 1, "overlap": 2})");
  EXPECT_EQ(answer(), "20200020");
  EXPECT_EQ(things(), "1x2 1x10 ");
  reply("UseInvenItem", R"({"result": 1})");
  EXPECT_EQ(answer(), "20200223");
  EXPECT_EQ(store().GetMMOItemData(9, 1)->m_iEquip, 6) << "the newest one";

  // The hand isn't free any more.
  store().m_iCoin = 100;
  buy(R"({"result": 1, "coin": 20, "jewel": 0})");
  // Now a stack is worn already, so after the message of the purchase no question follows.
  replyItems(R"({"idx": 9, "id": 1, "overlap": 4, "equip": 1})");
  EXPECT_EQ(answer(), "20200020");
  EXPECT_EQ(answer(), "nothing");

  // Who leaves at once isn't asked, but told what he has bought.
  store().m_iCoin = 100;
  buy(R"({"result": 1, "coin": 20, "jewel": 0})");
  // Closed before the message is read, so the question would have no bag to belong to.
  windows().CloseInventory(false);
  EXPECT_EQ(answer(), "20200020");
  EXPECT_EQ(answer(), "nothing");
}

TEST_F(BagServerTest, OpeningAgainLeavesNothingBehind) {
  const auto visit = [this] {
    openShop();
    look(1).OnButtonAction1();
    pressBack();
    window<Panel_ItemShop>(eWindow::ItemShop).OpenUIItemDetail(*GameTableDataUtil::GetGameData<Data_Item>(1));
    windows().CloseInventory(false);
    settle();
    return world.findAll<engine::Widget>(engine::Include::Inactive).size();
  };
  // The first visit may build what is kept for good, so it sets the measure. After six more, a
  // single widget left behind by each would make a difference of six.
  const std::size_t first = visit();
  for (int i = 0; i < 5; ++i) visit();
  EXPECT_EQ(visit(), first);
}

TEST_F(BagServerTest, ANameCardIsUsedOnce) {
  windows().OpenInventory(0);
  settle();
  look(14).OnButtonAction1();
  auto& input = window<InputPopup>(eWindow::Input);
  const auto confirm = [&input](const char* name) {
    input.object().find<engine::InputField>("Window/Input")->setText(name);
    input.OnButtonConfirm();
  };
  // Empty, with a space, or the name he has already: each is refused with its own text before any
  // reply to UseNameItem is set.
  for (const auto& [name, told] : {std::pair{"", "20200073"}, {"a b", "20200074"}, {"Mina", "20200241"}}) {
    confirm(name);
    EXPECT_EQ(answer(), told);
  }
  reply("UseNameItem", R"({"result": -91000})");
  confirm("Ben");
  settle();
  EXPECT_EQ(answer(), "20200076|Code : -91000");
  reply("UseNameItem", R"({"result": 1})");
  // Sets the count back, so that the 1 below is of the two confirmations alone.
  takeAsked("UseNameItem");
  confirm("Minna");
  // Confirmed again before the first answer is in; this must not use up a second card.
  confirm("Minna");
  settle();
  EXPECT_EQ(takeAsked("UseNameItem"), 1);
  EXPECT_EQ(answer(), "20200242");
  EXPECT_EQ(store().m_strNickname, "Minna");
  // The prepared list still has two cards, so the one that is left comes from the client's own
  // counting.
  EXPECT_EQ(things(), "14x1 2x7 1x10 ");
  EXPECT_FALSE(windows().GetWindow(eWindow::Input));
}

}  // namespace
}  // namespace client
