#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "games/run/data/run_skill_rows.h"

namespace client {

class RunEffect;
class RunPlayer;
class StateHash;

// A gauge. While it is idle, what its runner does fills it; a full one is kept as a use. In use it empties again, and
// as long as that takes its effects last.
class RunSkill {
 public:
  RunSkill(RunPlayer& kOwner, const RunHeroSkillData& kData, std::int32_t iUpgradeLevel);
  RunSkill(RunPlayer& kOwner, const RunCommonSkillData& kData, IFloat fDuration);  // always ready
  ~RunSkill();

  void Reset();
  bool Start(bool bManual);  // false: not now
  bool Stop();
  void Update();  // once a game frame
  bool Charge(eRunSkillChargeMethod eMethod, IFloat fValue);
  void Charge(IFloat fDelta);  // straight into the gauge

  bool IsPlaying() const { return m_bIsPlaying; }
  bool KeepAfterDeath() const { return m_bKeepAfterDeath; }
  void AddState(StateHash& kHash) const;

 private:
  using Condition = bool (RunPlayer::*)() const;
  void CreateEffect(const RunEffectData& kData, RunPlayer& kRunner);

  RunPlayer& m_kOwner;
  const std::vector<RunEffectData>& m_arrEffectData;
  eRunHeroSkillUseType m_eUseType = eRunHeroSkillUseType::Manual;
  Condition m_kConditionCheckFunction = nullptr;
  eRunSkillChargeMethod m_eChargeMethod = eRunSkillChargeMethod::Time;
  eRunSkillChargeMethod m_eDischargeMethod = eRunSkillChargeMethod::Time;
  eRunSkillTarget m_eTarget;
  std::int32_t m_iMaxOverlapCount = 1, m_iDefaultOverlapCount = 1, m_iOverlapCount = 1;  // uses that wait
  IFloat m_fChargedAmount;                                                               // 0 to 1
  IFloat m_fChargeSpeed, m_fDischargeSpeed;
  IFloat m_fDuration;
  std::int32_t m_iUIIndex = 0, m_iUpgradeLevel = 0;
  bool m_bKeepAfterDeath = false, m_bPlaySkillAnimation = false;

  bool m_bIsStarting = false, m_bIsPlaying = false;
  std::vector<std::unique_ptr<RunEffect>> m_listEffects;
  std::vector<std::unique_ptr<RunEffect>> m_listGone;  // until the next frame: one may have ended its skill itself
};

}  // namespace client
