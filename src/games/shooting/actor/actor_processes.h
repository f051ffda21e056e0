#pragma once

#include "engine/core/math.h"
#include "fixed/frame_timer.h"
#include "lockstep/process_base.h"

// What happens to an actor for a while. Each actor has one of each kind; starting it again replaces what is left.
namespace client {

class ShootingActorBase;

class ActorProcess : public ProcessBase {
 public:
  explicit ActorProcess(ShootingActorBase& kActor) : m_kActorBase(kActor) { m_bEnd = true; }
  bool OnProcess() override { return m_kTimer.GetElapsedTime() < m_fDuration; }

 protected:
  void Begin(IFloat fDuration);
  IFloat GetShare() const { return IFloat::DivideOrZero(m_kTimer.GetElapsedTime(), m_fDuration); }

  ShootingActorBase& m_kActorBase;
  FrameTimer m_kTimer;
  IFloat m_fDuration;
};

// Shows a hit.
class ProcessColorChange : public ActorProcess {
 public:
  using ActorProcess::ActorProcess;
  void Play(IFloat fDuration, const engine::Color& kFactor);
  void OnStart() override;
  void OnEnd() override;

 private:
  engine::Color m_kFactor;
};

// Towards a colour; opaque black means a plain fade.
class ProcessFade : public ActorProcess {
 public:
  using ActorProcess::ActorProcess;
  void Play(IFloat fDuration, const engine::Color& kEndColor);
  void OnStart() override {}
  bool OnProcess() override;
  void OnEnd() override;

 private:
  engine::Color m_kEndColor;
};

// Nothing hurts or meets the actor while it runs.
class ProcessInvalid : public ActorProcess {
 public:
  using ActorProcess::ActorProcess;
  void Play(IFloat fDuration, bool bEffect);  // with one it blinks
  void OnStart() override;
  bool OnProcess() override;
  void OnEnd() override;

 private:
  void Show(bool bShow) const;

  bool m_bEffect = false;
  bool m_bVisible = false;
};

}  // namespace client
