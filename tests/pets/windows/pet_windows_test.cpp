/*
 * Drives the pet shop, the pet bag and the gift window through their buttons, with a scripted
 * server behind them. A test queues replies by request name, opens a window, presses, and then
 * reads the message shown, the rows of the lists and the number of requests. OpenPetShop brings up
 * shop and bag together, and PetList answers fill the list of pets in the store. A reply has to be
 * queued before the step that asks for it.
 */
#include "engine/ui/input_field.h"
#include "goods/mmo_pet_utility.h"
#include "pets/classes.h"
#include "pets/mmo_pet_manager.h"
#include "pets/mmo_pet_reward_checker.h"
#include "pets/windows/classes.h"
#include "pets/windows/panel_pet_inventory.h"
#include "pets/windows/panel_pet_shop.h"
#include "pets/windows/pet_list_item.h"
#include "pets/windows/pet_shop_detail.h"
#include "screens/bag/classes.h"
#include "screens/common/classes.h"
#include "tests/records/record_fixture.h"
#include "tests/screens/common/served_windows.h"
#include "ui/windows/input_popup.h"

namespace client {
namespace {

// Lets a fixture that doesn't derive from RecordTest call loadTable, and without an object.
struct Tables : RecordTest {
  using RecordTest::loadTable;
};

// The kitten 1 and the puppy 3 are for sale; they grow into 2. Only jewels buy the rare 4.
class PetWindowsTest : public ServedWindows {
 protected:
  PetWindowsTest() {
    RegisterScreensCommonClasses();
    RegisterScreensBagClasses();
    RegisterPetClasses();
    RegisterPetsWindowsClasses();
    Tables::loadTable<Data_Actor>(R"([
        {"ID": 1, "TitleID": 1, "Tap": 1, "CostType": 1, "CostValue": 501, "NextPetID": 2, "UISortOrder": 2},
        {"ID": 2, "TitleID": 2, "Tap": 1, "CostType": 1, "CostValue": 900},
        {"ID": 3, "TitleID": 3, "Tap": 2, "CostType": 1, "CostValue": 500, "NextPetID": 2, "UISortOrder": 1},
        {"ID": 4, "TitleID": 4, "Tap": 2, "CostType": 2, "CostValue": 9, "NextPetID": 2, "UISortOrder": 2}])");
    store().m_strNickname = "Mina";
    store().m_iCoin = 1000;
    store().m_iMaxPetInvenCount = 3;
  }
  ~PetWindowsTest() override { GameTableDataUtil::g_mapList = {}; }

  void replyPets(const std::string& pets) { reply("PetList", R"({"result": 1, "pets": [)" + pets + "]}"); }
  template <class T>
  T& window(eWindow kind) {
    // The window has to be open: for a closed one GetWindow gives null, which is dereferenced
    // here.
    return *windows().GetWindow(kind)->get<T>();
  }
  Panel_PetShop& shop() { return window<Panel_PetShop>(eWindow::PetShop); }
  Panel_PetInventory& bag() { return window<Panel_PetInventory>(eWindow::PetInventory); }
  // By what stands on them; a star for who comes along.
  std::string rows(eWindow kind) {
    std::string all;
    for (const auto* row : windows().GetWindow(kind)->allBelow<PetListItem>()) {
      const MMOPetObjectPtr& pet = row->GetItemObject();
      all += row->object().find<engine::Label>("Label_ID")->text() + (pet && pet->m_bEquip ? "* " : " ");
    }
    return all;
  }
  void buy(std::int32_t pet, const std::string& name) {
    shop().OpenUIItemDetail(*GameTableDataUtil::GetGameData<Data_Actor>(pet));
    shop().object().find<PetShopDetail>("Anchor_Left/Group_Info")->OnButtonBuy();
    // A purchase refused beforehand, for want of room or jewels, opens no name window, and then
    // there is nothing to confirm.
    if (windows().GetWindow(eWindow::Input)) confirmName(name);
  }
  void confirmName(const std::string& name) {
    auto& popup = window<InputPopup>(eWindow::Input);
    popup.object().find<engine::InputField>("Window/Input")->setText(name);
    popup.OnButtonConfirm();
    settle();
  }
  PetInventoryDetail& look(std::int64_t idx) {
    const MMOPetObjectPtr pet = store().GetMMOPetData(idx);
    // The pet has to be in the store and its form in the table, as both are dereferenced. The bag
    // has one pane for all pets, so what is returned shows the one looked at last.
    bag().OnSelectListItem(*GameTableDataUtil::GetGameData<Data_Actor>(pet->m_iItemID), pet);
    return *bag().object().find<PetInventoryDetail>("Anchor_Right/Group_Info");
  }
};

TEST_F(PetWindowsTest, ABoughtPetGetsANameOfItsOwnAndComesAlong) {
  replyPets(R"({"idx": 7, "pet_id": 2, "name": "Coco", "equip": true})");
  windows().OpenPetShop(true, {});
  settle();
  // They stand by UISortOrder: 3 has 1, then 1 and 4 share 2. Form 2 has nothing to grow into and
  // isn't offered.
  EXPECT_EQ(rows(eWindow::PetShop), "3 1 4 ");
  EXPECT_EQ(rows(eWindow::PetInventory), "Coco* ");

  // The window stays open after a refused name, which is why confirmName can go on in it. An empty
  // name, one with a space and one that another pet bears are turned down before the server is
  // asked to sell.
  buy(1, "");
  EXPECT_EQ(window<InputPopup>(eWindow::Input).object().find<engine::InputField>("Window/Input")->limit(), 12);
  EXPECT_EQ(answer(), "20200073");
  for (const auto& [name, fault] : {std::pair{"Mi mi", "20200074"}, {"Coco", "20200076"}}) {
    confirmName(name);
    EXPECT_EQ(answer(), fault) << name;
  }
  EXPECT_EQ(takeAsked("PetBuy"), 0);
  reply("PetBuy", R"({"result": 1, "coin": 499, "jewel": 0})");
  confirmName("Mimi");
  EXPECT_FALSE(windows().GetWindow(eWindow::Input));
  // 8 is what the first list lacked, which marks it as the one just bought. It comes without equip
  // here; its star in the rows below is the work of the PetEquip answer.
  replyPets(R"({"idx": 8, "pet_id": 1, "name": "Mimi"}, {"idx": 7, "pet_id": 2, "name": "Coco", "equip": true})");
  EXPECT_EQ(answer(), "20200234");
  reply("PetEquip", R"({"result": 1})");
  EXPECT_EQ(answer(), "20200236");
  EXPECT_EQ(rows(eWindow::PetInventory), "Mimi* Coco ");

  replyPets("");
  windows().ClosePetInventory(false);
  EXPECT_FALSE(windows().IsShown(eWindow::PetShop)) << "one button closes both";
}

TEST_F(PetWindowsTest, ARefusedPurchaseIsExplained) {
  replyPets("");
  windows().OpenPetShop(true, {});
  settle();
  // Three results have a message of their own; another one, such as -7, gets a general message
  // with the number behind it.
  for (const auto& [result, told] : {std::pair{"-910000", "20200161"},
                                     {"-98000", "20200097"},
                                     {"-97000", "20200086"},
                                     {"-7", "20200031|Error : -7"}}) {
    reply("PetBuy", std::string(R"({"result": )") + result + "}");
    buy(1, "Mimi");
    EXPECT_EQ(answer(false), told);
  }
  buy(4, "Mimi");
  EXPECT_EQ(answer(false), "20200097") << "no jewels, and nobody is asked for a name";
  store().m_iMaxPetInvenCount = 0;
  buy(1, "Mimi");
  EXPECT_EQ(answer(), "20200238");
}

// Nobody knows then which one is new, and the others stay where they are.
TEST_F(PetWindowsTest, WithoutANewListNobodyIsTakenAlong) {
  replyPets(R"({"idx": 7, "pet_id": 2, "name": "Coco", "equip": true})");
  windows().OpenPetShop(true, {});
  settle();
  reply("PetBuy", R"({"result": 1, "coin": 499, "jewel": 0})");
  buy(1, "Mimi");
  reply("PetList", R"({"result": -3})");
  EXPECT_EQ(answer(), "20200234");
  for (int i = 0; i < 3; ++i) answer();
  EXPECT_EQ(takeAsked("PetEquip"), 0);
  EXPECT_EQ(rows(eWindow::PetInventory), "Coco* ");
}

TEST_F(PetWindowsTest, OneComesAlongAtATime) {
  replyPets(R"({"idx": 7, "pet_id": 2, "name": "Coco", "equip": true}, {"idx": 8, "pet_id": 1, "name": "Mimi"})");
  windows().OpenPetInventory();
  settle();
  reply("PetEquip", R"({"result": -3})");
  look(8).OnButtonAction1();
  settle();
  EXPECT_EQ(answer(), "20200031|Error : -3");
  EXPECT_EQ(rows(eWindow::PetInventory), "Coco* Mimi ");

  // Drops the refused request from the count, so that the 1 below stands for the two presses
  // alone.
  takeAsked("PetEquip");
  reply("PetEquip", R"({"result": 1})");
  PetInventoryDetail& pane = look(8);
  pane.OnButtonAction1();
  pane.OnButtonAction1();  // with another finger: the server would take it for the opposite
  settle();
  EXPECT_EQ(takeAsked("PetEquip"), 1);
  EXPECT_EQ(rows(eWindow::PetInventory), "Coco Mimi* ");
}

// It may have happened all the same, so the list is read anew before anybody presses once more.
TEST_F(PetWindowsTest, WithoutAnAnswerTheServerIsAskedHowItIs) {
  replyPets(R"({"idx": 7, "pet_id": 2, "name": "Coco"})");
  windows().OpenPetShop(true, {});
  settle();
  // No reply to PetBuy is queued, and that is told as error -1. The list and the 499 coins come
  // from the server when the bag opens again.
  buy(1, "Mimi");
  EXPECT_EQ(answer(), "20200031|Error : -1");
  windows().ClosePetInventory(false);
  replyPets(R"({"idx": 7, "pet_id": 2, "name": "Coco"}, {"idx": 8, "pet_id": 1, "name": "Mimi"})");
  reply("InvenItemList", R"({"result": 1, "coin": 499})");
  windows().OpenPetInventory();
  settle();
  EXPECT_EQ(rows(eWindow::PetInventory), "Coco Mimi ");
  EXPECT_EQ(store().m_iCoin, 499);

  look(8).OnButtonAction1();
  settle();
  EXPECT_EQ(answer(), "20200031|Error : -1");
  // After the failure the pane is closed, so its button can't be pressed on old data. A press on a
  // row reads the list first and opens the pane then; the star shows up without a second request
  // to equip.
  EXPECT_FALSE(bag().IsActiveDetail());
  replyPets(R"({"idx": 7, "pet_id": 2, "name": "Coco"}, {"idx": 8, "pet_id": 1, "name": "Mimi", "equip": true})");
  reply("InvenItemList", R"({"result": 1})");
  takeAsked("PetEquip");
  bag().object().allBelow<PetListItem>().back()->OnButtonItem();
  settle();
  EXPECT_EQ(rows(eWindow::PetInventory), "Coco Mimi* ");
  EXPECT_TRUE(bag().IsActiveDetail());
  EXPECT_EQ(takeAsked("PetEquip"), 0);
}

TEST_F(PetWindowsTest, TheShopBuysPetsBack) {
  replyPets(R"({"idx": 7, "pet_id": 2, "name": "Coco", "equip": true}, {"idx": 8, "pet_id": 1, "name": "Mimi"},
               {"idx": 9, "pet_id": 4, "name": "Rara"})");
  windows().OpenPetShop(true, {});
  settle();
  EXPECT_EQ(textAt(eWindow::PetInventory, "Anchor_Right/Group_Inventory/Label_Count"), "[c][ff0000]3[-][/c]/3");
  // Opened along with the shop, the same button sells instead of taking a pet along. 7 is refused
  // while it is equipped, and so is 9, whose form costs jewels; 8 can go.
  look(7).OnButtonAction1();
  EXPECT_EQ(answer(), "20200230");
  look(9).OnButtonAction1();
  EXPECT_EQ(answer(), "20200243");
  reply("PetSell", R"({"result": 1, "coin": 1250, "jewel": 0})");
  look(8).OnButtonAction1();
  EXPECT_EQ(answer(), "Mimi\n20200229");
  replyPets(R"({"idx": 7, "pet_id": 2, "name": "Coco", "equip": true})");
  EXPECT_EQ(answer(), "20200231");
  EXPECT_EQ(rows(eWindow::PetInventory), "Coco* ");
  EXPECT_EQ(store().m_iCoin, 1250);
}

TEST_F(PetWindowsTest, APetMayGrowIntoSomethingUnknown) {
  replyPets(R"({"idx": 7, "pet_id": 2, "name": "Coco"}, {"idx": 8, "pet_id": 1, "name": "Mimi"})");
  windows().OpenPetInventory();
  settle();
  // This has to come before the change of form, because look dereferences the form's record and 99
  // has none. The row stays as it was when the pet grows, and is left out once the list is built
  // anew, so one of two remains.
  look(8);
  const MMOPetObjectPtr pet = store().GetMMOPetData(8);
  pet->m_iItemID = 99;
  MMOPetManager::onPetGrownUp.run(pet);
  EXPECT_EQ(rows(eWindow::PetInventory), "Coco Mimi ");
  bag().UpdateInventory(false);
  EXPECT_EQ(bag().object().allBelow<PetListItem>().size(), 1u);
}

TEST_F(PetWindowsTest, AKeptGiftIsShownToWhoHasAPet) {
  replyPets(R"({"idx": 7, "pet_id": 2, "name": "Coco", "equip": true})");
  windows().OpenPetInventory();
  settle();
  MMOPetUtility::SavePetReward(0, 150);
  world.create("Rewards")->add<MMOPetRewardChecker>();
  // 4 seconds in steps of 0.1, for the checker to find the gift and open its window.
  for (int i = 0; i < 40; ++i) step(0.1f);
  ASSERT_TRUE(windows().GetWindow(eWindow::PetReward));
  EXPECT_EQ(textAt(eWindow::PetReward, "Group_Reward/Group_Coin/Label_Count"), "150");
  std::int32_t item = 0, count = 0;
  // Showing the gift has cleared the saved one, so it doesn't come up twice.
  EXPECT_FALSE(MMOPetUtility::GetSavedPetReward(item, count));
  pressBack();
  EXPECT_TRUE(windows().GetWindow(eWindow::PetReward)) << "the first press only skips the opening";
  pressBack();
  EXPECT_FALSE(windows().GetWindow(eWindow::PetReward));
}

}  // namespace
}  // namespace client
