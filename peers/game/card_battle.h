#pragma once

#include <array>
#include <cstdint>
#include <deque>
#include <map>
#include <optional>
#include <set>
#include <string>
#include <utility>
#include <vector>

#include "net/socket/memory_messages.h"
#include "net/socket/protocol.h"
#include "peers/game/service.h"

namespace peers {

// Pairs players for the card battle and passes their moves on. Both devices compute the same match;
// what they need for that is one order of all messages.
class CardBattle : public Service {
 public:
  enum class Pairing { Usual, AtOnce, Never };  // AtOnce: without a partner there is none

  explicit CardBattle(GameContext& context);

  void received(Line& line, client::Packet& packet) override;
  void ended(Line& line) override;
  void tick() override;

  // A player's device tells how its match has ended. So the player isn't coming back, and the other one hears it at
  // once. True when the player has won. That may be so after a defeat was told, too: who left first has lost.
  bool hasWon(std::int64_t idx, bool toldVictory);
  // The player begins another play, and so leaves the match that runs.
  void beginsAnew(std::int64_t idx);

  // Orders of a test.
  void setPairing(Pairing pairing) { pairing_ = pairing; }
  void fixNextSeed(std::int32_t seed) { nextSeed_ = seed; }

 private:
  struct Waiting {
    Line* line;
    client::message::MatchUser user;
    double since;
  };
  struct Player {
    std::int64_t idx = 0;
    Line* line = nullptr;  // none while the connection is lost
    double lostSince = 0;
    int lostAs = 0;                                       // its number among all broken lines, in their order
    std::size_t told = 0;                                 // how many of the match's messages were sent to this player
    std::size_t handled = 0;                              // and how many have surely arrived
    std::deque<std::pair<int, std::size_t>> questions{};  // which answer will tell that how many have
    bool loaded = false;
    std::optional<std::uint8_t> nextTurn{};  // asked for
    double askedSince = 0;

    bool hasAsked() const { return loaded || nextTurn; }
  };
  struct Message {
    client::Protocol id;
    std::string body;
  };
  struct Match {
    client::message::MatchFound found;
    std::array<Player, 2> players;
    std::vector<Message> messages{};  // all since the start, for players who come back
    std::size_t turn = 0;
    int turns = 0;                         // that are over
    int moves = 0;                         // of this turn
    std::optional<double> overSince = {};  // somebody has left
    std::optional<std::size_t> loser = {};
  };

  void seek(Line& line, const client::message::MatchUser& user);
  void pair(const Waiting& first, const Waiting& second);
  void giveUp(const Waiting& waiting);
  static bool hasBegun(const Match& match, std::size_t slot);
  bool rejoin(Line& line, std::int64_t idx);
  void comeBack(Line& line, const client::message::MatchReconnect& back);
  void play(Match& match, std::size_t slot, client::Packet& packet);
  void goOn(Match& match);
  void changeTurn(Match& match, Player& player, std::uint8_t next);
  void passOn(Match& match, client::Protocol id, std::string_view body);
  void watch(Match& match);
  bool isAway(const Match& match, std::size_t slot) const;
  static bool hasLeftFirst(const Match& match, std::size_t slot);
  static bool mayLoseByCards(const Match& match, std::size_t slot);
  void leave(Match& match, std::size_t slot);
  void lose(Match& match, std::size_t slot);
  void tell(Match& match, client::Protocol id, std::string_view body);
  void tellMissed(Match& match, Player& player);
  static void noteAnswers(Player& player);

  GameContext& context_;
  std::vector<Waiting> waiting_;
  std::map<std::int32_t, Match> matches_;
  std::set<std::int64_t> winners_;  // whose opponent has lost; until they seek the next one
  int lostLines_ = 0;
  const std::int32_t firstMatch_;  // those of an earlier server have other numbers
  std::int32_t lastMatch_;
  Pairing pairing_ = Pairing::Usual;
  std::optional<std::int32_t> nextSeed_;
};

}  // namespace peers
