#pragma once

namespace engine {

class World;

// Who does the work: with workers, a scene opens some frames after it was asked for; alone, the main thread does it in
// the same frame, so that the frames of a test are always the same.
enum class Preparation { ByWorkers, Alone };

// From now on a scene opens once the pictures and models are decoded that its file and the templates in it name, and
// these templates are read. What only older scenes have used is released then.
void prepareScenes(World& world, Preparation how);

}  // namespace engine
