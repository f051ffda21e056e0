/*
 * Answers whether a position stands above the area's collider and which skill a bait brings there,
 * the latter from the skill tables.
 */
#include "fishing/play/mmo_fishing_area.h"

#include "engine/physics/collider.h"
#include "engine/scene/description.h"
#include "tables/game_table_data_util.h"

namespace client {

void MMOFishingArea::describe(engine::Description& d) { d.field("skillGroupID", &MMOFishingArea::skillGroupID); }

void MMOFishingArea::onCreate() { m_kCollider = object().get<engine::Collider>(); }

bool MMOFishingArea::IsInArea(const engine::Vec3& vPos) const {
  // From 1 above the position the ray reaches 4 below it; without a collider nobody is inside.
  return m_kCollider && m_kCollider->raycast({vPos + RAYCAST_ORIGIN_OFFSET, RAYCAST_DIRECTION}, RAYCAST_MAX_DISTANCE);
}

engine::Vec3 MMOFishingArea::GetDirection() const { return object().forward(); }

// Chance plays no part: the first exact match wins, else the last entry without a cost item. With
// costs 0, 7, 0, bait 7 takes the second and bait 9 the third.
const Data_Skill* MMOFishingArea::GetRandomSkill(std::int32_t iCostItemID) const {
  const auto* const group = GameTableDataUtil::GetGameData<Data_SkillGroup>(skillGroupID);
  if (skillGroupID <= 0 || group == nullptr) return nullptr;
  const Data_Skill* anyBait = nullptr;
  for (const std::int32_t id : group->Skills()) {
    const Data_Skill* const skill = id > 0 ? GameTableDataUtil::GetGameData<Data_Skill>(id) : nullptr;
    if (skill == nullptr) continue;
    if (skill->CostItem == iCostItemID) return skill;
    if (skill->CostItem <= 0) anyBait = skill;
  }
  return anyBait;
}

}  // namespace client
