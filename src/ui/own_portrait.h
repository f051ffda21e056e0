#pragma once

#include "engine/core/ref.h"
#include "engine/scene/routine.h"

namespace engine {
class TextureWidget;
}

namespace client {

// The player's own portrait on a bar.
void ShowOwnPortrait(const engine::Ref<engine::TextureWidget>& kTexture);
// First loads it, or makes a new one where that is wanted.
engine::Routine LoadOwnPortrait(engine::Ref<engine::TextureWidget> kTexture);

}  // namespace client
