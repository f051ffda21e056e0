#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/core/math.h"
#include "fixed/ifloat.h"
#include "games/run/data/run_types.h"
#include "net/web/chosen_play.h"

namespace engine {
class Description;
}

// What heroes can do, and how the game changes for a runner who does it.
namespace client {

// Counts for each upgrade of the skill.
struct RunEffectUpgradeData {
  static void describe(engine::Description& d);

  eRunEffectUpgradeValueType type = eRunEffectUpgradeValueType::None;
  IFloat value;
};

// Each kind of effect reads the values in its own way.
struct RunEffectData {
  static void describe(engine::Description& d);

  eRunEffectType effectType = eRunEffectType::None;
  IFloat cycle;  // after which it begins anew; 0 or less: it begins once
  bool boolValue1 = false;
  std::int32_t intValue1 = 0, intValue2 = 0;
  IFloat floatValue1, floatValue2, floatValue3;
  std::string stringValue1, stringValue2;
  engine::Color colorValue1;
  std::vector<RunEffectUpgradeData> upgradeData;
};

// A skill that every runner has; the game starts it.
struct RunCommonSkillData {
  static void describe(engine::Description& d);

  eRunCommonSkillID id = eRunCommonSkillID::None;
  IFloat duration;
  eRunSkillTarget target = eRunSkillTarget::Self;
  bool keepAfterDeath = false;
  std::vector<RunEffectData> effects;
};

struct RunSkillUpgradeData {
  static void describe(engine::Description& d);

  IFloat chargeDuration, dischargeDuration;
};

struct RunHeroSkillData {
  static void describe(engine::Description& d);

  eRunHeroSkillUseType useType = eRunHeroSkillUseType::Automatic;
  std::string conditionCheckFunction;  // a question to the runner; empty: it may always start
  eRunSkillChargeMethod chargeMethod = eRunSkillChargeMethod::Time;
  eRunSkillChargeMethod dischargeMethod = eRunSkillChargeMethod::Time;
  eRunSkillTarget target = eRunSkillTarget::Self;
  IFloat chargeDuration;     // 0 or less: it never fills, and survives the runner's death
  IFloat dischargeDuration;  // how long a use lasts
  std::int32_t maxOverlapCount = 0, defaultOverlapCount = 0;  // uses that wait, at most and at first
  std::int32_t skillGuageUIIndex = 0;                         // 0: it isn't shown
  bool playSkillAnimation = false;
  std::vector<RunEffectData> effects;
  RunSkillUpgradeData upgradeData;
};

struct RunHeroData {
  static void describe(engine::Description& d);

  std::string heroResourceName, transformResourceName;  // templates of its two shapes
  eHeroDefine heroType = eHeroDefine::None;
  std::int32_t maxJumpStep = 2;  // jumps in a row
  IFloat maxHPMultiplier = IFloat::iOne;
  IFloat recoverHPMultiplier = IFloat::iOne;
  IFloat itemEffectDurationMultiplier = IFloat::iOne;
  IFloat bonusDurationMultiplier = IFloat::iOne;
  IFloat hitDamageMultiplier = IFloat::iOne;
  IFloat timeDamageMultiplier = IFloat::iOne;
  IFloat moveSpeedMultiplier = IFloat::iOne;
  IFloat gravityMultiplier = IFloat::iOne;
  std::int32_t additionalObstacleScore = 0;
  std::vector<RunHeroSkillData> skill;  // button C starts the first one
};

struct RunHeroTable {
  static void describe(engine::Description& d);

  std::vector<RunHeroData> heroData;
};

}  // namespace client
