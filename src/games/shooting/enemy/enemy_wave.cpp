/*
 * Leads an enemy along its group's path by time. Start() counts the pieces of the path and gives
 * each an equal time, Advance() returns the current place and steps on to the next piece, and
 * TakeDueAttack() hands out the listed attacks in order. Set() must have supplied the data before
 * any of them is called.
 */
#include "games/shooting/enemy/enemy_wave.h"

#include <algorithm>

#include "foundation/bezier.h"

namespace client {

void EnemyWave::Start() {
  const auto points = static_cast<std::int32_t>(m_kWaveData->m_vecPoints.size());
  m_iWavePoint = 0;
  m_iWaveCount = 1;
  // Neighbouring curves share an end point: 3 points make one curve, 5 make (5 - 3) / 2 + 1 = 2,
  // fewer than 3 none.
  if (m_kWaveData->m_iMultiPoint == ShootingWaveData::Curves) m_iWaveCount = points < 3 ? 0 : (points - 3) / 2 + 1;
  if (m_kWaveData->m_iMultiPoint == ShootingWaveData::Lines) m_iWaveCount = points - 2;
  m_fOneWavePointDuration = m_iWaveCount == 0 ? IFloat::Zero : m_kWaveData->m_fDuration / m_iWaveCount;
  m_kWaveTimer.Reset();
  m_uNextAttack = 0;
  m_bOver = false;
}

// Needs at least one point, which Advance() checks first.
IVector3 EnemyWave::GetPoint(std::int32_t iPoint) const {
  const auto last = static_cast<std::int32_t>(m_kWaveData->m_vecPoints.size()) - 1;
  return m_kWaveData->m_vecPoints[static_cast<std::size_t>(std::clamp(iPoint, 0, last))];
}

// Straight pieces are one more than counted, so such a path takes longer than its duration.
std::optional<IVector3> EnemyWave::Advance() {
  const std::int32_t kind = m_kWaveData->m_iMultiPoint;
  if (!HasPoints()) return std::nullopt;
  if (kind == ShootingWaveData::OneCurve) {
    const IFloat share = IFloat::DivideOrZero(m_kWaveTimer.GetElapsedTime(), m_kWaveData->m_fDuration);
    m_bOver = share >= IFloat::iOne;
    return GameUtil::CalculateGenericBezierPoint(IFloat::Min(share, IFloat::iOne), m_kWaveData->m_vecPoints);
  }
  if (kind != ShootingWaveData::Lines && kind != ShootingWaveData::Curves) return std::nullopt;
  const std::int32_t last = kind == ShootingWaveData::Lines ? m_iWaveCount : m_iWaveCount - 1;
  // Curves with fewer than 3 points have a last of -1, so they are over at the first call.
  m_bOver = m_iWavePoint > last;
  if (m_bOver) return std::nullopt;
  const IFloat share = IFloat::DivideOrZero(m_kWaveTimer.GetElapsedTime(), m_fOneWavePointDuration);
  const IFloat t = IFloat::Min(share, IFloat::iOne);
  // Kept from before the step on, so the frame that completes a piece still returns its end point,
  // with t at 1.
  const std::int32_t piece = m_iWavePoint;
  if (share >= IFloat::iOne) {
    m_kWaveTimer.Reset();
    m_bOver = ++m_iWavePoint > last;
  }
  if (kind == ShootingWaveData::Lines) {
    return GameUtil::CalculateLinearBezierPoint(t, GetPoint(piece), GetPoint(piece + 1));
  }
  return GameUtil::CalculateQuadraticBezierPoint(t, GetPoint(2 * piece), GetPoint(2 * piece + 1),
                                                 GetPoint(2 * piece + 2));
}

std::optional<std::int32_t> EnemyWave::TakeDueAttack() {
  const auto& attacks = m_kWaveData->m_listWaveAttackInfo;
  if (m_uNextAttack >= attacks.size() || attacks[m_uNextAttack].m_fAttackTime > m_kWaveTimer.GetElapsedTime()) {
    return std::nullopt;
  }
  // Gives one attack a call; others that are due wait for the next call.
  return attacks[m_uNextAttack++].m_iAttackIndex;
}

}  // namespace client
