#include "screens/common/avatar_preview.h"

#include <gtest/gtest.h>

#include <cstdlib>

#include "avatar/mmo_custom_actor.h"
#include "engine/scene/tree_reader.h"
#include "engine/ui/ui_camera.h"
#include "net/web/recv_global_data.h"
#include "tests/robot/robot.h"
#include "ui/window_manager.h"

namespace client {
namespace {

// Set CLIENT_PICTURES to a folder to look at it, too.
class AvatarPreviewTest : public testing::Test {
 protected:
  AvatarPreviewTest() { play("run 2"); }
  void play(const std::string& script) { EXPECT_EQ(robot.play(script), ""); }

  engine::SceneObject* open(const char* text) {
    engine::SceneObject* stored = engine::readTemplate(world, text, "test");
    engine::SceneObject* window = world.clone(*stored, WindowManager::Instance()->GetContentsRoot());
    window->setLayerBelow(engine::UiCamera::kLayer);
    stored->destroyNow();
    return window;
  }

  const char* pictures = std::getenv("CLIENT_PICTURES");
  Application application{{.options = {.offscreen = true, .scene = "MyRoom"},
                           .content = CLIENT_CONTENT,
                           .files = testing::TempDir() + "avatar_preview",
                           .window = pictures != nullptr,
                           .clock = engine::Clock::Source::Manual}};
  engine::World& world = application.world();
  robot::Robot robot{application, pictures ? pictures : ""};
};

TEST_F(AvatarPreviewTest, ShowsAnAvatarWithItsPetAndLeavesNothingBehind) {
  const std::size_t roots = world.roots().size();
  engine::SceneObject* window = open(R"({"Panel": {"depth": 60}, "children": [
      {"include": "ui/window"}, {"name": "Preview", "include": "ui/avatar_preview"}]})");
  auto* preview = window->find<AvatarPreview>("Preview");
  const MMOUserCustomData look = RecvGlobalData::Instance().GetUserCustomData();
  engine::SceneObject* stage = preview->GetActor()->object().parent();
  preview->ShowPreview(look, 202);
  play("run 0.5\nshot preview_with_pet");
  EXPECT_EQ(stage->childCount(), 2);
  preview->ShowPreview(look);
  play("run 0.5\nshot preview\ndrag 600,360 700,360\nrun 0.3\nshot preview_turned");
  EXPECT_EQ(stage->childCount(), 1);
  EXPECT_EQ(preview->GetActor()->object().localPosition(), engine::Vec3(0));

  const engine::Ref<engine::SceneObject> watched = &stage->root();
  window->setActive(false);
  EXPECT_FALSE(watched->active()) << "unseen, it costs nothing";
  window->destroy();
  play("run 0.1");
  EXPECT_FALSE(watched);
  EXPECT_EQ(world.roots().size(), roots);
}

}  // namespace
}  // namespace client
