#pragma once

#include <vector>

#include "engine/graphics/mesh.h"

// The forms that things are built of: few triangles, with normals, without pictures.
namespace content {

// Stands on its place; its edges are cut off by `edge`, which catches the light.
engine::MeshData boxForm(engine::Vec3 size, float edge);
// No sides: as many as its size asks for.
engine::MeshData ballForm(engine::Vec3 halfSize, int sides);
// A profile of radius and height, told from below, that runs around the upright axis.
engine::MeshData turnedForm(const std::vector<engine::Vec2>& profile, int sides);
// An outline as it is seen from the front, so thick.
engine::MeshData outlineForm(const std::vector<engine::Vec2>& outline, float depth);
engine::MeshData tubeForm(const std::vector<engine::Vec3>& way, const std::vector<float>& radius, int sides);

}  // namespace content
