#include <gtest/gtest.h>

#include <limits>

#include "games/voxel/actors/voxel_world_game_const.h"
#include "tests/counted_memory/counted_memory.h"
#include "tests/games/hideseek/played_match.h"

namespace client {
namespace {

using State = PlayedMatch::State;
using enum eHideSeekResult;
constexpr auto kMe = PlayedMatch::kMe, kBen = PlayedMatch::kBen, kCat = PlayedMatch::kCat;

// --- phases ---

TEST(HideSeekMatch, TheSeekerWaitsBlindlyThenSeeksAndTellsThatTheTimeIsOver) {
  PlayedMatch play;
  EXPECT_EQ(play.notice(), "The seeker is being chosen...");
  play.seeker(kMe);
  EXPECT_EQ(play.notice(), "Ann is the seeker!");
  const auto isHidden = [&play] {
    return play.actor(kBen)->object().find("Avatar")->layer() == VoxelWorldGameConst::ms_iPlayerBodyLayerOnEye;
  };
  EXPECT_FALSE(isHidden());
  play.phase(1);
  EXPECT_TRUE(isHidden());
  EXPECT_FALSE(play.shows("BottomRight/Actions/Button_A"));
  EXPECT_FALSE(play.hears(Protocol::MMOGAME_PHASE_REQ));
  EXPECT_TRUE(play.until([&] { return play.hears(Protocol::MMOGAME_PHASE_REQ); }, 5));
  EXPECT_EQ(play.game().GetState(), State::Hide) << "the server leads";
  play.phase(2);
  EXPECT_FALSE(isHidden());
  EXPECT_TRUE(play.shows("BottomRight/Actions/Button_A"));
  play.run(29);
  EXPECT_EQ(play.reports(), -1);
  play.run(2);
  EXPECT_EQ(play.reports(), static_cast<int>(TimeOver));
  EXPECT_EQ(play.game().GetState(), State::None) << "until the server answers";
}

TEST(HideSeekMatch, TheResultPaysOnceAndLeadsOut) {
  PlayedMatch play;
  play.play(State::Seek, kBen);
  for (int i = 0; i < 2; ++i) play.ends(TimeOver, {{kMe, 20}, {kBen, 0}});
  EXPECT_EQ(RecvGlobalData::Instance().m_iCoin, 120);
  EXPECT_TRUE(play.until([&] { return play.shows("Result"); }, 7));
  play.run(2);
  EXPECT_EQ(play.text("Result/Label_Result"), "Winner: hiders");
  EXPECT_EQ(play.text("Result/Window/Group_Reward/CoinLabelBG/Label_GetCoin"), "20");
}

TEST(HideSeekMatch, WaitingAndSeekingTakeNoMemory) {
  PlayedMatch play;
  const auto allocations = [&play] {
    play.run(2);
    startCountingAllocations();
    play.run(1);
    return stopCountingAllocations();
  };
  EXPECT_EQ(allocations(), 0u);
  play.play(State::Seek, kMe);
  EXPECT_LE(allocations(), 2u) << "for the clock's text";
}

TEST(HideSeekMatch, WhoseRouletteIsLateStillGetsHisRole) {
  PlayedMatch play;
  play.tell(Protocol::MMOGAME_READY_ACK, message::UserIdx{kBen});
  play.run(8);
  play.phase(1);
  EXPECT_EQ(play.notice(), "Hide before the time is up!");
  EXPECT_FALSE(play.game().IsHiddenPlayer(kBen));
  EXPECT_TRUE(play.game().IsHiddenPlayer(kMe));
  EXPECT_EQ(play.find("Marker"), nullptr);
}

// --- who leaves ---

TEST(HideSeekMatch, WhoIsGoneForGoodMayEndTheMatchAndOneDeviceTellsIt) {
  struct Case {
    State state;
    std::int64_t seeker;
    std::vector<std::int64_t> gone;
    int told;  // by this device
  };
  for (const Case& c : {Case{State::Hide, kMe, {kBen}, 0}, Case{State::Hide, kBen, {kBen}, 0},
                        Case{State::Hide, kCat, {kCat}, -1},  // Ben has the smaller number
                        Case{State::Seek, kBen, {kBen}, 3}, Case{State::Seek, kMe, {kBen}, -1},
                        Case{State::Seek, kMe, {kBen, kCat}, 2}, Case{State::Seek, kBen, {kCat}, -1}}) {
    SCOPED_TRACE(testing::Message() << "state " << static_cast<int>(c.state) << ", seeker " << c.seeker);
    PlayedMatch play;
    play.play(c.state, c.seeker);
    for (const std::int64_t idx : c.gone) {
      play.leaves(idx);
      EXPECT_FALSE(play.sees(idx));
    }
    play.run(14);
    EXPECT_EQ(play.reports(), -1) << "they may come back";
    play.run(1);
    EXPECT_EQ(play.reports(), c.told);
  }
}

TEST(HideSeekMatch, WhoReturnsInTimeGoesOnInHisRole) {
  PlayedMatch play;
  play.play(State::Seek, kMe);
  play.leaves(kBen);
  play.leaves(kCat);
  play.run(10);
  play.comes(kBen, "Ben", 0);
  play.comes(kCat, "Cat", 2, true);
  play.run(10);
  EXPECT_TRUE(play.game().IsHiddenPlayer(kBen));
  EXPECT_FALSE(play.game().IsHiddenPlayer(kCat)) << "he was caught";
  EXPECT_EQ(play.reports(), -1);
}

TEST(HideSeekMatch, BeforeTheMatchWhoLeavesIsGoneAtOnce) {
  PlayedMatch play;
  play.leaves(kBen);
  play.leaves(kMe);
  play.leaves(99);
  play.run(0.2f);
  EXPECT_EQ(play.actor(kBen), nullptr);
  EXPECT_EQ(play.notice(), "Waiting for 1 more players");
}

// --- catching ---

TEST(HideSeekMatch, TheSeekerCatchesWhoIsNearAndInSight) {
  PlayedMatch play;
  play.play(State::Seek, kMe);
  play.stands(kCat, {0, 0, 9});
  play.stands(kBen, {0, 0, 1.5f});
  play.act();
  EXPECT_TRUE(play.game().IsHiddenPlayer(kBen)) << "out of reach";
  play.stands(kBen, {0, 0, 0.8f});
  play.act();
  EXPECT_FALSE(play.game().IsHiddenPlayer(kBen));
  EXPECT_TRUE(play.hears(Protocol::MMOGAME_KILL_REQ));
  play.stands(kCat, {0, 0, 0.8f});
  play.act();
  EXPECT_TRUE(play.game().IsHiddenPlayer(kCat)) << "too soon after the last one";
  play.run(1);
  play.act();
  EXPECT_EQ(play.reports(), static_cast<int>(AllCaught));
}

TEST(HideSeekMatch, OnlyTheSeekerCatchesAndOnlyWhileHeSeeks) {
  PlayedMatch play;
  play.play(State::Hide, kBen);
  play.catches(kBen, kMe);
  play.phase(2);
  play.catches(kCat, kMe);
  play.catches(kBen, 99);
  EXPECT_TRUE(play.me().IsActive());
  play.catches(kBen, kMe);
  EXPECT_FALSE(play.me().IsActive());
  EXPECT_TRUE(play.until([&] { return play.notice() == "You were caught."; }, 8));
  EXPECT_TRUE(play.me().IsActive()) << "he watches the others";
  EXPECT_EQ(play.reports(), -1);
}

TEST(HideSeekMatch, OnceItIsOverNobodyIsTakenAway) {
  PlayedMatch play;
  play.play(State::Seek, kBen);
  play.catches(kBen, kMe);
  play.ends(AllCaught, {});
  const engine::Vec3 place = play.me().GetPose().position;
  play.run(4);
  EXPECT_LT(glm::distance(play.me().GetPose().position, place), 0.5f);
  EXPECT_EQ(play.game().GetState(), State::GameOver);
}

TEST(HideSeekMatch, WhateverOthersSendItGoesOn) {
  PlayedMatch play;
  play.play(State::Seek, kMe);
  constexpr float kNoNumber = std::numeric_limits<float>::quiet_NaN(), kFar = std::numeric_limits<float>::max();
  for (const float place : {kNoNumber, kFar, -kFar, 3e9f}) {
    for (int action = 0; action < 12; ++action) {
      message::RoomAction sent{.idx = kBen, .action = static_cast<std::uint8_t>(action), .longParam = kMe};
      sent.pose.position = engine::Vec3(place);
      sent.params.fill(std::numeric_limits<std::int32_t>::min());
      play.tell(Protocol::MMOGAME_ACTION_ACK, sent);
      play.run(0.1f);
    }
  }
  EXPECT_TRUE(play.me().IsActive());
  play.stands(kCat, {0, 0, 0.8f});
  play.act();
  EXPECT_FALSE(play.game().IsHiddenPlayer(kCat));
}

// --- the own line ---

TEST(HideSeekMatch, AfterACutItGoesOnWhereTheServerIs) {
  struct Case {
    State before;
    int server;
    State after;
  };
  for (const Case& c : {Case{State::PlayerWait, 0, State::PlayerWait}, Case{State::PlayerWait, 3, State::SelectSeeker},
                        Case{State::PlayerWait, 4, State::Hide}, Case{State::SelectSeeker, 4, State::Hide},
                        Case{State::SelectSeeker, 5, State::Seek}, Case{State::Hide, 4, State::Hide},
                        Case{State::Hide, 5, State::Seek}, Case{State::Seek, 5, State::Seek}}) {
    SCOPED_TRACE(testing::Message() << "from " << static_cast<int>(c.before) << " to server's " << c.server);
    PlayedMatch play;
    play.play(c.before, kBen);
    play.game().DeleteAllActor();
    play.tell(Protocol::MMOGAME_CONNECTION_CHECK_ACK,
              message::RoomReconnected{
                  .accepted = true, .room = 1, .seat = 1, .state = c.server, .param = c.server > 2 ? kBen : 0});
    play.comes(kBen, "Ben", 0);
    play.run(0.5f);
    EXPECT_EQ(play.game().GetState(), c.after);
    EXPECT_EQ(play.hears(Protocol::MMOGAME_READY_REQ), c.before == State::PlayerWait);
    EXPECT_EQ(play.game().IsSeeker(kBen), c.server > 2);
  }
}

TEST(HideSeekMatch, WhatGotLostWithTheLineIsToldAgain) {
  PlayedMatch play;
  play.play(State::Seek, kMe);
  play.run(31);
  EXPECT_EQ(play.reports(), static_cast<int>(TimeOver));
  play.game().DeleteAllActor();
  play.tell(Protocol::MMOGAME_CONNECTION_CHECK_ACK,
            message::RoomReconnected{.accepted = true, .room = 1, .seat = 1, .state = 5, .param = kMe});
  play.comes(kBen, "Ben", 0);
  EXPECT_EQ(play.reports(), static_cast<int>(TimeOver));
}

// Cat went for good while the own line was cut: nobody will ever tell.
TEST(HideSeekMatch, WhoIsMissingAfterACutHasAsLongAsAnybody) {
  PlayedMatch play;
  play.play(State::Seek, kMe);
  play.game().DeleteAllActor();
  play.tell(Protocol::MMOGAME_CONNECTION_CHECK_ACK,
            message::RoomReconnected{.accepted = true, .room = 1, .seat = 1, .state = 5, .param = kMe});
  play.comes(kBen, "Ben", 0);
  play.run(14);
  EXPECT_TRUE(play.game().IsHiddenPlayer(kCat));
  play.run(2);
  EXPECT_FALSE(play.game().IsHiddenPlayer(kCat));
  EXPECT_TRUE(play.game().IsHiddenPlayer(kBen));
}

}  // namespace
}  // namespace client
