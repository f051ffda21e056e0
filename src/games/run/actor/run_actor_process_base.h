#pragma once

#include "engine/scene/component.h"
#include "fixed/ifloat.h"

namespace client {

class RunActorBase;
class RunnerBase;

// Something that a block does by itself, set on its template: it begins when the block comes. The faster its runner,
// the faster it goes.
class RunActorProcessBase : public engine::Component {
 public:
  void Initialize(RunActorBase& kActor);
  void StartProcess();
  void Process();  // once a game frame
  void EndProcess();
  bool IsProcessing() const { return m_bProcessing; }

 protected:
  virtual void OnStart() {}
  virtual bool OnProcess() = 0;  // false: it is over
  virtual void OnEnd() {}

  IFloat GetElapsedTime() const { return m_fElapsedTime; }
  IFloat GetSpeedMultiplier() const;
  IFloat GetGravityMultiplier() const;

  RunActorBase* m_kActor = nullptr;
  RunnerBase* m_kPlayer = nullptr;

 private:
  bool m_bProcessing = false;
  IFloat m_fElapsedTime;
};

}  // namespace client
