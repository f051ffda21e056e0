/*
 * Leaves the closing of a window to its owner, which knows it by its kind.
 */
#include "ui/windows/window_base.h"

#include "engine/scene/description.h"

namespace client {

void WindowBase::describe(engine::Description& d) { d.operation("OnButtonClose", &WindowBase::OnButtonClose); }

// Without an owner nothing is closed, and the result is false.
bool WindowBase::CloseWindow(bool bPlaySound) { return m_kOwner && m_kOwner->CloseOpen(*this, m_eKind, bPlaySound); }

}  // namespace client
