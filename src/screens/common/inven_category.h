#pragma once

#include <cstdint>
#include <vector>

#include "engine/scene/component.h"
#include "foundation/callbacks.h"

namespace engine {
class Description;
}

namespace client {

// One tab above a list of things: of the bag, the wardrobe and the pet shop, each with numbers of its own.
class InvenCategory : public engine::Component {
 public:
  void SetCategory(CommonCallBackInt funcOnButton) { m_funcOnButton = std::move(funcOnButton); }
  void SetActive(std::int32_t iTargetID) { SetActive(iTargetID == m_iCategoryID); }
  void SetActive(bool bActive);
  void OnButtonCategory();
  void SetUIString();

  static void describe(engine::Description& d);

 private:
  std::int32_t m_iCategoryID = 0;
  std::int32_t m_iStringID = 0;
  engine::Ref<engine::SceneObject> m_objGroupRelease, m_objGroupSelect;  // its two looks
  CommonCallBackInt m_funcOnButton;
};

// All tabs of a row at once.
using InvenCategories = std::vector<engine::Ref<InvenCategory>>;
InvenCategories FindCategories(const engine::SceneObject* kGroup, const CommonCallBackInt& funcOnButton);
void ShowCategory(const InvenCategories& listCategory, std::int32_t iCategory);

}  // namespace client
