/*
 * Walks the local player in and out of portals in a small simulated world and checks when a
 * departure begins and what a failed one leaves behind. The fixture's scene builder just records
 * the requested name, so a departure can be read from a string. Tests place the player, let time
 * pass, and in the networked case feed a hand-made reply through the client's packet queue. Much
 * of the state involved is static, so the fixture resets stage and tent before each test and takes
 * the connection down afterwards.
 */
#include <gtest/gtest.h>

#include "net/socket/async_update.h"
#include "net/socket/client.h"
#include "net/socket/packet_process.h"
#include "net/socket/protocol.h"
#include "tests/village/props/prop_world.h"
#include "village/actors/mmo_actor_controller.h"
#include "village/actors/mmo_actor_local_player.h"
#include "village/actors/mmo_prop_button.h"
#include "village/common/my_room_entry.h"
#include "village/props/mmo_portal.h"

namespace client {
namespace {

using engine::Vec3;

struct PortalTest : testing::Test, PropWorld {
  static constexpr int kPlayground = 16;

  // The player has to exist before SetPlayer can hand it to the controller, so the stage creates
  // it first. The builder lambda stores the name and then yields true through the comma operator,
  // which reports the scene as built.
  PortalTest() {
    ground({0, 0, 0}, {40, 40});
    findWays();
    stage().CreateLocalPlayerActor(1);
    control = place(R"({"name": "Control", "MMOActorController": {}})").get<MMOActorController>();
    MMOActorController::SetPlayer(MMOActorManager::ms_kLocalPlayer.get());
    world.setSceneBuilder([this](engine::World&, const std::string& name) { return scene = name, true; });
    PacketProcess::LeaveTent();
    MMOActorManager::ms_iNowStage = 0;
    MMOActorManager::ms_iNextScenePortal = 0;
  }
  // Both connection states are static and would otherwise carry over into the next test.
  ~PortalTest() override {
    Client::m_RealTimeConnected = false;
    AsyncUpdate::DisableRealTimeNetwork(true);
  }

  // A round of 1 around (5, 0, 0).
  MMOPortal& portal(const std::string& more) {
    // The text in `more` lands inside the open MMOPortal object, and the closing braces follow it.
    // It can therefore also close that component and open another one, as long as it leaves the
    // last one open.
    return *place(R"({"name": "Portal", "at": [5, 0, 0], "MMOPortal": {"portalRange": 1, )" + more + "}}")
                .get<MMOPortal>();
  }
  void put(Vec3 position) { MMOActorManager::ms_kLocalPlayer->SetPosImm3(position); }
  void goOnline() {
    AsyncUpdate::EnableRealTimeNetwork(eConnectTarget::Village);
    PacketProcess::Register(eConnectTarget::Village);
    Client::m_RealTimeConnected = true;
  }
  // Queues the reply and parses it in the same call, so its effects can be checked as soon as this
  // returns.
  static void answer(std::int32_t result) {
    Packet packet(Protocol::CLIENT_ROOM_CHANGE_ACK);
    WriteMessage(packet, message::Single<std::int32_t>{result});
    Client::GetQueue().Add(packet.Seal());
    PacketProcess::PacketParsing();
  }

  engine::Ref<MMOActorController> control;
  std::string scene;
};

// The player is already inside when the portal appears, and four seconds there start nothing.
// After a visit to the origin, 5 away, the return to x = 5.5 is 0.5 from the centre, within the
// range of 1, and departs within a tenth of a second.
TEST_F(PortalTest, WhoArrivesInItHasToLeaveItFirst) {
  put({5, 0, 0});
  portal(R"("targetStage": 16, "targetPortal": 2)");
  run(4);
  put(Vec3(0));
  run(0.1f);
  EXPECT_EQ(scene, "");
  put({5.5f, 0, 0});
  run(0.1f);
  EXPECT_EQ(scene, "Playground");
  EXPECT_EQ(MMOActorManager::ms_iNowStage, kPlayground);
  EXPECT_EQ(MMOActorManager::ms_iNextScenePortal, 2);
}

TEST_F(PortalTest, WhoTapsItsPictureNeedNotLeaveItFirst) {
  put({5, 0, 0});
  // Closes MMOPortal after the stage and leaves MMOPropButton open for portal() to close. The
  // player stands at the button already, so its distance of 0.3 is met without a walk.
  const char* button = R"("targetStage": 16}, "MMOPropButton": {"m_fExcuteDistance": 0.3, "m_funcOnButton": "Enter")";
  const MMOPortal& portal = this->portal(button);
  run(1);
  EXPECT_EQ(scene, "");
  control->TargetPropButton(portal.object().get<MMOPropButton>());
  run(0.1f);
  EXPECT_EQ(scene, "Playground");
}

// Runs four cases, tent or not and refused or cut off. Each one fills the static state with
// telling values, lets a departure overwrite them, and expects the same values back after the
// failure.
TEST_F(PortalTest, ARefusedOrLostDepartureLeavesNoTrace) {
  enum { Refused, CutOff };
  for (const bool tent : {false, true}) {
    for (const int end : {Refused, CutOff}) {
      SCOPED_TRACE(testing::Message() << "tent " << tent << ", end " << end);
      MMOActorManager::ms_iNowStage = 2;
      const std::int32_t next = tent ? 2 : -2;  // the way back from a tent
      PacketProcess::g_iNextScene = next;
      PacketProcess::ms_bInTent = tent;
      PacketProcess::ms_lTentSeq = tent ? 9 : 0;
      MMOActorManager::ms_iNextScenePortal = 3;
      goOnline();
      MMOPortal& portal = this->portal(tent ? R"("isTent": true)" : R"("targetStage": 16, "targetPortal": 1)");
      run(3.1f);
      put({5, 0, 0});
      run(0.1f);
      // The departure changes all this before any answer has come: the next scene is set, the tent
      // flag dropped and the controls locked. These are the changes that have to be undone.
      EXPECT_EQ(PacketProcess::g_iNextScene, tent ? 2 : kPlayground);
      EXPECT_FALSE(PacketProcess::ms_bInTent);
      EXPECT_FALSE(control->GetEnable());
      AsyncUpdate::StopActionCheckTime();  // the last step's echo
      run(0.1f);
      EXPECT_TRUE(AsyncUpdate::ms_bCheckActionTime) << "silence is noticed";

      if (end == Refused) {
        answer(-1);
      } else {
        AsyncUpdate::DisableRealTimeNetwork(false);
        run(0.1f);
      }
      EXPECT_TRUE(control->GetEnable());
      EXPECT_EQ(PacketProcess::g_iNextScene, next);
      EXPECT_EQ(PacketProcess::ms_bInTent, tent);
      EXPECT_EQ(PacketProcess::ms_lTentSeq, tent ? 9 : 0);
      EXPECT_EQ(MMOActorManager::ms_iNextScenePortal, 3);
      // The player still stands at the portal's centre, so four quiet seconds show that a failed
      // departure isn't tried again by itself.
      run(4);
      EXPECT_TRUE(control->GetEnable()) << "it lets go of who stands in it";
      EXPECT_EQ(scene, "");
      // The next round needs a player outside and no older portal at the same place, hence the
      // immediate destruction.
      put(Vec3(0));
      portal.object().destroyNow();
    }
  }
}

// No connection is opened here. The stage was 0 after the constructor and is -1 once the tent
// portal has been placed. Stepping in ends with the player back near the origin, the controls free
// and the tent flag still set.
TEST_F(PortalTest, AnOwnerWhoCannotBeAskedStaysInTheTent) {
  PacketProcess::ms_bInTent = true;
  PacketProcess::ms_lTentSeq = 1;
  portal(R"("isTent": true)");
  EXPECT_EQ(MMOActorManager::ms_iNowStage, -1);
  run(3.1f);
  put({5, 0, 0});
  run(3);
  EXPECT_EQ(scene, "");
  EXPECT_TRUE(control->GetEnable());
  EXPECT_LT(levelDistance(MMOActorManager::ms_kLocalPlayer->object().position(), Vec3(0)), 0.1f);
  EXPECT_TRUE(PacketProcess::ms_bInTent);
}

TEST_F(PortalTest, AGateToAGameOpensAfterAWhile) {
  place(R"({"name": "Gate", "MMOGamePortal": {"m_strSceneName": "Sandbox", "m_fRange": 4,
      "m_iActorManagerReturnPortalTargetIndex": 5}})");
  run(2.9f);
  EXPECT_EQ(scene, "");
  run(0.2f);
  EXPECT_EQ(scene, "Sandbox");
  EXPECT_EQ(MMOActorManager::ms_iNextScenePortal, 5);
}

}  // namespace
}  // namespace client
