/*
 * Tests the bars at the top of the screen, TopMenu and TopTitle, with their real layouts from the
 * content folder. The fixture fills the player's store, answers for the client front and inherits
 * a web server whose replies a test can set. open() puts a bar into the world, and the tests
 * compare its labels and icons with the store. Time passes only in steps, so countdowns can be
 * followed to the fraction of a second.
 */
#include "engine/files/files.h"
#include "engine/graphics/fonts.h"
#include "engine/graphics/texture.h"
#include "engine/graphics/window.h"
#include "engine/scene/templates.h"
#include "engine/ui/button.h"
#include "engine/ui/classes.h"
#include "engine/ui/label.h"
#include "engine/ui/sprite_widget.h"
#include "engine/ui/style.h"
#include "engine/ui/ui_camera.h"
#include "engine/ui/ui_root.h"
#include "fixed/frame_timer.h"
#include "net/web/chosen_play.h"
#include "net/web/portrait_data.h"
#include "tests/net/web/web_api_fixture.h"
#include "tests/until.h"
#include "ui/classes.h"
#include "ui/panel_changer.h"
#include "ui/top_menu.h"
#include "ui/top_title.h"
#include "ui/ui_root_setter.h"
#include "ui/window_manager.h"
#include "ui/windows/dialogue_popup.h"

namespace client {
namespace {

// The lobby's bars as they are in content, and a server that answers them.
class TopBarsTest : public WebApiTest {
 protected:
  TopBarsTest() {
    // The classes have to be registered before a layout is built that names them.
    RegisterInterfaceClasses();
    engine::registerUiClasses();
    engine::useFixedLetterWidths(true);
    engine::setScreenSizeWithoutWindow(1280, 720);
    world.templates().setSource([](const std::string& name) {
      // The settings panel is replaced by an empty object, as no test here looks into it.
      return name == "windows/Panel_Setting" ? std::optional<std::string>("{}")
                                             : engine::readFile(CLIENT_ROOT "/content/" + name + ".json");
    });
    root = world.create("UI");
    root->add<engine::UiRoot>();
    root->add<engine::UiCamera>();
    root->add<UIRootSetter>();
    store().m_iMaxHeart = 5;
    store().m_iHeartChargeSeconds = 300;
    setHearts(3, 0.6);
  }

  // With captureWanted the callback is kept, so a test decides when the portrait is ready. Without
  // it false says that no picture will be made.
  bool CapturePortrait(bool, const CommonCallBack& funcFinish) override {
    if (captureWanted) captured = funcFinish;
    return captureWanted;
  }
  // The comma operator notes the tab even when no shop is open.
  bool SwitchShop(eShopCategory eTab) override { return switched = eTab, shopOpen; }
  void EndGame() override { note("end"); }
  bool IsSingleGame() override { return true; }

  // Knows just the texts that the tests can meet, under the one path asked for here. The attribute
  // s20100023 is the text with the number 20100023.
  std::optional<std::string> LoadBuiltInText(const std::string& path) override {
    if (path != "Strings/english/UI_english") return std::nullopt;
    return R"(<?xml version="1.0"?><texts s20100022="Full" s20100023="Shop" s20100085="News" s20100121="Season"
        s20200059="End?" s20200015="Offline"/>)";
  }

  void setHearts(int count, double secondsAgo) {
    store().m_iHeart = count;
    // The next heart is due m_iHeartChargeSeconds after this date: 0.6 seconds ago leaves 299.4 of
    // the 300.
    store().m_dateLastHeart = store().GetNowTime().addSeconds(-secondsAgo);
  }
  engine::SceneObject& open(const std::string& name) {
    engine::SceneObject* bar = world.clone(*world.templates().find("windows/" + name), root);
    // A step without time lets the new bar start and fill its labels.
    world.step(0, 0);
    return *bar;
  }
  template <class Condition>
  bool becomes(const Condition& condition) {
    // Frames must run between the checks, because an answer from the server takes an unknown
    // number of them.
    return happens(condition, [this] { frames(1); });
  }
  static std::string textAt(const engine::SceneObject& bar, const char* path) {
    return bar.find<engine::Label>(path)->text();
  }
  // How many hearts show, their label and their countdown.
  static std::string hearts(const engine::SceneObject& bar) {
    int shown = 0;
    // Counts the icons by their own switch, whether or not something above them is hidden.
    for (const auto& icon : bar.find("Heart/Grid_Heart")->children()) shown += icon->activeSelf();
    return std::to_string(shown) + " " + textAt(bar, "Heart/Label") + " " + textAt(bar, "Heart/Label_Timer");
  }

  engine::Style style{*engine::readFile(CLIENT_ROOT "/content/ui/style.json")};
  engine::SceneObject* root = nullptr;
  CommonCallBack captured;
  bool captureWanted = false;
  eShopCategory switched{};
  bool shopOpen = false;
};

TEST_F(TopBarsTest, ShowsWhatThePlayerHas) {
  store().m_iCoin = 1234567;
  store().m_iJewel = 48;
  const engine::SceneObject& bar = open("TopMenu");
  EXPECT_EQ(textAt(bar, "Name/Label") + " " + textAt(bar, "Coin/Label") + " " + textAt(bar, "Jewel/Label"),
            "Mina 1,234,567 48");
  EXPECT_FALSE(bar.find("Buttons/Post/Alert")->activeSelf());
  TopMenu& menu = *TopMenu::Instance();
  menu.SetName("");
  menu.SetCoin(5);
  EXPECT_FALSE(bar.find("Name")->activeSelf());  // coins don't bring an empty name back
  store().m_iMailCount = 1;
  menu.RefreshAll();
  EXPECT_TRUE(bar.find("Buttons/Post/Alert")->activeSelf());

  // Hearts beyond the maximum of 5 appear as a number, 7 as "+2", and a full row has no countdown.
  // Below the maximum the label is empty, hence the two spaces. The 299.4 seconds left are rounded
  // up to 05:00.
  const std::pair<int, const char*> kHearts[] = {{5, "5 Full "}, {7, "5 +2 "}, {0, "0  05:00"}, {3, "3  05:00"}};
  for (const auto& [count, shown] : kHearts) {
    setHearts(count, 0.6);
    menu.RefreshAll();
    EXPECT_EQ(hearts(bar), shown);
  }
}

TEST_F(TopBarsTest, ThePortraitIsTheStoredOneOrANewOne) {
  const auto stored = std::make_shared<engine::Texture>();
  const auto made = std::make_shared<engine::Texture>();
  URLDefine::g_strPortraitURL = server.address() + "/api/";  // which has none
  store().m_strID = "guest";
  store().GetPortraitData(7)->SetTexture(stored);
  engine::SceneObject* bar = &open("TopMenu");
  // bar is captured by reference, so the lambda follows it to the second bar.
  const auto shown = [&bar] { return bar->find<engine::TextureWidget>("Name/Portrait")->texture(); };
  EXPECT_TRUE(becomes([&] { return shown() == stored; }));
  bar->destroyNow();

  captureWanted = true;
  bar = &open("TopMenu");
  ASSERT_TRUE(becomes([&] { return captured != nullptr; }));
  EXPECT_EQ(shown(), nullptr);  // until it is made
  // The texture is stored before the callback runs, since the bar takes it from the store at that
  // moment.
  store().GetPortraitData(7)->SetTexture(made);
  captured();
  EXPECT_EQ(shown(), made);
  bar->destroyNow();
  // The callback may come after its bar is gone and must then do nothing.
  captured();
}

TEST_F(TopBarsTest, AnyMaximumOfHeartsHasItsPlace) {
  for (const int maximum : {0, 1, 10, 12}) {
    store().m_iMaxHeart = maximum;
    setHearts(1, 0);
    engine::SceneObject& bar = open("TopMenu");
    int places = 0;
    for (const auto& icon : bar.find("Heart/Grid_HeartBG")->children()) {
      places += icon->activeSelf();
      // Ten places are the limit, so 12 hearts get 10. Hidden icons are held to the same width.
      EXPECT_LT(std::abs(icon->localPosition().x), 150);
    }
    EXPECT_EQ(places, std::min(maximum, 10));
    bar.destroyNow();
  }
}

TEST_F(TopBarsTest, AsksForTheNextHeartWhenItIsDue) {
  const engine::SceneObject& bar = open("TopMenu");
  // 299.4 - 0.3 = 299.1 still rounds up to 300, which is 05:00. Another 0.2 gives 298.9 and so
  // 04:59.
  world.step(0.3f, 0);
  EXPECT_EQ(hearts(bar), "3  05:00");
  world.step(0.2f, 0);
  EXPECT_EQ(hearts(bar), "3  04:59");
  // 1199 * 0.25 = 299.75 seconds, more than the 298.9 left. The countdown stops at 00:00 instead
  // of going below.
  for (int i = 0; i < 1199; ++i) world.step(0.25f, 0);
  EXPECT_EQ(hearts(bar) + sent(), "3  00:00");
  reply("no JSON");  // then it asks again
  reply(R"({"result": 1, "heart": 4, "heart_max_count": 5, "heart_charge_time": 300,
            "last_heart_upd_date": "2021-06-01 12:05:00", "now": "2021-06-01 12:05:01"})");
  world.step(0.25f, 0);
  finish();
  press();
  finish();
  // The server's clock is one second past the last heart, so 299 of 300 seconds remain. The last
  // digit is left open, as the countdown may have gone on.
  EXPECT_EQ(hearts(bar).substr(0, 7), "4  04:5");
  EXPECT_EQ(sent(), R"(Packet_CheckHeart {"idx":7,"session":900}; Packet_CheckHeart {"idx":7,"session":900})");
  finish();
  EXPECT_EQ(sent(), "");
}

TEST_F(TopBarsTest, ButtonsAreOffAsLongAsAnybodyWantsThat) {
  const engine::SceneObject& bar = open("TopMenu");
  const auto* button = bar.find<engine::Button>("Buttons/Setting");
  TopMenu& menu = *TopMenu::Instance();
  // Switching on while already on isn't saved up. After that the two calls to switch off need two
  // to switch on.
  menu.SetEnableButton();
  menu.SetDisableButton();
  menu.SetDisableButton();
  menu.SetEnableButton();
  EXPECT_FALSE(button->enabled());
  EXPECT_FALSE(menu.OpenShop(eShopCategory::Coin, {}));
  menu.SetEnableButton();
  EXPECT_TRUE(button->enabled());

  // An open shop only changes its tab.
  EXPECT_FALSE(menu.OpenShop(eShopCategory::Coin, {}));  // there is no panel stack
  root->add<PanelChanger>();
  EXPECT_TRUE(menu.OpenShop(eShopCategory::Coin, {}));
  shopOpen = true;
  // False means that no shop was opened, although the open one has changed to the heart tab.
  EXPECT_FALSE(menu.OpenShop(eShopCategory::Heart, {}));
  EXPECT_EQ(switched, eShopCategory::Heart);
}

TEST_F(TopBarsTest, TitlesAreKeptAndBroughtBack) {
  const engine::SceneObject& bar = open("TopTitle");
  TopTitle& title = *TopTitle::Instance();
  // Nothing has been kept yet, and restoring must cope with that.
  title.RestoreTitleString();
  title.SetTitleText("Games");
  title.KeepTitleString();
  title.KeepShowGameName();
  title.SetTitleText(20100023);
  title.ShowGameName(true);
  EXPECT_EQ(textAt(bar, "Label_Title"), "Shop");
  title.RestoreTitleString();
  title.RestoreShowGameName();
  EXPECT_EQ(textAt(bar, "Label_Title"), "Games");
  EXPECT_FALSE(title.IsShowGameName());

  ChosenGame::ms_iGameIndex = 2;
  title.RefreshGameName();
  EXPECT_TRUE(bar.find("Names/GameName/Season")->activeSelf());
  ChosenGame::ms_iGameIndex = 0;
  title.RefreshGameName();
  EXPECT_FALSE(bar.find("Names/GameName/Season")->activeSelf());

  EXPECT_EQ(textAt(bar, "Menu/1/Label"), "News");
  title.MenuChoise(1, true);
  // Tabs are counted from 0 here but named from 1 in the layout, so choice 1 lights Menu/2. There
  // is no tab 9, and asking for it leaves the choice as it was.
  title.MenuChoise(9, true);
  EXPECT_FALSE(bar.find("Menu/1/On")->activeSelf());
  EXPECT_TRUE(bar.find("Menu/2/On")->activeSelf());
}

TEST_F(TopBarsTest, ARunningGameEndsOnce) {
  openInterface(world);
  open("TopTitle");
  TopTitle::Instance()->OnEndGame();
  WindowManager::GetWindow(eWindow::DialogueYesno)->get<DialoguePopup>()->OnButtonYes();
  EXPECT_TRUE(FrameTimer::ms_bPause);
  CommonWebPacketProcess::g_bSendScore = true;
  TopTitle::Instance()->SendEndGame();
  // The player's yes and the second request, made with the score marked as sent, end the game once
  // between them.
  EXPECT_EQ(seen(), "end");
  // The pause is static and would hold up the tests that follow.
  FrameTimer::ResumeFrame();
}

}  // namespace
}  // namespace client
