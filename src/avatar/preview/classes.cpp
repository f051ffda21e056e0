/*
 * Makes the preview's camera controller and its two touch controls known to the engine in one
 * registration call.
 */
#include "avatar/preview/classes.h"

#include "avatar/preview/character_viewer_camera_controls.h"
#include "engine/scene/class_info.h"

namespace client {

void RegisterAvatarPreviewClasses() {
  engine::registerClasses<MMOCharacterViewerCameraController, MMOCharacterViewerCameraControlWidget,
                          MMOCharacterViewerCameraControlUI>();
}

}  // namespace client
