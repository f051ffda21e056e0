// Playing mini-games: start, restart, score, rankings and opponents.
#include <algorithm>

#include "peers/web/call.h"
#include "peers/web/game_rows.h"
#include "peers/web/operations.h"

namespace peers {
namespace {

namespace packet = client::packet;

// Opens one score. A restart belongs to the play that runs.
void openScore(Call& c, const client::GameInfo& game, int restarts) {
  // Changes an existing row and creates none: the callers get theirs from gameOf() first. The last
  // reply stays until the score comes in.
  c.db.run("UPDATE game SET open = 1, restarts = ? WHERE owner = ? AND game_num = ?", restarts, c.me.idx(),
           gameNumber(game));
}

void startGame(Call& c) {
  const client::GameInfo& game = gameOf(c);
  // The season is checked before a heart is taken, so that its refusal is the one reported when
  // both would fail.
  require(canPlay(c, game), result::SeasonOverAtStart);
  require(c.me.takeHeart(), result::NoHeart);
  if (game.m_bBattle) c.store.beginsNextBattle(c.me.idx());  // its last one ends before this one opens
  openScore(c, game, 0);
}

void restartGame(Call& c) {
  const client::GameInfo& game = gameOf(c);
  const auto restarts =
      c.db.find<int>("SELECT restarts FROM game WHERE owner = ? AND game_num = ?", c.me.idx(), gameNumber(game));
  // The value is there because gameOf() has made the row. Counts of 0, 1 and 2 pass and the fourth
  // restart is refused; startGame() sets the count back to 0.
  require(*restarts < kRestarts, result::NoMoreRestarts);
  c.payJewels(game.m_iContinueJewel, result::RestartTooDear);
  openScore(c, game, *restarts + 1);
  c.reply.member("jewel", c.me.money(Money::Jewel));
}

// What one finished play is worth, before anything is stored.
struct Play {
  std::int64_t score;  // of the card battle: the rating after it
  std::int64_t coins;
  bool counts;  // from now on it is the player's score
};

Play judgeBattle(bool won, std::int64_t best) {
  // The rating can't fall below 0: from 1000 a win leads to 1020 and a defeat to 990, but from 5 a
  // defeat leads to 0. At 0 another defeat changes nothing, so it doesn't count, though it still
  // brings 10 coins.
  const std::int64_t rating = std::max<std::int64_t>(best + (won ? 20 : -10), 0);
  return {rating, won ? 50 : 10, rating != best};
}

Play judge(const Call& c, const client::GameInfo& game, std::int64_t best) {
  // The device's own claim is handed to the store, whose answer decides who won.
  if (game.m_bBattle) return judgeBattle(c.store.hasWonBattle(c.me.idx(), c.number("win") == 1), best);
  constexpr std::int64_t kMostCoins = 500, kBlockGame = 6;
  const std::int64_t score = c.number("score");
  const std::int64_t pointsForACoin = gameNumber(game) == kBlockGame ? 10 : 100;  // there a block is a few points
  // 2,350 points bring 23 coins, or 235 in the block game. The clamp turns a negative score into 0
  // coins and stops at 500, reached with 50,000 points or 5,000 there. Equalling the best score
  // doesn't count as a new one.
  return {score, std::clamp<std::int64_t>(score / pointsForACoin, 0, kMostCoins), score > best};
}

// Each start or restart brings one score. Who asks again hears the same once more.
template <class Judge>
void endGame(Call& c, Judge judged) {
  const client::GameInfo& game = gameOf(c);
  require(canPlay(c, game), result::SeasonOver);
  const auto row = c.db.find<bool, std::int64_t, std::string>(
      "SELECT open, score, last_reply FROM game WHERE owner = ? AND game_num = ?", c.me.idx(), gameNumber(game));
  const auto& [open, best, lastReply] = *row;
  // The score was already taken. The stored reply is sent again and no coins are added, so a
  // device that lost the answer can repeat its request. Without a stored reply no play has ever
  // ended, and it is refused.
  if (!open) {
    require(!lastReply.empty());
    return c.answer(lastReply);
  }
  const Play play = judged(game, best);
  c.me.add(Money::Coin, play.coins);
  c.reply.member("coin", c.me.money(Money::Coin)).member("score", play.score).member("heart", c.me.money(Money::Heart));
  if (play.counts) {
    // Has to come before finish(), which writes the result into the reply.
    c.result = result::NewBest;
    c.db.run("UPDATE game SET score = ?, char_num = ?, difficulty = ? WHERE owner = ? AND game_num = ?", play.score,
             c.number("char_num"), c.number("difficulty"), c.me.idx(), gameNumber(game));
  }
  // finish() closes the reply, so nothing may be written to it after this. What is stored is the
  // same text that is sent, and closing the play makes a repeated request take the branch above.
  c.db.run("UPDATE game SET open = 0, last_reply = ? WHERE owner = ? AND game_num = ?", c.finish(), c.me.idx(),
           gameNumber(game));
}

void endGame(Call& c) {
  endGame(c, [&c](const client::GameInfo& game, std::int64_t best) { return judge(c, game, best); });
}

// rank is shown, place selects. Scores of 90, 90 and 80 have ranks 1, 1 and 3 but places 1, 2 and
// 3, so limits by place give an exact number of rows even with equal scores. Each user completes
// the WHERE.
constexpr const char* kRanks =
    "WITH ranks AS (SELECT owner AS idx, score, char_num, difficulty, base64(name) AS name, "
    "rank() OVER (ORDER BY score DESC) AS rank, row_number() OVER (ORDER BY score DESC, owner) AS place "
    "FROM game JOIN account ON account.idx = owner WHERE game_num = ?1 AND score > 0) "
    "SELECT idx, score, char_num, difficulty, name, rank FROM ranks WHERE ";

void tellBest(Call& c) {
  writeRows(c.reply, "ranks", c.db.query(std::string(kRanks) + "place <= 100 ORDER BY place", c.number("game_num")));
}

void tellRanksAround(Call& c) {
  // At most eleven rows: the player with five on either side. Without a score above 0 he has no
  // place, the comparison is null and the list is empty.
  writeRows(
      c.reply, "ranks",
      c.db.query(std::string(kRanks) + "abs(place - (SELECT place FROM ranks WHERE idx = ?2)) <= 5 ORDER BY place",
                 c.number("game_num"), c.me.idx()));
}

// Without a wish one of those who are about as good as the player.
void tellOpponent(Call& c) {
  constexpr int kNearest = 5;
  const client::GameInfo& game = gameOf(c);
  const std::int64_t wish = c.number("target_idx");
  const int draw = wish > 0 ? 0 : c.store.random.range(0, kNearest);
  // Sorts by the distance to the player's own score, for which gameOf() has made a row, and skips
  // as many as drawn. The offset is capped by the number of others: with two of them a draw of 4
  // becomes 1. A wished opponent is the one matching row, so nothing is skipped.
  Statement row = c.db.query(
      "SELECT account.idx AS user_idx, base64(name) AS name, coalesce(score, 0) AS score "
      "FROM account LEFT JOIN game ON owner = account.idx AND game_num = ?2 "
      "WHERE name IS NOT NULL AND iif(?3 > 0, account.idx = ?3, account.idx <> ?1) "
      "ORDER BY abs(coalesce(score, 0) - (SELECT score FROM game WHERE owner = ?1 AND game_num = ?2)) "
      "LIMIT 1 OFFSET min(?4, (SELECT count(*) FROM account WHERE name IS NOT NULL AND idx <> ?1) - 1)",
      c.me.idx(), gameNumber(game), wish, draw);
  // Nobody else has a name yet, or the wished one doesn't exist.
  require(row.next());
  writeColumns(c.reply, row);
  tellReadyItems(c, game, row.number(0));
}

void rewardKills(Call& c) {
  constexpr std::int64_t kMost = 100;
  // A claim of 250 kills brings 100 coins, a negative one none.
  c.me.add(Money::Coin, std::clamp<std::int64_t>(c.number("killcount"), 0, kMost));
  c.reply.member("coin", c.me.money(Money::Coin));
}

}  // namespace

void endCardBattleInDefeat(Store& store, std::int64_t user) {
  // Builds a request as the device would have sent it and runs it through the same endGame(), with
  // a judge fixed to defeat. asked is declared before call and so outlives it.
  engine::JsonWriter told;
  told.beginObject().member("idx", user).member("game_num", kCardBattle).endObject();
  engine::JsonDocument asked;
  asked.parse(told.take());
  Transaction transaction(store.database);
  Call call(store, packet::Score, asked.root());
  try {
    endGame(call, [](const client::GameInfo&, std::int64_t best) { return judgeBattle(false, best); });
    // A Refusal skips this. When the play was already closed, endGame() has just repeated the old
    // reply and there is nothing new to commit.
    transaction.commit();
  } catch (const Refusal&) {  // no play of his runs
  }
}

std::span<const Operation> gameOperations() {
  static constexpr Operation kAll[] = {
      {packet::GameStart, startGame},        {packet::GameRestart, restartGame}, {packet::Score, endGame},
      {packet::Rank100, tellBest},           {packet::MyRank, tellRanksAround},  {packet::GameTargetIDX, tellOpponent},
      {packet::MMOGame_Result, rewardKills},
  };
  return kAll;
}

}  // namespace peers
