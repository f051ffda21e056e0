/*
 * Switches the loading screen on and off and fills in its title, bar and percentage; parts that
 * the scene hasn't set are skipped.
 */
#include "games/voxel/match/voxel_world_loading_ui.h"

#include <string>

#include "engine/scene/description.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/label.h"
#include "engine/ui/progress_bar.h"

namespace client {

void VoxelWorldLoadingUI::describe(engine::Description& d) {
  using C = VoxelWorldLoadingUI;
  d.field("m_labelTitle", &C::m_labelTitle).field("m_progress", &C::m_progress);
  d.field("m_labelProgress", &C::m_labelProgress);
}

void VoxelWorldLoadingUI::ShowLoading(bool bShow) {
  object().setActive(bShow);
  // Clears the title and hides the bar left over from the last time.
  if (bShow) SetLoadingTitle({}, false);
}

void VoxelWorldLoadingUI::SetLoadingTitle(std::string_view strTitle, bool bProgress) {
  if (m_labelTitle) m_labelTitle->setText(strTitle);
  if (m_progress) m_progress->object().setActive(bProgress);
  // A new title starts again at 0%, so progress must be set after it.
  SetLoadingProgress(0);
}

void VoxelWorldLoadingUI::SetLoadingProgress(float fProgress) {
  if (m_progress) m_progress->setValue(fProgress);
  // Expects a share from 0 to 1: 0.256 is shown as 26%.
  if (m_labelProgress) m_labelProgress->setText(std::to_string(engine::roundToInt(fProgress * 100)) + "%");
}

}  // namespace client
