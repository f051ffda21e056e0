#pragma once

#include <memory>
#include <string>

#include "engine/render/assets.h"
#include "engine/render/camera.h"

namespace client {

// Draws the camera's finished picture through a shader of a certain strength.
class PostEffectBase : public engine::Component, public engine::ImageEffect {
 public:
  float curAmount = 1;  // 0 to 1

  static void describe(engine::Description& d);
  const std::shared_ptr<engine::Material>& material();

  void onStart() override;
  void onDisable() override { curMat.reset(); }
  void onImage(engine::RenderTarget& source, engine::RenderTarget* destination) override;

 private:
  std::string curShader;
  std::shared_ptr<engine::Material> curMat;
};

// Draws it through a material, as it is.
class PostEffectBase2 : public engine::Component, public engine::ImageEffect {
 public:
  std::shared_ptr<engine::Material> curMat;

  static void describe(engine::Description& d);
  void onImage(engine::RenderTarget& source, engine::RenderTarget* destination) override;
};

// Draws it through both passes of a material, one after the other.
class PostEffectTempTextureEffect : public engine::Component, public engine::ImageEffect {
 public:
  std::shared_ptr<engine::Material> postprocessMaterial;

  static void describe(engine::Description& d);
  void onImage(engine::RenderTarget& source, engine::RenderTarget* destination) override;
};

}  // namespace client
