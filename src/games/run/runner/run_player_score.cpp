#include <algorithm>

#include "games/run/runner/run_player.h"

// A runner's score, and the bonus time that nine letters bring.
namespace client {

IFloat RunPlayer::GetScoreMultiplier() const {
  return (m_iDifficulty + 1) * m_fScoreDifficultyFactor + m_kSpawner.GetCycle() * m_fScoreCycleFactor;
}

std::int32_t RunPlayer::CalculateScore(std::int32_t iBaseScore) const {
  return (iBaseScore * GetScoreMultiplier()).AsInt();
}

void RunPlayer::AddScore(std::int32_t iScore) {
  m_iScore += iScore;
  onScoreChanged.run(m_iScore);
}

bool RunPlayer::SetBonusFlag(std::int32_t iLetter, bool bAutoStartBonusTime) {
  const auto letter = static_cast<std::size_t>(iLetter);
  if (m_bIsBonusTime || iLetter < 0 || letter >= m_arrBonusFlags.size()) return false;
  m_arrBonusFlags[letter] = true;
  onBonusFlagUpdated.run(iLetter, 1);
  if (bAutoStartBonusTime && std::ranges::all_of(m_arrBonusFlags, std::identity())) StartBonusTime();
  return true;
}

// A runner who is just falling into a gap is thrown up, so that he doesn't begin the bonus time with his death.
bool RunPlayer::StartBonusTime() {
  if (m_bIsBonusTime) return false;
  m_bIsBonusTime = true;
  m_fElapsedBonusTime = IFloat::Zero;
  m_kSpawner.StartBonusStage();
  if (m_bIsFalling && m_fVelocityY < IFloat::Zero && m_vPosition.Y < IFloat::Zero) {
    DoJump(JUMP_STEP_ESCAPE, m_kGlobalData->VELOCITY_JUMP_BLOCK, true);
  }
  StartCommonSkill(eRunCommonSkillID::BonusTime);
  PlaySFX(eRunSFXIndex::Bonus);
  return true;
}

// The letters run out one after the other, the last one first.
void RunPlayer::UpdateBonusTime() {
  if (!m_bIsBonusTime) return;
  m_fElapsedBonusTime += RunTimer::ms_fOneFrameTick() * m_fSpeedScale;
  const float gone = IFloat::Clamp01(m_fElapsedBonusTime / m_fBonusDuration).AsFloat();
  const auto letters = static_cast<std::int32_t>(m_arrBonusFlags.size());
  for (std::int32_t i = 0; i < letters; ++i) {
    onBonusFlagUpdated.run(i, engine::clamp01(static_cast<float>(letters - i) - static_cast<float>(letters) * gone));
  }
  if (m_fElapsedBonusTime >= m_fBonusDuration) EndBonusTime();
}

bool RunPlayer::EndBonusTime() {
  if (!m_bIsBonusTime) return false;
  m_bIsBonusTime = false;
  m_arrBonusFlags.fill(false);
  m_kSpawner.EndBonusStage();
  StopCommonSkill(eRunCommonSkillID::BonusTime);
  return true;
}

}  // namespace client
