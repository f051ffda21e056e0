/*
 * Tests the ghosts of the village in a bare world, from scenes written as text. place() reads a
 * tree together with a blackboard, and ghost() wraps a list of actions into such a tree. The tests
 * then step the world and compare position, alpha, flags and activity with what the list asks for.
 * Flags on the blackboard and the time of day are shared state, which can wake or hide a ghost
 * without a step of the world.
 */
#include <gtest/gtest.h>

#include <string>

#include "engine/physics/classes.h"
#include "engine/render/camera.h"
#include "engine/render/render_system.h"
#include "engine/scene/tree_reader.h"
#include "tests/village/actors/actor_world.h"
#include "village/actors/mmo_actor_local_player.h"
#include "village/actors/mmo_actor_manager.h"
#include "village/ghosts/classes.h"
#include "village/ghosts/mmo_ceiling_ghost.h"
#include "village/sky/mmo_time_of_day.h"

namespace client {
namespace {

using engine::Vec3;

struct GhostTest : testing::Test, ActorWorld {
  GhostTest() {
    engine::RenderSystem::registerComponents();
    engine::registerPhysicsClasses();
    RegisterVillageGhostClasses();
    // The time of day is static, so what an earlier test left is dropped before the night begins;
    // false stands for night. The destructor drops it again.
    MMOTimeOfDay::Forget();
    MMOTimeOfDay::Change(false, eMMOWeather::Default);
  }
  ~GhostTest() override { MMOTimeOfDay::Forget(); }

  // The board is read first, so the last root is the tree's own object. That is the one returned.
  engine::SceneObject& place(const std::string& tree) {
    EXPECT_TRUE(engine::readScene(world, R"({"children": [{"name": "Board", "MMOGhostBlackboard": {}}, )" + tree + "]}",
                                  "scene"));
    return *world.roots().back();
  }
  // More fields go in front of actionData, so a text in more has to end with a comma.
  engine::SceneObject& ghost(const std::string& actions, const std::string& more = {}) {
    return place(R"({"name": "Ghost", "MMOGhostActor": {"blackboard": "/Board", "speed": 1, )" + more +
                 R"("actionData": [)" + actions + "]}}");
  }
};

TEST_F(GhostTest, DoesItsListStepByStepAndGoes) {
  engine::SceneObject& object = ghost(R"({"type": "SetAlpha", "value": 0.5}, {"type": "Warp", "position": [1, 0, 0]},
      {"type": "Move", "offset": [0, 0, 2], "speedMultiplier": 2, "rotate": true},
      {"type": "FadeOut", "duration": 1}, {"type": "SetFlag", "flagID": 3, "flagValue": 7})");
  auto& who = *object.get<MMOGhostActor>();
  world.step(0.1f);
  EXPECT_EQ(object.position(), Vec3(0)) << "one step a frame";
  world.step(0.1f);
  EXPECT_EQ(object.position(), Vec3(1, 0, 0));
  // Speed 1 times the multiplier 2 covers the 2 units in one second; 1.05 leaves a frame of 0.05
  // to spare.
  run(1.05f, 0.05f);
  EXPECT_EQ(object.position(), Vec3(1, 0, 2));
  run(0.3f, 0.05f);
  // The fade starts at an alpha of 0.5. It must still be visible after these 0.3 seconds and gone
  // after 0.5 more, before its full duration of 1 is over.
  EXPECT_GT(who.GetAlpha(), 0.1f);
  run(0.5f, 0.05f);
  EXPECT_EQ(who.GetAlpha(), 0);
  EXPECT_FALSE(object.active());
  // The flag comes last in the list, so the ghost has finished its steps although it is hidden.
  EXPECT_TRUE(who.CheckFlag(3, 7, MMOGhostBlackboard::eFlagOperator::Equal));

  // Place and alpha are checked without a step in between, so activating alone must reset both.
  object.setActive(true);
  EXPECT_EQ(object.position(), Vec3(0)) << "it begins anew where it came from";
  EXPECT_EQ(who.GetAlpha(), 0.5f) << "and is never seen as anything else than its list says";
  // Here too nothing steps: the change to day itself hides the ghost and clears the flag.
  MMOTimeOfDay::Change(true, eMMOWeather::Default);
  EXPECT_FALSE(object.active());
  EXPECT_TRUE(who.CheckFlag(3, 0, MMOGhostBlackboard::eFlagOperator::Equal)) << "a new day forgets";
}

TEST_F(GhostTest, WaitsForAFlag) {
  engine::SceneObject& object =
      ghost("", R"("activeFlagID": 1, "activeFlagValue": 2, "activeFlagOperator": "GreaterEqual", )");
  auto* board = world.findObject("Board")->get<MMOGhostBlackboard>();
  EXPECT_FALSE(object.activeSelf());
  // The flag goes from unset to 1 and then 2. Only 2 meets GreaterEqual 2, and the ghost wakes
  // within SetFlag().
  board->SetFlag(1, 1);
  EXPECT_FALSE(object.activeSelf());
  board->SetFlag(1, 2);
  EXPECT_TRUE(object.activeSelf());

  // There are three keys but two values, so key 5 has none and must read as 0. The sum 2 * 100 + 3
  // * 10 + 0 = 230 checks all three at once.
  const auto& known = *place(R"({"name": "Known", "MMOGhostBlackboard":
      {"m_dicFlag": {"keyData": [1, 4, 5], "valueData": [2, 3]}}})")
                           .get<MMOGhostBlackboard>();
  EXPECT_EQ(known.GetFlag(1) * 100 + known.GetFlag(4) * 10 + known.GetFlag(5), 230);
}

TEST_F(GhostTest, MeetsOnlyWhoSeesIt) {
  engine::SceneObject* camera = world.create("Camera");
  camera->add<engine::Camera>();
  place(R"({"name": "View", "at": [0, 1, -6], "Camera": {"main": true}})");
  auto& who =
      *ghost(R"({"type": "WaitForPlayer", "value": 3}, {"type": "Follow", "duration": 2})").get<MMOGhostActor>();
  auto& player = actor<MMOActorLocalPlayer>({0, 0, 5});
  MMOActorManager::ms_kLocalPlayer = &player;
  const auto meets = [&](Vec3 place) {
    player.SetPosImm3(place);
    run(0.25f);  // it looks only now and then
    return who.EncounterPlayer(3);
  };
  EXPECT_FALSE(meets({0, 0, 5}));
  // The bush covers x from 0.8 to 1.2, between the ghost at 0 and the player at 2. The distance of
  // 2 is within reach both times, so only the bush makes the difference.
  engine::SceneObject& bush = box({1, 0.5f, 0}, Vec3(0.4f), CommonActorUnitValue::g_iPropLayer);
  EXPECT_FALSE(meets({2, 0, 0})) << "behind a bush";
  bush.destroyNow();
  EXPECT_TRUE(meets({2, 0, 0}));
  run(1);
  // Having met the player, the ghost goes on to its Follow action and must move towards x 2.
  EXPECT_GT(who.object().position().x, 0.5f);
}

TEST_F(GhostTest, TheCeilingGhostNeverRunsOutOfIdeas) {
  engine::SceneObject& object = place(R"({"name": "Ghost", "MMOCeilingGhost": {"blackboard": "/Board",
      "patternWeight": [0, 0, 0, 0, 0, 0, 0, 1], "hairFX": ["Hair"], "ceilingBounds": ["Ceiling"], "moveUpOffset": 1},
      "children": [{"name": "Hair"}, {"name": "Ceiling", "at": [0, 3, 0], "BoxCollider": {"size": [4, 0.1, 4]}}]})");
  auto& who = *object.get<MMOCeilingGhost>();
  EXPECT_FALSE(object.find("Hair")->activeSelf());
  world.step(0.01f);
  // The ceiling at 3 and the moveUpOffset of 1 make 4.
  EXPECT_NEAR(object.position().y, 4, 0.1f) << "hidden above";
  run(0.2f);
  EXPECT_TRUE(object.active() && object.find("Hair")->activeSelf());
  // Patterns count from 1, and 0 and 9 are refused below. Each gets a second to run, and the ghost
  // must not go inactive in it.
  for (int pattern = 1; pattern <= MMOCeilingGhost::kPatternCount; ++pattern) {
    EXPECT_TRUE(who.SetPattern(pattern)) << pattern;
    run(1);
    EXPECT_TRUE(object.active()) << pattern;
  }
  EXPECT_FALSE(who.SetPattern(0) || who.SetPattern(9));
}

}  // namespace
}  // namespace client
