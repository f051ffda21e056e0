#pragma once

#include "engine/graphics/image.h"
#include "engine/graphics/sprite.h"

namespace engine {

// Puts a small picture on a page beside others, so that one texture serves them all;
// a large one gets a texture of its own.
Sprite placeOnPage(Image image);

}  // namespace engine
