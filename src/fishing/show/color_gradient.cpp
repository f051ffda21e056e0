/*
 * Blends a colour from keys, which must stand in rising order of their place.
 */
#include "fishing/show/color_gradient.h"

#include <cstddef>

#include "engine/scene/description.h"

namespace client {

void ColorGradient::Key::describe(engine::Description& d) { d.field("at", &Key::at).field("color", &Key::color); }

void ColorGradient::describe(engine::Description& d) { d.field("keys", &ColorGradient::keys); }

engine::Color ColorGradient::Evaluate(float fAt) const {
  if (keys.empty()) return {};
  for (std::size_t i = 0; i < keys.size(); ++i) {
    // Stops at the first key not below fAt. Between keys at 0.2 and 0.6, 0.3 gives a quarter of
    // the second colour.
    if (fAt > keys[i].at) continue;
    if (i == 0) break;
    return engine::lerp(keys[i - 1].color, keys[i].color, engine::inverseLerp(keys[i - 1].at, keys[i].at, fAt));
  }
  return fAt <= keys.front().at ? keys.front().color : keys.back().color;
}

}  // namespace client
