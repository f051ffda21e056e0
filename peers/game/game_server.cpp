/*
 * Builds the three services and their ports around one shared context, then drives them by a timer
 * that starts itself again after each tick. A tick first moves the context's time on and then lets
 * the ports work, so all three see the same moment.
 */
#include "peers/game/game_server.h"

#include <algorithm>
#include <utility>

#include "engine/core/steady_time.h"
#include "engine/net/io_thread.h"

namespace peers {
namespace {

constexpr double kTick = 0.05;
constexpr double kLongestStep = 2;  // after a wait, what clients have answered is heard before they count as gone

}  // namespace

GameServer::GameServer(std::shared_ptr<engine::IoThread> thread, PlayerDirectory& players, const GameRules& rules,
                       Ports ports, SecondsNow clock)
    : thread_(std::move(thread)),
      clock_(clock ? std::move(clock) : engine::steadySeconds),
      context_{rules, players, {}, engine::Random(static_cast<std::uint64_t>(engine::steadySeconds() * 1e6)), clock_()},
      villagePort_(thread_, ports.village, context_, village_),
      cardBattlePort_(thread_, ports.cardBattle, context_, cardBattle_),
      roomGamesPort_(thread_, ports.roomGames, context_, roomGames_) {
  context_.faults.clock = clock_;
  tickLater();
}

void GameServer::setHideAndSeek(int players, double hideTime, double seekTime) {
  context_.rules.hidePlayers = players;
  context_.rules.hideTime = hideTime;
  context_.rules.seekTime = seekTime;
}

void GameServer::tickLater() {
  thread_->after(kTick, [this, alive = std::weak_ptr(alive_)] {
    if (alive.expired()) return;
    // The context's time may lag behind the clock: after a gap of 10 seconds it goes on by 2 in
    // each tick until it has caught up.
    context_.now = std::min(clock_(), context_.now + kLongestStep);
    for (Port* port : {&villagePort_, &cardBattlePort_, &roomGamesPort_}) port->tick();
    tickLater();
  });
}

}  // namespace peers
