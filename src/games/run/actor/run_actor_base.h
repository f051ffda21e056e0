#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "games/run/actor/runner_base.h"
#include "games/run/data/run_types.h"
#include "lockstep/actor/actor.h"
#include "lockstep/process_slot.h"

namespace engine {
class Renderer;
struct Color;
}  // namespace engine

namespace client {

class MaterialControl;
class RunActorProcessBase;

// What moves in the run game: the blocks of a track, and the models of its runner.
class RunActorBase : public Actor {
 public:
  static void describe(engine::Description& d);
  void onCreate() override;

  void Init() override {}
  void LogicInit(const IVector3& vCreatePos, IFloat fCreateRotY) override;
  void SpawnInit() override { InitAnimationState(false); }
  void Simulate() override;
  void InitAnimationState(bool bInitState) override;
  void AddState(StateHash& kHash) const override;

  virtual void OnSpawn();
  virtual void OnDespawn();
  eRunActorState GetState() const { return m_eState; }
  void ChangeState(eRunActorState eState, bool bForce = false);

  void SetPlayer(RunnerBase* kPlayer) { m_kPlayer = kPlayer; }
  RunnerBase* GetPlayer() const { return m_kPlayer; }  // whose track it is on; none: it is on all

  void SetAlpha(float fAlpha) const;
  void SetAmbientColor(const engine::Color& kColor) const;
  void SetVisible(bool bVisible) const;
  void SetTopmost(bool bTopmost) const;  // in front of the track

 protected:
  virtual std::unique_ptr<ProcessBase> CreateState(eRunActorState /*eState*/) { return nullptr; }
  std::unique_ptr<ActorAniStateBase> GetAniStateBase(eActorAnimationState eState) override;

  RunnerBase* m_kPlayer = nullptr;  // lives as long as the match

 private:
  void EndProcess() const;

  engine::Ref<engine::Renderer> MainRenderer;  // what is drawn in front; none: all
  std::int32_t MainMaterialIndex = 0;
  engine::Ref<MaterialControl> m_kMaterialControl;
  std::vector<RunActorProcessBase*> m_listProcess;  // on its own object
  eRunActorState m_eState = eRunActorState::None;
  ProcessSlot m_kActorState;
};

}  // namespace client
