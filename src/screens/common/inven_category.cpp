/*
 * Runs the tabs above item lists: FindCategories collects those below a group and gives them
 * handler and caption, and ShowCategory lights the one with the chosen number. A tab only reports
 * its press; its look changes when somebody calls ShowCategory or SetActive.
 */
#include "screens/common/inven_category.h"

#include "engine/scene/description.h"
#include "engine/ui/label.h"
#include "tables/string_manager.h"
#include "ui/show_object.h"

namespace client {

void InvenCategory::describe(engine::Description& d) {
  using C = InvenCategory;
  d.field("m_iCategoryID", &C::m_iCategoryID).field("m_iStringID", &C::m_iStringID);
  d.child("Group_Release", &C::m_objGroupRelease).child("Group_Select", &C::m_objGroupSelect);
  d.operation("OnButtonCategory", &C::OnButtonCategory);
}

void InvenCategory::SetActive(bool bActive) {
  ShowObject(m_objGroupSelect, bActive);
  ShowObject(m_objGroupRelease, !bActive);
}

void InvenCategory::OnButtonCategory() {
  // A copy, since the handler may set another one with SetCategory while it runs.
  const CommonCallBackInt func = m_funcOnButton;
  Call(func, m_iCategoryID);
}

void InvenCategory::SetUIString() {
  const std::string caption = StringManager::GetString(m_iStringID);
  for (const auto& look : {m_objGroupRelease, m_objGroupSelect}) {
    if (auto* label = look ? look->find<engine::Label>("Label") : nullptr) label->setText(caption);
  }
}

InvenCategories FindCategories(const engine::SceneObject* kGroup, const CommonCallBackInt& funcOnButton) {
  InvenCategories listCategory;
  if (kGroup == nullptr) return listCategory;
  // Hidden tabs count too, or one that shows later would have neither handler nor caption.
  for (InvenCategory* category : kGroup->allBelow<InvenCategory>(engine::Include::Inactive)) {
    category->SetCategory(funcOnButton);
    category->SetUIString();
    listCategory.emplace_back(category);
  }
  return listCategory;
}

void ShowCategory(const InvenCategories& listCategory, std::int32_t iCategory) {
  for (const auto& category : listCategory) {
    // The number picks the overload that compares: with 3 chosen, tab 3 lights and tab 4 goes
    // dark.
    if (category) category->SetActive(iCategory);
  }
}

}  // namespace client
