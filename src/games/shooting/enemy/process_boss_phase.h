#pragma once

#include <cstddef>
#include <optional>
#include <vector>

#include "fixed/frame_timer.h"
#include "fixed/ivector3.h"
#include "games/shooting/data/shooting_rows.h"
#include "lockstep/process_base.h"

namespace client {

class AnimationStateController;
class ShootingBoss;
struct ShootingBossMoveData;

// Plays the steps of a boss's phase, again and again, or once for one that then leaves.
class ProcessBossPhase : public ProcessBase {
 public:
  ProcessBossPhase(ShootingBoss& kActor, const BossPhaseInfo& kPhaseInfo, bool bOneShot)
      : m_kActor(kActor), m_kPhaseInfo(kPhaseInfo), m_bOneShot(bOneShot) {}
  void OnStart() override;
  bool OnProcess() override;
  void Discard() override { ResetPattern(); }
  const PatternData* GetPattern() const { return m_kPatternData; }
  const ShootingBossMoveData* GetMove() const { return m_kMoveData; }

  static IFloat GetAngle(const std::vector<IFloat>& listAngle, IFloat fShare);

 private:
  // Straight to a place, before or in place of a path.
  struct Approach {
    IVector3 vTarget;
    IFloat fDuration;
  };

  bool Begin();
  bool TakeNextStep();  // false where there is none for now
  bool StartMove();
  void StartApproach(const IVector3& vTarget, IFloat fDuration);
  bool ApproachHero();
  void ResetPattern();
  void StartAutoTurret();
  void RunStep();
  bool RunAttack();
  void RunApproach();
  void RunPath();
  void TurnOnPath(const IVector3& vPlace, const IVector3& vVelocity, IFloat fShare);
  void TurnTo(IFloat fAngle);
  AnimationStateController* PlayClip(bool bImm) const;

  ShootingBoss& m_kActor;
  const BossPhaseInfo& m_kPhaseInfo;
  bool m_bOneShot;
  FrameTimer m_kTimer, m_kAutoTurretTimer;
  bool m_bStartDelayOk = false;
  bool m_bBegun = false;
  std::optional<std::size_t> m_uPatternIndex;
  const PatternData* m_kPatternData = nullptr;  // none between two steps
  bool m_bAutoTurretDelayOk = false;
  bool m_bCheckAttackAni = false;
  AnimationStateController* m_kAni = nullptr;
  const ShootingBossMoveData* m_kMoveData = nullptr;
  IVector3 m_vecMoveStartPos;
  std::optional<Approach> m_kApproach;
};

}  // namespace client
