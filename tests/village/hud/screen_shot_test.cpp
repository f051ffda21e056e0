#include <algorithm>

#include "engine/core/tasks.h"
#include "engine/device/stand_ins.h"
#include "engine/files/files.h"
#include "engine/files/folders.h"
#include "engine/graphics/image.h"
#include "engine/ui/sprite_widget.h"
#include "foundation/kept.h"
#include "shell/service_manager.h"
#include "tests/village/hud/hud_scene.h"

namespace client {
namespace {

class ScreenShotTest : public HudScene {
 protected:
  ScreenShotTest() {
    // The media path and the first permission outlast a scene. Without clearing them a test would
    // start with the answer given in the one before.
    ServiceManager::g_strMediaPath.clear();
    kept::FirstPermission.Remove();
    engine::removeFolder(folder());
    open();
  }
  static std::string folder() { return engine::Folders::current().data() + "/Pictures"; }
  std::vector<std::string> pictureFiles() {
    robot.waitFor([] { return engine::Tasks::current().idle(); });
    return engine::listFiles(folder());
  }
};

TEST_F(ScreenShotTest, APictureIsShownAndStored) {
  // The picture has 95 percent of 1280 by 720, and the frame adds 10 units on each side: 1216 + 20
  // and 684 + 20.
  EXPECT_EQ(hud->find<engine::TextureWidget>("ScreenShot/Preview/Picture")->size(), engine::Vec2(1216, 684));
  EXPECT_EQ(hud->find<engine::Widget>("ScreenShot/Preview/Frame")->size(), engine::Vec2(1236, 704));
  play("tap Actions/Button_Snapshot\nrun 0.5\nshot preview");
  EXPECT_TRUE(hud->find("ScreenShot/Preview")->active());
  // Who taps it away has the picture all the same.
  play("tap ScreenShot/Preview/Frame\nrun 0.1");
  EXPECT_FALSE(hud->find("ScreenShot/Preview")->active());
  play("run 1.5");
  const std::vector<std::string> files = pictureFiles();
  ASSERT_EQ(files.size(), 1u);
  EXPECT_TRUE(files[0].starts_with("vexo_") && files[0].ends_with(".jpg")) << files[0];
  EXPECT_EQ(kept::FirstPermission.Get(), 1);
}

// Asked three times, then once more after the settings. Who refuses keeps the picture in the client's own folder.
TEST_F(ScreenShotTest, WithoutPermissionTheAttemptEnds) {
  // Counts the pictures in the data folder itself, not those in Pictures.
  const auto kept = [] { return engine::listFiles(engine::Folders::current().data(), "vexo_*").size(); };
  const auto asked = [this](const std::string& action) {
    return std::ranges::count_if(application.device().calls,
                                 [&](const std::string& call) { return call.find(action + '"') != std::string::npos; });
  };
  // The fixture clears only Pictures. Files from earlier runs may lie here, so the difference is
  // what counts.
  const std::size_t before = kept();
  play("device {\"connector\":{\"grantsPermissions\":false}}\ntap Actions/Button_Snapshot\nrun 4");
  EXPECT_FALSE(hud->find("ScreenShot/Preview")->active());
  EXPECT_TRUE(pictureFiles().empty());
  EXPECT_EQ(kept(), before + 1);
  EXPECT_EQ(asked("PermissionRequestAR"), 4);
  EXPECT_EQ(asked("PermissionSettingOpen"), 1);

  // Whoever allows it later has the next one among the device's pictures.
  play("device {\"connector\":{\"grantsPermissions\":true}}\ntap Actions/Button_Snapshot\nrun 4");
  EXPECT_EQ(pictureFiles().size(), 1u);
  // The second picture goes to Pictures alone, and the refused one isn't moved there afterwards.
  EXPECT_EQ(kept(), before + 1);
}

}  // namespace
}  // namespace client
