/*
 * Sets up a display avatar once, when its scene starts: the fields named in describe pick a preset
 * look, an item and an animation, which are handed in that order to the actor on the same object.
 */
#include "app/sample_figure.h"

#include "avatar/mmo_custom_actor.h"
#include "engine/scene/description.h"
#include "engine/scene/scene_object.h"
#include "records/mmo_custom_utility.h"
#include "records/mmo_resource_table_manager.h"

namespace client {

void SampleFigure::describe(engine::Description& d) {
  d.field("look", &SampleFigure::look_).field("item", &SampleFigure::item_);
  d.field("animation", &SampleFigure::animation_);
}

void SampleFigure::onStart() {
  auto* actor = object().get<MMOCustomActor>();
  MMOResourceTableManager& tables = MMOResourceTableManager::Instance();
  tables.Initialize();
  const auto& looks = tables.GetUserPresetTable().userPresetData;
  // An index outside the presets leaves the actor untouched; with 5 looks, 0 to 4 are valid.
  if (actor == nullptr || look_ < 0 || look_ >= static_cast<int>(looks.size())) return;
  actor->InitializeLater(MMOCustomUtility::ConvertToUserCustomData(looks[static_cast<std::size_t>(look_)]), true, true);
  if (item_ != 0) actor->EquipItem(eMMOAttachableBone::LeftHand, item_, true, true);
  if (!animation_.empty()) actor->PlayAnimation(animation_, 0);
}

}  // namespace client
