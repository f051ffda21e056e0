#include "engine/render/visual.h"

#include "engine/render/registry.h"
#include "engine/render/render_system.h"

namespace engine {

std::vector<Visual*>& activeVisuals() {
  static std::vector<Visual*> list;
  return list;
}

void Visual::onEnable() {
  place_ = activeVisuals().size();
  activeVisuals().push_back(this);
  // Counts as seen until a camera has had the chance to look.
  seenInFrame_ = world().clock().frame();
}

void Visual::onDisable() {
  std::vector<Visual*>& list = activeVisuals();
  if (place_ >= list.size() || list[place_] != this) return;
  list[place_] = list.back();
  list[place_]->place_ = place_;
  list.pop_back();
}

bool Visual::visible() const {
  if (!activeAndEnabled()) return false;
  return !RenderSystem::drawing() || seenInFrame_ + 1 >= world().clock().frame();
}

}  // namespace engine
