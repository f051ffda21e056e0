/*
 * Opens and closes a screen by playing its tween forward and backward. ClosePanel starts the way
 * back and turns touches off; OnFinishTweenReverse then hides the object and turns them on again.
 * A second ClosePanel in between ends the animation at once, as does a screen without a tween
 * player.
 */
#include "ui/panel_base.h"

#include <utility>

#include "engine/scene/scene_object.h"
#include "engine/ui/touch_area.h"
#include "engine/ui/tween.h"
#include "engine/ui/tween_player.h"

namespace client {

void PanelBase::describe(engine::Description& d) {
  d.field("m_eType", &PanelBase::m_eType);
  d.field("m_bCloseOnOpenOtherPanel", &PanelBase::m_bCloseOnOpenOtherPanel);
  d.field("m_bUsePanelControl", &PanelBase::m_bUsePanelControl);
}

void PanelBase::onCreate() {
  m_playPopup = object().get<engine::TweenPlayer>();
  for (engine::Tween* tween : object().allBelow<engine::Tween>(engine::Include::Inactive)) {
    m_tweeners.emplace_back(tween);
  }
  for (engine::TouchArea* area : object().allBelow<engine::TouchArea>(engine::Include::Inactive)) {
    m_kColliders.emplace_back(area);
  }
}

void PanelBase::OpenPanel(OnCommonFunc funcOnClose) {
  m_funcOnClose = std::move(funcOnClose);
  SetClosing(false);
  object().setActive(true);
  if (m_playPopup) {
    // A handler left from an interrupted closing would hide the panel when the forward tween ends.
    m_playPopup->onFinished.handlers.clear();
    m_playPopup->playForward();
  }
  m_bOpen = true;
}

bool PanelBase::ClosePanel(bool bImmediate, bool bNotify) {
  // The panel counts as closed from here, even while its animation plays. Without bNotify the
  // function stays stored, so that OpenAgain can pass it on.
  m_bOpen = false;
  // The function may close the panel itself.
  if (!m_bClosing && bNotify) Call(std::exchange(m_funcOnClose, {}));
  if (m_bClosing || bImmediate || !m_playPopup) {
    OnFinishTweenReverse();
    return true;
  }
  SetClosing(true);
  m_playPopup->onFinished.handlers.clear();
  m_playPopup->onFinished.handlers.add([this] { OnFinishTweenReverse(); });
  m_playPopup->playBackward();
  return true;
}

void PanelBase::SetClosing(bool bClosing) {
  // Without a change the touch areas are left alone, so an ordinary opening doesn't enable one
  // that was switched off elsewhere.
  if (bClosing == m_bClosing) return;
  m_bClosing = bClosing;
  for (const auto& area : m_kColliders) {
    if (area) area->setEnabled(!bClosing);
  }
}

void PanelBase::OnFinishTweenReverse() {
  SetClosing(false);
  object().setActive(false);
}

void PanelBase::ResetTweener() {
  for (const auto& tween : m_tweeners) {
    if (tween) tween->restart();
  }
}

void Panel_Empty::OpenPanel(OnCommonFunc) {
  // m_bOpen stays false, so PanelChanger::CloseAll passes this panel over.
  SetClosing(false);
  object().setActive(true);
}

}  // namespace client
