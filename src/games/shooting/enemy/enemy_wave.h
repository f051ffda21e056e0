#pragma once

#include <cstdint>
#include <optional>

#include "fixed/frame_timer.h"
#include "games/shooting/data/stage_data.h"

namespace client {

// An enemy's way along its group's path, with the attacks on it.
class EnemyWave {
 public:
  void Set(const ShootingWaveData* kWaveData) { m_kWaveData = kWaveData; }
  void Clear() { m_kWaveData = nullptr; }
  explicit operator bool() const { return m_kWaveData != nullptr; }
  void Start();
  void Pause() { m_kWaveTimer.Stop(); }
  void Resume() { m_kWaveTimer.Resume(); }
  bool IsPaused() const { return m_kWaveTimer.IsStop(); }
  eShootingWaveRotationType GetRotationType() const { return m_kWaveData->m_eRotationType; }

  bool HasPoints() const { return !m_kWaveData->m_vecPoints.empty(); }
  // Where to be in this game frame, from the start on; none where the path has ended and the enemy only glides on.
  std::optional<IVector3> Advance();
  bool IsOver() const { return m_bOver; }
  std::optional<std::int32_t> TakeDueAttack();

 private:
  IVector3 GetPoint(std::int32_t iPoint) const;

  const ShootingWaveData* m_kWaveData = nullptr;
  FrameTimerStop m_kWaveTimer;
  std::int32_t m_iWavePoint = 0, m_iWaveCount = 1;  // the piece of the path, and how many there are
  IFloat m_fOneWavePointDuration;
  std::size_t m_uNextAttack = 0;
  bool m_bOver = false;
};

}  // namespace client
