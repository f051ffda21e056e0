/*
 * Runs the tank: it makes fish from the given items, opens and closes the picture through a
 * material value, and finds what a tap hits. Initialize fills the lists of fish and markers and
 * sorts the fish by radius; KeepApart relies on that order while it runs in the background. How a
 * fish swims is left to its own states, which are set off from here through SetSelected, Eat and
 * Flee. The camera and both boxes must be there before Initialize, or no fish is made.
 */
#include "aquarium/mmo_water_tank.h"

#include <algorithm>
#include <cmath>
#include <memory>
#include <utility>

#include "aquarium/mmo_water_tank_fish.h"
#include "aquarium/tank_picture.h"
#include "aquarium/water_tank_effects.h"
#include "avatar/avatar_assets.h"
#include "engine/core/find.h"
#include "engine/core/random.h"
#include "engine/graphics/material.h"
#include "engine/physics/collider.h"
#include "engine/render/camera.h"
#include "engine/scene/description.h"
#include "engine/scene/world.h"
#include "engine/ui/event_system.h"
#include "foundation/bundle_asset.h"
#include "foundation/scene/image_effects.h"
#include "goods/mmo_fishing_utility.h"
#include "records/mmo_resource_table_manager.h"

namespace client {
namespace {

constexpr const char* kCutOff = "_CutOff";
constexpr float kPickLength = 100;

float Draw(float fMin, float fMax) { return engine::Random::shared().range(fMin, fMax); }

// The finger whose tap is being handled, in the tank's picture.
engine::Vec3 GetPointer(const engine::Camera& kCamera) {
  return TankPicture::FromScreen(kCamera, engine::Vec3(engine::EventSystem::current().pointer().position, 0));
}

engine::SceneObject* FindModel(const MMOWarehouseItemObject& kItem) {
  const MMOItemData* const look = MMOFishingUtility::FindLook(kItem.m_iItemID);
  return look != nullptr && !look->meshPath.empty() ? LoadTemplate(AvatarAssets::kFish, look->meshPath) : nullptr;
}

// The thing with the least distance, as the function gives it; things without a distance are left out.
template <class T, class Function>
T* FindNearest(const std::vector<engine::Ref<T>>& listThing, Function funcDistance) {
  // Null references are passed over. On a tie the earlier thing stays, and the check for a null
  // nearest lets the first distance in whatever its size.
  T* nearest = nullptr;
  float least = 0;
  for (const auto& thing : listThing) {
    const std::optional<float> distance = thing ? funcDistance(*thing) : std::nullopt;
    if (!distance || (nearest != nullptr && *distance >= least)) continue;
    nearest = thing.get();
    least = *distance;
  }
  return nearest;
}

}  // namespace

void MMOWaterTank::describe(engine::Description& d) {
  using C = MMOWaterTank;
  d.field("feedFXTemplate", &C::feedFXTemplate).field("hungryFXTemplate", &C::hungryFXTemplate);
  d.field("fishScaleCurve", &C::fishScaleCurve).field("transitionSpeed", &C::transitionSpeed);
  d.field("transitionStartCutOff", &C::transitionStartCutOff).field("transitionEndCutOff", &C::transitionEndCutOff);
  // Two references share the child "Camera": one takes its camera, the other the effect on it.
  d.child("Camera", &C::m_kCamera).child("Camera", &C::m_kTransition);
  d.child("Bounds", &C::m_kBoundingBox).child("Bounds_Selected", &C::m_kBoundingBoxSelected);
}

void MMOWaterTank::onCreate() {
  if (!m_kTransition || !m_kTransition->curMat) return;
  // The effect gets a material of its own, so that writing the cut-off does not change the one it
  // was set up with.
  m_kTransition->curMat = std::make_shared<engine::Material>(*m_kTransition->curMat);
  m_kTransition->setEnabled(false);
}

void MMOWaterTank::onEnable() {
  run(PlayTransition(transitionStartCutOff, transitionEndCutOff, {}));
  run(KeepApart());
}

void MMOWaterTank::onDisable() {
  if (m_kTransition) m_kTransition->setEnabled(false);
}

void MMOWaterTank::Close(CommonCallBack funcOnClose) {
  // Stops the opening first, as two transitions would both write the cut-off. This ends KeepApart
  // as well.
  stopAllRoutines();
  run(PlayTransition(transitionEndCutOff, transitionStartCutOff, std::move(funcOnClose)));
}

engine::Routine MMOWaterTank::PlayTransition(float fStart, float fEnd, CommonCallBack funcEnd) {
  if (m_kTransition && m_kTransition->curMat) {
    m_kTransition->setEnabled(true);
    m_kTransition->curMat->setFloat(kCutOff, fStart);
    // The exact comparison ends because moveTowards lands on fEnd itself. From 0.7 to 0.3 at speed
    // 1 takes about 0.4 seconds.
    for (float cutOff = fStart; cutOff != fEnd && transitionSpeed > 0;) {
      co_await engine::nextFrame();
      cutOff = engine::moveTowards(cutOff, fEnd, transitionSpeed * world().clock().deltaTime());
      m_kTransition->curMat->setFloat(kCutOff, cutOff);
    }
    co_await engine::nextFrame();
    // A closed tank stays covered: its window is still drawn in the frame in which it is destroyed.
    if (fEnd == transitionEndCutOff) m_kTransition->setEnabled(false);
  }
  // Also reached without an effect or material, so that whoever waits for the tank to close still
  // hears of it.
  Call(funcEnd);
}

// --- the fish ---

void MMOWaterTank::Initialize(const std::map<std::int64_t, MMOWarehouseItemObjectPtr>& dicItem, bool bIsMine) {
  m_bIsMine = bIsMine;
  m_listFish.clear();
  m_listHungryFX.clear();
  for (const auto& [idx, item] : dicItem) {
    if (MMOWaterTankFish* fish = CreateFish(item)) m_listFish.emplace_back(fish);
  }
  // Needs the radius that the fish work out in their Initialize, so it comes after all of them are
  // made.
  std::ranges::stable_sort(m_listFish, {}, [](const auto& kFish) { return kFish->GetRadius(); });
}

MMOWaterTankFish* MMOWaterTank::CreateFish(const MMOWarehouseItemObjectPtr& kItem) {
  const engine::SceneObject* const model = FindModel(*kItem);
  // Checked before cloning, because the references are dereferenced below and in CreateHungryFX.
  if (model == nullptr || !m_kCamera || !m_kBoundingBox || !m_kBoundingBoxSelected) return nullptr;
  engine::SceneObject* const body = world().clone(*model, &object());
  body->setLayerBelow(object().layer());
  auto* const fish = body->add<MMOWaterTankFish>();
  if (!fish->Initialize(kItem, *m_kBoundingBox, *m_kBoundingBoxSelected, fishScaleCurve, *m_kCamera)) {
    body->destroy();
    return nullptr;
  }
  // Only the owner's fish get markers; in another player's tank OnClickHungryFX has nothing to
  // find.
  if (m_bIsMine) CreateHungryFX(*fish);
  return fish;
}

void MMOWaterTank::CreateHungryFX(MMOWaterTankFish& kFish) {
  if (!hungryFXTemplate) return;
  engine::SceneObject& camera = m_kCamera->object();
  engine::SceneObject* const marker =
      world().clone(*hungryFXTemplate, kFish.object().position(), camera.rotation(), &camera);
  marker->setLayerBelow(object().layer());
  auto* const effect = marker->get<MMOWaterTankHungryFX>();
  if (effect == nullptr) return;
  effect->Initialize(kFish);
  m_listHungryFX.emplace_back(effect);
}

MMOWaterTankFish* MMOWaterTank::FindFish(std::int64_t lIDX) const {
  return engine::findWhere(m_listFish,
                           [lIDX](const auto& kFish) { return kFish && kFish->GetItemObject()->m_IDX == lIDX; });
}

bool MMOWaterTank::DeleteFish(std::int64_t lIDX) {
  MMOWaterTankFish* const fish = FindFish(lIDX);
  if (fish == nullptr) return false;
  // Leaves the list before it is destroyed: KeepApart and OnDoubleClick use the entries without
  // checking them. Its marker notices the loss by itself.
  std::erase(m_listFish, engine::Ref(fish));
  fish->object().destroy();
  return true;
}

void MMOWaterTank::SetSelectedFish(MMOWaterTankFish* kFish) {
  // The old one is released first, so choosing the same fish twice leaves it selected. Null only
  // releases.
  if (m_kLastSelectedFish) m_kLastSelectedFish->SetSelected(false);
  m_kLastSelectedFish = kFish;
  if (kFish != nullptr) kFish->SetSelected(true);
}

void MMOWaterTank::Feed(MMOWaterTankFish& kFish) {
  const engine::Vec3 up = object().up();
  const engine::Vec3 food = kFish.object().position() + up + engine::Random::shared().inSphere(0.5f);
  if (feedFXTemplate) {
    world().clone(*feedFXTemplate, food, object().rotation(), &object())->setLayerBelow(object().layer());
  }
  // The food appears about one unit above the fish and the target lies 1.5 below the food, so the
  // fish heads for a place about half a unit under where it was, as if the food had sunk.
  kFish.Eat(food - 1.5f * up);
}

// Small ones give way to larger ones, and all of them to the chosen one.
engine::Routine MMOWaterTank::KeepApart() {
  for (;;) {
    co_await engine::waitSeconds(0.1f);
    for (std::size_t i = 0; i < m_listFish.size(); ++i) {
      for (std::size_t k = i + 1; k < m_listFish.size(); ++k) {
        // The list runs from small to large, so i normally flees from k. If i is the chosen one
        // the two swap parts; if k is, i flees anyway.
        const bool bChosen = m_listFish[i] == m_kLastSelectedFish;
        // One escape is enough for this round; remaining overlaps are seen again a tenth of a
        // second later.
        if (GiveWay(*m_listFish[bChosen ? k : i], *m_listFish[bChosen ? i : k])) break;
      }
    }
  }
}

bool MMOWaterTank::GiveWay(MMOWaterTankFish& kFish, const MMOWaterTankFish& kOther) const {
  const engine::Vec3 other = kOther.object().position();
  // Two radii of 0.4 and 0.6 leave room from a distance of 1 upwards.
  if (glm::distance(kFish.object().position(), other) >= kFish.GetRadius() + kOther.GetRadius()) return false;
  kFish.Flee(other, Draw(3, 4), 0.4f);
  return true;
}

// --- fingers ---

std::optional<float> MMOWaterTank::IntersectRaySphere(const engine::Ray& kRay, const engine::Vec3& vCenter,
                                                      float fRadius) {
  // Solves the quadratic for a ray whose direction has length 1. From 5 units in front of a sphere
  // of radius 1, b is -5 and c is 24, so the root is 1 and the distance 4.
  const engine::Vec3 way = kRay.origin - vCenter;
  const float b = glm::dot(way, kRay.direction), c = glm::dot(way, way) - fRadius * fRadius;
  // Nothing is hit when the origin is outside and the ray points away, or when the ray passes by.
  // From inside, the result is clamped to 0.
  if ((c > 0 && b > 0) || b * b - c < 0) return std::nullopt;
  return std::max(-b - std::sqrt(b * b - c), 0.0f);
}

MMOWaterTankHungryFX* MMOWaterTank::OnClickHungryFX() {
  constexpr float kMarkerRadius = 0.5f;
  if (!m_kCamera) return nullptr;
  const engine::Ray ray = m_kCamera->screenRay(engine::Vec2(GetPointer(*m_kCamera)));
  return FindNearest(m_listHungryFX, [&ray](const MMOWaterTankHungryFX& kMarker) {
    // A marker that is hidden or on its way out cannot be tapped.
    return kMarker.IsActive() ? IntersectRaySphere(ray, kMarker.object().position(), kMarkerRadius) : std::nullopt;
  });
}

MMOWaterTankFish* MMOWaterTank::OnClickFish() {
  if (!m_kCamera) return nullptr;
  const engine::Ray ray = m_kCamera->screenRay(engine::Vec2(GetPointer(*m_kCamera)));
  return FindNearest(m_listFish, [&](const MMOWaterTankFish& kFish) { return GetDistanceTo(kFish, ray); });
}

// How far along the ray the fish is. One without a collider counts as a ball, of twice its size until it is chosen, so
// that it is easy to tap.
std::optional<float> MMOWaterTank::GetDistanceTo(const MMOWaterTankFish& kFish, const engine::Ray& kRay) const {
  if (const engine::Collider* shape = kFish.GetCollider()) {
    const auto hit = shape->raycast(kRay, kPickLength);
    return hit ? std::optional(hit->distance) : std::nullopt;
  }
  const float factor = m_kLastSelectedFish == &kFish ? 1.0f : 2.0f;
  return IntersectRaySphere(kRay, kFish.object().position(), kFish.GetRadius() * factor);
}

void MMOWaterTank::OnDoubleClick() {
  if (!m_kCamera) return;
  engine::Vec3 pointer = GetPointer(*m_kCamera);
  for (const auto& fish : m_listFish) {
    // Puts the finger at the depth of this fish, so that the world point is beside it and the
    // distance in Flee means something. Flee itself turns down fish that are too far off.
    pointer.z = m_kCamera->worldToScreen(fish->object().position()).z;
    fish->Flee(m_kCamera->screenToWorld(pointer), Draw(6, 8), 0.5f);
  }
}

}  // namespace client
