#pragma once

#include <cstddef>
#include <vector>

#include "engine/core/ref.h"

namespace engine {
class Toggle;
}

namespace client {

// Buttons with a "Toggle", a "Label" and perhaps an "Icon", one of which is chosen.
struct TabColors {
  const char* strChosen;  // of the labels: #RRGGBB
  const char* strOther;
};
void ChooseTab(const std::vector<engine::Ref<engine::Toggle>>& listTab, std::size_t uChosen, const TabColors& kColors);

// The one that is being touched; none of them: the first.
std::size_t FindTouchedTab(const std::vector<engine::Ref<engine::Toggle>>& listTab);

}  // namespace client
