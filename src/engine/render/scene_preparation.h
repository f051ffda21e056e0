#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/render/read_ahead.h"

namespace engine {

class World;

// Names that no file of a scene tells, because code asks for them as soon as it is open.
using FurtherNames = std::function<std::vector<std::string>()>;

// From now on a scene opens once the pictures and models are decoded that its file and the templates in it name, and
// these templates are read. Workers read the further names, too. What only older scenes have used is released then.
void prepareScenes(World& world, Preparation how, FurtherNames further = {});

}  // namespace engine
