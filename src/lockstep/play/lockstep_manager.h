#pragma once

#include <cstdint>
#include <fstream>

#include "engine/scene/component.h"
#include "lockstep/lockstep_turns.h"

namespace client {

// Steps the game of its scene, alone or side by side with the other member of the relay's room. Whoever starts a match
// gives the simulator, registers the heroes with the input control, prepares, and starts when all are ready.
class LockStepManager : public engine::Component, public LockStepTurns {
 public:
  static inline engine::Ref<LockStepManager> Instance;
  // Chosen before the game's scene loads, and kept over it.
  static inline bool ms_singleGame = true;
  static inline std::uint8_t ms_iMyPlayerID = 0;  // the room's creator is 0

  static inline bool ms_startGame = false;  // a match runs
  static inline std::int32_t ms_iPing = 0;  // ms, as last told to the other device

  static int GetPlayerCount();  // of the present match

  void SetSimulator(LockStepSimulator* kSimulator);  // a component; resets the game clock
  void PrepGameStart();
  void GameStart();
  void RemoveUser();  // the other member has left; nothing outside a match

  void onCreate() override;
  void onFixedStep() override;
  void onDestroy() override;

 protected:
  bool TakesActions() const override { return ms_startGame; }
  PlayerBase* GetPlayer(int iPlayerID) override;
  void ChangePlayerID(int iSrcPlayerID, int iDestPlayerID) override;
  void SendAction(std::span<const std::uint8_t> actionAsBytes) override;
  void SendConfirmAction(std::int32_t lockStepTurn) override;

 private:
  int GetOtherMember();
  void OpenLog();

  engine::Ref<LockStepSimulator> m_kGame;
  int m_iOtherMember = 0;    // of the room; 0: not seen yet
  std::ofstream m_kLogFile;  // the present match, to be compared with the other device's
};

}  // namespace client
