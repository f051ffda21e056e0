/*
 * Builds a message window whose buttons are cloned from a template, fits the background to them
 * and plays the opening. Each frame hands the elapsed time to the buttons, which may press
 * themselves. OnClosePopup either plays the closing animation and leaves funcFinish to its end, or
 * finishes at once. While m_bOnClose is set, neither the timers nor the back key reach the
 * buttons.
 */
#include "ui/windows/panel_popup_custom.h"

#include <algorithm>
#include <utility>

#include "engine/scene/world.h"
#include "engine/ui/grid.h"
#include "engine/ui/label.h"
#include "engine/ui/sprite_widget.h"
#include "engine/ui/tween.h"
#include "engine/ui/tween_player.h"
#include "ui/windows/label_text.h"

namespace client {

void Panel_PopupCustom::describe(engine::Description& d) {
  WindowBase::describe(d);
  d.child("Window", &Panel_PopupCustom::m_playClose).optionalChild("Group_Deco", &Panel_PopupCustom::m_playDeco);
  d.child("Window/Sprite_Background", &Panel_PopupCustom::m_spriteBG);
  d.child("Window/Label_Message", &Panel_PopupCustom::m_labelMessage);
  d.child("Window/Label_SubMessage", &Panel_PopupCustom::m_labelSubMessage);
  d.child("Window/Grid_Buttons", &Panel_PopupCustom::m_gridButtons);
  d.child("Window/PopupCustomButton", &Panel_PopupCustom::m_objButtonResource);
  d.child("Widget_CloseMask", &Panel_PopupCustom::m_objCloseMask);
}

void Panel_PopupCustom::SetPopupCustome(const std::string& strMessage, const std::string& strSubMessage,
                                        const std::vector<PopupCustomButtonData>& listData,
                                        CommonCallBack funcOnDestroy) {
  ResetTweens();
  m_funcOnDestroy = std::move(funcOnDestroy);
  SetLabelText(m_labelMessage, strMessage);
  if (m_labelMessage) m_labelMessage->layoutNow();
  SetLabelText(m_labelSubMessage, strSubMessage);
  AddButtons(listData);
  PlayOpening();
  // Comes after the message is laid out and the buttons are added, because it measures both.
  SizeBackground();
}

void Panel_PopupCustom::ResetTweens() {
  // Inactive objects count too, so that a tween on a part that is hidden now also starts from its
  // beginning.
  for (engine::Tween* tween : object().allBelow<engine::Tween>(engine::Include::Inactive)) {
    tween->rewind();
    tween->sample(0);
    tween->setEnabled(false);
  }
  if (m_objCloseMask) m_objCloseMask->setActive(false);
}

void Panel_PopupCustom::AddButtons(const std::vector<PopupCustomButtonData>& listData) {
  if (!m_objButtonResource || !m_gridButtons) return;
  for (const PopupCustomButtonData& data : listData) {
    engine::SceneObject* button = world().clone(*m_objButtonResource, &m_gridButtons->object());
    button->setLocalScale(engine::Vec3(1));
    button->setActive(true);
    auto* custom = button->get<PopupCustomButton>();
    if (custom == nullptr) continue;
    custom->SetCustomButton(data);
    m_listButton.push_back(custom);
  }
  m_gridButtons->layoutNow();
}

void Panel_PopupCustom::PlayOpening() {
  auto* opening = object().get<engine::TweenPlayer>();
  // Without a player for the opening, the decoration isn't started either, as it waits for the
  // opening's end.
  if (opening == nullptr) return;
  if (m_playDeco) {
    opening->onFinished.handlers.set([self = engine::Ref(this), opening = engine::Ref(opening)] {
      opening->onFinished.handlers.clear();
      if (self && self->m_playDeco) self->m_playDeco->play();
    });
  }
  opening->play();
}

void Panel_PopupCustom::SizeBackground() {
  if (!m_spriteBG || !m_labelMessage || !m_gridButtons) return;
  const engine::Vec2 message = m_labelMessage->size();
  const float fButtons = m_gridButtons->cellWidth() * static_cast<float>(m_listButton.size());
  // The wider of the two decides. A message 600 wide over two cells of 200 gives 600 + 100 = 700;
  // with four cells it is 800 + 50 = 850. A message 60 high asks for 320, which the minimum raises
  // to 350.
  const int iWidth = fButtons < message.x ? static_cast<int>(message.x) + 100 : static_cast<int>(fButtons) + 50;
  m_spriteBG->setSize({std::max(iWidth, ms_iMinWidth), std::max(static_cast<int>(message.y) + 260, ms_iMinHeight)});
}

void Panel_PopupCustom::onFrame() {
  const float fSeconds = world().clock().deltaTime();
  // The flag is read again before each button, because a timer that runs out presses its button
  // and may start the closing. The buttons after it then get no more time.
  for (std::size_t i = 0; i < m_listButton.size() && !m_bOnClose; ++i) {
    if (m_listButton[i]) m_listButton[i]->UpdateTimer(fSeconds);
  }
}

void Panel_PopupCustom::OnBackClose() {
  if (m_bOnClose) return;  // already answered and closing
  // The search stops at the first button that accepts, so one press of the key sets off at most
  // one button, in the order they were added. Where none accepts, the window stays open.
  static_cast<void>(std::any_of(m_listButton.begin(), m_listButton.end(),
                                [](const auto& button) { return button && button->OnBackClose(); }));
}

void Panel_PopupCustom::OnClosePopup(bool bImmediate, const CommonCallBack& funcFinish) {
  // Without a closing animation there is nothing to wait for, so the window finishes right away.
  // In the animated case the destroy function isn't run here but left to onDestroy.
  if (!m_bOnClose && !bImmediate && m_playClose) {
    m_bOnClose = true;
    if (m_objCloseMask) m_objCloseMask->setActive(true);
    m_playClose->onFinished.handlers.set(funcFinish);
    m_playClose->play();
    return;
  }
  Call(funcFinish);
  RunDestroyFunction();
}

void Panel_PopupCustom::RunDestroyFunction() {
  // Both OnClosePopup and onDestroy come here. Whichever is second finds the callback empty, so it
  // runs once.
  const CommonCallBack func = std::exchange(m_funcOnDestroy, {});
  Call(func);
}

void Panel_PopupCustom::onDestroy() { RunDestroyFunction(); }

}  // namespace client
