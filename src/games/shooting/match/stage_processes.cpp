/*
 * Steps the three timed passages between the parts of a match: the heroes' walk in, the boss's
 * approach and the change of stage. Their OnProcess methods return true as long as there is more
 * to do. The manager's work is done in callbacks, called at the end of the walk and the approach
 * but in the middle of the change.
 */
#include "games/shooting/match/stage_processes.h"

#include "games/shooting/track/chunk_player.h"

namespace client {

// --- the way in ---

void ProcessShootingStart::OnStart() {
  m_kTimer.Reset();
  // Nobody has to walk, so the match goes on at once.
  if (m_listActor.empty()) OnEnd();
}

bool ProcessShootingStart::OnProcess() {
  for (const auto& hero : m_listActor) {
    if (!hero) continue;
    hero->DoAnimationLocomotion(true);
    hero->DoAnimationLocomotionSpeed(m_fSpeed);
    hero->SetPosition(hero->GetPosition() + IVector3::Forward * (FrameTimer::ms_fOneFrameTick * m_fSpeed));
  }
  return m_kTimer.GetElapsedTime() < kDuration;
}

void ProcessShootingStart::OnEnd() {
  m_bEnd = true;
  m_funcOnEnd();
}

// --- the boss ---

bool ProcessGotoBossStage::OnProcess() {
  if (!m_kBoss) return false;
  const IFloat distance = m_kBoss->GetPosition().Z;
  if (m_bCheckNear) return distance > ms_fBossStartDistance;
  // The check against the start distance begins a frame after the boss has come near. With a near
  // distance of 30, a boss at Z 40 is waited for, at 30 the flag is set, and at 15 the process
  // ends.
  m_bCheckNear = distance <= m_fNearDistance;
  return true;
}

void ProcessGotoBossStage::OnEnd() {
  m_bEnd = true;
  // The process also ends when the boss is gone, and then no fight may start.
  if (m_kBoss) m_funcOnEnd();
}

// --- the next stage ---

ProcessShootingChangeStage::ProcessShootingChangeStage(PostEffectBase* kTransition, ChunkPlayer* kTrack,
                                                       std::function<void()> funcChangeStage,
                                                       std::function<void()> funcStartStage)
    : m_kTransition(kTransition),
      m_kTrack(kTrack),
      m_funcChangeStage(std::move(funcChangeStage)),
      m_funcStartStage(std::move(funcStartStage)) {}

void ProcessShootingChangeStage::GoTo(Step eStep) {
  m_iStep = eStep;
  m_kTimer.Reset();
}

void ProcessShootingChangeStage::SetCutOff(float fCutOff) {
  if (!m_kTransition) return;
  m_kTransition->curAmount = fCutOff;
  // At zero the effect is switched off altogether. Without a transition the steps keep their
  // times, just with no picture.
  m_kTransition->setEnabled(fCutOff > 0);
}

bool ProcessShootingChangeStage::OnProcess() {
  constexpr IFloat kDelay = IFloat::iTwo, kEffectDuration = IFloat::iTwo, kCoveredTime = IFloat::iHalf;
  const IFloat elapsed = m_kTimer.GetElapsedTime();
  // The part of the effect's time that has passed: half a second of two gives 0.25.
  const float share = (elapsed / kEffectDuration).AsFloat();
  switch (m_iStep) {
    case Step::Wait:
      if (elapsed >= kDelay) GoTo(Step::Cover);
      break;
    case Step::Cover:
      if (elapsed < kEffectDuration) {
        SetCutOff(share);
        break;
      }
      SetCutOff(1);
      GoTo(Step::Covered);
      // The track stands still while its pieces are replaced, and the change is made only with the
      // picture fully covered.
      if (m_kTrack) m_kTrack->Pause();
      m_funcChangeStage();
      break;
    case Step::Covered:
      if (elapsed <= kCoveredTime) break;
      if (m_kTrack) m_kTrack->Resume();
      GoTo(Step::Uncover);
      // Play begins as the picture starts to open, two seconds before it is clear.
      m_funcStartStage();
      break;
    case Step::Uncover:
      if (elapsed < kEffectDuration) {
        SetCutOff(1 - share);
        break;
      }
      SetCutOff(0);
      GoTo(Step::Done);
      break;
    case Step::Done:
      return false;
  }
  return true;
}

}  // namespace client
