/*
 * Plays a day with a pet through the whole client against running servers: meals, taps in the
 * scene, boat rides, the room, the shop and other players' pets. A robot presses buttons and waits
 * for scenes, servers->command acts on the server's side, and a Guest joins the village as another
 * player. The fixture arrives before a test body starts. What is done takes frames to show, so
 * until and frames stand between an action and its check.
 */
#include "engine/render/camera.h"
#include "net/socket/protocol.h"
#include "net/socket/village_messages.h"
#include "net/web/recv_global_data.h"
#include "peers/store/store.h"
#include "pets/mmo_actor_pet.h"
#include "tests/peers/game/guest.h"
#include "tests/village/actors/stages/real_village.h"
#include "ui/window_manager.h"
#include "village/actors/mmo_actor_controller.h"
#include "village/actors/mmo_actor_net_prop.h"
#include "village/actors/mmo_local_prop.h"

namespace client {
namespace {

using namespace message;
using enum Protocol;

float levelDistance(engine::Vec3 a, engine::Vec3 b) { return glm::length(engine::Vec2(a.x - b.x, a.z - b.z)); }

// A player with a kitten in the village.
class PetDayTest : public RealVillageTest {
 protected:
  PetDayTest() : RealVillageTest(Start::LoggedIn) { arrive(); }

  static MMOActorPetBase& pet() { return *player().GetPet(); }
  // GetPet is tested first so that this can be polled while there is no pet; pet() dereferences it
  // at once.
  static bool isEating() { return player().GetPet() && pet().GetCurAniState() == MMO_ACTOR_ANISTATE_EAT; }
  static bool canSteer() { return MMOActorController::Instance()->IsStickEnabled(); }
  void feed() {
    ASSERT_EQ(robot->play("tap OwnPet\ntap Button_Feed"), "");
    ASSERT_TRUE(until(isEating));
    EXPECT_FALSE(canSteer());
  }
};

TEST_F(PetDayTest, AMealHoldsThePlayerAndNothingElseThatDoes) {
  const MMOPetObjectPtr record = RecvGlobalData::Instance().GetEquipMMOPetData();
  // A copy, since the record is shared and its date changes in place once the server has answered.
  const engine::DateTime before = record->m_kFeedDate;
  feed();
  // A second lock is laid over that of the meal. When the meal ends only its own may go, so
  // steering comes back with the release of this one.
  MMOActorController::Instance()->SetLock(eControlLock::Fishing, true);
  EXPECT_TRUE(until([] { return !isEating(); }));
  frames(30);
  EXPECT_FALSE(canSteer()) << "who fishes isn't freed by his pet";
  MMOActorController::Instance()->SetLock(eControlLock::Fishing, false);
  EXPECT_TRUE(canSteer());
  EXPECT_TRUE(until([&] { return record->m_kFeedDate.secondsSince(before) > 0; })) << "the server knows of the meal";

  // Nobody else would end the meal of one that goes.
  feed();
  // The pet goes in mid-meal, so its going has to release the lock: two frames later the player
  // must steer and walk again.
  player().DespawnPet();
  frames(2);
  EXPECT_TRUE(canSteer());
  EXPECT_TRUE(canWalk());
}

// On arrival the gate's sign hangs between camera and avatar.
TEST_F(PetDayTest, WhatIsSeenThereHasTheTap) {
  ASSERT_EQ(robot->play("stage 1\nwait scene SchoolPlayground\nrun 5"), "");
  const auto tap = [this](engine::Vec3 place) {
    std::string where;
    for (int axis = 0; axis < 3; ++axis) where += (axis > 0 ? "," : "") + std::to_string(place[axis]);
    ASSERT_EQ(robot->play("tap " + where + "\nrun 0.4"), "");
  };
  const engine::World& world = application->world();
  const engine::Vec3 eye = engine::Camera::main(world)->object().position();
  const float height = pet().GetCenter().y - pet().object().position().y;
  // Prolongs the line from the camera through place down to the height of the pet's centre, so
  // that one tap meets both. With the eye at 10, place at 2 and the centre at 0.4 the factor is
  // 9.6 / 8 = 1.2, and 10 - 8 * 1.2 = 0.4. To be in front, place has to lie between the two
  // heights.
  const auto hidePetBehind = [&](engine::Vec3 place) {
    const engine::Vec3 behind = eye + (place - eye) * ((eye.y - height) / (eye.y - place.y));
    pet().SetPosImm3({behind.x, 0, behind.z});
  };
  const engine::Vec3 body = player().GetRenderPos() + 0.6f * engine::kUp;
  hidePetBehind(body);
  tap(body);
  EXPECT_FALSE(WindowManager::IsShown(eWindow::PetAction)) << "the avatar hides it";
  EXPECT_FALSE(player().IsPathAlive()) << "beside the sign";

  const engine::Vec3 sign = world.findObject("Way")->position();
  hidePetBehind(sign);
  tap(sign);
  EXPECT_FALSE(WindowManager::IsShown(eWindow::PetAction));
  EXPECT_TRUE(until([] { return player().IsPathAlive(); })) << "the sign leads back";
}

TEST_F(PetDayTest, OnABoatUnderWayItFollowsWithoutFallingOff) {
  ASSERT_EQ(robot->play("stage 2\nwait scene FishingArea\nrun 2\nwalk 0,-7\nwalk 0,1\nwalk Place/Boat\nrun 2"), "");
  const auto sail = [this] {
    // The boat must first lie still, or the wait for driving could be met by the old trip before
    // the command has any effect. The player has to be aboard already, as GetRidingNetProp is
    // dereferenced.
    ASSERT_TRUE(until([] { return !player().GetRidingNetProp()->IsDriving(); }));
    servers->command("vehicle 90000031");
    ASSERT_TRUE(until([] { return player().GetRidingNetProp()->IsDriving(); }));
  };
  sail();
  frames(60);
  for (const float side : {1.0f, -1.0f, 1.0f, -1.0f}) {
    // From one end of the deck to the other.
    const engine::SceneObject& boat = player().GetRidingNetProp()->object();
    // Read anew in each pass because the boat moves on. The two start 1 to either side of the
    // middle, so 2 apart, and being within 1.5 afterwards means that the pet has come closer.
    const engine::Vec3 middle = boat.position() + engine::Vec3(0, 0.5f, 0);
    player().SetPosImm3(middle + side * boat.forward());
    pet().SetPosImm3(middle - side * boat.forward());
    EXPECT_TRUE(pet().FireEvent({.eKind = eMMOActorPetEvent::Follow}));
    frames(90);
    ASSERT_TRUE(player().GetRidingNetProp()) << side;
    EXPECT_TRUE(static_cast<MMOActorPet&>(pet()).IsAboardWithOwner()) << side;
    EXPECT_LT(glm::distance(pet().GetRenderPos(), player().GetRenderPos()), 1.5f) << side;
  }

  // The ways that they go there move on with it, whoever has told them to.
  const auto isAboard = [] { return static_cast<MMOActorPet&>(pet()).IsAboardWithOwner(); };
  for (const auto& [action, state] :
       {std::pair{"Stroke", MMO_ACTOR_ANISTATE_STROKE}, {"Feed", MMO_ACTOR_ANISTATE_EAT}}) {
    const auto isAtIt = [state] { return pet().GetCurAniState() == state; };
    WindowManager::TogglePetAction(&pet());  // the player may stand before it
    ASSERT_EQ(robot->play("tap Button_" + std::string(action)), "");
    ASSERT_TRUE(until(isAtIt)) << action;
    ASSERT_TRUE(until([&] { return !isAtIt(); })) << action;
    EXPECT_TRUE(isAboard()) << action;
  }
  // The former trip may be over by now, and the checks below need a moving boat.
  sail();
  MMOActorController::ms_bTouchMoveMode = true;
  for (const float side : {1.3f, -1.3f}) {
    const engine::SceneObject& boat = player().GetRidingNetProp()->object();
    // A function, not a value: it gives the end of the deck where it is now, while goal keeps the
    // place at the time of the order. The avatar must be within 0.6 of the first though the second
    // has fallen more than 1 behind, so his path was carried along.
    const auto end = [&] { return boat.position() + side * boat.forward(); };
    const engine::Vec3 goal = end();
    MMOActorController::Instance()->TargetPos(goal, true, true);
    ASSERT_TRUE(until([] { return player().IsPathAlive(); }));
    frames(90);
    EXPECT_LT(levelDistance(player().GetRenderPos(), end()), 0.6f);
    EXPECT_GT(levelDistance(goal, end()), 1) << "the boat lies still";
    EXPECT_TRUE(isAboard()) << side;
  }
  MMOActorController::ms_bTouchMoveMode = false;

  // Left behind, it is beside him again.
  pet().SetPosImm3(player().GetRenderPos() + engine::Vec3(11, 0, 0));
  frames(3);
  EXPECT_TRUE(isAboard());
}

TEST_F(PetDayTest, AtHomeItLiesOnItsCushion) {
  ASSERT_EQ(robot->play("tap Group_Buttons/Home\ntap \"Yes\"\nwait scene MyRoom"), "");
  ASSERT_TRUE(until([] { return isThere() && player().GetPet() && pet().IsRidingLocalProp(); }));
  frames(30);
  ASSERT_TRUE(pet().IsRidingLocalProp());
  EXPECT_NEAR(pet().GetHeight(), pet().GetRidingLocalProp()->GetPlayPos(0)->position().y, 0.02f);
}

TEST_F(PetDayTest, ShopAndBagLeaveNothingBehind) {
  const auto countAfterAVisit = [this] {
    const char* visit = "tap Group_Buttons/Pet\nrun 0.5\ntap Button_Info\ntap \"OK\"\nkey Escape\nrun 0.5";
    EXPECT_EQ(robot->play(visit), "");
    WindowManager::OpenPetShop(true, {});
    EXPECT_EQ(robot->play("tap \"Kitten\"\nrun 0.5\nkey Escape\nrun 0.5\nkey Escape\nrun 0.5"), "");
    EXPECT_FALSE(WindowManager::IsShown(eWindow::PetShop));
    return application->world().findAll<engine::Component>(engine::Include::Inactive).size();
  };
  // The first visit may build things that are kept, so the second gives the measure. The
  // comparison is with the eighth: one component left behind by each of the six visits in between
  // and last would show as 6 more.
  countAfterAVisit();
  const std::size_t things = countAfterAVisit();
  for (int i = 0; i < 5; ++i) countAfterAVisit();
  EXPECT_EQ(countAfterAVisit(), things);
}

TEST_F(PetDayTest, WhoComesBackFindsAFriendAndHerPetOnTheirSeat) {
  constexpr std::int32_t kBench = 80000001;
  std::int64_t mina = 0;
  servers->look([&mina](peers::Store& store) {
    mina = store.database.find<std::int64_t>("SELECT idx FROM account WHERE name = 'Mina'").value_or(0);
  });
  const engine::Vec3 seat = MMOActorManager::GetMMOLocalProp(kBench)->GetPlayPos(0)->position();
  peers::Guest guest(ports.village);
  guest.send(CLIENT_FIRST_INFO_REQ, EnterVillage{.idx = mina, .name = "Mina"});
  guest.send(CLIENT_CLICK_PROP_REQ, ClickProp{mina, kBench, 0, seat, false});
  guest.send(CLIENT_MOVE_STOP_REQ, MoveStop{mina, {seat, {}}, MMO_ACTOR_ANISTATE_ACTION_SIT_LOOP});
  // The emoticon goes last: its answer tells that the three messages before it have been dealt
  // with, since one connection keeps their order.
  guest.send(CLIENT_EMOTICON_REQ, Emoticon{mina, 3});
  guest.expect<Emoticon>(CLIENT_EMOTICON_ACK);

  servers->command("cut " + std::to_string(player().GetIdx()));
  ASSERT_EQ(robot->play("wait \"The connection was lost.\"\nrun 0.5"), "");
  const auto friendHere = [mina] { return MMOActorManager::GetMMOActorPlayer(mina); };
  // The Ref becomes empty when the actor is destroyed. Waiting for that keeps the checks below
  // from being met by the friend as she was before the reconnection.
  const engine::Ref<MMOActorPlayer> before = friendHere();
  ASSERT_EQ(robot->play("tap okPopup/Button_Yes"), "");
  ASSERT_TRUE(until([&] { return !before; }));
  ASSERT_TRUE(until([&] { return friendHere() != nullptr && friendHere()->GetPet() != nullptr; }));
  frames(2);
  EXPECT_EQ(friendHere()->GetCurAniState(), MMO_ACTOR_ANISTATE_ACTION_SIT_LOOP);
  EXPECT_TRUE(friendHere()->IsRidingLocalProp());
  EXPECT_TRUE(friendHere()->GetPet()->IsRidingLocalProp());
  EXPECT_LT(glm::distance(friendHere()->GetPet()->GetRenderPos(), seat), 0.1f);
}

TEST_F(PetDayTest, OthersMaySendWhateverPetsTheyLike) {
  constexpr std::int64_t kWild = 77;
  peers::Guest guest(ports.village);
  guest.send(CLIENT_FIRST_INFO_REQ, EnterVillage{.idx = kWild, .name = "Wild", .pose = {player().GetRenderPos(), {}}});
  ASSERT_TRUE(until([] { return MMOActorManager::GetMMOActorPlayer(kWild) != nullptr; }));
  // The emoticon's answer marks that the server has got through what was sent before; the 60
  // frames let the client act on it, so that things are counted at rest.
  const auto settle = [&] {
    guest.send(CLIENT_EMOTICON_REQ, Emoticon{kWild, 3});
    guest.expect<Emoticon>(CLIENT_EMOTICON_ACK);
    for (int i = 0; i < 60; ++i) frame();
  };
  const auto countThings = [this] { return application->world().findAll<engine::Component>().size(); };
  settle();
  const std::size_t things = countThings();
  const std::int32_t own = static_cast<MMOActorPet&>(pet()).GetTableID();

  for (int i = 0; i < 120; ++i) {
    // With 5 forms and 4 actions the 120 rounds go 6 times through all 20 pairs.
    constexpr std::int32_t kForms[] = {201, 99, 204, -1, 1 << 30};  // only two of them exist
    guest.send(CLIENT_PET_EQUIP_REQ, PetEquip{kForms[i % 5], "[ff0000]Rex"});
    guest.send(CLIENT_PET_GROW_REQ, Nothing{});
    const auto action = static_cast<std::uint8_t>(MMO_ACTOR_ACTION_PET1 + i % 4);
    guest.send(CLIENT_ACTION_REQ, Action{kWild, action, {player().GetRenderPos(), {}}, {}, i});
  }
  // The last form doesn't exist, so the guest ends without a pet and the one counted below is the
  // player's own.
  guest.send(CLIENT_PET_EQUIP_REQ, PetEquip{1 << 30, "Rex"});
  settle();
  EXPECT_EQ(application->world().findAll<MMOActorPet>().size(), 1u);
  // Leaves room for 20 things that are kept; one component left by each round would make 120.
  EXPECT_LE(countThings(), things + 20);
  EXPECT_EQ(static_cast<MMOActorPet&>(pet()).GetTableID(), own);
  EXPECT_TRUE(canSteer());
  feed();
}

}  // namespace
}  // namespace client
