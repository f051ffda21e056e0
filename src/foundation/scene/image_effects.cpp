/*
 * Draws a camera's picture from source to destination through materials. PostEffectBase makes its
 * own material from a shader's name, while the other two are given theirs and copy the picture
 * unchanged when they have none, so that the destination is still filled.
 */
#include "foundation/scene/image_effects.h"

#include "engine/graphics/material.h"
#include "engine/graphics/render_target.h"
#include "engine/graphics/shader.h"
#include "engine/scene/description.h"

namespace client {

void PostEffectBase::describe(engine::Description& d) {
  d.field("curShader", &PostEffectBase::curShader).field("curAmount", &PostEffectBase::curAmount);
}

const std::shared_ptr<engine::Material>& PostEffectBase::material() {
  // Made at first use, and again after onDisable has dropped it. The reference is to the member
  // itself, so it goes empty with it; who needs the material longer copies the pointer.
  if (!curMat) curMat = std::make_shared<engine::Material>(curShader);
  return curMat;
}

void PostEffectBase::onStart() {
  // With an unknown shader the effect switches itself off at the start.
  if (!engine::findShader(curShader)) setEnabled(false);
}

void PostEffectBase::onImage(engine::RenderTarget& source, engine::RenderTarget* destination) {
  static const engine::PropertyId kAmount = "_Amount";
  // This call to material() also makes sure that curMat is there for the next line.
  material()->setFloat(kAmount, engine::clamp01(curAmount));
  engine::copyThrough(&source, destination, *curMat);
}

void PostEffectBase2::describe(engine::Description& d) { d.field("curMat", &PostEffectBase2::curMat); }

void PostEffectBase2::onImage(engine::RenderTarget& source, engine::RenderTarget* destination) {
  if (curMat) {
    engine::copyThrough(&source, destination, *curMat);
  } else {
    engine::copyTexture(source, destination);
  }
}

void PostEffectTempTextureEffect::describe(engine::Description& d) {
  d.field("postprocessMaterial", &PostEffectTempTextureEffect::postprocessMaterial);
}

void PostEffectTempTextureEffect::onImage(engine::RenderTarget& source, engine::RenderTarget* destination) {
  if (!postprocessMaterial) return engine::copyTexture(source, destination);
  // Holds the result of pass 0 at the picture's full size, since pass 1 needs it as input while it
  // draws to the destination.
  std::shared_ptr<engine::RenderTarget> between = engine::takeTarget(source.width(), source.height());
  engine::copyThrough(&source, between.get(), *postprocessMaterial, 0);
  engine::copyThrough(between.get(), destination, *postprocessMaterial, 1);
  // Only now has the second pass taken its input from it.
  engine::giveBack(std::move(between));
}

}  // namespace client
