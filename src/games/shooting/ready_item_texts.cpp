/*
 * Fills a ready item's text with the numbers it gives the hero chosen in the lobby at a level. The
 * figures come from the hero's and the shield's tables; where a table entry is lacking or the item
 * is unknown, the text comes back as it was.
 */
#include "games/shooting/ready_item_texts.h"

#include <cmath>

#include "engine/core/text.h"
#include "games/shooting/data/shooting_data_manager.h"
#include "lobby/lobby.h"

namespace client {
namespace {

std::string Shown(IFloat fValue) { return engine::upTo(static_cast<double>(fValue.AsFloat()), 2); }

// All hits of one use.
float GetSkillDamage(const HeroData& kHero, std::int32_t iLevel) {
  // Two divided by the hit cycle is the number of hits. Damage 10, growth 2, level 3 and a cycle
  // of 0.5 give 16 * 4 = 64.
  return (kHero.m_fSkillDamage + kHero.m_fSkillConst * iLevel).AsFloat() *
         (IFloat::iTwo / kHero.m_fSkillHitCycle).AsFloat();
}

}  // namespace

std::string GetShootingReadyItemDesc(const std::string& strText, std::int32_t iItem, std::int32_t iLevel) {
  enum { MaxHP, Damage, Shield, Skill };
  const ShootingDataManager& tables = ShootingDataManager::Instance();
  // The lobby counts heroes from zero, the table's keys are one higher.
  const HeroData* hero = tables.GetHeroData(static_cast<eHeroDefine>(Lobby::ms_iSelectCharacter + 1));
  if (hero == nullptr) return strText;
  switch (iItem) {
    case MaxHP:
      return engine::fill(strText, {Shown(hero->m_fHPConst * iLevel)});
    case Damage:
      // The gain over a power of 100 as a share: 100 + 5 * 4 gives 0.2.
      return engine::fill(
          strText, {Shown((hero->m_iMaxPower + hero->m_fPowerConst * iLevel) / IFloat::iHundred - IFloat::iOne)});
    case Shield: {
      const ChargeShieldData* shield = tables.GetChargeShieldData(hero->m_iChargeShieldID);
      if (shield == nullptr) return strText;
      const IFloat hp = shield->m_fHPConst * iLevel;
      // The text's first value is the multiplied one: HP 60 with a multiplier of 1.5 fills in 90,
      // then 60.
      return engine::fill(strText, {Shown(hp * shield->m_fBulletDamageMultiplier), Shown(hp)});
    }
    case Skill: {
      // GetSkillDamage divides by the cycle.
      if (hero->m_fSkillHitCycle.IsZero()) return strText;
      // Only what the level adds: 64 less the 40 of level zero is 24.
      const float more = GetSkillDamage(*hero, iLevel) - GetSkillDamage(*hero, 0);
      return engine::fill(strText, {std::to_string(static_cast<std::int64_t>(std::nearbyint(more)))});
    }
    default:
      return strText;
  }
}

}  // namespace client
