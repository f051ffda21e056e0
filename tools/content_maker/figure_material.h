#pragma once

#include <string>
#include <vector>

#include "engine/core/math.h"

namespace content {

// A material as figures wear it: up to four colours, each with its tone in the shade. Pictures are named by their
// paths, or not at all: one of fixed colours, and one that shares out the others.
std::string figureMaterial(const std::vector<engine::Color>& colors, const std::string& details,
                           const std::string& channels = {});

}  // namespace content
