/*
 * Moves one cursor mark among a page's toggles and remembers its index. Stick and taps both go
 * through the virtual SetCursor, which adds the sound, while opening a page sets the mark silently
 * through SetCursorFunc.
 */
#include "lobby/mode_select_base.h"

#include <cmath>

#include "engine/scene/scene_object.h"
#include "engine/ui/toggle.h"
#include "foundation/client_front.h"

namespace client {

void ModeSelectBase::OpenStep() {
  object().setActive(true);
  SetCursorFunc(0);
}

void ModeSelectBase::CloseStep() { object().setActive(false); }

void ModeSelectBase::JoystickAngle(float fAngle) {
  // Less than 90 degrees either side of zero steps back, the rest forward: 45 gives the previous
  // mark, 180 the next.
  SetCursor(std::abs(fAngle) < 90 ? GetPreviewCursorID() : GetNextCursorID());
}

bool ModeSelectBase::SetCursorFunc(std::int32_t iCursor) {
  if (m_listToggleCursor.empty()) return false;
  for (std::size_t i = 0; i < m_listToggleCursor.size(); ++i) {
    if (m_listToggleCursor[i]) m_listToggleCursor[i]->setValue(static_cast<std::int32_t>(i) == iCursor);
  }
  m_iCursorIndex = iCursor;
  return true;
}

void ModeSelectBase::SetCursor(std::int32_t iCursor) {
  if (SetCursorFunc(iCursor)) ClientFront::current().PlayUISound(eUISound::Positive);
}

void ModeSelectBase::OnClickChoice(std::int32_t iChoice) {
  if (iChoice == m_iCursorIndex) return OnButtonA();
  SetCursor(iChoice);
}

std::int32_t ModeSelectBase::GetPreviewCursorID() const {
  // Wraps round: of three marks, the one before 0 is 2.
  return m_iCursorIndex > 0 ? m_iCursorIndex - 1 : static_cast<std::int32_t>(m_listToggleCursor.size()) - 1;
}

std::int32_t ModeSelectBase::GetNextCursorID() const {
  return m_iCursorIndex + 1 < static_cast<std::int32_t>(m_listToggleCursor.size()) ? m_iCursorIndex + 1 : 0;
}

}  // namespace client
