/*
 * Lets interface tests check that buttons and other parts neither leave the screen nor cover each
 * other. Widget corners are turned into pixel rectangles through the first UiCamera, so a camera
 * must exist and each part needs a widget. An empty string means that all is well; otherwise each
 * line names a fault.
 */
#pragma once

#include <string>
#include <vector>

#include "engine/graphics/window.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/ui_camera.h"
#include "engine/ui/widget.h"

namespace client {

// In pixels.
inline engine::Rect PlaceOf(const engine::Component& part) {
  const auto corners = part.object().getBelow<engine::Widget>()->worldCorners();
  const engine::UiCamera& camera = *engine::UiCamera::first();
  const engine::Vec3 low = camera.worldToScreen(corners[0]), high = camera.worldToScreen(corners[2]);
  return {low.x, low.y, high.x - low.x, high.y - low.y};
}

// Names what stands over the screen's edge or on something else. Parts of each other may.
inline std::string WithoutOwnPlace(const std::vector<engine::Component*>& parts) {
  const engine::Vec2 screen = engine::screenSize();
  std::string names;
  for (std::size_t i = 0; i < parts.size(); ++i) {
    const engine::Rect a = PlaceOf(*parts[i]);
    if (a.x < 0 || a.y < 0 || a.x + a.width > screen.x || a.y + a.height > screen.y) {
      names += parts[i]->object().path() + " leaves the screen\n";
    }
    for (std::size_t k = 0; k < i; ++k) {
      const engine::Rect b = PlaceOf(*parts[k]);
      // Touching edges are fine: a part from 0 to 100 and one that starts at 100 are apart.
      const bool apart = a.x + a.width <= b.x || b.x + b.width <= a.x || a.y + a.height <= b.y || b.y + b.height <= a.y;
      // Only the later part is looked up below the earlier one, so a list has to name a parent
      // before its children.
      if (apart || parts[i]->object().isBelow(parts[k]->object())) continue;
      names += parts[i]->object().path() + " stands on " + parts[k]->object().path() + "\n";
    }
  }
  return names;
}

}  // namespace client
