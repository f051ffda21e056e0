/*
 * Tests BlockCollider, the ground made of a grid of blocks, with capsules that walk on it and with
 * rays, balls and boxes. A test gives a rule for which cells are filled; build turns it into four
 * neighbouring pieces, and a later build swaps their grids under the bodies standing there. Blocks
 * are centred on whole numbers, so the top of the layer y = 0 is at 0.5. Many places are chosen
 * near 7.5, where the pieces meet.
 */
#include "engine/physics/block_collider.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>
#include <functional>
#include <memory>
#include <vector>

#include "engine/physics/physics.h"
#include "engine/physics/rigid_body.h"
#include "engine/scene/scene_object.h"
#include "engine/scene/world.h"
#include "tests/counted_memory/counted_memory.h"

namespace engine {
namespace {

constexpr int kSize = 8;
constexpr float kSkin = 0.005f;  // players ask for the block below with a place rounded to hundredths

using Filled = std::function<bool(int x, int y, int z)>;
bool isFloor(int, int y, int) { return y <= 0; }

// Four pieces of ground side by side, with the first cell of the first one around the origin.
struct BlockColliderTest : testing::Test {
  World world{Clock::Source::Manual};
  Physics& physics = Physics::of(world);
  std::vector<BlockCollider*> pieces;

  void build(const Filled& filled, bool innerFaces = false) {
    for (int i = 0; i < 4; ++i) {
      // Pieces 0 to 3 lie at (0, 0), (8, 0), (0, 8) and (8, 8) in x and z.
      const int x = i % 2 * kSize, z = i / 2 * kSize;
      // The colliders are made once and kept; later calls only give them new grids.
      if (pieces.size() < 4) {
        pieces.push_back(world.create("ground")->add<BlockCollider>());
        pieces.back()->object().setPosition({x, 0, z});
      }
      pieces[static_cast<std::size_t>(i)]->setGrid(gridAt(x, z, filled, innerFaces));
    }
  }
  static std::shared_ptr<BlockGrid> gridAt(int left, int near, const Filled& filled, bool innerFaces) {
    auto grid = std::make_shared<BlockGrid>(kSize, kSize, kSize);
    grid->innerFaces = innerFaces;
    // Runs from -1 to 8, one layer beyond the piece's own cells 0 to 7, so a piece also knows the
    // blocks that touch it from outside. Its neighbour at x = 8 sees world cell 7 as its own -1.
    for (int x = -1; x <= kSize; ++x) {
      for (int y = -1; y <= kSize; ++y) {
        for (int z = -1; z <= kSize; ++z) {
          if (filled(left + x, y, near + z)) grid->fill(x, y, z);
        }
      }
    }
    return grid;
  }
  // As tall as two blocks nearly, and slim.
  RigidBody* player(Vec3 position) {
    SceneObject* object = world.create("player");
    object->setPosition(position);
    auto* capsule = object->add<CapsuleCollider>();
    capsule->setRadius(0.3f);
    capsule->setHeight(1.6f);
    // Half the height, so the object's position is at the capsule's feet: someone standing on the
    // floor is at y = 0.5.
    capsule->setCenter({0, 0.8f, 0});
    // Otherwise walls would slow down a body that slides along them.
    capsule->friction = 0;
    auto* body = object->add<RigidBody>();
    body->fixedRotation = true;
    return body;
  }
  void run(float seconds, const std::function<void()>& eachStep = {}) {
    // Fixed steps of 0.02 seconds: run(2) takes 100 of them.
    for (int i = 0; i < static_cast<int>(seconds / 0.02f); ++i) {
      if (eachStep) eachStep();
      world.step(0.02f, 1);
    }
  }
  // Answers how far the body rose or sank on its way.
  float walk(RigidBody& body, Vec3 velocity, float seconds) {
    const float height = body.object().position().y;
    float most = 0;
    run(seconds, [&] {
      // Sets only the level part anew before each step and keeps the vertical one, so falling,
      // jumps and bumps come from the physics alone.
      body.setVelocity({velocity.x, body.velocity().y, velocity.z});
      most = std::max(most, std::abs(body.object().position().y - height));
    });
    // Heights are taken before each step, so the place after the last step is added here.
    return std::max(most, std::abs(body.object().position().y - height));
  }
};

TEST_F(BlockColliderTest, CarriesWhoStandsOnIt) {
  build(isFloor);
  RigidBody* fallen = player({3, 4, 3});
  RigidBody* placed = player({7.5f, 0.5f, 7.5f});  // where four pieces meet
  // The ground ends at x = -0.5, so most of the capsule hangs over the edge while its middle is
  // still just above ground.
  RigidBody* atLedge = player({-0.45f, 0.5f, 5});
  RigidBody* thrown = player({5, 60, 2});
  // At 90 a second it moves 1.8 in one step, more than a block is thick, and still must not pass
  // through.
  thrown->setVelocity({0, -90, 0});
  run(2);
  for (const RigidBody* body : {fallen, placed, atLedge, thrown}) {
    EXPECT_NEAR(body->object().position().y, 0.5f, kSkin) << body->object().position().x;
  }
  EXPECT_NEAR(atLedge->object().position().x, -0.45f, 0.01f);

  // Comes after two seconds of standing, so that memory asked for by the landing is not counted.
  startCountingAllocations();
  run(0.5f);
  EXPECT_EQ(stopCountingAllocations(), 0u) << "standing asks for no memory";

  // Others dig not far away, all the time.
  run(1, [this] { build(isFloor); });
  EXPECT_NEAR(fallen->object().position().y, 0.5f, kSkin);

  build([](int, int, int) { return false; });
  run(0.5f);
  EXPECT_LT(fallen->object().position().y, 0) << "the ground was dug away";
}

TEST_F(BlockColliderTest, IsSmoothToWalkOn) {
  build(isFloor);
  for (const Vec3 way : {Vec3(4, 0, 0), Vec3(2, 0, 2), Vec3(1.1f, 0, 3.7f)}) {
    RigidBody* body = player({1, 0.5f, 1});
    run(0.2f);
    // The first way goes from x = 1 to 13, across the joint at 7.5, where an edge between pieces
    // could lift the body.
    EXPECT_LT(walk(*body, way, 3), kSkin) << way.x;
    const Vec3 place = body->object().position();
    EXPECT_NEAR(place.x, 1 + way.x * 3, 0.1f);
    EXPECT_NEAR(place.z, 1 + way.z * 3, 0.1f);
    // Takes this body away, so the next one does not run into it at the same start.
    body->object().setActive(false);
  }
}

TEST_F(BlockColliderTest, StopsAtWallsWithoutClimbing) {
  build([](int x, int y, int) { return y <= (x >= 6 ? 1 : 0); });
  for (const float sideways : {0.0f, 2.0f}) {
    RigidBody* body = player({4, 0.5f, 3});
    run(0.2f);
    EXPECT_LT(walk(*body, {3, 0, sideways}, 2), kSkin) << sideways;
    // The wall's face is at 5.5 and the radius is 0.3, which leaves the middle at 5.2.
    EXPECT_NEAR(body->object().position().x, 5.2f, 0.02f);
    EXPECT_NEAR(body->object().position().z, 3 + sideways * 2, 0.1f) << "one slides along the wall";
    // Who presses against it still jumps onto it.
    body->setVelocity({2, 5, 0});
    walk(*body, {2, 0, 0}, 2);
    EXPECT_NEAR(body->object().position().y, 1.5f, kSkin) << sideways;
    body->object().setActive(false);
  }
}

TEST_F(BlockColliderTest, HoldsInNarrowPlaces) {
  // A shaft as wide as one block, whose walls end at the player's chest.
  const auto shaft = [](int x, int y, int z) { return y <= (x == 7 && z == 7 ? 0 : 1); };
  build(shaft);
  // The shaft is the cell around (7, 7), from 6.5 to 7.5, so two of its sides are joints between
  // pieces.
  RigidBody* body = player({7, 0.5f, 7});
  run(0.2f);
  for (const Vec3 way : {Vec3(2, 0, 2), Vec3(-2, 0, 1), Vec3(-1, 0, -2)})
    EXPECT_LT(walk(*body, way, 1), kSkin) << way.x;
  // Fills the very cell the body stands in. It may be pushed out or stay, but must not fall
  // through the floor.
  build([&](int x, int y, int z) { return shaft(x, y, z) || (x == 7 && y == 1 && z == 7); });
  run(2);
  EXPECT_GE(body->object().position().y, 0.4f) << "somebody filled it up";
}

TEST_F(BlockColliderTest, WhoIsTakenThroughACeilingStaysAboveIt) {
  build([](int, int y, int) { return y == 0 || y == 3; });
  // With its feet at 0.9 the head is at 2.5, the underside of the ceiling block at y = 3.
  RigidBody* body = player({3, 0.9f, 3});
  body->setVelocity({0, 3, 0});
  run(0.04f);  // the head touches it
  // Moves the body above the ceiling while it still has the contact from below, which must not
  // pull it down through the block.
  body->object().setPosition({3, 4, 3});
  run(1);
  EXPECT_NEAR(body->object().position().y, 3.5f, kSkin);
}

TEST_F(BlockColliderTest, RaysMeetTheFaces) {
  // The floor, a pillar at (4, 4) whose top is at 3.5, and one block that hangs at (6, 2, 4).
  build([](int x, int y, int z) { return y <= 0 || (x == 4 && z == 4 && y <= 3) || (x == 6 && y == 2 && z == 4); });
  constexpr float kFar = 10000;
  const struct {
    const char* name;
    Ray ray;
    float distance;  // 0: no hit
    Vec3 normal;
  } cases[] = {
      {"onto the floor", {{2.2f, 5, 2.7f}, {0, -1, 0}}, 4.5f, kUp},
      {"onto the pillar, from far above", {{4, kFar, 4}, {0, -1, 0}}, kFar - 3.5f, kUp},
      {"the joint of four pieces", {{7.5f, 5, 7.5f}, {0, -1, 0}}, 4.5f, kUp},
      {"into the pillar's side", {{1, 2, 4}, {1, 0, 0}}, 2.5f, {-1, 0, 0}},
      {"the other way", {{10, 3, 4}, {-1, 0, 0}}, 5.5f, {1, 0, 0}},
      {"under the hanging block", {{6, 1, 4}, {0, 1, 0}}, 0.5f, {0, -1, 0}},
      {"slanting", {{0, 3.5f, 2}, {0.6f, -0.8f, 0}}, 3.75f, kUp},
      {"from inside the pillar into the open", {{4, 2, 4}, {1, 0, 0}}, 1.5f, {-1, 0, 0}},
      {"from inside it down, through inner faces", {{4, 2, 4}, {0, -1, 0}}, 0, {}},
      {"past everything", {{0, 1, 0}, {1, 0, 0}}, 0, {}},
      {"away", {{2, 1, 2}, {0, 1, 0}}, 0, {}},
  };
  for (const auto& [name, ray, distance, normal] : cases) {
    const auto hit = physics.raycast(ray);
    // A distance of 0 in the table stands for no hit. As an example, the slanting ray sinks 3
    // units at 0.8 each, so it hits after 3.75.
    ASSERT_EQ(hit.has_value(), distance > 0) << name;
    if (!hit) continue;
    EXPECT_NEAR(hit->distance, distance, 0.002f) << name;
    EXPECT_EQ(hit->normal, normal) << name;
    // The same ray, allowed to go slightly less far, must find nothing.
    EXPECT_FALSE(physics.raycast(ray, distance - 0.01f)) << name;
  }

  // A ray that begins within a block of leaves hits the next one.
  build([](int x, int y, int z) { return y == 2 && z == 4 && x >= 2 && x <= 9; }, true);
  for (const float from : {3.0f, 7.0f}) {
    const auto hit = physics.raycast({{from, 2, 4}, {1, 0, 0}});
    ASSERT_TRUE(hit) << from;
    EXPECT_NEAR(hit->distance, 0.5f, 0.001f) << from;
  }
}

TEST_F(BlockColliderTest, BallsAndBoxesMeetIt) {
  build([](int x, int y, int) { return y <= (x >= 6 ? 3 : 0); });
  const auto hit = physics.sweepSphere({{2, 2, 7.4f}, {1, 0, 0}}, 0.2f, 10);
  ASSERT_TRUE(hit);
  // The wall's face is at 5.5: less the start of 2 and the radius of 0.2, that leaves 3.3. At z =
  // 7.4 the ball touches two pieces at once.
  EXPECT_NEAR(hit->distance, 3.3f, 0.02f);
  EXPECT_FALSE(physics.sweepSphere({{2, 2, 7.4f}, {1, 0, 0}}, 0.2f, 3));
  // From x = 5, a half size of 0.4 ends at 5.4, just before the wall at 5.5, while 0.6 reaches
  // into it.
  EXPECT_TRUE(physics.overlapBox({5, 2, 4}, Vec3(0.4f)).empty());
  EXPECT_FALSE(physics.overlapBox({5, 2, 4}, Vec3(0.6f)).empty());
}

}  // namespace
}  // namespace engine
