/*
 * Runs the tug as numbers on a track from 0 to 1. Initialize() sets the start, then each Update()
 * moves time, fish and window in that order, lets Fight() change the strength by their distance,
 * and reports a win or a loss. The setters run the callbacks, so listeners hear of the start too.
 * The fish travels in moves: when one is over, StartFishMove() settles the pattern first, since
 * the target and speed of the next depend on it.
 */
#include "fishing/play/mmo_fishing_game.h"

#include <algorithm>
#include <cmath>

#include "engine/core/math.h"
#include "engine/core/random.h"

namespace client {
namespace {

float Draw(float fMin, float fMax) { return engine::Random::shared().range(fMin, fMax); }

float OnTrack(float fPosition) {
  return std::clamp(fPosition, MMOFishingGame::FISH_POSITION_MIN, MMOFishingGame::FISH_POSITION_MAX);
}

}  // namespace

void MMOFishingGame::Initialize(const MMOFishingGameSettings& kSettings) {
  m_kSettings = kSettings;
  m_fPlayTime = 0;
  m_fFishMoveTime = 0;
  m_iLastPattern = kNormal;
  m_fLastPatternElapsedTime = 0;
  m_fFishSpeed = m_kSettings.fishSpeed;
  // Before the position: SetMyPosition() would bounce a falling speed left from the last catch.
  SetPullVelocity(0);
  // startDamage is a share: 0.2 of 100 leaves 80. Full strength would count as lost in Update().
  SetHP(m_kSettings.hp * (1 - m_kSettings.startDamage));
  SetFishPosition(FISH_POSITION_MIN);
  SetMyPosition(0);
}

void MMOFishingGame::Update(float fDelta) {
  SetPlayTime(m_fPlayTime + fDelta);
  UpdateFishPosition(fDelta);
  SetPullVelocity(m_fPullVelocity +
                  (m_bPulling ? m_kSettings.pullInputAccel : -m_kSettings.pullOppositeAccel) * fDelta);
  SetMyPosition(m_fMyPosition + m_fPullVelocity * fDelta);
  Fight(fDelta);
  // Strength is checked first, so a catch in the last moment still wins.
  if (m_fHP <= 0) {
    onGameEnd.run(true, m_fPlayTime);
  } else if (m_fHP >= m_kSettings.hp || m_fPlayTime >= m_kSettings.timeLimit) {
    onGameEnd.run(false, m_fPlayTime);
  }
}

void MMOFishingGame::Fight(float fDelta) {
  constexpr float kGrace = 1;  // seconds in which nothing is lost yet
  const float distance = std::abs(m_fMyPosition - m_fFishPosition);
  if (distance <= m_kSettings.damageRange) {
    SetHP(m_fHP - m_kSettings.damage * fDelta);
  } else if (m_fPlayTime > kGrace) {
    // The fish recovers faster the farther off it is: distance 0.3, recovery 0.5 and full strength
    // 100 give back 15 a second.
    SetHP(m_fHP + distance * m_kSettings.recovery * m_kSettings.hp * fDelta);
  }
}

// --- the player ---

void MMOFishingGame::StartPulling() {
  m_bPulling = true;
  // Each pull starts at this speed, even if the window was just falling back.
  SetPullVelocity(m_kSettings.pullStartVelocity);
}

void MMOFishingGame::SetPullVelocity(float fVelocity) {
  m_fPullVelocity = fVelocity > 0 ? std::min(fVelocity, m_kSettings.pullMaxVelocity)
                                  : std::max(fVelocity, m_kSettings.pullMinVelocity);
}

void MMOFishingGame::SetMyPosition(float fPosition) {
  const float least = m_kSettings.damageRange, most = 1 - m_kSettings.damageRange;
  // No clamp: with a window wider than the track, least is above most.
  m_fMyPosition = std::max(std::min(fPosition, most), least);
  // Only a speed towards the end is turned, so one hit bounces once; at a bounce of 0.5, -0.8
  // becomes 0.4.
  const bool hits = (fPosition <= least && m_fPullVelocity < 0) || (fPosition >= most && m_fPullVelocity > 0);
  if (hits) m_fPullVelocity *= -m_kSettings.pullVelocityBounce;
  onMyPositionChanged.run(m_fMyPosition);
}

void MMOFishingGame::SetHP(float fHP) {
  m_fHP = std::max(fHP, 0.0f);
  onHPChanged.run(m_fHP, m_kSettings.hp);
}

void MMOFishingGame::SetPlayTime(float fSeconds) {
  // Capped, so the time left never goes below 0.
  m_fPlayTime = std::min(fSeconds, m_kSettings.timeLimit);
  onTimeChanged.run(m_kSettings.timeLimit - m_fPlayTime);
}

// --- the fish ---

void MMOFishingGame::SetFishPosition(float fPosition) {
  // Start and target move along, or the next update would pull the fish back to its old path.
  m_fFishStartPosition = m_fFishTargetPosition = m_fFishPosition = fPosition;
  onFishPositionChanged.run(fPosition);
}

void MMOFishingGame::UpdateFishPosition(float fDelta) {
  m_fFishMoveTime += fDelta;
  m_fLastPatternElapsedTime += fDelta;
  const float progress = m_fFishMoveTime * m_fFishSpeed;
  const float way = m_fFishTargetPosition - m_fFishStartPosition;
  m_fFishPosition = OnTrack(m_fFishStartPosition + way * m_kSettings.fishMoveCurve.evaluate(progress));
  const float wobble = m_kSettings.fishJitterCurve.evaluateRepeated(m_kSettings.fishJitterSpeed * m_fPlayTime);
  // Listeners see the wobble, but Fight() measures from the position without it.
  onFishPositionChanged.run(m_fFishPosition + wobble * m_kSettings.fishJitterRange);
  if (progress >= 1 || m_fFishMoveTime >= m_fFishMoveCycle) StartFishMove();
}

void MMOFishingGame::StartFishMove() {
  m_fFishStartPosition = m_fFishPosition;
  m_fFishMoveCycle = Draw(m_kSettings.fishMoveCycleMin, m_kSettings.fishMoveCycleMax);
  if (m_fLastPatternElapsedTime >= PATTERN_CHANGE_TIME_MIN) DrawPattern();
  m_fFishTargetPosition = DrawFishTarget();
  constexpr float kAtOnce = 100;
  const float way = std::abs(m_fFishTargetPosition - m_fFishPosition);
  const float speed = m_iLastPattern == kWild ? m_kSettings.fishSpeed2 : m_kSettings.fishSpeed;
  // Turns track per second into moves per second: speed 0.3 over a way of 0.2 makes 1.5, so about
  // 0.67 s. Without a way the move is over almost at once.
  m_fFishSpeed = way > 0 ? speed / way : kAtOnce;
  m_fFishMoveTime = 0;
}

void MMOFishingGame::DrawPattern() {
  // The draw starts above 0, so a rate of 0 never turns the fish wild.
  const ePattern pattern = Draw(0.0001f, 1) <= m_kSettings.fishPattern2Rate ? kWild : kNormal;
  if (pattern == m_iLastPattern) return;
  m_iLastPattern = pattern;
  m_fLastPatternElapsedTime = 0;
  onFishPatternChanged.run(pattern == kNormal);
}

float MMOFishingGame::DrawFishTarget() const {
  const MMOFishingGameSettings& s = m_kSettings;
  const bool wild = m_iLastPattern == kWild;
  const float way =
      wild ? Draw(s.fishMoveRangeMin2, s.fishMoveRangeMax2) : Draw(s.fishMoveRangeMin, s.fishMoveRangeMax);
  // A wild fish turns back at the ends of the track. A way that leads too far is cut off in the next frame.
  if (wild && m_fFishPosition <= FISH_POSITION_MIN + s.fishMoveRangeMin) return m_fFishPosition + way;
  if (wild && m_fFishPosition >= FISH_POSITION_MAX - s.fishMoveRangeMin) return m_fFishPosition - way;
  const int side = engine::Random::shared().range(-1, 2);
  // Clamped here, so that the speed is reckoned on the way really left; side 0 keeps the fish in
  // place.
  return OnTrack(m_fFishPosition + way * static_cast<float>(side));
}

}  // namespace client
