#pragma once

#include <vector>

namespace engine {

class Camera;
class Light;
class World;

// What is switched on at present, in all worlds.
std::vector<Camera*>& activeCameras();
std::vector<Light*>& activeLights();

// A world's cameras as they are drawn, one after the other.
void camerasInOrder(const World& world, std::vector<Camera*>& cameras);

}  // namespace engine
