/*
 * At its start it gives the window manager the root on its object, the contents object from the
 * scene data and a camera from below. Without a root or a manager it does nothing.
 */
#include "ui/ui_root_setter.h"

#include "engine/scene/scene_object.h"
#include "engine/ui/ui_camera.h"
#include "engine/ui/ui_root.h"
#include "ui/window_manager.h"

namespace client {

void UIRootSetter::describe(engine::Description& d) { d.field("m_transContents", &UIRootSetter::m_transContents); }

void UIRootSetter::onStart() {
  auto* root = object().get<engine::UiRoot>();
  WindowManager* manager = root ? WindowManager::Instance() : nullptr;
  if (manager) manager->SetUIRoot(root, m_transContents.get(), object().getBelow<engine::UiCamera>());
}

}  // namespace client
