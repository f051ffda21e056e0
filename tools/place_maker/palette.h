#pragma once

#include <string>

#include "engine/core/math.h"
#include "tools/place_maker/names.h"

namespace content {

// The colours that all places share, and how the ground sounds where it has them.
struct Palette {
  static void describe(engine::Description& d);

  Names colors;     // "grass": "#7CC46B"
  Names footsteps;  // "Sand": "sand beach"

  bool has(const std::string& name) const { return colors.contains(name); }
  engine::Color color(const std::string& name) const;
  // As the client's map of the ground tells it; black where there is no sound of its own.
  engine::Color32 footstep(const std::string& paint) const;
};

}  // namespace content
