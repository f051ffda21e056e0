#pragma once

#include <string>

#include "tools/content_maker/figure.h"

namespace content {

// A figure whose bodies each come in one: animals, heroes, enemies, fish. They share its bones, movements and states.
void makeBodies(Workshop& workshop, const std::string& figure);

}  // namespace content
