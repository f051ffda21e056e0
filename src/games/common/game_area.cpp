/*
 * Clips a panel to the size of the scene's first GameViewPort, moved by its height margin; without
 * one, the panel keeps its clip.
 */
#include "games/common/game_area.h"

#include "engine/scene/scene_object.h"
#include "engine/scene/world.h"
#include "engine/ui/panel.h"
#include "foundation/scene/camera_helpers.h"

namespace client {

void FitToGameArea(engine::Panel& kPanel) {
  const auto* area = kPanel.world().findFirst<GameViewPort>();
  if (area == nullptr) return;
  // Odd sizes grow by one, so 721 becomes 722 while 720 stays.
  const auto even = [](int iSize) { return static_cast<float>(iSize + iSize % 2); };
  kPanel.setClip({0, static_cast<float>(area->HeightMargin)}, {even(area->Width), even(area->Height)});
}

}  // namespace client
