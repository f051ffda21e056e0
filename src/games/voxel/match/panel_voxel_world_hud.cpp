/*
 * Runs the screen over the land: it lends its fade to VillageFade, keeps the layout fit for narrow
 * screens and shows the player's position. The stock of blocks starts hidden until
 * SetActiveBlockInventory shows it.
 */
#include "games/voxel/match/panel_voxel_world_hud.h"

#include <string>

#include "engine/scene/scene_object.h"
#include "engine/ui/label.h"
#include "engine/ui/ui_root.h"
#include "games/voxel/match/voxel_world_block_inventory.h"
#include "games/voxel/match/voxel_world_dig_process.h"
#include "shell/fade_scene.h"
#include "village/common/village_fade.h"
#include "village/hud/mmo_screen_shot_viewer.h"

namespace client {

void Panel_VoxelWorldHUD::describe(engine::Description& d) {
  using C = Panel_VoxelWorldHUD;
  d.field("m_kFade", &C::m_kFade).field("m_kBlockInventory", &C::m_kBlockInventory);
  d.field("m_kDigProcess", &C::m_kDigProcess).field("m_labelPosition", &C::m_labelPosition);
  DescribeScreen<Panel_VoxelWorldHUD>(d);
}

void Panel_VoxelWorldHUD::onCreate() {
  VillageFade::Set(m_kFade.get());
  FitNarrowScreen(object());
  SetActiveBlockInventory(false);
  // Empties the label, so that no text from the scene shows before the first SetPlayerPosition.
  if (m_labelPosition) m_labelPosition->setText({});
}

engine::Routine Panel_VoxelWorldHUD::Prepare() {
  // The viewer takes its settings from the UiRoot, so this waits until the first frame is through
  // and the layout has been done.
  co_await engine::endOfFrame();
  if (auto* viewer = MMOScreenShotViewer::Instance()) viewer->SettingFromUIRoot(object().get<engine::UiRoot>());
}

void Panel_VoxelWorldHUD::SetPlayerPosition(int x, int z) {
  if (m_labelPosition) m_labelPosition->setText(std::to_string(x) + ", " + std::to_string(z));
}

void Panel_VoxelWorldHUD::SetActiveBlockInventory(bool bActive) {
  if (m_kBlockInventory) m_kBlockInventory->object().setActive(bActive);
}

}  // namespace client
