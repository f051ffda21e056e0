#include "net/socket/memory_messages.h"
#include "tests/peers/game/guest.h"
#include "tests/peers/game/running_server.h"

namespace peers {
namespace {

using namespace client::message;
using enum client::Protocol;

class CardBattleTest : public testing::Test {
 protected:
  static std::unique_ptr<Guest> seek(const RunningServer& server, std::int64_t idx) {
    auto guest = std::make_unique<Guest>(server->cardBattlePort());
    guest->send(PVP_CONNECT_REQ, MatchUser{idx, 100, {1, 2, 3, 4, 5, 6}});
    return guest;
  }
  // Ann is the one whom the server heard first: she begins.
  void pair() {
    ann = seek(server, 1);
    ben = seek(server, 2);
    match = ann->expect<MatchFound>(PVP_MATCH_ACK);
    bensMatch = ben->expect<MatchFound>(PVP_MATCH_ACK);
    ASSERT_EQ(match.userCount, 2);
    if (match.users[0].idx == 2) std::swap(ann, ben);
  }
  std::int64_t annsIdx() const { return match.users[0].idx; }
  std::int64_t bensIdx() const { return match.users[1].idx; }
  void comeBack() {
    ben = std::make_unique<Guest>(server->cardBattlePort());
    ben->send(PVP_RECONNECT_REQ, MatchReconnect{bensIdx(), match.room});
  }
  void openTwoCards() {
    for (const int card : {4, 4, 7}) ann->send(PVP_CHOISE_CARD_REQ, ChoiseCard{annsIdx(), card});
    while (ben->expect<ChoiseCard>(PVP_CHOISE_CARD_ACK).card != 7) {
    }
  }

  // A device tells how its match has ended.
  bool hasWon(std::int64_t idx, bool toldVictory = false) {
    bool won = false;
    server.look([&] { won = server->cardBattle().hasWon(idx, toldVictory); });
    return won;
  }
  void cut(std::int64_t idx) {
    server.order("cut " + std::to_string(idx));
    for (int turn = 0; turn < 3; ++turn) server.look([] {});  // the line's end takes its thread some turns
  }
  std::map<std::int64_t, int> defeats() {  // that the server has booked by itself
    std::map<std::int64_t, int> booked;
    server.look([&] { booked = players.defeats; });
    return booked;
  }
  using Defeats = std::map<std::int64_t, int>;

  PlayerList players;
  RunningServer server{players, {.lostPlace = 0.5}};
  std::unique_ptr<Guest> ann, ben;
  MatchFound match, bensMatch;
};

TEST_F(CardBattleTest, BothHearTheSameInTheSameOrder) {
  server.order("seed 77");
  pair();
  EXPECT_EQ(match.seed, 77);
  EXPECT_EQ(bensMatch.seed, 77);
  EXPECT_EQ(bensMatch.users[0].idx, match.users[0].idx);
  EXPECT_EQ(bensMatch.users[1].params, (client::ReadyParams{1, 2, 3, 4, 5, 6}));

  ann->send(PVP_LOADING_COMPLETE_REQ, Nothing{});
  ben->send(PVP_LOADING_COMPLETE_REQ, Nothing{});
  for (Guest* guest : {ann.get(), ben.get()}) guest->expect<Nothing>(PVP_LOADING_COMPLETE_ACK);

  ben->send(PVP_CHOISE_CARD_REQ, ChoiseCard{bensIdx(), 9});  // not his turn
  ann->send(PVP_CHOISE_CARD_REQ, ChoiseCard{annsIdx(), 4});
  ann->send(PVP_SKILL_REQ, CardSkill{0, 1, 12.5f});
  for (Guest* guest : {ann.get(), ben.get()}) {
    EXPECT_EQ(guest->expect<ChoiseCard>(PVP_CHOISE_CARD_ACK).card, 4);
    EXPECT_EQ(guest->expect<CardSkill>(PVP_SKILL_ACK).damage, 12.5f);
  }
  // One turn change for both requests, and then it is the other's turn.
  ann->send(PVP_TURN_CHANGE_REQ, Single<std::uint8_t>{1});
  ann->send(PVP_CHOISE_CARD_REQ, ChoiseCard{annsIdx(), 5});  // too late
  ben->send(PVP_TURN_CHANGE_REQ, Single<std::uint8_t>{1});
  for (Guest* guest : {ann.get(), ben.get()}) {
    EXPECT_EQ(guest->expect<Single<std::uint8_t>>(PVP_TURN_CHANGE_ACK).value, 1);
  }
  ben->send(PVP_CHOISE_CARD_REQ, ChoiseCard{bensIdx(), 6});
  EXPECT_EQ(ann->expect<ChoiseCard>(PVP_CHOISE_CARD_ACK).card, 6);
}

TEST_F(CardBattleTest, WithoutAPartnerTheDeviceIsTheOpponent) {
  const RunningServer impatient{players, {.partnerWait = 0.2}};
  EXPECT_EQ(seek(impatient, 1)->expect<MatchFound>(PVP_MATCH_ACK).userCount, 0);
}

TEST_F(CardBattleTest, APlayerWhoComesBackHearsWhatWasMissed) {
  pair();
  ann->send(PVP_CHOISE_CARD_REQ, ChoiseCard{annsIdx(), 4});
  EXPECT_EQ(ben->expect<ChoiseCard>(PVP_CHOISE_CARD_ACK).card, 4);
  ben->expect<Nothing>(CLIENT_KEEP_ALIVE_ACK);  // his answer tells that he has it
  ben->close();
  ann->send(PVP_CHOISE_CARD_REQ, ChoiseCard{annsIdx(), 5});  // perhaps the server still sends it to him
  ann->expect<ChoiseCard>(PVP_CHOISE_CARD_ACK);
  EXPECT_EQ(ann->expect<ChoiseCard>(PVP_CHOISE_CARD_ACK).card, 5);
  comeBack();
  EXPECT_EQ(ben->expect<ChoiseCard>(PVP_CHOISE_CARD_ACK).card, 5);
  // The turn changes when he is that far, too. What he asked before his return he asks again.
  ann->send(PVP_TURN_CHANGE_REQ, Single<std::uint8_t>{1});
  ben->send(PVP_TURN_CHANGE_REQ, Single<std::uint8_t>{0});  // long since done
  ben->send(PVP_TURN_CHANGE_REQ, Single<std::uint8_t>{1});
  EXPECT_EQ(ben->expect<Single<std::uint8_t>>(PVP_TURN_CHANGE_ACK).value, 1);
}

// What was played before he left may have ended the match: both must come to the same end.
TEST_F(CardBattleTest, APlayerWhoStaysAwayHasLostAndHearsHow) {
  pair();
  ben->close();
  ann->send(PVP_CHOISE_CARD_REQ, ChoiseCard{annsIdx(), 4});
  EXPECT_EQ(ann->expect<UserIdx>(PVP_USER_OUT_ACK).value, bensIdx());
  comeBack();
  EXPECT_EQ(ben->expect<ChoiseCard>(PVP_CHOISE_CARD_ACK).card, 4);
  EXPECT_EQ(ben->expect<UserIdx>(PVP_USER_OUT_ACK).value, bensIdx());
  EXPECT_TRUE(hasWon(annsIdx()));
  EXPECT_EQ(defeats(), (Defeats{{bensIdx(), 1}}));
}

TEST_F(CardBattleTest, OfTwoWhoGiveUpTheFirstHasLost) {
  pair();
  cut(bensIdx());
  cut(annsIdx());  // each device closes its line before it tells
  EXPECT_FALSE(hasWon(bensIdx()));
  EXPECT_TRUE(hasWon(annsIdx()));
  EXPECT_FALSE(hasWon(annsIdx()));  // once

  pair();
  EXPECT_FALSE(hasWon(bensIdx()));
  EXPECT_EQ(ann->expect<UserIdx>(PVP_USER_OUT_ACK).value, bensIdx());
  pair();  // whoever loses this one has lost it
  EXPECT_FALSE(hasWon(annsIdx()));
}

TEST_F(CardBattleTest, WhoIsGoneWhenTheOtherGivesUpHasLost) {
  pair();
  ann->send(PVP_CHOISE_CARD_REQ, ChoiseCard{annsIdx(), 4});
  ann->expect<ChoiseCard>(PVP_CHOISE_CARD_ACK);
  cut(annsIdx());
  EXPECT_TRUE(hasWon(bensIdx()));
  EXPECT_EQ(defeats(), (Defeats{{annsIdx(), 1}}));

  pair();
  ann->send(PVP_LOADING_COMPLETE_REQ, Nothing{});
  ben->send(PVP_LOADING_COMPLETE_REQ, Nothing{});
  ann->expect<Nothing>(PVP_LOADING_COMPLETE_ACK);
  server.look([&] {
    players.defeats.clear();
    server->cardBattle().beginsAnew(bensIdx());
  });
  EXPECT_EQ(defeats(), (Defeats{{bensIdx(), 1}})) << "before his next match begins";
  EXPECT_TRUE(hasWon(annsIdx()));
  EXPECT_EQ(defeats(), (Defeats{{bensIdx(), 1}}));
}

// Both devices close their lines then, the winner's perhaps first.
TEST_F(CardBattleTest, WhoLosesByTheCardsHasLostWhoeverIsGone) {
  for (const bool winnerTells : {true, false}) {
    pair();
    openTwoCards();
    server.look([&] { players.defeats.clear(); });
    cut(annsIdx());
    cut(bensIdx());
    if (winnerTells) {
      EXPECT_TRUE(hasWon(annsIdx(), true));
      EXPECT_EQ(defeats(), (Defeats{{bensIdx(), 1}})) << "he may never tell";
    } else {
      EXPECT_FALSE(hasWon(bensIdx()));
      EXPECT_TRUE(hasWon(annsIdx(), true));
      EXPECT_EQ(defeats(), Defeats{});
    }
  }
}

TEST_F(CardBattleTest, WhoIsGoneAfterTwoCardsThatEndNothingHasLost) {
  pair();
  openTwoCards();
  cut(annsIdx());
  ben->send(PVP_TURN_CHANGE_REQ, Single<std::uint8_t>{1});  // so does a device whose player gives up
  ben->send(PVP_RECONNECT_REQ, MatchReconnect{bensIdx(), 0});
  ben->expect<UserIdx>(PVP_USER_OUT_ACK);
  EXPECT_TRUE(hasWon(bensIdx()));

  pair();
  openTwoCards();
  cut(bensIdx());
  EXPECT_TRUE(hasWon(annsIdx())) << "her own cards can't have beaten her";
}

TEST_F(CardBattleTest, ADeviceThatNeverGoesOnHasLeft) {
  const RunningServer impatient{players, {.stepWait = 0.2}};
  const auto first = seek(impatient, 1), second = seek(impatient, 2);
  first->expect<MatchFound>(PVP_MATCH_ACK);
  second->expect<MatchFound>(PVP_MATCH_ACK);
  first->send(PVP_LOADING_COMPLETE_REQ, Nothing{});
  EXPECT_EQ(first->expect<UserIdx>(PVP_USER_OUT_ACK).value, 2);
}

TEST_F(CardBattleTest, WhoHasntHeardOfAMatchIsToldAgain) {
  pair();
  ben = seek(server, bensIdx());
  EXPECT_EQ(ben->expect<MatchFound>(PVP_MATCH_ACK).room, match.room);
}

// Nobody in it has left, and so both devices see the same winner.
TEST_F(CardBattleTest, AMatchOfAnEarlierServerIsOver) {
  pair();
  match.room = -5;
  comeBack();
  EXPECT_EQ(ben->expect<UserIdx>(PVP_USER_OUT_ACK).value, 0);
}

}  // namespace
}  // namespace peers
