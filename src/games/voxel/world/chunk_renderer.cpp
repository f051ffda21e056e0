/*
 * Takes a chunk's finished mesh and collision grids into the scene, and leaves out drawing where
 * fog hides the chunk.
 */
#include "games/voxel/world/chunk_renderer.h"

#include <memory>
#include <utility>

#include "engine/physics/block_collider.h"
#include "engine/render/camera.h"
#include "engine/render/render_settings.h"
#include "engine/scene/scene_object.h"

namespace client {

void BlockVoxelChunkRenderer::onCreate() {
  const auto colliders = object().allBelow<engine::BlockCollider>(engine::Include::Inactive);
  // The order below the object decides: the first collider is the ground, the second is for what
  // can be seen through.
  if (!colliders.empty()) meshCollider = colliders[0];
  if (colliders.size() > 1) m_colTransparent = colliders[1];
}

void BlockVoxelChunkRenderer::RenderMesh(BlockVoxel_MeshData kMesh, std::int64_t lVersion) {
  // Pictures may be finished out of order: once 5 is shown, 4 and another 5 are dropped. The count
  // starts at 0, so the first must be higher.
  if (lVersion <= m_lVersion) return;
  m_lVersion = lVersion;
  setSharedMesh(std::make_shared<engine::Mesh>(std::move(kMesh.kShape)));
  if (meshCollider) meshCollider->setGrid(std::move(kMesh.kSolid));
  if (m_colTransparent) m_colTransparent->setGrid(std::move(kMesh.kSeeThrough));
}

// Where the fog is thickest, land below the horizon looks like the sky behind it; higher land is a pale outline.
void BlockVoxelChunkRenderer::draw(engine::DrawContext& context) {
  const engine::Fog& fog = engine::renderSettings().lighting.fog;
  const engine::Vec3 eye = context.camera.object().position();
  const engine::Bounds box = bounds();
  // Clamping the eye to the box gives its nearest point, so the whole chunk lies beyond the fog's
  // end. From x = 0, a box from 100 to 116 is 100 away.
  if (fog.on && box.max.y < eye.y && glm::distance(eye, glm::clamp(eye, box.min, box.max)) > fog.end) return;
  MeshRenderer::draw(context);
}

}  // namespace client
