/*
 * Ties a runner's model to its player and picks its animation states. Initialize sets the player,
 * InitAnimationState hands him to the property that the states share, and GetAniStateBase builds
 * states from that property. A separate listener turns step events of the animation into sounds.
 */
#include "games/run/runner/run_hero.h"

#include "engine/scene/scene_object.h"
#include "foundation/game_util.h"
#include "games/run/actor/run_sounds.h"
#include "games/run/runner/run_hero_ani_states.h"
#include "games/run/runner/run_player.h"

namespace client {

using State = eActorAnimationState;

void RunHero::Initialize(RunPlayer& kPlayer) {
  m_kRunner = &kPlayer;
  SetPlayer(&kPlayer);
  object().setParent(&kPlayer.object(), engine::Keep::Local);
  LogicInit(kPlayer.GetPosition(), RunPlayer::kRotationY);
}

void RunHero::OnSpawn() {
  RunActorBase::OnSpawn();
  DoAnimationState(State::ACTOR_ANISTATE_LOCOMOTION);
}

void RunHero::InitAnimationState(bool bInitState) {
  PrepareAniProperty<RunHeroAniStateProperty>();
  // Must be set before the first state is made, since its constructor dereferences the player.
  static_cast<RunHeroAniStateProperty&>(*aniProperty)._kPlayer = m_kRunner;
  if (bInitState) DoAnimationState(State::ACTOR_ANISTATE_LOCOMOTION);
}

std::unique_ptr<ActorAniStateBase> RunHero::GetAniStateBase(State eState) {
  if (!aniProperty) return nullptr;
  auto state = CreateRunHeroAniState(eState, static_cast<RunHeroAniStateProperty&>(*aniProperty));
  // Kinds without a state of the runner's own fall back on those of the base class.
  return state ? std::move(state) : RunActorBase::GetAniStateBase(eState);
}

bool RunHero::DoAnimationSkill(const RunSkill& kSkill) {
  // Stored before the state is asked for, because the skill state copies the pointer when it is
  // made.
  if (aniProperty) static_cast<RunHeroAniStateProperty&>(*aniProperty)._kSkill = &kSkill;
  return DoAnimationState(State::ACTOR_ANISTATE_SKILL);
}

bool RunHero::IsCurClipOver() const {
  const ActorAniStateBase* state = GetCurAniState();
  return state == nullptr || state->IsCurClipOver();
}

engine::SceneObject& RunHero::GetModel() const {
  engine::SceneObject* model = GameUtil::FindChildByName("Model", &object(), false);
  // A model without such a child stands for itself, so there is always a place for effects.
  return model ? *model : object();
}

// --- steps ---

RunHeroAnimationEvent::RunHeroAnimationEvent() {
  Answer("_PlaySFX_Footstep", &RunHeroAnimationEvent::_PlaySFX_Footstep);
}

void RunHeroAnimationEvent::_PlaySFX_Footstep(const AnimationEventData& kData) {
  const auto* hero = object().getAbove<RunHero>();
  const RunPlayer* runner = hero ? hero->GetRunner() : nullptr;
  if (runner == nullptr) return;
  const eRunSFXIndex left = runner->IsGiant() ? eRunSFXIndex::Footstep_Giant_Left : eRunSFXIndex::Footstep_Left;
  // The event's number is added to the left foot's entry: 0 plays that one, 1 the next.
  RunUtil::PlaySFX(static_cast<eRunSFXIndex>(static_cast<std::int32_t>(left) + kData.intParameter), runner);
}

}  // namespace client
