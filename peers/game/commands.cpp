/*
 * Turns one line of text into an action on the running server: the first word picks a row of a
 * table, and the words after it become numbers. Rows about single messages leave a fault in the
 * shared context, which a Line takes up when it next sends a fitting message; the others call
 * ports and services or set values in the context. The answer is "ok", a complaint about a word
 * that isn't a number, or the list of orders.
 */
#include <array>
#include <vector>

#include "engine/core/text.h"
#include "peers/game/game_server.h"

namespace peers {
namespace {

// Numbers that are left out are 0.
struct Values {
  std::array<double, 3> numbers{};

  template <class T>
  T as(std::size_t place) const {
    // Going through a whole number cuts off the fraction before the target type is reached: 4.9
    // becomes 4, and 0.5 as a bool is false, where a direct cast would give true.
    return static_cast<T>(static_cast<std::int64_t>(numbers[place]));
  }
};

// The message comes first in the text and the IDX second, the other way round than in Fault: "drop
// 7 17" drops message 7 for player 17.
void order(Faults& faults, Fault::Kind kind, const Values& v, double seconds = 0) {
  faults.add({kind, v.as<std::int64_t>(1), v.as<client::Protocol>(0), seconds});
}

}  // namespace

struct GameServer::Command {
  std::string_view name;
  std::string_view values;  // an IDX of 0 means anybody
  // A plain function pointer, so the lambdas in the table can't capture anything and are handed
  // the server.
  void (*run)(GameServer& server, const Values& v);
};

const GameServer::Command GameServer::kCommands[] = {
    {"cut", "IDX",
     [](GameServer& s, const Values& v) {
       for (Port* port : {&s.villagePort_, &s.cardBattlePort_, &s.roomGamesPort_}) port->cut(v.as<std::int64_t>(0));
     }},
    {"drop", "MESSAGE IDX", [](GameServer& s, const Values& v) { order(s.context_.faults, Fault::Kind::Drop, v); }},
    {"delay", "MESSAGE IDX SECONDS",
     [](GameServer& s, const Values& v) { order(s.context_.faults, Fault::Kind::Delay, v, v.numbers[2]); }},
    {"checksum", "MESSAGE IDX",
     [](GameServer& s, const Values& v) { order(s.context_.faults, Fault::Kind::WrongChecksum, v); }},
    {"lag", "SECONDS  (of each round trip, from now on)",
     [](GameServer& s, const Values& v) { s.context_.faults.lag = v.numbers[0]; }},
    {"keepalive", "ON", [](GameServer& s, const Values& v) { s.context_.faults.keepAlives = v.as<bool>(0); }},

    {"day", "WEATHER", [](GameServer& s, const Values& v) { s.village_.setDay(true, v.as<std::uint8_t>(0)); }},
    {"night", "WEATHER", [](GameServer& s, const Values& v) { s.village_.setDay(false, v.as<std::uint8_t>(0)); }},
    {"refuseroom", "", [](GameServer& s, const Values&) { s.village_.refuseNextChange(); }},
    {"die", "VALUE", [](GameServer& s, const Values& v) { s.village_.fixNextDie(v.as<int>(0)); }},
    {"tentplaces", "NUMBER", [](GameServer& s, const Values& v) { s.context_.rules.tentPlaces = v.as<int>(0); }},
    {"vehicle", "PROP", [](GameServer& s, const Values& v) { s.village_.driveVehicle(v.as<std::int64_t>(0)); }},

    {"pair", "0:USUAL|1:ATONCE|2:NEVER",
     [](GameServer& s, const Values& v) { s.cardBattle_.setPairing(v.as<CardBattle::Pairing>(0)); }},
    {"seed", "VALUE", [](GameServer& s, const Values& v) { s.cardBattle_.fixNextSeed(v.as<std::int32_t>(0)); }},

    {"game", "IDX 0:SANDBOX|1:HIDEANDSEEK  (for which he will ask for a room)",
     [](GameServer& s, const Values& v) { s.roomGames_.enter(v.as<std::int64_t>(0), v.as<bool>(1)); }},
    {"seeker", "IDX", [](GameServer& s, const Values& v) { s.roomGames_.fixNextSeeker(v.as<std::int64_t>(0)); }},
    {"refusereturn", "", [](GameServer& s, const Values&) { s.roomGames_.refuseNextReturn(); }},
    {"endmatch", "RESULT", [](GameServer& s, const Values& v) { s.roomGames_.endAll(v.as<std::uint8_t>(0)); }},
};

std::string GameServer::command(std::string_view line) {
  const std::vector<std::string_view> words = engine::split(engine::trim(line), ' ');
  Values values;
  // Values are read before the name is looked up, so a bad one is reported even for an unknown
  // order. Words after the third value are ignored.
  for (std::size_t i = 1; i < words.size() && i <= values.numbers.size(); ++i) {
    const auto value = engine::parseDouble(words[i]);
    if (!value) return "not a number: " + std::string(words[i]);
    values.numbers[i - 1] = *value;
  }
  std::string help;
  for (const Command& command : kCommands) {
    if (command.name == words[0]) {
      command.run(*this, values);
      return "ok";
    }
    help += std::string(command.name) + " " + std::string(command.values) + "\n";
  }
  // Reached when no name fits, which is also how "help" works: it has no row of its own.
  return help;
}

}  // namespace peers
