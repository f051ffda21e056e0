/*
 * Draws the camera picture through a material in up to two passes. With blur on, a half-size copy
 * is made first and handed to the material as a texture for the final pass. The colour shift is a
 * number worked out anew for each picture, with a flicker driven by the clock.
 */
#include "village/ghosts/mmo_ghost_post_process.h"

#include <algorithm>
#include <cmath>

#include "engine/graphics/material.h"
#include "engine/graphics/render_target.h"
#include "engine/scene/description.h"
#include "engine/scene/world.h"

namespace client {
namespace {

const engine::PropertyId kBlurTexture = "_BlurTex", kMask = "_MaskTex", kBlurAmount = "_BlurAmount",
                         kOffset = "_Offset";
constexpr const char *kBlur = "BLUR", *kChroma = "CHROMA";
constexpr int kBlurPass = 0, kFinalPass = 1;

}  // namespace

void MMOGhostPostProcess::describe(engine::Description& d) {
  d.field("Blur", &MMOGhostPostProcess::Blur)
      .field("BlurAmount", &MMOGhostPostProcess::BlurAmount)
      .field("BlurMask", &MMOGhostPostProcess::BlurMask)
      .field("ChromaticAberration", &MMOGhostPostProcess::ChromaticAberration)
      .field("Offset", &MMOGhostPostProcess::Offset)
      .field("GlitchAmount", &MMOGhostPostProcess::GlitchAmount)
      .field("material", &MMOGhostPostProcess::material)
      .operation("Show", &MMOGhostPostProcess::Show)
      .operation("Hide", &MMOGhostPostProcess::Hide);
}

// Without a mask the last scene's must not stay.
void MMOGhostPostProcess::onStart() { engine::setGlobalTexture(kMask, BlurMask); }

void MMOGhostPostProcess::onImage(engine::RenderTarget& source, engine::RenderTarget* destination) {
  // Without a material the picture must still reach the destination, so it is copied unchanged.
  if (!material) return engine::copyTexture(source, destination);
  std::shared_ptr<engine::RenderTarget> small;
  const bool blurs = Blur && BlurAmount > 0;
  material->setKeyword(kBlur, blurs);
  if (blurs) BlurPicture(source, small);
  material->setKeyword(kChroma, ChromaticAberration);
  if (ChromaticAberration) material->setFloat(kOffset, GetOffset());
  engine::copyThrough(&source, destination, *material, kFinalPass);
  if (small) {
    // The material lets go of the small target before it is given back, so it doesn't keep
    // pointing at one that others may take.
    material->setTexture(kBlurTexture, nullptr);
    engine::giveBack(std::move(small));
  }
}

void MMOGhostPostProcess::BlurPicture(engine::RenderTarget& source, std::shared_ptr<engine::RenderTarget>& small) {
  // From one pass to the next the strength begins again at its half.
  float amount = 4 * BlurAmount;
  // A BlurAmount of 0.3 gives 1.2, then 0.2 * 0.5 + 0.5 = 0.6. The 0.001 lets whole numbers end at
  // full strength: 4 becomes 1 and not 0.5.
  if (std::ceil(amount) >= 2) amount = (amount - std::floor(amount - 0.001f)) * 0.5f + 0.5f;
  material->setFloat(kBlurAmount, amount);
  // At least 1 each way, since halving a side of one pixel would give 0.
  small = engine::takeTarget(std::max(source.width() / 2, 1), std::max(source.height() / 2, 1));
  engine::copyThrough(&source, small.get(), *material, kBlurPass);
  material->setTexture(kBlurTexture, small);
}

float MMOGhostPostProcess::GetOffset() const {
  const float offset = 10 * Offset;
  if (GlitchAmount <= 0) return offset;
  const float t = world().clock().realTime();
  // The product swings between 0 and 2 * 0.75 * 0.75 * 0.75, about 0.84. Cubed below, it stays
  // near 0 for much of the time and leaps up briefly, adding at most about 120 times GlitchAmount.
  const float a = (std::sin(6 * t) + 1) * (0.25f * std::sin(16 * t) + 0.5f) * (0.25f * std::sin(19 * t) + 0.5f) *
                  (0.25f * std::sin(27 * t) + 0.5f);
  return offset + GlitchAmount * a * a * a * 200;
}

}  // namespace client
