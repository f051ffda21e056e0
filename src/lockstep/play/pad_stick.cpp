/*
 * Sends a direction to InputControl in mode 0 and to the current panel in any other. The mode is a
 * reference to the owner's field, so a change there counts from the next call.
 */
#include "lockstep/play/pad_stick.h"

#include "lockstep/play/input_control.h"
#include "ui/panel_changer.h"

namespace client {

void PadStick::Point(float fAngle) {
  constexpr float kStepEvery = 0.2f;
  if (m_iStickMode == 0) {
    if (InputControl* input = InputControl::Instance()) input->JoystickAngle(IFloat::Create(fAngle));
    return;
  }
  if (!Every(kStepEvery, m_kSendTimer)) return;
  if (PanelBase* panel = PanelChanger::GetCurPanel()) panel->JoystickAngle(fAngle);
}

void PadStick::Stop() {
  // Panels are given angles and no stop.
  if (m_iStickMode != 0) return;
  if (InputControl* input = InputControl::Instance()) input->JoystickStop();
}

}  // namespace client
