/*
 * Enabling it picks a row, and center() hands the scroll view above a spring towards that row with
 * a callback for the end. Without a row or a scroll view nothing moves, and the component stays
 * enabled.
 */
#include "engine/ui/center_on_child.h"

#include "engine/scene/description.h"
#include "engine/scene/scene_object.h"
#include "engine/scene/world.h"
#include "engine/ui/grid.h"
#include "engine/ui/panel.h"
#include "engine/ui/scroll_view.h"

namespace engine {

void CenterOnChild::describe(Description& d) {
  d.field("row", &CenterOnChild::row).field("strength", &CenterOnChild::strength);
  d.field("onFinish", &CenterOnChild::onFinished);
}

void CenterOnChild::onEnable() {
  if (SceneObject* target = row ? row.get() : nearest()) center(*target);
}

void CenterOnChild::center(SceneObject& target) {
  auto* view = object().getAbove<ScrollView>();
  if (view == nullptr) return;
  view->invalidateBounds();
  // The callback runs later, when this component may be gone, so it holds a Ref and tests it.
  // Switching off comes before the event: a handler may then enable the component again for the
  // next row.
  view->springTo(view->positionCentering(target), strength, [self = Ref<CenterOnChild>(this)] {
    if (!self) return;
    self->setEnabled(false);
    self->onFinished.invoke(*self);
  });
}

SceneObject* CenterOnChild::nearest() const {
  const Panel* panel = Panel::above(object());
  if (panel == nullptr) return nullptr;
  const Rect view = panel->viewArea();
  const Vec3 middle = panel->object().toWorld({view.x + view.width / 2, view.y + view.height / 2, 0});
  SceneObject* best = nullptr;
  for (SceneObject* child : layoutChildren(object(), false)) {
    // Both points are in world space. At equal distance the earlier child stays.
    if (!best || glm::distance(child->position(), middle) < glm::distance(best->position(), middle)) best = child;
  }
  return best;
}

}  // namespace engine
