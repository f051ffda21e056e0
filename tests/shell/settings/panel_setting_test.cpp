#include "shell/settings/panel_setting.h"

#include <gtest/gtest.h>

#include <cstdlib>
#include <memory>

#include "engine/device/stand_ins.h"
#include "engine/files/files.h"
#include "engine/files/preferences.h"
#include "engine/scene/world.h"
#include "shell/settings/classes.h"
#include "shell/tables/folder_table_source.h"
#include "shell/tables/string_manager.h"
#include "tests/robot/robot.h"
#include "ui/classes.h"
#include "ui/panel_changer.h"
#include "ui/web_front_end.h"
#include "ui/window_manager.h"
#include "ui/windows/window_hooks.h"

namespace client {
namespace {

// The settings, opened from the lobby's top bar.
class PanelSettingTest : public testing::Test {
 protected:
  PanelSettingTest() {
    engine::removeFolder(files);
    start();
    WindowHooks::Instance().GotoFirstScene = [this] { ++restarts; };
  }
  ~PanelSettingTest() override { WindowHooks::Instance().GotoFirstScene = nullptr; }

  void start() {
    application.reset();
    registerInterfaceClasses();
    registerSettingClasses();
    application = std::make_unique<Application>(Application::Setup{.options = {.offscreen = true, .scene = "Lobby"},
                                                                   .content = CLIENT_CONTENT,
                                                                   .files = files,
                                                                   .sound = false,
                                                                   .clock = engine::Clock::Source::Manual});
    StringManager::InitManager();
    StoredOptions::LoadSetting();
    openInterface(application->world());
    play("wait Buttons/Setting\nrun 0.5\ntap Buttons/Setting\nwait \"Game pad\"\nrun 0.3");
  }
  void play(const std::string& script) {
    const char* pictures = std::getenv("PICTURES");
    EXPECT_EQ(robot::Robot(*application, pictures ? pictures : "").play(script), "");
  }
  static engine::Preferences& stored() { return engine::Preferences::current(); }

  std::string files = testing::TempDir() + "settings";
  FolderTableSource tables{CLIENT_CONTENT};
  std::unique_ptr<Application> application;
  WindowWebFrontEnd frontEnd;
  int restarts = 0;
};

TEST_F(PanelSettingTest, Look) {
  play("shot settings");
  play("tap Group_Color/Button_Color\nrun 0.3\nshot color\ntap Button_Cancel\ntap Group_Language/Select\nrun 0.2\nshot language");
  play("tap Buttons/Setting\nrun 1");
  WindowManager::Instance()->OpenMMOOption();
  play("run 1\nshot village");
}

}  // namespace
}  // namespace client
