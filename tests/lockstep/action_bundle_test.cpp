/*
 * Checks how a bundle of player actions becomes bytes and acts again on the other side. Encode()
 * writes a bundle, and Execute() reads bytes, lets the bundle act on a recording hero and game,
 * and returns what they were told, so each case compares plain text. Damaged messages take the
 * same path.
 */
#include <gtest/gtest.h>

#include <cstdint>
#include <memory>
#include <random>
#include <string>
#include <vector>

#include "engine/core/log.h"
#include "lockstep/action_generator.h"
#include "lockstep/lockstep_simulator.h"
#include "lockstep/player_base.h"

namespace client {
namespace {

using Bytes = std::vector<std::uint8_t>;
using Kind = eLockStepAction;

// Writes down what is done to it.
struct RecordingHero : PlayerBase {
  std::string calls;

  void Action_JoyStickAngle(IFloat iAngle) override { calls += iAngle.ToString() + " "; }
  void Action_JoyStickStop() override { calls += "stop "; }
  void Action_AButton() override { calls += "A "; }
  void Action_AButtonPress() override { calls += "A-hold "; }
  void Action_AButtonRelease() override { calls += "A-up "; }
  void Action_BButton() override { calls += "B "; }
  void Action_BButtonPress() override { calls += "B-hold "; }
  void Action_BButtonRelease() override { calls += "B-up "; }
  void Action_CButton() override { calls += "C "; }
};

struct RecordingGame : LockStepSimulator {
  std::string calls;

  void Simulate() override {}
  void UseReadyItem(int iPlayerID, int iItemIndex, bool bSuccess) override {
    // Player and item stand together without a gap: "item 17+ " is player 1 with item 7, and the
    // plus is a success.
    calls += "item " + std::to_string(iPlayerID) + std::to_string(iItemIndex) + (bSuccess ? "+ " : "- ");
  }
  void GameOverContinue(int iPlayerID) override { calls += "continue " + std::to_string(iPlayerID); }
};

class ActionBundle : public testing::Test {
 protected:
  Bytes Encode(const LockStepActionNet& bundle) {
    const auto bytes = generator.GetBytes(bundle);
    return {bytes.begin(), bytes.end()};
  }

  // The header of a bundle without data errors, then the given actions.
  static Bytes Message(std::uint8_t count, const Bytes& actions) {
    // The first byte counts what comes after the first seven: nine bytes for the frame, the player
    // and the two averages, then the actions. A single stick action has nine bytes, one for its
    // kind and eight for its angle, which makes 18.
    Bytes bytes = {static_cast<std::uint8_t>(9 + actions.size()), 0, count, 0, 0, 0, 0, 5, 0, 0, 0, 1, 40, 0, 20, 0};
    bytes.insert(bytes.end(), actions.begin(), actions.end());
    return bytes;
  }

  std::string Execute(const Bytes& bytes) {
    const auto bundle = generator.GenActions(bytes);
    if (!bundle) return "refused";
    EXPECT_TRUE(generator.GenActions(Encode(*bundle)));  // as the log writes it down
    RecordingHero hero;
    RecordingGame game;
    bundle->ProcessAction(&hero, &game);
    // Without a hero and a game the bundle must do nothing.
    bundle->ProcessAction(nullptr, nullptr);
    return hero.calls + game.calls;
  }

  ActionGenerator generator;
};

TEST_F(ActionBundle, HasItsExactBytes) {
  LockStepActionNet bundle{5, 1, 40, 20, {}};
  EXPECT_EQ(Encode(bundle), Message(0, {}));
  bundle.m_listActions = {{.id = Kind::StickAction, .m_iAngle = IFloat::RightAngle}};
  // The angle is a fixed-point number with 16 bits for the fraction, lowest byte first, so the 90
  // stands in its third byte.
  EXPECT_EQ(Encode(bundle), Message(1, {1, 0, 0, 90, 0, 0, 0, 0, 0}));
  bundle.m_listActions = {{.id = Kind::AButtonAction},
                          {.id = Kind::UseReadyItemAction, .m_bSuccess = true, .m_iItemIndex = 2}};
  EXPECT_EQ(Encode(bundle), Message(2, {3, 19, 2, 1}));
}

TEST_F(ActionBundle, EveryKindArrivesAndActs) {
  // The number of the kind is the index, so a kind added before Count needs its text at the same
  // place. A combined kind turns the stick first, then taps, then holds: 16 gives "30 A A-hold ".
  const std::string kExpected[] = {
      "",        "30 ",       "stop ",        "A ",        "B ",           "30 A ",     "30 B ",
      "A-hold ", "A-up ",     "30 A-hold ",   "30 A-up ",  "30 B-hold ",   "30 B-up ",  "B-hold ",
      "B-up ",   "A A-hold ", "30 A A-hold ", "B B-hold ", "30 B B-hold ", "item 17+ ", "continue 1",
      "C "};
  for (int id = 0; id < static_cast<int>(Kind::Count); ++id) {
    // The negative frame and average show that the sign survives, and 1000 needs more than one
    // byte.
    LockStepActionNet bundle{-7, 1, 1000, -1, {}};
    bundle.m_listActions = {
        {.id = static_cast<Kind>(id), .m_bSuccess = true, .m_iItemIndex = 7, .m_iAngle = IFloat::i30}};
    const Bytes bytes = Encode(bundle);
    EXPECT_EQ(Execute(bytes), kExpected[id]) << id;
    const auto back = generator.GenActions(bytes);
    EXPECT_EQ(back->Frame, -7);
    EXPECT_EQ(back->NetworkAverageData, 1000);
    EXPECT_EQ(back->RuntimeAverageData, -1);
  }
}

TEST_F(ActionBundle, DamagedBytesReadAsFarAsTheyGo) {
  EXPECT_EQ(Execute(Message(3, {3, 25, 4})), "A B ");       // an unknown kind is left out
  EXPECT_EQ(Execute(Message(2, {3})), "A ");                // the missing one does nothing
  // Only three of the eight bytes are there, so the angle reads as -1 and not as 90.
  EXPECT_EQ(Execute(Message(1, {1, 0, 0, 90})), "-1 ");     // half an angle
  EXPECT_EQ(Execute(Message(1, {19, 3, 2})), "item 13- ");  // only 1 is a success
  // The first byte goes from 11 to 10, which cuts off the B. With 255 it promises more than there
  // is, and reading stops at the real end.
  Bytes shorter = Message(2, {3, 4});
  shorter[0] -= 1;  // the header ends before the bytes do
  EXPECT_EQ(Execute(shorter), "A ");
  shorter[0] = 255;
  EXPECT_EQ(Execute(shorter), "A B ");

  EXPECT_EQ(Execute(Message(255, {3})), "A ");
  Bytes longest(ByteArrayGenerator::m_iBufferSize, 1);  // sticks without end
  EXPECT_NE(Execute(longest), "refused");

  engine::LogCapture log;
  // Six bytes are less than the part before the frame, and 2049 are too many. The log names the
  // size of the latter.
  EXPECT_EQ(Execute(Bytes(6)), "refused");
  EXPECT_EQ(Execute(Bytes(2049)), "refused");
  EXPECT_TRUE(log.contains("2049"));

  // The fixed seed makes a failure come back on the next run. About two of three bytes are below
  // 24, so that many of them are real kinds and reading gets beyond the header.
  std::mt19937 random(3);
  for (int i = 0; i < 20000; ++i) {
    Bytes bytes(7 + random() % 60);
    for (std::uint8_t& byte : bytes) byte = static_cast<std::uint8_t>(random() % 3 != 0 ? random() % 24 : random());
    Execute(bytes);
  }
}

TEST_F(ActionBundle, TakesTheQueueAsFarAsAMessageHolds) {
  // Each of these takes nine bytes, so 300 need 2700, more than the reader accepts. What does not
  // fit stays in the queue for the next bundle.
  std::vector<LockStepAction> queue(300, {.id = Kind::StickAButtonAction, .m_iAngle = IFloat::i45});
  auto bundle = generator.GetActionNet();
  bundle->SetSendActionList(queue);
  EXPECT_EQ(bundle->m_listActions.size() + queue.size(), 300u);
  EXPECT_EQ(generator.GenActions(Encode(*bundle))->m_listActions.size(), bundle->m_listActions.size());
  bundle->m_listActions.clear();
  bundle->SetSendActionList(queue);
  EXPECT_TRUE(queue.empty());
  // The generator hands out returned bundles again, so the actions of the last use must be gone.
  generator.Restore(std::move(bundle));
  EXPECT_TRUE(generator.GetActionNet()->m_listActions.empty());
}

}  // namespace
}  // namespace client
