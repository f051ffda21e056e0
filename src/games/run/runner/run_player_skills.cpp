/*
 * Keeps a runner's two sets of skills and passes charges, updates and stops on to them. Hero
 * skills are found by index, common ones by an id that first goes through a table of replacements.
 * Running effects are listed by type, and UpdateEffect works on these lists rather than on the
 * skills. UpdateSkill charges before it updates, so a gauge that fills up in a frame counts in the
 * same frame.
 */
#include <algorithm>

#include "games/run/runner/run_effect.h"
#include "games/run/runner/run_player.h"
#include "games/run/runner/run_skill.h"

// What a runner can do beside running and jumping: his hero's skills, and those that the game starts for everybody.
namespace client {

// --- skills ---

void RunPlayer::InitializeSkill(std::int32_t iUpgradeLevel) {
  for (const RunHeroSkillData& row : m_kHeroData->skill) {
    m_arrHeroSkill.push_back(std::make_unique<RunSkill>(*this, row, iUpgradeLevel));
    // A manual skill without a gauge of its own on the screen doesn't count.
    m_bHasManualSkill |= row.useType == eRunHeroSkillUseType::Manual && row.skillGuageUIIndex > 0;
  }
  for (const RunCommonSkillData& row : m_kGlobalData->COMMON_SKILL_DATA) {
    const auto slot = static_cast<std::size_t>(row.id);
    // An id without a row leaves its slot empty, which is why the lookups below test for null.
    m_arrCommonSkill[slot] = std::make_unique<RunSkill>(*this, row, GetCommonSkillDuration(row));
    m_arrReplacedCommonSkillID[slot] = row.id;
  }
}

IFloat RunPlayer::GetCommonSkillDuration(const RunCommonSkillData& kData) const {
  // Relies on the order of the ids: everything from Item_Dash to Item_Magnet is an item.
  const bool item = kData.id >= eRunCommonSkillID::Item_Dash && kData.id <= eRunCommonSkillID::Item_Magnet;
  if (!item) return kData.duration;
  // A duration of 5 with a multiplier of 1.2 and an addition of 1 becomes 7.
  return kData.duration * m_kHeroData->itemEffectDurationMultiplier + m_fItemEffectDurationAddition;
}

RunSkill* RunPlayer::GetCommonSkill(eRunCommonSkillID eID) const {
  // Looks up one replacement only; a replacement of the replacement isn't followed.
  return m_arrCommonSkill[static_cast<std::size_t>(m_arrReplacedCommonSkillID[static_cast<std::size_t>(eID)])].get();
}

bool RunPlayer::StartCommonSkill(eRunCommonSkillID eID) {
  RunSkill* skill = GetCommonSkill(eID);
  if (skill == nullptr) return false;
  // Gives back the uses and empties the gauge. A skill that plays already isn't started again: its
  // next update takes one of these uses, if there is one, and fills the gauge, so its time begins
  // anew.
  skill->Reset();
  return skill->IsPlaying() || skill->Start(true);
}

bool RunPlayer::StopCommonSkill(eRunCommonSkillID eID) {
  RunSkill* skill = GetCommonSkill(eID);
  return skill && skill->Stop();
}

void RunPlayer::ReplaceCommonSkill(eRunCommonSkillID eSource, eRunCommonSkillID eTarget) {
  m_arrReplacedCommonSkillID[static_cast<std::size_t>(eSource)] = eTarget;
}

// What ends with a runner's life doesn't protect him any more.
void RunPlayer::SetInvalid() {
  if (!IsDead()) StartCommonSkill(eRunCommonSkillID::Invalid);
}

bool RunPlayer::StartHeroSkill(std::int32_t iIndex, bool bReset) {
  const auto index = static_cast<std::size_t>(iIndex);
  if (m_eState != ePlayerState::Active || iIndex < 0 || index >= m_arrHeroSkill.size()) return false;
  if (bReset) m_arrHeroSkill[index]->Reset();
  return m_arrHeroSkill[index]->Start(true);
}

void RunPlayer::ChargeSkill(eRunSkillChargeMethod eMethod, IFloat fValue) {
  EachSkill([eMethod, fValue](RunSkill& skill) { skill.Charge(eMethod, fValue); });
}

bool RunPlayer::ChargeHeroSkill(std::int32_t iIndex, IFloat fValue) {
  const auto index = static_cast<std::size_t>(iIndex);
  if (iIndex < 0 || index >= m_arrHeroSkill.size()) return false;
  m_arrHeroSkill[index]->Charge(fValue);
  return true;
}

void RunPlayer::UpdateSkill() {
  const IFloat tick = RunTimer::ms_fOneFrameTick();
  ChargeSkill(eRunSkillChargeMethod::Time, tick);
  // Exactly one of the two is charged in a frame.
  ChargeSkill(m_bIsFalling ? eRunSkillChargeMethod::AirTime : eRunSkillChargeMethod::GroundTime, tick);
  if (IsSliding()) ChargeSkill(eRunSkillChargeMethod::SlideTime, tick);
  EachSkill([](RunSkill& skill) { skill.Update(); });
}

void RunPlayer::EndAllSkill(bool bKeepRevivalSkill) {
  EachSkill([bKeepRevivalSkill](RunSkill& skill) {
    if (!bKeepRevivalSkill || !skill.KeepAfterDeath()) skill.Stop();
  });
}

// --- their effects ---

void RunPlayer::OnEffectStart(RunEffect& kEffect, eRunEffectType eType) {
  m_arrEffects[static_cast<std::size_t>(eType)].push_back(&kEffect);
}

void RunPlayer::OnEffectStop(RunEffect& kEffect, eRunEffectType eType) {
  std::erase(m_arrEffects[static_cast<std::size_t>(eType)], &kEffect);
}

// Effects come and go while they are updated.
void RunPlayer::UpdateEffect() {
  for (EffectList& effects : m_arrEffects) {
    // By index and with the size read anew each time, since an update may add to this list or
    // erase from it, which would break an iterator.
    for (std::size_t i = 0; i < effects.size(); ++i) effects[i]->Update();
  }
}

// --- how he runs ---

void RunPlayer::SetLocomotion(eRunLocomotionType eType, bool bSet) {
  // A count, not a flag: if two effects ask for the same way of running, it lasts until both have
  // let go.
  m_arrLocomotion[static_cast<std::size_t>(eType)].m_iFlag += bSet ? 1 : -1;
  for (const RunLocomotionInfo& row : m_arrLocomotion) {
    // The last row in use wins, so the order of the types is their priority. With none in use the
    // current one stays.
    if (row.m_iFlag > 0) m_kCurrentLocomotion = &row;
  }
}

}  // namespace client
