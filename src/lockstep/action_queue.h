#pragma once

#include <cstdint>
#include <initializer_list>
#include <vector>

#include "lockstep/lockstep_action.h"

namespace client {

// What the local player did since the last turn, merged into as few actions as possible.
class ActionQueue {
 public:
  virtual ~ActionQueue() = default;

  void AddAction(const LockStepAction& kAction);
  void AddAngleAction(IFloat iAngle);  // the latest angle counts for all that was queued
  void AddAngleStop();
  void AddAButtonAction() { AddTap(kA); }
  void AddAButtonPressAction() { AddPress(kA); }
  void AddAButtonReleaseAction() { AddRelease(kA); }
  void AddBButtonAction() { AddTap(kB); }
  void AddBButtonPressAction() { AddPress(kB); }
  void AddBButtonReleaseAction() { AddRelease(kB); }
  void AddCButtonAction() { AddAction({eLockStepAction::CButtonAction}); }
  void AddUseReadyItemAction(std::uint8_t _iItemIndex, bool _bSuccess);
  void AddGameOverContinue() { AddAction({eLockStepAction::GameOverContinueAction}); }
  void ClearSendList() { m_listActionsToSend.clear(); }
  // What was begun is no longer wanted. What was let go still counts, as does what concerns the game.
  void DropInput();

 protected:
  virtual bool TakesActions() const = 0;  // while a match runs

  std::vector<LockStepAction> m_listActionsToSend;

 private:
  struct Change;
  // The kinds of action that a button causes.
  struct Button {
    eLockStepAction tap, stickTap, press, stickPress, withPress, stickWithPress, release, stickRelease;
  };
  static const Button kA, kB;

  void AddTap(const Button& kButton);
  void AddPress(const Button& kButton);
  void AddRelease(const Button& kButton);
  void Merge(std::initializer_list<Change> changes, eLockStepAction fresh);
};

}  // namespace client
