/*
 * Sets a panel's clip area to the part of the screen that stays free and brings back the scroll
 * offset of the instance before. onCreate notes the clip width that AlignHeight keeps, and
 * onDestroy puts the offset into a static, which outlives the object.
 */
#include "ui/widgets/panel_align.h"

#include "engine/graphics/window.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/grid.h"
#include "engine/ui/panel.h"
#include "engine/ui/scroll_view.h"

namespace client {
namespace {

constexpr float kLayoutWidth = 750;

}  // namespace

void PanelAlign::describe(engine::Description& d) {
  d.field("TopPixel", &PanelAlign::TopPixel).field("BottomPixel", &PanelAlign::BottomPixel);
  d.field("TargetPanel", &PanelAlign::TargetPanel).field("TargetGrid", &PanelAlign::TargetGrid);
  d.operation("Reposition", &PanelAlign::Reposition);
}

void PanelAlign::onCreate() {
  if (!Init()) return;
  m_kScrollView = object().get<engine::ScrollView>();
  m_kContentsRoot = object().find("Contents");
  if (TargetPanel) m_fOriginClipSizeX = TargetPanel->clipSize().x;
}

void PanelAlign::onStart() { AlignHeight(); }

void PanelAlign::onDestroy() {
  // The width is above 0 only if onCreate got past Init, so an instance that did not leaves the
  // stored offset alone.
  if (TargetPanel && m_fOriginClipSizeX > 0) ms_vOldOffset = TargetPanel->clipOffset();
  SingletonMono::onDestroy();
}

void PanelAlign::AlignHeight() {
  if (!TargetPanel) return;
  const engine::Vec2 screen = engine::screenSize();
  const auto top = static_cast<float>(TopPixel), bottom = static_cast<float>(BottomPixel);
  // The screen counts as 750 units wide: 1080 by 2160 pixels make 1500 units of height, and 130
  // kept free at each end leave 1240.
  const float height = screen.y / screen.x * kLayoutWidth - top - bottom;
  // Unequal margins shift the centre by half their difference: 100 at the top and 200 at the
  // bottom give 50.
  TargetPanel->setClip({0, (bottom - top) * 0.5f}, {m_fOriginClipSizeX, height});
  if (m_kContentsRoot) {
    engine::Vec3 place = m_kContentsRoot->localPosition();
    place.y = height * 0.1f;
    m_kContentsRoot->setLocalPosition(place);
  }
  // Zero stands both for nothing stored and for a panel left at its start.
  if (engine::nearlyEqual(engine::Vec3(ms_vOldOffset, 0), engine::Vec3(0))) return ScrollFromStart(-1);
  // The object moves against the clip offset, so the clip area keeps its place on the screen: an
  // offset of -300 puts the object at 300.
  object().setLocalPosition({0, -ms_vOldOffset.y, 0});
  TargetPanel->setClipOffset(ms_vOldOffset);
  if (TargetGrid) TargetGrid->layoutNow();
}

void PanelAlign::Reposition() {
  if (!m_kScrollView) m_kScrollView = object().get<engine::ScrollView>();
  ScrollFromStart(1);
}

void PanelAlign::ScrollFromStart(float fWheelSteps) {
  if (TargetGrid) TargetGrid->layoutNow();
  if (!m_kScrollView) return;
  m_kScrollView->resetPosition();
  m_kScrollView->scroll(fWheelSteps);
}

}  // namespace client
