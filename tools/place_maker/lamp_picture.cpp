/*
 * Gathers the lamps of the things that are set and paints their light as a square picture from
 * above. Each add() must come before area() and paint(), which read the list as it is then.
 */
#include "tools/place_maker/lamp_picture.h"

#include <algorithm>
#include <cmath>

namespace content {

using engine::Vec2;
using engine::Vec3;

void LampPicture::add(const Standing& standing) {
  for (const MadePart& part : standing.thing->parts) {
    if (part.light <= 0) continue;
    // The light spreads from the middle of the part, but the foot is the height at which the whole
    // thing stands.
    const Vec3 at = engine::transformPoint(standing.matrix, part.mesh.bounds().center());
    lamps_.push_back({{at.x, at.z}, standing.matrix[3].y, part.light});
  }
}

LampPicture::Area LampPicture::area() const {
  engine::Bounds bounds;
  for (const Lamp& lamp : lamps_) {
    bounds.add(Vec3(lamp.at - lamp.reach, 0));
    bounds.add(Vec3(lamp.at + lamp.reach, 0));
  }
  if (bounds.empty()) return {};
  const Vec3 size = bounds.size();
  // One more than the lamps reach, so the picture's rim stays dark: a single lamp reaching 5 gives
  // 6.
  return {Vec2(bounds.center()), std::max(size.x, size.y) / 2 + 1};
}

engine::Image LampPicture::paint() const {
  constexpr int kSize = 128;
  const Area area = this->area();
  if (area.reach <= 0) return {};
  const auto byte = [](float share) { return static_cast<std::uint8_t>(std::lround(engine::clamp01(share) * 255)); };
  engine::Image picture(kSize, kSize, {0, 0, 0, 255});
  for (int y = 0; y < kSize; ++y) {
    for (int x = 0; x < kSize; ++x) {
      // The top row has the greatest z.
      const Vec2 share = (Vec2(x, kSize - 1 - y) + 0.5f) / static_cast<float>(kSize) * 2.0f - 1.0f;
      const Vec2 at = area.middle + share * area.reach;
      float light = 0, foot = 0, nearest = 1e9f;
      for (const Lamp& lamp : lamps_) {
        const float distance = glm::distance(at, lamp.at);
        // Halfway out own is 0.5 and adds 0.5; lamps that overlap add up, and byte() stops at
        // full.
        const float own = std::max(1 - distance / lamp.reach, 0.0f);
        light += own * own * (3 - 2 * own);
        if (distance < nearest) {
          nearest = distance;
          foot = lamp.foot;
        }
      }
      // A foot at height 0 gives 8 / 32, stored as 64.
      picture.at(x, y) = {byte(light), byte((foot + 8) / 32), 0, 255};
    }
  }
  return picture;
}

}  // namespace content
