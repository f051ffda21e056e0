#pragma once

#include <vector>

#include "engine/render/gltf_file.h"
#include "engine/render/model_draft.h"

namespace engine {

struct BoneTracks;
struct MeshData;

// Builds a model from an opened file.
class GltfReader {
 public:
  GltfReader(GltfFile& file, ModelDraft& draft) : file_(file), draft_(draft), model_(draft.model) {}
  void read();

 private:
  void readNodes();
  void addNode(int number, int parent);
  void readMaterials();
  void readPictures();
  void readMeshes();
  void addPrimitive(Json primitive, MeshData& data);
  void readSkins();
  void readClips();
  void readTrack(Json sampler, std::string_view path, BoneTracks& tracks);
  std::string pathOf(int node) const;

  GltfFile& file_;
  ModelDraft& draft_;
  Model& model_;
  std::vector<int> places_;  // of the file's nodes in the model; -1 where not used
};

}  // namespace engine
