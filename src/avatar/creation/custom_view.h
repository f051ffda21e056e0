#pragma once

#include <span>
#include <string>

#include "avatar/creation/detail_groups.h"

namespace client {

// A column of detail groups that edit one avatar. Its owner keeps the record.
class MMOCharacterCreationCustomView : public engine::Component {
 public:
  static constexpr float DETAIL_GROUP_GAP = 20;

  void Initialize(IMMOCharacterCustomUIEventHandler* kEventHandler,
                  MMOCharacterCreationColorSelectorPanel* kColorSelectorPanel);
  // Without rebuilding, the present groups show the new record and the list stays where it is.
  void RefreshDetail(std::span<const std::string> arrDetailMenuID, bool bRecreateDetailGroup, bool bHasScrollBar);

  static void describe(engine::Description& d);

 private:
  MMOCharacterCreationDetailGroup* NextGroup(const MMOCustomDetailMenuData& kDetail, bool bRecreate, bool bHasScrollBar,
                                             int& iNext);

  engine::Ref<engine::SceneObject> m_kContent;
  engine::Ref<engine::SceneObject> m_kClothGroup, m_kNarrowClothGroup, m_kColorGroup, m_kSliderGroup;  // templates
  IMMOCharacterCustomUIEventHandler* m_kEventHandler = nullptr;
  engine::Ref<MMOCharacterCreationColorSelectorPanel> m_kColorSelectorPanel;
};

}  // namespace client
