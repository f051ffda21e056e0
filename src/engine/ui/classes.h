#pragma once

namespace engine {

class World;

// All components of the interface by their names, for content.
void registerUiClasses();

// Lets a world's frames read the input, lead it to the widgets and keep their pictures up to date.
void attachInterface(World& world);

}  // namespace engine
