#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/graphics/image.h"
#include "engine/render/model.h"

namespace engine {

// A material as a model file describes it.
struct ModelPaint {
  std::string name;
  std::string shader;
  std::string ownShader;  // counts where it exists
  std::optional<Color> color;
  int picture = -1;
  bool twoSided = false;
};

// What any thread can read of a model file; the rest belongs to the main thread.
struct ModelDraft {
  Model model;  // without its materials
  std::vector<ModelPaint> paints;
  std::vector<Image> pictures;
  std::vector<std::vector<int>> meshPaints;  // of each mesh, one a sub-mesh; -1 for a plain one
  std::string fault;                         // empty where all is well
};

// Uses nothing but its arguments.
ModelDraft readModelDraft(std::string_view bytes, const ModelFiles& files);
Model finishModel(ModelDraft draft);

}  // namespace engine
