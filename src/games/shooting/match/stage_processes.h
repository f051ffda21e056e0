/*
 * Declares the processes that carry a match over its breaks, each keeping its own progress and the
 * functions to call on the way. The walk and the approach call theirs in OnEnd; the change of
 * stage has no OnEnd of its own and calls two from its steps. Actors, track and effect are held by
 * references that OnProcess tests before use.
 */
#pragma once

#include <functional>
#include <vector>

#include "engine/core/ref.h"
#include "fixed/frame_timer.h"
#include "foundation/scene/image_effects.h"
#include "games/shooting/actor/shooting_field.h"
#include "games/shooting/hero/shooting_player.h"
#include "lockstep/process_invoke.h"

// What leads a match from one stage to the next.
namespace client {

class ChunkPlayer;

// The heroes walk in.
class ProcessShootingStart : public ProcessBase {
 public:
  using Heroes = std::vector<engine::Ref<ShootingPlayer>>;

  ProcessShootingStart(Heroes listActor, IFloat fDistance, std::function<void()> funcOnEnd)
      : m_listActor(std::move(listActor)), m_fSpeed(fDistance / kDuration), m_funcOnEnd(std::move(funcOnEnd)) {}
  void OnStart() override;
  bool OnProcess() override;
  void OnEnd() override;

 private:
  // The distance is divided by this for the speed, and the walk lasts as long: 6 units in one
  // second are walked at 6 a second.
  static constexpr IFloat kDuration = IFloat::iOne;

  Heroes m_listActor;
  IFloat m_fSpeed;
  std::function<void()> m_funcOnEnd;
  FrameTimer m_kTimer;
};

// The track brings the boss near.
class ProcessGotoBossStage : public ProcessBase {
 public:
  // Compared with the boss's Z alone, so the place towards which the track brings him counts from
  // Z zero.
  static constexpr IFloat ms_fBossStartDistance = IFloat::Create(15);

  ProcessGotoBossStage(ShootingActorBase& kBoss, IFloat fNearDistance, std::function<void()> funcOnEnd)
      : m_kBoss(&kBoss), m_fNearDistance(fNearDistance), m_funcOnEnd(std::move(funcOnEnd)) {}
  void OnStart() override {}
  bool OnProcess() override;
  void OnEnd() override;

 private:
  engine::Ref<ShootingActorBase> m_kBoss;
  IFloat m_fNearDistance;
  // Once set it stays set, and from then on only the start distance counts.
  bool m_bCheckNear = false;
  std::function<void()> m_funcOnEnd;
};

// The stage changes behind a covered picture.
class ProcessShootingChangeStage : public ProcessBase {
 public:
  ProcessShootingChangeStage(PostEffectBase* kTransition, ChunkPlayer* kTrack, std::function<void()> funcChangeStage,
                             std::function<void()> funcStartStage);
  // The first wait counts from the process's start, not from its making.
  void OnStart() override { m_kTimer.Reset(); }
  bool OnProcess() override;

 private:
  // Gone through in this order, with no way back.
  enum class Step { Wait, Cover, Covered, Uncover, Done };
  void GoTo(Step eStep);
  void SetCutOff(float fCutOff);

  engine::Ref<PostEffectBase> m_kTransition;
  engine::Ref<ChunkPlayer> m_kTrack;
  std::function<void()> m_funcChangeStage, m_funcStartStage;
  FrameTimer m_kTimer;
  Step m_iStep = Step::Wait;
};

// Calls a function after a time, but not while the match is between two stages.
class ProcessInvokeInPlay : public ProcessInvoke {
 public:
  using ProcessInvoke::ProcessInvoke;
  // Stays while the time isn't up or the field isn't in play. If the time runs out during a change
  // of stage, the call comes once play is on again.
  bool OnProcess() override { return ProcessInvoke::OnProcess() || !ShootingField::current().IsPlaying(); }
};

}  // namespace client
