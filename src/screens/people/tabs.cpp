/*
 * Keeps a row of toggles in step with one chosen index, and finds the index of the toggle being
 * touched. Both go by the place in the same list, so what FindTouchedTab returns can be handed to
 * ChooseTab.
 */
#include "screens/people/tabs.h"

#include <algorithm>

#include "engine/scene/scene_object.h"
#include "engine/ui/label.h"
#include "engine/ui/toggle.h"

namespace client {
namespace {

constexpr engine::Color kWhite{1, 1, 1, 1}, kGray{0.78f, 0.78f, 0.78f, 1};

}  // namespace

void ChooseTab(const std::vector<engine::Ref<engine::Toggle>>& listTab, std::size_t uChosen, const TabColors& kColors) {
  for (std::size_t i = 0; i < listTab.size(); ++i) {
    if (!listTab[i]) continue;
    const bool bChosen = i == uChosen;
    // Silent, because this value comes from code and not from a touch.
    listTab[i]->setValue(bChosen, engine::Notice::Silent);
    // Label and icon are looked up from the toggle's parent, not below the toggle itself.
    const engine::SceneObject* tab = listTab[i]->object().parent();
    if (auto* label = tab->find<engine::Label>("Label"))
      label->setColor(engine::parseColor(bChosen ? kColors.strChosen : kColors.strOther));
    const engine::SceneObject* icon = tab->find("Icon");
    if (icon == nullptr) continue;
    for (auto* widget : icon->allBelow<engine::Widget>()) widget->setColor(bChosen ? kWhite : kGray);
  }
}

std::size_t FindTouchedTab(const std::vector<engine::Ref<engine::Toggle>>& listTab) {
  const auto found = std::ranges::find(listTab, engine::Toggle::current(), &engine::Ref<engine::Toggle>::get);
  // Zero also comes back for an empty list, so callers can't tell "none" from "the first".
  return found == listTab.end() ? 0 : static_cast<std::size_t>(found - listTab.begin());
}

}  // namespace client
