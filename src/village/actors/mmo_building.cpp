/*
 * Measures how far a point lies outside a house's box, and from that how high a camera must be
 * there and whether it is too close.
 */
#include "village/actors/mmo_building.h"

#include <algorithm>
#include <glm/common.hpp>
#include <glm/geometric.hpp>
#include <limits>

#include "engine/core/log.h"
#include "engine/physics/collider.h"
#include "engine/scene/scene_object.h"

namespace client {

void MMOBuilding::onCreate() {
  m_kBox = object().get<engine::BoxCollider>();
  if (!m_kBox) engine::logWarning("The house " + object().path() + " has no box, so the camera may go into it.");
}

engine::Vec3 MMOBuilding::GetWayFromBox(const engine::Vec3& vPos) const {
  // Zero on each axis where the point is within the box: 5 from the centre with a size of 6 leaves
  // 2.
  return glm::max(glm::abs(object().toLocal(vPos) - m_kBox->center()) - m_kBox->size() * 0.5f, 0.0f);
}

bool MMOBuilding::IsClose(const engine::Vec3& vCamera, const engine::Vec3& vTarget) const {
  constexpr float kShare = 0.3f, kMost = 3;  // of the view; what else is so close isn't drawn
  constexpr float kEaves = 0.3f;
  // A view of 5 gives 1.5 + 0.3 = 1.8; one of 20 is held to 3 + 0.3 = 3.3.
  const float close = std::min(kShare * glm::distance(vCamera, vTarget), kMost) + kEaves;
  return m_kBox && glm::length(GetWayFromBox(vCamera)) < close;
}

float MMOBuilding::GetHeightAbove(const engine::Vec3& vPos) const {
  constexpr float kAboveRoof = 0.6f, kSlope = 0.7f;
  // So low that it can't win when heights are compared for the greatest.
  if (!m_kBox) return std::numeric_limits<float>::lowest();
  const engine::Vec3 beside = GetWayFromBox(vPos);
  const float top = object().toWorld(m_kBox->center() + m_kBox->size().y * 0.5f * engine::kUp).y;
  // With the top at 4 this is 4.6 over the house and 3.2 at 2 beside it.
  return top + kAboveRoof - kSlope * glm::length(engine::Vec2(beside.x, beside.z));
}

}  // namespace client
