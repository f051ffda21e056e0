#pragma once

#include <cstdint>
#include <map>
#include <string>

#include "peers/game/vehicle.h"

namespace peers {

// The vehicles of all scenes, by their numbers. The folder is the one that the content maker filled. A vehicle and its
// stations stand in the scene's own file, not in a template.
std::map<std::int64_t, Vehicle> readSceneVehicles(const std::string& content);

}  // namespace peers
