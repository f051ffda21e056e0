/*
 * Works from two marks per button: the pad's events set bNew and bTapped, and Update compares them
 * with bOld once a frame to find holds and releases. The table kCalls says which call on the local
 * hero and which entry in the manager's queue belongs to each step. The stick needs no frame step;
 * its angles and stops go on as they come. While no hero is registered, presses and stick moves
 * are dropped.
 */
#include "lockstep/play/input_control.h"

#include <utility>

#include "engine/core/find.h"
#include "engine/scene/description.h"
#include "lockstep/play/lockstep_manager.h"
#include "lockstep/play/pad_root.h"
#include "ui/panel_changer.h"

namespace client {
namespace {

using HeroCall = void (PlayerBase::*)();
using QueueCall = void (ActionQueue::*)();

// A null hero or a null call does nothing, so callers needn't check whether the local hero is
// registered or whether a button has such a step.
void Tell(PlayerBase* kPlayer, HeroCall call) {
  if (kPlayer != nullptr && call != nullptr) (kPlayer->*call)();
}

// Outside a match scene there may be no manager, and the C button has no entries for holding; both
// cases end here quietly.
void Queue(QueueCall call) {
  if (LockStepManager::Instance && call != nullptr) (*LockStepManager::Instance.*call)();
}

// A screen above the game may want the buttons for itself.
bool IsTapForScreen() {
  const PanelBase* panel = PanelChanger::GetCurPanel();
  return panel != nullptr && panel->UsesPanelControl();
}

}  // namespace

// What a button does to the local hero at once, and to all heroes of the match later.
struct InputControl::Calls {
  HeroCall press, longPress, release;
  QueueCall tapAction, pressAction, releaseAction;
};

// The rows are indexed by kA, kB and kC and must stay in that order. C has nullptr for holding and
// for its queued hold and release, so the match hears of its tap alone.
const std::array<InputControl::Calls, InputControl::kButtons> InputControl::kCalls = {{
    {&PlayerBase::Input_AButtonPress, &PlayerBase::Input_AButtonLongPress, &PlayerBase::Input_AButtonRelease,
     &ActionQueue::AddAButtonAction, &ActionQueue::AddAButtonPressAction, &ActionQueue::AddAButtonReleaseAction},
    {&PlayerBase::Input_BButtonPress, &PlayerBase::Input_BButtonLongPress, &PlayerBase::Input_BButtonRelease,
     &ActionQueue::AddBButtonAction, &ActionQueue::AddBButtonPressAction, &ActionQueue::AddBButtonReleaseAction},
    {&PlayerBase::Input_CButtonPress, nullptr, &PlayerBase::Input_CButtonRelease, &ActionQueue::AddCButtonAction,
     nullptr, nullptr},
}};

void InputControl::describe(engine::Description& d) {
  d.operation("OnPressAButton", &InputControl::OnPressAButton);
  d.operation("OnReleaseAButton", &InputControl::OnReleaseAButton);
  d.operation("OnPressBButton", &InputControl::OnPressBButton);
  d.operation("OnReleaseBButton", &InputControl::OnReleaseBButton);
  d.operation("OnPressCButton", &InputControl::OnPressCButton);
  d.operation("OnReleaseCButton", &InputControl::OnReleaseCButton);
}

// --- heroes ---

void InputControl::AddPlayer(int iPlayerID, PlayerBase* kPlayer) { m_mapPlayerList.try_emplace(iPlayerID, kPlayer); }

// The entry is taken out before it is put back under the new number, so the old number is free
// afterwards. An unknown source changes nothing, while a hero already standing at the destination
// is replaced in the map.
void InputControl::ChangePlayerID(int iSrcPlayerID, int iDestPlayerID) {
  const auto source = m_mapPlayerList.extract(iSrcPlayerID);
  if (source.empty()) return;
  m_mapPlayerList[iDestPlayerID] = source.mapped();
  if (source.mapped()) source.mapped()->SetPlayerID(iDestPlayerID);
}

PlayerBase* InputControl::GetPlayer(int iPlayerID) const { return engine::findKey(m_mapPlayerList, iPlayerID); }

PlayerBase* InputControl::GetMyPlayer() const { return GetPlayer(LockStepManager::ms_iMyPlayerID); }

// --- the stick ---

void InputControl::JoystickAngle(IFloat iUIAngle) {
  if (m_mapPlayerList.empty()) return;
  PlayerBase* hero = GetMyPlayer();
  // The hero hears the first angle after a stop and no later one, but the queue gets them all,
  // since the turns need the changes of direction too.
  if (!std::exchange(m_bStickAngle, true) && hero) hero->Input_JoyStickAngle(iUIAngle);
  if (LockStepManager::Instance) LockStepManager::Instance->AddAngleAction(iUIAngle);
}

void InputControl::JoystickStop() {
  if (m_mapPlayerList.empty()) return;
  // The hero is told to stop if an angle came before; the queue gets the stop in either case.
  if (std::exchange(m_bStickAngle, false)) Tell(GetMyPlayer(), &PlayerBase::Input_JoyStickStop);
  Queue(&ActionQueue::AddAngleStop);
}

// --- the buttons ---

void InputControl::Press(int iButton) {
  if (!PadRoot::ms_bEnable || m_mapPlayerList.empty()) return;
  Button& button = m_buttons[static_cast<std::size_t>(iButton)];
  // Renewed even if the button is down already, so that ReleaseUnheld asks about the latest touch.
  button.finger = HeldFinger(engine::EventSystem::current().pointer());
  // A button let go and pressed again between two frames has bNew false but bOld true. That makes
  // no second tap: Update then sees both true and goes on with the hold.
  if (!button.bNew && !button.bOld) {
    const Calls& calls = kCalls[static_cast<std::size_t>(iButton)];
    Tell(GetMyPlayer(), calls.press);
    // The hero has reacted by now; a screen that uses the pad itself keeps just the tap out of the
    // queue.
    if (!IsTapForScreen()) Queue(calls.tapAction);
    button.bTapped = true;
  }
  button.bNew = true;
}

void InputControl::Release(int iButton) {
  // With the pad off bNew stays as it was, and ReleaseUnheld corrects it when the pad comes back.
  if (PadRoot::ms_bEnable) m_buttons[static_cast<std::size_t>(iButton)].bNew = false;
}

void InputControl::ReleaseUnheld() {
  // Clears the mark and nothing more; the next Update finds bOld still true and tells the release.
  for (Button& button : m_buttons) button.bNew = button.bNew && button.finger.GetTouch() != nullptr;
}

void InputControl::onFrame() {
  for (int i = 0; i < kButtons; ++i) Update(i);
}

void InputControl::Update(int iButton) {
  const Calls& calls = kCalls[static_cast<std::size_t>(iButton)];
  Button& button = m_buttons[static_cast<std::size_t>(iButton)];
  // Pressed and released between two frames, a button has bNew and bOld both false, and bTapped
  // alone shows that it was down. Without this the tap would never get its release.
  const bool isShortTap = std::exchange(button.bTapped, false) && !button.bNew;
  if (button.bOld || isShortTap) {
    Tell(GetMyPlayer(), button.bNew ? calls.longPress : calls.release);
    // In the frame after a press bOld is still false, so nothing is sent and the first hold comes
    // one frame later. While the pad is off the hero still hears of it, but the match doesn't.
    if (PadRoot::ms_bEnable) Queue(button.bNew ? calls.pressAction : calls.releaseAction);
  }
  button.bOld = button.bNew;
}

}  // namespace client
