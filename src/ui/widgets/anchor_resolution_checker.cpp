#include "ui/widgets/anchor_resolution_checker.h"

#include "engine/graphics/window.h"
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
    case engine::Side::TopLeft: return 1;
    case engine::Side::BottomRight:
    case engine::Side::Right:
    case engine::Side::TopRight: return -1;
    default: return 0;
  }
}

}  // namespace

void AnchorResolutionChecker::onCreate() {
  auto* anchor = object().get<engine::Anchor>();
  if (anchor == nullptr || ScreenAspect() < kWideScreen) return;
  const int inwards = InwardsFrom(anchor->side());
  if (inwards == 0) return;
  anchor->setPixelOffset(anchor->pixelOffset() + engine::Vec2(inwards * ms_iOffset, 0));
  anchor->setEnabled(true);
}

}  // namespace client
