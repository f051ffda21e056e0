/*
 * Leads a match of hide and seek in a room from Waiting through Selection, Hiding and Seeking to
 * Over. Requests of the devices arrive in lead(), while watch() moves the same states on when a
 * request stays out or a player is lost. Both end in finish(), which pays the coins and lets only
 * the first result count. Phase times are measured from room.phaseStart, which is set anew with
 * each change of phase.
 */
#include <algorithm>
#include <utility>

#include "peers/game/player_directory.h"
#include "peers/game/room_games.h"

namespace peers {

using namespace client::message;
using enum client::Protocol;

namespace {

constexpr double kResultWait = 5;  // for the report of a client, once the time is over

// Players without a line stay in the list while their place is kept, but they don't count here, so
// nobody waits for them.
template <class Players, class Condition>
int connected(const Players& players, Condition condition) {
  return static_cast<int>(std::count_if(players.begin(), players.end(), [&condition](const auto& player) {
    return player.line != nullptr && condition(player);
  }));
}

}  // namespace

void RoomGames::lead(Room& room, Player& player, client::Packet& packet) {
  switch (packet.GetID()) {
    case MMOGAME_READY_REQ:
      player.ready = ReadMessage<Single<bool>>(packet).value;
      return chooseSeeker(room);
    case MMOGAME_PHASE_REQ:
      player.askedPhase = ReadMessage<Single<std::uint8_t>>(packet).value;
      return startPhase(room);
    case MMOGAME_KILL_REQ:
      if (mayCatch(room, player)) catchPlayer(room, ReadMessage<UserIdx>(packet).value);
      return;
    case MMOGAME_RESULT_REQ: {
      const auto result = static_cast<Result>(ReadMessage<Single<std::uint8_t>>(packet).value);
      // A draw may be reported before the seeking, too. Other results need the Seeking state, and
      // the upper bound keeps out numbers beyond the last accepted result.
      const bool possible = result == Result::Draw || (room.state == State::Seeking && result <= Result::SeekerOut);
      // Once the seeker is lost for good, the match is over without anybody's word.
      if (player.idx == room.seeker && possible) finish(room, result);
      return;
    }
    default:
      return;
  }
}

void RoomGames::chooseSeeker(Room& room) {
  const auto isReady = [](const Player& player) { return player.ready; };
  const int ready = connected(room.players, isReady);
  if (room.state != State::Waiting || ready < context_.rules.hidePlayers) return;
  int drawn = context_.random.range(0, ready);
  for (const Player& player : room.players) {
    // The draw counts down over ready, connected players only: with 2 drawn, the third of them
    // finds 0 and becomes the seeker.
    if (player.line != nullptr && player.ready && drawn-- == 0) room.seeker = player.idx;
  }
  // A fixed seeker is used up by this match even if he isn't connected; then the drawn one stays.
  const std::int64_t fixed = std::exchange(nextSeeker_, 0);
  if (connected(room.players, [fixed](const Player& player) { return player.idx == fixed; }) > 0) room.seeker = fixed;
  room.state = State::Selection;
  room.phaseStart = context_.now;
  tellAll(room, MMOGAME_READY_ACK, UserIdx{room.seeker});
}

// Once its time is over and all have asked for the next one, since the others' screens may still be busy with this one.
void RoomGames::startPhase(Room& room) {
  if (room.state != State::Selection && room.state != State::Hiding) return;
  const double least = room.state == State::Selection ? context_.rules.rouletteTime : context_.rules.hideTime;
  const double late = context_.now - room.phaseStart - least;
  if (late < 0) return;
  const std::uint8_t next = room.state == State::Selection ? client::kHidePhase : client::kSeekPhase;
  const int count = connected(room.players, [next](const Player& player) { return player.askedPhase == next; });
  // With hiding begun at 100, a hideTime of 60, a lostPlace of 15 and a phaseWait of 5: if
  // somebody has asked, the others get from 160 to 165. If nobody has, that wait begins only at
  // 175 and ends at 180.
  if (count == 0 && late < context_.rules.lostPlace) return;  // after that they are lost, not late
  if (!room.phaseAsked) room.phaseAsked = context_.now;
  const bool all = count == connected(room.players, [](const Player&) { return true; });
  if (!all && context_.now - *room.phaseAsked < context_.rules.phaseWait) return;
  room.state = next == client::kHidePhase ? State::Hiding : State::Seeking;
  room.phaseAsked.reset();
  room.phaseStart = context_.now;
  tellAll(room, MMOGAME_PHASE_ACK, Single<std::uint8_t>{next});
}

bool RoomGames::mayCatch(const Room& room, const Player& player) {
  return room.state == State::Seeking && player.idx == room.seeker;
}

void RoomGames::catchPlayer(Room& room, std::int64_t caught) {
  for (Player& other : room.players) {
    // The exchange marks the player as dead and tells whether he was already, so a repeated report
    // doesn't raise the seeker's reward.
    if (other.idx == caught && caught != room.seeker && !std::exchange(other.dead, true)) ++room.catches;
  }
}

// Who never gets ready would keep the others from every match.
void RoomGames::watchLoading(Room& room) const {
  for (const Player& player : room.players) {
    const bool slow = player.line != nullptr && !player.ready && context_.now - player.since > context_.rules.readyWait;
    if (slow) player.line->close();
  }
}

// Looks after what no client reports, or only one that may have gone.
void RoomGames::watch(Room& room) {
  if (room.state == State::Over) return;
  if (room.state == State::Waiting) return watchLoading(room);
  startPhase(room);
  for (const Player& player : room.players) {
    if (!isLost(player)) continue;
    // Before the seeking, any lost player ends the match without a winner. During it, hiders may
    // be lost and the match goes on; only the seeker is needed.
    if (room.state != State::Seeking) return finish(room, Result::Draw);
    if (player.idx == room.seeker) return finish(room, Result::SeekerOut);
  }
  // With a seekTime of 180, the seeker's own report can still decide the match until 185 seconds
  // after the seeking began.
  const bool late = context_.now - room.phaseStart >= context_.rules.seekTime + kResultWait;
  if (room.state == State::Seeking && late) finish(room, Result::TimeOver);
}

void RoomGames::finish(Room& room, Result result) {
  // A report and watch() may both want to end the match; this keeps coins from being paid twice.
  if (room.state == State::Waiting || room.state == State::Over) return;
  room.state = State::Over;
  RoomRewards rewards{static_cast<std::uint8_t>(result), {}};
  for (const Player& player : room.players) {
    std::int64_t coins = player.dead || result == Result::AllCaught ? 0 : context_.rules.survivorCoins;
    // The order matters: the seeker's sum replaces the survivor's, and a draw then clears both.
    // With 3 catches at 10 coins the seeker gets 30, even when all were caught.
    if (player.idx == room.seeker) coins = room.catches * context_.rules.catchCoins;
    if (result == Result::Draw) coins = 0;
    rewards.rewards.push_back({player.idx, coins});
    if (coins > 0) context_.players.addCoins(player.idx, coins);
  }
  tellAll(room, MMOGAME_RESULT_ACK, rewards);
}

void RoomGames::endAll(std::uint8_t result) {
  for (auto& [id, room] : rooms_) finish(room, static_cast<Result>(result));
}

}  // namespace peers
