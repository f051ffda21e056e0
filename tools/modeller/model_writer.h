#pragma once

#include <string>

namespace engine {
struct Model;
}

namespace content {

// The model as a binary glTF file, which drawing programs and the client read. Materials keep only their
// names: what a surface looks like stands beside the model.
std::string writeModel(const engine::Model& model);

}  // namespace content
