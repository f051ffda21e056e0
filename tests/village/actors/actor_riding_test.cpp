/*
 * Checks how actors take seats, leave them, ride on boats, press buttons and keep pets. A seat is
 * asked for with DoLocalPropPlay: with the range check a distant actor first walks there, without
 * it the seat is taken from where the actor stands. The prop and the actor both record the seat,
 * so the tests look at both sides. Boats are moved by hand, one small shift and turn before each
 * frame, and the actor on deck has to follow.
 */
#include <gtest/gtest.h>

#include "engine/scene/tree_reader.h"
#include "tests/village/actors/actor_world.h"
#include "village/actors/mmo_actor_manager.h"
#include "village/actors/mmo_actor_net_prop.h"
#include "village/actors/mmo_actor_pet_base.h"
#include "village/actors/mmo_local_prop.h"
#include "village/actors/mmo_prop_button.h"

namespace client {
namespace {

using engine::Vec3;

// What the pets' library will bring.
class MMOActorPet : public MMOActorPetBase {
 public:
  // Refuses an id of 0, which lets a test see a pet that can't be set up.
  bool InitPet(std::int32_t iPetID) override { return iPetID > 0; }
  bool FireEvent(const Event& kEvent) override {
    events.push_back(kEvent);
    // Refusing to ride makes the owner send Follow next, which the pet test expects as the second
    // event.
    return kEvent.eKind != eMMOActorPetEvent::Ride;
  }
  void GrowUp() override {}
  std::int32_t GetTableID() const override { return 1; }

  std::vector<Event> events;
};

// Takes a seat by itself once it is there.
class Sitter : public MMOActorPlayer {
  void OnArriveTargetLocalProp(MMOLocalProp& kProp, std::uint8_t bySeat, bool bCheckRange) override {
    // Keeps the seat it was sent to. A plain MMOActorPlayer only stops at the prop and needs a
    // second order, as the first test shows.
    DoLocalPropPlay(kProp, bySeat, bCheckRange);
  }
};

class ActorRidingTest : public testing::Test, protected ActorWorld {
 protected:
  // Tests that add walls call findWays again, since these ways know only the bare ground.
  ActorRidingTest() {
    MMOActorManager::ms_fLimitHeight = 5;
    ground({0, 0, 0}, {20, 20});
    findWays();
  }
  MMOLocalProp& bench(Vec3 position) {
    engine::SceneObject* object = world.create("bench");
    object->setPosition(position);
    // Turned by 90 degrees the seat faces along x. With usePlayPosRotation the sitter takes over
    // that direction, so facing and jumping off can be checked by x alone.
    object->setRotation(engine::fromEuler({0, 90, 0}));
    auto* prop = object->add<MMOLocalProp>();
    prop->usePlayPosRotation = true;
    return *prop;
  }
};

TEST_F(ActorRidingTest, WalksToASeatTakesItAndLeavesItForAnother) {
  MMOLocalProp& first = bench({3, 0, 0});
  MMOLocalProp& second = bench({3, 0, 3});
  MMOActorPlayer& ann = actor({0, 0, 0});
  // Three units away is out of range, so this only starts the walk. The same call takes the seat
  // once the actor has arrived.
  ann.DoLocalPropPlay(first, 0, true);
  EXPECT_FALSE(ann.IsRidingLocalProp());
  run(3);
  EXPECT_LT(levelDistance(ann.object().position(), first.object().position()), 0.1f);
  ann.DoLocalPropPlay(first, 0, true);
  run(0.5f);
  EXPECT_EQ(ann.GetRidingLocalProp(), &first);
  EXPECT_EQ(first.GetActors().size(), 1u);
  EXPECT_GT(ann.GetForward().x, 0.99f);

  // Without the range check it changes over at once, and the first seat must be free again.
  ann.DoLocalPropPlay(second, 0, false);
  EXPECT_EQ(ann.GetRidingLocalProp(), &second);
  EXPECT_TRUE(first.GetActors().empty());
  ann.DoLocalPropPlay(second, 9, false);  // a seat that isn't there
  EXPECT_EQ(ann.GetRidingLocalProp(), &second);
  // A destroyed actor must give up its seat, or the prop would keep a pointer to it.
  ann.object().destroy();
  run(0.1f);
  EXPECT_TRUE(second.GetActors().empty());
}

TEST_F(ActorRidingTest, TakesTheChosenSeatAlsoWhereTheWayEndsNearerToAnother) {
  // The wall covers z from 0.7 to 3.7 and with it the seat at 1.5. The way there ends before 0.7,
  // nearer to the front seat at 0, so choosing the nearest seat on arrival would give the wrong
  // one.
  box({0, 1, 2.2f}, {3, 2, 3}, CommonActorUnitValue::g_iWallLayer);
  findWays();
  engine::registerClasses<MMOLocalProp>();
  ASSERT_TRUE(engine::readScene(world,
                                R"({"children": [{"name": "Chairs", "MMOLocalProp": {"playPos": ["Front", "Behind"]},
      "children": [{"name": "Front"}, {"name": "Behind", "at": [0, 0, 1.5]}]}]})",
                                "chairs"));
  auto& chairs = *world.findFirst<MMOLocalProp>();
  Sitter& ann = actor<Sitter>({0, 0, -3});
  for (const int seat : {1, 0, 1}) {
    // Gets up first, so that each round has to walk and choose anew.
    ann.DoGetOffLocalProp();
    ann.DoLocalPropPlay(chairs, static_cast<std::uint8_t>(seat), true);
    run(5);
    EXPECT_EQ(chairs.GetSeatOf(ann), chairs.GetPlayPos(seat)) << seat;
  }
}

TEST_F(ActorRidingTest, JumpsOffAsThePropWants) {
  for (const eGetOffType type : {eGetOffType::Default, eGetOffType::Jump, eGetOffType::Swing, eGetOffType::Pole}) {
    MMOLocalProp& prop = bench({0, 0, 0});
    prop.getOffType = type;
    prop.getOffPower = 5;
    prop.getOffAnimation = MMO_ACTOR_ANISTATE_HANG_JUMP;
    MMOActorPlayer& ann = actor({0, 0, 0});
    ann.DoLocalPropPlay(prop, 0, false);
    run(0.5f);
    // Tilts the swing while the actor sits on it. Once off, the actor must be upright again.
    if (type == eGetOffType::Swing)
      prop.object().setRotation(prop.object().rotation() * engine::fromEuler({-30, 0, 0}));
    ann.PlayAction(MMO_ACTOR_ACTION_GETOFF_LOCAL_PROP, Vec3(0), 0);
    EXPECT_FALSE(ann.IsRidingLocalProp());
    EXPECT_EQ(ann.IsJump(), type != eGetOffType::Default);
    run(3);
    EXPECT_EQ(ann.GetCurAniState(), MMO_ACTOR_ANISTATE_IDLE);
    EXPECT_NEAR(ann.object().position().y, 0, 0.01f);
    EXPECT_GT((ann.GetRenderPose().rotation * engine::kUp).y, 0.99f) << "a swing was aslant";
    if (type == eGetOffType::Default) {
      // The default way off leaves the actor where it sat, the others carry it along x, where the
      // bench faces.
      EXPECT_LT(levelDistance(ann.object().position(), Vec3(0)), 0.01f);
    } else {
      EXPECT_GT(ann.object().position().x, 0.5f) << static_cast<int>(type);
    }
  }
}

TEST_F(ActorRidingTest, WhoGetsUpFromAChairStandsOnTheFloorBesideIt) {
  // The pillar takes the ways from under the chair, so getting up has to look for a place beside
  // it. Half its width is 0.2, the least distance expected at the end.
  box({0, 1.5f, 0}, {0.4f, 3, 0.4f}, CommonActorUnitValue::g_iWallLayer);  // nobody walks there
  findWays();
  MMOLocalProp& chair = bench({0, 0.3f, 0});
  chair.getOffPower = 5;
  for (const bool lineBroke : {false, true}) {
    chair.getOffType = lineBroke ? eGetOffType::Jump : eGetOffType::Default;
    MMOActorPlayer& ann = actor({2, 0, 0});
    ann.DoLocalPropPlay(chair, 0, false);
    run(0.5f);
    if (lineBroke) {
      ann.SetRotImm3(engine::fromEuler({-60, 90, 0}));  // as on a swing
      // Leaves without the action the others are told of. So there is no jump although the chair
      // asks for one, and the pose is upright and near the floor at once, before any frame has
      // run.
      ann.LeaveSeat();
      EXPECT_GT((ann.GetRenderPose().rotation * engine::kUp).y, 0.99f);
      EXPECT_FALSE(ann.IsJump()) << "nobody else would see it";
      EXPECT_LT(ann.GetRenderPose().position.y, 0.2f) << "that is what the server is told";
    } else {
      ann.PlayAction(MMO_ACTOR_ACTION_GETOFF_LOCAL_PROP, Vec3(0), 0);
    }
    EXPECT_FALSE(ann.IsRidingLocalProp());
    run(1);
    EXPECT_EQ(ann.GetCurAniState(), MMO_ACTOR_ANISTATE_IDLE);
    EXPECT_NEAR(ann.object().position().y, 0, 0.05f);
    EXPECT_GT(levelDistance(ann.object().position(), Vec3(0)), 0.2f);
  }
}

TEST_F(ActorRidingTest, AShortPushOfTheStickLeadsFromAChairToTheFloor) {
  // The seat's top is at 0.4 and the wall removes the ways around it, so an actor could be left
  // standing on the chair.
  box({0, 0.2f, 0}, {1, 0.4f, 1}, CommonActorUnitValue::g_iLocalPropLayer);
  box({0, 1.5f, 0}, {1, 3, 1}, CommonActorUnitValue::g_iWallLayer);
  findWays();
  for (const float seconds : {0.0f, 0.1f, 0.2f, 0.4f}) {
    MMOLocalProp& chair = bench({0, 0.4f, 0});
    MMOActorPlayer& ann = actor({0, 0.4f, 0});
    ann.DoLocalPropPlay(chair, 0, false);
    run(0.5f);
    ann.PlayAction(MMO_ACTOR_ACTION_GETOFF_LOCAL_PROP, Vec3(0), 0);
    ASSERT_TRUE(ann.SetAgentTargetPos({2, 0, 0}, false));
    // At walking pace the longest push covers 0.4 units, less than the 0.5 from the seat's middle
    // to its edge. Letting go so early must still end on the floor.
    run(seconds);
    ann.DoMoveStopAndStopPathFind();
    run(1);
    EXPECT_NEAR(ann.object().position().y, 0, 0.05f) << seconds;
  }
}

TEST_F(ActorRidingTest, AnOrderToWalkThatCrossesTheSeatGetsItOff) {
  box({0, 0.2f, 0}, {1, 0.4f, 1}, CommonActorUnitValue::g_iLocalPropLayer);
  box({0, 1.5f, 0}, {1, 3, 1}, CommonActorUnitValue::g_iWallLayer);
  findWays();
  MMOLocalProp& chair = bench({0, 0.4f, 0});
  MMOActorPlayer& ann = actor({1, 0, 0});
  // The second order comes while the actor already sits there and must leave it exactly on the
  // seat.
  for (int taps = 0; taps < 2; ++taps) {
    ann.SetActionPos({1, 0, 0});
    ann.DoLocalPropPlay(chair, 0, false);
    run(0.3f);
    EXPECT_EQ(ann.object().position(), chair.object().position()) << taps;
  }
  // No order to get off is given: the walk alone has to free the seat.
  ASSERT_TRUE(ann.SetAgentTargetPos({2, 0, 0}, false));
  run(0.1f);
  ann.DoMoveStopAndStopPathFind();
  run(1);
  EXPECT_FALSE(ann.IsRidingLocalProp());
  EXPECT_NEAR(ann.object().position().y, 0, 0.05f);
}

TEST_F(ActorRidingTest, WhoHasSlidDownLeavesTheTopToTheNextOne) {
  MMOLocalProp& slide = bench({0, 0, 0});
  MMOActorPlayer& ann = actor({1.5f, 0, 0});
  MMOActorPlayer& ben = actor({0, 0, 1});
  ann.DoLocalPropPlay(slide, 0, false);
  // There is one place at the top and it is taken, so this order has no effect.
  ben.DoLocalPropPlay(slide, 0, false);
  EXPECT_FALSE(ben.IsRidingLocalProp()) << "she has only just sat down";
  // Pushes her down the slide. She still rides it afterwards, but the top is free for the next
  // one.
  ann.DoForce(engine::kForward, 0, 3, 2, false);
  run(2);
  ben.DoLocalPropPlay(slide, 0, false);
  EXPECT_TRUE(ann.IsRidingLocalProp() && ben.IsRidingLocalProp());
}

// A jump in the seat ends in it.
TEST_F(ActorRidingTest, StaysOnTheSeatThroughAJump) {
  MMOLocalProp& prop = bench({0, 0, 0});
  MMOActorPlayer& ann = actor({0, 0, 0});
  ann.DoLocalPropPlay(prop, 0, false);
  run(0.2f);
  ann.PlayAction(MMO_ACTOR_ACTION_JUMP, Vec3(0), 0);
  run(2);
  EXPECT_FALSE(ann.IsJump());
  EXPECT_EQ(ann.GetRidingLocalProp(), &prop);
  // Stopping a walk must not replace a sitter's animation by the idle one.
  ann.ChangeAniState(MMO_ACTOR_ANISTATE_RIDE_SWING, true);
  ann.DoMoveStopAndStopPathFind();
  EXPECT_EQ(ann.GetCurAniState(), MMO_ACTOR_ANISTATE_RIDE_SWING);
}

TEST_F(ActorRidingTest, ABoatTakesAlongWhoStandsOnItUntilTheyHaveNoGround) {
  engine::SceneObject& deck = ground({0, 0.3f, 0}, {4, 4}, CommonActorUnitValue::g_iNetPropLayer);
  auto* boat = deck.add<MMOActorNetProp>();
  boat->ePropType = eMMONetProp::MMO_NET_PROP_VEHICLE;
  MMOActorPlayer& ann = actor({0, 0.3f, 1});
  run(0.1f);
  ASSERT_EQ(ann.GetRidingNetProp(), boat);
  // After 90 frames the deck has moved 1.8 along x and turned by 90 degrees. The actor stood 1
  // unit from the middle along z, and the turn brings that to 1 unit along x.
  for (int i = 1; i <= 90; ++i) {
    boat->SetPosImm3(boat->GetRenderPos() + Vec3(0.02f, 0, 0));
    boat->SetRotImm3(engine::fromEuler({0, static_cast<float>(i), 0}));
    world.step(1 / 60.0f);
  }
  EXPECT_LT(glm::distance(ann.object().position(), deck.position() + Vec3(1, 0.1f, 0)), 0.05f);
  EXPECT_GT(ann.GetForward().x, 0.99f);
  ann.SetPosImm3({-5, 0, 0});  // on the quay it still counts
  run(0.1f);
  EXPECT_EQ(ann.GetRidingNetProp(), boat);
  // The boat isn't given up for a mere change of place but when the ground is gone, as in a jump.
  ann.DoJump(Vec3(0), MMOActorPlayer::kJumpPitch);
  run(0.3f);
  EXPECT_EQ(ann.GetRidingNetProp(), nullptr);
}

TEST_F(ActorRidingTest, AWayOnADeckTurnsAndMovesWithIt) {
  ground({0, 0, 0}, {40, 40}, CommonActorUnitValue::g_iWaterLayer);
  findWays();
  // Added after findWays, so the ways on the deck don't come from there. Its top is at 0.2 + 0.3 =
  // 0.5, where the actor starts.
  engine::SceneObject& hull = box({0, 0.2f, 0}, {2, 0.6f, 4}, CommonActorUnitValue::g_iNetPropLayer);
  auto* boat = hull.add<MMOActorNetProp>();
  boat->ePropType = eMMONetProp::MMO_NET_PROP_VEHICLE;
  MMOActorPlayer& ann = actor({0, 0.5f, -1.5f});
  run(0.1f);
  ASSERT_TRUE(ann.SetAgentTargetPos({0, 0.5f, 1.5f}, false));
  // In 4 seconds the boat goes 7.2 units and turns by 120 degrees, while the walk of 3 units takes
  // 3 seconds. The goal was given as a place in the world but has to be kept as one on the deck,
  // so the actor arrives at the hull's own (0, 0, 1.5).
  for (int i = 1; i <= 240; ++i) {
    boat->SetPosImm3(boat->GetRenderPos() + Vec3(0.03f, 0, 0));
    boat->SetRotImm3(engine::fromEuler({0, 0.5f * static_cast<float>(i), 0}));
    world.step(1 / 60.0f);
    ASSERT_TRUE(ann.IsOnDeck()) << i;
  }
  EXPECT_FALSE(ann.IsPathAlive());
  EXPECT_LT(levelDistance(ann.object().position(), hull.toWorld({0, 0, 1.5f})), 0.1f);

  // Off it there are the usual ones.
  ASSERT_TRUE(ann.SetAgentTargetPos(hull.position() + Vec3(5, 0, 0), false));
  run(6);
  EXPECT_FALSE(ann.IsOnDeck());
}

TEST_F(ActorRidingTest, ABoatLiftsASwimmerWhoRestsInItsWay) {
  ground({30, 0.2f, 0}, {20, 20}, CommonActorUnitValue::g_iWaterLayer);
  engine::SceneObject& hull = box({24, 0.4f, 0}, {2, 0.6f, 4}, CommonActorUnitValue::g_iNetPropLayer);
  auto* boat = hull.add<MMOActorNetProp>();
  boat->ePropType = eMMONetProp::MMO_NET_PROP_VEHICLE;
  MMOActorPlayer& ann = actor({28, 0.2f, 0});
  run(0.2f);
  ASSERT_EQ(ann.GetCurAniState(), MMO_ACTOR_ANISTATE_SWIM_IDLE);
  // The hull's front starts at x = 25 and reaches the swimmer at 28 after 120 of the 300 frames.
  // From then on the swimmer has to stand on top, at 0.4 + 0.3 = 0.7, and be carried along instead
  // of being passed through.
  for (int i = 0; i < 300; ++i) {
    boat->SetPosImm3(boat->GetRenderPos() + Vec3(0.025f, 0, 0));
    world.step(1 / 60.0f);
  }
  EXPECT_EQ(ann.GetRidingNetProp(), boat);
  EXPECT_EQ(ann.GetCurAniState(), MMO_ACTOR_ANISTATE_IDLE);
  EXPECT_NEAR(ann.object().position().y, 0.7f, 0.02f);
  EXPECT_LT(levelDistance(ann.object().position(), hull.position()), 1.2f);
}

TEST_F(ActorRidingTest, AButtonIsChosenOnceAndWorksFromNearby) {
  const auto button = [this](Vec3 position) {
    auto* made = world.create("button")->add<MMOPropButton>();
    made->object().setPosition(position);
    return made;
  };
  MMOPropButton* near = button({0.7f, 0, 0});
  MMOPropButton* far = button({0.8f, 0, 0});
  int pressed = 0;
  for (MMOPropButton* each : {near, far}) each->GetOnButton().handlers.add([&pressed] { ++pressed; });
  MMOActorPlayer& ann = actor({0, 0, 0});
  for (MMOPropButton* each : {near, far}) {
    ann.SetPropButton(each);
    // The first press uses up the choice, so the second does nothing. The other button is only 0.1
    // farther away but out of reach, which leaves one press in all.
    ann.ExcutePropButton();
    ann.ExcutePropButton();
  }
  EXPECT_EQ(pressed, 1);
}

TEST_F(ActorRidingTest, APetHearsWhatItsOwnerDoes) {
  MMOActorPlayer& ann = actor({0, 0, 0});
  EXPECT_FALSE(ann.SpawnPet(1, 5, "Rex", false, false));  // nobody brings pets yet
  engine::registerClasses<MMOActorPet>();
  // The class is known now, but InitPet refuses the id of 0, and the owner must be left without a
  // half-made pet.
  EXPECT_FALSE(ann.SpawnPet(1, 0, "Rex", false, false));
  EXPECT_EQ(ann.GetPet(), nullptr);
  ASSERT_TRUE(ann.SpawnPet(1, 5, "Rex", false, false));
  auto* pet = static_cast<MMOActorPet*>(ann.GetPet());
  EXPECT_EQ(pet->GetOwner(), &ann);
  EXPECT_NEAR(pet->object().position().x, 0.5f, 0.001f);

  MMOLocalProp& prop = bench({0, 0, 0});
  // The pet hears of the ride and, having refused it, is told to follow. The action after that
  // arrives as the third event with its number.
  ann.DoLocalPropPlay(prop, 0, false);
  ann.PlayAction(MMO_ACTOR_ACTION_PET3, Vec3(0), 0);
  ASSERT_EQ(pet->events.size(), 3u);
  EXPECT_EQ(pet->events[0].eKind, eMMOActorPetEvent::Ride);
  EXPECT_EQ(pet->events[1].eKind, eMMOActorPetEvent::Follow);
  EXPECT_EQ(pet->events[2].iAction, 3);

  // Sends the pet itself to the bench. The one that replaces it must hear of that same prop as its
  // first event.
  pet->SetPosImm3({2, 0, 2});
  pet->DoLocalPropPlay(prop, 0, false);
  ASSERT_TRUE(ann.SpawnPet(1, 6, "Max", false, false));
  auto* next = static_cast<MMOActorPet*>(ann.GetPet());
  EXPECT_EQ(next->events.at(0).kProp, &prop);
  ann.DespawnPet();
  ASSERT_TRUE(ann.SpawnPet(1, 6, "Max", false, false));
  EXPECT_TRUE(static_cast<MMOActorPet*>(ann.GetPet())->events.at(0).bAtOnce) << "who comes late finds it there";
  run(0.1f);
  // Three pets were made after the class was registered. Both replacing and despawning must have
  // removed the older ones by the end of a frame.
  EXPECT_EQ(world.findAll<MMOActorPet>().size(), 1u);
}

}  // namespace
}  // namespace client
