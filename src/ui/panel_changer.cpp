/*
 * Keeps the scene's panels in a list and the opened ones as a stack of list indexes, the last
 * being the one in use. OpenPanel closes the top without notifying it and pushes the new index;
 * ClosePanel notifies, removes the index and reopens what is then on top. Both refuse while the
 * disable count is above zero, but CloseAll doesn't ask. onCreate must run first, as it gives the
 * panels their indexes.
 */
#include "ui/panel_changer.h"

#include <algorithm>
#include <utility>

#include "engine/core/find.h"
#include "engine/graphics/window.h"
#include "engine/scene/routine.h"
#include "foundation/client_front.h"
#include "options/stored_options.h"
#include "ui/show_object.h"
#include "ui/window_manager.h"

namespace client {

void PanelChanger::describe(engine::Description& d) {
  d.field("m_iBackButtonVisibleDepth", &PanelChanger::m_iBackButtonVisibleDepth);
  d.field("m_objBackButton", &PanelChanger::m_objBackButton).field("m_listWindow", &PanelChanger::m_listWindow);
  d.field("decoLeft", &PanelChanger::decoLeft).field("decoRight", &PanelChanger::decoRight);
  d.operation("OnButtonOpenPanel", &PanelChanger::OnButtonOpenPanel);
  d.operation("OnButtonBack", &PanelChanger::OnButtonBack).operation("GoLobby", &PanelChanger::GoLobby);
}

void PanelChanger::onCreate() {
  if (!Init()) return;
  StoredOptions::SetFrameColor(StoredOptions::g_colorFrameCurrent);
  for (std::size_t i = 0; i < m_listWindow.size(); ++i) {
    PanelBase* panel = m_listWindow[i].get();
    if (panel == nullptr) continue;
    // emplace keeps the first panel of a type. A later one with the same type is reached by index
    // or object name, not by FindPanel.
    m_dicPanelBase.emplace(panel->GetPanelType(), panel);
    panel->SetPanelIndex(static_cast<std::int32_t>(i));
    panel->object().setActive(true);
  }
  if (m_listWindow.empty()) return;

  constexpr float kWideScreen = 1.6f;
  const engine::Vec2 screen = engine::screenSize();
  // 1024 by 768 is about 1.33 and hides the side decorations; 1920 by 1080 is about 1.78 and keeps
  // them.
  if (screen.x / screen.y < kWideScreen) {
    ShowObject(decoLeft, false);
    ShowObject(decoRight, false);
  }
  UpdateBackButton();
}

void PanelChanger::onStart() {
  for (const auto& panel : m_listWindow) {
    if (!panel) continue;
    panel->object().setActive(false);
    panel->ResetTweener();
  }
}

bool PanelChanger::GetEnable() {
  const PanelChanger* self = Instance();
  return self && self->m_iDisableCount == 0;
}

void PanelChanger::SetEnable(bool bEnable) {
  PanelChanger* self = Instance();
  // Counted, so that callers can nest: two calls with false need two with true. A surplus true
  // stops at 0 and doesn't weaken a later false.
  if (self) self->m_iDisableCount = std::max(0, self->m_iDisableCount + (bEnable ? -1 : 1));
}

PanelBase* PanelChanger::PanelAt(std::int32_t iIndex) const {
  const bool bListed = iIndex >= 0 && iIndex < static_cast<std::int32_t>(m_listWindow.size());
  return bListed ? m_listWindow[static_cast<std::size_t>(iIndex)].get() : nullptr;
}

PanelBase* PanelChanger::FindPanel(ePanelType eType) {
  const PanelChanger* self = Instance();
  return self ? engine::findKey(self->m_dicPanelBase, eType) : nullptr;
}

// -1 stands for an empty stack, and PanelAt turns it into no panel.
std::int32_t PanelChanger::GetCurrIndex() const { return m_listDepth.empty() ? -1 : m_listDepth.back(); }

PanelBase* PanelChanger::GetCurPanel() {
  const PanelChanger* self = Instance();
  return self ? self->PanelAt(self->GetCurrIndex()) : nullptr;
}

bool PanelChanger::IsPanelTop(ePanelType eType) const {
  const PanelBase* panel = FindPanel(eType);
  return panel && panel->GetPanelIndex() == GetCurrIndex();
}

void PanelChanger::UpdateBackButton() {
  // With a visible depth of 1 the button appears from the second entry on: 1 < 2.
  ShowObject(m_objBackButton, m_iBackButtonVisibleDepth < static_cast<std::int32_t>(m_listDepth.size()));
}

// --- opening ---

bool PanelChanger::OpenPanel(ePanelType eType, OnCommonFunc funcOnClose) {
  const PanelBase* panel = FindPanel(eType);
  return panel && OpenPanel(panel->GetPanelIndex(), std::move(funcOnClose));
}

bool PanelChanger::OpenPanel(std::int32_t iIndex, OnCommonFunc funcOnClose) {
  PanelChanger* self = Instance();
  // GetEnable is false without an instance, so self can be used after it.
  if (!GetEnable() || self->m_listWindow.empty()) return false;
  // Already on top counts as opened; its stored function stays and the new one is dropped.
  if (iIndex == self->GetCurrIndex()) return true;
  PanelBase* top = GetCurPanel();
  if (top && top->IsClosing()) return false;
  std::vector<std::int32_t>& depth = self->m_listDepth;
  // Opening the panel right beneath the top means going back. From 0, 3, 5 a call for 3 closes 5
  // and leaves 0, 3, where a push would let the stack grow with each change between the two.
  if (depth.size() >= 2 && depth[depth.size() - 2] == iIndex) {
    ClosePanel();
    return true;
  }

  // Not notified, because the panel stays on the stack and needs its function when it is opened
  // again.
  if (top) top->ClosePanel(false, false);
  self->CloseForOther();
  if (PanelBase* panel = self->PanelAt(iIndex)) panel->OpenPanel(std::move(funcOnClose));
  // Pushed after the opening, so code that runs within the panel's OpenPanel doesn't find this
  // entry yet.
  depth.push_back(iIndex);
  self->UpdateBackButton();
  return true;
}

// Some panels don't wait on the stack for their return. One that was on top may finish its closing animation.
void PanelChanger::CloseForOther() {
  for (const auto& panel : m_listWindow) {
    if (!panel || !panel->ClosesOnOpenOtherPanel()) continue;
    const auto place = std::find(m_listDepth.begin(), m_listDepth.end(), panel->GetPanelIndex());
    if (place != m_listDepth.end()) m_listDepth.erase(place);
    // A second ClosePanel on a panel that is closing would cut its animation short.
    if (!panel->IsClosing()) panel->ClosePanel(true, false);
  }
}

bool PanelChanger::OpenShop(eShopCategory eTab, OnCommonFunc funcOnClose) {
  const PanelBase* shop = FindPanel(ePanelType::Panel_Shop);
  if (shop == nullptr) return false;
  // Comes before the opening because the shop opens with this tab.
  ClientFront::current().SetShopTab(eTab);
  return OpenPanel(shop->GetPanelIndex(), std::move(funcOnClose));
}

void PanelChanger::OnButtonOpenPanel(const std::string& strPanel) {
  const auto panel = std::find_if(m_listWindow.begin(), m_listWindow.end(), [&strPanel](const auto& listed) {
    return listed && listed->object().name() == strPanel;
  });
  if (panel != m_listWindow.end()) OpenPanel((*panel)->GetPanelIndex());
}

// --- closing ---

bool PanelChanger::ClosePanel(std::int32_t iIndex) {
  PanelChanger* self = Instance();
  if (!GetEnable() || self->m_listWindow.empty()) return false;
  // -1 asks for the top. On an empty stack it remains -1: nothing closes and the result is false.
  if (iIndex == -1) iIndex = self->GetCurrIndex();
  const bool bListed = iIndex >= 0 && iIndex < static_cast<std::int32_t>(self->m_listWindow.size());
  PanelBase* panel = self->PanelAt(iIndex);
  if (bListed) {
    if (panel && !panel->ClosePanel(false, true)) return false;
    std::vector<std::int32_t>& depth = self->m_listDepth;
    // Sought only now, since the panel's function ran above and may have changed the stack. The
    // search from the back takes the latest entry: closing 2 in 2, 4, 2 leaves 2, 4. A reverse
    // iterator's base lies one place further on, hence the step before base().
    const auto last = std::find(depth.rbegin(), depth.rend(), iIndex);
    if (last != depth.rend()) depth.erase(std::next(last).base());
    self->UpdateBackButton();
  }
  // The top gets its own function back, as it was covered without being notified. Without a closed
  // panel to name, it is opened plainly.
  if (PanelBase* top = GetCurPanel()) panel ? top->OpenAgain(*panel) : top->OpenPanel(top->GetCloseCallBack());
  ClientFront::current().PlayUISound(eUISound::PopupClose);
  return bListed;
}

void PanelChanger::CloseAll(const CommonCallBack& funcFinish, bool bImmediate, bool bNotify) {
  PanelChanger* self = Instance();
  if (self == nullptr) return;
  ShowObject(self->m_objBackButton, false);
  // A copy, because functions that run during the closing may change the stack while this loop
  // walks it from the top down.
  const std::vector<std::int32_t> listDepth = self->m_listDepth;
  for (auto index = listDepth.rbegin(); index != listDepth.rend(); ++index) {
    PanelBase* panel = self->PanelAt(*index);
    // Covered panels were closed when the next one opened, so they are skipped here and their
    // functions don't run.
    if (panel && panel->IsOpen()) panel->ClosePanel(bImmediate, bNotify);
  }
  self->m_listDepth.clear();
  // Runs at once, even if closing animations are still playing; ProcessCloseAll is the one that
  // waits.
  Call(funcFinish);
}

engine::Routine PanelChanger::ProcessCloseAll(std::int32_t iIndex, CommonCallBack funcFinish, bool bNotify) {
  // Keeps the stack's opening and closing calls out during the wait. The panel is therefore closed
  // directly below, as the static ClosePanel would be refused too.
  SetEnable(false);
  // A reference that the loop tests again each frame, for the panel may be gone before its
  // animation ends.
  const engine::Ref<PanelBase> panel = PanelAt(iIndex);
  if (panel) panel->ClosePanel(false, bNotify);
  while (panel && panel->object().active()) co_await engine::nextFrame();
  // The count is still raised here, so OpenPanel called from funcFinish is refused unless that
  // function enables it first.
  Call(funcFinish);
  SetEnable(true);
}

void PanelChanger::OnButtonBack() {
  if (!GetEnable()) return;
  // Outside the lobby the stack itself goes back; in the lobby the top panel decides through
  // ClickBButton.
  if (!ClientFront::current().IsLobby()) return GoBack();
  if (PanelBase* top = GetCurPanel()) top->ClickBButton();
}

void PanelChanger::GoBack() {
  // The same limit as for the back button. With a visible depth of 1, two entries close the top
  // one, while a single entry leads to quitting.
  if (static_cast<std::int32_t>(m_listDepth.size()) > m_iBackButtonVisibleDepth) {
    ClosePanel();
  } else {
    WindowManager::QuitApplication();
  }
}

void PanelChanger::GoLobby() { ClientFront::current().GotoLobbyScene(); }

}  // namespace client
