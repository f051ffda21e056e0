#include <algorithm>
#include <glm/geometric.hpp>
#include <utility>

#include "engine/physics/collider.h"
#include "engine/render/camera.h"
#include "engine/ui/pointer.h"
#include "ui/window_manager.h"
#include "village/actors/mmo_actor_controller.h"
#include "village/actors/mmo_actor_pet_base.h"
#include "village/actors/mmo_building.h"
#include "village/actors/mmo_local_prop.h"
#include "village/actors/mmo_prop_button.h"
#include "village/actors/target_attach_camera.h"

namespace client {
namespace {

using Unit = CommonActorUnitValue;

constexpr float kRayLength = 1000;
constexpr float kDepth = 0.3f;  // how far behind its solid surface a thing may take its taps
constexpr std::uint32_t kSurfaces = Unit::g_iGroundLayer | Unit::g_iWallLayer | Unit::g_iPropLayer;

// Where the camera looks past it at the avatar.
bool IsOpen(const engine::RayHit& kHit) {
  const TargetAttachCamera* camera = MMOActorController::ms_kCamera.get();
  return camera && camera->SeesThrough(kHit.point);
}

// Of the place. What can be tapped as a whole isn't one.
bool IsSurface(const engine::RayHit& kHit) {
  const engine::SceneObject& object = kHit.collider->object();
  return (engine::layerMask(object.layer()) & kSurfaces) != 0 && !object.get<MMOPropButton>();
}

bool IsSeenThrough(const engine::RayHit& kHit) {
  const auto* thing = kHit.collider->object().getAbove<Fading>();
  return IsOpen(kHit) || (thing && thing->IsFaded());
}

// Another player, or what somebody carries above his head.
bool IsOther(const engine::SceneObject& kObject) {
  const auto* actor = kObject.getAbove<MMOActorPlayer>();
  const bool other = actor && actor != MMOActorController::ms_kTargetPlayer.get();
  return kObject.get<engine::PointerHandler>() || (other && !dynamic_cast<const MMOActorPetBase*>(actor));
}

// How far along the ray the user's own avatar stands, endless where it passes by. It has no collider: taps that mean
// what is around it would end on it.
float GetAvatarDistance(const engine::Ray& kRay) {
  constexpr float kTall = 1.1f, kHalfWidth = 0.22f;
  const engine::Vec3 way = MMOActorController::ms_kTargetPlayer->GetRenderPos() - kRay.origin;
  const engine::Vec2 level(kRay.direction.x, kRay.direction.z), levelWay(way.x, way.z);
  const float distance = glm::dot(levelWay, level) / std::max(glm::dot(level, level), 0.01f);
  const float height = distance * kRay.direction.y - way.y;
  const bool hit = height > 0 && height < kTall && glm::distance(level * distance, levelWay) < kHalfWidth;
  return hit && distance > 0 ? distance : kRayLength;
}

MMOLocalProp* GetLocalProp(const engine::SceneObject& kObject) {
  const bool seat = engine::layerMask(kObject.layer()) == Unit::g_iLocalPropLayer;
  return seat ? kObject.getAbove<MMOLocalProp>() : nullptr;
}

}  // namespace

// The nearest first, with the surfaces of the place, up to the ground or a house. The avatar hides others behind it,
// but not the notices over their heads: those are drawn above it.
std::vector<engine::RayHit> MMOActorController::GetHitsInView(std::uint32_t iLayers) const {
  const engine::Ray ray = GetCamera()->screenRay(m_vecLastScreenPos);
  std::vector<engine::RayHit> hits = engine::Physics::of(world()).raycastAll(ray, kRayLength, iLayers | kSurfaces);
  const float avatar = GetAvatarDistance(ray);
  float end = kRayLength;
  std::erase_if(hits, [avatar, &end](const engine::RayHit& hit) {
    if (hit.distance > end) return true;
    const engine::SceneObject& object = hit.collider->object();
    if (engine::layerMask(object.layer()) == Unit::g_iActorLayer) {
      return hit.distance > avatar && !object.get<engine::PointerHandler>();
    }
    if (!IsSurface(hit)) return false;
    if (IsSeenThrough(hit)) return true;
    // Past lamps and trunks one sees enough, and the walls around a place don't show.
    if (engine::layerMask(object.layer()) == Unit::g_iGroundLayer || object.getAbove<MMOBuilding>()) {
      end = hit.distance + kDepth;
    }
    return false;
  });
  return hits;
}

MMOActorController::Hit MMOActorController::GetActorHit() const {
  for (const engine::RayHit& hit : GetHitsInView(Unit::g_iActorLayer)) {
    if (engine::layerMask(hit.collider->object().layer()) == Unit::g_iActorLayer) return hit;
  }
  return {};
}

bool MMOActorController::IsOwnPet(const engine::SceneObject& kObject) {
  const auto* actor = kObject.getAbove<MMOActorPlayer>();
  return actor && actor == ms_kTargetPlayer->GetPet();
}

// What takes a tap there, a thing or the own pet. A stall has it where it shows; between its counter and its roof it
// leaves it to what one sees there, as a gate does that is seen through. Without the stick, who taps beside himself
// wants to walk, whatever stands before him.
MMOActorController::Hit MMOActorController::FindTapped() const {
  std::vector<engine::RayHit> stalls;
  for (const engine::RayHit& hit :
       GetHitsInView(Unit::g_iInterfaceLayer | Unit::g_iPropLayer | Unit::g_iLocalPropLayer | Unit::g_iActorLayer)) {
    const engine::SceneObject& object = hit.collider->object();
    const auto* plate = object.get<TapPlate>();
    const bool button = object.get<MMOPropButton>() != nullptr;
    if (plate && !(button && IsSeenThrough(hit))) {  // gates are both
      if (plate->IsThere()) return hit;
    } else if (button) {
      if (ms_bTouchMoveMode && IsOpen(hit)) continue;
      if (!object.getAbove<Fading>()) return hit;
      stalls.push_back(hit);
    } else if (const auto* prop = GetLocalProp(object)) {
      if (prop->GetNearPlayPos(hit.point) >= 0) return hit;
    } else if (const auto* shown = object.getAbove<Fading>()) {
      for (const engine::RayHit& stall : stalls) {
        if (stall.collider->object().getAbove<Fading>() == shown) return stall;
      }
    } else if (IsOther(object)) {
      return {};  // its release tells what happens
    } else if (IsOwnPet(object)) {
      return hit;
    }
  }
  return stalls.empty() ? Hit() : stalls.front();
}

void MMOActorController::TapThing() {
  const engine::Ref<engine::Collider> thing = std::exchange(m_kThing, {});
  WindowManager::ClosePetAction(true);
  if (auto* plate = thing->object().get<TapPlate>()) {
    plate->OnButtonNPCName();
  } else if (auto* button = thing->object().get<MMOPropButton>()) {
    TargetPropButton(button);
  } else if (auto* prop = GetLocalProp(thing->object())) {
    const int seat = prop->GetNearPlayPos(m_vThingPos, ms_kTargetPlayer.get());
    if (seat < 0) return;  // friends have them all
    ClickLocalProp(*prop, static_cast<std::uint8_t>(seat));
    ShowTarget(prop->GetPlayPos(seat)->position());
  }
}

}  // namespace client
