#pragma once

#include "engine/graphics/mesh.h"

// Simple shapes around the origin, with normals and texture coordinates.
namespace engine {

MeshData quadShape(Vec2 size = Vec2(1));            // upright, seen from -z
MeshData planeShape(Vec2 size, int parts = 1);      // flat, seen from above
MeshData boxShape(Vec3 size, float roundness = 0);  // roundness: radius of its edges
MeshData sphereShape(float radius, int parts = 16);
MeshData capsuleShape(float radius, float height, int parts = 12);                      // height over all, along y
MeshData coneShape(float bottomRadius, float topRadius, float height, int parts = 16);  // also cylinders

// Adds a shape, moved by a matrix and in one colour, to the first sub-mesh of another.
void appendShape(MeshData& to, const MeshData& shape, const Mat4& matrix, const Color& color = {});

}  // namespace engine
