/*
 * Publishes the lamp picture and its area as global shader values while the component is enabled,
 * and clears both when it is disabled, since globals would otherwise outlast it and light the next
 * place.
 */
#include "village/sky/lamplight.h"

#include "engine/graphics/material.h"
#include "engine/scene/description.h"

namespace client {
namespace {

const engine::PropertyId kPicture = "_LampLight", kArea = "_LampArea";

}  // namespace

void Lamplight::describe(engine::Description& d) {
  d.field("picture", &Lamplight::picture).field("middle", &Lamplight::middle).field("reach", &Lamplight::reach);
}

void Lamplight::onEnable() {
  engine::setGlobalTexture(kPicture, picture);
  engine::setGlobalVector(kArea, {middle, reach, 0});
}

void Lamplight::onDisable() {
  engine::setGlobalTexture(kPicture, nullptr);
  engine::setGlobalVector(kArea, engine::Vec4(0));
}

}  // namespace client
