/*
 * Plays many simulated card battles with the game's real tables, to notice when a change in them
 * makes matches too short, too long or too hard. The fixture reads the cards and the battle's
 * factors into rules_, and play averages the matches for a board, a number of upgrades and two
 * players. The second test needs no simulation: it counts from the table how many wins each board
 * takes.
 */
#include <gtest/gtest.h>

#include <cstdint>
#include <string>

#include "engine/data/xml.h"
#include "tables/folder_table_source.h"
#include "tables/game_data_util.h"
#include "tests/games/memory/match_simulation.h"

using namespace client;

namespace {

constexpr int kArenas = 10, kMostUpgrades = 9;

// Who plays on large boards has practice.
Memory childOn(int arena) { return {.size = 7 + arena / 2, .sureness = 75 + arena, .seeking = 100, .pause = 1.7f}; }

Memory opponentOn(int arena) {
  // One size for each board, so arena must be from 0 to 9.
  constexpr int kSizes[kArenas] = {0, 10, 10, 11, 12, 14, 16, 16, 0, 0};
  const bool seeks = arena >= 3 && arena <= 7;
  // Seeking grows by 10 with each board, from 20 on board 3 to 60 on board 7, and is 0 on the
  // others.
  return {.size = kSizes[arena], .sureness = 100, .seeking = seeks ? 10 * arena - 10 : 0, .pause = 0.75f};
}

class CardBattleBalance : public testing::Test {
 protected:
  CardBattleBalance() : source_(CLIENT_CONTENT) {
    for (const engine::Xml card : rows("table", "MemoryGameCardTable")) {
      rules_.cards.push_back({.id = card.number("id"),
                              .skill = card.number("skill"),
                              .minArena = card.number("minarena"),
                              .attack = card.decimal("attack"),
                              .defence = card.decimal("defence")});
    }
    for (const engine::Xml game : rows("globaltable", "Game")) {
      // Only a row marked as battle counts. Without one the factors keep their defaults.
      if (game.number("battle") != 1) continue;
      rules_.hpFactor = game.decimal("hpfactor");
      rules_.damageFactor = game.decimal("damagefactor");
      rules_.defenceFactor = game.decimal("defencefactor");
    }
  }

  engine::Xml rows(const std::string& bundle, const std::string& table) {
    // The document is shared and parsed anew on each call, so finish with one table before asking
    // for the next.
    EXPECT_TRUE(document_.parse(GameDataUtil::LoadBundleTable(bundle, table).value_or(""))) << table;
    return document_.dataRoot();
  }

  struct Average {
    float seconds = 0, wins = 0;  // of the first player, from 0 to 1
  };
  Average play(int arena, int upgrades, const Memory (&players)[2]) const {
    constexpr int kMatches = 1000;
    Average all;
    for (std::int32_t seed = 0; seed < kMatches; ++seed) {
      // Seeds run from 0 to 999 on each call, so different boards and upgrades are measured with
      // the same ones.
      const MatchOutcome match = simulateMatch(rules_, arena, upgrades, players, seed);
      all.seconds += match.seconds / kMatches;
      // Each win adds a thousandth, so 350 wins make 0.35. Whatever isn't a win of the first
      // player adds nothing.
      all.wins += match.winner == 0 ? 1.0f / kMatches : 0;
    }
    return all;
  }

  FolderTableSource source_;
  engine::XmlDocument document_;
  SimulatedRules rules_;
};

}  // namespace

TEST_F(CardBattleBalance, aMatchTakesTwoToFourMinutesOnEveryBoard) {
  for (int arena = 0; arena < kArenas; ++arena) {
    for (const int upgrades : {0, kMostUpgrades}) {
      // Size uses whole division: on board 9 it is 7 + 4 = 11, with a sureness of 84.
      const Memory child = childOn(arena);
      const Average alone = play(arena, upgrades, {child, opponentOn(arena)});
      const Average together = play(arena, upgrades, {child, child});
      SCOPED_TRACE("arena " + std::to_string(arena) + ", upgrades " + std::to_string(upgrades) + ": " +
                   std::to_string(alone.seconds) + " s alone, wins " + std::to_string(alone.wins) + ", " +
                   std::to_string(together.seconds) + " s with another child");
      // The lower limit is tested against the game's opponent, the upper one between two equal
      // children.
      EXPECT_GE(alone.seconds, 115);
      EXPECT_LE(together.seconds, 240);
      EXPECT_GE(alone.wins, 0.35f);
    }
  }
}

TEST_F(CardBattleBalance, theNextBoardComesAfterThreeOrFourWins) {
  constexpr int kWin = 20;
  int rating = 0, arena = 0;
  for (const engine::Xml row : rows("table", "MemoryGameArena")) {
    EXPECT_EQ(row.number("id"), arena++);
    // A negative limit marks the last board, which nobody leaves. It has been counted above, so
    // the total still fits.
    if (row.number("maxrating") < 0) break;
    int wins = 0;
    // The rating is carried over, not reset. If a board ended at 70, four wins from 0 would lead
    // to 80, and the next board would begin with these 80.
    for (; rating < row.number("maxrating"); rating += kWin) ++wins;
    EXPECT_TRUE(wins == 3 || wins == 4) << "arena " << arena - 1 << " takes " << wins;
  }
  EXPECT_EQ(arena, kArenas);
}
