#include "ui/widgets/anchor_resolution_checker.h"

#include "engine/scene/scene_object.h"
#include "engine/ui/anchor.h"

namespace client {
namespace {

constexpr double kWideScreen = 1.9;

// Not a camera's: one may fill a part of the screen only.
double ScreenAspect() {
  const engine::Vec2 screen = engine::screenSize();
  return screen.x / screen.y;
}

// Towards the middle of the screen: 1 right, -1 left, 0 neither.
int InwardsFrom(engine::Side side) {
  switch (side) {
    case engine::Side::BottomLeft:
    case engine::Side::Left:
    case engine::Side::TopLeft:
      return 1;
    case engine::Side::BottomRight:
    case engine::Side::Right:
    case engine::Side::TopRight:
      return -1;
    default:
      return 0;
  }
}

}  // namespace

void AnchorResolutionChecker::onFrame() {
  auto* anchor = m_kScreen.changed() ? object().get<engine::Anchor>() : nullptr;
  if (anchor == nullptr) return;
  const int shift = ScreenAspect() < kWideScreen ? 0 : InwardsFrom(anchor->side()) * ms_iOffset;
  if (shift == m_iShift) return;
  anchor->setPixelOffset(anchor->pixelOffset() + engine::Vec2(shift - m_iShift, 0));
  anchor->setEnabled(true);
  m_iShift = shift;
}

}  // namespace client
