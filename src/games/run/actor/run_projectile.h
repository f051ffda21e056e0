#pragma once

#include <string>

#include "engine/animation/curve.h"
#include "games/run/actor/run_block.h"
#include "games/run/data/run_sound_rows.h"

namespace engine {
class ParticleSystem;
}

namespace client {

// An effect that flies from a runner to where a block will come. It only shows the throw: the block comes on the game's
// clock.
class RunProjectile : public engine::Component {
 public:
  IFloat GetDuration() const { return Duration; }
  void Initialize(const KeptBlock& kTarget, engine::Vec3 vTargetPosition, const RunnerBase& kOwner);

  static void describe(engine::Description& d);
  void onCreate() override;
  void onFrame() override;

 private:
  void Arrive();

  IFloat Duration;  // seconds
  engine::Curve CurveY;
  std::string ExplosionFX;
  eRunSFXIndex FireSFX = eRunSFXIndex::None, HitSFX = eRunSFXIndex::None;

  engine::Ref<engine::ParticleSystem> m_kMainParicle;
  const RunnerBase* m_kOwner = nullptr;  // lives as long as the match
  KeptBlock m_kTarget;
  engine::Vec3 m_vStartPosition{0}, m_vTargetPosition{0};
  float m_fElapsedTime = 0, m_fDuration = 1;
  bool m_bIsMoving = false;
};

}  // namespace client
