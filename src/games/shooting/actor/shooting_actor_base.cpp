/*
 * Carries an actor through spawning, simulation, death and despawning. A step runs the animation,
 * the current state and the timed processes, and then refreshes the place where others meet the
 * actor. ChangeState swaps the process of the state and hands the new state to the actor's
 * colliders, which also enter and leave ShootingField together with it. The movement helpers take
 * height and speed of the ground from TrackMotion.
 */
#include "games/shooting/actor/shooting_actor_base.h"

#include <utility>

#include "engine/animation/clip_player.h"
#include "engine/scene/description.h"
#include "games/shooting/actor/shooting_ani_states.h"
#include "games/shooting/actor/shooting_camera.h"
#include "games/shooting/actor/shooting_collider.h"
#include "games/shooting/actor/shooting_field.h"
#include "games/shooting/actor/shooting_fx_player.h"
#include "games/shooting/actor/simple_material_control.h"
#include "games/shooting/track/track_motion.h"
#include "lockstep/actor/animation_controller.h"
#include "lockstep/state_hash.h"

namespace client {

void ShootingActorBase::describe(engine::Description& d) {
  Actor::describe(d);
  using C = ShootingActorBase;
  d.field("m_iCollisionRadius", &C::m_iCollisionRadius).field("m_eCollisionShape", &C::m_eCollisionShape);
  d.field("m_eActorType", &C::m_eActorType).field("m_eTeam", &C::m_eTeam);
  d.field("m_strDeadPhase", &C::m_strDeadPhase);
  d.field("m_iDeadPhaseValidDifficulty", &C::m_iDeadPhaseValidDifficulty);
  d.field("m_strDeadFXName", &C::m_strDeadFXName).field("m_transDeadFXPosition", &C::m_transDeadFXPosition);
  d.field("m_objRider", &C::m_objRider).field("m_listFX", &C::m_listFX);
  d.field("m_listFXAttachTarget", &C::m_listFXAttachTarget).field("m_kEffectAnimations", &C::m_kEffectAnimations);
  d.field("m_bArmorBreaker", &C::m_bArmorBreaker).field("m_fLimitDamageFromAttack", &C::m_fLimitDamageFromAttack);
}

// --- its life ---

void ShootingActorBase::onCreate() {
  // From hundredths to units: 150 becomes about 1.5.
  m_fCollisionRadius = IFloat::Create(m_iCollisionRadius) * IFloat::ZeroDot01;
  // Kept negative because TakenFrom compares it with an HP change, which is below 0 for damage. A
  // limit of 30 becomes -30, and 0 means no limit.
  m_fLimitDamage = -IFloat::Create(m_fLimitDamageFromAttack);
  if (m_transDeadFXPosition) m_vecDeadFXPos = IVector3::Create(m_transDeadFXPosition->localPosition());
  for (ShootingCollider* collider : object().allBelow<ShootingCollider>(engine::Include::Inactive)) {
    // A collider is an actor too and is found by its own search. In its own list it would be
    // entered in the field twice and be handed its own changes of state.
    if (collider != static_cast<Component*>(this)) m_arrCollider.emplace_back(collider);
  }
  Actor::onCreate();
}

void ShootingActorBase::LogicInit(const IVector3& vCreatePos, IFloat fCreateRotY) {
  Actor::LogicInit(vCreatePos, fCreateRotY);
  m_fRotationZ = IFloat::Zero;
  // Actors are used again, so the owner and attacker of an earlier life must not get the credit in
  // this one.
  m_kOwnerActor.reset();
  m_kLastAttacker.reset();
}

void ShootingActorBase::SpawnInit() {
  // Remembers the maximum at this moment, so m_iMaxHP has to be set before SpawnInit.
  m_iMaxHPValue = m_iMaxHP;
  SetCollision();
  m_kSpawnTimer.Reset();
  m_vecVelocity = IVector3::Zero;
  m_bDrop = false;
  if (!m_bExistAnimation) return;
  InitAnimationState(false);
  if (aniProperty) aniProperty->_bFly = !m_bIsLanding;
}

void ShootingActorBase::OnSpawn() {
  SpawnInit();
  SetFXOnActive(true);  // its last death has switched them off
  m_bInScreen = false;
  ShootingField& field = ShootingField::current();
  field.OnSpawnActor(*this);
  for (const auto& collider : m_arrCollider) {
    collider->InitColliderData(*this);
    field.OnSpawnActor(*collider);
  }
}

void ShootingActorBase::CallOnDespawn() {
  // Emptied before the call, so the callback runs once although both DoDead and OnDespawnBegin
  // come here. It may also set a new callback, which then stays.
  if (const auto call = std::exchange(m_funcOnDespawn, {})) call(*this);
}

void ShootingActorBase::OnDespawnBegin() { CallOnDespawn(); }

void ShootingActorBase::OnDespawn() {
  ShootingField& field = ShootingField::current();
  field.OnDespawnActor(*this);
  for (const auto& collider : m_arrCollider) field.OnDespawnActor(*collider);
  if (m_bExistAnimation) InitAnimationState(true);
  // Blinking may have left the model hidden; OnEnd shows it again and marks the process as ended.
  if (!m_kProcessInvalid.IsEnd()) m_kProcessInvalid.OnEnd();
}

void ShootingActorBase::DoDead() {
  CallOnDespawn();
  ShootingFXPlayer::Instance().PlayFX(m_strDeadFXName, m_vPosition + m_vecDeadFXPos, GetRotation());
  SetFXOnActive(false);
  // Only a player's body scores. DoDamage has already put the body that sent a bullet in the
  // bullet's place, so a kill by bullet counts for its sender.
  const ShootingActorBase* killer = m_kLastAttacker.get();
  if (killer && killer->m_eTeam == eTeam::Player && killer->m_eActorType == eActorType::Actor &&
      killer->m_iPlayerID >= 0 && m_iDeadScore > 0) {
    ShootingField::current().AddUserScore(killer->m_iPlayerID, m_iDeadScore);
  }
}

void ShootingActorBase::PlayDeadPhase() {
  // The difficulty is a lower bound: with 3 set, difficulty 2 leaves no burst and 3 does.
  if (m_strDeadPhase.empty() || ShootingField::ms_iDeployDifficulty < m_iDeadPhaseValidDifficulty) return;
  ShootingField::current().SpawnDeadPhase(m_strDeadPhase, *this);
}

void ShootingActorBase::AddState(StateHash& kHash) const {
  Actor::AddState(kHash);
  kHash.Add(static_cast<std::int64_t>(m_eState));
  kHash.Add(m_iHP);
  kHash.Add(m_vecVelocity);
}

// --- states ---

void ShootingActorBase::ChangeState(eActorState eState, bool bForce, bool bPrevCallEnd) {
  // With bForce the same state starts afresh.
  if (!bForce && eState == m_eState) return;
  // The old process is dropped in either case; bPrevCallEnd only decides whether its End runs
  // first.
  if (bPrevCallEnd) m_kActorState.End();
  m_kActorState.Drop();
  // Set before the colliders are told and the new process is made and started, so that what they
  // call already sees the new state.
  m_eState = eState;
  for (const auto& collider : m_arrCollider) collider->ChangeState(eState);
  m_kActorState.Start(CreateState(eState));
}

void ShootingActorBase::Simulate() {
  if (m_animation) m_animation->Simulate();
  m_kActorState.Step();
  UpdateAnimationState();
  m_kProcessInvalid.Step();
  m_kProcessColorChange.Step();
  m_kProcessFade.Step();
  // A dead actor meets nobody, so the place where others would meet it needn't follow.
  if (GetMaxHP() >= IFloat::Zero && GetHP() <= IFloat::Zero && m_eState != eActorState::Escape) return;
  // Comes last because the state's step may have moved the actor. Those with a maximum below 0 get
  // here whatever their HP.
  SetCollision();
}

// --- movement ---

IFloat ShootingActorBase::GetSpeed(bool bIgnoreChunkSpeed) const {
  return bIgnoreChunkSpeed ? m_fSpeed : TrackMotion::Now().m_fSpeed + m_fSpeed;
}

IFloat ShootingActorBase::GetLandPosY() { return TrackMotion::Now().GetPositionY() + ms_fLandingPosOffsetY; }

void ShootingActorBase::StayOnTrack() {
  m_vPosition.Y = GetLandPosY();
  // The track runs towards negative Z: at speed 10 and a tick of 0.05 the actor goes back by 0.5.
  m_vPosition.Z -= TrackMotion::Now().m_fSpeed * FrameTimer::ms_fOneFrameTick;
}

bool ShootingActorBase::ComesToRest() {
  const IFloat ground = GetLandPosY();
  if (m_vPosition.Y > ground) return false;
  m_vPosition.Y = ground;
  // With a count of 2 the body bounces on its first two landings and rests on the third. The count
  // is then -1, so it must be set anew before another fall.
  if (m_iBoundCount-- > 0) {
    // The negative factor turns the fall into a rise, while the sideways speed is halved.
    m_vecVelocity = {m_vecVelocity.X * IFloat::iHalf, m_vecVelocity.Y * -IFloat::Zero2,
                     m_vecVelocity.Z * IFloat::iHalf};
    return false;
  }
  m_bIsLanding = true;
  return true;
}

IFloat ShootingActorBase::GetYaw(const IVector3& vDir) {
  // Height is left out, so a direction straight up or down counts as none and gives 0.
  IVector3 way{vDir.X, IFloat::Zero, vDir.Z};
  return way.IsZero() ? IFloat::Zero : IQuaternion::LookRotation(way).ToEulerAngles().Y;
}

std::optional<IFloat> ShootingActorBase::GetYawToNearActor(const IVector3& vFrom, eTeam eTeam) {
  const ShootingActorBase* target = ShootingField::current().FindNearActor(eActorType::Actor, vFrom, eTeam);
  if (target == nullptr) return std::nullopt;
  // The target's collision position is already projected to the ground, so vFrom is projected the
  // same way before the two are compared.
  return GetYaw(target->GetCollisionPos() - ShootingCamera::GetPositionFromHeight(vFrom));
}

// Takes the short way round. An actor that turns on and on may have angles beyond a full circle.
IFloat ShootingActorBase::LerpAngle(IFloat fFrom, IFloat fTo, IFloat fTime) {
  // Adds a full circle to the smaller angle. From 350 to 10 the target becomes 370, and halfway
  // lies 360 instead of 180.
  const auto raise = [&] { (fFrom < fTo ? fFrom : fTo) += IFloat::MaxDeg; };
  // Exactly half a circle is raised once, here. The loop must leave that case alone: 0 and 180
  // become 360 and 180, again half a circle apart, and it would never finish.
  if (IFloat::Abs(fFrom - fTo) >= IFloat::HalfMaxDeg) raise();
  while (IFloat::Abs(fFrom - fTo) > IFloat::HalfMaxDeg) raise();
  return IFloat::Lerp(fFrom, fTo, fTime);
}

// --- its look ---

SimpleMaterialControl* ShootingActorBase::GetMatController() {
  // Looked up on first use and then kept. While there is no "Model" the result is null, and the
  // next call searches again.
  if (!m_kMatController) {
    if (engine::SceneObject* model = object().find("Model"))
      m_kMatController = model->getOrAdd<SimpleMaterialControl>();
  }
  return m_kMatController.get();
}

void ShootingActorBase::SetFXOnActive(bool bActive) const {
  for (const auto& effect : m_listFX) {
    if (effect) effect->setActive(bActive);
  }
}

bool ShootingActorBase::PlayEffectAni(std::string_view strClip, std::int32_t iIndex) const {
  // A negative index turns into a huge one, so the single comparison with the size refuses it too.
  const auto place = static_cast<std::size_t>(iIndex);
  return place < m_kEffectAnimations.size() && m_kEffectAnimations[place] && m_kEffectAnimations[place]->play(strClip);
}

void ShootingActorBase::EffectAniObjectShow(bool bShow, std::int32_t iIndex) const {
  const auto place = static_cast<std::size_t>(iIndex);
  if (place < m_kEffectAnimations.size() && m_kEffectAnimations[place]) {
    m_kEffectAnimations[place]->object().setActive(bShow);
  }
}

engine::SceneObject* ShootingActorBase::GetFXAttachTarget(std::int32_t iIndex) const {
  const auto place = static_cast<std::size_t>(iIndex);
  return place < m_listFXAttachTarget.size() ? m_listFXAttachTarget[place].get() : nullptr;
}

void ShootingActorBase::InitAnimationState(bool bInitState) {
  Actor::InitAnimationState(bInitState);
  // Must come before DoAnimationState, since GetAniStateBase makes no state without the property.
  PrepareAniProperty<ShootingAniStateProperty>();
  if (bInitState) DoAnimationState(eActorAnimationState::ACTOR_ANISTATE_IDLE);
}

ShootingAniStateProperty* ShootingActorBase::GetShootingAniProperty() const {
  // The cast is unchecked and relies on InitAnimationState having prepared this very type; null
  // stays null.
  return static_cast<ShootingAniStateProperty*>(aniProperty.get());
}

void ShootingActorBase::DoAnimationPhaseIndex(std::int32_t iIndex) {
  if (ShootingAniStateProperty* property = GetShootingAniProperty()) property->_iPhaseIndex = iIndex;
}

std::unique_ptr<ActorAniStateBase> ShootingActorBase::GetAniStateBase(eActorAnimationState eState) {
  ShootingAniStateProperty* property = GetShootingAniProperty();
  return property ? CreateShootingAniState(eState, *property, *this) : nullptr;
}

}  // namespace client
