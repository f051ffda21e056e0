/*
 * Registers the viewer screen, its actor and its panels with the engine in one call. The headers
 * of the actor and the random panel are included because character_viewer.h only forward-declares
 * those two.
 */
#include "avatar/viewer/classes.h"

#include "avatar/viewer/character_viewer.h"
#include "avatar/viewer/viewer_actor.h"
#include "avatar/viewer/viewer_random_ui.h"
#include "engine/scene/class_info.h"

namespace client {

void RegisterAvatarViewerClasses() {
  engine::registerClasses<MMOCharacterViewer, MMOCharacterViewerActor, MMOCharacterViewerAnimationUI,
                          MMOCharacterViewerBodyUI, MMOCharacterViewerCategoryUI, MMOCharacterViewerClothUI,
                          MMOCharacterViewerColorSelectorUI, MMOCharacterViewerColorUI, MMOCharacterViewerItemUI,
                          MMOCharacterViewerRandomUI>();
}

}  // namespace client
