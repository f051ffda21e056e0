/*
 * Declares a panel that remembers one choice in each of two menu rows and passes the matching
 * detail ids to a view. Initialize has to come first, since selecting a main menu and going back
 * use the pointers it stores without a test.
 */
#pragma once

#include "avatar/creation/creation_events.h"
#include "engine/scene/component.h"
#include "records/mmo_resource_tables.h"

namespace engine {
class Description;
}

namespace client {

class MMOCharacterCreationColorSelectorPanel;
class MMOCharacterCreationCustomView;

// Two rows of menus that choose what the customising view shows.
class MMOCharacterCreationCustomPanel : public engine::Component {
 public:
  // The owner of the events keeps the record, too.
  void Initialize(IMMOCharacterCreationUIEventHandler* kEventHandler, const MMOCharacterCreationTable& kTable);
  void SelectMainMenu(int iMenu);
  void SelectSubMenu(int iMenu);
  // True asks the view to build its detail groups anew, as after a change of menu; false is for a
  // record that changed under the same menu.
  void RefreshSubMenu(bool bRecreateDetailGroup);
  void OnClickBack() { m_kEventHandler->OnSetPage(eMMOCharacterCreationUIPage::Preset); }

  static void describe(engine::Description& d);

 private:
  void HideColorSelector();

  IMMOCharacterCreationUIEventHandler* m_kEventHandler = nullptr;
  // Borrowed, not copied: the table has to outlive its use here, as later selections read their
  // menus from it.
  const MMOCharacterCreationTable* m_kCharacterCreationTable = nullptr;
  engine::Ref<engine::SceneObject> m_kMainMenuGrid, m_kSubMenuGrid;
  engine::Ref<MMOCharacterCreationCustomView> m_kCustomView;
  engine::Ref<MMOCharacterCreationColorSelectorPanel> colorSelectorPanel;
  int m_iSelectedMainMenu = -1;
  int m_iSelectedSubMenu = -1;
};

}  // namespace client
