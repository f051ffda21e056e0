/*
 * Covers the way from scene to scene and the curtain drawn across it. The first test keeps a start
 * scene for each account in the preferences. The second holds scenes back with a gate, so that
 * several changes are requested while one is still waiting. The last steps a fade by hand and
 * checks when the callbacks come and what state the curtain is left in.
 */
#include "shell/scene_changer.h"

#include <gtest/gtest.h>

#include "engine/device/stand_ins.h"
#include "engine/files/preferences.h"
#include "engine/scene/description.h"
#include "engine/scene/world.h"
#include "engine/ui/touch_area.h"
#include "engine/ui/tween_player.h"
#include "engine/ui/tweens.h"
#include "net/web/recv_global_data.h"
#include "shell/fade_scene.h"

namespace client {
namespace {

TEST(SceneChangerTest, StartScenesBelongToAccounts) {
  engine::Preferences preferences;
  // A reference to the shared data, so each assignment below changes the account that SceneChanger
  // sees.
  std::string& id = RecvGlobalData::Instance().m_strID;
  id = "anna";
  SceneChanger::SetStartScene("MyRoom");
  EXPECT_EQ(SceneChanger::GetStartScene(), "MyRoom");
  id = "ben";
  EXPECT_EQ(SceneChanger::GetStartScene(), "Lobby");
  id.clear();
  // Without an account there is nothing to keep this under, so the start scene remains the Lobby.
  SceneChanger::SetStartScene("Village");
  EXPECT_EQ(SceneChanger::GetStartScene(), "Lobby");
  EXPECT_EQ(preferences.getText("anna_Start_Scene"), "MyRoom");
}

// A scene takes a while to open, and the old one goes on meanwhile.
TEST(SceneChangerTest, NothingOvertakesTheWayBackToTheStart) {
  engine::Preferences preferences;
  engine::DeviceStandIns phone;
  engine::World world{engine::Clock::Source::Manual};
  bool ready = true;
  // While this answers false, a requested scene waits and the old one stays active.
  world.setSceneGate([&ready](const std::string&) { return ready; });
  world.setSceneBuilder([](engine::World&, const std::string&) { return true; });
  const auto opened = [&] {
    ready = true;
    world.step(0.1f, 0);
    return world.activeScene();
  };
  SceneChanger::ChangeScene("Lobby");
  ASSERT_EQ(opened(), "Lobby");
  // The second visit shows that a finished way back doesn't block the next one.
  for (int visit = 0; visit < 2; ++visit) {
    ready = false;
    SceneChanger::ChangeScene("Village");
    world.step(0.1f, 0);
    // Replaces the Village that is still waiting, and the two requests after it are ignored.
    SceneChanger::GotoFirstScene();
    SceneChanger::GotoLobbyScene();
    SceneChanger::ChangeScene("MyRoom");
    // The lobby is requested again at the moment the old scene closes, and even then Logo must
    // win.
    const auto closing = world.sceneClosing.add(SceneChanger::GotoLobbyScene);
    EXPECT_EQ(opened(), "Logo");
    // Taken off before the change to Title, which it would otherwise disturb.
    world.sceneClosing.remove(closing);

    SceneChanger::GotoFirstScene();  // is there already, and nothing more opens
    SceneChanger::ChangeScene("Title");
    EXPECT_EQ(opened(), "Title");
  }
}

TEST(FadeSceneTest, TheCurtainGoesAfterOpeningAndStaysAfterClosing) {
  engine::World world{engine::Clock::Source::Manual};
  engine::SceneObject& curtain = *world.create("Curtain");
  // Half a second, while pass() covers ten steps of 0.1, a full second, so a fade has surely ended
  // by then.
  curtain.add<engine::TweenScale>()->setDuration(0.5f);
  curtain.add<engine::TweenPlayer>();
  const auto& cloth = *curtain.add<engine::TouchArea>();
  FadeScene& fade = *curtain.add<FadeScene>();
  const auto pass = [&world] {
    for (int i = 0; i < 10; ++i) world.step(0.1f, 0);
  };
  std::string heard;
  fade.SetFade(false, [&] { heard += "closed "; });
  // With a tween to play, the callback waits for its end and doesn't come from within SetFade.
  EXPECT_EQ(heard, "");
  pass();
  EXPECT_TRUE(curtain.active());
  // Whoever waits for a fade hears of it, though another has taken its place.
  fade.SetFade(true, [&] { heard += "first "; });
  fade.SetFade(true, [&] { heard += "second "; });
  EXPECT_FALSE(cloth.enabled()) << "a finger may already use what comes into view";
  pass();
  EXPECT_EQ(heard, "closed first second ");
  EXPECT_FALSE(curtain.active());
  // Closing shows the curtain and catches touches at once, without a step of the world.
  fade.SetFade(false);
  EXPECT_TRUE(curtain.active() && cloth.enabled());

  bool done = false;
  // With no tween to play the fade is over immediately, and the callback comes before SetFade
  // returns.
  world.create("Plain")->add<FadeScene>()->SetFade(true, [&] { done = true; });
  EXPECT_TRUE(done);
}

}  // namespace
}  // namespace client
