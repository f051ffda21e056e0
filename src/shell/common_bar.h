#pragma once

#include <string_view>

#include "engine/scene/component.h"

namespace engine {
class Description;
class Label;
class ProgressBar;
}  // namespace engine

namespace client {

// A progress bar with a caption.
class CommonBar : public engine::Component {
 public:
  void SetPercent(float fShare);  // 1 is full
  void SetLabel(std::string_view strText);

  static void describe(engine::Description& d);
  void onCreate() override;

 private:
  engine::Ref<engine::ProgressBar> m_progress;
  engine::Ref<engine::Label> m_label;
};

}  // namespace client
