// Ways on a boat: a deck has none of its own, and those on the water lead off it.
#include "engine/physics/physics.h"
#include "engine/scene/scene_object.h"
#include "village/actors/mmo_actor_net_prop.h"
#include "village/actors/mmo_actor_player.h"

namespace client {

std::optional<engine::Vec3> MMOActorPlayer::GetDeckAt(const engine::Vec3& vPos) const {
  if (!m_kRidingNetProp) return {};
  const auto deck = engine::Physics::of(world()).raycast({vPos + engine::kUp, -engine::kUp}, 2,
                                                         CommonActorUnitValue::g_iNetPropLayer);
  return deck ? std::optional(deck->point) : std::nullopt;
}

// The place decides: an avatar that has walked from a boat onto the quay still has it as its last boat.
bool MMOActorPlayer::IsOnDeck() const { return GetDeckAt(m_vRenderPos).has_value(); }

std::optional<engine::Vec3> MMOActorPlayer::GetPlaceOnDeck(const engine::Vec3& vPos, float fBeside) const {
  constexpr float kStep = 0.25f, kFromEdge = 0.2f;
  if (!m_kRidingNetProp) return {};
  const engine::Vec3 middle = m_kRidingNetProp->object().position();
  const engine::Vec3 inwards = engine::flatDirection(middle - vPos);
  for (float way = 0; way <= fBeside; way += kStep) {
    const auto place = GetDeckAt(vPos + inwards * way);
    if (place && GetDeckAt(*place - inwards * kFromEdge)) return place;
  }
  return {};
}

engine::NavPath MMOActorPlayer::GetWayTo(const engine::Vec3& vTarget) const {
  constexpr float kMovedOn = 0.5f;  // since the place was tapped, over a slow line
  const bool drives = m_kRidingNetProp && m_kRidingNetProp->IsDriving();
  const auto place = IsOnDeck() ? GetPlaceOnDeck(vTarget, drives ? kMovedOn : 0) : std::nullopt;
  if (!place) return MMOActorBase::GetWayTo(vTarget);
  return {engine::NavPath::Status::Complete, {m_vRenderPos, *place}};
}

void MMOActorPlayer::MoveWayWithDeck(const engine::Mat4& mtxMoved) {
  if (!IsPathAlive() || !GetDeckAt(engine::transformPoint(mtxMoved, m_kNowNavPath.corners.back()))) return;
  for (engine::Vec3& corner : m_kNowNavPath.corners) corner = engine::transformPoint(mtxMoved, corner);
  m_vPathDir = engine::transformDirection(mtxMoved, m_vPathDir);
  m_vMoveVelocity = engine::transformDirection(mtxMoved, m_vMoveVelocity);
}

}  // namespace client
