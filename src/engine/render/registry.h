#pragma once

#include <vector>

#include "engine/core/active_list.h"

namespace engine {

class Camera;
class Light;
class World;

// What is switched on at present, in all worlds.
ActiveList<Camera>& activeCameras();
ActiveList<Light>& activeLights();

// A world's cameras as they are drawn, one after the other.
void camerasInOrder(const World& world, std::vector<Camera*>& cameras);

}  // namespace engine
