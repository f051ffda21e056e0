/*
 * Collects player input in a list where stick and button input are fused into one entry if
 * possible. Buttons go through Merge, which rewrites a queued entry or appends one, while a stick
 * angle is worked into the entries already there. Appending goes through AddAction and so depends
 * on TakesActions; rewriting and erasing don't.
 */
#include "lockstep/action_queue.h"

#include <algorithm>

namespace client {

using Kind = eLockStepAction;

// What becomes of a queued action when something new joins it.
struct ActionQueue::Change {
  Kind found;
  Kind result;
};

const ActionQueue::Button ActionQueue::kA = {
    .tap = Kind::AButtonAction,
    .stickTap = Kind::StickAButtonAction,
    .press = Kind::AButtonPressAction,
    .stickPress = Kind::StickAButtonPressAction,
    .withPress = Kind::AButtonWithPressAction,
    .stickWithPress = Kind::StickAButtonWithPressAction,
    .release = Kind::AButtonReleaseAction,
    .stickRelease = Kind::StickAButtonReleaseAction,
};

const ActionQueue::Button ActionQueue::kB = {
    .tap = Kind::BButtonAction,
    .stickTap = Kind::StickBButtonAction,
    .press = Kind::BButtonPressAction,
    .stickPress = Kind::StickBButtonPressAction,
    .withPress = Kind::BButtonWithPressAction,
    .stickWithPress = Kind::StickBButtonWithPressAction,
    .release = Kind::BButtonReleaseAction,
    .stickRelease = Kind::StickBButtonReleaseAction,
};

void ActionQueue::AddAction(const LockStepAction& kAction) {
  if (TakesActions()) m_listActionsToSend.push_back(kAction);
}

void ActionQueue::AddAngleAction(IFloat iAngle) {
  constexpr Change kWithStick[] = {
      {Kind::AButtonAction, Kind::StickAButtonAction},
      {Kind::BButtonAction, Kind::StickBButtonAction},
      {Kind::AButtonPressAction, Kind::StickAButtonPressAction},
      {Kind::AButtonReleaseAction, Kind::StickAButtonReleaseAction},
      {Kind::BButtonPressAction, Kind::StickBButtonPressAction},
      {Kind::BButtonReleaseAction, Kind::StickBButtonReleaseAction},
  };
  // A new angle cancels a stop that is still queued.
  std::erase_if(m_listActionsToSend, [](const LockStepAction& a) { return a.id == Kind::StickStopAction; });
  bool taken = false;
  for (LockStepAction& queued : m_listActionsToSend) {
    for (const Change& change : kWithStick) {
      if (queued.id != change.found) continue;
      queued.id = change.result;
      break;
    }
    // Entries that already had an angle get the new one too: with a tap of A queued, angles 30 and
    // then 90 leave one StickAButtonAction at 90.
    if (!queued.CarriesAngle()) continue;
    queued.m_iAngle = iAngle;
    taken = true;
  }
  if (!taken) AddAction({.id = Kind::StickAction, .m_iAngle = iAngle});
}

void ActionQueue::AddAngleStop() {
  // Button entries that carry an angle stay, and the stop is queued behind them.
  std::erase_if(m_listActionsToSend, [](const LockStepAction& a) { return a.id == Kind::StickAction; });
  AddAction({Kind::StickStopAction});
}

// The first queued action that the changes name becomes what they say, and keeps its angle. Without one, the new action
// is queued by itself.
void ActionQueue::Merge(std::initializer_list<Change> changes, Kind fresh) {
  // The queue is the outer loop, so the oldest matching entry wins, whatever the order of the
  // changes.
  for (LockStepAction& queued : m_listActionsToSend) {
    for (const Change& change : changes) {
      if (queued.id != change.found) continue;
      queued.id = change.result;
      return;
    }
  }
  AddAction({fresh});
}

// A kind that maps to itself swallows a repeat: two taps of A leave one AButtonAction. If a
// StickAction at 30 is queued, the tap turns it into StickAButtonAction at 30.
void ActionQueue::AddTap(const Button& k) {
  Merge({{Kind::StickAction, k.stickTap}, {k.tap, k.tap}, {k.stickTap, k.stickTap}}, k.tap);
}

// A queued tap and this press become one entry that stands for both, and a further press leaves it
// as it is.
void ActionQueue::AddPress(const Button& k) {
  Merge({{Kind::StickAction, k.stickPress},
         {k.tap, k.withPress},
         {k.stickTap, k.stickWithPress},
         {k.press, k.press},
         {k.stickPress, k.stickPress},
         {k.withPress, k.withPress},
         {k.stickWithPress, k.stickWithPress}},
        k.press);
}

// A release isn't folded into a press or tap, so pressing and releasing within one turn stay two
// entries.
void ActionQueue::AddRelease(const Button& k) { Merge({{Kind::StickAction, k.stickRelease}}, k.release); }

void ActionQueue::DropInput() {
  // This lists what stays, so a new kind is dropped unless it is added here.
  constexpr Kind kKept[] = {Kind::StickStopAction,           Kind::AButtonReleaseAction,
                            Kind::StickAButtonReleaseAction, Kind::BButtonReleaseAction,
                            Kind::StickBButtonReleaseAction, Kind::UseReadyItemAction,
                            Kind::GameOverContinueAction};
  std::erase_if(m_listActionsToSend,
                [&](const LockStepAction& a) { return std::ranges::find(kKept, a.id) == std::end(kKept); });
}

// Goes past Merge, so two items used in one turn stay two entries.
void ActionQueue::AddUseReadyItemAction(std::uint8_t _iItemIndex, bool _bSuccess) {
  AddAction({.id = Kind::UseReadyItemAction, .m_bSuccess = _bSuccess, .m_iItemIndex = _iItemIndex});
}

}  // namespace client
