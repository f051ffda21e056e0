/*
 * Plays popups in a running application through a robot that follows short scripts of taps, keys
 * and waits. A test opens a popup with the window manager, and leave() takes its picture and plays
 * the way out of it. The callbacks append their words to one string, which is compared at the end
 * of a test, so a missing, doubled or misplaced answer shows up there. Time passes as the scripts
 * run their frames, so pauses are written into them.
 */
#include <gtest/gtest.h>

#include <cstdlib>

#include "engine/files/files.h"
#include "engine/net/http_server.h"
#include "engine/scene/world.h"
#include "engine/video/video_player.h"
#include "net/web/recv_global_data.h"
#include "shell/server_info/server_info.h"
#include "tests/robot/robot.h"
#include "ui/data_loading_popup.h"
#include "ui/window_manager.h"
#include "ui/windows/count_popup.h"
#include "ui/windows/input_popup.h"
#include "ui/windows/popup_custom_button.h"

namespace client {
namespace {

// Every popup as a player sees it. Set CLIENT_PICTURES to a folder to look at them, too, and CLIENT_SIZE to another
// screen's size, such as 960x720.
class WindowsPlayTest : public testing::Test {
 protected:
  WindowsPlayTest() { play("wait scene Lobby\nrun 0.2"); }

  // After a fault nothing else is played: every further step would only wait in vain.
  void play(const std::string& script) {
    // This skips scripts alone. The calls in a test between two scripts are still made after a
    // fault, so they must bear a popup that was never closed.
    if (HasFailure()) return;
    EXPECT_EQ(robot.play(script), "") << script;
  }
  // Looks at a popup that is open, then leaves it.
  void leave(const std::string& picture, const std::string& script) {
    // The first pause lets the popup finish opening before its picture is taken, the second lets
    // it go before the test opens the next one. An empty script merely adds a blank line.
    play("run 0.5\nshot " + picture + "\n" + script + "\nrun 0.4");
  }
  // The callback holds a pointer to the fixture and its own copy of the word, so it may be called
  // as long as the fixture lives.
  CommonCallBack answering(const std::string& word) {
    return [this, word] { answers += word + " "; };
  }
  std::string takeAnswers() { return std::exchange(answers, {}); }
  WindowManager& windows() { return *WindowManager::Instance(); }

  // Static, because it runs while the members are still being initialized. A size that can't be
  // parsed is recorded as a failure and the default options are used, so the construction goes on
  // and play() then skips the scripts.
  static LaunchOptions options() {
    const char* size = std::getenv("CLIENT_SIZE");
    const char* const words[] = {"--offscreen", "--scene", "Lobby", "--size", size ? size : "1280x720"};
    std::string fault;
    const auto options = parseLaunchOptions(words, fault);
    EXPECT_TRUE(options) << fault;
    return options.value_or(LaunchOptions{});
  }

  // Has to stay above the application and the robot, as the initializers of both read it. The
  // robot in turn comes after the application that it is given, and so is destroyed before it.
  const char* pictures = std::getenv("CLIENT_PICTURES");
  Application application{{.options = options(),
                           .content = CLIENT_CONTENT,
                           .files = testing::TempDir() + "windows",
                           .window = pictures != nullptr,
                           .clock = engine::Clock::Source::Manual}};
  robot::Robot robot{application, pictures ? pictures : ""};
  std::string answers;
};

TEST_F(WindowsPlayTest, MessagesAreReadAndAnswered) {
  windows().OpenNeedBagExtend();
  leave("ok", R"(tap "OK"
                 gone "Your bag is full.")");
  windows().OpenDialogPopup(ePopupType::Popup_OK_2, "You got 350 coins!", "They are in your purse.", answering("ok"));
  leave("ok2", R"(tap "OK"
                  gone "You got")");
  // "Yes" leads on to a message about the network, which has to be closed before Escape can leave
  // what is behind it. By the end both callbacks have been heard, "shop" before "left".
  windows().NotEnoughJewel(answering("shop"), answering("left"));
  leave("yesno", R"(tap "Yes"
                    gone "jewels"
                    run 0.5
                    shot yesno_shop
                    tap "OK"
                    gone "network"
                    key Escape)");
  // Escape must choose the button with m_bOnBackAction, so "back" is heard. The automatic action
  // of "Later" is due after 9.5 seconds, long after this script has ended.
  windows().OpenCustomPopup(
      "Your friend Mina would like to visit you in your tent. Shall she come in, or would you "
      "rather go on decorating it for a while?",
      "She waits outside.",
      {{.m_funcOnButton = answering("in"), .m_strButtonName = "Come in!"},
       {.m_funcOnButton = answering("later"), .m_strButtonName = "Later", .m_fAutoActionTime = 9.5f},
       {.m_funcOnButton = answering("back"), .m_strButtonName = "No", .m_bOnBackAction = true}});
  leave("custom", R"(key Escape
                     gone "Come in!")");
  // The button has no name of its own, and the script finds it as "OK".
  windows().OpenCustomPopup("Ready?", {}, {{.m_funcOnButton = answering("ready")}});
  leave("custom_small", R"(tap "OK"
                           gone "Ready?")");
  EXPECT_EQ(takeAnswers(), "ok shop left back ready ");
}

TEST_F(WindowsPlayTest, NumbersAndLinesAreEntered) {
  // Three at 25 cost 75. The first plus makes it 100, just what the purse holds, and the second
  // 125, which is too much: the picture count_dear shows that state.
  RecvGlobalData::Instance().m_iCoin = 100;
  windows().OpenCountPopup(
      {.iMaxCount = 20, .iDefaultCount = 3, .ePriceType = eCountPrice::Coin, .iPrice = 25, .bComparePrice = true});
  leave("count", R"(tap Button_Plus
                    wait "100"
                    tap Button_Plus
                    wait "125")");
  leave("count_dear", R"(tap "Cancel"
                         gone "125")");
  windows().OpenCountPopup({.iMaxCount = 20, .strMessage = "How many apples do you want to put into the bag?"});
  leave("count_free", R"(key Escape
                         gone "apples")");

  constexpr std::int64_t kMessage = 20200072, kHint = 20100062, kButton = 20100001;
  // If no popup came, the script below reports it when it finds no place for "Anna", instead of
  // the test crashing here.
  if (InputPopup* popup = windows().OpenInputPopup()) popup->OpenPopup(kMessage, kHint, kButton, {});
  leave("input", R"(type "Anna"
                    wait "Anna")");
  leave("input_typed", R"(key Escape
                          gone "Anna")");
}

TEST_F(WindowsPlayTest, PagesAndFilmsAreSeenBeforeTheGame) {
  // Any path but /film is answered with a page that names the path, so a wait for that text proves
  // that the popup asked for the right address. This holds for /no_film, too: the player gets a
  // page instead of a film, and the message about the network must follow.
  engine::HttpServer server(0, [](const engine::HttpServer::Request& request, engine::HttpServer::Respond respond) {
    engine::HttpServer::Reply reply;
    reply.body = request.path == "/film" ? engine::readFile(CLIENT_CONTENT "/builtin/films/transform.ogv").value_or("")
                                         : "<h1>Hello!</h1><p>This is the page " + request.path + ".</p>";
    respond(std::move(reply));
  });
  windows().OpenNotificationPopup(answering("notices"));
  leave("notification", R"(tap "Yes"
                           gone "notices")");
  // OpenPolicyPopup() is given no address, so this one has to be set before the call.
  ServerInfo::ms_strPolicyURL2 = server.address() + "/policy";
  windows().OpenPolicyPopup(answering("policy"));
  leave("policy", R"(wait "This is the page /policy"
                     tap Toggle_Check
                     run 0.3
                     shot policy_agreed
                     gone Toggle_Check)");
  windows().OpenEventPopup(server.address() + "/event", answering("event"));
  leave("event", R"(wait "This is the page /event"
                    tap Toggle_Check
                    tap "Close"
                    gone Toggle_Check)");
  windows().OpenVideoPopup(nullptr, server.address() + "/film", answering("video"));
  const engine::SceneObject* window = windows().GetWindow(eWindow::Video);
  const auto* player = window ? window->getBelow<engine::VideoPlayer>() : nullptr;
  // Waits until the film really plays, so that the picture isn't taken too early. If the window or
  // its player is missing, this fails and the later scripts are skipped.
  EXPECT_TRUE(player && robot.waitFor([player] { return player->playing(); }));
  leave("video", R"(tap "Close"
                    gone "Close")");
  windows().OpenVideoPopup(nullptr, server.address() + "/no_film", answering("none"));
  leave("no_film", R"(wait "Please check your network."
                      gone "Close"
                      tap "OK"
                      gone "network")");
  EXPECT_EQ(takeAnswers(), "notices policy event video none ");
}

TEST_F(WindowsPlayTest, BusySignsGoAndTheBackKeyLeadsOut) {
  // Neither of the two signs has a button to leave it, so the test takes them away itself. They
  // have to be gone before Escape can bring up the question about quitting.
  windows().OpenWaitingPopup();
  leave("waiting", "");
  windows().CloseWaitingPopup();
  DataLoadingPopup::ShowLoadingIcon(true);
  leave("loading", R"(wait "Loading")");
  DataLoadingPopup::ShowLoadingIcon(false);
  // Uses play() instead of leave(), which would go on running frames after "Yes" has ended the
  // application. For the same reason nothing can be played after this.
  play(R"(key Escape
          wait "Do you want to quit?"
          run 0.4
          shot quit
          tap "Yes")");
  EXPECT_FALSE(application.running());
}

}  // namespace
}  // namespace client
