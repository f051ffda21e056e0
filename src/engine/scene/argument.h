#pragma once

#include <string>
#include <variant>

#include "engine/core/ref.h"

namespace engine {

class SceneObject;

// What a scene's button or event hands to an operation: nothing, a number, a text or an object.
using Argument = std::variant<std::monostate, int, float, std::string, Ref<SceneObject>>;

}  // namespace engine
