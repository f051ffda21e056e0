/*
 * Loads the sample village into a world whose time is moved by hand and has a walker cross it.
 * Navigation finds the way, while physics is asked at each step for the ground below and for
 * things in the way, so the two have to agree about the same place. Further checks ask for spots
 * that must not be reachable at all.
 */
#include <gtest/gtest.h>

#include "engine/content/shared_files.h"
#include "engine/files/files.h"
#include "engine/navigation/classes.h"
#include "engine/navigation/nav_agent.h"
#include "engine/navigation/navigation.h"
#include "engine/physics/classes.h"
#include "engine/physics/collider.h"
#include "engine/render/assets.h"
#include "engine/render/render_system.h"
#include "engine/scene/scene_object.h"
#include "engine/scene/templates.h"
#include "engine/scene/world.h"

using namespace engine;

namespace {

// Each number is a layer, turned into a bit so that a query can take several at once. Water counts
// as something to stand on, so the walker also finds ground in the pond.
constexpr std::uint32_t kWater = layerMask(4), kGround = layerMask(13), kObstacles = layerMask(14) | layerMask(15);
constexpr std::uint32_t kStanding = kGround | kWater;

// The sample village as the client loads it, with somebody who walks there.
struct WalkTest : testing::Test {
  // With a manual clock, time passes only in step, so a walk takes the same course however fast
  // the machine is.
  World world{Clock::Source::Manual};
  Physics& physics = Physics::of(world);
  NavAgent* walker = nullptr;

  WalkTest() {
    // The classes and the sources must be set up before the village is cloned, since its objects
    // are built from them.
    registerPhysicsClasses();
    registerNavigationClasses();
    RenderSystem::registerComponents();
    const auto read = [](const std::string& path) { return readFile(CLIENT_CONTENT "/builtin/" + path); };
    setAssetSource(read);
    shareFiles(read);
    world.templates().setSource([read](const std::string& name) { return read(name + ".json"); });
    world.clone(*world.templates().find("places/GalleryVillage"));
    walker = world.create("Walker")->add<NavAgent>();
    walker->speed = 2;
    world.step(0.1f, 0);
  }
  // The assets are held outside the world and would otherwise outlast the test.
  ~WalkTest() override { dropAllAssets(); }

  // Looks from 1 above the place to 0.6 below it, so a small error in height is forgiven but a
  // distant floor isn't taken for the ground. A miss fails the test and counts as height 0.
  float groundAt(Vec3 place) {
    const auto hit = physics.raycast({place + kUp, -kUp}, 1.6f, kStanding);
    EXPECT_TRUE(hit) << "no ground at " << place.x << " " << place.z;
    return hit ? hit->point.y : 0;
  }

  // Walks there; answers the highest step on the way.
  float walk(Vec3 from, Vec3 to) {
    const NavPath path = Navigation::of(world).findPath(from, to);
    EXPECT_EQ(path.status, NavPath::Status::Complete);
    walker->object().setPosition(from);
    if (!walker->setDestination(to)) return 0;
    float highest = groundAt(from), before = highest;
    // The limit ends the loop if the walker gets stuck: 2000 steps of 0.05 make 100 seconds,
    // enough for about 200 units at a speed of 2.
    for (int i = 0; i < 2000 && walker->remainingDistance() > 0; ++i) {
      world.step(0.05f, 0);
      const Vec3 at = walker->object().position();
      const float ground = groundAt(at);
      EXPECT_NEAR(ground, at.y, 0.3f) << at.x << " " << at.z;
      EXPECT_LT(std::abs(ground - before), 0.3f) << "a step that nobody can climb at " << at.x << " " << at.z;
      const auto inTheWay =
          physics.overlapBox(Vec3(at.x, ground + 0.55f, at.z), {0.08f, 0.25f, 0.08f}, kNoRotation, kObstacles);
      EXPECT_TRUE(inTheWay.empty()) << "walks through something at " << at.x << " " << at.z;
      before = ground;
      highest = std::max(highest, ground);
    }
    EXPECT_NEAR(glm::distance(walker->object().position(), to), 0, 0.5f);
    return highest;
  }
};

TEST_F(WalkTest, FromTheTentsUpTheStepsAndOverTheBridge) {
  const Vec3 tents(-12, 0, -11), terrace(5, 0.8f, 12), meadow(17, 0, 5);
  EXPECT_NEAR(walk(tents, terrace), 0.8f, 0.15f);
  // The brook can't be waded, so the way leads over the bridge.
  EXPECT_GT(walk(terrace, meadow), 0.2f);
  // Both ends lie at height 0, so the height must have been gained on the way between them.
  EXPECT_GT(walk(meadow, tents), 0.2f);
}

TEST_F(WalkTest, NobodyGetsIntoTheHouseOrTheBrook) {
  const Navigation& ways = Navigation::of(world);
  // Asks for walkable ground within the given distance of a spot; inside the house and in the
  // brook there must be none.
  EXPECT_FALSE(ways.nearest({-6.5f, 0, 7}, 0.8f));
  EXPECT_FALSE(ways.nearest({13, -0.4f, 8}, 0.4f));
  EXPECT_TRUE(ways.nearest({8.5f, -0.2f, -6}, 0.3f)) << "the pond is there to swim";
  // The line runs at height 1 from outside into the house, so it must meet a wall.
  EXPECT_TRUE(physics.lineHits({-6.5f, 1, 0}, {-6.5f, 1, 7}, layerMask(14)));
  // Looking down from above the pond, the first thing hit must be on the water's layer and not the
  // ground below.
  EXPECT_EQ(physics.raycast({{8.5f, 5, -6}, -kUp}, 9, kStanding)->collider->object().layer(), 4);
}

}  // namespace
