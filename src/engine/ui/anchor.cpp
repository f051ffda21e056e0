/*
 * Places an object at a share of an area, a widget's or else a camera's, and can stretch the
 * object's own widget to fit. Enabling and each late callback run update(), which takes the area
 * in the parent's space and moves the object only when the computed place has changed.
 */
#include "engine/ui/anchor.h"

#include "engine/scene/world.h"
#include "engine/ui/ui_camera.h"
#include "engine/ui/widget.h"

namespace engine {
namespace {

Vec2 shareOf(Side side) {
  // Indexed by the value of Side, so the order must match that enum: round the rim from the low
  // corner, centre last.
  constexpr Vec2 kShares[] = {{0, 0}, {0, 0.5f}, {0, 1}, {0.5f, 1}, {1, 1}, {1, 0.5f}, {1, 0}, {0.5f, 0}, {0.5f, 0.5f}};
  return kShares[static_cast<int>(side)];
}

}  // namespace

void Anchor::describe(Description& d) {
  d.field("side", &Anchor::side_).field("stretch", &Anchor::stretch_).field("margin", &Anchor::margin_);
  d.field("relativeOffset", &Anchor::relativeOffset_).field("offset", &Anchor::pixelOffset_);
  d.field("container", &Anchor::container_).field("camera", &Anchor::camera_);
}

void Anchor::setCamera(UiCamera* camera) { camera_ = camera; }

void Anchor::onEnable() {
  // Far from any real place, so the update that follows counts as a change.
  given_ = Vec2(1e9f);
  update();
}

void Anchor::onLate() { update(); }

std::optional<Rect> Anchor::containerArea() const {
  Vec3 low, high;
  if (const Widget* container = container_.get()) {
    const std::array<Vec3, 4> corners = container->worldCorners();
    low = corners[0];
    high = corners[2];
  } else {
    const UiCamera* camera = camera_ ? camera_.get() : UiCamera::first();
    if (camera == nullptr) return std::nullopt;
    const std::array<Vec3, 4> corners = camera->corners(0);
    low = corners[0];
    high = corners[2];
  }
  if (const SceneObject* parent = object().parent()) {
    low = parent->toLocal(low);
    high = parent->toLocal(high);
  }
  return Rect{low.x, low.y, high.x - low.x, high.y - low.y};
}

void Anchor::update() {
  const std::optional<Rect> area = containerArea();
  if (!area) return;
  const Vec2 size(area->width, area->height);
  // With x = -400, width 800, share 1 and offset -10 this gives 390 before tidying.
  const Vec2 place = tidied(Vec2(area->x, area->y) + size * (shareOf(side_) + relativeOffset_) + pixelOffset_);
  if (stretch_ != Stretch::None) {
    if (Widget* widget = object().get<Widget>()) {
      const Vec2 scale = Vec2(object().localScale());
      // Divided by the scale because the widget's size is scaled again. The 0.01 keeps rounding
      // noise from adding a unit: 100.004 gives 100, not 101.
      const Vec2 room = glm::ceil(glm::max(size - margin_ * 2.0f, Vec2(0)) / scale - 0.01f);
      widget->setSize({stretch_ == Stretch::Height ? widget->size().x : room.x,
                       stretch_ == Stretch::Width ? widget->size().y : room.y});
    }
  }
  // Compared with what was given last: a tween may have moved the object on since.
  if (glm::distance(place, given_) < 0.01f) return;
  given_ = place;
  object().setLocalPosition({place, object().localPosition().z});
}

}  // namespace engine
