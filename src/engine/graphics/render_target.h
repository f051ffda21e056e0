#pragma once

#include <memory>

#include "engine/graphics/texture.h"

namespace engine {

class Material;

// Whether what is drawn into a target can hide what is further away.
enum class Depth { No, Yes };

// A texture that cameras draw into.
class RenderTarget : public Texture {
 public:
  RenderTarget(int width, int height, int samples = 0, Depth depth = Depth::Yes);
  ~RenderTarget() override;

  Depth depth() const;
  void resize(int width, int height);
  void clear(const Color& color);
  void makeMipmaps();
  // The drawn pixels; clear ones without a window.
  Image read() const;

  GpuTexture* gpu() override;
  // Makes it the place where drawing goes; false without a window.
  bool bind();

 private:
  struct Impl;
  std::unique_ptr<Impl> impl_;
};

// Targets of passing use, kept for the next one who needs that size.
std::shared_ptr<RenderTarget> takeTarget(int width, int height, Depth depth = Depth::Yes);
void giveBack(std::shared_ptr<RenderTarget> target);
void dropIdleTargets();

// Full copies between textures; a target of none is the window.
void copyTexture(Texture& source, RenderTarget* target);
// Draws the source over the whole target; the material reads it as "_MainTex".
void copyThrough(Texture* source, RenderTarget* target, Material& material, int pass = 0);
// Stretches the source over a share of the target; 0, 0 is the lower left corner.
void copyInto(Texture& source, RenderTarget* target, const Rect& share);

}  // namespace engine
