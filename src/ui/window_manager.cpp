/*
 * Runs the common life of windows, with one slot for each kind. An opening passes CanOpen, then
 * Place clones the template, puts it into its slot and makes this manager its owner. A closing
 * tells the window first, then hides or destroys it by its style, then does what follows for that
 * kind. On each frame a back press is handled before the next waiting dialog opens. SetUIRoot has
 * to come before any opening, since windows are refused without a root.
 */
#include "ui/window_manager.h"

#include "engine/input/input.h"
#include "engine/scene/templates.h"
#include "engine/scene/world.h"
#include "engine/ui/ui_camera.h"
#include "engine/ui/ui_root.h"
#include "foundation/client_front.h"
#include "ui/data_loading_popup.h"
#include "ui/panel_changer.h"
#include "ui/windows/panel_popup_custom.h"

namespace client {

void WindowManager::onFrame() {
  if (engine::Input::current().backPressed()) OnEscape();
  OpenNextDialog();
}

void WindowManager::SetUIRoot(engine::UiRoot* kUIRoot, engine::SceneObject* transContents,
                              engine::UiCamera* kUICamera) {
  m_kUIRoot = kUIRoot;
  m_transContents = transContents;
  m_kUICamera = kUICamera;
}

engine::SceneObject* WindowManager::GetContentsRoot() const {
  // Without a contents object, the interface root itself carries the windows.
  if (m_transContents) return m_transContents.get();
  return m_kUIRoot ? &m_kUIRoot->object() : nullptr;
}

engine::SceneObject* WindowManager::GetWindow(eWindow eKind) {
  const WindowManager* self = Instance();
  return self ? self->m_kWindows[static_cast<std::size_t>(eKind)].get() : nullptr;
}

bool WindowManager::IsShown(eWindow eKind) {
  const engine::SceneObject* window = GetWindow(eKind);
  return window && window->active();
}

// --- opening ---

engine::SceneObject* WindowManager::FindTemplate(eWindow eKind) const {
  return world().templates().find(std::string("windows/") + RowOf(eKind).strName);
}

bool WindowManager::CanOpen(eWindow eKind) {
  const WindowManager* self = Instance();
  return self && !GetWindow(eKind) && self->m_kUIRoot && self->FindTemplate(eKind);
}

engine::SceneObject* WindowManager::Place(eWindow eKind) {
  if (!CanOpen(eKind)) return nullptr;
  WindowManager& self = *Instance();
  const WindowRow& row = RowOf(eKind);
  // Comes after CanOpen has passed, so that a refused window leaves the settings open.
  if (row.Has(kClosesSetting)) CloseSettingWindow();

  engine::SceneObject* parent = row.eStyle == eWindowStyle::Popup ? &self.m_kUIRoot->object() : self.GetContentsRoot();
  engine::SceneObject* window = self.world().clone(*self.FindTemplate(eKind), parent);
  self.m_kWindows[static_cast<std::size_t>(eKind)] = window;
  if (!row.Has(kOwnLayer)) window->setLayerBelow(parent->layer());
  window->setLocalPosition(engine::Vec3(0));
  if (!row.Has(kOwnScale)) window->setLocalScale(engine::Vec3(1));
  if (auto* main = window->get<WindowBase>()) main->SetOwner(self, eKind);
  return window;
}

WindowBase* WindowManager::Open(eWindow eKind, WindowArguments kArguments) {
  // Has to be read before OpenAs, which shows a kept screen: a hidden one counts as newly opened,
  // a visible one does not.
  kArguments.bNewOpen = !IsShown(eKind);
  return OpenAs<WindowBase>(
      eKind, [&kArguments](WindowBase& window) { window.OpenWindow(kArguments); }, kArguments.transRoot != nullptr);
}

bool WindowManager::OpenPlain(eWindow eKind) {
  if (!Place(eKind)) return false;
  ClientFront::current().PlayUISound(RowOf(eKind).eOpenSound);
  return true;
}

// --- closing ---

bool WindowManager::CloseWindow(eWindow eKind, bool bPlaySound) {
  const bool bShop = eKind == eWindow::ItemShop || eKind == eWindow::PetShop;
  // Stands before the lookup, so the zoom is restored even where no shop is open.
  if (bShop) ClientFront::current().RestoreZoom();
  if (eKind == eWindow::Custom) return CloseCustomPopup(false);

  engine::SceneObject* window = GetWindow(eKind);
  if (window == nullptr) return false;
  auto* main = window->get<WindowBase>();
  // A window that runs its own leaving refuses a second close while it is on its way or already
  // inactive, so OnCloseWindow isn't called again.
  if (main && main->LeavesByItself() && (main->IsClosing() || !window->activeSelf())) return false;
  if (main) main->OnCloseWindow();
  Remove(eKind, main);
  AfterClose(eKind);
  if (bPlaySound) ClientFront::current().PlayUISound(RowOf(eKind).eCloseSound);
  return true;
}

// A window can close only itself here: one that has given up its slot can't shut a newer window of
// the same kind.
bool WindowManager::CloseOpen(const WindowBase& kWindow, eWindow eKind, bool bPlaySound) {
  return GetWindow(eKind) == &kWindow.object() && CloseWindow(eKind, bPlaySound);
}

void WindowManager::Remove(eWindow eKind, const WindowBase* kMain) {
  engine::SceneObject* window = GetWindow(eKind);
  if (window == nullptr) return;
  const eWindowStyle eStyle = RowOf(eKind).eStyle;
  const bool bStays = kMain && kMain->LeavesByItself();
  if (eStyle == eWindowStyle::Screen) {
    // A screen keeps its slot and is only hidden, so that PlaceAs finds it again instead of
    // cloning.
    if (!bStays) window->setActive(false);
    return;
  }
  // One that leaves by itself is not destroyed here, but its slot is freed below, so that a new
  // one can open meanwhile.
  if (!bStays) window->destroy();
  // A result is still there until the frame's end, so that it can't be opened twice at once.
  if (bStays || eStyle == eWindowStyle::Popup) Forget(eKind);
}

void WindowManager::Forget(eWindow eKind) {
  if (WindowManager* self = Instance()) self->m_kWindows[static_cast<std::size_t>(eKind)].reset();
}

void WindowManager::AfterClose(eWindow eKind) {
  switch (eKind) {
    case eWindow::ItemShop:
    case eWindow::PetShop:
      ClientFront::current().SetStickEnable(true);
      break;
    case eWindow::Workbook:
      SendWorkbookReminder();
      break;
    default:
      break;
  }
}

// --- back key ---

void WindowManager::SetEscapeFunc(CommonCallBack funcOnEscape) {
  if (WindowManager* self = Instance()) self->m_funcOnEscape = std::move(funcOnEscape);
}

void WindowManager::DisableEscape() {
  if (WindowManager* self = Instance()) ++self->m_iDisableEscapeCount;
}

void WindowManager::EnableEscape() {
  WindowManager* self = Instance();
  // Stops at zero, so that a surplus call can't cancel a later disable.
  if (self && self->m_iDisableEscapeCount > 0) --self->m_iDisableEscapeCount;
}

void WindowManager::ResetDisableEscape() {
  if (WindowManager* self = Instance()) self->m_iDisableEscapeCount = 0;
}

void WindowManager::OnEscape() {
  if (m_iDisableEscapeCount > 0 || DataLoadingPopup::GetIsShowLoadingIcon() || IsBackKeyBlocked()) return;
  if (m_funcOnEscape) {
    const CommonCallBack func = m_funcOnEscape;
    func();
    m_funcOnEscape = {};
    return;
  }
  // One press does one thing: the chain stops at the first call that gives true, and the panels or
  // the quit question come only when none did.
  if (CloseTopWindow() || ClientFront::current().CloseOpenList() || ClientFront::current().CancelFishing()) return;
  if (PanelChanger* panels = PanelChanger::Instance()) {
    panels->OnButtonBack();
  } else {
    QuitApplication();
  }
}

bool WindowManager::IsBackKeyBlocked() {
  for (int i = 0; i < kWindowCount; ++i) {
    const auto eKind = static_cast<eWindow>(i);
    // An occupied slot is enough, whether or not its window shows.
    if (RowOf(eKind).Has(kStopsBackKey) && GetWindow(eKind)) return true;
  }
  return false;
}

// Goes by the order of eWindow, not by what is drawn on top. It presses the window's own close
// button instead of calling CloseWindow, so the window decides what follows; the back key counts
// as used either way.
bool WindowManager::CloseTopWindow() {
  for (int i = 0; i < kWindowCount; ++i) {
    const auto eKind = static_cast<eWindow>(i);
    if (RowOf(eKind).Has(kMissedByBackKey)) continue;
    const engine::SceneObject* window = GetWindow(eKind);
    // The event's page is closed even where something hides it.
    if (window == nullptr || (!window->active() && eKind != eWindow::Event)) continue;
    auto* main = window->get<WindowBase>();
    if (main == nullptr || !main->TakesBackKey()) continue;
    main->OnButtonClose();
    return true;
  }
  return false;
}

}  // namespace client
