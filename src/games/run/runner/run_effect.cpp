/*
 * Runs the life of an effect around the hooks of its subclasses. Initialize must come first, as it
 * sets the owner, row and skill that all else uses; then Start, Update at each frame, and Stop.
 */
#include "games/run/runner/run_effect.h"

#include "games/run/runner/run_player.h"
#include "games/run/runner/run_skill.h"

namespace client {

bool RunEffect::Initialize(RunPlayer& kOwner, const RunEffectData& kData, RunSkill& kGroup, IFloat fDuration,
                           std::int32_t iUpgradeLevel) {
  m_kOwner = &kOwner;
  m_kData = &kData;
  m_kGroup = &kGroup;
  m_fDuration = fDuration;
  // Shortened by the game speed: a cycle of 3 at speed 1.5 comes every 2.
  m_fCycle = kData.cycle / RunTimer::ms_fGameSpeed;
  m_iIntValue1 = kData.intValue1;
  m_iIntValue2 = kData.intValue2;
  m_fFloatValue1 = kData.floatValue1;
  m_fFloatValue2 = kData.floatValue2;
  m_fFloatValue3 = kData.floatValue3;
  // Before OnInitialize, so that its checks see the upgraded values.
  if (iUpgradeLevel > 0) Upgrade(iUpgradeLevel);
  return OnInitialize();
}

void RunEffect::Upgrade(std::int32_t iUpgradeLevel) {
  using Value = eRunEffectUpgradeValueType;
  for (const RunEffectUpgradeData& upgrade : m_kData->upgradeData) {
    // Multiplied before it is made an integer, so fractions add up: 0.5 at level 2 adds 1.
    const IFloat more = upgrade.value * iUpgradeLevel;
    switch (upgrade.type) {
      case Value::IntValue1:
        m_iIntValue1 += more.AsInt();
        break;
      case Value::IntValue2:
        m_iIntValue2 += more.AsInt();
        break;
      case Value::FloatValue1:
        m_fFloatValue1 += more;
        break;
      case Value::FloatValue2:
        m_fFloatValue2 += more;
        break;
      case Value::FloatValue3:
        m_fFloatValue3 += more;
        break;
      case Value::None:
        break;
    }
  }
}

bool RunEffect::Start() {
  m_kTimer.Reset();
  if (!OnStart()) return false;
  m_kOwner->OnEffectStart(*this, m_kData->effectType);
  return true;
}

void RunEffect::Stop(bool bCheckGroup) {
  // Only asks the skill to end; OnStop belongs to the other path.
  if (bCheckGroup) {
    m_kGroup->Stop();
    return;
  }
  OnStop();
  m_kOwner->OnEffectStop(*this, m_kData->effectType);
}

void RunEffect::Update() {
  // Calls the hook alone, so the runner isn't told again. The elapsed time starts over with each
  // cycle.
  if (m_fCycle > IFloat::Zero && m_kTimer.GetElapsedTime() >= m_fCycle) {
    m_kTimer.Reset();
    OnStart();
  }
  OnUpdate();
}

IFloat RunEffect::GetElapsedTimeRate() const {
  return m_fDuration > IFloat::Zero ? m_kTimer.GetElapsedTime() / m_fDuration : IFloat::Zero;
}

}  // namespace client
