/*
 * Each frame the object's position and the panel's clip offset are written to statics, which a
 * later instance reads when it is created.
 */
#include "ui/widgets/scroll_view_keeper.h"

#include "engine/scene/scene_object.h"
#include "engine/ui/panel.h"

namespace client {

void ScrollViewKeeper::onCreate() {
  m_kPanel = object().get<engine::Panel>();
  // Zero counts as nothing saved, and the object then stays where it is.
  if (!engine::nearlyEqual(ms_vSavePos, engine::Vec3(0))) object().setPosition(ms_vSavePos);
  if (m_kPanel && !engine::nearlyEqual(engine::Vec3(ms_vSaveOffset, 0), engine::Vec3(0))) {
    m_kPanel->setClipOffset(ms_vSaveOffset);
  }
}

void ScrollViewKeeper::onFrame() {
  if (m_kPanel) ms_vSaveOffset = m_kPanel->clipOffset();
  ms_vSavePos = object().position();
}

}  // namespace client
