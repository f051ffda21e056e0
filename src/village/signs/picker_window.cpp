/*
 * Opens, fills and closes a list for the pickers built on it. Create finds the parts, Fill has the
 * derived class make the items and then shuts the window, and Process checks in each frame whether
 * an open picker has to close. Opening, closing and the button's state meet in ActiveBox, which
 * also resets both timers.
 */
#include "village/signs/picker_window.h"

#include "engine/core/text.h"
#include "engine/scene/world.h"
#include "engine/ui/event_system.h"
#include "engine/ui/grid.h"
#include "engine/ui/panel.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/toggle.h"
#include "engine/ui/tween_player.h"
#include "foundation/game_util.h"

namespace client {
namespace {

constexpr float kTurnSeconds = 1;

}  // namespace

void PickerWindow::Create(engine::SceneObject& kObject) {
  m_object = &kObject;
  m_playWindow = kObject.get<engine::TweenPlayer>();
  if (auto* list = kObject.find<engine::Panel>("Window/List")) {
    // Scrolling puts off a close that is already being counted down, but doesn't start a
    // countdown.
    list->clipMoved.add([this] {
      if (m_bCloseTimer) m_kCloseTimer.Reset();
    });
  }
}

engine::Routine PickerWindow::Fill() {
  co_await engine::endOfFrame();
  if (engine::SceneObject* grid = m_object->find("Window/List/Grid")) {
    CreateItems(*grid);
    if (auto* layout = grid->get<engine::Grid>()) layout->layoutNow();
  }
  if (auto* list = m_object->find<engine::ScrollView>("Window/List")) list->resetPosition();
  // Forced, because m_bActive is already false and the call would otherwise return without playing
  // anything. What makes room stays untouched, as nothing was open.
  ActiveBox(false, true, false);
}

engine::SceneObject* PickerWindow::Place(const engine::SceneObject& kResource, engine::SceneObject& kParent,
                                         std::int32_t iNumber) {
  engine::SceneObject* item = kParent.world().clone(kResource, &kParent);
  item->setName(engine::padded(iNumber, 2));
  item->setLayerBelow(kParent.layer());
  item->setLocalPose(engine::Vec3(0), engine::kNoRotation, engine::Vec3(1));
  return item;
}

void PickerWindow::Process(float fDelta) {
  // Runs on while the picker is closed and may fall below zero; TakeTurn asks only whether it is
  // above.
  m_fRemainTime -= fDelta;
  if (!m_bActive) return;
  const bool bOver = m_bCloseTimer && m_kCloseTimer.GetElapsedTime() > ms_fAutoCloseTime;
  if (bOver || !IsTouched()) ActiveBox(false, false, true);
}

// Whether the last touch was within the picker. Its button counts, too, since that closes the picker by itself.
bool PickerWindow::IsTouched() const {
  const engine::SceneObject* selected = engine::EventSystem::current().selected();
  const engine::SceneObject* button = m_toggleActiveButton ? &m_toggleActiveButton->object() : nullptr;
  return GameUtil::IsChildObject(m_object.get(), selected) || GameUtil::IsChildObject(button, selected);
}

void PickerWindow::ActiveBox(bool bShow, bool bForce, bool bPlayReverseActiveTarget) {
  if (!bForce && m_bActive == bShow) return;
  // Set before the toggle is, so that a call back into here with the same value ends at the check
  // above.
  m_bActive = bShow;
  if (m_playWindow) m_playWindow->play(bShow);
  if (m_toggleActiveButton) m_toggleActiveButton->setValue(bShow);
  if (bPlayReverseActiveTarget && m_playReverseActiveTarget) m_playReverseActiveTarget->play(!bShow);
  // Opening counts as a touch of the picker itself; otherwise IsTouched could fail in the next
  // Process and close it at once.
  if (bShow) engine::EventSystem::current().select(m_object.get());
  m_fRemainTime = 0;
  m_bCloseTimer = false;
}

void PickerWindow::RestartCloseTimer() {
  m_bCloseTimer = ms_fAutoCloseTime > 0;
  m_kCloseTimer.Reset();
  // With an auto-close time of 0 there is nothing to wait for, and the choice itself closes the
  // picker.
  if (!m_bCloseTimer) ActiveBox(false, false, true);
}

bool PickerWindow::TakeTurn() {
  if (m_fRemainTime > 0) return false;
  m_fRemainTime = kTurnSeconds;
  return true;
}

}  // namespace client
