#pragma once

#include "engine/core/math.h"
#include "foundation/singleton.h"

namespace engine {
class Description;
class Grid;
class Panel;
class ScrollView;
}  // namespace engine

namespace client {

// Fits a scrolled panel to the screen's height. A screen that is built again opens where it was left.
class PanelAlign : public SingletonMono<PanelAlign> {
 public:
  void AlignHeight();
  void Reposition();

  static void describe(engine::Description& d);
  void onCreate() override;
  void onStart() override;
  void onDestroy() override;

 private:
  void ScrollFromStart(float fWheelSteps);

  inline static engine::Vec2 ms_vOldOffset{0};

  int TopPixel = 130;  // interface units that stay free
  int BottomPixel = 130;
  engine::Ref<engine::Panel> TargetPanel;
  engine::Ref<engine::Grid> TargetGrid;
  engine::Ref<engine::ScrollView> m_kScrollView;
  engine::Ref<engine::SceneObject> m_kContentsRoot;
  float m_fOriginClipSizeX = 0;
};

}  // namespace client
