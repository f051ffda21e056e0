/*
 * Builds a column of detail groups from menu IDs and stacks them downwards. RefreshDetail looks up
 * each ID, takes a group from NextGroup, fills it from the handler's present record and places it
 * below the last. Sliders that follow each other share one group. Initialize must set the handler
 * first, or a refresh does nothing. A refresh without rebuilding reuses the children by position,
 * so it needs the IDs of the build in the same order.
 */
#include "avatar/creation/custom_view.h"

#include "avatar/creation/color_selector_panel.h"
#include "engine/scene/scene_object.h"
#include "engine/scene/world.h"
#include "engine/ui/scroll_view.h"
#include "records/mmo_resource_table_manager.h"

namespace client {
namespace {

using eDetailType = MMOCustomDetailMenuData::eDetailType;

bool IsSlider(const MMOCustomDetailMenuData& detail) {
  return detail.type == eDetailType::Body || detail.type == eDetailType::Face;
}

}  // namespace

void MMOCharacterCreationCustomView::describe(engine::Description& d) {
  using Self = MMOCharacterCreationCustomView;
  d.child("Viewport/Content", &Self::m_kContent);
  d.field("clothGroup", &Self::m_kClothGroup).field("narrowClothGroup", &Self::m_kNarrowClothGroup);
  d.field("colorGroup", &Self::m_kColorGroup).field("sliderGroup", &Self::m_kSliderGroup);
}

void MMOCharacterCreationCustomView::Initialize(IMMOCharacterCustomUIEventHandler* kEventHandler,
                                                MMOCharacterCreationColorSelectorPanel* kColorSelectorPanel) {
  m_kEventHandler = kEventHandler;
  m_kColorSelectorPanel = kColorSelectorPanel;
}

// Clones the template for the detail's type or, without rebuilding, takes the child at iNext.
// iNext moves on per group, not per menu ID, so three sliders in a row use up one child.
MMOCharacterCreationDetailGroup* MMOCharacterCreationCustomView::NextGroup(const MMOCustomDetailMenuData& kDetail,
                                                                           bool bRecreate, bool bHasScrollBar,
                                                                           int& iNext) {
  engine::SceneObject* group = bRecreate ? nullptr : m_kContent->child(iNext);
  if (bRecreate) {
    // Without a narrow template, the ordinary cloth group serves beside a scroll bar, too.
    const auto& clothes = bHasScrollBar && m_kNarrowClothGroup ? m_kNarrowClothGroup : m_kClothGroup;
    const auto& original = IsSlider(kDetail)                    ? m_kSliderGroup
                           : kDetail.type == eDetailType::Cloth ? clothes
                                                                : m_kColorGroup;
    if (original) {
      group = world().clone(*original, m_kContent.get());
      group->setLayerBelow(m_kContent->layer());
    }
  }
  ++iNext;
  return group ? group->get<MMOCharacterCreationDetailGroup>() : nullptr;
}

void MMOCharacterCreationCustomView::RefreshDetail(std::span<const std::string> arrDetailMenuID,
                                                   bool bRecreateDetailGroup, bool bHasScrollBar) {
  const MMOUserCustomData* record = m_kEventHandler ? m_kEventHandler->GetUserCustomData() : nullptr;
  if (!m_kContent || record == nullptr) return;
  if (bRecreateDetailGroup) {
    while (m_kContent->childCount() > 0) m_kContent->child(0)->destroyNow();
  }
  float y = 0;
  int next = 0;
  MMOCharacterCreationDetailSliderGroup* openSliders = nullptr;
  for (const std::string& id : arrDetailMenuID) {
    const MMOCustomDetailMenuData* detail = MMOResourceTableManager::Instance().FindCustomDetailMenuData(id);
    if (detail == nullptr || detail->type >= eDetailType::Count) continue;
    const DetailContext context{m_kEventHandler, m_kColorSelectorPanel.get(), detail, record};
    if (IsSlider(*detail) && openSliders) {
      // y already holds this group's old height and the gap, so just the growth is added: a first
      // group going from 50 to 100 moves y from 70 to 120.
      const float before = openSliders->Height();
      openSliders->AddMenuData(context);
      y += openSliders->Height() - before;
      continue;
    }
    MMOCharacterCreationDetailGroup* group = NextGroup(*detail, bRecreateDetailGroup, bHasScrollBar, next);
    // Ends the run of sliders; those that come after another kind of group start a new one.
    openSliders = nullptr;
    if (group == nullptr) continue;
    group->object().setActive(true);
    if (!group->Initialize(context)) {  // nothing to choose: no room either
      // Hidden, not destroyed, so the groups after it keep their child index for the next refresh.
      group->object().setActive(false);
      continue;
    }
    // y counts downwards while local positions grow upwards, hence the minus.
    group->object().setLocalPosition({group->object().localPosition().x, -y, 0});
    y += group->Height() + DETAIL_GROUP_GAP;
    openSliders = IsSlider(*detail) ? dynamic_cast<MMOCharacterCreationDetailSliderGroup*>(group) : nullptr;
  }
  auto* scroll = m_kContent->getAbove<engine::ScrollView>();
  if (scroll == nullptr) return;
  // A rebuilt list goes back to its start; a refreshed one keeps its place within the new bounds.
  if (bRecreateDetailGroup) return scroll->resetPosition();
  scroll->invalidateBounds();
  scroll->restrict(true);  // colours may have gone with their cloth
}

}  // namespace client
