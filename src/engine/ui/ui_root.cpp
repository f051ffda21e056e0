/*
 * Scales the root object so that the wanted number of interface units fills 2 world units of
 * height. shownHeight() picks that number, unit() turns it into the scale, and refresh() applies
 * it on enabling and when the screen changes.
 */
#include "engine/ui/ui_root.h"

#include <algorithm>

#include "engine/core/active_list.h"
#include "engine/scene/description.h"
#include "engine/scene/scene_object.h"
#include "engine/scene/world.h"

namespace engine {
namespace {

ActiveList<UiRoot> g_roots;

}  // namespace

void UiRoot::describe(Description& d) {
  d.field("manualHeight", &UiRoot::manualHeight).field("manualWidth", &UiRoot::manualWidth);
  d.field("fitHeight", &UiRoot::fitHeight).field("fitWidth", &UiRoot::fitWidth);
}

UiRoot* UiRoot::first() { return g_roots.first(); }

void UiRoot::onEnable() {
  g_roots.join(*this);
  refresh();
}

void UiRoot::onDisable() { g_roots.leave(*this); }

void UiRoot::onFrame() {
  if (screen_.changed()) refresh();
}

float UiRoot::shownHeight() const {
  const Vec2 screen = screenSize();
  const float height = static_cast<float>(std::max(manualHeight, 2));
  // A width of 1280 on a 1024 by 768 screen needs 1280 * 768 / 1024 = 960 units of height. With
  // both fits on, the larger of 720 and 960 is taken.
  const float widthsHeight = static_cast<float>(std::max(manualWidth, 2)) * screen.y / screen.x;
  if (fitWidth) return fitHeight ? std::max(height, widthsHeight) : widthsHeight;
  return height;
}

float UiRoot::unit() const { return 2 / shownHeight(); }

Vec2 UiRoot::viewSize() const {
  const Vec2 screen = screenSize();
  return Vec2(screen.x / screen.y, 1) * shownHeight();
}

void UiRoot::refresh() { object().setLocalScale(Vec3(unit())); }

}  // namespace engine
