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
  if (m_kSendTimer.GetElapsedTime() <= kStepEvery) return;
  m_kSendTimer.Reset();
  const PanelChanger* panels = PanelChanger::Instance();
  if (PanelBase* panel = panels ? panels->GetCurPanel() : nullptr) panel->JoystickAngle(fAngle);
}

void PadStick::Stop() {
  if (m_iStickMode != 0) return;
  if (InputControl* input = InputControl::Instance()) input->JoystickStop();
}

}  // namespace client
