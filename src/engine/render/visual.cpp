#include "engine/render/visual.h"

#include "engine/render/render_system.h"
#include "engine/render/visual_field.h"

namespace engine {

void Visual::onEnable() {
  if (!placed_) placed_ = std::make_shared<PlacedVisual>(*this);
  VisualField::instance().add(*placed_);
  // Counts as seen until a camera has had the chance to look.
  seenInFrame_ = world().clock().frame();
}

void Visual::onDisable() {
  if (placed_) VisualField::instance().remove(*placed_);
}

void Visual::boundsChanged() {
  if (placed_ && placed_->kept()) VisualField::instance().refreshLater(*placed_);
}

bool Visual::visible() const {
  if (!activeAndEnabled()) return false;
  return !RenderSystem::drawing() || seenInFrame_ + 1 >= world().clock().frame();
}

}  // namespace engine
