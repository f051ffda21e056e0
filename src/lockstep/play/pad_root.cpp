/*
 * Switches the parts of the pad on and off and passes its state to the stick, the arrows and the
 * buttons. The choice between stick and arrows and ms_bEnable are static, so they outlast a pad
 * and can be read without one. SetEnablePad must reach the handlers and InputControl together,
 * since they act on touches separately.
 */
#include "lockstep/play/pad_root.h"

#include "engine/scene/description.h"
#include "engine/ui/panel.h"
#include "lockstep/play/analog_move_handler.h"
#include "lockstep/play/digital_move_handler.h"
#include "lockstep/play/input_control.h"
#include "lockstep/play/pad_buttons.h"
#include "ui/show_object.h"

namespace client {

void PadRoot::describe(engine::Description& d) {
  d.child("Anchor/AnalogStick", &PadRoot::m_objAnalogStick).child("Anchor/DigitalPad", &PadRoot::m_objDigitalPad);
  d.child("Buttons", &PadRoot::m_objButtonsRoot).child("Buttons/C", &PadRoot::m_kCButton);
}

void PadRoot::onCreate() {
  if (!Init()) return;
  m_kUIPanel = object().get<engine::Panel>();
  if (m_objAnalogStick) m_kAnalog = m_objAnalogStick->get<AnalogMoveHandler>();
  if (m_objDigitalPad) m_kDigital = m_objDigitalPad->get<DigitalMoveHandler>();
  SetStick();
}

void PadRoot::SetUseAnalogStick(bool bUse) {
  ms_bUseAnalogStick = bUse;
  // The choice is kept even where no pad exists; a later one reads it in onCreate.
  if (PadRoot* pad = Instance()) pad->SetStick();
}

void PadRoot::SetStick() {
  ShowObject(m_objAnalogStick, ms_bUseAnalogStick);
  ShowObject(m_objDigitalPad, !ms_bUseAnalogStick);
}

void PadRoot::SetEnablePad(bool bEnable) {
  constexpr float kPale = 0.2f;
  ms_bEnable = bEnable;
  if (m_kUIPanel) m_kUIPanel->setAlpha(bEnable ? 1 : kPale);
  if (m_kAnalog) m_kAnalog->SetCollider(bEnable);
  if (m_kDigital) m_kDigital->SetEnable(bEnable);
  // Uses the wish last given to ShowButtons, so enabling the pad doesn't bring back buttons that
  // were hidden on purpose.
  ShowObject(m_objButtonsRoot, bEnable && m_bShowButton);
  if (!bEnable) return;
  // Fingers may have left while the pad was off and their releases went unnoticed. This comes
  // after ms_bEnable is set, so that the releases InputControl tells in its next frame reach the
  // queue too.
  if (m_kAnalog) m_kAnalog->ReleaseUnheld();
  if (InputControl* input = InputControl::Instance()) input->ReleaseUnheld();
}

void PadRoot::SetEnableStick(bool bEnable) {
  // Switching on shows the chosen one of the two, not both.
  if (bEnable) return SetStick();
  ShowObject(m_objAnalogStick, false);
  ShowObject(m_objDigitalPad, false);
}

void PadRoot::ShowButtons(bool bShow) {
  m_bShowButton = bShow;
  ShowObject(m_objButtonsRoot, bShow);
}

void PadRoot::ShowCButton(bool bShow) {
  if (m_kCButton) m_kCButton->ShowButton(bShow);
}

void PadRoot::EnableCButton(bool bEnable) {
  if (m_kCButton) m_kCButton->EnableButton(bEnable);
}

void PadRoot::SetCButtonSprite(std::string_view strEnabled, std::string_view strDisabled) {
  if (m_kCButton) m_kCButton->SetSprite(strEnabled, strDisabled);
}

}  // namespace client
