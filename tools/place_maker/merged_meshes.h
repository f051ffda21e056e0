#pragma once

#include <map>
#include <string>

#include "engine/graphics/mesh.h"
#include "engine/render/model.h"
#include "tools/place_maker/ground_mesh.h"
#include "tools/place_maker/palette.h"
#include "tools/place_maker/planting.h"

namespace content {

// All that is drawn of a place: one mesh for each square and material, colours at the corners.
class MergedMeshes {
 public:
  static constexpr float kSquare = 16;

  MergedMeshes(const Palette& palette, const ThingShelf::Fault& fault) : palette_(palette), fault_(fault) {}

  void add(const GroundMesh& ground);
  void add(const Standing& standing);

  // "Matter" or "Details" with the square's number, or an own object's name.
  const std::map<std::string, engine::MeshData>& meshes() const { return meshes_; }

 private:
  engine::Color colorOf(const Standing& standing, const std::string& name);
  engine::MeshData& square(const std::string& kind, engine::Vec3 at);

  const Palette& palette_;
  const ThingShelf::Fault& fault_;
  std::map<std::string, engine::MeshData> meshes_;
};

// Corners at the same place become one.
engine::MeshData joined(const Corners& corners);
// Meshes by name as a model file.
std::string modelOf(const std::map<std::string, engine::MeshData>& meshes);

}  // namespace content
