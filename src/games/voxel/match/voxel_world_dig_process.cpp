/*
 * Shows the progress of digging as a bar at the block. The target is kept as a place in the world
 * and turned into one on the screen again in onLate, so the bar follows when the camera moves.
 */
#include "games/voxel/match/voxel_world_dig_process.h"

#include "engine/render/camera.h"
#include "engine/scene/description.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/progress_bar.h"
#include "games/common/place_on_screen.h"

namespace client {

void VoxelWorldDigProcess::describe(engine::Description& d) {
  d.field("m_kProgress", &VoxelWorldDigProcess::m_kProgress);
}

void VoxelWorldDigProcess::StartDigProgress(engine::Vec3 vTarget) {
  m_vecTargetWorldPos = vTarget;
  Progress(0);
  object().setActive(true);
  // Placed at once, so that it doesn't appear at the previous block first.
  Place();
}

void VoxelWorldDigProcess::Progress(float fValue) {
  if (m_kProgress) m_kProgress->setValue(fValue);
}

void VoxelWorldDigProcess::EndDigProgress() { object().setActive(false); }

void VoxelWorldDigProcess::Place() {
  const engine::Camera* camera = engine::Camera::main(world());
  const engine::SceneObject* parent = object().parent();
  if (!camera || !parent) return;
  const engine::Vec3 pixels = camera->worldToScreen(m_vecTargetWorldPos);
  // Without a place on the screen the bar keeps its last position.
  if (const auto place = PlaceOnScreen(*parent, pixels)) object().setLocalPosition(*place);
}

}  // namespace client
