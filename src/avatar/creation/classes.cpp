/*
 * Registers the components of avatar creation with the engine in a single call.
 */
#include "avatar/creation/classes.h"

#include "avatar/creation/character_creation.h"
#include "avatar/creation/character_viewer2.h"
#include "avatar/creation/color_picker.h"
#include "avatar/creation/color_selector_panel.h"
#include "avatar/creation/creation_custom_panel.h"
#include "avatar/creation/creation_main_menu_panel.h"
#include "avatar/creation/creation_preset_panel.h"
#include "avatar/creation/custom_view.h"
#include "engine/scene/class_info.h"

namespace client {

void RegisterAvatarCreationClasses() {
  // CreationEditor isn't in the list because it leaves OnCreate pure and can't be instantiated;
  // its two derived classes stand for it. A new component of this folder has to be added here and
  // its header included above.
  engine::registerClasses<CharacterCreation, MMOCharacterCreationColorSelectorPanel, MMOCharacterCreationCustomPanel,
                          MMOCharacterCreationCustomView, MMOCharacterCreationDetailClothGroup,
                          MMOCharacterCreationDetailColorGroup, MMOCharacterCreationDetailSliderGroup,
                          MMOCharacterCreationMainMenuPanel, MMOCharacterCreationPresetPanel,
                          MMOCharacterViewerColorPickerUI, MMOCharacterViewer2>();
}

}  // namespace client
