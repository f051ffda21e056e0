/*
 * Checks the curve and the rope that are laid over a row of linked scene objects. The fixture owns
 * the links, and each test fills them before handing them to a spline or a rope. A spline goes
 * through Initialize, UpdatePoints and SmoothSpline before it is sampled, a rope through
 * Initialize and then one Swing per frame.
 */
#include <gtest/gtest.h>

#include "engine/scene/world.h"
#include "fishing/play/bezier_spline.h"
#include "fishing/play/fishing_rope.h"

namespace client {
namespace {

using engine::Vec3;

class FishingLineTest : public testing::Test {
 protected:
  // Declared before the links, so it is destroyed after them.
  engine::World world{engine::Clock::Source::Manual};
  std::vector<engine::Ref<engine::SceneObject>> links;

  void link(Vec3 place) {
    links.emplace_back(world.create("link"));
    links.back()->setPosition(place);
  }
};

TEST_F(FishingLineTest, TheCurveRunsSmoothlyThroughAllLinks) {
  for (const Vec3 place : {Vec3(0, 0, 0), Vec3(1, 2, 0), Vec3(3, 1, 1), Vec3(2, -1, 4), Vec3(5, 0, 2)}) link(place);
  for (std::size_t count = 2; count <= links.size(); ++count) {
    BezierSpline spline;
    spline.Initialize(std::span(links).first(count));
    spline.UpdatePoints();
    spline.SmoothSpline();
    constexpr float kStep = 0.001f;
    for (std::size_t i = 0; i < count; ++i) {
      // The parameter runs from 0 to 1 over the whole line: of five links, the one at index 1 lies
      // at 0.25.
      const float t = static_cast<float>(i) / static_cast<float>(count - 1);
      EXPECT_LT(glm::distance(spline.GetPoint(t), links[i]->position()), 0.001f) << count << " " << i;
      if (i == 0 || i + 1 == count) continue;
      const Vec3 in = spline.GetPoint(t) - spline.GetPoint(t - kStep),
                 out = spline.GetPoint(t + kStep) - spline.GetPoint(t);
      // Steps of equal size before and after a link must agree in direction and in length, so
      // neither a kink nor a jump in speed passes.
      EXPECT_LT(glm::distance(in, out), 0.05f * glm::length(in)) << count << " " << i;
    }
  }
}

// However many there are: rounding errors must not grow from link to link.
TEST_F(FishingLineTest, TheCurveStaysBetweenTheLinksOfALongLine) {
  constexpr int kParts = 16;
  for (int i = 0; i <= kParts; ++i) link({3 + 0.01f * static_cast<float>(i * i), 5 - 0.1f * static_cast<float>(i), 7});
  BezierSpline spline;
  spline.Initialize(links);
  spline.UpdatePoints();
  spline.SmoothSpline();
  for (std::size_t i = 0; i < kParts; ++i) {
    // For the first pair the middle has x 3.005, while the parabola the links lie on has 3.0025
    // there, so 0.01 leaves room for a smooth curve but not for swings.
    const Vec3 middle = (links[i]->position() + links[i + 1]->position()) / 2.0f;
    EXPECT_LT(glm::distance(spline.GetPoint((static_cast<float>(i) + 0.5f) / kParts), middle), 0.01f) << i;
  }
}

// Whatever the hand does, also over a long frame.
TEST_F(FishingLineTest, TheRopeNeverStretchesAndComesToHang) {
  for (int i = 0; i < 6; ++i) link({0.1f * static_cast<float>(i), 5, 0});
  FishingRope rope;
  rope.Initialize(links);
  // The hand moves for 300 frames, which leaves 600, or ten seconds, for the rope to come to rest.
  for (int frame = 0; frame < 900; ++frame) {
    if (frame < 300)
      links.front()->setPosition({std::sin(static_cast<float>(frame)), 5, frame % 50 == 0 ? 30.0f : 0.0f});
    // Frame 100 is also one of those with a jump to z 30, so the long step and the jump fall
    // together.
    rope.Swing(frame == 100 ? 3 : 1.0f / 60);
    for (std::size_t i = 1; i < links.size(); ++i) {
      ASSERT_NEAR(glm::distance(rope.GetPosition(i), rope.GetPosition(i - 1)), 0.1f, 0.001f) << frame;
    }
  }
  EXPECT_LT(glm::distance(rope.GetPosition(5), links.front()->position() - Vec3(0, 0.5f, 0)), 0.05f);
}

}  // namespace
}  // namespace client
