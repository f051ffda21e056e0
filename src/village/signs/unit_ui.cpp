/*
 * Looks a figure's sign group up by name before making one; at its scale of 0.01, 100 units inside
 * span one of the figure's.
 */
#include "village/signs/unit_ui.h"

#include "engine/scene/scene_object.h"
#include "engine/scene/world.h"

namespace client {

bool ProvideUnitUI(engine::SceneObject& kFigure, engine::Ref<engine::SceneObject>& transGroup) {
  constexpr const char* kName = "UnitUI";
  if (!transGroup) transGroup = kFigure.find(kName);
  if (transGroup) return false;
  transGroup = kFigure.world().create(kName, &kFigure);
  transGroup->setLocalPose({0, 1.5f, 0}, engine::kNoRotation, engine::Vec3(0.01f));
  return true;
}

}  // namespace client
