/*
 * Checks the bag, the item shop and their popups without a server: the tests write items and
 * stacks straight into the stores, open windows and read back what they show. Texts are made up so
 * that each reads as its own id, which lets a test name a message by number. fill() sets the bag,
 * look() opens a stack's pane, answer() reads a message and takes it away, and open() tells which
 * windows are there. The tables and stores are shared by the process, so the fixture sets them at
 * the start and clears the tables at the end.
 */
#include "engine/data/json.h"
#include "engine/render/mesh_renderer.h"
#include "engine/render/render_system.h"
#include "engine/ui/sprite_widget.h"
#include "foundation/scene/classes.h"
#include "screens/bag/classes.h"
#include "screens/bag/inven_list_item.h"
#include "screens/bag/item_buy_popup.h"
#include "screens/bag/item_shop_items.h"
#include "screens/bag/mmo_item_model_viewer.h"
#include "screens/bag/panel_inventory.h"
#include "screens/bag/panel_item_shop.h"
#include "screens/common/classes.h"
#include "shell/server_info/server_info.h"
#include "tests/records/record_fixture.h"
#include "tests/ui/window_scene.h"
#include "ui/windows/count_popup.h"

namespace client {
namespace {

struct Tables : RecordTest {
  using RecordTest::loadTable;
};

// Each row is there for a case below. Items without a price, or with a price of 0 like item 2,
// aren't for sale; item 11 alone costs jewels; item 17 is shown only while its bit is set; item 3
// carries the Supply that fills the tank.
constexpr const char* kItems = R"([
    {"ID": 1, "TitleID": 1, "CostType": 1, "CostValue": 75, "UICategory": 12, "UISortOrder": 2, "Overlap": 99},
    {"ID": 2, "TitleID": 2, "Use": 1, "CostType": 1, "CostValue": 0, "UICategory": 12},
    {"ID": 3, "TitleID": 3, "Use": 2, "Supply": 30, "CostType": 1, "CostValue": 10, "UICategory": 12, "UISortOrder": 2},
    {"ID": 4, "TitleID": 4, "Use": 2},
    {"ID": 5, "TitleID": 5, "Use": 3, "Type": 3, "CostType": 1, "CostValue": 5, "UICategory": 10, "Overlap": 99},
    {"ID": 11, "TitleID": 11, "Use": 4, "Type": 11, "Value": 10, "CostType": 2, "CostValue": 7, "UICategory": 12},
    {"ID": 12, "TitleID": 12, "Use": 4, "Type": 12},
    {"ID": 14, "TitleID": 14, "Use": 4, "Type": 14},
    {"ID": 15, "TitleID": 15, "Use": 4, "Type": 15},
    {"ID": 16, "TitleID": 16, "Use": 5},
    {"ID": 17, "TitleID": 17, "Use": 9, "CostType": 1, "CostValue": 5, "UICategory": 12, "UIVisible": 3}])";

class BagTest : public WindowScene {
 protected:
  BagTest() {
    engine::RenderSystem::registerComponents();
    RegisterSceneHelperClasses();
    RegisterScreensCommonClasses();
    RegisterScreensBagClasses();
    Tables::loadTable<Data_Item>(kItems);
    // Ten below the limit, which is just the Value of item 11: it fits once.
    store().m_iMaxInvenCount = 90;
    store().m_iLimitInvenCount = 100;
    // One test sets a bit here, and the value outlives the test.
    ServerInfo::ms_iItemVisible = 0;
  }
  ~BagTest() override {
    // Later tests would otherwise find these items.
    GameTableDataUtil::g_mapList = {};
    MMOResourceTableManager::SetInstance(nullptr);
  }

  // Every text reads as its id; some have a place or two for numbers.
  std::optional<std::string> LoadBuiltInText(const std::string& path) override {
    if (path != "Strings/english/UI_english") return std::nullopt;
    std::string texts = "<?xml version=\"1.0\"?><texts";
    // Adds one attribute, such as s20100276="20100276:{0}". With 100 put in, the window shows
    // "20100276:100", so a test sees the number as well as the text.
    const auto add = [&texts](int id, const char* more) {
      texts += " s" + std::to_string(id) + "=\"" + std::to_string(id) + more + "\"";
    };
    for (int id = 1; id < 20; ++id) add(id, "");
    for (int id = 20100001; id < 20100005; ++id) add(id, "");
    for (int id = 22009201; id < 22009220; ++id) add(id, "");
    for (int id = 20100140; id < 20100300; ++id) add(id, id >= 20100275 && id <= 20100277 ? ":{0}" : "");
    for (int id = 20200000; id < 20200250; ++id) add(id, id == 20200217 || id == 20200227 ? ":{0}" : "");
    return texts + "/>";
  }

  // Item models by resource id. "Lost" is named here, but the model test has no template for it.
  std::optional<std::string> LoadBundleText(const std::string&, const std::string& asset) override {
    if (asset != "MMOItem") return std::nullopt;
    return R"({"itemData": [{"id": 1, "meshPath": "Wide"}, {"id": 2, "meshPath": "Tall"}, {"id": 3, "meshPath": "Lost"}]})";
  }

  static RecvGlobalData& store() { return RecvGlobalData::Instance(); }
  // Stacks are numbered from 1.
  static void fill(const std::vector<std::array<int, 3>>& itemCountWorn) {
    // The length of the text so far serves as idx. It grows with each stack, so no two are alike,
    // but they don't follow one another: after {1, 3, 6} as number 1, the next stack is number 40.
    std::string json = "[";
    for (const auto& [item, count, worn] : itemCountWorn) {
      json += json.size() > 1 ? "," : "";
      json += R"({"idx":)" + std::to_string(json.size()) + R"(,"id":)" + std::to_string(item) + R"(,"overlap":)" +
              std::to_string(count) + R"(,"equip":)" + std::to_string(worn) + "}";
    }
    engine::JsonDocument document;
    ASSERT_TRUE(document.parse(json + "]"));
    store().GetRecvMMOItemData().SetData(document.root());
    // Marks the store as up to date, so that the bag works with these stacks and doesn't want them
    // from the server.
    store().SetNeedRefreshMMOItemData(false);
  }

  template <class T>
  T& window(eWindow eKind) {
    return *windows().GetWindow(eKind)->get<T>();
  }
  Panel_Inventory& bag() { return window<Panel_Inventory>(eWindow::Inventory); }
  Panel_ItemShop& shop() { return window<Panel_ItemShop>(eWindow::ItemShop); }
  // The item must be in the bag, as the first of its stacks is taken unasked.
  InventoryDetail& look(int iItem) {
    const MMOItemObjectPtr stack = store().GetMMOItemDataList(iItem)->front();
    bag().OpenUIItemDetail(stack, *GameTableDataUtil::GetGameData<Data_Item>(iItem));
    return *bag().object().find<InventoryDetail>("Anchor_Right/Group_Info");
  }
  // Reads a message first and a question second, and gives "nothing" if neither is there. The
  // dialogue is closed without pressing a button, so a question isn't agreed to.
  std::string answer() {
    const std::string text = textAt(eWindow::DialogueOK, "Window/MainDesc");
    const std::string question = textAt(eWindow::DialogueYesno, "Window/MainDesc");
    windows().CloseDialoguePopup(false);
    step();
    return text != "nothing" ? text : question;
  }
  // Sends the game's messages to a real popup, where answer() can read them.
  bool OpenDialogPopup(const std::string& strMessage, const std::string& strSub, const CommonCallBack& func) override {
    return windows().OpenDialogPopup(ePopupType::Popup_OK, strMessage, strSub, func);
  }
  // "its-bag" is the bag as part of the shop, "bag" the one that stands alone; the tests tell by
  // this who holds it.
  std::string open() {
    std::string names;
    if (windows().IsShown(eWindow::ItemShop)) names += "shop ";
    if (windows().IsShown(eWindow::Inventory)) names += bag().IsSingleInventory() ? "bag " : "its-bag ";
    return names;
  }
};

TEST_F(BagTest, WhatCanBeDoneDependsOnWhomTheBagServes) {
  using enum eInvenDetailActionType;
  // The pairs are the two buttons of the pane, in order. In the shop the first one sells, for a
  // gift it gives, and the second keeps an action of the bag if there is one. For a gift only
  // items 1, 2 and 5 keep theirs.
  struct Case {
    int iItem, iWorn;
    InventoryDetail::Actions eAlone, eShop, eGift;
  } const cases[] = {
      {1, 0, {Equip, None}, {ShopSell, Equip}, {FriendGift, Equip}},
      {1, 6, {UnEquip, None}, {ShopSell, UnEquip}, {FriendGift, UnEquip}},
      {2, 0, {Use, None}, {ShopSell, Use}, {FriendGift, Use}},
      {3, 0, {RegWarehouse, Equip}, {ShopSell, Equip}, {FriendGift, None}},
      {4, 6, {UnEquip, None}, {ShopSell, UnEquip}, {FriendGift, None}},
      {5, 0, {BaitEquip, None}, {ShopSell, BaitEquip}, {FriendGift, BaitEquip}},
      {5, 1000, {BaitUnEquip, None}, {ShopSell, BaitUnEquip}, {FriendGift, BaitUnEquip}},
      {11, 0, {InvenExtend, None}, {ShopSell, InvenExtend}, {FriendGift, None}},
      {12, 0, {WarehouseExtend, None}, {ShopSell, WarehouseExtend}, {FriendGift, None}},
      {14, 0, {ChangeName, None}, {ShopSell, ChangeName}, {FriendGift, None}},
      {15, 0, {None, None}, {ShopSell, None}, {FriendGift, None}},
      {16, 0, {Tent, None}, {ShopSell, Tent}, {FriendGift, None}},
      {17, 0, {None, None}, {ShopSell, None}, {FriendGift, None}},
  };
  fill({});
  const auto actions = [this](const Case& c) {
    // Made by hand, since the bag is empty here and only the item and how it is worn matter.
    const auto stack = std::make_shared<MMOItemObject>(MMOItemObject{1, c.iItem, 1, c.iWorn});
    return bag().GetDetailActionType(stack, *GameTableDataUtil::GetGameData<Data_Item>(c.iItem));
  };
  windows().OpenInventory();
  for (const Case& c : cases) EXPECT_EQ(actions(c), c.eAlone) << c.iItem;
  // Turns the open bag into one for gifts. The name has to be emptied again before the shop's
  // cases, or they would be asked with a target set.
  bag().SetGiftTarget("Ben");
  for (const Case& c : cases) EXPECT_EQ(actions(c), c.eGift) << c.iItem;
  windows().OpenItemShop(4, {});
  bag().SetGiftTarget("");
  for (const Case& c : cases) EXPECT_EQ(actions(c), c.eShop) << c.iItem;
}

TEST_F(BagTest, TheShopSharesTheBagAndClosesWithIt) {
  fill({{1, 5, 0}});
  windows().OpenItemShop(4, noting("first"));
  EXPECT_EQ(open(), "shop its-bag ");
  // Opening the shop once more replaces its callback too: at the end it is "second" that is heard.
  windows().OpenItemShop(3, noting("second"));
  EXPECT_EQ(open(), "shop its-bag ") << "only its goods change";

  // Panes close before their windows, and there is room for one of them.
  const auto panes = [this] {
    const auto* own = shop().object().find("Anchor_Left/Group_Info");
    return std::string(own->activeSelf() ? "goods" : "-") + (bag().IsActiveDetail() ? " stack" : " -");
  };
  // Opening one pane shuts the other: goods from the shop's side, a stack from the bag's.
  shop().OpenUIItemDetail(*GameTableDataUtil::GetGameData<Data_Item>(1));
  EXPECT_EQ(panes(), "goods -");
  look(1);
  EXPECT_EQ(panes(), "- stack");
  // The first press of back takes only the pane; both windows stay until the second one.
  pressBack();
  EXPECT_EQ(panes() + open(), "- -shop its-bag ");
  // Empties what was heard so far, so that "second" can only come from the closing.
  takeHeard();
  pressBack();
  EXPECT_EQ(open(), "");
  EXPECT_NE(takeHeard().find("second"), std::string::npos);

  // Who takes the bag away closes the shop.
  windows().OpenItemShop(4, noting("left"));
  look(1);
  // Asks for the bag by itself while the shop still holds it. The shop has to go, and its callback
  // is heard as if the player had closed it.
  windows().OpenInventory(0);
  EXPECT_EQ(open(), "bag ");
  EXPECT_NE(takeHeard().find("left"), std::string::npos);
}

TEST_F(BagTest, AShopOffersWhatHasAPriceAndItsTime) {
  fill({});
  // Ids in the order of the rows, so the sorting is checked too: items without UISortOrder come
  // before those with 2.
  const auto goods = [this](int iType) {
    windows().OpenItemShop(iType, {});
    std::string ids;
    for (const ItemShopListItem* row : shop().object().allBelow<ItemShopListItem>()) {
      ids += std::to_string(row->GetItemData().ID) + " ";
    }
    return ids;
  };
  // Of category 12, item 2 is missing as it costs 0, and item 17 as its time hasn't come.
  EXPECT_EQ(goods(4), "11 1 3 ");
  // Bit 3 belongs to UIVisible 3 of item 17, which now appears.
  ServerInfo::ms_iItemVisible = 1 << 3;
  EXPECT_EQ(goods(4), "11 17 1 3 ");
  EXPECT_EQ(goods(2), "5 ");
  // With -1 all categories are offered, with 5 from the other one at the end; an unknown type
  // offers nothing.
  EXPECT_EQ(goods(-1), "11 17 1 3 5 ");
  EXPECT_EQ(goods(9), "");
}

TEST_F(BagTest, HowManyCanBeBoughtAtOnce) {
  // Usually about a tenth of a full stack can be bought, but at least one: 99 gives 10, 90 gives
  // 9, and 5 or 2 give 1. Type 3 may be bought by the whole stack, 99.
  struct Case {
    int iOverlap, iType, iBagSize;
    std::string strLargest;  // or the refusal
  } const cases[] = {{99, 0, 9, "10"}, {90, 0, 9, "9"}, {5, 0, 9, "1"},         {99, 3, 9, "99"},
                     {99, 3, 2, "98"}, {2, 0, 9, "1"},  {99, 0, 1, "20200161"}, {1, 0, 1, "20200161"}};
  for (const Case& c : cases) {
    Tables::loadTable<Data_Item>((R"([{"ID": 8, "CostType": 1, "CostValue": 1, "UICategory": 12, "Overlap": )" +
                                  std::to_string(c.iOverlap) + R"(, "Type": )" + std::to_string(c.iType) + "}]")
                                     .c_str());
    // A bag size of 2 is a sign, not a size: it means one place holding a single piece, so 99 - 1
    // = 98 still fit on it. In the other cases the stack is full, and with a size of 1 there is no
    // room at all.
    fill({{8, c.iBagSize == 2 ? 1 : c.iOverlap, 0}});
    store().m_iMaxInvenCount = c.iBagSize == 2 ? 1 : c.iBagSize;
    windows().OpenItemShop(4, {});
    shop().OpenUIItemDetail(*GameTableDataUtil::GetGameData<Data_Item>(8));
    shop().object().find("Anchor_Left/Group_Info")->get<ItemShopDetail>()->OnButtonBuy();
    // A refusal comes at once and is kept as the result. Otherwise this is "nothing", and the
    // count popup gives the number.
    std::string largest = answer();
    if (auto* popup = windows().GetWindow(eWindow::Count)) {
      // More presses than the largest number expected, 99, so the count has to stop at its limit
      // by itself.
      for (int i = 0; i < 100; ++i) popup->get<CountPopup>()->OnButtonPlus();
      largest = textAt(eWindow::Count, "Window/Grid/Label_Count");
    }
    EXPECT_EQ(largest, c.strLargest) << c.iOverlap;
    windows().CloseInventory(false);
    EXPECT_FALSE(windows().GetWindow(eWindow::Count)) << "it goes with the shop";
    step();
  }
}

TEST_F(BagTest, TheStackThatIsLookedAtTellsWhatCantBeDone) {
  // Item 1 is worn, item 3 is a single piece, item 11 has its price in jewels: three stacks for
  // three outcomes of the sell button.
  fill({{1, 3, 6}, {3, 1, 0}, {11, 1, 0}});
  windows().OpenItemShop(4, {});
  look(1).OnButtonAction1();
  EXPECT_EQ(answer(), "20200171") << "it is worn";
  look(11).OnButtonAction1();
  EXPECT_EQ(answer(), "20200243") << "it was paid in jewels";
  // With one piece there is nothing to count, so the question comes at once and names no number.
  look(3).OnButtonAction1();
  EXPECT_EQ(answer(), "3\n20200148");

  // The bag may reach its limit, but not pass it.
  store().m_iMaxInvenCount = 91;
  // 91 + 10 would be 101, above the limit of 100. With 90 it comes to 100 exactly, and nothing is
  // refused.
  look(11).OnButtonAction2();
  EXPECT_EQ(answer(), "20200192");
  store().m_iMaxInvenCount = 90;
  look(11).OnButtonAction2();
  EXPECT_EQ(answer(), "nothing");

  RecvMMOWarehouseData& tank = store().m_kRecvMMOWarehouseData;
  windows().OpenInventory();
  // Item 3 brings 30. At 80 of 100 only 20 are free, so it is told what is free, what it brings,
  // the size and the largest size, and a popup offers to buy more room. At 480 of 500 the same is
  // told, but the tank can't grow, so there is no offer. A full tank of 500 gets one line, and at
  // 70 of 100 the 30 just fit.
  struct Case {
    int iUsed, iSize;
    const char* strAnswer;
    bool bOffers;
  } const cases[] = {
      {80, 100, "20200217:20\n20100277:30\n20100276:100\n20100275:500", true},
      {480, 500, "20200217:20\n20100277:30\n20100276:500\n20100275:500\n[c][ff0000]20200222", false},
      {500, 500, "20200222", false},
      {70, 100, "nothing", false},
  };
  for (const Case& c : cases) {
    tank.m_iSupply = c.iUsed;
    tank.m_iMaxSupply = c.iSize;
    look(3).OnButtonAction1();
    EXPECT_EQ(textAt(eWindow::DialogueOK, "Window/MainDesc"), c.strAnswer);
    windows().CloseDialoguePopup(false);
    step();
    EXPECT_EQ(windows().GetWindow(eWindow::ItemBuy) != nullptr, c.bOffers);
    windows().CloseItemBuyPopup();
  }
}

TEST_F(BagTest, AThingShowsAsItsModelOrItsIcon) {
  // Takes the place of the fixture's items. Resource leads to a model in the bundle text, and Icon
  // is for when there is none.
  Tables::loadTable<Data_Item>(R"([{"ID": 1, "Resource": 1, "Icon": "wide"}, {"ID": 2, "Resource": 2, "Icon": "tall"},
                                   {"ID": 3, "Resource": 3, "Icon": "lost"}, {"ID": 4, "Icon": "plain"}])");
  // The table has to be built anew to take up this fixture's models.
  MMOResourceTableManager::SetInstance(nullptr);
  MMOResourceTableManager::Instance().Initialize();
  // Knows two models only. Tall sits 5 above its root, which must not move it out of the middle of
  // the view.
  world.templates().setSource([](const std::string& name) -> std::optional<std::string> {
    if (name == "mmo/character/prefab/Wide")
      return R"({"MeshRenderer": {"mesh": {"shape": "box", "size": [4, 1, 1]}}})";
    if (name == "mmo/character/prefab/Tall") {
      return R"({"children": [{"at": [0, 5, 0], "MeshRenderer": {"mesh": {"shape": "box", "size": [0.1, 0.2, 0.1]}}}]})";
    }
    return std::nullopt;
  });
  engine::SceneObject* view = add(R"({"MMOItemModelViewer": {"m_spriteFallbackIcon": "Icon", "m_fModelScale": 100},
      "children": [{"name": "Icon", "SpriteWidget": {}}, {"name": "Pivot"}]})");
  const engine::SceneObject& pivot = *view->find("Pivot");
  // Gives either the icon's name or the model's size as the view sees it. The far corner is
  // doubled, which is the full size only if the model is centred; the width ignores the sign, as a
  // turned model may have that corner on the left.
  const auto show = [&](int iItem) {
    view->get<MMOItemModelViewer>()->SetItemModelViewer(iItem);
    if (!pivot.active()) return "icon " + view->find<engine::SpriteWidget>("Icon")->sprite();
    const auto* mesh = pivot.getBelow<engine::MeshRenderer>();
    const engine::Bounds box = mesh->sharedMesh()->bounds();
    const engine::Vec3 corner = view->toLocal(mesh->object().toWorld(box.max));
    return std::to_string(std::lround(std::abs(corner.x) * 2)) + "x" + std::to_string(std::lround(corner.y * 2));
  };
  // At a scale of 100 the box would be 400 by 100. It is shrunk to 250 wide, and the height goes
  // along: 62.5, rounded to 63.
  EXPECT_EQ(show(1), "250x63") << "no wider than its place";
  const engine::SceneObject* model = pivot.child(0);
  show(1);
  EXPECT_EQ(pivot.child(0), model) << "the same one keeps its turn";
  // 0.1 by 0.2 at a scale of 100. A small model keeps its scale and isn't blown up to fill the
  // place.
  EXPECT_EQ(show(2), "10x20");
  // Two ways to the icon: item 3 has a model that can't be loaded, item 4 names none.
  EXPECT_EQ(show(3), "icon lost");
  EXPECT_EQ(show(4), "icon plain");
  // After an icon the model has to come back.
  EXPECT_EQ(show(1), "250x63");
}

TEST_F(BagTest, ThePopupForOnePieceChecksRoomThenMoney) {
  // Item 11 costs 7 jewels. With 7 both checks pass, with 6 the money is missing and the popup
  // closes. With neither room nor jewels it is the room that is told, and the popup stays. Item 99
  // isn't in the table, and nothing happens.
  struct Case {
    int iItem, iJewels, iRoom;
    const char* strAnswer;
    bool bStays;
  } const cases[] = {{11, 7, 1, "nothing", true},
                     {11, 6, 1, "20200097", false},
                     {11, 0, 0, "20200161", true},
                     {99, 7, 1, "nothing", true}};
  for (const Case& c : cases) {
    fill({{4, 1, 0}});
    // One place is taken by the stack of item 4, so iRoom is what is free.
    store().m_iMaxInvenCount = 1 + c.iRoom;
    store().m_iJewel = c.iJewels;
    windows().OpenItemBuyPopup(c.iItem);
    window<ItemBuyPopup>(eWindow::ItemBuy).OnButtonYes();
    EXPECT_EQ(windows().GetWindow(eWindow::ItemBuy) != nullptr, c.bStays);
    EXPECT_EQ(answer(), c.strAnswer);
    windows().CloseItemBuyPopup();
    step();
  }
}

}  // namespace
}  // namespace client
