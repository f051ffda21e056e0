#pragma once

#include "engine/core/math.h"

namespace engine {
class Renderer;
class SceneObject;
class TextureWidget;
}  // namespace engine

// Models that stand within the interface.
namespace client {

// The box of a model's first shape, in the model's own space. Empty without one.
engine::Bounds MeasureModel(const engine::SceneObject& kModel);

// In a list that scrolls, models are cut off where its area isn't drawn: both bear the list's number. Below 0: none
// has.
void SetClippingGroup(engine::TextureWidget* kArea, int iGroup);
void SetClippingGroup(engine::Renderer& kRenderer, int iGroup);

}  // namespace client
