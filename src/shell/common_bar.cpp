/*
 * Passes a share and a caption on to the progress bar on its own object and to the child "Label".
 * Either may be missing; what is meant for it is then dropped.
 */
#include "shell/common_bar.h"

#include <algorithm>

#include "engine/scene/description.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/label.h"
#include "engine/ui/progress_bar.h"

namespace client {

void CommonBar::describe(engine::Description& d) { d.child("Label", &CommonBar::m_label); }

void CommonBar::onCreate() {
  m_progress = object().get<engine::ProgressBar>();
  SetPercent(0);
  SetLabel({});
}

void CommonBar::SetPercent(float fShare) {
  // Only the upper end is cut: 1.2 becomes 1.
  if (m_progress) m_progress->setValue(std::min(fShare, 1.0f));
}

void CommonBar::SetLabel(std::string_view strText) {
  if (m_label) m_label->setText(strText);
}

}  // namespace client
