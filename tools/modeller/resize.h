#pragma once

namespace engine {
struct Model;
}

namespace content {

// Makes a model with its bones and movements larger or smaller.
void resize(engine::Model& model, float scale);

}  // namespace content
