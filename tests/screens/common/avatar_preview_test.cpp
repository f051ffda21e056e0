/*
 * Plays an offscreen application through a robot and checks how an avatar is framed, both in the
 * preview widget and in the portrait studio. Each test opens a window from inline JSON, shows a
 * look with ShowPreview and lets time pass with play() before it measures anything. Framing is
 * checked by projecting the boxes of hair, hat and head through the camera in question, so that 0
 * and 1 are the edges of the picture. The shots taken on the way are for people to look at; the
 * expectations don't read them.
 */
#include "screens/common/avatar_preview.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <cstdlib>

#include "avatar/mmo_custom_actor.h"
#include "avatar/portrait/mmo_portrait_capture.h"
#include "avatar/preview/character_viewer_camera_controller.h"
#include "engine/render/camera.h"
#include "engine/render/skinned_mesh_renderer.h"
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
  // The robot returns what went wrong as text, so an empty text means the script ran through. A
  // failed script is reported, but the test goes on.
  void play(const std::string& script) { EXPECT_EQ(robot.play(script), ""); }

  // The text is first read into a stored object, and the clone of it under the contents root is
  // what the test works with.
  engine::SceneObject* open(const char* text) {
    engine::SceneObject* stored = engine::readTemplate(world, text, "test");
    engine::SceneObject* window = world.clone(*stored, WindowManager::Instance()->GetContentsRoot());
    window->setLayerBelow(engine::UiCamera::kLayer);
    // Without this the stored object would live on beside its clone.
    stored->destroyNow();
    return window;
  }

  // Members are initialised in the order they stand here: application reads pictures, then world
  // and robot are taken from application. Keep that order.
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
  // Counted before the window opens, so that the comparison at the end covers all that the window
  // and its preview add to the world.
  const std::size_t roots = world.roots().size();
  engine::SceneObject* window = open(R"({"Panel": {"depth": 60}, "children": [
      {"include": "ui/window"}, {"name": "Preview", "include": "ui/avatar_preview"}]})");
  auto* preview = window->find<AvatarPreview>("Preview");
  const MMOUserCustomData look = RecvGlobalData::Instance().GetUserCustomData();
  // The actor's parent also carries the pet, so its child count tells who is on stage: 2 with a
  // pet, 1 without.
  engine::SceneObject* stage = preview->GetActor()->object().parent();
  preview->ShowPreview(look, 202);
  play("run 0.5\nshot preview_with_pet");
  EXPECT_EQ(stage->childCount(), 2);
  // The same preview is used again without a pet, so the earlier one has to go.
  preview->ShowPreview(look);
  play("run 0.5\nshot preview\ndrag 600,360 700,360\nrun 0.3\nshot preview_turned");
  EXPECT_EQ(stage->childCount(), 1);
  EXPECT_EQ(preview->GetActor()->object().localPosition(), engine::Vec3(0));

  // A Ref turns empty when its object is gone, so it can still be asked after the window was
  // destroyed, where a plain pointer would dangle.
  const engine::Ref<engine::SceneObject> watched = &stage->root();
  window->setActive(false);
  EXPECT_FALSE(watched->active()) << "unseen, it costs nothing";
  window->destroy();
  play("run 0.1");
  EXPECT_FALSE(watched);
  EXPECT_EQ(world.roots().size(), roots);
}

TEST_F(AvatarPreviewTest, HairStaysInThePictureOfTheWidestHeadHoweverItIsTurned) {
  const engine::SceneObject* window = open(R"({"Panel": {"depth": 60}, "children": [
      {"include": "ui/window"},
      {"name": "Preview", "include": "ui/avatar_preview", "TextureWidget": {"size": [420, 430]}}]})");
  auto* preview = window->find<AvatarPreview>("Preview");
  MMOUserCustomData look = RecvGlobalData::Instance().GetUserCustomData();
  look.faceValues[0] = 255;
  constexpr int kPonyTail = 400020, kPigtails = 400050;
  // The pigtails are looked at from the front, the pony tail after a quarter turn, where its
  // length lies across the picture.
  for (const auto& [fashion, turn] : {std::pair(kPigtails, 0.0f), {kPonyTail, 90.0f}}) {
    SCOPED_TRACE(fashion);
    look.Cloth(eMMOClothPart::Hair) = {.fashionID = fashion, .colors = {}, .useOriginalColor = true};
    preview->ShowPreview(look);
    preview->LookAtHead();
    engine::SceneObject& model = *preview->GetCamera()->target;
    // The turn is added to the rotation the model already has.
    model.setLocalRotation(model.localRotation() * engine::angleAxis(turn, engine::kUp));
    play("run 2\nshot hair_" + std::to_string(fashion));
    const engine::Bounds hair = preview->GetActor()->GetClothRenderer(eMMOClothPart::Hair)->bounds();
    const auto* camera = preview->GetCamera()->object().get<engine::Camera>();
    // Which of the two ends is on the left depends on where the camera looks from, so both are
    // projected and sorted below. The allowance of 0.03 is about 13 units of a picture 420 wide.
    const float left = camera->worldToViewport({hair.min.x, hair.center().y, hair.center().z}).x;
    const float right = camera->worldToViewport({hair.max.x, hair.center().y, hair.center().z}).x;
    EXPECT_GT(std::min(left, right), -0.03f) << "its box is wider than the hair";
    EXPECT_LT(std::max(left, right), 1.03f);
  }
}

TEST_F(AvatarPreviewTest, HeadAndHatStayInThePictureWhateverTheSlidersDo) {
  const engine::SceneObject* window = open(R"({"Panel": {"depth": 60}, "children": [
      {"include": "ui/window"}, {"name": "Preview", "include": "ui/avatar_preview"}]})");
  auto* preview = window->find<AvatarPreview>("Preview");
  // Tells how high in the picture a point at the given world height appears, 0 being the lower
  // edge and 1 the upper. The point is taken straight ahead of the camera at depth 0.
  const auto height = [](const engine::SceneObject& camera, float above) {
    return camera.get<engine::Camera>()->worldToViewport({camera.position().x, above, 0}).y;
  };
  // The upper edge of what is topmost on the head: the hat if the look has one, otherwise the
  // hair. A fashionID of 0 counts as no hat.
  const auto top = [](const MMOCustomActor& actor, const MMOUserCustomData& look) {
    const bool hat = look.Cloth(eMMOClothPart::Hat).fashionID > 0;
    return actor.GetClothRenderer(hat ? eMMOClothPart::Hat : eMMOClothPart::Hair)->bounds().max.y;
  };
  const MMOUserCustomData usual = RecvGlobalData::Instance().GetUserCustomData();
  MMOCustomActor& actor = *preview->GetActor();
  const engine::SceneObject& camera = preview->GetCamera()->object();
  // The middle and both ends of a byte, each without and with a hat, make six rounds. The round
  // with 255 and a hat saves figure_255_hat and head_255_hat.
  for (const int slider : {128, 255, 0}) {
    for (const int hat : {0, 1303710}) {
      SCOPED_TRACE(std::to_string(slider) + " " + std::to_string(hat));
      // A fresh copy each round, so nothing is carried over from the round before.
      MMOUserCustomData look = usual;
      look.bodyValues.fill(static_cast<std::uint8_t>(slider));
      look.Cloth(eMMOClothPart::Hat) = {.fashionID = hat, .colors = {}, .useOriginalColor = true};
      const std::string picture = std::to_string(slider) + (hat > 0 ? "_hat" : "");

      preview->ShowPreview(look);
      play("run 0.2\nshot figure_" + picture);
      EXPECT_LT(height(camera, top(actor, look)), 1);
      // The actor's own position stands for the feet, which must be above the lower edge.
      EXPECT_GT(height(camera, actor.object().position().y), 0);

      preview->LookAtHead();
      play("run 0.2\nshot head_" + picture);
      EXPECT_LT(height(camera, top(actor, look)), 1.02f) << "its box is higher than the hat";
      EXPECT_NEAR(height(camera, actor.GetHeadRenderer()->bounds().center().y), 0.5f, 0.05f);

      bool done = false;
      // The portrait is reported through a callback, so the robot has to keep the application
      // going until then. Only afterwards is the sitter measured.
      MMOPortraitCapture::CapturePortrait(1, look, [&done] { done = true; });
      EXPECT_TRUE(robot.waitFor([&done] { return done; }));
      const engine::SceneObject& studio = MMOPortraitCapture::Instance()->object();
      const auto& sitter = *studio.find<MMOCustomActor>("Avatar");
      EXPECT_LT(height(*studio.find("Camera"), top(sitter, look)), 1.02f);
      // With the line above, the top of every head must lie between 0.85 and 1.02, which holds
      // only if the camera adapts to the size.
      EXPECT_GT(height(*studio.find("Camera"), top(sitter, look)), 0.85f) << "small heads are as large";
    }
  }
  // Also while someone changes the body.
  preview->ShowPreview(usual);
  play("run 0.2");
  const float before = camera.position().z;
  auto greatest = usual.bodyValues;
  greatest.fill(255);
  // This changes the avatar on show without another ShowPreview, so the camera has to follow by
  // itself. It gets a longer run than the rounds above.
  actor.UpdateBodyValues(greatest);
  play("run 2");
  // The larger body needs more distance, and a smaller z is further away here.
  EXPECT_LT(camera.position().z, before);
  EXPECT_LT(height(camera, actor.GetClothRenderer(eMMOClothPart::Hair)->bounds().max.y), 1);
}

}  // namespace
}  // namespace client
