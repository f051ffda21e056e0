/*
 * Drives the customising view from a main menu and the sub menu that belongs to it. Filling a row
 * switches on its first toggle, so selection cascades: the main menu is filled, SelectMainMenu
 * fills the sub menu, and SelectSubMenu has the view show that entry's details. The chosen indices
 * outlive a closed page, and a change of menu closes the colour selector, which belongs to the
 * details shown before.
 */
#include "avatar/creation/creation_custom_panel.h"

#include <functional>

#include "avatar/creation/color_selector_panel.h"
#include "avatar/creation/custom_view.h"
#include "avatar/creation/item_list.h"
#include "engine/scene/world.h"
#include "engine/ui/toggle.h"

namespace client {
namespace {

// One toggle a menu; the first one is switched on, which selects it.
template <class Menu>
void FillMenu(engine::SceneObject* grid, const std::vector<Menu>& menus, const std::function<void(int)>& select) {
  ItemList list(grid);
  list.Clear();
  const int group = engine::Toggle::newGroup();
  for (int i = 0; i < static_cast<int>(menus.size()); ++i) {
    engine::SceneObject* item = list.Add();
    auto* toggle = item ? item->get<engine::Toggle>() : nullptr;
    if (toggle == nullptr) return;
    ShowSprite(*item, "Background/Image", menus[static_cast<std::size_t>(i)].icon);
    // The order matters: the silent reset keeps the item's initial state from selecting anything,
    // and the listener must be there before the first toggle is switched on below.
    toggle->setValue(false, engine::Notice::Silent);
    ListenToChoice(*toggle, [select, i] { select(i); });
    toggle->setValue(i == 0);
    toggle->setGroup(group);
  }
  list.Layout();
}

}  // namespace

void MMOCharacterCreationCustomPanel::describe(engine::Description& d) {
  using Self = MMOCharacterCreationCustomPanel;
  d.child("Grid_MainMenu", &Self::m_kMainMenuGrid).child("Grid_SubMenu", &Self::m_kSubMenuGrid);
  d.child("Scroll View", &Self::m_kCustomView).field("colorSelectorPanel", &Self::colorSelectorPanel);
  d.operation("OnClickBack", &Self::OnClickBack);
}

void MMOCharacterCreationCustomPanel::Initialize(IMMOCharacterCreationUIEventHandler* kEventHandler,
                                                 const MMOCharacterCreationTable& kTable) {
  m_kEventHandler = kEventHandler;
  m_kCharacterCreationTable = &kTable;
  if (m_kCustomView) {
    // The handler is expected to implement both interfaces; if it doesn't, the cast gives null and
    // the view gets no owner.
    auto* owner = dynamic_cast<IMMOCharacterCustomUIEventHandler*>(kEventHandler);
    m_kCustomView->Initialize(owner, colorSelectorPanel.get());
  }
  FillMenu(m_kMainMenuGrid.get(), kTable.customMenuData, [this](int menu) { SelectMainMenu(menu); });
  HideColorSelector();
  // When the page is opened again with main menu 0 still selected, SelectMainMenu returns early
  // and nothing refreshes the view, so it is done here.
  RefreshSubMenu(true);
}

void MMOCharacterCreationCustomPanel::SelectMainMenu(int iMenu) {
  if (iMenu == m_iSelectedMainMenu) return;
  m_iSelectedMainMenu = iMenu;
  // Forgets the old sub menu, or the new row's entry 0 would be taken for the old entry 0 and
  // SelectSubMenu would skip it.
  m_iSelectedSubMenu = -1;
  const auto& menus = m_kCharacterCreationTable->customMenuData[static_cast<std::size_t>(iMenu)].subMenuData;
  FillMenu(m_kSubMenuGrid.get(), menus, [this](int menu) { SelectSubMenu(menu); });
  HideColorSelector();
}

void MMOCharacterCreationCustomPanel::SelectSubMenu(int iMenu) {
  if (iMenu == m_iSelectedSubMenu) return;
  m_iSelectedSubMenu = iMenu;
  RefreshSubMenu(true);
  HideColorSelector();
}

void MMOCharacterCreationCustomPanel::RefreshSubMenu(bool bRecreateDetailGroup) {
  // Index -1 means nothing chosen yet and would become a huge index in the casts below.
  if (!object().active() || !m_kCustomView || m_iSelectedMainMenu < 0 || m_iSelectedSubMenu < 0) return;
  const auto& menus =
      m_kCharacterCreationTable->customMenuData[static_cast<std::size_t>(m_iSelectedMainMenu)].subMenuData;
  const MMOCustomSubMenuData& menu = menus[static_cast<std::size_t>(m_iSelectedSubMenu)];
  m_kCustomView->RefreshDetail(menu.detailMenuIds, bRecreateDetailGroup, menu.hasScrollBar);
}

void MMOCharacterCreationCustomPanel::HideColorSelector() {
  if (colorSelectorPanel) colorSelectorPanel->ClosePanel();
}

}  // namespace client
