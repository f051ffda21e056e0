/*
 * Scales a model in place by multiplying its lengths: node positions, vertices, bind pose offsets
 * and position tracks.
 */
#include "tools/modeller/resize.h"

#include <memory>

#include "engine/animation/clip.h"
#include "engine/graphics/mesh.h"
#include "engine/render/model.h"

namespace content {

void resize(engine::Model& model, float scale) {
  for (engine::ModelNode& node : model.nodes) node.position *= scale;
  for (const auto& mesh : model.meshes) {
    engine::MeshData& data = mesh->edit();
    for (engine::Vec3& position : data.positions) position *= scale;
    // Only the offset grows; the rest of the matrix has no length in it.
    for (engine::Mat4& pose : data.bindPoses) pose[3] = engine::Vec4(engine::Vec3(pose[3]) * scale, 1);
  }
  for (auto& clip : model.clips) {
    // Clips are shared and const, so a changed copy takes each one's place.
    auto resized = std::make_shared<engine::Clip>(*clip);
    for (engine::BoneTracks& bone : resized->bones) {
      // Tangents are slopes of the position, so they must grow with it.
      for (auto* values : {&bone.position.values, &bone.position.inTangents, &bone.position.outTangents}) {
        for (engine::Vec3& value : *values) value *= scale;
      }
    }
    clip = std::move(resized);
  }
}

}  // namespace content
