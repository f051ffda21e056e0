#pragma once

#include <string>

#include "engine/data/json.h"

namespace engine {
class Description;
}

namespace content {

class Workshop;

// Reads a JSON source; a null value, and a fault, when it can't be parsed.
engine::JsonDocument readJsonSource(Workshop& workshop, const std::string& file);

// Readers skip names that they don't know, which would hide a misspelt one: here it is a fault.
void checkNames(Workshop& workshop, const std::string& place, engine::Json object,
                const engine::Description& description);

}  // namespace content
