/*
 * Drives a whole match on one device while the test speaks for the server and the other player. It
 * checks that the board follows from seed and rating, that a turn goes to cards or to an item,
 * that early messages wait for their turn, that both devices name the same winner, and that
 * senseless messages change nothing. Device::begin() sets a fixed seed, which is why the tests can
 * name cards by number: 0 and 1 are a pair, 0 and 2 are not.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>
#include <limits>
#include <string>
#include <vector>

#include "tests/games/memory/device.h"

using namespace client;
using enum eMemoryGameState;

namespace {

// The cards as they lie on the screen, row by row.
std::string boardOf(const Device& device) {
  std::vector<MemoryGameCard*> cards;
  for (const auto& card : device->GetCardList()) cards.push_back(card.get());
  std::sort(cards.begin(), cards.end(), [](const MemoryGameCard* a, const MemoryGameCard* b) {
    const engine::Vec3 left = a->object().position(), right = b->object().position();
    // Heights closer than 0.001 count as the same row, so that rounding doesn't tear a row apart.
    return std::abs(left.y - right.y) > 0.001f ? left.y > right.y : left.x < right.x;
  });
  std::string text;
  for (const MemoryGameCard* card : cards) text += std::to_string(card->GetCardIndex()) + " ";
  return text;
}

}  // namespace

TEST(CardBattleMatch, TheSeedAndTheBetterRatingDecideOnTheBoard) {
  // Rating 0 gives four cards, 150 gives nine. There the 3 lies five times: as two pairs and as
  // the odd card.
  for (const auto& [rating, board] : {std::pair(0, "2 3 3 2 "), {150, "15 3 3 3 2 3 15 3 2 "}}) {
    Device device;
    device.begin(1, rating);
    EXPECT_EQ(boardOf(device), board);
  }
}

// With two fingers both can be touched in one frame.
TEST(CardBattleMatch, ATurnIsForCardsOrAnItem) {
  for (const bool card : {false, true}) {
    Device device;
    device.begin(0, 0, {0, 0, 0, 1, 1, 0});
    ASSERT_TRUE(device->CanUseItem());
    if (card) {
      device->TapCard(0);
    } else {
      device->SpendItem(4, {});
      // Taps the card and also lets the server confirm it; after the item neither may open it.
      device.open({0});
    }
    EXPECT_FALSE(device->HasOpenCard() || device->CanUseItem());
  }
}

// A device that was cut off hears of the next turn and its cards at once.
TEST(CardBattleMatch, WhatComesEarlyCountsInItsTurn) {
  Device device;
  device.begin(0);
  // 0 and 2 are no pair, and 3 must stay closed as the third card of the turn.
  device.open({0, 2, 3});
  EXPECT_TRUE(device->GetCardList()[3]->GetIsBack()) << "one too many";
  device->ChangeTurn(1);
  // Sent without a frame in between, so turn 1 has not begun on the screen yet. The cards have to
  // be kept for it and not be counted in the old turn.
  for (const int card : {1, 3}) device->OnRecvCard(card);
  EXPECT_TRUE(device.until([&] { return device->GetTurnID() == 1 && device->IsTwoCardAllOpened(); }));
  for (const std::size_t card : {1u, 3u}) EXPECT_FALSE(device->GetCardList()[card]->GetIsBack());
}

TEST(CardBattleMatch, WhoeverLeavesBothDevicesSeeTheSameWinner) {
  struct Case {
    std::vector<std::int32_t> open;  // by the first player, and it would end the match
    bool firstLeaves;
    const char* winner;
  };
  // The one who leaves loses, unless the first player's open pair already decides the match. One
  // open card decides nothing, so with {0} the second still wins.
  for (const Case& c : {Case{{}, true, "second"}, Case{{0}, true, "second"}, Case{{0, 1}, true, "first"},
                        Case{{0, 1}, false, "first"}, Case{{}, false, "first"}}) {
    for (const int me : {0, 1}) {
      Device device;
      device.begin(me, 0, {0, 30, 0, 0, 0, 0});
      // However high the damage, a hit takes at most four tenths, so two leave a fifth and a third
      // would end it.
      for (int i = 0; i < 2; ++i) {  // two of three hits
        device.open({0, 1});
        device->Recv_TCPPacket_Skill(0, 1, 100);
        // Two changes of turn bring the first player back.
        device.nextTurn();
        device.nextTurn();
        device->ChangeState(Reset);
        EXPECT_TRUE(device.comesTo(TurnPlay));
      }
      device.open(c.open);
      // Turns "the first leaves" into an account: on the first player's device that is kMe, on the
      // second's it is kOther.
      device->OnOutPlayer(c.firstLeaves == (me == 0) ? Device::kMe : Device::kOther);
      EXPECT_TRUE(device.comesTo(GameOver));
      EXPECT_EQ(device->GetWinnerName(), c.winner) << c.open.size() << " open, seen by " << me;
    }
  }
}

// Cards, players, items, turns and damages that don't exist, and far too many of them.
TEST(CardBattleMatch, AHostileDeviceDoesNoHarm) {
  constexpr float kInfinite = std::numeric_limits<float>::infinity();
  Device device;
  device.begin(1, 0, {3, 3, 3, 1, 0, 0});
  const float full = device->GetActor(1)->GetHP();
  device.open({0, 1});
  // The pair opened above is the one attack that may count among all these messages.
  for (int i = 0; i < 1000; ++i) {
    for (const int card : {-1, 4, 1 << 30}) device->OnRecvCard(card);
    for (const int player : {1, 2, 255}) device->OnRecvItem(player, 4);
    for (const int item : {0, 3, 5, 255}) device->OnRecvItem(0, item);
    for (const float damage : {std::nanf(""), kInfinite, -kInfinite}) device->Recv_TCPPacket_Skill(255, 9, damage);
  }
  ASSERT_TRUE(device.comesTo(TurnEnd));
  EXPECT_LT(device->GetActor(1)->GetHP(), full);
  // No more than a single hit of four tenths may be lost, with a little room for rounding.
  EXPECT_GE(device->GetActor(1)->GetHP(), full * 0.6f - 0.01f);
  EXPECT_EQ(device->GetActor(0)->GetHP(), full);
  // There is no player 77, yet the match must go on, with this device's turn.
  device->ChangeTurn(77);
  EXPECT_TRUE(device.until([&] { return device->GetState() == TurnPlay && device->IsMyTurn(); }));
}
