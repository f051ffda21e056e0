#pragma once

namespace engine {
class World;
}

namespace client {

void RegisterInterfaceClasses();

// Makes the window manager with its templates, and the busy sign: both stay for the whole run.
void openInterface(engine::World& world);

}  // namespace client
