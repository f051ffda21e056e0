/*
 * Shows or hides a detail pane, with the matching sound if wanted.
 */
#include "screens/common/detail_pane.h"

#include "engine/scene/scene_object.h"
#include "foundation/client_front.h"

namespace client {

void ShowDetailPane(engine::Component& kPane, bool bShow, bool bPlaySound) {
  engine::SceneObject& pane = kPane.object();
  // Compared before setActive, so a pane that is already as asked makes no sound.
  if (bPlaySound && pane.activeSelf() != bShow) {
    ClientFront::current().PlayUISound(bShow ? eUISound::PopupOpen : eUISound::PopupClose);
  }
  pane.setActive(bShow);
}

}  // namespace client
