#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>

#include "peers/game/card_battle.h"
#include "peers/game/port.h"
#include "peers/game/room_games.h"
#include "peers/game/village.h"

namespace peers {

// The game socket servers: village, card battle and games in rooms. Everything runs on one thread;
// destroy it there, or when that has stopped.
class GameServer {
 public:
  struct Ports {  // 0 takes a free one
    int village = 12002;
    int cardBattle = 12100;
    int roomGames = 12200;
  };

  using SecondsNow = std::function<double()>;

  GameServer(std::shared_ptr<engine::IoThread> thread, PlayerDirectory& players, const GameRules& rules, Ports ports,
             SecondsNow clock = {});  // without one, this machine's

  int villagePort() const { return villagePort_.number(); }
  int cardBattlePort() const { return cardBattlePort_.number(); }
  int roomGamesPort() const { return roomGamesPort_.number(); }

  CardBattle& cardBattle() { return cardBattle_; }  // only on the server's thread

  // What clients have been told of it. Only on the server's thread.
  void setHideAndSeek(int players, double hideTime, double seekTime);

  // An order of a test, such as "die 4" or "cut 17"; "help" lists them all. Only on the server's thread.
  std::string command(std::string_view line);

 private:
  struct Command;
  static const Command kCommands[];
  void tickLater();

  std::shared_ptr<engine::IoThread> thread_;
  SecondsNow clock_;
  std::shared_ptr<int> alive_ = std::make_shared<int>();  // timers look whether the server is still there
  GameContext context_;
  Village village_{context_};
  CardBattle cardBattle_{context_};
  RoomGames roomGames_{context_};
  Port villagePort_;
  Port cardBattlePort_;
  Port roomGamesPort_;
};

}  // namespace peers
