#pragma once

#include <vector>

#include "tools/content_maker/figure.h"

namespace content {

// Figures whose bodies each come in one: animals, heroes, enemies, fish. All bodies of a figure share its bones,
// movements and states.
void makeBodies(Workshop& workshop, const std::vector<std::string>& figures);

}  // namespace content
