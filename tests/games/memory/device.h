#pragma once

#include <gtest/gtest.h>

#include <cstdint>
#include <vector>

#include "games/memory/memory_game_manager.h"
#include "games/memory/memory_game_player.h"
#include "net/web/recv_global_data.h"
#include "tests/client_in_scene.h"
#include "tests/until.h"

namespace client {

// A device in a match against another one. The test is the server, and tells what it likes.
class Device {
 public:
  static constexpr std::int64_t kMe = 5, kOther = -7;  // who has no account needs no web server

  Device() {
    RecvGlobalData::Instance().m_lSession = 1;
    RecvGlobalData::Instance().m_lIdx = kMe;
    EXPECT_TRUE(comesTo(eMemoryGameState::Matching));
  }
  ~Device() { RecvGlobalData::Instance().InitData(); }

  MemoryGameManager* operator->() const { return MemoryGameManager::Instance(); }

  // Player 0 begins.
  void begin(std::int32_t me, std::int64_t rating = 0, const ReadyParams& params = {}) {
    (*this)->InitRandom(77);
    (*this)->SetReadyData(me, {kMe, me == 0 ? "first" : "second", rating, params, false});
    (*this)->SetReadyData(1 - me, {kOther, me == 0 ? "second" : "first", rating, params, false});
    (*this)->PlayGame();
    EXPECT_TRUE(comesTo(eMemoryGameState::TurnPlay));
  }

  template <class Condition>
  bool until(Condition condition, float seconds = 40) {
    constexpr float kFrame = 1.0f / 30;
    return happensWithin(seconds, kFrame, condition, [this] { application_.frame(kFrame); });
  }
  bool comesTo(eMemoryGameState state) {
    return until([&] { return MemoryGameManager::Instance() && (*this)->GetState() == state; });
  }

  // Whose turn it is opens these cards; the server has passed that on.
  void open(const std::vector<std::int32_t>& cards) {
    for (const std::int32_t card : cards) {
      if ((*this)->IsMyTurn()) (*this)->TapCard(card);
      (*this)->OnRecvCard(card);
    }
    EXPECT_TRUE(until([&] { return (*this)->IsTwoCardAllOpened() || cards.size() < 2; }));
  }
  void nextTurn() {
    const std::int32_t next = (*this)->GetNextTurnID();
    (*this)->ChangeTurn(next);
    EXPECT_TRUE(
        until([&] { return (*this)->GetTurnID() == next && (*this)->GetState() == eMemoryGameState::TurnPlay; }));
  }

 private:
  ClientInScene application_{"Memory"};
};

}  // namespace client
