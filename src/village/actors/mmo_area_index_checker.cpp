/*
 * Tells the ground under a point from a painted texture that lies over the scene. Init makes this
 * object the map in use and stores its texture, corner and size; GetAreaIndex then turns world x
 * and z into a texel and its colour into a ground. Before Init has run it answers None, save for a
 * player on water.
 */
#include "village/actors/mmo_area_index_checker.h"

#include "engine/graphics/material.h"
#include "engine/graphics/texture.h"
#include "engine/render/renderer.h"
#include "engine/scene/description.h"
#include "engine/scene/scene_object.h"
#include "village/actors/mmo_actor_player.h"

namespace client {
namespace {

// Only one map is in use at a time.
engine::Ref<MMOAreaIndexChecker> s_kMap;

int PixelOf(float fPosition, float fSize, int iPixels) {
  // A map without extent would divide by zero. Otherwise 5 along a size of 20 with 256 pixels
  // gives pixel 64.
  if (fSize <= 0) return 0;
  return static_cast<int>(engine::clamp01(fPosition / fSize) * static_cast<float>(iPixels));
}

}  // namespace

void MMOAreaIndexChecker::describe(engine::Description& d) {
  d.field("m_iColorType", &MMOAreaIndexChecker::m_iColorType);
}

void MMOAreaIndexChecker::Init() {
  s_kMap = this;
  auto* renderer = object().get<engine::Renderer>();
  const auto material = renderer ? renderer->sharedMaterial() : nullptr;
  m_kTexture = material ? material->getTexture(engine::Material::mainTexture()) : nullptr;
  if (renderer) renderer->setEnabled(false);
  const engine::Vec3 center = object().position();
  // The quad lies flat, so its own y runs along the world's z; that is why ReadColor pairs the y
  // of size and corner with z.
  m_vecRenderSize = engine::Vec2(object().worldScale());
  m_vecCorner = engine::Vec2(center.x, center.z) - m_vecRenderSize * 0.5f;
}

void MMOAreaIndexChecker::onDestroy() { m_kTexture.reset(); }

int MMOAreaIndexChecker::GetAreaIndex(const engine::Vec3& vPos, const MMOActorPlayer& kPlayer) {
  // Comes before the map, as no colour stands for water.
  if (kPlayer.IsOnWater()) return Water;
  if (kPlayer.GetRidingNetProp() || !s_kMap) return None;
  return s_kMap->ReadColor(vPos);
}

int MMOAreaIndexChecker::ReadColor(const engine::Vec3& vPos) const {
  if (!m_kTexture) return None;
  const engine::Color32 color =
      m_kTexture->texel(PixelOf(vPos.x - m_vecCorner.x, m_vecRenderSize.x, m_kTexture->width()),
                        PixelOf(vPos.z - m_vecCorner.y, m_vecRenderSize.y, m_kTexture->height()));
  if (m_iColorType != 1) {
    constexpr int kStrong = 204;
    // Red is asked first, so a texel strong in red and green is Grass. The colours mean other
    // grounds here than in the exact type below.
    if (color.r >= kStrong) return Grass;
    if (color.g >= kStrong) return Dirt;
    return color.b >= kStrong ? Sand : None;
  }
  const auto isExactly = [&color](bool bRed, bool bGreen, bool bBlue) {
    // A channel from 3 to 252 fits neither side, so a blended edge such as (128, 128, 0) gives
    // None.
    const auto matches = [](int value, bool bFull) { return bFull ? value >= 253 : value <= 2; };
    return matches(color.r, bRed) && matches(color.g, bGreen) && matches(color.b, bBlue);
  };
  if (isExactly(true, false, false)) return Sand;
  if (isExactly(false, true, false)) return Grass;
  if (isExactly(false, false, true)) return Swamp;
  return isExactly(true, true, false) ? Dirt : None;
}

}  // namespace client
