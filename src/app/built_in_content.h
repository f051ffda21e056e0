#pragma once

#include <string>

namespace engine {
class World;
}

namespace client {

// Scenes, templates, pictures and tables that come with the client, from the folder that the content maker filled.
void useBuiltInContent(engine::World& world, const std::string& folder);

}  // namespace client
