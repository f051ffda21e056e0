#include <array>
#include <optional>
#include <span>
#include <vector>

#include "engine/core/text.h"
#include "peers/game/game_server.h"

namespace peers {
namespace {

using Values = std::array<double, 4>;

std::int64_t whole(double value) { return static_cast<std::int64_t>(value); }

}  // namespace

// Numbers that are left out are 0; an idx of 0 means anybody.
struct GameServer::Command {
  std::string_view name;
  std::string_view values;
  void (*run)(GameServer& server, const Values& v);
};

const GameServer::Command GameServer::kCommands[] = {
    {"cut", "IDX", [](GameServer& s, const Values& v) {
       for (Port* port : {&s.villagePort_, &s.cardBattlePort_, &s.roomGamesPort_}) port->cut(whole(v[0]));
     }},
    {"drop", "MESSAGE IDX", [](GameServer& s, const Values& v) {
       s.context_.faults.add({Fault::Kind::Drop, whole(v[1]), static_cast<client::Protocol>(whole(v[0])), 0});
     }},
    {"delay", "MESSAGE SECONDS IDX", [](GameServer& s, const Values& v) {
       s.context_.faults.add({Fault::Kind::Delay, whole(v[2]), static_cast<client::Protocol>(whole(v[0])), v[1]});
     }},
    {"checksum", "MESSAGE IDX", [](GameServer& s, const Values& v) {
       s.context_.faults.add({Fault::Kind::WrongChecksum, whole(v[1]), static_cast<client::Protocol>(whole(v[0])), 0});
     }},
    {"keepalive", "ON", [](GameServer& s, const Values& v) { s.context_.faults.keepAlives = v[0] != 0; }},
    {"day", "WEATHER", [](GameServer& s, const Values& v) { s.village_.setDay(true, static_cast<std::uint8_t>(whole(v[0]))); }},
    {"night", "WEATHER", [](GameServer& s, const Values& v) { s.village_.setDay(false, static_cast<std::uint8_t>(whole(v[0]))); }},
    {"refuseroom", "", [](GameServer& s, const Values&) { s.village_.refuseNextChange(); }},
    {"die", "VALUE", [](GameServer& s, const Values& v) { s.village_.fixNextDie(static_cast<int>(whole(v[0]))); }},
    {"vehicle", "PROP", [](GameServer& s, const Values& v) { s.village_.driveVehicle(whole(v[0])); }},
    {"pair", "0:USUAL|1:ATONCE|2:NEVER", [](GameServer& s, const Values& v) {
       s.cardBattle_.setPairing(static_cast<CardBattle::Pairing>(whole(v[0])));
     }},
    {"seed", "VALUE", [](GameServer& s, const Values& v) { s.cardBattle_.fixNextSeed(static_cast<std::int32_t>(whole(v[0]))); }},
    {"hideandseek", "ON", [](GameServer& s, const Values& v) { s.roomGames_.openHideAndSeek(v[0] != 0); }},
    {"seeker", "IDX", [](GameServer& s, const Values& v) { s.roomGames_.fixNextSeeker(whole(v[0])); }},
    {"refusereturn", "", [](GameServer& s, const Values&) { s.roomGames_.refuseNextReturn(); }},
    {"endmatch", "RESULT", [](GameServer& s, const Values& v) { s.roomGames_.endAll(static_cast<std::uint8_t>(whole(v[0]))); }},
};

std::string GameServer::command(std::string_view line) {
  const std::vector<std::string_view> words = engine::split(engine::trim(line), ' ');
  Values values{};
  for (std::size_t i = 1; i < words.size() && i <= values.size(); ++i) {
    const auto value = engine::parseDouble(words[i]);
    if (!value) return "not a number: " + std::string(words[i]);
    values[i - 1] = *value;
  }
  std::string help;
  for (const Command& command : kCommands) {
    if (command.name == words[0]) {
      command.run(*this, values);
      return "ok";
    }
    help += std::string(command.name) + " " + std::string(command.values) + "\n";
  }
  return help;
}

}  // namespace peers
