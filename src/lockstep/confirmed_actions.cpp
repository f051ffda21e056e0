/*
 * Notes which players have confirmed the previous, the current and the next turn, and times how
 * long it takes until all have. StartCurrentTimer starts the current turn's watch, and the
 * confirmation that completes a turn stops it. NextTurn moves the three along, so a running watch
 * goes on in the previous turn's place.
 */
#include "lockstep/confirmed_actions.h"

#include <algorithm>
#include <cstddef>
#include <string>

#include "engine/core/clock.h"
#include "engine/core/log.h"

namespace client {
namespace {

std::int64_t Now() { return static_cast<std::int64_t>(engine::Clock::current().preciseRealTime() * 1000); }

}  // namespace

void ConfirmedActions::ConfirmAction(int confirmingPlayerID, std::int32_t currentLockStepTurn,
                                     std::int32_t confirmedTurn) {
  // Widened first, so that turn numbers far apart can't overflow in the subtraction.
  Turn* complete = Confirm(confirmingPlayerID, std::int64_t{confirmedTurn} - currentLockStepTurn);
  // Without a running watch the time taken stays as it is.
  if (!complete || complete->sent < 0) return;
  complete->taken = Now() - complete->sent;
  complete->sent = -1;
}

void ConfirmedActions::ConfirmAction2(int confirmingPlayerID, std::int32_t currentLockStepTurn,
                                      std::int32_t confirmedTurn) {
  Turn* complete = Confirm(confirmingPlayerID, std::int64_t{confirmedTurn} - currentLockStepTurn);
  if (!complete) return;
  complete->taken = 0;
  complete->sent = -1;
}

ConfirmedActions::Turn* ConfirmedActions::Confirm(int playerID, std::int64_t ahead) {
  if (ahead < -1 || ahead > 1) {
    engine::logWarning("Player " + std::to_string(playerID) + " confirmed a turn " + std::to_string(ahead) +
                       " away from the current one");
    return nullptr;
  }
  // Turn 7 confirmed during turn 8 is -1 ahead and goes to place 0, the previous turn.
  Turn& turn = m_turns[static_cast<std::size_t>(ahead + 1)];
  bool& confirmed = turn.confirmed[static_cast<std::size_t>(playerID)];
  // A repeated confirmation gives null, so a turn is reported complete only once.
  if (confirmed) return nullptr;
  confirmed = true;
  return IsComplete(turn) ? &turn : nullptr;
}

bool ConfirmedActions::IsComplete(const Turn& turn) const {
  return std::all_of(turn.confirmed.begin(), turn.confirmed.begin() + m_iPlayers, [](bool yes) { return yes; });
}

void ConfirmedActions::NextTurn() {
  // The oldest turn is emptied and goes to the back as the next one. What was the next turn
  // becomes the current one and keeps the confirmations that came early.
  m_turns.front() = {};
  std::rotate(m_turns.begin(), m_turns.begin() + 1, m_turns.end());
}

void ConfirmedActions::StartCurrentTimer() { m_turns[1].sent = Now(); }

std::int16_t ConfirmedActions::GetPriorTime() const {
  const Turn& prior = m_turns.front();
  return static_cast<std::int16_t>(prior.sent < 0 ? prior.taken : Now() - prior.sent);
}

}  // namespace client
