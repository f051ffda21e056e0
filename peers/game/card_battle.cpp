#include "peers/game/card_battle.h"

#include <algorithm>
#include <utility>

#include "peers/game/line.h"
#include "peers/game/player_directory.h"

namespace peers {

using namespace client::message;
using enum client::Protocol;

namespace {

constexpr int kMostMoves = 32;       // of a turn; two cards and their skills are far less, even when asked again
constexpr double kAfterwards = 120;  // for which a match is kept for a player who comes back to its end

}  // namespace

CardBattle::CardBattle(GameContext& context)
    : context_(context), firstMatch_(context.random.range(1, 1 << 30)), lastMatch_(firstMatch_) {}

void CardBattle::received(Line& line, client::Packet& packet) {
  if (packet.GetID() == PVP_CONNECT_REQ) return seek(line, ReadMessage<MatchUser>(packet));
  if (packet.GetID() == PVP_RECONNECT_REQ) return comeBack(line, ReadMessage<MatchReconnect>(packet));
  for (auto& [id, match] : matches_) {
    for (std::size_t slot = 0; slot < match.players.size(); ++slot) {
      if (match.players[slot].line == &line) return play(match, slot, packet);
    }
  }
}

void CardBattle::ended(Line& line) {
  std::erase_if(waiting_, [&line](const Waiting& waiting) { return waiting.line == &line; });
  for (auto& [id, match] : matches_) {
    for (Player& player : match.players) {
      if (player.line != &line) continue;
      noteAnswers(player);
      player.line = nullptr;
      player.lostSince = context_.now;
      player.lostAs = ++lostLines_;
    }
  }
}

void CardBattle::tick() {
  const auto late = [this](const Waiting& waiting) {
    return context_.now - waiting.since >= context_.rules.partnerWait && pairing_ != Pairing::Never;
  };
  for (const Waiting& waiting : waiting_) {
    if (late(waiting)) giveUp(waiting);
  }
  std::erase_if(waiting_, late);
  for (auto& [id, match] : matches_) watch(match);
  std::erase_if(matches_, [this](const auto& entry) {
    return entry.second.overSince && context_.now - *entry.second.overSince > kAfterwards;
  });
}

// --- pairing ---

void CardBattle::seek(Line& line, const MatchUser& user) {
  ended(line);  // leaves its earlier match
  std::erase_if(waiting_, [&user](const Waiting& waiting) { return waiting.user.idx == user.idx; });
  winners_.erase(user.idx);
  line.idx = user.idx;
  if (rejoin(line, user.idx)) return;
  const Waiting newcomer{&line, user, context_.now};
  if (pairing_ != Pairing::Never && !waiting_.empty()) {
    const Waiting partner = waiting_.front();
    waiting_.erase(waiting_.begin());
    pair(partner, newcomer);
  } else if (pairing_ == Pairing::AtOnce) {
    giveUp(newcomer);
  } else {
    waiting_.push_back(newcomer);
  }
}

void CardBattle::pair(const Waiting& first, const Waiting& second) {
  const std::int32_t id = ++lastMatch_;
  const std::int32_t seed = nextSeed_ ? *std::exchange(nextSeed_, std::nullopt) : context_.random.range(1, 1 << 30);
  const Match match{.found = {2, {first.user, second.user}, seed, id},
                    .players = {Player{.idx = first.user.idx, .line = first.line},
                                Player{.idx = second.user.idx, .line = second.line}}};
  for (const Player& player : match.players) player.line->send(PVP_MATCH_ACK, match.found);
  matches_.emplace(id, match);
}

bool CardBattle::hasBegun(const Match& match, std::size_t slot) {
  return !match.messages.empty() || match.players[slot].loaded;
}

// Who seeks a partner while he is in a match hasn't heard of it yet, or doesn't want it any more.
bool CardBattle::rejoin(Line& line, std::int64_t idx) {
  for (auto& [id, match] : matches_) {
    for (std::size_t slot = 0; slot < match.players.size(); ++slot) {
      Player& player = match.players[slot];
      if (player.idx != idx || match.overSince) continue;
      if (hasBegun(match, slot)) {
        leave(match, slot);
        continue;
      }
      player.line = &line;
      line.send(PVP_MATCH_ACK, match.found);
      return true;
    }
  }
  return false;
}

// The device plays against itself, and without the server.
void CardBattle::giveUp(const Waiting& waiting) { waiting.line->send(PVP_MATCH_ACK, MatchFound{}); }

// --- the match ---

void CardBattle::play(Match& match, std::size_t slot, client::Packet& packet) {
  if (match.overSince) return;
  Player& player = match.players[slot];
  noteAnswers(player);
  // A device that hasn't heard of the other's turn yet may still act.
  const bool mayAct = match.turn == slot && !player.nextTurn;
  if (!player.hasAsked()) player.askedSince = context_.now;
  switch (packet.GetID()) {
    case PVP_LOADING_COMPLETE_REQ:
      player.loaded = true;
      break;
    case PVP_TURN_CHANGE_REQ:
      changeTurn(match, player, ReadMessage<Single<std::uint8_t>>(packet).value);
      break;
    case PVP_CHOISE_CARD_REQ:
      if (mayAct) passOn(match, PVP_CHOISE_CARD_ACK, packet.GetBody());
      break;
    case PVP_SKILL_REQ:
      if (match.turn == slot) passOn(match, PVP_SKILL_ACK, packet.GetBody());
      break;
    case PVP_USEITEM_REQ:
      if (mayAct) passOn(match, PVP_USEITEM_ACK, packet.GetBody());
      break;
    default:
      break;
  }
  goOn(match);
}

void CardBattle::changeTurn(Match& match, Player& player, std::uint8_t next) {
  if (next == 1 - match.turn) {
    player.nextTurn = next;
  } else if (next == match.turn && match.turns > 0) {  // it has changed; the player may not have heard
    player.line->send(PVP_TURN_CHANGE_ACK, Single<std::uint8_t>{next});
  }
}

void CardBattle::passOn(Match& match, client::Protocol id, std::string_view body) {
  if (++match.moves <= kMostMoves) tell(match, id, body);
}

// The match starts, and the turn changes, when both devices have asked. Who comes back asks again.
void CardBattle::goOn(Match& match) {
  const auto both = [&match](auto asked) { return std::all_of(match.players.begin(), match.players.end(), asked); };
  if (both([](const Player& player) { return player.loaded; })) {
    for (Player& player : match.players) player.loaded = false;
    tell(match, PVP_LOADING_COMPLETE_ACK, {});
  }
  if (both([](const Player& player) { return player.nextTurn.has_value(); })) {
    const std::uint8_t next = *match.players[0].nextTurn;
    for (Player& player : match.players) player.nextTurn.reset();
    match.turn = next;
    match.moves = 0;
    ++match.turns;
    tell(match, PVP_TURN_CHANGE_ACK, {reinterpret_cast<const char*>(&next), 1});
  }
}

// --- who leaves ---

void CardBattle::watch(Match& match) {
  for (std::size_t slot = 0; slot < match.players.size() && !match.overSince; ++slot) {
    if (isAway(match, slot)) leave(match, slot);
  }
}

bool CardBattle::isAway(const Match& match, std::size_t slot) const {
  const Player &player = match.players[slot], &other = match.players[1 - slot];
  if (player.line == nullptr && context_.now - player.lostSince >= context_.rules.lostPlace) return true;
  return other.hasAsked() && !player.hasAsked() && context_.now - other.askedSince >= context_.rules.stepWait;
}

bool CardBattle::hasLeftFirst(const Match& match, std::size_t slot) {
  const Player &player = match.players[slot], &other = match.players[1 - slot];
  return player.line == nullptr && (other.line != nullptr || player.lostAs < other.lostAs);
}

// The other one has opened two cards, and this player's device hasn't gone on from them: they may have struck the last
// blow. Only the devices know, and both close their lines then.
bool CardBattle::mayLoseByCards(const Match& match, std::size_t slot) {
  if (match.turn == slot || match.players[slot].nextTurn) return false;
  std::set<std::string_view> cards;  // one may have been asked for twice
  for (auto message = match.messages.rbegin(); message != match.messages.rend(); ++message) {
    if (message->id == PVP_TURN_CHANGE_ACK) break;
    if (message->id == PVP_CHOISE_CARD_ACK) cards.insert(message->body);
  }
  return cards.size() > 1;
}

bool CardBattle::hasWon(std::int64_t idx, bool toldVictory) {
  for (auto& [id, match] : matches_) {
    for (std::size_t slot = 0; slot < match.players.size(); ++slot) {
      if (match.players[slot].idx != idx || match.loser) continue;
      const std::size_t other = 1 - slot;
      if (toldVictory || (hasLeftFirst(match, other) && !mayLoseByCards(match, slot))) {
        lose(match, other);
      } else {
        match.loser = slot;  // he is told so right now
        winners_.insert(match.players[other].idx);
      }
      if (!toldVictory && !match.overSince) leave(match, *match.loser);
    }
  }
  return winners_.erase(idx) > 0 || toldVictory;
}

void CardBattle::beginsAnew(std::int64_t idx) {
  for (auto& [id, match] : matches_) {
    for (std::size_t slot = 0; slot < match.players.size(); ++slot) {
      if (match.players[slot].idx != idx || match.loser || !hasBegun(match, slot)) continue;
      lose(match, slot);
      if (!match.overSince) leave(match, slot);
    }
  }
}

// Whether the player's own device tells of it, too, doesn't matter: a play ends once.
void CardBattle::lose(Match& match, std::size_t slot) {
  match.loser = slot;
  winners_.insert(match.players[1 - slot].idx);
  context_.players.loseCardBattle(match.players[slot].idx);
}

// It is the match's last message: who comes back later hears what was played before, and comes to the same end.
void CardBattle::leave(Match& match, std::size_t slot) {
  if (!match.loser && !mayLoseByCards(match, 1 - slot)) lose(match, slot);
  match.overSince = context_.now;
  client::Packet packet(PVP_USER_OUT_ACK);
  WriteMessage(packet, UserIdx{match.players[slot].idx});
  tell(match, PVP_USER_OUT_ACK, packet.GetBody());
}

void CardBattle::comeBack(Line& line, const MatchReconnect& back) {
  const auto found = matches_.find(back.room);
  if (found == matches_.end()) {
    // Too late. In a match of an earlier server nobody has left; that tells both devices the same, too.
    const bool ours = back.room > firstMatch_ && back.room <= lastMatch_;
    return line.send(PVP_USER_OUT_ACK, UserIdx{ours ? back.idx : 0});
  }
  for (Player& player : found->second.players) {
    if (player.idx != back.idx) continue;
    if (player.line != nullptr && player.line != &line) {
      noteAnswers(player);
      player.line->close();
    }
    line.idx = back.idx;
    player.line = &line;
    player.told = player.handled;  // what went into the broken line is lost
    player.questions.clear();
    tellMissed(found->second, player);
  }
}

void CardBattle::tell(Match& match, client::Protocol id, std::string_view body) {
  match.messages.push_back({id, std::string(body)});
  for (Player& player : match.players) {
    if (player.line != nullptr) tellMissed(match, player);
  }
}

void CardBattle::tellMissed(Match& match, Player& player) {
  for (; player.told < match.messages.size(); ++player.told) {
    player.line->relay(match.messages[player.told].id, match.messages[player.told].body);
  }
  player.line->ask();
  player.questions.emplace_back(player.line->asked, player.told);
}

void CardBattle::noteAnswers(Player& player) {
  for (; !player.questions.empty() && player.questions.front().first <= player.line->answered;
       player.questions.pop_front()) {
    player.handled = player.questions.front().second;
  }
}

}  // namespace peers
