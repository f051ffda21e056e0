#pragma once

#include "engine/scene/component.h"
#include "engine/ui/mesh_effect.h"

namespace engine {
class Description;
}

namespace client {

// Fades the image on its object from top to bottom.
class ImageAlphaGradient : public engine::Component, public engine::MeshEffect {
 public:
  float TopColor = 1;  // shares of the image's own alpha
  float BottomColor = 1;

  static void describe(engine::Description& d);
  void changeMesh(std::vector<engine::CanvasVertex>& triangles) override;
};

}  // namespace client
