#pragma once

#include <functional>
#include <optional>
#include <string>

namespace engine {

// Tells every kind of shared asset to come from these files, by its path without the ending:
//
//   clips       a model (.glb) with its animations, or .clips.json
//   animators   .animator.json
//   sounds      .ogg, .wav
//   videos      .ogv
//   where to walk   .nav
//   solids          a mesh of a model, as "models/rock.glb#Rock"
void shareFiles(std::function<std::optional<std::string>(const std::string& path)> files);

}  // namespace engine
