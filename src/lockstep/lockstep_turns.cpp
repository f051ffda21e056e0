/*
 * Cuts the game into turns and begins a new one only once the current one is complete.
 * GameFrameTurn drives it: at frame 0 it tries to advance, which sends this player's queued
 * actions and executes the bundles of the turn before; then the frame is simulated and logged.
 * Messages from the other device fill the windows of pending and confirmed actions. The number of
 * frames in a turn follows from measurements that the bundles carry.
 */
#include "lockstep/lockstep_turns.h"

#include <algorithm>
#include <string>
#include <utility>

#include "engine/core/clock.h"
#include "engine/core/log.h"
#include "fixed/frame_timer.h"
#include "lockstep/lockstep_simulator.h"
#include "lockstep/match_log.h"
#include "lockstep/player_base.h"
#include "lockstep/state_hash.h"

namespace client {
namespace {

constexpr int kLongestNetworkTime = 1000;
constexpr int kLongestRuntime = 10000;
constexpr int kLongestFrame = 500;
constexpr int kFewestFrames = 2;

}  // namespace

// MatchLog is only declared in the header; its owning pointer needs the complete type, which is
// known here.
LockStepTurns::LockStepTurns() = default;
LockStepTurns::~LockStepTurns() = default;

void LockStepTurns::SetLog(std::unique_ptr<MatchLog> kLog) { m_kLog = std::move(kLog); }

void LockStepTurns::PrepareTurns(LockStepSimulator* kSimulator, int numberOfPlayers, int iMyPlayerID) {
  m_kSimulator = kSimulator;
  m_iPlayers = std::clamp(numberOfPlayers, 1, kMostLockStepPlayers);
  m_iMyPlayerID = std::clamp(iMyPlayerID, 0, m_iPlayers - 1);
  StartWindows();
  ClearSendList();
  currentGameFrameRuntime = 0;
  GameFrame = 0;
  playerIDToProcessFirst = 0;
  GameFramesPerLockstepTurn = initialLockStepTurnLength / initialGameFrameTurnLength;
}

void LockStepTurns::StartWindows() {
  LockStepTurnID = FirstLockStepTurnID;
  pendingActions = PendingActions(m_iPlayers);
  confirmedActions = ConfirmedActions(m_iPlayers);
  m_networkAverage = RollingAverage(m_iPlayers, initialLockStepTurnLength);
  m_runtimeAverage = RollingAverage(m_iPlayers, initialGameFrameTurnLength);
}

// --- the frames ---

bool LockStepTurns::GameFrameTurn() {
  // A turn that isn't ready leaves GameFrame at 0, so the next call tries again and nothing is
  // simulated meanwhile.
  if (GameFrame == 0 && !LockStepTurn()) return false;
  FrameTimer::UpdateFrame();
  m_kSimulator->Simulate();
  if (m_kLog) m_kLog->AddFrame(FrameTimer::ms_iFrame, HashState(*m_kSimulator));
  GameFrame = (GameFrame + 1) % GameFramesPerLockstepTurn;
  // Single precision, as the other devices count: 0.02 s are 20 ms, not 19.
  const int milliseconds = static_cast<int>(engine::Clock::current().fixedStep() * 1000.0f);
  currentGameFrameRuntime = std::max(currentGameFrameRuntime, std::min(milliseconds, kLongestRuntime));
  return true;
}

bool LockStepTurns::LockStepTurn() {
  const bool ready = NextTurn();
  if (ready) {
    SendPendingAction();
    // Turn 1 sends the first bundle; turn 2 is the first with something to execute.
    if (LockStepTurnID >= FirstLockStepTurnID + 2) ProcessActions();
  }
  UpdateGameFrameRate();
  return ready;
}

bool LockStepTurns::NextTurn() {
  const bool first = LockStepTurnID == FirstLockStepTurnID;
  // The first turn has no predecessor to wait for. Afterwards the ID and both windows move
  // together, because a bundle's place is its distance from the ID.
  if (!first && !(confirmedActions.ReadyForNextTurn() && pendingActions.ReadyForNextTurn())) return false;
  ++LockStepTurnID;
  confirmedActions.NextTurn();
  pendingActions.NextTurn();
  return true;
}

void LockStepTurns::SendPendingAction() {
  std::unique_ptr<LockStepActionNet> bundle = m_kGenerator.GetActionNet();
  bundle->SetSendActionList(m_listActionsToSend);
  bundle->Frame = LockStepTurnID;
  bundle->PlayerID = static_cast<std::uint8_t>(m_iMyPlayerID);
  m_iReportedNetworkTime = MeasureNetworkTime();
  bundle->NetworkAverageData = static_cast<std::int16_t>(m_iReportedNetworkTime);
  bundle->RuntimeAverageData = static_cast<std::int16_t>(std::exchange(currentGameFrameRuntime, 0));

  confirmedActions.StartCurrentTimer();
  confirmedActions.ConfirmAction(m_iMyPlayerID, LockStepTurnID, LockStepTurnID);
  // The bytes are written before the bundle moves into its pending place, where it waits like the
  // other player's.
  SendAction(m_kGenerator.GetBytes(*bundle));
  pendingActions.AddAction(std::move(bundle), LockStepTurnID);
}

// How long the other device took to confirm the last bundle.
int LockStepTurns::MeasureNetworkTime() const {
  if (m_iPlayers == 1 || LockStepTurnID <= FirstLockStepTurnID + 1) return initialLockStepTurnLength;
  const int time = confirmedActions.GetPriorTime();
  if (time >= initialLockStepTurnLength) return std::min(time, kLongestNetworkTime);
  // A quick answer falls back on half of the largest average, kept between 40 and 80 ms: 25 ms
  // measured with an average of 120 give 60.
  return std::clamp(m_networkAverage.GetMax() / 2, initialLockStepTurnLength, 2 * initialLockStepTurnLength);
}

// Both devices see the same bundles in the same order, so everything that follows from them is the same, too.
void LockStepTurns::ProcessActions() {
  for (int i = 0; i < m_iPlayers; ++i) {
    // The starting player changes with every turn: with two players the order is 0, 1 and then 1,
    // 0.
    const int player = (playerIDToProcessFirst + i) % m_iPlayers;
    std::unique_ptr<LockStepActionNet> bundle = pendingActions.TakeCurrentAction(player);
    if (!bundle) continue;
    if (m_kLog) m_kLog->AddBundle(m_kGenerator.GetBytes(*bundle));
    bundle->ProcessAction(GetPlayer(player), m_kSimulator);
    // The numbers come from a message, so negative or huge ones are brought into range. They are
    // read before Restore takes the bundle.
    m_runtimeAverage.Add(std::clamp<int>(bundle->RuntimeAverageData, 0, kLongestRuntime), player);
    m_networkAverage.Add(std::clamp<int>(bundle->NetworkAverageData, 0, kLongestNetworkTime), player);
    m_kGenerator.Restore(std::move(bundle));
  }
  if (++playerIDToProcessFirst >= m_iPlayers) playerIDToProcessFirst = 0;
}

void LockStepTurns::UpdateGameFrameRate() {
  const int turnLength = std::max(m_networkAverage.GetMax(), initialLockStepTurnLength);
  const int frameLength = std::clamp(m_runtimeAverage.GetMax(), initialGameFrameTurnLength, kLongestFrame);
  // A turn of 100 ms with frames of 20 ms gets 5 frames; 40 ms with frames of 33 ms would give 1
  // and is raised to 2.
  GameFramesPerLockstepTurn = std::max(turnLength / frameLength, kFewestFrames);
}

// --- the other device ---

bool LockStepTurns::IsOtherPlayer(int iPlayerID) const {
  if (iPlayerID >= 0 && iPlayerID < m_iPlayers && iPlayerID != m_iMyPlayerID) return true;
  engine::logWarning("The other device speaks for player " + std::to_string(iPlayerID));
  return false;
}

void LockStepTurns::RecieveAction(std::span<const std::uint8_t> actionAsBytes) {
  std::unique_ptr<LockStepActionNet> bundle = m_kGenerator.GenActions(actionAsBytes);
  if (!bundle) return;
  // AddAction uses PlayerID as an index without a check, so the ID is tested first.
  if (IsOtherPlayer(bundle->PlayerID)) {
    const std::int32_t turn = bundle->Frame;
    bundle = pendingActions.AddAction(std::move(bundle), LockStepTurnID);
    SendConfirmAction(turn);
  }
  if (bundle) m_kGenerator.Restore(std::move(bundle));
}

void LockStepTurns::ConfirmAction(std::int32_t lockStepTurn, int confirmingPlayerID) {
  if (IsOtherPlayer(confirmingPlayerID)) {
    confirmedActions.ConfirmAction(confirmingPlayerID, LockStepTurnID, lockStepTurn);
  }
}

void LockStepTurns::ConfirmAction2(std::int32_t lockStepTurn, int confirmingPlayerID) {
  if (IsOtherPlayer(confirmingPlayerID)) {
    confirmedActions.ConfirmAction2(confirmingPlayerID, LockStepTurnID, lockStepTurn);
  }
}

void LockStepTurns::RemoveUser() {
  if (m_iPlayers == 1) return;
  // What this player did last isn't executed yet: a lifted finger, or a continue that is paid.
  if (const auto own = pendingActions.TakeNextAction(m_iMyPlayerID)) {
    // Taken back before StartWindows empties the windows, and put in front of newer actions to
    // keep their order.
    m_listActionsToSend.insert(m_listActionsToSend.begin(), own->m_listActions.begin(), own->m_listActions.end());
  }
  --m_iPlayers;
  const bool movesUp = m_iMyPlayerID > 0;
  if (m_kLog) m_kLog->AddPlayerLeft(movesUp);
  // The hero gets his new ID before place 0 is deleted; ReplayMatch repeats this order.
  if (movesUp) ChangePlayerID(m_iMyPlayerID, 0);
  m_kSimulator->DeletePlayer(movesUp ? 0 : 1);
  m_iMyPlayerID = 0;
  // Counting begins again at 0, so the next turn doesn't wait for the player who left. GameFrame
  // stays as it is: a running turn finishes its frames first.
  StartWindows();
}

}  // namespace client
