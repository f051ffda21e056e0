#pragma once

#include <map>
#include <string>

#include "engine/graphics/image.h"

namespace content {

class Workshop;

using AtlasPictures = std::map<std::string, engine::Image>;  // by their sprites' names

// Makes the atlas "pictures/NAME": the pictures stand together on a few large ones, because a file for each would take
// long to open. Answers its description.
std::string writeAtlas(Workshop& workshop, const std::string& name, AtlasPictures pictures);

}  // namespace content
