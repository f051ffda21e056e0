/*
 * Tests the lockstep turns: how long a device waits, what it accepts from outside, and whether two
 * devices end up with the same game. Device runs the real turn logic on a small game and stores a
 * hash of the state after each frame that went. AgainstHand lets a test write the other side's
 * messages itself, while FarDevice sends them through a simulated relay with delay and jitter.
 * Time moves only when a test advances it, and the random input is seeded, so runs repeat exactly.
 * The last tests also replay and compare the match logs written on the way.
 */
#include "lockstep/lockstep_turns.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <memory>
#include <random>
#include <sstream>
#include <string>
#include <vector>

#include "engine/core/clock.h"
#include "engine/core/log.h"
#include "engine/relay/relay_client.h"
#include "engine/relay/relay_template.h"
#include "engine/scene/class_info.h"
#include "engine/scene/scene_object.h"
#include "lockstep/match_log.h"
#include "tests/lockstep/two_figures.h"
#include "tests/peers/relay/near_relay.h"

namespace client {
namespace {

using Keep = engine::RelayView::Keep;

// One device with the two-player game on it. Several of them share the process, so each brings its own game clock.
class Device : public LockStepTurns {
 public:
  TwoFigures game;
  std::vector<std::uint64_t> states;  // after each frame
  std::ostringstream log;
  // Seeded with the id, so two devices press different things, yet the same ones in each run.
  std::mt19937 random;

  Device(int players, int id) : random(static_cast<unsigned>(id + 1)) {
    // Needs a current clock, which the fixture creates before the test makes a device.
    engine::Clock::current().setFixedStep(0.02f);
    FrameTimer::InitFrame();
    for (Figure& figure : game.figures) figure.sinceTap.Reset();
    SetLog(std::make_unique<MatchLog>(log, FrameTimer::ms_fOneFrameTick));
    PrepareTurns(&game, players, id);
  }

  // A fixed step; false where it had to wait.
  bool step() {
    // The frame counter and tick are static and shared by the devices in this process. Each device
    // puts its own in before the turn and takes them out afterwards; otherwise two devices would
    // count on one clock and skip frames.
    FrameTimer::ms_iFrame = frame_;
    FrameTimer::ms_fGameTick = tick_;
    const bool went = GameFrameTurn();
    frame_ = FrameTimer::ms_iFrame;
    tick_ = FrameTimer::ms_fGameTick;
    // A frame spent waiting adds nothing, so the same index means the same game frame on both
    // devices, however long either had to wait.
    if (went) states.push_back(HashState(game));
    return went;
  }

 protected:
  bool TakesActions() const override { return true; }
  PlayerBase* GetPlayer(int iPlayerID) override { return &game.Of(iPlayerID); }
  void ChangePlayerID(int, int) override {}
  // Sending leads nowhere by default; the devices below override what they need.
  void SendAction(std::span<const std::uint8_t>) override {}
  void SendConfirmAction(std::int32_t) override {}

 private:
  std::int32_t frame_ = 0;
  IFloat tick_;
};

struct LockStepTurnsTest : testing::Test {
  engine::Clock clock{engine::Clock::Source::Manual};
};

TEST_F(LockStepTurnsTest, AloneATapTakesEffectOneToTwoTurnsLater) {
  Device device(1, 0);
  device.step();  // the first frame of turn 1
  device.AddAButtonAction();
  std::vector<int> taps;
  for (int i = 0; i < 5; ++i) {
    EXPECT_TRUE(device.step());
    taps.push_back(device.game.figures[0].taps[0]);
  }
  // A turn has two frames here. The tap falls into turn 1 after its first frame, so the five steps
  // are the rest of turn 1, both frames of turn 2, and turn 3, where it takes effect at once.
  EXPECT_EQ(taps, (std::vector{0, 0, 0, 1, 1}));
  EXPECT_EQ(device.GetTurn(), 3);
}

// The other device's side written by hand.
struct AgainstHand : Device {
  std::vector<std::int32_t> confirmed;
  ActionGenerator generator;

  AgainstHand() : Device(2, 0) {}
  // Goes through the real encoding, so RecieveAction has to decode it like a message from the
  // network.
  void receive(LockStepActionNet bundle) {
    const auto bytes = generator.GetBytes(bundle);
    RecieveAction(std::vector<std::uint8_t>(bytes.begin(), bytes.end()));
  }
  void SendConfirmAction(std::int32_t lockStepTurn) override { confirmed.push_back(lockStepTurn); }
};

TEST_F(LockStepTurnsTest, WaitsForBundleAndConfirmation) {
  AgainstHand device;
  // The two frames of turn 1 need nothing from the other device; the third begins a turn and does.
  EXPECT_TRUE(device.step() && device.step());
  EXPECT_FALSE(device.step());
  device.receive({1, 1, 40, 20, {{.id = eLockStepAction::CButtonAction}}});
  // The other's bundle alone isn't enough. Its confirmation of this device's own bundle is missing
  // too.
  EXPECT_FALSE(device.step());
  // Makes the confirmation 0.15 seconds late, which lengthens the turns further down.
  clock.advance(0.15);
  device.ConfirmAction(1, 1);
  EXPECT_TRUE(device.step());
  EXPECT_EQ(device.game.figures[1].taps[2], 1);
  // The other's bundle for turn 1 has been confirmed once, though the device tried to step several
  // times in between.
  EXPECT_EQ(device.confirmed, (std::vector{1}));

  // The slow confirmation goes out with the next bundle and makes the turns after that longer.
  device.step();
  device.receive({2, 1, 40, 20, {}});
  device.ConfirmAction(2, 1);
  EXPECT_TRUE(device.step());
  // 150 ms in frames of 20 ms comes to 7 whole frames.
  EXPECT_EQ(device.GetGameFramesPerTurn(), 7);
  device.receive({3, 1, 1000, 20, {}});
  device.ConfirmAction(3, 1);
  for (int i = 0; i < 7; ++i) EXPECT_TRUE(device.step());
  // The other device's slowness counts as well: its bundle says 1000, and 1000 / 20 gives 50
  // frames.
  EXPECT_EQ(device.GetGameFramesPerTurn(), 50);
}

TEST_F(LockStepTurnsTest, WhatWasDoneLastSurvivesTheFriendsLeaving) {
  AgainstHand device;
  device.AddAngleAction(IFloat::iOne);
  device.AddGameOverContinue();
  device.step();  // both are on their way
  // Still unsent when the friend is removed, unlike the two actions before it. If it were lost,
  // the figure would walk on for good.
  device.AddAngleStop();
  device.RemoveUser();
  for (int i = 0; i < 5; ++i) device.step();
  // The continue shows in the life and the stop in the speed, so actions sent before the leaving
  // and those still waiting have both been carried out.
  EXPECT_EQ(device.game.figures[0].life, 4);
  EXPECT_TRUE(device.game.figures[0].speed.IsZero());
}

TEST_F(LockStepTurnsTest, RefusesWhatTheOtherDeviceCantKnow) {
  engine::LogCapture log;
  AgainstHand device;
  device.step();
  device.step();
  // 0 is this device itself, and 2 and 255 don't exist in a match of two. Such bundles aren't even
  // confirmed.
  for (const std::uint8_t player : {0, 2, 255}) device.receive({1, player, 40, 20, {}});
  EXPECT_TRUE(device.confirmed.empty());
  // The player is right here but the turn isn't one the device can use, including the ends of the
  // integer range.
  for (const std::int32_t turn : {-1, 0, 4, INT32_MAX, INT32_MIN}) {
    device.receive({turn, 1, 40, 20, {}});
    device.ConfirmAction(turn, 1);
    device.ConfirmAction2(turn, 1);
  }
  EXPECT_EQ(device.confirmed.size(), 5u);  // also what came too late or too early
  for (const int player : {-1, 0, 2, INT32_MAX}) device.ConfirmAction(1, player);
  // None of the above may pass for the bundle or the confirmation of turn 1, so the device still
  // waits.
  EXPECT_FALSE(device.step());
  std::mt19937 random(1);
  for (int i = 0; i < 20000; ++i) {
    std::vector<std::uint8_t> bytes(random() % 40);
    // Three bytes in four stay below 23, so that many messages get further into the decoder than
    // pure noise would.
    for (std::uint8_t& byte : bytes) byte = static_cast<std::uint8_t>(random() % 4 != 0 ? random() % 23 : random());
    device.RecieveAction(bytes);
    device.step();
  }
  device.receive({1, 1, 40, 20, {}});
  device.receive({1, 1, -5, -20, {{.id = eLockStepAction::CButtonAction}}});  // the later one counts
  device.ConfirmAction(device.GetTurn(), 1);
  device.step();
  // Nothing is compared at the end: getting through the random messages without a crash is the
  // result.
  SUCCEED();
}

// Carries bundles and confirmations between two devices.
struct TurnView : engine::Component {
  // The relay creates the view from a template, so a device can't be handed to it. It is looked up
  // by the world the view lives in, and each world has to be entered before its view is created.
  static inline std::vector<std::pair<engine::World*, LockStepTurns*>> games;
  LockStepTurns& game() {
    return *std::ranges::find(games, &world(), &std::pair<engine::World*, LockStepTurns*>::first)->second;
  }
  void onCreate() override {
    auto& view = *object().get<engine::RelayView>();
    // The names have to be the ones FarDevice passes to callOthers.
    view.answer("RecieveAction", this, &TurnView::receive);
    view.answer("ConfirmAction", this, &TurnView::confirm);
  }
  void receive(engine::RelayBytes bytes) { game().RecieveAction(bytes); }
  void confirm(std::int32_t turn, std::int32_t player) { game().ConfirmAction(turn, player); }
};

class FarDevice : public Device {
 public:
  FarDevice(peers::NearRelay& relay, int id) : Device(2, id) {
    // Template and list entry come before connecting, so they are in place when the first view is
    // created.
    engine::addRelayTemplate<TurnView>(world, "TurnView");
    TurnView::games.emplace_back(&world, this);
    client.settings.open = [&relay] { return relay.open(); };
    client.connect();
  }
  ~FarDevice() override {
    // The list is static and would otherwise keep pointers to this device for the next test.
    std::erase_if(TurnView::games, [this](const auto& entry) { return entry.first == &world; });
  }
  void frame() {
    world.step(0.02f, 0);
    // The world still steps without a view, so connecting and joining go on before the match and
    // after it.
    if (!view) return;
    // The player count drops with the removal, so this happens once.
    if (GetNumberOfPlayers() > 1 && client.members().size() == 1) RemoveUser();
    PressSomething(*this, random);
    // Counts the frames waited in a row and starts again with the first one that goes.
    waits = step() ? 0 : waits + 1;
    longestWait = std::max(longestWait, waits);
  }

  engine::World world{engine::Clock::Source::Manual};
  engine::RelayClient& client = engine::RelayClient::of(world);
  engine::RelayView* view = nullptr;
  int waits = 0, longestWait = 0;

 protected:
  void SendAction(std::span<const std::uint8_t> bytes) override { view->callOthers(Keep::No, "RecieveAction", bytes); }
  void SendConfirmAction(std::int32_t turn) override {
    // The id travels along because the receiver's ConfirmAction has to know whose confirmation it
    // is.
    view->callOthers(Keep::No, "ConfirmAction", turn, std::int32_t{GetPlayerID()});
  }
};

struct FarApart : LockStepTurnsTest {
  // Declared before the devices, which hold a reference to it and have to be destroyed first.
  peers::NearRelay relay;
  FarDevice first{relay, 0}, second{relay, 1};
  engine::Clock clockOfBoth{engine::Clock::Source::Manual};

  void SetUp() override {
    clockOfBoth.setFixedStep(0.02f);
    pass(5);
    first.client.createRoom("match", 2);
    pass(5);
    second.client.joinRoom("match");
    pass(5);
    // Only now, with both in the room: a device that has a view but is the room's one member would
    // take its friend for gone.
    for (FarDevice* device : {&first, &second}) {
      device->view = device->client.create("TurnView")->get<engine::RelayView>();
    }
    pass(1);
  }
  // The devices' frames don't fall together.
  void pass(int frames) {
    for (int i = 0; i < frames; ++i) {
      // 13 and 7 ms make up one step of 20 ms for both, with the relay moving on in between, so
      // messages arrive at different points of the two devices' frames.
      for (const auto& [device, seconds] : {std::pair(&first, 0.013), std::pair(&second, 0.007)}) {
        clockOfBoth.advance(seconds);
        relay.advance(seconds);
        device->frame();
      }
    }
  }
  void expectSameGames() {
    // One device may be some frames ahead, so only the frames both have played are compared.
    const std::size_t frames = std::min(first.states.size(), second.states.size());
    const auto [one, other] = std::mismatch(
        first.states.begin(), first.states.begin() + static_cast<std::ptrdiff_t>(frames), second.states.begin());
    // On a failure the left value is the index of the first frame that differs.
    EXPECT_EQ(one - first.states.begin(), static_cast<std::ptrdiff_t>(frames)) << "the games differ";
  }
};

TEST_F(FarApart, TheGamesStayAlikeOverAnyDistance) {
  for (const int delay : {5, 50, 200}) {
    relay.service.command("delay " + std::to_string(delay));
    relay.service.command("jitter " + std::to_string(delay / 2));
    const std::int32_t end = first.GetTurn() + 20000;
    // Measured anew for each delay. The limit of 500 waits in the loop ends a match that hangs,
    // which the check of the turn then reports.
    first.longestWait = second.longestWait = 0;
    while (first.GetTurn() < end && first.waits < 500) pass(1);
    EXPECT_GE(first.GetTurn(), end);
    // Fewer than 40 frames of 20 ms, so no pause reaches 0.8 seconds.
    EXPECT_LT(std::max(first.longestWait, second.longestWait), 40) << delay;
  }
  expectSameGames();
  // Both have executed the same bundles before the same frames.
  const std::string log = first.log.str(), otherLog = second.log.str();
  const std::size_t common = std::min(log.size(), otherLog.size());
  EXPECT_TRUE(std::equal(log.begin(), log.begin() + static_cast<std::ptrdiff_t>(common), otherLog.begin()));
}

TEST_F(FarApart, OneLeavesAndTheOtherGoesOn) {
  pass(500);
  first.client.disconnect();
  // Without a view the first device stops playing, and only its world steps on.
  first.view = nullptr;
  pass(500);
  // The survivor moves up from id 1 to 0, yet its taps still go to figures[1], as the checks below
  // show.
  EXPECT_EQ(second.GetPlayerID(), 0);
  // 1000 passes give it at most one frame each, so the leaving and the waits together may cost
  // about 20.
  EXPECT_GT(second.states.size(), 980u);
  const int taps = second.game.figures[1].taps[2];
  second.AddCButtonAction();
  pass(5);
  // Random presses go on during these frames, so the count may rise by more than one.
  EXPECT_GT(second.game.figures[1].taps[2], taps);

  // The survivor's log alone plays the match again.
  FrameTimer::InitFrame();
  // A fresh game, with the frame timer reset as well, since the replay has to begin where the
  // match did. Figures are taken by index, without Of.
  TwoFigures again;
  std::istringstream log(second.log.str());
  const MatchReplay replay =
      ReplayMatch(log, again, [&](int id) { return &again.figures[static_cast<std::size_t>(id)]; });
  EXPECT_EQ(replay.firstDifference, std::nullopt);
  EXPECT_EQ(static_cast<std::size_t>(replay.iFrames), second.states.size());

  // Whatever differs is named by its frame.
  FrameTimer::InitFrame();
  TwoFigures other;
  // One changed value before the start has to show in the very first hash.
  other.figures[0].power = IFloat::iOne;
  std::istringstream sameLog(second.log.str());
  EXPECT_EQ(ReplayMatch(sameLog, other, [&](int) { return nullptr; }).firstDifference, 1);
  std::istringstream one("tick 1\nframe 1 a\nframe 2 b\nframe 3 c\n"),
      another("tick 1\nframe 1 a\nbundle 00\nframe 2 d\n");
  // The frames are compared by number and hash. The bundle line in between isn't a difference;
  // frame 2 is, with b against d.
  EXPECT_EQ(FindFirstDifference(one, another), 2);
  std::istringstream stays("tick 1\nframe 1 a\nleft 1\nframe 2 b\n"), leaves("tick 1\nframe 1 a\nframe 2 d\n");
  // Frame 2 differs here as well, but one log has a player leaving before it, and from there on
  // the games may part.
  EXPECT_EQ(FindFirstDifference(stays, leaves), std::nullopt);

  // Killed while it wrote a frame's hash.
  std::istringstream whole("tick 1\nframe 1 a12\nframe 2 b34\n"), cut("tick 1\nframe 1 a12\nframe 2 b3");
  // b3 has no line end, so it counts as unfinished and isn't held against b34.
  EXPECT_EQ(FindFirstDifference(whole, cut), std::nullopt);
  const std::string text = second.log.str();
  FrameTimer::InitFrame();
  TwoFigures once;
  // Cutting four characters damages the last frame's hash, so the replay has to stop one frame
  // earlier and report no difference.
  std::istringstream cutLog(text.substr(0, text.size() - 4));
  const MatchReplay shorter =
      ReplayMatch(cutLog, once, [&](int id) { return &once.figures[static_cast<std::size_t>(id)]; });
  EXPECT_EQ(shorter.firstDifference, std::nullopt);
  EXPECT_EQ(shorter.iFrames, replay.iFrames - 1);
}

}  // namespace
}  // namespace client
