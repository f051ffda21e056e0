#pragma once

#include "engine/scene/scene_object.h"

namespace client {

// A scene may lack any object.
inline void ShowObject(const engine::Ref<engine::SceneObject>& object, bool bShow) {
  if (object) object->setActive(bShow);
}

}  // namespace client
