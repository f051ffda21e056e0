/*
 * Gives players their starting poses and keeps positions within a rectangle. A pose comes from the
 * listed places or else from a circle around a pivot. The clamp and the visible edge both use
 * m_vecSize, whose y is the extent along the z axis, so a change of size reaches both.
 */
#include "games/hideseek/hide_seek_area.h"

#include <algorithm>

#include "engine/scene/description.h"
#include "engine/scene/scene_object.h"
#include "foundation/bundle_asset.h"
#include "ui/show_object.h"

namespace client {
namespace {

constexpr float kEdgeHeight = 100;  // as high as the land

}  // namespace

void HideSeekArea::describe(engine::Description& d) {
  using C = HideSeekArea;
  d.field("m_transCenter", &C::m_transCenter).field("m_fDistanceFromCenter", &C::m_fDistanceFromCenter);
  d.field("m_listSpawnPos", &C::m_listSpawnPos).field("m_vecSize", &C::m_vecSize);
}

message::Pose HideSeekArea::GetSpawnPos(std::int32_t iUserIndex, int iMaxCount, int iCountIndex) const {
  // Seats wrap around: with 4 places, seat 5 takes place 1. A negative seat or an empty entry
  // falls through to the circle.
  if (!m_listSpawnPos.empty() && iUserIndex >= 0) {
    const auto& place = m_listSpawnPos[static_cast<std::size_t>(iUserIndex) % m_listSpawnPos.size()];
    if (place) return {place->position(), place->rotation()};
  }
  const engine::SceneObject& pivot = m_transCenter ? *m_transCenter : object();
  // For 4 players, number 1 stands at 90 degrees. The lower bound of 1 avoids a division by zero.
  const float angle = 360.0f / static_cast<float>(std::max(iMaxCount, 1)) * static_cast<float>(iCountIndex);
  const engine::Vec3 way = pivot.rotation() * engine::angleAxis(angle, engine::kUp) * engine::kForward;
  return {pivot.position() + way * m_fDistanceFromCenter,
          pivot.rotation() * engine::angleAxis(angle + 180, engine::kUp)};
}

void HideSeekArea::GetClosetPoint(engine::Vec3& vPosition) const {
  const engine::Vec3 half{m_vecSize.x / 2, 0, m_vecSize.y / 2};
  // A half turn of the object swaps the two corners, so they are sorted below; std::clamp needs
  // its lower limit first.
  const engine::Vec3 low = object().toWorld(-half), high = object().toWorld(half);
  vPosition.x = std::clamp(vPosition.x, std::min(low.x, high.x), std::max(low.x, high.x));
  vPosition.z = std::clamp(vPosition.z, std::min(low.z, high.z), std::max(low.z, high.z));
}

void HideSeekArea::ShowArea(bool bShow) {
  // If the template can't be loaded, the reference stays empty and the next showing tries again.
  if (bShow && !m_kEffect) CreateEffect();
  ShowObject(m_kEffect, bShow);
}

void HideSeekArea::CreateEffect() {
  const engine::SceneObject* resource = LoadTemplate("voxelworld/resources", "FX_VoxelWorldArea");
  if (!resource) return;
  m_kEffect = world().clone(*resource, object().position(), object().rotation(), object().parent());
  m_kEffect->setLocalScale({m_vecSize.x, kEdgeHeight, m_vecSize.y});
}

}  // namespace client
