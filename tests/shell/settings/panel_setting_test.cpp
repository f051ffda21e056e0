/*
 * Plays the settings window with a scripted robot and then compares the static options and the
 * stored preferences. start() builds the application, the robot and Front in this order; kill()
 * followed by start() shows which settings survive. The scripts tap texts, object paths and screen
 * positions, so they depend on the layout and the wording of the window. The last test needs no
 * application: it lets a picture take over the frame colour in a world of its own.
 */
#include "shell/settings/panel_setting.h"

#include <gtest/gtest.h>

#include <cstdlib>
#include <memory>

#include "app/app_front.h"
#include "engine/files/files.h"
#include "engine/files/folders.h"
#include "engine/files/preferences.h"
#include "engine/graphics/material.h"
#include "engine/render/camera.h"
#include "engine/render/render_settings.h"
#include "engine/scene/world.h"
#include "engine/ui/sprite_widget.h"
#include "fixed/frame_timer.h"
#include "foundation/sound/sound_manager.h"
#include "shell/settings/set_from_back_buffer_color.h"
#include "tables/data_manager.h"
#include "tests/robot/robot.h"
#include "ui/window_manager.h"

namespace client {
namespace {

// The settings as a player opens them in the lobby. Set CLIENT_PICTURES to a folder to look at them, too.
class PanelSettingTest : public testing::Test {
 protected:
  PanelSettingTest() {
    // Settings kept by an earlier test would show up in this one. start() doesn't clear the
    // folder, so that a restart within a test finds its files.
    engine::removeFolder(files);
    start();
  }
  ~PanelSettingTest() override {
    front.reset();
    application.reset();
  }

  // The application's own, but the scene stays and a game can be said to run.
  struct Front : AppFront {
    // Counts the request instead of leaving the scene, so that a test can see whether and when a
    // restart was asked for.
    void GotoFirstScene() override { ++restarts; }
    bool IsLobby() override { return lobby; }
    bool IsSingleGame() override { return !lobby; }
    int restarts = 0;
    bool lobby = true;
  };

  void start() {
    const char* folder = std::getenv("CLIENT_PICTURES");
    // Both are reset first: assigning alone would build the new application while the old one
    // still exists.
    front.reset();
    application.reset();
    application = std::make_unique<Application>(Application::Setup{.options = {.offscreen = true, .scene = "Lobby"},
                                                                   .content = CLIENT_CONTENT,
                                                                   .files = files,
                                                                   .window = folder != nullptr,
                                                                   .sound = false,
                                                                   .clock = engine::Clock::Source::Manual});
    player = std::make_unique<robot::Robot>(*application, folder ? folder : "");
    front = std::make_unique<Front>();
    play("wait Buttons/Setting\nrun 0.3");
  }
  // Ends the client from outside: only what is on the disk is left.
  void kill() {
    const std::string preferences = engine::Folders::current().data() + "/preferences.json";
    // Read before the shutdown and written back after it, which undoes whatever the client saves
    // on its way out. A setting survives only if it was on the disk by now. If there was no file,
    // an empty object is written.
    const auto written = engine::readFile(preferences);
    front.reset();
    application.reset();
    engine::writeFile(preferences, written.value_or("{}"));
  }
  // An empty answer means that the script ran to its end; anything else is shown together with the
  // script.
  void play(const std::string& script) { EXPECT_EQ(player->play(script), "") << script; }
  void open() { play("tap Buttons/Setting\nwait \"Game pad\"\nrun 0.3"); }
  void close() { play("key Escape\ngone \"Game pad\""); }
  static float stored(const char* key) { return engine::Preferences::current().getFloat(key, -1); }

  std::string files = testing::TempDir() + "settings";
  std::unique_ptr<Application> application;
  std::unique_ptr<robot::Robot> player;
  std::unique_ptr<Front> front;
};

TEST_F(PanelSettingTest, ChangesCountAtOnceAndForTheNextStart) {
  open();
  play(
      "shot settings\n"
      "drag Group_Sound/Slider 400,490\ntap \"Faster\"\ntap \"Tap\"\ntap Group_Control/Grid_Buttons/Second\n"
      "tap Group_Color/Button_Color\nrun 0.2\nshot color\ntap 520,330\ntap \"OK\"\ngone \"OK\"\nshot settings_changed");
  // Checked right after the changes, after the restart, and once more after the window was opened
  // and closed again, because merely showing the options must not alter them.
  const auto expectChanged = [] {
    EXPECT_LT(SoundManager::m_fUISoundVolume, 0.4f);
    EXPECT_EQ(SoundManager::m_fBGMVolume, 1);
    EXPECT_EQ(engine::renderSettings().quality(), 1);
    EXPECT_TRUE(StoredOptions::ms_bTouchMoveMode);
    EXPECT_TRUE(StoredOptions::ms_bUseAnalogStick);
    EXPECT_GT(StoredOptions::g_colorFrameCurrent.g, StoredOptions::g_colorFrameCurrent.b);
  };
  expectChanged();
  // The settings window is still open here, so the options must have been stored as they were
  // changed and not when the window closes.
  kill();
  start();
  expectChanged();
  open();
  play("shot settings_restarted");
  close();
  expectChanged();
}

TEST_F(PanelSettingTest, BackLeavesThePickerFirstAndGivesBackTheColour) {
  open();
  play("tap Group_Color/Button_Color\nrun 0.2\ntap 520,330");
  // The picked colour already counts while the picker is open. Without this check the 0 below
  // would prove nothing, as red is 0 beforehand too.
  EXPECT_NE(StoredOptions::g_colorFrameCurrent.r, 0);
  play("key Escape\ngone Texture_Picker\nrun 0.5\nwait \"Game pad\"");
  EXPECT_EQ(StoredOptions::g_colorFrameCurrent.r, 0);
  close();

  // The village's window closes at once and keeps the options nevertheless.
  WindowManager::OpenMMOOption();
  play("run 0.3\nshot village\ntap \"Faster\"\ntap Group_Color/Button_Color\nrun 0.2\ntap 520,330");
  WindowManager::CloseMMOOption(false);
  // Faster was stored as quality 1, whereas the colour was never confirmed with OK and is dropped
  // along with the window.
  EXPECT_EQ(stored("Setting_Quality"), 1);
  EXPECT_EQ(StoredOptions::g_colorFrameCurrent.r, 0);
}

TEST_F(PanelSettingTest, AnotherLanguageNeedsANewStart) {
  open();
  play("tap Group_Language/Select\nrun 0.2\nshot language\ntap 991,221");  // English again
  close();
  // Choosing the language that is already in force must not ask for a restart.
  EXPECT_FALSE(player->sees("The language was changed"));
  open();
  play(
      "tap Group_Language/Select\nrun 0.2\ntap \"한국어\"\nkey Escape\nrun 0.5\nwait \"게임을 다시\"\nshot "
      "language_changed");
  EXPECT_EQ(engine::Preferences::current().getInt("Language"), 23);
  EXPECT_EQ(front->restarts, 0) << "before the player has read why";
  play("tap \"확인\"");
  EXPECT_EQ(front->restarts, 1);
}

TEST_F(PanelSettingTest, ARunningGameWaitsAndOffersOnlyWhatItUses) {
  // Front now reports a running single game. The window then has no Game pad entry, so open(),
  // which waits for one, can't be used here.
  front->lobby = false;
  ChosenGame::ms_iGameIndex = 1;  // runs by itself
  play(
      "tap Buttons/Setting\nwait \"Picture quality\"\nrun 0.3\nshot game\n"
      "gone \"Game pad\"\ngone \"Language\"\ngone \"Sign in\"");
  EXPECT_TRUE(FrameTimer::ms_bPause);
  play("key Escape\ngone \"Picture quality\"");
  EXPECT_FALSE(FrameTimer::ms_bPause);
}

TEST(SetFromBackBufferColorTest, APictureFollowsTheFrame) {
  engine::World world{engine::Clock::Source::Manual};
  auto* camera = world.create("Camera")->add<engine::Camera>();
  camera->clear = engine::ClearMode::Color;
  camera->cullingMask = 32;
  engine::SceneObject* object = world.create("Picture");
  auto* picture = object->add<engine::TextureWidget>();
  picture->setMaterial(std::make_shared<engine::Material>());
  object->add<SetFromBackBufferColor>();
  // Set after the component was added, so the picture has to take the colour over during the step.
  // The three channels differ, and a mix-up would show in green.
  StoredOptions::SetFrameColor({1, 0.5f, 0, 1});
  world.step(0.1f, 0);
  EXPECT_EQ(picture->material()->getColor("_MulColor").g, 0.5f);
}

}  // namespace
}  // namespace client
