#pragma once

#include <vector>

#include "engine/render/gltf_file.h"

namespace engine {

class Texture;
struct BoneTracks;
struct MeshData;

// Builds a model from an opened file.
class GltfReader {
 public:
  GltfReader(GltfFile& file, Model& model) : file_(file), model_(model) {}
  void read();

 private:
  void readNodes();
  void addNode(int number, int parent);
  void readMaterials();
  std::shared_ptr<Texture> texture(Json reference);
  void readMeshes();
  void addPrimitive(Json primitive, MeshData& data);
  void readSkins();
  void readClips();
  void readTrack(Json sampler, std::string_view path, BoneTracks& tracks);
  std::string pathOf(int node) const;

  GltfFile& file_;
  Model& model_;
  std::vector<int> places_;  // of the file's nodes in the model; -1 where not used
  std::vector<std::shared_ptr<Material>> materials_;
};

}  // namespace engine
