#pragma once

#include <cstdint>

#include "engine/render/mesh_renderer.h"
#include "games/voxel/blocks/chunk_mesh.h"

namespace engine {
class BlockCollider;
}

namespace client {

// A chunk in the scene. Its object carries two colliders: for the ground, and for leaves and the
// like, which stop rays but no bodies.
class BlockVoxelChunkRenderer : public engine::MeshRenderer {
 public:
  void RenderMesh(BlockVoxel_MeshData kMesh, std::int64_t lVersion);  // an older one than that is shown changes nothing

  void onCreate() override;
  void draw(engine::DrawContext& context) override;

 private:
  engine::Ref<engine::BlockCollider> meshCollider, m_colTransparent;
  std::int64_t m_lVersion = 0;
};

}  // namespace client
