/*
 * Puts numbers from the run tables into the description of a ready item. GetRunReadyItemDesc picks
 * the values by item and scales them by level; hero skills and hearts have helpers that return an
 * empty list when the tables lack a row. An empty list leads back to the unfilled text, so no
 * half-filled one is shown.
 */
#include "games/run/ready_item_texts.h"

#include <algorithm>
#include <vector>

#include "engine/core/text.h"
#include "games/run/data/run_data_manager.h"
#include "games/run/data/string_ids.h"
#include "tables/string_manager.h"

namespace client {
namespace {

std::string Shown(IFloat fValue) { return engine::upTo(static_cast<double>(fValue.AsFloat()), 2); }

using Values = std::vector<std::string>;  // none where the tables don't tell

// How much the first effect of a skill gains with each level.
const IFloat* FindEffectGain(const RunHeroData& kHero, std::size_t uSkill) {
  if (uSkill >= kHero.skill.size() || kHero.skill[uSkill].effects.empty()) return nullptr;
  // Only the first upgrade of the first effect counts. The pointer leads into the hero's table
  // data, so it mustn't outlive that.
  const auto& upgrades = kHero.skill[uSkill].effects.front().upgradeData;
  return upgrades.empty() ? nullptr : &upgrades.front().value;
}

Values GetHeroSkillValues(const RunHeroData& kHero, std::int32_t iLevel) {
  if (kHero.skill.empty()) return {};
  const RunSkillUpgradeData& first = kHero.skill.front().upgradeData;
  const IFloat* gain = FindEffectGain(kHero, 1);
  // An upgrade shortens the charge by a negative duration, so the sign is turned for display: -0.5
  // at level 3 gives 1.5.
  const std::string sooner = Shown(-(first.chargeDuration * iLevel));
  switch (kHero.heroType) {
    case eHeroDefine::Zunder:
      return {sooner};
    case eHeroDefine::Tobbel:
      return {Shown(first.dischargeDuration * iLevel)};
    case eHeroDefine::Korrin:
      // A share shown as a percentage: a gain of 0.05 at level 4 gives 20.
      return gain ? Values{Shown(*gain * iLevel * IFloat::iHundred)} : Values();
    case eHeroDefine::Pemma:
      return gain ? Values{Shown(*gain * iLevel), sooner} : Values();
    case eHeroDefine::None:
      break;
  }
  return {};
}

// What a small and a big heart give.
Values GetHeartValues(const RunGlobalData& kGlobal, IFloat fMore) {
  Values values;
  for (const eRunCommonSkillID heart : {eRunCommonSkillID::Item_RecoverHP1, eRunCommonSkillID::Item_RecoverHP2}) {
    const auto row = std::ranges::find(kGlobal.COMMON_SKILL_DATA, heart, &RunCommonSkillData::id);
    // One missing heart empties the whole result, since the text needs both values.
    if (row == kGlobal.COMMON_SKILL_DATA.end() || row->effects.empty()) return {};
    values.push_back(Shown(row->effects.front().floatValue1 * fMore));
  }
  return values;
}

}  // namespace

std::string GetRunReadyItemDesc(const std::string& strText, std::int32_t iItem, std::int32_t iLevel) {
  // The order is that of iItem, from 0 to 3. Moving an entry would give an item the values of
  // another.
  enum { MaxHP, Items, BonusTime, Skill };
  RunDataManager& tables = RunDataManager::Instance();
  const RunGlobalData* global = tables.GetGlobalData();
  if (global == nullptr) return strText;
  if (iItem == MaxHP) return engine::fill(strText, {Shown(global->READY_ITEM_INCREASE_MAX_HP * iLevel)});
  if (iItem == Items) {
    // A heart worth 20 with a gain of 0.1 at level 3 shows 20 * 0.3 = 6. The duration is added
    // after both hearts, and fill gets the values in that order.
    Values values = GetHeartValues(*global, global->READY_ITEM_INCREASE_RECOVER_HP * iLevel);
    if (values.empty()) return strText;
    values.push_back(Shown(global->READY_ITEM_INCREASE_ITEM_DURATION * iLevel));
    return engine::fill(strText, values);
  }
  if (iItem == BonusTime) return engine::fill(strText, {Shown(global->READY_ITEM_INCREASE_BONUS_TIME * iLevel)});
  // An item number beyond these four also ends with a null hero, and so with the plain text.
  const RunHeroData* hero =
      iItem == Skill ? tables.GetHeroData(static_cast<eHeroDefine>(ChosenPlay::ms_iSelectCharacter + 1)) : nullptr;
  if (hero == nullptr) return strText;
  const Values values = GetHeroSkillValues(*hero, iLevel);
  // A hero's skill has a text of its own, found by adding the hero type to the base string number;
  // strText is only the fallback.
  return values.empty()
             ? strText
             : engine::fill(
                   StringManager::GetString(string_id::RunHeroSkillDesc + static_cast<std::int64_t>(hero->heroType)),
                   values);
}

}  // namespace client
