/*
 * Runs a skill on a gauge from 0 to 1 and a count of stored uses. While it is idle, charges of the
 * right kind fill the gauge, and Update turns a full one into a use. Start spends a use, creates
 * the effects and sets the gauge to full; from then on charges of the discharge kind drain it.
 * When it is empty, Update spends another use to go on or, without one, stops the skill.
 */
#include "games/run/runner/run_skill.h"

#include <algorithm>
#include <string_view>
#include <utility>

#include "games/run/runner/run_effect.h"
#include "games/run/runner/run_effects.h"
#include "games/run/runner/run_hero.h"
#include "games/run/runner/run_player.h"
#include "lockstep/state_hash.h"

namespace client {
namespace {

// Ties a name from the skill data to the method of the runner that answers it.
struct Question {
  std::string_view strName;
  bool (RunPlayer::*ask)() const;
};

// What a hero's skill may wait for.
constexpr Question kQuestions[] = {{"CanShortDash", &RunPlayer::CanShortDash},
                                   {"CanBreakObstacle", &RunPlayer::CanBreakObstacle},
                                   {"IsDead", &RunPlayer::IsDead},
                                   {"IsJumping", &RunPlayer::IsJumping},
                                   {"IsFalling", &RunPlayer::IsFalling},
                                   {"IsSliding", &RunPlayer::IsSliding},
                                   {"IsFlying", &RunPlayer::IsFlying},
                                   {"IsDashing", &RunPlayer::IsDashing},
                                   {"IsGiant", &RunPlayer::IsGiant},
                                   {"IsMagnet", &RunPlayer::IsMagnet},
                                   {"IsInvalid", &RunPlayer::IsInvalid},
                                   {"IsTransforming", &RunPlayer::IsTransforming},
                                   {"IsBonusTime", &RunPlayer::IsBonusTime},
                                   {"IsMyPlayer", &RunPlayer::IsMyPlayer},
                                   {"IsKilledByObstacle", &RunPlayer::IsKilledByObstacle},
                                   {"IsJumpButtonPressing", &RunPlayer::IsJumpButtonPressing},
                                   {"IsSlideButtonPressing", &RunPlayer::IsSlideButtonPressing},
                                   {"IsAutoPlay", &RunPlayer::IsAutoPlay},
                                   {"HasManualSkill", &RunPlayer::HasManualSkill}};

// A name that isn't in the table gives null, and Start takes null as no condition at all.
auto FindQuestion(std::string_view strName) {
  const auto* found = std::ranges::find(kQuestions, strName, &Question::strName);
  return found == std::end(kQuestions) ? nullptr : found->ask;
}

// Without a duration it never moves.
IFloat SpeedFor(IFloat fDuration) { return fDuration > IFloat::Zero ? IFloat::iOne / fDuration : IFloat::Zero; }

// A duration of 10 with -0.5 for each level is 8 at level 4. Zero stays zero at any level, since
// it stands for having no duration.
IFloat Upgraded(IFloat fDuration, IFloat fMore, std::int32_t iLevel) {
  return fDuration > IFloat::Zero ? fDuration + fMore * iLevel : fDuration;
}

}  // namespace

RunSkill::RunSkill(RunPlayer& kOwner, const RunHeroSkillData& kData, std::int32_t iUpgradeLevel)
    : m_kOwner(kOwner),
      m_arrEffectData(kData.effects),
      m_eUseType(kData.useType),
      m_kConditionCheckFunction(FindQuestion(kData.conditionCheckFunction)),
      m_eChargeMethod(kData.chargeMethod),
      m_eDischargeMethod(kData.dischargeMethod),
      m_eTarget(kData.target),
      m_iMaxOverlapCount(kData.maxOverlapCount),
      m_iDefaultOverlapCount(kData.defaultOverlapCount),
      m_iOverlapCount(kData.defaultOverlapCount),
      m_fDuration(kData.dischargeDuration),
      m_iUIIndex(kData.skillGuageUIIndex),
      m_iUpgradeLevel(iUpgradeLevel),
      m_bPlaySkillAnimation(kData.playSkillAnimation) {
  const IFloat charge = Upgraded(kData.chargeDuration, kData.upgradeData.chargeDuration, iUpgradeLevel);
  // The gauge's share for one unit of charge: a duration of 8 gives 0.125.
  m_fChargeSpeed = SpeedFor(charge);
  m_fDischargeSpeed = SpeedFor(Upgraded(kData.dischargeDuration, kData.upgradeData.dischargeDuration, iUpgradeLevel));
  // A hero's skill that needs no charging goes on after his death when EndAllSkill is told to keep
  // such skills.
  m_bKeepAfterDeath = charge <= IFloat::Zero;
}

RunSkill::RunSkill(RunPlayer& kOwner, const RunCommonSkillData& kData, IFloat fDuration)
    : m_kOwner(kOwner),
      m_arrEffectData(kData.effects),
      m_eTarget(kData.target),
      m_fDischargeSpeed(SpeedFor(fDuration)),
      m_fDuration(fDuration),
      m_bKeepAfterDeath(kData.keepAfterDeath) {}

// Defined here, where RunEffect is a complete type, as the unique pointers need it to delete their
// effects.
RunSkill::~RunSkill() = default;

// Changes the numbers only: a playing skill goes on playing, and its effects stay.
void RunSkill::Reset() {
  m_iOverlapCount = m_iDefaultOverlapCount;
  m_fChargedAmount = IFloat::Zero;
}

// --- a use ---

void RunSkill::CreateEffect(const RunEffectData& kData, RunPlayer& kRunner) {
  std::unique_ptr<RunEffect> effect = RunEffectUtil::CreateEffect(kData.effectType);
  if (!effect || !effect->Initialize(kRunner, kData, *this, m_fDuration, m_iUpgradeLevel)) return;
  // An effect that can't be set up or doesn't start is dropped at the end of this function; the
  // others go on without it.
  if (effect->Start()) m_listEffects.push_back(std::move(effect));
}

// Its own effects may try to start it again, which m_bIsStarting prevents.
bool RunSkill::Start(bool bManual) {
  // A manual skill starts only on request, any other only from Update.
  const bool wanted = (m_eUseType == eRunHeroSkillUseType::Manual) == bManual;
  if (m_bIsPlaying || m_bIsStarting || m_iOverlapCount <= 0 || !wanted) return false;
  // The owner is asked, even if the effects are for his whole party.
  if (m_kConditionCheckFunction && !(m_kOwner.*m_kConditionCheckFunction)()) return false;
  m_bIsStarting = true;
  for (const RunEffectData& effect : m_arrEffectData) {
    if (m_eTarget == eRunSkillTarget::Self) {
      CreateEffect(effect, m_kOwner);
    } else {
      for (RunPlayer* runner : m_kOwner.GetParty()) CreateEffect(effect, *runner);
    }
  }
  m_bIsStarting = false;
  --m_iOverlapCount;
  m_bIsPlaying = true;
  // Set directly rather than by Charge, so onSPChanged isn't run for the start.
  m_fChargedAmount = IFloat::iOne;
  RunHero* model = m_bPlaySkillAnimation ? m_kOwner.GetActor() : nullptr;
  if (model) model->DoAnimationSkill(*this);
  return true;
}

bool RunSkill::Stop() {
  if (!m_bIsPlaying) return false;
  for (std::size_t i = 0; i < m_listEffects.size(); ++i) m_listEffects[i]->Stop(false);
  // Stop can be reached from within an effect's own update, so the effects mustn't be destroyed
  // here. They wait in m_listGone until the skill's next update.
  std::ranges::move(m_listEffects, std::back_inserter(m_listGone));
  m_listEffects.clear();
  m_bIsPlaying = false;
  m_fChargedAmount = IFloat::Zero;
  return true;
}

void RunSkill::Update() {
  m_listGone.clear();
  if (m_bIsPlaying) {
    if (m_fChargedAmount > IFloat::Zero) return;
    if (m_iOverlapCount <= 0) {
      Stop();
    } else {
      // Stored uses prolong the skill without a new start: begun with 3 uses, it has 2 left and
      // lasts for three full gauges.
      --m_iOverlapCount;
      m_fChargedAmount = IFloat::iOne;
    }
    return;
  }
  if (m_fChargedAmount >= IFloat::iOne) {
    ++m_iOverlapCount;
    Charge(-m_fChargedAmount);  // empty again, which the pad's button hears of
  }
  // Manual skills refuse this call and keep the use until they are asked for.
  if (m_iOverlapCount > 0) Start(false);
}

// --- the gauge ---

bool RunSkill::Charge(eRunSkillChargeMethod eMethod, IFloat fValue) {
  if (fValue.IsZero()) return false;
  if (m_bIsPlaying) {
    // Without a discharge speed nothing drains the gauge, and the skill plays until somebody stops
    // it.
    if (eMethod != m_eDischargeMethod || m_fDischargeSpeed <= IFloat::Zero) return false;
    // With a duration of 5, a tick of 0.02 takes 0.004 from the gauge.
    Charge(-fValue * m_fDischargeSpeed);
  } else {
    // With all uses in store the gauge rests until one is spent.
    const bool full = m_iOverlapCount >= m_iMaxOverlapCount;
    if (full || eMethod != m_eChargeMethod || m_fChargeSpeed <= IFloat::Zero) return false;
    Charge(fValue * m_fChargeSpeed);
  }
  return true;
}

void RunSkill::Charge(IFloat fDelta) {
  // What goes beyond the ends is lost: 0.9 and 0.3 more make 1, not 1.2. The old value goes along
  // to the listeners.
  const IFloat before = std::exchange(m_fChargedAmount, IFloat::Clamp01(m_fChargedAmount + fDelta));
  m_kOwner.onSPChanged.run({m_fChargedAmount, before, IFloat::iOne, m_iOverlapCount, m_iUIIndex});
}

void RunSkill::AddState(StateHash& kHash) const {
  kHash.Add(m_fChargedAmount);
  // Count and flag share one number without getting mixed up: 3 uses while playing give 7, while
  // idle 6. Widened first, so that doubling can't overflow.
  kHash.Add(std::int64_t{m_iOverlapCount} * 2 + m_bIsPlaying);
}

}  // namespace client
