#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/graphics/mesh.h"
#include "tools/place_maker/lamp_picture.h"
#include "tools/place_maker/place.h"
#include "tools/place_maker/thing.h"

namespace content {

// What a place's template lists.
struct PlaceParts {
  struct Own {
    const Placed* placed;
    engine::Vec3 at;
  };
  using Meshes = std::map<std::string, engine::MeshData>;

  std::string path;  // of its files
  bool isScenery = false;
  Meshes meshes{};
  Meshes solids{};
  std::vector<Own> own{};  // things that stay objects
  bool hasGround = true;
  float reach = 0;  // of the ground, from the middle
  float waterLevel = 0;
  LampPicture::Area lamps{};
};

// The place's own solids have no thing's name.
std::string solidName(const std::string& thing, Solid kind);

std::string writePlaceTree(const PlaceParts& parts);

}  // namespace content
