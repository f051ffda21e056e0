/*
 * Declares the screen that gives the game its stock of blocks and its dig bar, and that shows
 * where the player is. Its parts are references filled through describe.
 */
#pragma once

#include "engine/scene/component.h"
#include "village/hud/hud_screen.h"

namespace engine {
class Label;
}

namespace client {

class FadeScene;
class VoxelWorldDigProcess;
class VoxelWorld_BlockInventory;

// The screen of the land of blocks.
class Panel_VoxelWorldHUD : public engine::Component, public HudScreen {
 public:
  static void describe(engine::Description& d);

  VoxelWorld_BlockInventory* GetBlockInventory() const { return m_kBlockInventory.get(); }
  VoxelWorldDigProcess* GetDigProcess() const { return m_kDigProcess.get(); }
  void SetPlayerPosition(int x, int z);
  virtual void SetActiveBlockInventory(bool bActive);

  void onCreate() override;
  void onStart() override { run(Prepare()); }
  // Repeated each frame, so that the layout follows when the screen changes its shape during the
  // game.
  void onFrame() override { FitNarrowScreen(object()); }

 private:
  engine::Routine Prepare();  // once everything stands in its place

  engine::Ref<FadeScene> m_kFade;
  engine::Ref<VoxelWorld_BlockInventory> m_kBlockInventory;
  engine::Ref<VoxelWorldDigProcess> m_kDigProcess;
  engine::Ref<engine::Label> m_labelPosition;
};

}  // namespace client
