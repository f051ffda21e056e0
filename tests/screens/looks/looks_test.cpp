/*
 * Plays a whole client through the windows where an avatar's clothes, face and colours are
 * changed. Scripts bring the client to the player's room; the tests then open windows, call their
 * button handlers directly and read three places: the preview or editor for what is tried, the
 * dialogs for what the player is told, and RecvGlobalData for what was saved. Orders to the
 * servers, such as a refusal, have to be given before the press that sends the request.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <string>

#include "avatar/mmo_custom_actor.h"
#include "avatar/portrait/mmo_portrait_capture.h"
#include "engine/files/files.h"
#include "engine/render/mesh_renderer.h"
#include "engine/ui/button.h"
#include "engine/ui/label.h"
#include "engine/ui/toggle.h"
#include "net/web/common_web_packet_process.h"
#include "net/web/recv_global_data.h"
#include "screens/common/avatar_preview.h"
#include "screens/looks/fashion_item_buy_popup.h"
#include "screens/looks/panel_custom_item.h"
#include "screens/looks/panel_custom_item_canvas.h"
#include "screens/looks/panel_wardrobe.h"
#include "screens/looks/wardrobe_list_item.h"
#include "tables/data_rows.h"
#include "tables/string_manager.h"
#include "tests/robot/played_client.h"
#include "ui/panel_changer.h"
#include "ui/window_manager.h"
#include "ui/windows/dialogue_popup.h"

namespace client {
namespace {

// Goldie changes her looks at home, against the local servers. Set CLIENT_PICTURES to a folder to watch.
class LooksTest : public testing::Test, protected robot::PlayedClient {
 protected:
  LooksTest() : PlayedClient(testing::TempDir() + "looks", "rich") {
    play(
        "wait \"Play as guest\"\ntap \"Play as guest\"\ntap \"Yes\"\nwait scene Lobby\nwait \"My room\"\nrun 0.7\n"
        "tap \"My room\"\nrun 0.3\ntap \"My room\"\nwait scene MyRoom\nrun 1");
  }
  void play(const std::string& script) { EXPECT_EQ(player.play(script), "") << script; }

  // --- the wardrobe ---
  Panel_Wardrobe& wardrobe() { return dynamic_cast<Panel_Wardrobe&>(*PanelChanger::GetCurPanel()); }
  // What the preview's actor wears, as opposed to the saved looks in store().GetUserCustomData().
  // It needs the wardrobe as the current panel: for another one the cast in wardrobe() throws
  // std::bad_cast.
  const MMOUserCustomData& tried() {
    return wardrobe().object().find<AvatarPreview>("Group_Preview/Preview")->GetActor()->GetCustomData();
  }
  std::int32_t tried(eMMOClothPart ePart) { return tried().Cloth(ePart).fashionID; }
  WardrobeListItem* cell(std::int32_t iFashionID) {
    for (WardrobeListItem* item : wardrobe().object().allBelow<WardrobeListItem>()) {
      if (item->GetFashionData().ID == iFashionID) return item;
    }
    return nullptr;
  }
  // A missing cell ends only this helper, not the test that called it, as ASSERT_TRUE returns from
  // the function it stands in.
  void touch(std::int32_t iFashionID) {
    WardrobeListItem* item = cell(iFashionID);
    ASSERT_TRUE(item) << iFashionID;
    item->OnButtonItem();
  }
  // Gives one letter for each button that can be pressed. Redo and Reset begin alike, so they give
  // their third letter: "us" means that one can undo or reset, but not redo. The wardrobe and the
  // item window both use these button names.
  static std::string enabled(const engine::SceneObject& parent) {
    std::string all;
    for (const char* name : {"Undo", "Redo", "Reset"}) {
      if (parent.find<engine::Button>("Button_" + std::string(name))->enabled()) all += name[0] == 'R' ? name[2] : 'u';
    }
    return all;  // u, d, s
  }
  std::string buttons() { return enabled(*wardrobe().object().find("Group_Preview/Grid_Buttons")); }

  // --- dialogs ---
  WindowManager& windows() { return *WindowManager::Instance(); }
  DialoguePopup* dialog() {
    for (const eWindow kind : {eWindow::DialogueOK, eWindow::DialogueOK2, eWindow::DialogueYesno}) {
      if (engine::SceneObject* open = windows().GetWindow(kind)) return open->get<DialoguePopup>();
    }
    return nullptr;
  }
  void lose(const std::string& operation) {  // however often the client tries again by itself
    for (int i = 0; i < 4; ++i) servers.command("status " + operation + " 500");
  }
  // Waits for a dialog, tells its text and answers it.
  std::string answer(bool yes = true) {
    if (!player.waitFor([this] { return dialog() != nullptr; })) return "nothing";
    DialoguePopup* open = dialog();
    // Copied before the press, which may close the dialog and take its label along.
    const std::string text = open->object().find<engine::Label>("Window/MainDesc")->text();
    yes ? open->OnButtonYes() : open->OnButtonNo();
    play("run 0.1");
    return text;
  }
  static std::string text(std::int64_t id) { return StringManager::GetString(id); }
  static RecvGlobalData& store() { return RecvGlobalData::Instance(); }
};

constexpr auto kUpper = eMMOClothPart::Upper;
constexpr std::int32_t kDress = 700020, kShirt = 500010, kOtherShirt = 500020;

// The history is a row of outfits with a current place in it: a touch adds an outfit behind that
// place and drops what came after, while undo and redo only move the place.
TEST_F(LooksTest, ClothesAreTriedOnStepByStep) {
  play("window wardrobe\nrun 0.2");
  EXPECT_TRUE(cell(kDress)) << "the first time, dresses show";
  EXPECT_FALSE(cell(701310)) << "a hero's suit isn't for sale";
  wardrobe().OnButtonCategoryFunc(eMMOUICategory::Upper);
  // The other shirt has to differ from the worn one: 500010 gives 500020, and anything else gives
  // 500010.
  const std::int32_t worn = tried(kUpper), other = worn == kShirt ? kOtherShirt : kShirt;
  EXPECT_EQ(buttons(), "");

  touch(other);
  EXPECT_EQ(tried(kUpper), other);
  EXPECT_TRUE(cell(other)->object().find<engine::Toggle>("Toggle_Select")->value());
  touch(other);
  EXPECT_EQ(tried(kUpper), 0) << "off again";
  EXPECT_EQ(buttons(), "us");
  wardrobe().OnButtonUndo();
  EXPECT_EQ(tried(kUpper), other);
  EXPECT_EQ(buttons(), "uds");
  touch(worn);
  EXPECT_EQ(buttons(), "us") << "a new step ends what could be redone";
  EXPECT_FALSE(wardrobe().object().find<engine::Button>("Group_Preview/Button_Apply")->enabled()) << "as it was saved";

  // What covers the body is never taken off, only put back.
  wardrobe().OnButtonCategoryFunc(eMMOUICategory::Inner);
  const std::int32_t vest = tried(eMMOClothPart::InnerUpper), otherVest = vest == 800010 ? 800020 : 800010;
  // Touching the vest that is on leaves it on, where a shirt would come off and give 0. Touching
  // the other vest twice brings the first one back.
  touch(vest);
  EXPECT_EQ(tried(eMMOClothPart::InnerUpper), vest);
  touch(otherVest);
  touch(otherVest);
  EXPECT_EQ(tried(eMMOClothPart::InnerUpper), vest);
  play("run 0.3");
  for (const std::int32_t id : {vest, otherVest}) {
    EXPECT_TRUE(cell(id)->object().getBelow<engine::MeshRenderer>()->sharedMesh()) << "painted on the body";
  }

  // Twenty outfits are kept. With the first one gone, the oldest can't be saved.
  wardrobe().OnButtonCategoryFunc(eMMOUICategory::Upper);
  // Of these 21 outfits the last twenty stay, i = 1 to 20. The oldest is therefore the one from i
  // = 1, with the worn shirt, which equals what was saved.
  for (int i = 0; i < 21; ++i) touch(i % 2 == 0 ? other : worn);
  int steps = 0;
  // Twenty outfits allow nineteen steps back. If no button can be pressed the string is empty, and
  // [0] reads its terminating null, which ends the loop as well.
  for (; buttons()[0] == 'u'; ++steps) wardrobe().OnButtonUndo();
  EXPECT_EQ(steps, 19);
  wardrobe().OnButtonApply();
  EXPECT_FALSE(windows().GetWindow(eWindow::BuyFashion));
  wardrobe().OnButtonReset();
  // Two checks in one: no button's letter may stand before the shirt's number. Here a reset leaves
  // no history; in the item window it is a step that can be undone.
  EXPECT_EQ(buttons() + std::to_string(tried(kUpper)), std::to_string(worn));
}

TEST_F(LooksTest, WhatAnOutfitLacksIsBoughtAndKept) {
  play("window wardrobe\nrun 0.2");
  const std::int64_t coins = store().m_iCoin;
  touch(kDress);
  wardrobe().OnButtonClose();
  EXPECT_EQ(answer(false), text(20200183));
  EXPECT_TRUE(wardrobe().IsOpen());

  // Refused, lost or cancelled, it stays as it is.
  const auto shop = [this] { return windows().GetWindow(eWindow::BuyFashion); };
  const auto buy = [&] {
    // After a refusal the popup is still open and is used again; once it was closed, applying has
    // to open a new one.
    if (shop() == nullptr) wardrobe().OnButtonApply();
    shop()->get<FashionItemBuyPopup>()->OnButtonBuy();
  };
  for (const auto& [order, message] : {std::pair("refuse Packet_BuyFashion -97000", 20200086),
                                       {"refuse Packet_BuyFashion -98000", 20200097},
                                       {"refuse Packet_BuyFashion -5", 20200031}}) {
    servers.command(order);
    buy();
    EXPECT_EQ(answer(false), text(message)) << order;
    EXPECT_TRUE(shop());
  }
  lose("Packet_BuyFashion");
  buy();
  EXPECT_EQ(answer(), text(20200031));
  windows().CloseBuyFashionPopup(false);
  play("run 0.1");
  buy();
  // The request is already under way, so cancelling doesn't call the purchase back and its closing
  // dialog still comes. No to that dialog leaves the dress owned but not worn.
  shop()->get<FashionItemBuyPopup>()->OnButtonCancel();  // too late, with a second finger
  EXPECT_EQ(answer(false), text(20200145));
  // The price is paid once: neither the three refusals nor the lost answer has cost anything.
  EXPECT_EQ(store().m_iCoin, coins - 220);
  EXPECT_TRUE(cell(kDress)->IsOwn());
  EXPECT_EQ(store().GetUserCustomData().Cloth(eMMOClothPart::Onepiece).fashionID, 0) << "bought, but not put on yet";

  servers.command("refuse Packet_EquipFashion -5");
  // The dress is owned by now, so applying goes on to Packet_EquipFashion without the shop.
  wardrobe().OnButtonApply();
  EXPECT_EQ(answer(), text(20200031));
  wardrobe().OnButtonApply();
  EXPECT_TRUE(
      player.waitFor([] { return store().GetUserCustomData().Cloth(eMMOClothPart::Onepiece).fashionID == kDress; }));
  play("run 0.5");
  EXPECT_EQ(buttons(), "") << "the history begins anew";
  wardrobe().OnButtonClose();
  play("run 0.5");
  EXPECT_FALSE(dialog()) << "all is saved";
}

TEST_F(LooksTest, AnItemChangesTheAvatarOnce) {
  constexpr std::int32_t kFace = 140004;
  const auto left = [](std::int32_t item) {
    int count = 0;
    for (const auto& stack : *store().GetMMOItemDataList(item)) count += stack->m_iCount;
    return count;
  };
  const auto editor = [this] { return windows().GetWindow(eWindow::CustomItem)->getBelow<Panel_CustomItem_Canvas>(); };
  const auto window = [this] { return windows().GetWindow(eWindow::CustomItem)->get<Panel_CustomItem>(); };
  const auto change = [&](std::uint8_t value) {
    editor()->OnFaceChanged(0, value);
    editor()->OnCustomBackup();
  };
  const auto steps = [&] { return enabled(*editor()->object().find("Group_Preview/Grid_Button")); };

  // Steps back and forth; going back to the beginning is one, too.
  play("window customitem 140004\nrun 0.3");
  const int before = left(kFace);
  EXPECT_EQ(steps(), "");
  const std::uint8_t own = store().GetUserCustomData().faceValues[0];
  // The steps are own, 200, 10. Undo returns to 200, and the reset adds own as a new last step, so
  // undo works afterwards and redo doesn't. Undoing the reset gives 200 again, the value that is
  // applied further down.
  change(200);
  change(10);
  editor()->OnCustomUndo();
  EXPECT_EQ(editor()->GetUserCustomData()->faceValues[0], 200);
  editor()->OnCustomReset();
  EXPECT_EQ(editor()->GetUserCustomData()->faceValues[0], own);
  EXPECT_FALSE(editor()->IsChanged());
  EXPECT_EQ(steps(), "us");
  editor()->OnCustomUndo();
  EXPECT_TRUE(editor()->IsChanged());
  window()->OnButtonClose();
  EXPECT_EQ(answer(false), text(20200183));

  // Refused, one may leave. Of a lost answer the player hears once, and who presses again uses up only one.
  servers.command("refuse Packet_ChangeBaseBody -5");
  // Three dialogs follow one another: the question before the item is used, the failure, and the
  // question about leaving. No to the last one keeps the window and the edited face.
  window()->OnApply();
  EXPECT_TRUE(answer().ends_with(text(20200150)));
  EXPECT_EQ(answer(), text(20200031));
  EXPECT_EQ(answer(false), text(20200183));
  for (int i = 0; i < 4; ++i) servers.command("breakoff Packet_ChangeBaseBody 3");
  window()->OnApply();
  answer();
  EXPECT_EQ(answer(), text(20200015));
  play("run 0.5");
  EXPECT_FALSE(dialog());
  ASSERT_TRUE(windows().IsShown(eWindow::CustomItem)) << "it can be tried again";
  window()->OnApply();
  answer();
  EXPECT_TRUE(player.waitFor([this] { return !windows().IsShown(eWindow::CustomItem); }));
  EXPECT_EQ(store().GetUserCustomData().faceValues[0], 200);
  // The bag is fetched anew before counting, so that the number is the server's. Refusal, lost
  // answers and success together may cost one item.
  CommonWebPacketProcess::Instance()->Send_Packet_InvenItemList({});
  EXPECT_TRUE(player.waitFor([] { return !store().GetNeedRefresMMOItemData(); }));
  EXPECT_EQ(left(kFace), before - 1);
}

TEST_F(LooksTest, AShirtIsDyed) {
  constexpr MMOColorData kPink{{1, 0.5f, 0.75f, 1}, {0.75f, 0.25f, 0.5f, 1}};
  play("window customitem 140005\nrun 0.3");
  ASSERT_TRUE(windows().IsShown(eWindow::CustomItem));
  auto* editor = windows().GetWindow(eWindow::CustomItem)->getBelow<Panel_CustomItem_Canvas>();
  editor->OnClothColorChanged(kUpper, 0, kPink);
  editor->OnCustomBackup();
  windows().GetWindow(eWindow::CustomItem)->get<Panel_CustomItem>()->OnApply();
  answer();
  EXPECT_TRUE(player.waitFor([this] { return !windows().IsShown(eWindow::CustomItem); }));
  const MMOUserClothData shirt = store().GetUserCustomData().Cloth(kUpper);
  // Looked for among all the shirt's colours, so the test doesn't depend on the place where the
  // new one is kept.
  EXPECT_TRUE(std::ranges::find(shirt.colors, kPink) != shirt.colors.end());
  EXPECT_FALSE(shirt.useOriginalColor);
  EXPECT_TRUE(MMOPortraitCapture::Instance()) << "nobody takes the new portrait";
}

// The callback has to run even though no window opens, and at once: closed is read right after the
// call, with no time run in between. One item gets an explanation; the two with message 0 are
// turned away without a dialog.
TEST_F(LooksTest, WhatAnItemCantChangeStaysClosed) {
  for (const auto& [item, message] : {std::pair(142013, 20200168), {110001, 0}, {0, 0}}) {
    const auto stack = std::make_shared<MMOItemObject>();
    stack->m_iItemID = item;
    bool closed = false;
    windows().OpenCustomItem(stack, [&closed] { closed = true; });
    EXPECT_TRUE(closed) << item;
    EXPECT_FALSE(windows().IsShown(eWindow::CustomItem));
    if (message != 0) {
      EXPECT_EQ(answer(), text(message));
    }
    EXPECT_FALSE(dialog());
  }
}

// The first round sets the measure instead of being checked itself, as a first opening may load
// things that stay. Two more rounds must then end at the same number of components.
TEST_F(LooksTest, OpenedAgainAndAgainTheyLeaveNothingBehind) {
  const auto count = [this] {
    play("window wardrobe\nrun 0.4");
    wardrobe().OnButtonClose();
    play("run 0.4\nwindow customitem 140004\nrun 0.4");
    windows().CloseCustomItem(false);
    play("run 0.2");
    // Inactive ones count too, or a window that was hidden but kept would go unnoticed.
    return application.world().findAll<engine::Component>(engine::Include::Inactive).size();
  };
  const std::size_t first = count();
  count();
  EXPECT_EQ(count(), first);
}

}  // namespace
}  // namespace client
