/*
 * Finds shared colours by name, and the colour that marks how a painted ground sounds. A name or
 * paint that isn't found gives a fixed colour.
 */
#include "tools/place_maker/palette.h"

#include <algorithm>

#include "engine/scene/description.h"

namespace content {

void Palette::describe(engine::Description& d) {
  d.field("colors", &Palette::colors).field("footsteps", &Palette::footsteps);
}

engine::Color Palette::color(const std::string& name) const {
  const auto found = colors.find(name);
  // An unknown name gives opaque magenta; has() tells whether a name is there.
  return found != colors.end() ? engine::parseColor(found->second) : engine::Color{1, 0, 1, 1};
}

engine::Color32 Palette::footstep(const std::string& paint) const {
  static const std::map<std::string, engine::Color32> kGrounds{{"Sand", {255, 0, 0, 255}},
                                                               {"Grass", {0, 255, 0, 255}},
                                                               {"Swamp", {0, 0, 255, 255}},
                                                               {"Dirt", {255, 255, 0, 255}}};
  // Grounds are tried in the order of their names: a paint listed under both "Dirt" and "Sand"
  // counts as "Dirt".
  for (const auto& [ground, paints] : footsteps) {
    const std::vector<std::string> words = wordsOf(paints);
    if (std::find(words.begin(), words.end(), paint) == words.end()) continue;
    if (const auto color = kGrounds.find(ground); color != kGrounds.end()) return color->second;
  }
  return {0, 0, 0, 255};
}

}  // namespace content
