/*
 * Binds the menu's buttons and create label to the panel and shows which buttons may be pressed.
 * describe ties child paths to the references and operation names to the click methods, which pass
 * the clicks on to the event handler. onCreate fills in the label, and EnableButtons switches the
 * buttons together from the caller's flags.
 */
#include "avatar/creation/creation_main_menu_panel.h"

#include <utility>

#include "avatar/creation/string_ids.h"
#include "engine/scene/description.h"
#include "engine/scene/world.h"
#include "engine/ui/button.h"
#include "engine/ui/label.h"
#include "tables/string_manager.h"

namespace client {

void MMOCharacterCreationMainMenuPanel::describe(engine::Description& d) {
  using Self = MMOCharacterCreationMainMenuPanel;
  d.child("Grid_TopButton/Button_Undo", &Self::m_buttonUndo).child("Grid_TopButton/Button_Redo", &Self::m_buttonRedo);
  d.child("Grid_TopButton/Button_Reset", &Self::m_buttonReset);
  d.child("Grid_TopButton/Button_Save", &Self::m_buttonSave).child("Grid_TopButton/Button_Load", &Self::m_buttonLoad);
  d.child("Button_Create/Text", &Self::m_kCreateText);
  d.operation("OnClickUndo", &Self::OnClickUndo).operation("OnClickRedo", &Self::OnClickRedo);
  d.operation("OnClickReset", &Self::OnClickReset).operation("OnClickSave", &Self::OnClickSave);
  d.operation("OnClickLoad", &Self::OnClickLoad).operation("OnClickCreate", &Self::OnClickCreate);
}

void MMOCharacterCreationMainMenuPanel::onCreate() {
  if (m_kCreateText) m_kCreateText->setText(StringManager::GetString(string_id::Create));
}

void MMOCharacterCreationMainMenuPanel::EnableButtons(bool bReset, bool bUndo, bool bRedo, bool bSave, bool bLoad) {
  // The first pair is written out because it fixes the element type; the braces after it could not
  // be deduced alone.
  for (const auto& [button, enabled] : {std::pair(m_buttonReset, bReset),
                                        {m_buttonUndo, bUndo},
                                        {m_buttonRedo, bRedo},
                                        {m_buttonSave, bSave},
                                        {m_buttonLoad, bLoad}}) {
    // A button the scene does not have is skipped; the others still get their state.
    if (button) button->setEnabled(enabled);
  }
}

}  // namespace client
