/*
 * Bakes walkable meshes from colliders or bare triangles and checks the paths, nearest points,
 * links and agents that use them. The fixture builds its rooms from boxes and bakes them once,
 * before each test; links and agents join the world later and work on that finished mesh. The last
 * tests bake from a NavGround without a world, and take a mesh through its bytes and back.
 */
#include "engine/navigation/navigation.h"

#include <gtest/gtest.h>

#include "engine/core/log.h"
#include "engine/core/random.h"
#include "engine/navigation/nav_agent.h"
#include "engine/navigation/nav_baker.h"
#include "engine/physics/collider.h"
#include "engine/scene/scene_object.h"
#include "engine/scene/world.h"

using namespace engine;

namespace {

constexpr int kGround = 13, kWall = 14;

// Two rooms side by side. The wall between them has a gap at its far end; a third room lies apart.
struct NavigationTest : testing::Test {
  World world{Clock::Source::Manual};
  Navigation& navigation = Navigation::of(world);

  NavigationTest() {
    // One unit thick and centred at -0.5, so the floor's top lies at height 0. It reaches from -10
    // to 10 both ways.
    box(kGround, {0, -0.5f, 0}, {20, 1, 20});
    // Covers x from 25 to 35, which leaves 15 units without ground after the first floor.
    box(kGround, {30, -0.5f, 0}, {10, 1, 10});
    // Covers z from -10 to 6, so the only way round it is the strip from 6 to 10.
    box(kWall, {0, 1, -2}, {1, 2, 16});
    // Comes after the boxes, since the mesh is made from the colliders the world has by now.
    navigation.setMesh(bakeNavMesh(world, layerMask(kGround) | layerMask(kWall), {}, "rooms"));
  }
  void box(int layer, Vec3 position, Vec3 size) {
    SceneObject* object = world.create("box");
    object->setLayer(layer);
    object->setPosition(position);
    object->add<BoxCollider>()->setSize(size);
  }
};

TEST_F(NavigationTest, FindsTheWayRoundTheWall) {
  const NavPath path = navigation.findPath({-5, 0, -8}, {5, 0, -8});
  EXPECT_EQ(path.status, NavPath::Status::Complete);
  ASSERT_GE(path.corners.size(), 3u);
  EXPECT_NEAR(glm::distance(path.corners.front(), Vec3(-5, 0, -8)), 0, 0.2f);
  EXPECT_NEAR(glm::distance(path.corners.back(), Vec3(5, 0, -8)), 0, 0.2f);
  EXPECT_GT(path.corners[1].z, 6) << "through the gap";
  // Two equal slants, each 5 across and 14.3 along, from z = -8 to about 6.3, just past the wall's
  // end: about 30.3 in all.
  EXPECT_NEAR(path.length(), 2 * std::hypot(5, 14.3f), 1.5f);
  // Both ends are on one side of the wall, so the path is just its start and end.
  EXPECT_EQ(navigation.findPath({-5, 0, 0}, {-8, 0, 0}).corners.size(), 2u);
}

TEST_F(NavigationTest, PartialAndInvalidWays) {
  const NavPath apart = navigation.findPath({5, 0, 0}, {30, 0, 0});
  EXPECT_EQ(apart.status, NavPath::Status::Partial);
  // The floor ends at x = 10, but the mesh stops a little before, as agents keep their distance
  // from edges.
  EXPECT_NEAR(apart.corners.back().x, 9.6f, 0.4f) << "as near as one gets";
  EXPECT_EQ(navigation.findPath({5, 0, 0}, {100, 0, 0}).status, NavPath::Status::Invalid);
  navigation.setMesh(nullptr);
  EXPECT_EQ(navigation.findPath({5, 0, 0}, {6, 0, 0}).status, NavPath::Status::Invalid);
}

TEST_F(NavigationTest, NearestPointWithinReach) {
  EXPECT_NEAR(glm::distance(*navigation.nearest({3, 0.5f, 3}, 1), Vec3(3, 0, 3)), 0, 0.2f);
  EXPECT_NEAR(navigation.nearest({10.5f, 0, 3}, 1)->x, 9.6f, 0.3f);
  // The floor's edge is 2 away and the reach is 1. The next line fails by height: 5 above the
  // floor with a reach of 1.5.
  EXPECT_FALSE(navigation.nearest({12, 0, 3}, 1));
  EXPECT_FALSE(navigation.nearest({3, 5, 3}, 1.5f));
}

TEST_F(NavigationTest, ALinkOpensWhileItIsOn) {
  SceneObject* door = world.create("door");
  // The link runs from the door's own place, at x = 9 on the first floor, to the exit at x = 27 on
  // the floor apart.
  door->setPosition({9, 0, 0});
  auto* link = door->add<NavLink>();
  link->end = world.create("exit");
  link->end->setPosition({27, 0, 0});
  EXPECT_EQ(navigation.findPath({5, 0, 0}, {30, 0, 0}).status, NavPath::Status::Complete);
  EXPECT_EQ(navigation.findPath({30, 0, 0}, {5, 0, 0}).status, NavPath::Status::Complete);
  link->bothWays = false;
  // Only the way from the exit back to the door is closed now.
  EXPECT_EQ(navigation.findPath({30, 0, 0}, {5, 0, 0}).status, NavPath::Status::Partial);
  EXPECT_LT(navigation.findPath({5, 0, 0}, {6, 0, 0}).length(), 1.5f) << "no detour through the door";
  door->setActive(false);
  EXPECT_EQ(navigation.findPath({5, 0, 0}, {30, 0, 0}).status, NavPath::Status::Partial);
}

TEST_F(NavigationTest, AgentsWalkTheirPath) {
  auto* agent = world.create("agent")->add<NavAgent>();
  agent->object().setPosition({-5, 0, -8});
  // A place without any mesh near it is refused at once; the agent can still take another
  // destination afterwards.
  EXPECT_FALSE(agent->setDestination({100, 0, 0}));
  ASSERT_TRUE(agent->setDestination({5, 0, -8}));
  const float seconds = agent->remainingDistance() / agent->speed;
  // Stops about 0.2 seconds before the arrival, while the agent should still walk at full speed.
  // The five steps after it cover the rest and let it come to a stand.
  for (float time = 0; time < seconds - 0.2f; time += 0.1f) world.step(0.1f, 0);
  EXPECT_NEAR(glm::length(agent->velocity()), 3.5f, 0.2f);
  for (int i = 0; i < 5; ++i) world.step(0.1f, 0);
  EXPECT_EQ(agent->velocity(), Vec3(0));
  EXPECT_NEAR(glm::distance(agent->object().position(), Vec3(5, 0, -8)), 0, 0.2f);
}

// A floor with a low table, and a roof that nobody can get onto.
TEST_F(NavigationTest, ObstaclesAndWhatCantBeReachedAreLeftOut) {
  const auto add = [](std::vector<Vec3>& to, float half, Vec3 at) {
    // Adds a flat square as two triangles, a-b-c and a-c-d, both wound the same way.
    const Vec3 a = at + Vec3(-half, 0, -half), b = at + Vec3(-half, 0, half), c = at + Vec3(half, 0, half);
    to.insert(to.end(), {a, b, c, a, c, at + Vec3(half, 0, -half)});
  };
  NavGround ground;
  add(ground.walkable, 8, {0, 0, 0});
  add(ground.walkable, 3, {20, 3, 0});
  add(ground.obstacles, 2, {0, 0.3f, 0});
  const Vec3 table(0, 0.3f, 0), roof(20, 3, 0);
  const auto all = bakeNavMesh(ground, {}, "all");
  EXPECT_FALSE(all->nearest(table, 1)) << "low enough to climb, but no ground";
  EXPECT_TRUE(all->nearest(roof, 1));
  // Straight across would be 10 long. Round the table's corners it is at least 2 * hypot(3, 2) +
  // 4, about 11.2.
  EXPECT_GT(all->findPath({-5, 0, 0}, {5, 0, 0}).length(), 10.2f) << "around it";
  // With a start given, only ground that can be walked to from there is kept, so the roof goes
  // while the floor's paths stay the same.
  ground.starts = {{-6, 0, -6}};
  const auto reached = bakeNavMesh(ground, {}, "reached");
  EXPECT_FALSE(reached->nearest(roof, 1));
  EXPECT_EQ(reached->findPath({-5, 0, 0}, {5, 0, 0}).corners, all->findPath({-5, 0, 0}, {5, 0, 0}).corners);
}

TEST_F(NavigationTest, KeepsItsBytesAndRefusesDamagedOnes) {
  const std::string bytes = navigation.mesh()->bytes();
  const auto again = NavMesh::load(bytes, "again");
  ASSERT_NE(again, nullptr);
  EXPECT_EQ(again->findPath({-5, 0, -8}, {5, 0, -8}).corners, navigation.findPath({-5, 0, -8}, {5, 0, -8}).corners);
  LogCapture log;
  // A fixed seed, so that a failure comes again in the next run.
  Random random(5);
  for (int i = 0; i < 200; ++i) {
    std::string damaged = bytes;
    // Flips one bit, so the bytes always differ from the good ones; load has to notice it wherever
    // it falls.
    damaged[static_cast<std::size_t>(random.range(0, static_cast<int>(bytes.size())))] ^= 0x10;
    EXPECT_EQ(NavMesh::load(damaged, "damaged"), nullptr);
  }
  EXPECT_EQ(NavMesh::load("", "empty"), nullptr);
  EXPECT_EQ(bakeNavMesh(NavGround{}, {}, "nothing"), nullptr);
  // A bake without ground gives no mesh, and the log names the one that failed.
  EXPECT_TRUE(log.contains("\"nothing\""));
}

}  // namespace
