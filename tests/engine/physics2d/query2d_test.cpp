/*
 * Checks the 2D questions, which sweep circles, follow lines and look for overlaps among boxes and
 * convex polygons. The fixture's helpers place a collider on a layer and then shape it, and the
 * tests ask right away without a world step. Exact cases come first, then the rules for a circle
 * that already touches something, and a long run of bouncing balls that relies on both. The rest
 * covers order and filters, changes within a frame, outlines that are refused and the promise not
 * to allocate.
 */
#include <gtest/gtest.h>

#include <array>
#include <cmath>

#include "engine/core/log.h"
#include "engine/core/random.h"
#include "engine/physics2d/classes.h"
#include "engine/physics2d/collider2d.h"
#include "engine/physics2d/physics2d.h"
#include "engine/scene/scene_object.h"
#include "engine/scene/tree_reader.h"
#include "engine/scene/world.h"
#include "tests/counted_memory/counted_memory.h"

using namespace engine;

namespace {

constexpr float kRadius = 0.048f;
constexpr int kBricks = 8, kItems = 9;
// A triangle whose long side runs through the object's origin at 45 degrees, so its normal is
// (0.707, 0.707) and a ray down the middle meets it at height 0.
const std::vector<Vec2> kSlope = {{-0.5f, -0.5f}, {0.5f, -0.5f}, {-0.5f, 0.5f}};

struct Query2dTest : testing::Test {
  World world{Clock::Source::Manual};
  Physics2D& physics = Physics2D::of(world);

  BoxCollider2D* box(Vec2 position, Vec2 size = {1, 1}, int layer = kBricks) {
    return place<BoxCollider2D>(position, layer, [size](BoxCollider2D& made) { made.setSize(size); });
  }
  PolygonCollider2D* slope(Vec2 position, int layer = kBricks) {
    return place<PolygonCollider2D>(position, layer, [](PolygonCollider2D& made) { made.setPoints(kSlope); });
  }
  template <class Shape, class Prepare>
  Shape* place(Vec2 position, int layer, Prepare prepare) {
    SceneObject* object = world.create("collider");
    object->setPosition(Vec3(position, 0));
    object->setLayer(layer);
    auto* shape = object->add<Shape>();
    // Runs once the object has its place and layer and the shape has been added to it.
    prepare(*shape);
    return shape;
  }
};

TEST_F(Query2dTest, CirclesAndRaysMeetEachShapeExactly) {
  const float side = std::sqrt(0.5f);
  auto* plain = box({0, 0});
  auto* ramp = slope({10, 0});
  auto* turned = box({20, 0});
  turned->object().setLocalEuler({0, 0, 45});
  auto* mirrored = slope({30, 0});
  // A negative scale reverses the order of the corners, and normals must still point outwards. The
  // long side now runs from (-1, -0.5) to (1, 0.5), which gives the normal (-1, 2) / sqrt(5).
  mirrored->object().setLocalScale({-2, 1, 1});
  auto* child = box({40, 5});
  child->object().setParent(world.create("board"), Keep::Local);
  child->object().parent()->setLocalScale(Vec3(0.5f));
  // The child lands at 20 + 0.5 * 40 = 40 and -2.5 + 0.5 * 5 = 0 and is half a unit wide. Its top
  // is at 0.25, and a circle of radius 0.25 coming from height 3 stops after 2.5.
  child->object().parent()->setPosition({20, -2.5f, 0});

  const struct {
    const char* name;
    const Collider2D* collider;
    Vec2 from, along;
    // The distance is how far the circle's centre travels. At the corner it passes 0.3 to the
    // side, so with radius 0.5 it stops 0.4 above the corner, as a 3-4-5 triangle has it: 2.5 -
    // 0.4 = 2.1.
    float radius, distance;
    Vec2 normal;
  } hits[] = {
      {"face", plain, {0.2f, 3}, {0, -7}, 0.5f, 2, {0, 1}},
      {"corner", plain, {0.5f + 0.3f, 3}, {0, -1}, 0.5f, 2.5f - 0.4f, {0.6f, 0.8f}},
      {"ray", plain, {-5, 0.25f}, {1, 0}, 0, 4.5f, {-1, 0}},
      {"ray into the corner's tip", plain, {-1.5f, 1.5f}, {1, -1}, 0, std::sqrt(2.0f), {0, 1}},
      {"slope", ramp, {10, 3}, {0, -1}, 0.5f * side, 2.5f, {side, side}},
      {"turned box", turned, {20, 3}, {0, -1}, 0.5f, 2.5f - side, {0, 1}},
      {"mirrored slope", mirrored, {30, 3}, {0, -1}, 0, 3, {-1 / std::sqrt(5.0f), 2 / std::sqrt(5.0f)}},
      {"child of a small board", child, {40, 3}, {0, -1}, 0.25f, 2.5f, {0, 1}},
  };
  for (const auto& [name, collider, from, along, radius, distance, normal] : hits) {
    const auto hit = physics.sweepCircle(from, radius, along, 100);
    ASSERT_TRUE(hit) << name;
    EXPECT_EQ(hit->collider, collider) << name;
    EXPECT_NEAR(hit->distance, distance, 1e-5f) << name;
    // At the tip the normals of both faces are right answers, so only the place is checked.
    if (std::string_view(name) != "ray into the corner's tip") {
      EXPECT_NEAR(glm::distance(hit->normal, normal), 0, 1e-5f) << name;
    }
    // The point of contact plus one radius along the normal must be the centre where it stopped.
    // The bouncing test places its ball by this rule.
    const Vec2 stopped = from + glm::normalize(along) * hit->distance;
    EXPECT_NEAR(glm::distance(hit->point + hit->normal * radius, stopped), 0, 1e-5f) << name;
  }
  EXPECT_FALSE(physics.sweepCircle({0.5f + 0.501f, 3}, 0.5f, {0, -1}, 100)) << "it only passes by";
  EXPECT_FALSE(physics.sweepCircle({0, 3}, 0.5f, {0, -1}, 1.999f)) << "it doesn't get there";
}

TEST_F(Query2dTest, WhoTouchesIsStoppedOnTheWayInOnly) {
  box({0, 0}, {1, 1}, kBricks);
  // One circle just touches the top face, the other has its centre 0.1 below it.
  const Vec2 above{0, 0.5f + kRadius}, inside{0.1f, 0.4f};
  EXPECT_FALSE(physics.sweepCircle(above, kRadius, {0.3f, 0.1f}, 5));
  EXPECT_FALSE(physics.sweepCircle(above, kRadius, {1, 0}, 5)) << "along the face";
  EXPECT_FALSE(physics.sweepCircle(inside, kRadius, {0.2f, 1}, 5)) << "out of a brick that came over it";
  for (const Vec2 start : {above, inside}) {
    const auto hit = physics.sweepCircle(start, kRadius, {0.3f, -1}, 5);
    ASSERT_TRUE(hit);
    // Moving inwards stops at once. Even from inside, the point lies on the nearest face, so a
    // caller that steps one radius out along the normal is free again.
    EXPECT_EQ(hit->distance, 0);
    EXPECT_EQ(hit->normal, Vec2(0, 1));
    EXPECT_NEAR(hit->point.y, 0.5f, 1e-6f);
  }
}

// The walls are a board's, the bricks lie edge to edge, corner to corner and in wedges.
TEST_F(Query2dTest, ABallBouncesForeverWithoutGettingIntoAnything) {
  // The walls leave a room from -0.7 to 0.7 in x and -1 to 1 in y. Six cells of 0.2333 fill its
  // width from wall to wall.
  const float cell = 0.2333f;
  // A fixed seed makes a failure come back with the same ball and step.
  Random random(7);
  box({-1, 0}, {0.6f, 6});
  box({1, 0}, {0.6f, 6});
  box({0, 1.4f}, {4, 0.8f});
  box({0, -1.4f}, {4, 0.8f});
  for (int i = 0; i < 16; ++i) {
    const Vec2 place{(i % 6 - 2.5f) * cell, (i / 6 - 1) * cell};
    Collider2D* brick = i % 3 == 0 ? static_cast<Collider2D*>(box(place)) : slope(place);
    brick->object().setLocalScale(Vec3(cell));
    brick->object().setLocalEuler({0, 0, 90.0f * random.range(0, 4)});
  }
  for (int ball = 0; ball < 60; ++ball) {
    // The bricks reach up and down to 0.35 and the walls begin at 1, so a start at 0.7 is free.
    Vec2 place{random.range(-0.6f, 0.6f), ball % 2 == 0 ? -0.7f : 0.7f};
    const float angle = random.range(0.0f, 2 * kPi);
    Vec2 along{std::cos(angle), std::sin(angle)};
    float travelled = 0;
    for (int step = 0; step < 2000; ++step) {
      const float length = random.range(0.01f, 0.3f);
      const auto hit = physics.sweepCircle(place, kRadius, along, length);
      // The middle of the way is looked at too, since a ball could pass through a corner and still
      // end in a free place.
      const Vec2 halfway = place + along * (0.5f * (hit ? hit->distance : length));
      if (hit) {
        place = hit->point + hit->normal * kRadius;
        // Mirrors the direction at the face: (0.6, -0.8) on the normal (0, 1) becomes (0.6, 0.8).
        // Normalizing again keeps rounding errors from adding up over 2000 steps.
        along = glm::normalize(along - 2 * glm::dot(along, hit->normal) * hit->normal);
      } else {
        place += along * length;
      }
      travelled += hit ? hit->distance : length;
      std::array<Collider2D*, 4> met;
      for (const Vec2 seen : {halfway, place}) {
        // A ball that has bounced touches its brick, so the circle is made slightly smaller to
        // count only real overlaps.
        ASSERT_EQ(physics.overlapCircle(seen, kRadius - 1e-5f, met), 0u) << "ball " << ball << ", step " << step;
      }
      // The room's corners have |x| + |y| = 1.7, so a larger sum means the ball got out through a
      // wall.
      ASSERT_LT(std::abs(place.x) + std::abs(place.y), 1.8f);
    }
    // Steps average about 0.155, or some 310 units without hits. A ball caught in a wedge would
    // get distances of 0 again and again and stay far below 100.
    EXPECT_GT(travelled, 100) << "ball " << ball << " is stuck";
  }
}

TEST_F(Query2dTest, WhatLiesOnTheWayComesByItsDistance) {
  const auto* far = box({4, 0});
  const auto* under = box({0, 0}, {1, 1}, kItems);
  auto* near = box({2, 0}, {1, 1}, kItems);
  near->trigger = true;
  // Lies off the way and must not appear in any list.
  box({2, 3});

  std::array<RayHit2D, 8> hits;
  // Unlike the single sweep, the list also names what the circle is leaving, at distance 0.
  ASSERT_EQ(physics.sweepCircleAll({0.4f, 0}, kRadius, {1, 0}, 10, hits), 3u);
  EXPECT_EQ(hits[0].collider, under) << "also where it starts, on the way out";
  EXPECT_EQ(hits[0].distance, 0);
  EXPECT_EQ(hits[1].collider, near);
  EXPECT_EQ(hits[2].collider, far);
  // The line ends at x = 3, before the far box that begins at 3.5.
  EXPECT_EQ(physics.lineAll({-1, 0}, {3, 0}, hits), 2u);
  EXPECT_EQ(physics.lineAll({-1, 0}, {9, 0}, std::span(hits).first(1)), 1u) << "the nearest, where there is no room";
  EXPECT_EQ(hits[0].collider, under);
  EXPECT_EQ(physics.lineAll({-1, 0}, {9, 0}, hits, layerMask(kItems)), 2u);
  EXPECT_EQ(physics.lineAll({-1, 0}, {9, 0}, hits, layerMask(kItems), Triggers::Ignore), 1u);
  // Starts past the first box at 0.5, and the trigger in between is ignored, so the far box is the
  // first one met.
  EXPECT_EQ(physics.sweepCircle({0.9f, 0}, 0, {1, 0}, 9, kAllLayers, Triggers::Ignore)->collider, far);
}

TEST_F(Query2dTest, AnswersCountWhatHappenedInThisFrame) {
  auto* brick = box({0, 0});
  SceneObject* board = world.create("board");
  brick->object().setParent(board);
  const auto isAt = [this](Vec2 place) {
    std::array<Collider2D*, 4> found;
    // Asks for exactly one, so a collider that was found twice would fail as well.
    return physics.overlapCircle(place, 0.1f, found) == 1;
  };
  EXPECT_TRUE(isAt({0, 0}));
  board->setPosition({3, 0, 0});
  EXPECT_TRUE(!isAt({0, 0}) && isAt({3, 0}));
  brick->object().setActive(false);
  EXPECT_FALSE(isAt({3, 0}));
  // Keeping the local place of (0, 0) takes the brick from the board's x = 3 back to the origin.
  // It is inactive meanwhile, so the change has to count once it is active again.
  brick->object().setParent(nullptr, Keep::Local);
  brick->object().setActive(true);
  EXPECT_TRUE(isAt({0, 0}));
  // A scale of zero leaves no area to meet, and the shape has to come back when the scale does.
  brick->object().setLocalScale(Vec3(0));
  EXPECT_FALSE(isAt({0, 0}));
  brick->object().setLocalScale(Vec3(1));
  brick->setCenter({5, 0});
  EXPECT_TRUE(!isAt({0, 0}) && isAt({5, 0}));
  brick->setEnabled(false);
  EXPECT_FALSE(isAt({5, 0}));
}

TEST_F(Query2dTest, CornersThatMakeNoShapeAreReported) {
  // The corners of the star all turn the same way, so a check of the turns alone would take it for
  // convex. It goes round twice, which is what gives it away.
  const std::vector<Vec2> shapes[] = {
      {{0, 0}, {1, 0}},
      {{0, 0}, {1, 0}, {2, 0}},
      {{0, 0}, {4, 0}, {1, 1}, {0, 4}},                            // a notch
      {{0, 3}, {2, -3}, {-3, 1}, {3, 1}, {-2, -3}},                // a star
      std::vector<Vec2>(ConvexOutline::kMostCorners + 1, {0, 0}),  // too many
  };
  for (const auto& shape : shapes) {
    // Made before the corners are set, so that it catches the report.
    LogCapture log;
    auto* collider = slope({0, 0});
    collider->setPoints(shape);
    EXPECT_FALSE(physics.sweepCircle({-9, 0.5f}, 0, {1, 0}, 99));
    EXPECT_TRUE(log.contains("2D collider")) << shape.size();
    // A collider left here could answer the ray meant for the next outline.
    collider->object().destroyNow();
  }
}

TEST_F(Query2dTest, QuestionsNeverAskForMemory) {
  std::array<BoxCollider2D*, 40> bricks;
  for (std::size_t i = 0; i < bricks.size(); ++i) bricks[i] = box({static_cast<float>(i), 0});
  std::array<RayHit2D, 8> hits;
  std::array<Collider2D*, 8> found;
  // Everything that may allocate, such as making the bricks and the lists for answers, is done
  // before the count starts.
  startCountingAllocations();
  for (BoxCollider2D* brick : bricks) {
    // A move before the questions makes them take in a changed collider each time. The bricks pile
    // up at one place, so from the ninth on there are more hits than the lists have room for, and
    // that must not allocate either.
    brick->object().setLocalPosition({0, 3, 0});
    physics.sweepCircle({0, 0}, kRadius, {0, 1}, 9);
    physics.lineAll({0, 0}, {0, 9}, hits);
    physics.overlapCircle({0, 3}, 2, found);
  }
  EXPECT_EQ(stopCountingAllocations(), 0u);
}

}  // namespace
