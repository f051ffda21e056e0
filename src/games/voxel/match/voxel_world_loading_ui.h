#pragma once

#include <string_view>

#include "engine/scene/component.h"

namespace engine {
class Description;
class Label;
class ProgressBar;
}  // namespace engine

namespace client {

// Covers the scene while it is made, and tells what is being done.
class VoxelWorldLoadingUI : public engine::Component {
 public:
  static void describe(engine::Description& d);

  void ShowLoading(bool bShow);  // shown, it begins anew
  void SetLoadingTitle(std::string_view strTitle, bool bProgress);
  void SetLoadingProgress(float fProgress);

 private:
  engine::Ref<engine::Label> m_labelTitle, m_labelProgress;
  engine::Ref<engine::ProgressBar> m_progress;
};

}  // namespace client
