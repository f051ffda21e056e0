#pragma once

namespace client {

class StateHash;

// A game that runs side by side on several devices.
class LockStepSimulator {
 public:
  virtual ~LockStepSimulator() = default;

  virtual void Simulate() = 0;  // one game frame

  // Exchanged actions that concern the game rather than a hero. Not every game knows them.
  virtual void UseReadyItem(int /*iPlayerID*/, int /*iItemIndex*/, bool /*bSuccess*/) {}
  virtual void GameOverContinue(int /*iPlayerID*/) {}

  // The player has left; those after him move up by one.
  virtual void DeletePlayer(int /*iPlayerID*/) {}

  // Everything that decides how the game goes on, in a fixed order: two devices that differ show it here first.
  virtual void AddState(StateHash& /*kHash*/) const {}
};

}  // namespace client
