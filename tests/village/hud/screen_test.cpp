/*
 * Checks the village screen as a whole: its layout at several sizes, the top bar, the effect icons
 * and the lower buttons. The layout test runs once for each ScreenCase, while the others use the
 * default size. Most tests call the screen's singletons directly and then read labels, icons or
 * windows, so open() in the fixtures has to come first.
 */
#include "engine/ui/button.h"
#include "engine/ui/input_field.h"
#include "engine/ui/label.h"
#include "engine/ui/sprite_widget.h"
#include "engine/ui/ui_root.h"
#include "net/web/recv_global_data.h"
#include "tests/ui/own_places.h"
#include "tests/village/hud/hud_scene.h"
#include "ui/window_manager.h"
#include "village/hud/mmo_effect_icon.h"
#include "village/hud/mmo_top_menu.h"
#include "village/hud/mmo_ui_root.h"

namespace client {
namespace {

// Width and height of the screen, and the interface units that fill its height.
struct ScreenCase {
  int iWidth, iHeight, iUnits;
};

class ScreenSizeTest : public HudScene, public testing::WithParamInterface<ScreenCase> {
 protected:
  ScreenSizeTest() : HudScene(GetParam().iWidth, GetParam().iHeight) { open(); }
};

TEST_P(ScreenSizeTest, EveryButtonHasItsOwnPlace) {
  shot("screen_" + std::to_string(GetParam().iWidth));
  EXPECT_EQ(hud->get<engine::UiRoot>()->manualHeight, GetParam().iUnits);
  // The chat field and the stick aren't buttons but need room for a finger as well, so they join
  // the list.
  std::vector<engine::Component*> parts{hud->find<engine::InputField>("ChatBox/Input"),
                                        hud->find<engine::Widget>("Stick")};
  for (engine::Button* button : hud->allBelow<engine::Button>()) parts.push_back(button);
  // Guards the next check, which an almost empty list would pass.
  EXPECT_GE(parts.size(), 20u);
  EXPECT_EQ(WithoutOwnPlace(parts), "");
}

// Narrow screens get more units. 16:9 and wider have 720 and 4:3 has 850. 1280 by 800 lies between
// them: its ratio of 1.6 is three fifths of the way from 4:3 to 16:9, and 850 - 0.6 * 130 = 772.
INSTANTIATE_TEST_SUITE_P(Screens, ScreenSizeTest,
                         testing::Values(ScreenCase{1280, 720, 720}, ScreenCase{2400, 1000, 720},
                                         ScreenCase{960, 720, 850}, ScreenCase{1280, 800, 772}));

class ScreenTest : public HudScene {
 protected:
  ScreenTest() { open(); }
  std::string textAt(std::string_view path) const { return hud->find<engine::Label>(path)->text(); }
};

TEST_F(ScreenTest, AResizedWindowLooksLikeOneOpenedSo) {
  // The screen isn't opened again, so the units must follow the window both ways.
  play("screen 960 720");
  EXPECT_EQ(hud->get<engine::UiRoot>()->manualHeight, 850);
  play("screen 1280 720");
  EXPECT_EQ(hud->get<engine::UiRoot>()->manualHeight, 720);
}

TEST_F(ScreenTest, TheBarShowsWhatThePlayerHas) {
  MMOTopMenu& menu = *MMOTopMenu::Instance();
  RecvGlobalData& data = RecvGlobalData::Instance();
  EXPECT_EQ(textAt("TopMenu/Anchor_TopLeft/Coin/Label"), "12,500");
  EXPECT_EQ(textAt("TopMenu/Buttons/Channel/Label"), "Channel 1");
  EXPECT_TRUE(hud->find("TopMenu/Buttons/Post/Alert")->active());
  // The mail count is plain data. The alert follows it with the refresh.
  data.m_iMailCount = 0;
  menu.RefreshAll();
  EXPECT_FALSE(hud->find("TopMenu/Buttons/Post/Alert")->active());

  const auto& setting = *hud->find<engine::Button>("TopMenu/Buttons/Setting");
  // Calls to disable add up. After two of them one enable isn't enough, and the shop refuses to
  // open until the second.
  menu.SetDisableButton();
  menu.SetDisableButton();
  menu.SetEnableButton();
  EXPECT_FALSE(setting.enabled());
  EXPECT_FALSE(menu.OpenShop(eShopCategory::Coin, {}));
  menu.SetEnableButton();
  menu.SetEnableButton();
  EXPECT_TRUE(setting.enabled());
  EXPECT_TRUE(menu.OpenShop(eShopCategory::Coin, {}));
}

TEST_F(ScreenTest, EffectsHaveAnIconEachThatTellsAboutThem) {
  auto& effects = *hud->getBelow<MMOEffectIcon>();
  const auto icons = [this] {
    std::string names;
    for (const auto* icon : hud->find("Effects/Grid_Icon")->allBelow<engine::SpriteWidget>()) {
      names += icon->sprite() + " ";
    }
    return names;
  };
  EXPECT_EQ(icons(), "");
  // 999 has no icon and is passed over. 301 comes twice and gets two icons, so two sources of one
  // effect can end separately.
  for (const int id : {301, 999, 302, 301}) effects.OnLocalPlayerEffectChanged(id, true);
  EXPECT_EQ(icons(), "effect_speed effect_jump effect_speed ");
  // One end takes away one icon, here the first of the two for 301.
  effects.OnLocalPlayerEffectChanged(301, false);
  EXPECT_EQ(icons(), "effect_jump effect_speed ");
  // The icon named 1 is the jump effect's, although it now stands first in the row. The text shows
  // only while it is held.
  play("run 0.1\nhold Grid_Icon/1\nrun 0.1\nshot effect");
  EXPECT_TRUE(hud->find("Effects/Label")->active());
  EXPECT_EQ(textAt("Effects/Label"), "You jump higher.");
  play("release Grid_Icon/1");
  EXPECT_FALSE(hud->find("Effects/Label")->active());
}

TEST_F(ScreenTest, TheLowerButtonsOpenAndCloseTheirWindows) {
  WindowManager& windows = *WindowManager::Instance();
  play("tap Group_Buttons/Bag\nrun 0.1");
  EXPECT_TRUE(windows.IsShown(eWindow::Inventory));
  // A second window is opened over the bag. The bag's button must then close both, not open the
  // bag again.
  windows.OpenPetAction(nullptr);
  MMOUIRoot::Instance()->OnButtonInventory();
  play("run 0.5");
  EXPECT_FALSE(windows.IsShown(eWindow::Inventory));
  EXPECT_FALSE(windows.IsShown(eWindow::PetAction));
  play("tap \"OK\"\nrun 0.3");  // without a server the bag has nothing to show
  play("tap Group_Buttons/Home\nwait \"Go home?\"\nrun 0.3\ntap \"No\"\ngone \"Go home?\"");
}

}  // namespace
}  // namespace client
