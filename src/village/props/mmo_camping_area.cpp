/*
 * Finds the camping area under the local player by casting a ray down onto the collider of one
 * area after another. The manager collects the areas below it once, on creation, and repeats the
 * search on a timer. The result lies in a static reference that Terminate clears.
 */
#include "village/props/mmo_camping_area.h"

#include "engine/core/find.h"
#include "engine/physics/collider.h"
#include "engine/scene/description.h"
#include "ui/show_object.h"
#include "village/actors/mmo_actor_local_player.h"
#include "village/actors/mmo_actor_manager.h"

namespace client {

void MMOCampingArea::describe(engine::Description& d) { d.field("m_kNoAreaObj", &MMOCampingArea::m_kNoAreaObj); }

void MMOCampingArea::onCreate() { m_kCollider = object().get<engine::Collider>(); }

bool MMOCampingArea::IsInArea(const engine::Vec3& vPos) const {
  constexpr float kHeight = 5;
  // Starting one unit up, the ray still hits ground level with the position; it ends four units
  // below it. Without a collider the answer is false.
  return m_kCollider && m_kCollider->raycast({vPos + engine::kUp, -engine::kUp}, kHeight);
}

void MMOCampingArea::PlayNoArea() {
  ShowObject(m_kNoAreaObj, true);
  callLater(3, [this] { ShowObject(m_kNoAreaObj, false); });
}

void MMOCampingManager::onCreate() {
  if (!Init()) return;
  for (MMOCampingArea* area : object().allBelow<MMOCampingArea>()) m_arrCampingArea.emplace_back(area);
}

bool MMOCampingManager::PlayNoArea() {
  for (const auto& area : m_arrCampingArea) {
    // An area that has gone is skipped, yet still counts for the result.
    if (area) area->PlayNoArea();
  }
  return !m_arrCampingArea.empty();
}

void MMOCampingManager::onLate() {
  if (!MMOActorManager::ms_kLocalPlayer || !Every(AREA_CHECK_CYCLE, m_kAreaCheckTimer)) return;
  const engine::Vec3 player = MMOActorManager::ms_kLocalPlayer->object().position();
  ms_kCurCampingArea =
      engine::findWhere(m_arrCampingArea, [&player](const auto& area) { return area && area->IsInArea(player); });
}

}  // namespace client
