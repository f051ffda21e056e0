/*
 * Gives a prop its effects on the avatars that use it and on itself. Each behavior reacts to
 * avatars attaching, detaching or acting, and those with lasting movement go on in onFrame or
 * onLate. Effects on a single avatar run for each one that attaches, while movement, sound and
 * events of the prop as a whole depend on bFirstActor and bLastActor, so further riders don't
 * restart them. Behaviors reach the prop through m_kProp and check it before use; they share no
 * other state.
 */
#include "village/props/local_prop_behaviors.h"

#include "engine/animation/clip_player.h"
#include "engine/core/clock.h"
#include "engine/scene/description.h"
#include "engine/scene/scene_object.h"
#include "village/actors/mmo_actor_player.h"

namespace client {

using engine::Description;
using engine::SceneObject;

// --- avatars ---

void MMOLocalPropBehavior_ChangeActorAniState::describe(Description& d) {
  d.field("aniState", &MMOLocalPropBehavior_ChangeActorAniState::aniState);
}

void MMOLocalPropBehavior_ChangeActorAniState::OnActorAttach(MMOActorPlayer& kActor, SceneObject&, bool) {
  kActor.ChangeAniState(aniState, true);
}

void MMOLocalPropBehavior_ChangeActorAniState::OnActorEndAction(MMOActorPlayer& kActor) {
  // An action has its own animation, so the pose has to be set again after it.
  kActor.ChangeAniState(aniState, true);
}

void MMOLocalPropBehavior_DoForce::describe(Description& d) {
  using B = MMOLocalPropBehavior_DoForce;
  d.field("pitch", &B::pitch).field("power", &B::power);
  d.field("dragPower", &B::dragPower).field("useGravity", &B::useGravity);
}

void MMOLocalPropBehavior_DoForce::OnActorAttach(MMOActorPlayer& kActor, SceneObject& kPlayPos, bool) {
  // The direction is that of the seat, not of the avatar, so turning the seat in the scene aims
  // the throw.
  kActor.DoForce(kPlayPos.forward(), pitch, power, dragPower, useGravity);
  if (m_kProp) m_kProp->PlaySound(MMOLocalProp::kGetOn, false);
}

void MMOLocalPropBehavior_PlaceActor::describe(Description& d) {
  using B = MMOLocalPropBehavior_PlaceActor;
  d.field("applyRotation", &B::applyRotation).field("rotationSpeed", &B::rotationSpeed);
}

// Shown in this frame: the seat has moved already.
void MMOLocalPropBehavior_PlaceActor::onLate() {
  if (!m_kProp) return;
  for (const auto& [actor, seat] : m_kProp->GetActors()) {
    if (!actor || !seat) continue;
    engine::Vec3 place = seat->position();
    // While jumping, the avatar keeps its own height and follows the seat only sideways; otherwise
    // the jump would be pressed flat onto the seat.
    if (actor->IsJump()) place.y = actor->GetRenderPos().y;
    actor->SetPosImm3(place);
    if (!applyRotation) continue;
    // At a speed of 5 and a frame of 0.02 s the share is 0.1, a tenth of the angle still left, so
    // the turn slows down as it nears the seat's rotation.
    const float share = rotationSpeed > 0 ? rotationSpeed * engine::Clock::current().deltaTime() : 1;
    actor->SetRotImm3(engine::slerp(actor->GetRotation(), seat->rotation(), share));
  }
}

void MMOLocalPropBehavior_RotateActor::describe(Description& d) {
  using B = MMOLocalPropBehavior_RotateActor;
  d.field("speed", &B::speed).field("pauseWhileActorPlayingAction", &B::pauseWhileActorPlayingAction);
}

void MMOLocalPropBehavior_RotateActor::OnActorAttach(MMOActorPlayer&, SceneObject&, bool bFirstActor) {
  if (m_kProp && bFirstActor) m_kProp->PlaySound(MMOLocalProp::kTurning, true);
}

void MMOLocalPropBehavior_RotateActor::OnActorDetach(MMOActorPlayer&, bool bLastActor) {
  if (m_kProp && bLastActor) m_kProp->StopSound();
}

void MMOLocalPropBehavior_RotateActor::OnActorStartAction(MMOActorPlayer& kActor) {
  // Matters only where the turning pauses for actions: the avatar then faces as its seat does,
  // provided the prop uses seat rotations.
  if (!pauseWhileActorPlayingAction || !m_kProp || !m_kProp->usePlayPosRotation) return;
  if (const SceneObject* seat = m_kProp->GetSeatOf(kActor)) kActor.SetTargetRot(seat->rotation());
}

void MMOLocalPropBehavior_RotateActor::onLate() {
  if (!m_kProp) return;
  // Scaled by the frame time: 90 degrees a second make 1.8 degrees in 0.02 s. All riders get the
  // same turn.
  const engine::Quat turn = engine::fromEuler(speed * engine::Clock::current().deltaTime());
  for (const auto& seat : m_kProp->GetActors()) {
    // An avatar in the middle of an action is skipped and turns on from where it stopped once the
    // action is over.
    if (!seat.kActor || (pauseWhileActorPlayingAction && seat.kActor->IsPlayingActionAni())) continue;
    SceneObject& view = seat.kActor->GetViewTransform();
    // Multiplied from the right, so the turn is about the view's own axes.
    view.setLocalRotation(view.localRotation() * turn);
  }
}

// --- the prop ---

void MMOLocalPropBehavior_PlayAnimation::describe(Description& d) {
  using B = MMOLocalPropBehavior_PlayAnimation;
  d.field("animation", &B::animation).field("fadeLength", &B::fadeLength);
  d.field("idleClip", &B::idleClip).field("playClip", &B::playClip).field("endClip", &B::endClip);
}

void MMOLocalPropBehavior_PlayAnimation::OnActorAttach(MMOActorPlayer&, SceneObject&, bool bFirstActor) {
  if (!bFirstActor) return;
  if (animation) animation->crossFade(playClip, fadeLength);
  if (m_kProp) m_kProp->PlaySound(MMOLocalProp::kGetOn, false);
}

void MMOLocalPropBehavior_PlayAnimation::OnActorDetach(MMOActorPlayer&, bool bLastActor) {
  if (!bLastActor || !animation) return;
  // With an end clip, idle is queued behind it; fading to idle at once would cut the end off.
  // Without one the prop goes straight to idle.
  if (animation->hasClip(endClip)) {
    animation->crossFade(endClip, fadeLength);
    animation->queueCrossFade(idleClip, fadeLength);
  } else {
    animation->crossFade(idleClip, fadeLength);
  }
  if (m_kProp) m_kProp->StopSound();
}

void MMOLocalPropBehavior_Rotate::describe(Description& d) {
  using B = MMOLocalPropBehavior_Rotate;
  d.field("target", &B::target).field("maxSpeed", &B::maxSpeed).field("accel", &B::accel);
}

void MMOLocalPropBehavior_Rotate::onCreate() {
  // This override replaces the base's onCreate, so the base has to be called for its own setup.
  MMOLocalPropBehavior::onCreate();
  if (!target) target = &object();
}

void MMOLocalPropBehavior_Rotate::OnActorAttach(MMOActorPlayer&, SceneObject&, bool bFirstActor) {
  if (!bFirstActor) return;
  // Starts from a standstill even if the prop is still running out from the last rider.
  m_fSpeed = 0;
  m_eState = State::Playing;
  if (m_kProp) m_kProp->PlaySound(MMOLocalProp::kTurning, true);
}

void MMOLocalPropBehavior_Rotate::OnActorDetach(MMOActorPlayer&, bool bLastActor) {
  if (!bLastActor) return;
  // The speed is left as it is; onFrame brings it down from there.
  m_eState = State::Stopping;
  if (m_kProp) m_kProp->StopSound();
}

void MMOLocalPropBehavior_Rotate::onFrame() {
  if (m_eState == State::None || !target) return;
  const float delta = engine::Clock::current().deltaTime();
  if (m_eState == State::Stopping) {
    m_fSpeed -= accel * delta;
    if (m_fSpeed <= 0) m_eState = State::None;
  } else if (m_fSpeed <= maxSpeed) {
    m_fSpeed += accel * delta;
  }
  target->setLocalRotation(target->localRotation() * engine::angleAxis(m_fSpeed * delta, engine::kUp));
}

// --- the scene ---

void MMOLocalPropBehavior_TriggerEvent::describe(Description& d) {
  using B = MMOLocalPropBehavior_TriggerEvent;
  d.field("onPlay", &B::onPlay).field("onStop", &B::onStop);
}

void MMOLocalPropBehavior_TriggerEvent::OnActorAttach(MMOActorPlayer&, SceneObject&, bool bFirstActor) {
  // onPlay and onStop come in pairs, once for the whole group of riders and not for each of them.
  if (bFirstActor) onPlay.invoke(*this);
}

void MMOLocalPropBehavior_TriggerEvent::OnActorDetach(MMOActorPlayer&, bool bLastActor) {
  if (bLastActor) onStop.invoke(*this);
}

}  // namespace client
