#include "tests/robot/sight.h"

#include <vector>

#include "engine/core/text.h"
#include "engine/graphics/window.h"
#include "engine/scene/scene_object.h"
#include "engine/scene/world.h"
#include "engine/ui/label.h"
#include "engine/ui/panel.h"
#include "engine/ui/ui_camera.h"

namespace robot {
namespace {

using engine::Vec2;

std::optional<Vec2> onScreen(engine::Vec3 place) {
  const Vec2 screen = engine::screenSize();
  const bool inside = place.x >= 0 && place.y >= 0 && place.x < screen.x && place.y < screen.y;
  return inside ? std::optional(Vec2(place)) : std::nullopt;
}

std::optional<Vec2> screenPlace(const engine::Widget& widget) {
  const engine::Camera* const flat = engine::UiCamera::forLayer(widget.object().layer());
  const engine::Camera* const camera = flat ? flat : engine::Camera::main(widget.object().world());  // signs of a place
  if (camera == nullptr || widget.visibleAlpha() < 0.05f) return {};
  const auto corners = widget.worldCorners();
  const engine::Vec3 middle = (corners[0] + corners[2]) * 0.5f;
  if (widget.panel() && !widget.panel()->shows(middle)) return {};
  const engine::Vec3 place = camera->worldToScreen(middle);
  return flat || place.z > 0 ? onScreen(place) : std::nullopt;
}

std::optional<Vec2> findWorldPlace(const engine::World& world, const std::vector<std::string_view>& numbers) {
  const auto x = engine::parseFloat(numbers[0]), y = engine::parseFloat(numbers[1]), z = engine::parseFloat(numbers[2]);
  const engine::Camera* const camera = engine::Camera::main(world);
  if (!x || !y || !z || camera == nullptr) return {};
  const engine::Vec3 place = camera->worldToScreen({*x, *y, *z});
  return place.z > 0 ? onScreen(place) : std::nullopt;
}

std::optional<Vec2> findObject(const engine::World& world, std::string_view path) {
  for (const engine::Widget* widget : world.findAll<engine::Widget>()) {
    if (!("/" + widget->object().path()).ends_with("/" + std::string(path))) continue;
    if (const auto place = screenPlace(*widget)) return place;
  }
  return {};
}

}  // namespace

std::optional<Vec2> findPlace(const engine::World& world, const std::string& word) {
  if (word.starts_with('"')) return findText(world, word.substr(1));
  const std::vector<std::string_view> numbers = engine::split(word, ',');
  if (numbers.size() == 2) {
    const auto x = engine::parseFloat(numbers[0]), y = engine::parseFloat(numbers[1]);
    if (x && y) return Vec2(*x, *y);
  }
  if (numbers.size() == 3) return findWorldPlace(world, numbers);
  return findObject(world, word);
}

// Where several say the same, a child reads what lies on top.
std::optional<Vec2> findText(const engine::World& world, std::string_view text) {
  std::optional<Vec2> found;
  int depth = 0;
  for (const engine::Label* label : world.findAll<engine::Label>()) {
    if (!label->enabled() || label->text().find(text) == std::string::npos) continue;
    const int own = label->panel() ? label->panel()->depth() : 0;
    if (found && own <= depth) continue;
    const auto place = screenPlace(*label);
    if (!place) continue;
    found = place;
    depth = own;
  }
  return found;
}

}  // namespace robot
