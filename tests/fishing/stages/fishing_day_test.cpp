/*
 * Plays whole fishing trips with a real client against test servers and checks that the player
 * comes out free, with the right number of catches. The fixture equips rod and bait and walks to
 * the jetty; fishUntil then drives the fishing to a chosen state, and expectFree waits for its end
 * and checks camera, stick and walking. Between the two, the tests disturb the course with bad
 * answers, a change of stage, a cut connection or a second client. Tests that fish repeatedly call
 * goToJetty again before the next round.
 */
#include "engine/device/device.h"
#include "engine/render/camera.h"
#include "fishing/play/mmo_fishing_manager.h"
#include "fishing/show/mmo_dummy_fish.h"
#include "net/socket/protocol.h"
#include "net/socket/village_messages.h"
#include "net/web/common_web_packet_process.h"
#include "net/web/recv_global_data.h"
#include "tests/peers/game/guest.h"
#include "tests/village/actors/stages/real_village.h"
#include "ui/window_manager.h"
#include "village/actors/mmo_actor_controller.h"

namespace client {
namespace {

using enum eMMOFishingState;
using engine::Vec3;
using State = eMMOFishingState;

// The boot is the usual catch. The goldfish is ordered where a test has to reach Play.
enum eItem : std::int32_t { kRod = 110001, kWorm = 110002, kGoldfish = 131001, kBoot = 131090 };

// A player with rod and worms on the jetty.
class FishingDayTest : public RealVillageTest {
 protected:
  // Only EXPECT can be used directly here, because the ASSERT macros return from the function and
  // a constructor does not allow that.
  FishingDayTest() : RealVillageTest(Start::LoggedIn) {
    EXPECT_EQ(robot->play("stage 2\nwait scene FishingArea\nrun 1\nwear 110001"), "");
    const std::int64_t worms = RecvGlobalData::Instance().GetMMOItemDataList(kWorm)->front()->m_IDX;
    CommonWebPacketProcess::Instance()->WhenFree(
        [worms] { CommonWebPacketProcess::Instance()->Send_Packet_EquipBait(worms, kWorm, true, {}, {}); });
    // Equipping goes through the server, so the bait counts only once the client reports it as
    // equipped.
    EXPECT_TRUE(until([] { return MMOFishingManager::GetEquipBait() == kWorm; }));
    goToJetty();
  }

  static MMOFishingManager& fishing() { return *MMOFishingManager::Instance(); }
  // Outside the fishing stage there may be no manager, so that is asked first.
  static bool isIn(State state) { return MMOFishingManager::Instance() && fishing().GetState() == state; }

  // A failed ASSERT leaves only this function. Callers that loop therefore check HasFatalFailure
  // themselves.
  void goToJetty() {
    ASSERT_TRUE(until([] { return isThere(); }));
    frames(60);  // it comes out of a portal
    player().SetPosImm3({0.3f, 0.7f, 1.6f});
    ASSERT_TRUE(until([] { return isIn(Enter); }));
  }
  // Until it has come to that state, by the way that leads there.
  void fishUntil(State goal, std::int32_t item = kBoot) {
    // A state can come and go between two looks at the manager, so a listener records it. It is
    // added before the button is tapped, or Start could be missed.
    bool reached = false;
    engine::CallbackList<State>& changes = FishingFront::current().onStateChanged;
    const int listener = changes.add([&](State state) { reached |= state == goal; });
    servers->command("catch " + std::to_string(item));
    EXPECT_EQ(robot->play("tap Button_Fishing"), "");
    EXPECT_TRUE(until([&] {
      if (reached) return true;
      // Each goal needs its own behaviour: Cancel breaks off while waiting, Fail leaves the bite
      // unanswered, and Succeed_Step3 is reached by closing the view of the catch. Other goals
      // beyond Hook just need the pull.
      if (goal == Cancel && isIn(Wait)) fishing().CancelFishing();
      if (goal != Fail && isIn(Hook)) fishing().OnInputStartPulling();
      if (goal == Succeed_Step3 && isIn(Succeed_Step2)) robot->perform("key Escape");
      return reached;
    })) << "never came to "
        << static_cast<int>(goal);
    // The listener refers to a local variable, so it must go before the function returns. The
    // checks above are EXPECTs, which do not return early.
    changes.remove(listener);
  }
  void closeDialogs() {
    // A dialog may open some frames late or follow another one, so the button is tried in each
    // frame and a miss is ignored.
    for (int i = 0; i < 30; ++i) {
      frame();
      robot->perform("poke okPopup/Button_Yes");
    }
  }
  void expectFree() {
    EXPECT_TRUE(until([this] {
      if (isIn(Succeed_Step2)) robot->perform("key Escape");  // the catch has been seen
      // After a change of stage the manager may be gone, which counts as finished too.
      return !MMOFishingManager::Instance() || !fishing().IsFishing();
    }));
    closeDialogs();
    EXPECT_FALSE(FishingFront::current().DriveCamera());
    EXPECT_TRUE(MMOActorController::Instance()->IsStickEnabled());
    EXPECT_GT(engine::Camera::main(application->world())->fieldOfView, 35);
    EXPECT_TRUE(canWalk());
  }
  // As the server has it.
  int countInBag(std::int32_t item) {
    bool told = false;
    CommonWebPacketProcess& web = *CommonWebPacketProcess::Instance();
    // Fetches the list anew, so that the count does not rest on what the client noted down during
    // the fishing.
    web.WhenFree([&] { web.Send_Packet_InvenItemList([&told] { told = true; }); });
    EXPECT_TRUE(until([&told] { return told; }));
    const auto* stacks = RecvGlobalData::Instance().GetMMOItemDataList(item);
    int count = 0;
    // There is no list for an item the player does not have, and an item may be spread over
    // several stacks.
    if (stacks != nullptr) {
      for (const auto& stack : *stacks) count += static_cast<int>(stack->m_iCount);
    }
    return count;
  }
};

TEST_F(FishingDayTest, WhateverTheServerAnswersItEndsAndACatchIsThereOnceOrNot) {
  // Broken answers are ordered this many times so that every attempt meets one. A refusal is a
  // valid answer and is ordered once.
  constexpr int kTries = 4;  // then the client gives up
  const struct {
    const char* order;
    State state;
    int caught;
    int times = 1;
  } kCases[] = {
      {"status Packet_FishingStart 500", State::Start, 0, kTries},
      {"status Packet_FishingResult 500", SendResult, 0, kTries},
      {"breakoff Packet_FishingResult 3", SendResult, 1, kTries},
      {"refuse Packet_FishingStart -98000", State::Start, 0},
      {"refuse Packet_FishingStart", State::Start, 0},
      {"garble Packet_FishingStart", State::Start, 0},
      {"refuse Packet_FishingResult 91000", SendResult, 0},
      {"refuse Packet_FishingResult", SendResult, 0},
      {"garble Packet_FishingResult", SendResult, 1},
  };
  int caught = countInBag(kBoot);
  for (const auto& c : kCases) {
    SCOPED_TRACE(c.order);
    for (int i = 0; i < c.times; ++i) servers->command(c.order);
    fishUntil(c.state);
    expectFree();
    // Asked before countInBag, which itself fetches the items.
    EXPECT_TRUE(RecvGlobalData::Instance().GetNeedRefresMMOItemData());
    EXPECT_EQ(countInBag(kBoot) - caught, c.caught);
    // The next case is measured from here, since the bag is kept between cases.
    caught += c.caught;
    goToJetty();
  }
}

TEST_F(FishingDayTest, TheDeviceVibratesWhenAFishBites) {
  // Nothing hands this object over, so constructing it has to be enough for it to receive the
  // calls. It must stay alive until the count is checked.
  struct : engine::Device {
    void vibrate() override { ++times; }
    int times = 0;
  } device;
  fishUntil(State::Hook);
  EXPECT_EQ(device.times, 1);
}

// To another stage, from wherever the fishing is.
TEST_F(FishingDayTest, WhoLeavesIsFreeElsewhere) {
  const auto states = {State::Start,  Throw,         Wait,          Hook, Play,  SendResult,
                       Succeed_Step1, Succeed_Step2, Succeed_Step3, Fail, Cancel};
  for (const State state : states) {
    SCOPED_TRACE(static_cast<int>(state));
    const int caught = countInBag(kBoot);
    // In these two states the client is waiting for an answer. Delaying it lets the player leave
    // while it is still outstanding.
    if (state == State::Start || state == SendResult) {
      servers->command(std::string("late ") +
                       (state == State::Start ? "Packet_FishingStart 1" : "Packet_FishingResult 1"));
    }
    fishUntil(state, state == Play ? kGoldfish : kBoot);
    ASSERT_EQ(robot->play("stage 0\nwait scene Village"), "");
    ASSERT_TRUE(until([] { return isThere(); }));
    frames(60);
    expectFree();
    EXPECT_TRUE(application->world().findAll<MMODummyFish>().empty());
    // Relies on the order of the enumerators: from SendResult up to, but not including, Fail the
    // result has been sent, so the catch belongs to the player even if he leaves before the
    // answer.
    EXPECT_EQ(countInBag(kBoot) - caught, state >= SendResult && state < Fail ? 1 : 0);
    ASSERT_EQ(robot->play("stage 2\nwait scene FishingArea\nrun 1"), "");
    goToJetty();
    if (HasFatalFailure()) return;
  }
}

// The line breaks: a dialog leads back into the stage.
TEST_F(FishingDayTest, ALostConnectionLeavesNobodyLocked) {
  for (const State state : {State::Start, Wait, Play, Succeed_Step2}) {
    SCOPED_TRACE(static_cast<int>(state));
    fishUntil(state, state == Play ? kGoldfish : kBoot);
    servers->command("cut 0");
    ASSERT_TRUE(until([this] { return robot->sees("The connection was lost."); }));
    frames(15);
    closeDialogs();
    // Confirming the dialog starts the way back, so both the player's return and the dialog's
    // disappearance are awaited.
    ASSERT_TRUE(until([this] { return isThere() && !robot->sees("The connection was lost."); }));
    frames(100);
    expectFree();
    goToJetty();
    if (HasFatalFailure()) return;
  }
}

// Another client throws, catches and pulls without end, with a rod and from impossible places.
TEST_F(FishingDayTest, OthersPileUpNothingAndLeaveTheOwnLineAlone) {
  using enum Protocol;
  using namespace message;
  constexpr std::int64_t kWild = 77;
  const auto wild = [] { return MMOActorManager::GetMMOActorPlayer(kWild); };
  peers::Guest guest(ports.village);
  const Vec3 place = player().GetRenderPos() - Vec3(0, 0, 2);
  guest.send(CLIENT_FIRST_INFO_REQ, EnterVillage{.idx = kWild, .name = "Wild", .pose = {place, {}}, .stage = 2});
  ASSERT_TRUE(until([&] { return wild() != nullptr; }));
  guest.send(CLIENT_ITEM_EQUIP_REQ, ItemEquip{kWild, 6, kRod});
  // The rod must have arrived before the throws begin, as they are meant to come from an actor who
  // has one.
  ASSERT_TRUE(until([&] { return wild()->GetEquipWeaponData() != nullptr; }));
  fishUntil(Wait);
  const float none = std::numeric_limits<float>::quiet_NaN();
  // The three remainders mix actions, places and items independently. Round 7, for example, sends
  // the eighth action from the ordinary place with item -7.
  for (int i = 0; i < 160; ++i) {
    const int other = MMO_ACTOR_ACTION_FISHING_IDLE + i % 8;
    const auto action = static_cast<std::uint8_t>(i % 10 < 5 ? MMO_ACTOR_ACTION_FISHING_THROW : other);
    // NaN spoils every calculation it enters, and 3e38 is close to the largest float, so that sums
    // and squares of it overflow.
    const Vec3 from = i % 5 == 0 ? Vec3(none) : i % 5 == 1 ? Vec3(3e38f) : place;
    guest.send(CLIENT_ACTION_REQ, Action{kWild, action, {from, {}}, {}, i % 3 == 0 ? kBoot : -i});
    // Eight actions arrive between two frames, so throws also pile up without a frame to clear
    // them away.
    if (i % 8 == 0) frame();
    // At least 80 of the 160 actions are throws, yet the number of fish must not grow with them.
    EXPECT_LE(application->world().findAll<MMODummyFish>().size(), 2u);
  }
  guest.send(
      CLIENT_ACTION_REQ,
      Action{PacketProcess::g_lIdx, MMO_ACTOR_ACTION_FISHING_CANCEL, {place, {}}, {}, 0});  // in the player's name
  frames(5);
  EXPECT_NE(wild(), nullptr);
  // A fish may have bitten in the meantime, so Hook is as good as Wait. Any other state would mean
  // that the foreign cancel had worked.
  EXPECT_TRUE(isIn(Wait) || isIn(Hook));
  guest.close();
  ASSERT_TRUE(until([&] { return wild() == nullptr; }));
  // Nobody answers a bite here, so the player's own fishing has to run out by itself.
  expectFree();
  EXPECT_TRUE(application->world().findAll<MMODummyFish>().empty());
}

}  // namespace
}  // namespace client
