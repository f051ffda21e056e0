/*
 * Gives the actors of the run game their life cycle, animation and look. LogicInit collects the
 * processes on the object and ties them to the actor, OnSpawn starts them, Simulate steps them and
 * OnDespawn ends them. Beside these runs one state process, which ChangeState replaces. Alpha,
 * colour, visibility and depth are passed to a MaterialControl.
 */
#include "games/run/actor/run_actor_base.h"

#include "engine/core/math.h"
#include "engine/render/renderer.h"
#include "engine/scene/description.h"
#include "engine/scene/scene_object.h"
#include "games/run/actor/material_control.h"
#include "games/run/actor/run_actor_ani_states.h"
#include "games/run/actor/run_actor_process_base.h"
#include "games/run/actor/run_field.h"
#include "lockstep/actor/animation_controller.h"
#include "lockstep/state_hash.h"

namespace client {

void RunActorBase::describe(engine::Description& d) {
  Actor::describe(d);
  d.field("MainRenderer", &RunActorBase::MainRenderer).field("MainMaterialIndex", &RunActorBase::MainMaterialIndex);
}

void RunActorBase::onCreate() {
  Actor::onCreate();
  // Added if missing, as the look methods below use it without a check.
  m_kMaterialControl = object().getOrAdd<MaterialControl>();
}

// --- its life ---

void RunActorBase::LogicInit(const IVector3& vCreatePos, IFloat fCreateRotY) {
  Actor::LogicInit(vCreatePos, fCreateRotY);
  // Processes of an earlier life must end before the list is cleared, or their OnEnd wouldn't run.
  EndProcess();
  m_listProcess.clear();
  for (const auto& component : object().components()) {
    if (auto* process = dynamic_cast<RunActorProcessBase*>(component.get())) m_listProcess.push_back(process);
  }
  // Initialize copies the actor's player, so SetPlayer must come before LogicInit.
  for (RunActorProcessBase* process : m_listProcess) process->Initialize(*this);
}

void RunActorBase::OnSpawn() {
  SpawnInit();
  for (RunActorProcessBase* process : m_listProcess) process->StartProcess();
  RunField::current().OnSpawnActor(*this);
}

void RunActorBase::OnDespawn() {
  // The field is told first, before the animation is reset and the processes end.
  RunField::current().OnDespawnActor(*this);
  InitAnimationState(true);
  EndProcess();
}

void RunActorBase::EndProcess() const {
  for (RunActorProcessBase* process : m_listProcess) process->EndProcess();
}

void RunActorBase::ChangeState(eRunActorState eState, bool bForce) {
  if (!bForce && eState == m_eState) return;
  // The old process is dropped before the new one is made, and m_eState is already new when
  // CreateState runs.
  m_kActorState.Drop();
  m_eState = eState;
  m_kActorState.Start(CreateState(eState));
}

void RunActorBase::Simulate() {
  if (m_animation) m_animation->Simulate();
  // The state process steps before UpdateAnimationState, so what it changes can count in the same
  // step.
  m_kActorState.Step();
  UpdateAnimationState();
  for (RunActorProcessBase* process : m_listProcess) process->Process();
}

void RunActorBase::AddState(StateHash& kHash) const {
  Actor::AddState(kHash);
  kHash.Add(static_cast<std::int64_t>(m_eState));
}

// --- its movements ---

void RunActorBase::InitAnimationState(bool bInitState) {
  Actor::InitAnimationState(bInitState);
  // GetAniStateBase returns null while aniProperty is missing, so the property is prepared before
  // idle is asked for.
  PrepareAniProperty<ActorAniStateGlobalProperty>();
  if (bInitState) DoAnimationState(eActorAnimationState::ACTOR_ANISTATE_IDLE);
}

std::unique_ptr<ActorAniStateBase> RunActorBase::GetAniStateBase(eActorAnimationState eState) {
  return aniProperty ? CreateRunActorAniState(eState, *aniProperty) : nullptr;
}

// --- its look ---

void RunActorBase::SetAlpha(float fAlpha) const { m_kMaterialControl->SetAlpha(fAlpha); }
void RunActorBase::SetAmbientColor(const engine::Color& kColor) const { m_kMaterialControl->SetAmbientColor(kColor); }
void RunActorBase::SetVisible(bool bVisible) const { m_kMaterialControl->SetVisible(bVisible); }

void RunActorBase::SetTopmost(bool bTopmost) const {
  constexpr int RENDER_QUEUE_DEFAULT = 3000, RENDER_QUEUE_TOPMOST = 3100;
  const auto test = bTopmost ? MaterialControl::Always : MaterialControl::LessOrEqual;
  if (MainRenderer) {
    m_kMaterialControl->SetZTest(test, *MainRenderer, MainMaterialIndex);
  } else {
    m_kMaterialControl->SetZTest(test);
  }
  // The queue changes on all materials, even when only the main one gets the depth test. Turning
  // topmost off sets 3000, whatever queue they had before.
  m_kMaterialControl->SetRenderQueue(bTopmost ? RENDER_QUEUE_TOPMOST : RENDER_QUEUE_DEFAULT);
}

}  // namespace client
