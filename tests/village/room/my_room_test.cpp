/*
 * Brings the player into a room and out again by its two ways, the door for the village and the
 * console for the lobby. The static name of the former scene picks the way in, so it is set before
 * the room is read. The room is built ahead of the avatar to show that it waits; after that the
 * tests advance time in pieces and compare the player's place, the controls and the scene that was
 * asked for.
 */
#include "village/room/my_room.h"

#include <gtest/gtest.h>

#include "engine/files/preferences.h"
#include "tests/village/props/prop_world.h"
#include "ui/window_manager.h"
#include "village/actors/mmo_actor_controller.h"
#include "village/actors/mmo_actor_local_player.h"
#include "village/room/classes.h"

namespace client {
namespace {

using engine::Vec3;

// A floor with the door at its edge and the console in its middle.
struct MyRoomTest : testing::Test, PropWorld {
  // The stage is made without a player, because enter() creates it later, once the room has been
  // seen waiting.
  MyRoomTest() {
    RegisterVillageRoomClasses();
    RecvGlobalData::Instance().m_strID = "ann";
    world.setSceneBuilder([this](engine::World&, const std::string& name) { return scene = name, true; });
    ground({0, 0, 0}, {10, 10});
    findWays();
    manager = &stage();
  }

  // For one second there is a room but no avatar: the controls stay locked and both ways out are
  // ignored. Creating the player then starts the arrival, and the short run at the end lets its
  // first frames happen.
  void enter(const std::string& from) {
    MyRoom::g_strFromScene = from;
    control = place(R"({"name": "Control", "MMOActorController": {}})").get<MMOActorController>();
    room = place(R"({"name": "Room", "MyRoom": {"m_kGameButton": "Console", "m_kGame": ["Glow"],
        "m_transWarpOutDir": "Console", "m_transEnterStartPos": "Outside", "m_transEnterEndPos": "Inside",
        "m_objNavLinkOutback": "Way"}, "children": [
        {"name": "Outside", "at": [-4, 0, 0]}, {"name": "Inside", "at": [-2, 0, 0]}, {"name": "Way"},
        {"name": "Console", "at": [2, 0, 2], "turn": [0, 180, 0], "MMOPropButton": {"m_fExcuteDistance": 1},
         "layer": 15, "BoxCollider": {"size": [0.8, 0.8, 0.8], "center": [0, 0.4, 0], "trigger": true}},
        {"name": "Glow", "active": false}]})")
               .get<MyRoom>();
    run(1);
    EXPECT_EQ(MyRoom::g_strFromScene, from) << "it waits for the avatar";
    EXPECT_FALSE(control->GetEnable());
    room->OutMyRoom();
    room->PlayGameBoy();
    EXPECT_EQ(scene, "") << "nobody leaves who hasn't arrived";
    manager->CreateLocalPlayerActor(1);
    run(0.05f);
  }
  Vec3 player() const { return MMOActorManager::ms_kLocalPlayer->object().position(); }
  bool shows(const char* child) const { return room->object().find(child)->active(); }

  engine::Preferences preferences;
  engine::Ref<MMOActorManager> manager;
  engine::Ref<MMOActorController> control;
  engine::Ref<MyRoom> room;
  std::string scene;
};

TEST_F(MyRoomTest, FromTheVillageOneWalksInAndOutByTheDoor) {
  enter("Village");
  EXPECT_LT(levelDistance(player(), {-4, 0, 0}), 0.1f);
  EXPECT_TRUE(shows("Way"));
  EXPECT_FALSE(control->GetEnable());
  run(2.5f);
  EXPECT_LT(levelDistance(player(), {-2, 0, 0}), 0.1f);
  EXPECT_FALSE(shows("Way"));
  EXPECT_TRUE(control->GetEnable());
  room->OutMyRoom();
  run(0.3f);
  EXPECT_FALSE(control->GetEnable());
  EXPECT_EQ(scene, "");
  run(0.3f);
  EXPECT_EQ(scene, "ServerConnect");
}

// The console stands at z = 2 and is turned by 180 degrees, so the jump out of it leads towards
// smaller z. The glow and the locked controls last until the landing.
TEST_F(MyRoomTest, FromTheLobbyOneJumpsOutOfTheConsoleAndBackIntoIt) {
  enter("Lobby");
  EXPECT_TRUE(shows("Glow"));
  EXPECT_FALSE(control->GetEnable());
  EXPECT_TRUE(MMOActorManager::ms_kLocalPlayer->IsJump());
  run(1.5f);
  EXPECT_FALSE(shows("Glow"));
  EXPECT_TRUE(control->GetEnable());
  EXPECT_LT(player().z, 1.9f);
  room->PlayGameBoy();
  EXPECT_TRUE(MMOActorManager::ms_kLocalPlayer->IsJump());
  // Asking for the door during the jump back must not replace the departure under way: the scene
  // requested in the end is the lobby.
  room->OutMyRoom();
  run(0.4f);
  EXPECT_EQ(scene, "");
  run(2);
  EXPECT_EQ(scene, "Lobby");
}

// The lock of the back key outlives the scene.
TEST_F(MyRoomTest, NobodyStandsOnWhereAThingTakesItsTaps) {
  enter("Village");
  run(2.5f);
  // This spot is inside the console's trigger, which reaches from 1.6 to 2.4 in x and z and is 0.8
  // high. Landing at a height of about 0 shows that the trigger doesn't count as ground.
  MMOActorManager::ms_kLocalPlayer->SetPosImm3({2, 0, 1.9f});
  MMOActorManager::ms_kLocalPlayer->DoJump({0, 0, 1}, MMOActorPlayer::kJumpPitch);
  run(1);
  EXPECT_FALSE(MMOActorManager::ms_kLocalPlayer->IsJump());
  EXPECT_LT(levelDistance(player(), {2, 0, 2}), 0.3f);
  EXPECT_NEAR(player().y, 0, 0.05f);
}

TEST_F(MyRoomTest, ATransitionCutShortFreesTheBackKey) {
  enter("Village");
  int pressed = 0;
  WindowManager& windows = *WindowManager::Instance();
  // The function is set anew for each press, so the second result doesn't depend on what became of
  // the first one.
  const auto pressBack = [&] {
    windows.SetEscapeFunc([&pressed] { ++pressed; });
    windows.OnEscape();
  };
  pressBack();
  EXPECT_EQ(pressed, 0);
  // The arrival is still running here. Another scene ends it early, and the back key has to work
  // again although the walk never finished.
  world.loadScene("Logo");
  run(0.05f);
  pressBack();
  EXPECT_EQ(pressed, 1);
}

}  // namespace
}  // namespace client
