#pragma once

#include <string_view>

namespace engine {

class SceneObject;
class World;

// Scenes and templates are trees written as JSON, short enough to write by hand:
//
//   {"name": "Window", "at": [0, 0, 0], "children": [
//     {"name": "Close", "include": "ui/button", "Button": {"onClick": "OnClickClose"}}
//   ]}
//
// Small keys are the object's own: name, include, at, turn (Euler angles), size, active, layer, children.
// Keys with a capital are components with their fields; a list adds several of one class. An included
// template's components and children of the same name are changed in place, new ones are added.

// A stored tree for World::clone. None where the text is broken; the log line names the place.
SceneObject* readTemplate(World& world, std::string_view text, std::string_view name);

// The children of the text's tree become the world's roots; creation callbacks run once all stand.
bool readScene(World& world, std::string_view text, std::string_view name);

}  // namespace engine
