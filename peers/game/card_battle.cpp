#include "peers/game/card_battle.h"

#include <algorithm>
#include <utility>

#include "peers/game/line.h"

namespace peers {

using namespace client::message;
using enum client::Protocol;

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
      player.line = nullptr;
      player.lostSince = context_.now;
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
  for (auto& [id, match] : matches_) goOn(match);
  std::erase_if(matches_, [this](const auto& entry) { return isOver(entry.second); });
}

bool CardBattle::isOver(const Match& match) const {
  bool over = false;
  for (std::size_t slot = 0; slot < match.players.size(); ++slot) {
    const Player& player = match.players[slot];
    if (player.line != nullptr || context_.now - player.lostSince < context_.rules.lostPlace) continue;
    over = true;
    if (Line* other = match.players[1 - slot].line) other->send(PVP_USER_OUT_ACK, UserIdx{player.idx});
  }
  return over;
}

// --- pairing ---

void CardBattle::seek(Line& line, const MatchUser& user) {
  ended(line);  // with whatever it was in before
  std::erase_if(waiting_, [&user](const Waiting& waiting) { return waiting.user.idx == user.idx; });
  line.idx = user.idx;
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
  Match& match = matches_[id];
  match.players[0] = {.idx = first.user.idx, .line = first.line};
  match.players[1] = {.idx = second.user.idx, .line = second.line};
  const std::int32_t seed = nextSeed_ ? *std::exchange(nextSeed_, std::nullopt) : context_.random.range(1, 1 << 30);
  for (const Player& player : match.players) {
    player.line->send(PVP_MATCH_ACK, MatchFound{2, {first.user, second.user}, seed, id});
  }
}

// The device plays against itself, and without the server.
void CardBattle::giveUp(const Waiting& waiting) { waiting.line->send(PVP_MATCH_ACK, MatchFound{}); }

// --- the match ---

void CardBattle::play(Match& match, std::size_t slot, client::Packet& packet) {
  Player& player = match.players[slot];
  noteAnswers(player);
  // A device that hasn't heard of the other's turn yet may still act.
  const bool mayAct = match.turn == slot && !player.nextTurn;
  switch (packet.GetID()) {
    case PVP_LOADING_COMPLETE_REQ:
      player.loaded = true;
      break;
    case PVP_TURN_CHANGE_REQ:
      player.nextTurn = ReadMessage<Single<std::uint8_t>>(packet).value;
      break;
    case PVP_CHOISE_CARD_REQ:
      if (mayAct) tell(match, PVP_CHOISE_CARD_ACK, packet.GetBody());
      break;
    case PVP_SKILL_REQ:
      if (match.turn == slot) tell(match, PVP_SKILL_ACK, packet.GetBody());
      break;
    case PVP_USEITEM_REQ:
      if (match.turn == slot) tell(match, PVP_USEITEM_ACK, packet.GetBody());
      break;
    default:
      break;
  }
  goOn(match);
}

// The match starts, and the turn changes, when both devices are ready. One is enough after a
// player's return: what the other sent may be lost.
void CardBattle::goOn(Match& match) {
  const bool oneIsEnough = match.returned && context_.now - *match.returned >= context_.rules.returnWait;
  const auto ready = [&](auto asked) {
    const auto count = std::count_if(match.players.begin(), match.players.end(), asked);
    return count == 2 || (count == 1 && oneIsEnough);
  };
  if (ready([](const Player& player) { return player.loaded; })) {
    for (Player& player : match.players) player.loaded = false;
    match.returned.reset();
    tell(match, PVP_LOADING_COMPLETE_ACK, {});
  }
  if (ready([](const Player& player) { return player.nextTurn.has_value(); })) {
    const std::uint8_t next = match.players[0].nextTurn ? *match.players[0].nextTurn : *match.players[1].nextTurn;
    for (Player& player : match.players) player.nextTurn.reset();
    match.returned.reset();
    match.turn = next;
    tell(match, PVP_TURN_CHANGE_ACK, {reinterpret_cast<const char*>(&next), 1});
  }
}

void CardBattle::comeBack(Line& line, const MatchReconnect& back) {
  const auto found = matches_.find(back.room);
  if (found == matches_.end()) return line.send(PVP_USER_OUT_ACK, UserIdx{back.idx});  // too late
  for (Player& player : found->second.players) {
    if (player.idx != back.idx) continue;
    if (player.line != nullptr && player.line != &line) player.line->close();
    line.idx = back.idx;
    player.line = &line;
    player.told = player.handled;  // what went into the broken line is lost
    player.questions.clear();
    found->second.returned = context_.now;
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
