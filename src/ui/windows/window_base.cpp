#include "ui/windows/window_base.h"

#include "engine/scene/description.h"

namespace client {

void WindowBase::describe(engine::Description& d) { d.operation("OnButtonClose", &WindowBase::OnButtonClose); }

bool WindowBase::CloseWindow(bool bPlaySound) {
  const bool bOpen = m_kOwner && m_kOwner->GetWindow(m_eKind) == &object();
  return bOpen && m_kOwner->CloseWindow(m_eKind, bPlaySound);
}

}  // namespace client
