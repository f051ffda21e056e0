#include <gtest/gtest.h>

#include <cstdlib>

#include "net/web/recv_global_data.h"
#include "tests/robot/robot.h"
#include "ui/classes.h"
#include "ui/data_loading_popup.h"
#include "ui/window_manager.h"
#include "ui/windows/count_popup.h"
#include "ui/windows/input_popup.h"
#include "ui/windows/popup_custom_button.h"

namespace client {
namespace {

// Every popup as a player sees it. Set CLIENT_PICTURES to a folder to look at them, too.
class WindowsPlayTest : public testing::Test {
 protected:
  WindowsPlayTest() {
    registerInterfaceClasses();
    openInterface(application.world());
    play("wait scene Gallery\nrun 0.2");
  }
  void play(const std::string& script) { EXPECT_EQ(robot.play(script), "") << script; }
  void open(const std::string& picture, const std::string& script) {
    play("run 0.6\nshot " + picture + "\n" + script);
    play("run 0.4");
  }
  static std::string pictures() {
    const char* folder = std::getenv("CLIENT_PICTURES");
    return folder ? folder : "";
  }
  WindowManager& windows() { return *WindowManager::Instance(); }

  Application application{{.options = {.offscreen = true, .scene = "Gallery"},
                           .content = CLIENT_CONTENT,
                           .files = testing::TempDir() + "windows",
                           .clock = engine::Clock::Source::Manual}};
  robot::Robot robot{application, pictures()};
};

TEST_F(WindowsPlayTest, EveryPopupOpensReadsWellAndCloses) {
  int answers = 0;
  const auto count = [&answers] { ++answers; };

  windows().OpenNeedBagExtend();
  open("ok", "wait \"Your bag is full.\"\ntap OK\ngone \"Your bag is full.\"");
  windows().OpenDialogPopup(ePopupType::Popup_OK_2, "You got 350 coins!", "They are in your purse.", count);
  open("ok2", "tap OK\ngone \"You got\"");
  windows().NotEnoughJewel();
  open("yesno", "tap No\ngone jewels");
  windows().OpenCustomPopup("Your friend Mina would like to visit you in your tent. Shall she come in, or would you "
                            "rather go on decorating it for a while?",
                            "She waits outside.",
                            {{.m_funcOnButton = count, .m_strButtonName = "Come in!"},
                             {.m_funcOnButton = count, .m_strButtonName = "Later", .m_fAutoActionTime = 9.5f},
                             {.m_funcOnButton = count, .m_strButtonName = "No", .m_bOnBackAction = true}});
  open("custom", "key Escape\ngone \"Come in!\"");
  windows().OpenCustomPopup("Ready?", {}, {{.m_funcOnButton = count}});
  open("custom_small", "tap OK\ngone \"Ready?\"");
  EXPECT_EQ(answers, 3);

  RecvGlobalData::Instance().m_iCoin = 100;
  CountPopup* number = windows().OpenCountPopup({.iMaxCount = 20, .iDefaultCount = 3, .ePriceType = eCountPrice::Coin,
                                                 .iPrice = 25, .bComparePrice = true});
  ASSERT_TRUE(number);
  open("count", "tap +\nwait 100\ntap +");
  open("count_dear", "wait 125\ntap Cancel\ngone 125");
  windows().OpenCountPopup({.iMaxCount = 20, .strMessage = "How many apples do you want to put into the bag?"});
  open("count_free", "key Escape\ngone apples");

  windows().OpenInputPopup()->OpenPopup(20200147, 20100249, 20100001, {});
  open("input", "type Anna\nwait Anna");
  open("input_typed", "key Escape\ngone Anna");

  windows().OpenNotificationPopup(count);
  open("notification", "tap Yes\ngone notices");
  WindowHooks::Instance().strPolicyURL = "http://127.0.0.1:1/policy";
  windows().OpenPolicyPopup(count);
  open("policy", "tap Agree\nrun 0.3\nshot policy_agreed\ngone \"privacy policy\"");
  windows().OpenEventPopup("http://127.0.0.1:1/event", count);
  open("event", "tap \"Don't show this again today\"\ntap Close\ngone today");
  windows().OpenVideoPopup(nullptr, {}, count);
  open("video", "tap Close");
  windows().OpenWaitingPopup();
  open("waiting", "wait \"Waiting...\"");
  windows().CloseWaitingPopup();
  DataLoadingPopup::ShowLoadingIcon(true);
  open("loading", "wait \"Loading...\"");
  DataLoadingPopup::ShowLoadingIcon(false);
  windows().OpenInventory();
  open("later", "wait \"This will open soon.\"\nkey Escape\ngone soon");
  EXPECT_EQ(answers, 7);

  play("key Escape\nwait \"Do you want to quit?\"\nrun 0.4\nshot quit\ntap Yes");
  EXPECT_FALSE(application.running());
}

}  // namespace
}  // namespace client
