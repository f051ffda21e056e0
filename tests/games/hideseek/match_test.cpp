/*
 * Plays whole matches on one device and checks its state, its screen and what it sends. A test
 * builds a PlayedMatch, brings it to a phase with play, then feeds it server messages and lets
 * game time pass with run. Many checks sit just before and just after a time limit, so the seconds
 * that the helpers themselves run count too: reports takes 0.3 s, phase 0.2 s and stands 1.2 s.
 * What hears and reports have found is used up, so a later call proves a new message.
 */
#include <gtest/gtest.h>

#include <limits>

#include "engine/render/particle_system.h"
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
  // The device asks for the next phase when its time is up, but changes only on the server's
  // answer. Hiding lasts 4 s here, so the request must come within the 5 s of the wait.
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
  // With the 0.2 s of phase and the 0.3 s of reports this makes 29.5 s of the 30, so nothing may
  // be told yet.
  play.run(29);
  EXPECT_EQ(play.reports(), -1);
  play.run(2);
  EXPECT_EQ(play.reports(), static_cast<int>(TimeOver));
  EXPECT_EQ(play.game().GetState(), State::None) << "until the server answers";
}

TEST(HideSeekMatch, TheResultPaysOnceAndLeadsOut) {
  PlayedMatch play;
  play.play(State::Seek, kBen);
  // The same result comes twice, but 100 coins must become 120 and not 140.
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
    // The first two seconds let things settle, so that only the steady state is counted.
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
  // Unlike play.seeker, this doesn't wait for the phase request. The marker is still there after 8
  // s, so the role has to come from the phase message itself.
  play.tell(Protocol::MMOGAME_READY_ACK, message::UserIdx{kBen});
  play.run(8);
  EXPECT_NE(play.find("Marker"), nullptr);
  play.phase(1);
  EXPECT_EQ(play.notice(), "Hide before the time is up!");
  EXPECT_FALSE(play.game().IsHiddenPlayer(kBen));
  EXPECT_TRUE(play.game().IsHiddenPlayer(kMe));
  EXPECT_EQ(play.find("Marker"), nullptr);
}

TEST(HideSeekMatch, TheSeekerIsStrongerAndTheOthersSeeWhoItIs) {
  for (const std::int64_t seeker : {kMe, kBen}) {
    PlayedMatch play;
    // The reach is taken before the roles are given, so the difference is what the role adds: 3
    // for the seeker, nothing for a hider.
    const float reach = play.me().GetTotalRange();
    play.play(State::Seek, seeker);
    EXPECT_EQ(play.me().GetTotalRange() - reach, seeker == kMe ? 3 : 0);
    EXPECT_NEAR(play.fromMiddle(), seeker == kMe ? 2 : 9, 0.5f);
    const auto& mark = *play.find("SeekerMark")->get<engine::ParticleSystem>();
    EXPECT_EQ(mark.emitting(), seeker != kMe);
    if (seeker == kMe) continue;
    play.stands(kBen, {5, 0, 0});
    EXPECT_LT(glm::distance(mark.object().position(), play.actor(kBen)->GetPose().position), 0.1f);
  }
}

TEST(HideSeekMatch, TheSeekerMayGoBackToWhereHeBegan) {
  PlayedMatch play;
  play.play(State::Seek, kMe);
  const engine::Vec3 begin = play.me().GetPose().position;
  // Six aside and nine up, far more than the 0.6 allowed below, so standing still can't pass for
  // going back.
  play.me().SetPose({begin + engine::Vec3(6, 9, 0), engine::kNoRotation});
  play.game().OnButtonRespawn();
  play.run(1);
  EXPECT_LT(glm::distance(play.me().GetPose().position, begin), 0.6f);
}

// --- who leaves ---

TEST(HideSeekMatch, WhoIsGoneForGoodMayEndTheMatchAndOneDeviceTellsIt) {
  struct Case {
    State state;
    std::int64_t seeker;
    std::vector<std::int64_t> gone;
    int told;  // by this device
  };
  // While hiding, one player gone for good ends the match with 0, be it the seeker or not. While
  // seeking it ends with 3 when the seeker is gone and with 2 when no hider is left; with one
  // hider left it goes on. Of those who stay, the one with the smallest number tells: 5 speaks
  // before 7, but is silent when 3 is there.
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
    // The first look is after about 14.3 s and the second after about 15.6 s, so the time to come
    // back ends between them. The 4 s of hiding run out meanwhile, but the state stays, since no
    // answer to the phase request is sent.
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
  // Together 20 s since they left, more than anybody is waited for, so coming back must have ended
  // the wait.
  play.run(10);
  EXPECT_TRUE(play.game().IsHiddenPlayer(kBen));
  EXPECT_FALSE(play.game().IsHiddenPlayer(kCat)) << "he was caught";
  EXPECT_EQ(play.reports(), -1);
}

TEST(HideSeekMatch, BeforeTheMatchWhoLeavesIsGoneAtOnce) {
  PlayedMatch play;
  play.leaves(kBen);
  // Neither the own number nor an unknown one may count as somebody leaving: with Ben gone two of
  // three remain, so one is missing.
  play.leaves(kMe);
  play.leaves(99);
  play.run(0.2f);
  EXPECT_EQ(play.actor(kBen), nullptr);
  EXPECT_EQ(play.notice(), "Waiting for 1 more...");
}

// --- catching ---

TEST(HideSeekMatch, TheSeekerCatchesWhoIsNearAndInSight) {
  PlayedMatch play;
  play.play(State::Seek, kMe);
  // Cat is put far off, so that a catch can only concern Ben.
  play.stands(kCat, {0, 0, 9});
  play.stands(kBen, {0, 0, 1.5f});
  play.act();
  EXPECT_TRUE(play.game().IsHiddenPlayer(kBen)) << "out of reach";
  play.stands(kBen, {0, -1, 0.8f});
  play.act();
  EXPECT_TRUE(play.game().IsHiddenPlayer(kBen)) << "behind a block";
  play.stands(kBen, {0, 0, 0.8f});
  play.act();
  EXPECT_FALSE(play.game().IsHiddenPlayer(kBen));
  EXPECT_TRUE(play.hears(Protocol::MMOGAME_KILL_REQ));
  // Standing there takes 1.2 s, which is still too soon after the catch; the extra second below is
  // enough.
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
  // Refused because the match is still in the hiding phase. After phase 2, Cat is refused because
  // she isn't the seeker, and 99 because nobody has that number.
  play.catches(kBen, kMe);
  play.phase(2);
  play.catches(kCat, kMe);
  play.catches(kBen, 99);
  EXPECT_TRUE(play.me().IsActive());
  play.catches(kBen, kMe);
  EXPECT_FALSE(play.me().IsActive());
  EXPECT_TRUE(play.until([&] { return play.notice() == "You were caught. Tap a face to watch!"; }, 8));
  // Whoever was caught is moved to the middle, where the pen is; a hider begins about 9 away from
  // it.
  EXPECT_LT(play.fromMiddle(), 3);
  for (int i = 0; i < 2; ++i) {
    EXPECT_TRUE(play.me().IsActive()) << "he watches the others, and can't be caught again";
    play.catches(kBen, kMe);
  }
  // Cat is still hidden, so the match isn't decided.
  EXPECT_EQ(play.reports(), -1);
}

TEST(HideSeekMatch, OnceItIsOverNobodyIsTakenAway) {
  PlayedMatch play;
  play.play(State::Seek, kBen);
  play.catches(kBen, kCat);
  // This catches the last hider and ends the match, so the usual move to the pen must not follow.
  // The place is checked for 4 s before the server's result and for 4 s after it.
  play.catches(kBen, kMe);
  const engine::Vec3 place = play.me().GetPose().position;
  for (const State state : {State::None, State::GameOver}) {  // before and after the server's word
    play.run(4);
    EXPECT_LT(glm::distance(play.me().GetPose().position, place), 0.5f);
    EXPECT_EQ(play.game().GetState(), state);
    play.ends(AllCaught, {});
  }
}

TEST(HideSeekMatch, WhateverOthersSendItGoesOn) {
  PlayedMatch play;
  play.play(State::Seek, kMe);
  constexpr float kNoNumber = std::numeric_limits<float>::quiet_NaN(), kFar = std::numeric_limits<float>::max();
  // Not a number, the largest floats, and 3e9, which is finite but doesn't fit into a 32-bit
  // integer.
  for (const float place : {kNoNumber, kFar, -kFar, 3e9f}) {
    for (int action = 0; action < 12; ++action) {
      // Action 8 is a catch, so among these Ben also claims to catch the seeker, which must do
      // nothing.
      message::RoomAction sent{.idx = kBen, .action = static_cast<std::uint8_t>(action), .longParam = kMe};
      sent.pose.position = engine::Vec3(place);
      sent.params.fill(std::numeric_limits<std::int32_t>::min());
      play.tell(Protocol::MMOGAME_ACTION_ACK, sent);
      play.run(0.1f);
    }
  }
  EXPECT_TRUE(play.me().IsActive());
  // An ordinary catch at the end shows that the match still works and not merely that it survived.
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
  // The server's numbers differ from the device's states: 3 is choosing the seeker, 4 hiding and 5
  // seeking. A device that is behind must jump over the phases it missed, as from PlayerWait
  // straight to Hide.
  for (const Case& c : {Case{State::PlayerWait, 0, State::PlayerWait}, Case{State::PlayerWait, 3, State::SelectSeeker},
                        Case{State::PlayerWait, 4, State::Hide}, Case{State::SelectSeeker, 4, State::Hide},
                        Case{State::SelectSeeker, 5, State::Seek}, Case{State::Hide, 4, State::Hide},
                        Case{State::Hide, 5, State::Seek}, Case{State::Seek, 5, State::Seek}}) {
    SCOPED_TRACE(testing::Message() << "from " << static_cast<int>(c.before) << " to server's " << c.server);
    PlayedMatch play;
    play.play(c.before, kBen);
    play.returns(c.server, c.server > 2 ? kBen : 0);
    play.comes(kBen, "Ben", 0);
    play.run(0.5f);
    EXPECT_EQ(play.game().GetState(), c.after);
    if (c.after == State::Seek) {
      // This x lies within the play area, which ends at 44. A limit kept from an earlier phase
      // would pull him back.
      play.me().SetPose({{30, 80, 30}, engine::kNoRotation});
      play.run(0.2f);
      EXPECT_NEAR(play.me().GetPose().position.x, 30, 0.1f) << "he may go anywhere";
    }
    // The request to be ready is expected again only where no READY_ACK had come before the cut.
    EXPECT_EQ(play.hears(Protocol::MMOGAME_READY_REQ), c.before == State::PlayerWait);
    EXPECT_EQ(play.game().IsSeeker(kBen), c.server > 2);
  }
}

TEST(HideSeekMatch, WhoDoesntGetBackInTimeLeaves) {
  PlayedMatch play;
  play.game().onPause(true);
  play.run(10);
  // The second loss must not start the wait anew: the curtain is due between 13.5 and 14.5 s after
  // the first one.
  play.game().OnDisconnect();  // once more in vain
  play.run(3.5f);
  EXPECT_FALSE(play.shows("Curtain"));
  EXPECT_TRUE(play.until([&] { return play.shows("Curtain"); }, 1));
}

TEST(HideSeekMatch, WhatGotLostWithTheLineIsToldAgain) {
  PlayedMatch play;
  play.play(State::Seek, kMe);
  play.run(31);
  EXPECT_EQ(play.reports(), static_cast<int>(TimeOver));
  // The first report was used up by the check above, so the next check can only find one sent
  // after the return.
  play.returns(5, kMe);
  play.comes(kBen, "Ben", 0);
  EXPECT_EQ(play.reports(), static_cast<int>(TimeOver));
}

TEST(HideSeekMatch, ARequestThatGotLostIsRepeatedOnceItIsTime) {
  PlayedMatch play;
  play.play(State::Hide, kMe);
  for (const bool over : {false, true}) {
    // In the first round the hiding time isn't over, so nothing may be asked, not even after the
    // return. In the second the request was made and then lost, so the return must bring it again.
    EXPECT_EQ(play.until([&] { return play.hears(Protocol::MMOGAME_PHASE_REQ); }, over ? 4 : 1), over);
    play.returns(4, kMe);
    play.comes(kBen, "Ben", 0);
    play.run(0.2f);
    EXPECT_EQ(play.hears(Protocol::MMOGAME_PHASE_REQ), over);
  }
}

TEST(HideSeekMatch, WhoseCatchGotLostIsSoughtAgain) {
  PlayedMatch play;
  play.play(State::Seek, kMe);
  // The device counts Ben as caught at once, without the server's word. When he then comes back
  // alive, the server's view must win.
  play.game().Catch(kBen);
  EXPECT_FALSE(play.game().IsHiddenPlayer(kBen));
  play.returns(5, kMe);
  play.comes(kBen, "Ben", 0);
  play.run(0.2f);
  EXPECT_TRUE(play.game().IsHiddenPlayer(kBen));
}

// They come back while the own line is cut, too.
TEST(HideSeekMatch, WhoseReturnNobodySawIsntOut) {
  PlayedMatch play;
  play.play(State::Seek, kMe);
  play.leaves(kBen);
  play.leaves(kCat);
  play.run(10);
  play.game().OnDisconnect();
  // They have now been away for 18 s, longer than the limit, yet nobody may be counted out while
  // the own line is down. The 8 s are short enough that the own wait doesn't end either.
  play.run(8);
  EXPECT_EQ(play.game().GetState(), State::Seek);
}

// Cat left for good while the own line was cut, so no message will ever tell of it.
TEST(HideSeekMatch, WhoIsMissingAfterACutHasAsLongAsAnybody) {
  PlayedMatch play;
  play.play(State::Seek, kMe);
  play.returns(5, kMe);
  play.comes(kBen, "Ben", 0);
  // Cat's time begins with the return, as nothing told when she left. She is still in after 14 s
  // and out after 16 s.
  play.run(14);
  EXPECT_TRUE(play.game().IsHiddenPlayer(kCat));
  play.run(2);
  EXPECT_FALSE(play.game().IsHiddenPlayer(kCat));
  EXPECT_TRUE(play.game().IsHiddenPlayer(kBen));
}

}  // namespace
}  // namespace client
