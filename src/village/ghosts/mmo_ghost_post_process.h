#pragma once

#include <memory>

#include "engine/render/assets.h"
#include "engine/render/camera.h"

namespace client {

// The uncanny look near ghosts: blurred where a mask says, with colours that slip apart and flicker.
class MMOGhostPostProcess : public engine::Component, public engine::ImageEffect {
 public:
  static void describe(engine::Description& d);
  void Show() { setEnabled(true); }  // events of the scene know when ghosts are near
  void Hide() { setEnabled(false); }
  void onStart() override;
  void onImage(engine::RenderTarget& source, engine::RenderTarget* destination) override;

 private:
  void BlurPicture(engine::RenderTarget& source, std::shared_ptr<engine::RenderTarget>& small);
  float GetOffset() const;

  bool Blur = false;
  float BlurAmount = 1;
  std::shared_ptr<engine::Texture> BlurMask;
  bool ChromaticAberration = false;
  float Offset = 0;
  float GlitchAmount = 0;
  std::shared_ptr<engine::Material> material;
};

}  // namespace client
