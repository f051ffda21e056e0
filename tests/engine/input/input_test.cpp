/*
 * Feeds hand-made events into Input and checks what each frame makes of them. What add queues
 * shows up at the next beginFrame, but one finger's second tap waits until its first has been seen
 * as begun and ended. Keys, text and mouse events of one frame arrive together.
 */
#include "engine/input/input.h"

#include <gtest/gtest.h>

namespace engine {
namespace {

using Type = InputEvent::Type;

TEST(InputTest, QuickTapsOfOneFingerAreAllSeen) {
  Input input;
  for (float x : {10.0f, 20.0f}) {
    input.add({Type::FingerDown, 0, {x, 5}});
    input.add({Type::FingerMove, 0, {x + 3, 5}});
    input.add({Type::FingerUp, 0, {x + 4, 5}});
  }
  // Goes in last, yet touchCount is 2 from the first frame on: finger 0's waiting tap holds up no
  // other finger.
  input.add({Type::FingerDown, 1, {50, 50}});

  for (float x : {10.0f, 20.0f}) {
    input.beginFrame();
    ASSERT_NE(input.touch(0), nullptr);
    EXPECT_EQ(input.touch(0)->phase, TouchPhase::Began);
    EXPECT_EQ(input.touch(0)->position, Vec2(x, 5));
    EXPECT_TRUE(input.tapped());
    EXPECT_EQ(input.touchCount(), 2);
    input.beginFrame();
    EXPECT_EQ(input.touch(0)->phase, TouchPhase::Ended);
    // The move to x + 3 and the lift at x + 4 share this frame, so delta covers the whole way from
    // x.
    EXPECT_EQ(input.touch(0)->delta, Vec2(4, 0));
    EXPECT_EQ(input.touch(0)->start, Vec2(x, 5));
    EXPECT_TRUE(input.primaryReleased());
  }
  input.beginFrame();
  EXPECT_EQ(input.touch(0), nullptr);
  EXPECT_EQ(input.touch(1)->phase, TouchPhase::Stationary);
  EXPECT_FALSE(input.tapped());
}

TEST(InputTest, KeysMouseAndTextOfOneFrame) {
  Input input;
  input.add({Type::KeyDown, 0, {}, {}, "Escape"});
  input.add({Type::KeyUp, 0, {}, {}, "Escape"});
  input.add({Type::Text, 0, {}, {}, "한"});
  input.add({Type::MouseMove, 0, {7, 8}, {3, -1}});
  input.add({Type::MouseMove, 0, {9, 8}, {2, 0}});
  input.add({Type::Wheel, 0, {}, {0, -2}});
  input.add({Type::MouseDown, 1, {9, 8}});
  input.beginFrame();
  EXPECT_TRUE(input.backPressed());
  EXPECT_FALSE(input.keyHeld("Escape"));
  ASSERT_EQ(input.typed().size(), 2u);
  EXPECT_TRUE(input.typed()[0].isKey);
  EXPECT_EQ(input.typed()[1].text, "한");
  // Moves of one frame add up: 3 + 2 = 5.
  EXPECT_EQ(input.axis(Axis::MouseX), 5);
  EXPECT_EQ(input.axis(Axis::MouseWheel), -2);
  EXPECT_TRUE(input.mousePressed(1));

  input.releaseAll();
  input.beginFrame();
  EXPECT_FALSE(input.backPressed());
  EXPECT_TRUE(input.typed().empty());
  EXPECT_EQ(input.axis(Axis::MouseX), 0);
  // Button 1 was still down, so releaseAll must show up as one release in the next frame.
  EXPECT_TRUE(input.mouseReleased(1));
  EXPECT_FALSE(input.mouseHeld(1));
}

}  // namespace
}  // namespace engine
