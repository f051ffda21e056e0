/*
 * Ties the keys of the skill and hero tables to the members that hold their values. RunDataManager
 * reads RunHeroTable through engine::readJson, and the descriptions nest as the data does: a table
 * holds heroes, a hero skills, a skill effects, and an effect its upgrades. Common skills come in
 * by another way, as part of RunGlobalData, but share the description of effects. The keys are
 * text that must match the tables, so renaming a member here doesn't rename its key.
 */
#include "games/run/data/run_skill_rows.h"

#include "engine/scene/description.h"
#include "foundation/fixed_values.h"

namespace client {

void RunEffectUpgradeData::describe(engine::Description& d) {
  using C = RunEffectUpgradeData;
  d.field("type", &C::type).field("value", &C::value);
}

// The values have general names because effectType decides their meaning. For ReplaceObstacle
// stringValue1 is the name of one block, for SpawnRandomBlock a whole list that
// ParseRandomBlockInfo takes apart.
void RunEffectData::describe(engine::Description& d) {
  using C = RunEffectData;
  d.field("effectType", &C::effectType)
      .field("cycle", &C::cycle)
      .field("boolValue1", &C::boolValue1)
      .field("intValue1", &C::intValue1)
      .field("intValue2", &C::intValue2)
      .field("floatValue1", &C::floatValue1)
      .field("floatValue2", &C::floatValue2)
      .field("floatValue3", &C::floatValue3)
      .field("stringValue1", &C::stringValue1)
      .field("stringValue2", &C::stringValue2)
      .field("colorValue1", &C::colorValue1)
      .field("upgradeData", &C::upgradeData);
}

// The id is checked after reading: Repair in the data manager drops skills whose id is out of
// range.
void RunCommonSkillData::describe(engine::Description& d) {
  using C = RunCommonSkillData;
  d.field("id", &C::id)
      .field("duration", &C::duration)
      .field("target", &C::target)
      .field("keepAfterDeath", &C::keepAfterDeath)
      .field("effects", &C::effects);
}

void RunSkillUpgradeData::describe(engine::Description& d) {
  using C = RunSkillUpgradeData;
  d.field("chargeDuration", &C::chargeDuration).field("dischargeDuration", &C::dischargeDuration);
}

void RunHeroSkillData::describe(engine::Description& d) {
  using C = RunHeroSkillData;
  // Here upgradeData is a single pair of durations, while the key of the same name in an effect
  // holds a list.
  d.field("useType", &C::useType)
      .field("conditionCheckFunction", &C::conditionCheckFunction)
      .field("chargeMethod", &C::chargeMethod)
      .field("dischargeMethod", &C::dischargeMethod)
      .field("target", &C::target)
      .field("chargeDuration", &C::chargeDuration)
      .field("dischargeDuration", &C::dischargeDuration)
      .field("maxOverlapCount", &C::maxOverlapCount)
      .field("defaultOverlapCount", &C::defaultOverlapCount)
      .field("skillGuageUIIndex", &C::skillGuageUIIndex)
      .field("playSkillAnimation", &C::playSkillAnimation)
      .field("effects", &C::effects)
      .field("upgradeData", &C::upgradeData);
}

void RunHeroData::describe(engine::Description& d) {
  using C = RunHeroData;
  // AddHeroes pools both resource names and skips an empty one. heroType is the key under which
  // the row is stored, so of two rows with the same type the later one stays.
  d.field("heroResourceName", &C::heroResourceName)
      .field("transformResourceName", &C::transformResourceName)
      .field("heroType", &C::heroType)
      .field("maxJumpStep", &C::maxJumpStep)
      .field("maxHPMultiplier", &C::maxHPMultiplier)
      .field("recoverHPMultiplier", &C::recoverHPMultiplier)
      .field("itemEffectDurationMultiplier", &C::itemEffectDurationMultiplier)
      .field("bonusDurationMultiplier", &C::bonusDurationMultiplier)
      .field("hitDamageMultiplier", &C::hitDamageMultiplier)
      .field("timeDamageMultiplier", &C::timeDamageMultiplier)
      .field("moveSpeedMultiplier", &C::moveSpeedMultiplier)
      .field("gravityMultiplier", &C::gravityMultiplier)
      .field("additionalObstacleScore", &C::additionalObstacleScore)
      .field("skill", &C::skill);
}

void RunHeroTable::describe(engine::Description& d) {
  using C = RunHeroTable;
  d.field("heroData", &C::heroData);
}

}  // namespace client
