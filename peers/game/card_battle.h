#pragma once

#include <array>
#include <cstdint>
#include <deque>
#include <map>
#include <optional>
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

  explicit CardBattle(GameContext& context) : context_(context) {}

  void received(Line& line, client::Packet& packet) override;
  void ended(Line& line) override;
  void tick() override;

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
    std::size_t told = 0;                                 // how many of the match's messages were sent to this player
    std::size_t handled = 0;                              // and how many have surely arrived
    std::deque<std::pair<int, std::size_t>> questions{};  // which answer will tell that how many have
    bool loaded = false;
    std::optional<std::uint8_t> nextTurn{};  // asked for
  };
  struct Message {
    client::Protocol id;
    std::string body;
  };
  struct Match {
    std::array<Player, 2> players;
    std::vector<Message> messages;  // all since the start, for players who come back
    std::size_t turn = 0;
    std::optional<double> returned;  // when a player came back: something may be lost
  };

  void seek(Line& line, const client::message::MatchUser& user);
  void pair(const Waiting& first, const Waiting& second);
  void giveUp(const Waiting& waiting);
  void comeBack(Line& line, const client::message::MatchReconnect& back);
  void play(Match& match, std::size_t slot, client::Packet& packet);
  void goOn(Match& match);
  bool isOver(const Match& match) const;  // tells the player who is left
  void tell(Match& match, client::Protocol id, std::string_view body);
  void tellMissed(Match& match, Player& player);
  static void noteAnswers(Player& player);

  GameContext& context_;
  std::vector<Waiting> waiting_;
  std::map<std::int32_t, Match> matches_;
  std::int32_t lastMatch_ = 0;
  Pairing pairing_ = Pairing::Usual;
  std::optional<std::int32_t> nextSeed_;
};

}  // namespace peers
