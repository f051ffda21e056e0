/*
 * Plays a whole match in numbers: two fighters take turns, choose two places from memory or by
 * chance, and a pair works by its card's skill until one of them has no health left. Each step
 * adds its time on the screen to the outcome. Chance comes from one seeded generator, so the same
 * arguments give the same match, and an added, dropped or moved draw changes the matches of all
 * seeds. The board, the valid cards and the held cards are pointers into the caller's rules, which
 * must stay unchanged while the match runs.
 */
#include "tests/games/memory/match_simulation.h"

#include <algorithm>
#include <optional>
#include <utility>

namespace client {
namespace {

// Columns and rows by arena, so an arena must lie between 0 and 9. Boards such as 3 by 3 have an
// odd number of places.
constexpr int kBoards[][2] = {{2, 2}, {3, 2}, {3, 3}, {4, 3}, {4, 4}, {5, 4}, {5, 5}, {6, 5}, {6, 6}, {7, 6}};
// The order of skill numbers carries meaning in the comparisons below: 1 to 3 shoot, 4 and 5
// strengthen the attack, 6 to 8 the defence.
constexpr int kAttackTriple = 5, kNoDamage = 8, kShuffle = 9, kReset = 10;

// Seconds on the screen.
constexpr float kBegin = 5.5f, kEnd = 5, kBanner = 1.2f, kTurnOver = 0.67f, kTurnBack = 1.1f, kMerge = 1.3f,
                kShown = 1.5f, kShot = 3.2f, kGift = 1.6f, kDeal = 1.1f, kMonster = 4.5f, kCast = 1.3f;

struct Fighter {
  float hp = 0, maxHp = 0, attack = 0, defence = 0;
  const SimulatedCard* held = nullptr;
  std::vector<int> known;  // places on the board, the newest last
};

class Match {
 public:
  Match(const SimulatedRules& rules, int arena, int level, const Memory (&players)[2], std::int32_t seed)
      : players_(players), random_(seed), board_(static_cast<std::size_t>(kBoards[arena][0] * kBoards[arena][1])) {
    for (const SimulatedCard& card : rules.cards) {
      if (card.minArena <= arena) valid_.push_back(&card);
    }
    for (Fighter& fighter : fighters_) {
      fighter.hp = fighter.maxHp = 10 + rules.hpFactor * static_cast<float>(level);
      fighter.attack = rules.damageFactor * static_cast<float>(level);
      fighter.defence = rules.defenceFactor * static_cast<float>(level) + 0.5f;
    }
    // Arena 0 has 45 seconds and each further one 5 less, so arena 8 reaches 5 and arena 9 is held
    // there.
    turnTime_ = std::max(45.0f - 5.0f * static_cast<float>(arena), 5.0f);
    // Draws from valid_, so it has to come after the cards are collected.
    deal();
  }

  MatchOutcome play() {
    // Set, not added: the seconds that the constructor's deal() counted are dropped here.
    outcome_.seconds = kBegin;
    int turn = random_.Next(2);
    for (; fighters_[0].hp > 0 && fighters_[1].hp > 0; turn = 1 - turn) {
      // An odd board ends with one card that has no partner. Dealing anew here also guarantees
      // takeTurn() two cards to open.
      if (left() <= 1) deal();
      takeTurn(turn);
      ++outcome_.turns;
    }
    // A shot hurts the defender alone and a reset only halves, so both can't be down at once.
    outcome_.winner = fighters_[0].hp > 0 ? 0 : 1;
    outcome_.seconds += kEnd;
    return outcome_;
  }

 private:
  int left() const {
    return static_cast<int>(std::count_if(board_.begin(), board_.end(), [](auto* c) { return c; }));
  }

  void forget() {
    for (Fighter& fighter : fighters_) fighter.known.clear();
  }

  void deal() {
    const SimulatedCard* card = nullptr;
    for (std::size_t i = 0; i < board_.size(); ++i) {
      // Each drawn card lies on two neighbouring places; with nine places the last gets a draw of
      // its own. Mixing isn't needed, because players pick places by chance or from memory, not by
      // neighbourhood.
      if (i % 2 == 0) card = valid_[static_cast<std::size_t>(random_.Next(static_cast<int>(valid_.size())))];
      board_[i] = card;
    }
    forget();
    outcome_.seconds += kDeal;
  }

  // Draws until it hits a place that still has a card; -1 excludes none. It needs a second card on
  // the board, or it would not end.
  int anyBut(int other) {
    while (true) {
      const int place = random_.Next(static_cast<int>(board_.size()));
      if (place != other && at(place) != nullptr) return place;
    }
  }
  const SimulatedCard* at(int place) const { return board_[static_cast<std::size_t>(place)]; }

  std::optional<int> partnerOf(int player, int first) {
    for (const int place : fighters_[player].known) {
      // The draw stands last, so chance is used up only for a real partner. If the same card was
      // dealt more than once, each remembered copy gets its own try.
      if (place != first && at(place) != nullptr && at(place)->id == at(first)->id &&
          random_.Next(100) < players_[player].sureness) {
        return place;
      }
    }
    return {};
  }

  std::pair<int, int> choose(int player) {
    if (random_.Next(100) < players_[player].seeking) {
      for (const int place : fighters_[player].known) {
        // Places of pairs already taken stay in the memory and use up its size until newer ones
        // push them out.
        if (at(place) == nullptr) continue;
        if (const auto partner = partnerOf(player, place)) return {place, *partner};
      }
    }
    const int first = anyBut(-1);
    const auto partner = partnerOf(player, first);
    return {first, partner ? *partner : anyBut(first)};
  }

  void see(int place) {
    for (int i = 0; i < 2; ++i) {
      std::vector<int>& known = fighters_[i].known;
      // Seeing a place again makes it the newest. With a size of 3, 4 7 2 becomes 7 2 4 after
      // another look at 4, and 2 4 9 after a look at 9.
      std::erase(known, place);
      known.push_back(place);
      if (static_cast<int>(known.size()) > players_[i].size) known.erase(known.begin());
    }
  }

  void takeTurn(int player) {
    // One pause for each of the two cards, together no longer than the turn allows.
    const float thinking = 2 * players_[player].pause;
    outcome_.seconds += kBanner + std::min(thinking, turnTime_) + kTurnOver;
    const auto [first, second] = choose(player);
    see(first);
    see(second);
    const SimulatedCard* card = at(first);
    if (card->id != at(second)->id) {
      outcome_.seconds += kTurnBack;
      return;
    }
    board_[static_cast<std::size_t>(first)] = board_[static_cast<std::size_t>(second)] = nullptr;
    outcome_.seconds += kMerge;
    if (card->skill == 0) return;
    outcome_.seconds += kShown;
    apply(*card, fighters_[player], fighters_[1 - player]);
  }

  void apply(const SimulatedCard& card, Fighter& attacker, Fighter& defender) {
    if (card.skill <= 3) return shoot(card, attacker, defender);
    // The cards stay where they are: for the players, mixing them is the same as forgetting their
    // places.
    if (card.skill == kShuffle) return forget();
    if (card.skill == kReset) {
      for (Fighter& fighter : fighters_) fighter.hp /= 2;
      outcome_.seconds += kMonster;
      return deal();
    }
    outcome_.seconds += kGift;
    const auto strengthens = [](const SimulatedCard& held) { return held.skill <= kAttackTriple; };
    // A card of the other kind replaces the held one; within a kind a weaker one doesn't. Who
    // holds 5 keeps it against a 4 but gives it up for a 6.
    if (attacker.held == nullptr || strengthens(*attacker.held) != strengthens(card) ||
        attacker.held->skill <= card.skill) {
      attacker.held = &card;
    }
  }

  void shoot(const SimulatedCard& card, Fighter& attacker, Fighter& defender) {
    outcome_.seconds += kShot;
    // The sum is multiplied, not the card's part alone: with 1 and 3 and a held factor of 2 the
    // damage is 8.
    float damage = attacker.attack + card.attack;
    if (attacker.held != nullptr && attacker.held->skill <= kAttackTriple) {
      damage *= attacker.held->attack;
      attacker.held = nullptr;
      outcome_.seconds += kCast;
    }
    float defence = defender.defence;
    bool isShielded = false;
    if (defender.held != nullptr && defender.held->skill > kAttackTriple) {
      // The shield is used up by this shot and spares even the least loss.
      isShielded = defender.held->skill == kNoDamage;
      defence *= defender.held->defence;
      defender.held = nullptr;
      outcome_.seconds += kCast;
    }
    // Out of 10 health, damage 3 against defence 0.5 takes 2.5, damage 9 is held at 4 and damage
    // 0.2 still takes 1.
    if (!isShielded) defender.hp -= std::clamp(damage - defence, defender.maxHp * 0.1f, defender.maxHp * 0.4f);
  }

  const Memory (&players_)[2];
  DelphiRandom random_;
  std::vector<const SimulatedCard*> valid_, board_;
  Fighter fighters_[2];
  float turnTime_ = 0;
  MatchOutcome outcome_;
};

}  // namespace

MatchOutcome simulateMatch(const SimulatedRules& rules, int arena, int level, const Memory (&players)[2],
                           std::int32_t seed) {
  return Match(rules, arena, level, players, seed).play();
}

}  // namespace client
