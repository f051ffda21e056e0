#pragma once

namespace client {

// A game that runs side by side on several devices.
class LockStepSimulator {
 public:
  virtual ~LockStepSimulator() = default;

  virtual void Simulate() = 0;  // one game frame

  // Exchanged actions that concern the game rather than a hero. Not every game knows them.
  virtual void UseReadyItem(int /*iPlayerID*/, int /*iItemIndex*/, bool /*bSuccess*/) {}
  virtual void GameOverContinue(int /*iPlayerID*/) {}
};

}  // namespace client
