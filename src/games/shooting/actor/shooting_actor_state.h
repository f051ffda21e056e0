#pragma once

#include <utility>

#include "engine/core/recycled.h"
#include "lockstep/process_base.h"

namespace client {

// What an actor is about. Its end names the next state; who cuts it short with another one doesn't hear of its end.
template <class Actor>
class ShootingActorState : public ProcessBase, public engine::Recycled {
 public:
  explicit ShootingActorState(Actor& kActor) : m_kActor(kActor) {}
  void OnStart() override {}
  bool OnProcess() override { return true; }
  void OnEnd() override {
    m_bEnd = true;
    Finish();
  }

 protected:
  virtual void Finish() {}

  Actor& m_kActor;
};

// Lasts until the game frame after its first one.
template <class Actor>
class ShortActorState : public ShootingActorState<Actor> {
 public:
  using ShootingActorState<Actor>::ShootingActorState;
  bool OnProcess() override { return std::exchange(m_bIsFirstTick, false); }

 private:
  bool m_bIsFirstTick = true;
};

}  // namespace client
