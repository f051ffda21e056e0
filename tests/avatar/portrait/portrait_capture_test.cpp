/*
 * Captures portraits of an avatar offscreen and checks the picture, the callback and what happens
 * to competing requests. A test adds the studio scene, asks for a portrait and then steps the
 * world, since the picture is made over the following frames and not inside the call. The result
 * is read from RecvGlobalData under the user's id. Skin painted green lets middleOfGreen find the
 * head without a picture to compare with.
 */
#include <gtest/gtest.h>

#include "avatar/mmo_custom_actor.h"
#include "avatar/portrait/classes.h"
#include "avatar/portrait/mmo_portrait_capture.h"
#include "engine/graphics/texture.h"
#include "engine/graphics/window.h"
#include "engine/scene/templates.h"
#include "net/web/recv_global_data.h"
#include "records/mmo_custom_utility.h"
#include "tools/avatar_studio/avatar_studio.h"

namespace client {
namespace {

constexpr std::int64_t kUser = 1234;

class PortraitCaptureTest : public testing::Test {
 protected:
  // The members are initialised before this body runs, so the studio exists already. The singleton
  // and the flag are static and would carry their state from one test into the next.
  PortraitCaptureTest() {
    RegisterAvatarPortraitClasses();
    RecvGlobalData::SetInstance(nullptr);
    MMOPortraitCapture::ms_bForcePortraitCapture = false;
  }
  void addStudio() {
    engine::World& world = studio.world();
    world.clone(*world.templates().find("things/portrait_studio"));
  }
  void frames(int count) {
    for (int i = 0; i < count; ++i) studio.world().step(0.02f);
  }
  static std::shared_ptr<engine::Texture> portrait(std::int64_t user = kUser) {
    return RecvGlobalData::Instance().GetPortraitData(user)->GetTexture();
  }

  // Declared before the studio, so it opens first and closes last.
  std::unique_ptr<engine::Window> window = engine::Window::open({.width = 64, .height = 64, .offscreen = true});
  AvatarStudio studio{CLIENT_CONTENT};
  MMOUserCustomData record = MMOCustomUtility::GetDefaultUserCustomData();
};

// Where the skin lies on the picture, if it is green; 0.5, 0.5 is the middle.
engine::Vec2 middleOfGreen(const engine::Image& image) {
  engine::Vec2 sum(0);
  float count = 0;
  for (int y = 0; y < image.height; ++y) {
    for (int x = 0; x < image.width; ++x) {
      const engine::Color32 pixel = image.at(x, y);
      // Green must lead both others by at least 60: (100, 160, 90) counts, (110, 160, 90) does
      // not.
      if (pixel.g < pixel.r + 60 || pixel.g < pixel.b + 60) continue;
      sum += engine::Vec2(x, y);
      ++count;
    }
  }
  // With no green at all this gives (0, 0), far from the expected place, instead of a division by
  // zero.
  return sum / std::max(count, 1.0f) / engine::Vec2(image.width, image.height);
}

TEST_F(PortraitCaptureTest, ShowsTheHeadInTheMiddle) {
  record.skinColors[0] = {{0, 1, 0, 1}, {0, 1, 0, 1}};
  addStudio();
  auto* actor = studio.world().findFirst<MMOCustomActor>();
  // The head is elsewhere in every shape of a body and in every pose.
  const std::pair<std::uint8_t, const char*> bodies[] = {{128, "Idle"}, {255, "Idle"}, {0, "Action_Sit_Loop"}};
  for (const auto& [height, pose] : bodies) {
    record.bodyValues[0] = height;
    actor->PlayAnimation(pose, 0);
    int calls = 0;
    MMOPortraitCapture::CapturePortrait(kUser, record, [&calls] { ++calls; });
    EXPECT_EQ(calls, 0);
    frames(4);
    EXPECT_EQ(calls, 1);
    ASSERT_NE(portrait(), nullptr);
    const engine::Vec2 face = middleOfGreen(portrait()->image());
    EXPECT_LT(glm::distance(face, {0.5f, 0.6f}), 0.04f) << pose << " " << face.x << " " << face.y;
    EXPECT_FALSE(MMOPortraitCapture::Instance()->object().active());
  }
}

TEST_F(PortraitCaptureTest, ASecondOneTakesTheFirstOnesPlace) {
  addStudio();
  frames(2);
  std::string calls;
  MMOPortraitCapture::CapturePortrait(1, record, [&calls] { calls += "first "; });
  frames(1);
  // The first request is one frame old and unfinished here. It is dropped: its callback is not
  // called and its texture stays null.
  MMOPortraitCapture::CapturePortrait(2, record, [&calls] { calls += "second "; });
  frames(5);
  EXPECT_EQ(calls, "second ");
  EXPECT_EQ(portrait(1), nullptr);
  EXPECT_NE(portrait(2), nullptr);
}

TEST_F(PortraitCaptureTest, TheBarGetsOneWhereItIsWanted) {
  const auto capture = MMOPortraitCapture::CaptureOwnPortrait;
  int calls = 0;
  const auto count = [&calls] { ++calls; };
  EXPECT_FALSE(capture(false, count)) << "no scene that could make one";
  // With no studio in the world the callback comes at once, inside the call.
  MMOPortraitCapture::CapturePortrait(kUser, record, count);
  EXPECT_EQ(calls, 1);
  addStudio();
  EXPECT_FALSE(capture(true, count));
  EXPECT_TRUE(capture(false, count));
  // Lets a capture through that was declined above with the same argument, and is used up by it.
  MMOPortraitCapture::ms_bForcePortraitCapture = true;  // after signing up
  EXPECT_TRUE(capture(true, count));
  EXPECT_FALSE(MMOPortraitCapture::ms_bForcePortraitCapture);
}

}  // namespace
}  // namespace client
