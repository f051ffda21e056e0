#pragma once

#include <cstdint>
#include <memory>
#include <span>

#include "lockstep/action_generator.h"
#include "lockstep/action_queue.h"
#include "lockstep/confirmed_actions.h"
#include "lockstep/pending_actions.h"
#include "lockstep/rolling_average.h"

namespace client {

class LockStepSimulator;
class MatchLog;
class PlayerBase;

// Keeps a game alike on two devices. Time is cut into turns of some game frames. What a player does in one turn leaves
// as a bundle at the next one's start and is executed by both devices at the start of the one after that. While
// something of the other device is missing, the game stands still. A player alone goes the same way, without waiting.
class LockStepTurns : public ActionQueue {
 public:
  static constexpr std::int32_t FirstLockStepTurnID = 0;
  static constexpr int initialLockStepTurnLength = 40;  // milliseconds; never less
  static constexpr int initialGameFrameTurnLength = 20;

  void PrepareTurns(LockStepSimulator* kSimulator, int numberOfPlayers, int iMyPlayerID);
  bool GameFrameTurn();  // one game frame; false where the turn isn't ready

  // From the other device. What can't be true is refused.
  void RecieveAction(std::span<const std::uint8_t> actionAsBytes);
  void ConfirmAction(std::int32_t lockStepTurn, int confirmingPlayerID);
  void ConfirmAction2(std::int32_t lockStepTurn, int confirmingPlayerID);
  void RemoveUser();  // the other player has left; this one goes on

  int GetNumberOfPlayers() const { return m_iPlayers; }
  int GetPlayerID() const { return m_iMyPlayerID; }
  std::int32_t GetTurn() const { return LockStepTurnID; }
  int GetGameFramesPerTurn() const { return GameFramesPerLockstepTurn; }
  void SetLog(std::unique_ptr<MatchLog> kLog);

 protected:
  LockStepTurns();
  ~LockStepTurns() override;

  virtual PlayerBase* GetPlayer(int iPlayerID) = 0;
  virtual void ChangePlayerID(int iSrcPlayerID, int iDestPlayerID) = 0;
  virtual void SendAction(std::span<const std::uint8_t> actionAsBytes) = 0;  // to the other device, if any
  virtual void SendConfirmAction(std::int32_t lockStepTurn) = 0;
  int GetReportedNetworkTime() const { return m_iReportedNetworkTime; }

 private:
  void StartWindows();
  bool LockStepTurn();
  bool NextTurn();
  void SendPendingAction();
  int MeasureNetworkTime() const;
  void ProcessActions();
  void UpdateGameFrameRate();
  bool IsOtherPlayer(int iPlayerID) const;

  LockStepSimulator* m_kSimulator = nullptr;
  int m_iPlayers = 1;
  int m_iMyPlayerID = 0;
  std::int32_t LockStepTurnID = FirstLockStepTurnID;
  int GameFramesPerLockstepTurn = initialLockStepTurnLength / initialGameFrameTurnLength;
  int GameFrame = 0;  // within the turn
  int playerIDToProcessFirst = 0;
  int currentGameFrameRuntime = 0;
  int m_iReportedNetworkTime = 0;
  ActionGenerator m_kGenerator;
  PendingActions pendingActions{1};
  ConfirmedActions confirmedActions{1};
  RollingAverage m_networkAverage{1, initialLockStepTurnLength};
  RollingAverage m_runtimeAverage{1, initialGameFrameTurnLength};
  std::unique_ptr<MatchLog> m_kLog;
};

}  // namespace client
