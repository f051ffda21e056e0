#pragma once

#include <memory>

#include "engine/scene/value_type.h"

namespace engine {

class Material;
class Mesh;

// Reads what assets.h shows; faults are told to the context.
std::shared_ptr<Material> readMaterial(Json json, const BindContext& context);
std::shared_ptr<Mesh> readShape(Json json, const BindContext& context);

}  // namespace engine
