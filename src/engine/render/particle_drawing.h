#pragma once

#include <cstdint>
#include <vector>

#include "engine/graphics/draw_list.h"
#include "engine/render/particle_simulation.h"

namespace engine {

// One square a particle, turned as the settings say; positions count from the effect's place.
void buildParticles(const ParticleSimulation& simulation, const ParticleSettings& settings, const ParticlePlace& place,
                    const CameraView& view, std::vector<StreamVertex>& vertices, std::vector<std::uint32_t>& indices);
// A box of the world that holds all squares, whichever way they face.
Bounds particleBounds(const ParticleSimulation& simulation, const ParticleSettings& settings,
                      const ParticlePlace& place);

}  // namespace engine
