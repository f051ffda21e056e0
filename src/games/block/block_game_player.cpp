/*
 * Moves and animates the player's avatar, with one routine for each state that ChangeState starts
 * in place of the last. Shoot and XPower pause on m_eStep until it is changed from outside the
 * routine, for instance by the animation event at the end. Turning runs apart from the states:
 * Look sets a target and onFrame approaches it. The launcher is looked up in the avatar's right
 * hand, so weapon calls do nothing until one is held there.
 */
#include "games/block/block_game_player.h"

#include <array>

#include "avatar/mmo_custom_actor.h"
#include "engine/animation/animator.h"
#include "engine/core/random.h"
#include "engine/scene/description.h"
#include "engine/scene/world.h"
#include "foundation/effects/game_fx_player.h"
#include "foundation/sound/sound_manager.h"

namespace client {

namespace {

// Where balls leave a hero's launcher, in its own space
constexpr std::array<engine::Vec3, 5> kFirePos{
    {{0, 0, 0}, {-0.02f, -0.38f, 0.2f}, {-0.011f, -0.29f, 0.208f}, {-0.008f, -0.582f, 0.23f}, {-0.02f, -0.28f, 0.25f}}};

}  // namespace

void BlockGamePlayer::describe(engine::Description& d) {
  using C = BlockGamePlayer;
  d.field("character", &C::character).field("m_kCustomActor", &C::m_kCustomActor).field("animator", &C::animator);
}

void BlockGamePlayer::onCreate() {
  MMOActorBase::onCreate();
  SetViewActor(m_kCustomActor.get());
}

void BlockGamePlayer::SpawnPlayer() {
  object().setActive(true);
  Look(engine::kUp);
  ChangeState(State::Idle);
}

// --- looks ---

void BlockGamePlayer::SetUserCustomData(const MMOUserCustomData& kData) {
  if (!m_viewActor || !character) return;
  m_viewActor->Initialize(kData, false, true);
  // Set after Initialize, so that objects it adds below the avatar get the character's layer as
  // well.
  m_viewActor->object().setLayerBelow(character->layer());
  if (engine::SceneObject* launcher = GetLauncher()) {
    // Clears offset and scale but keeps the launcher's own rotation, which SetWeaponRotation
    // changes by state.
    launcher->setLocalPose(engine::Vec3(0), launcher->localRotation(), engine::Vec3(1));
  }
}

engine::SceneObject* BlockGamePlayer::GetLauncher() const {
  return m_viewActor ? m_viewActor->GetEquipItemObject(eMMOAttachableBone::RightHand) : nullptr;
}

void BlockGamePlayer::SetWeaponRotation(bool bIdle) {
  if (engine::SceneObject* launcher = GetLauncher()) {
    launcher->setLocalEuler(bIdle ? BlockGameConst::WEAPON_IDLE_ROTATION : engine::Vec3(0));
  }
}

engine::SceneObject* BlockGamePlayer::GetFireFXPos() {
  // Made on first use and then kept, so the offset is that of the hero at that moment. As a child
  // of the launcher it follows the hand. Without a launcher or user data the result is null, and
  // the next call tries again.
  if (m_transFireFXPos) return m_transFireFXPos.get();
  engine::SceneObject* launcher = GetLauncher();
  if (launcher == nullptr || !m_kUserData) return nullptr;
  m_transFireFXPos = world().create("Fire_FX_Pos", launcher);
  // kFirePos is indexed by the hero's number, so its order must follow eHeroDefine.
  m_transFireFXPos->setLocalPosition(kFirePos[static_cast<std::size_t>(m_kUserData->GetHero())]);
  return m_transFireFXPos.get();
}

// --- turning ---

void BlockGamePlayer::Look(const engine::Vec3& vForward) {
  // The directions looked at lie in the board's plane, so its normal serves as the up vector; kUp
  // would not do, as it is itself one of those directions.
  targetRotation = engine::lookRotation(vForward, -engine::kForward);
  isRotating = true;
}

void BlockGamePlayer::onFrame() {
  constexpr float kSpeed = 300, kFastSpeed = 1000;  // degrees a second
  constexpr float kTilt = 40;
  constexpr float kClose = 0.1f;
  // A turn is held back while shooting, but isRotating stays set, so it goes on once the state
  // changes.
  if (!isRotating || state == State::Shoot) return;
  // At 60 frames a second the usual speed gives 5 degrees a frame, so a half turn takes 0.6
  // seconds, and 0.18 at the fast one.
  const float step = (m_bFastTurn ? kFastSpeed : kSpeed) * engine::Clock::current().deltaTime();
  currentRotation = engine::rotateTowards(currentRotation, targetRotation, step);
  // Snapping to the target ends the turn for certain, whatever rounding is left over. ProcessIdle
  // waits for this flag before it plays its extra movement.
  if (engine::angleBetween(currentRotation, targetRotation) < kClose) {
    currentRotation = targetRotation;
    isRotating = false;
  }
  // The tilt stands on the left, so it is applied after the turn and about a fixed axis.
  // currentRotation itself stays untilted and can be compared with the target.
  if (character) character->setRotation(engine::fromEuler({kTilt, 0, 0}) * currentRotation);
}

void BlockGamePlayer::Move(const engine::Vec3& vTarget) {
  // Must be stored before the change of state, because ProcessMove reads it as soon as it runs.
  targetPosition = vTarget;
  ChangeState(State::Move);
}

// --- states ---

void BlockGamePlayer::ChangeState(State eState) {
  using C = BlockGamePlayer;
  using Process = engine::Routine (C::*)();
  // Indexed by State, so the order must match the enum; the first entry has no routine and must
  // not be started.
  static constexpr Process kProcess[] = {nullptr,          &C::ProcessReady,  &C::ProcessIdle,
                                         &C::ProcessShoot, &C::ProcessMove,   &C::ProcessLose,
                                         &C::ProcessDie,   &C::ProcessXPower, &C::ProcessRevive};
  state = eState;
  // The routines use the animator without testing it. Without one the state still changes, but
  // nothing is played and Move does not walk.
  if (animator) stateRoutine.Start(*this, (this->*kProcess[static_cast<std::size_t>(eState)])());
}

engine::Routine BlockGamePlayer::ProcessReady() {
  SetWeaponRotation(false);
  animator->crossFade("Shoot_Ready", 0.2f);
  co_return;
}

engine::Routine BlockGamePlayer::ProcessIdle() {
  SetWeaponRotation(true);
  animator->crossFade("Idle", 0.2f);
  while (true) {
    co_await engine::waitSeconds(engine::Random::shared().range(2.0f, 3.0f));
    while (isRotating) co_await engine::nextFrame();
    // A cross-fade need not enter its state at once, so the first loop waits until Idle1 has begun
    // and the second until it is over. The second alone could end before the movement had started.
    animator->crossFadeByShare("Idle1", 0.2f);
    while (!animator->inState("Idle1")) co_await engine::nextFrame();
    while (animator->inState("Idle1") && animator->progress() < 1) co_await engine::nextFrame();
    animator->crossFade("Idle", 0.2f);
  }
}

engine::Routine BlockGamePlayer::ProcessShoot() {
  // Reset before the animation starts, since its event sets the step to Firing; a value left from
  // the last shot would skip the wait.
  m_eStep = eStep::Waiting;
  SetWeaponRotation(false);
  animator->play("Shoot1");
  while (m_eStep == eStep::Waiting) co_await engine::nextFrame();
  SoundManager::PlaySFX("shoot_main_bullet_fire_hero1", 0);
  // Loops until the step is moved on from Firing, so the shot lasts as long as the caller needs.
  animator->play("Shoot1_Loop");
  while (m_eStep == eStep::Firing) co_await engine::nextFrame();
  animator->play("Shoot_Ready");
  // The pose is held for a second, and as the state is still Shoot, a pending turn waits for it
  // too.
  co_await engine::waitSeconds(1);
  ChangeState(State::Idle);
}

engine::Routine BlockGamePlayer::ProcessMove() {
  constexpr float kSpeed = 1, kClose = 0.01f;
  SetWeaponRotation(true);
  Look(targetPosition.x < object().position().x ? -engine::kRight : engine::kRight);
  animator->crossFade("Move", 0.15f);
  // At one unit a second, a distance of 2.5 takes 2.5 seconds. The walk may stop up to 0.01 short
  // of the target.
  while (glm::distance(object().position(), targetPosition) > kClose) {
    const float step = kSpeed * engine::Clock::current().deltaTime();
    object().setPosition(engine::moveTowards(object().position(), targetPosition, step));
    co_await engine::nextFrame();
  }
  Look(engine::kUp);
  ChangeState(State::Idle);
}

engine::Routine BlockGamePlayer::ProcessLose() {
  SetWeaponRotation(true);
  m_bFastTurn = true;
  Look(-engine::kUp);
  animator->play("Lose");
  co_return;
}

engine::Routine BlockGamePlayer::ProcessDie() {
  SetWeaponRotation(true);
  animator->play("Die");
  co_return;
}

engine::Routine BlockGamePlayer::ProcessXPower() {
  // Works like Shoot with the same steps, but does not return to Idle by itself: another call has
  // to choose the next state.
  m_eStep = eStep::Waiting;
  SetWeaponRotation(false);
  animator->crossFade("Shoot_Ready", 0.1f);
  while (m_eStep == eStep::Waiting) co_await engine::nextFrame();
  animator->play("Shoot1_Loop");
  while (m_eStep == eStep::Firing) co_await engine::nextFrame();
  animator->play("Shoot_Ready");
}

engine::Routine BlockGamePlayer::ProcessRevive() {
  SetWeaponRotation(true);
  const engine::SceneObject& view = GetViewTransform();
  GameFXPlayer::Instance().PlayFX("FX_Block_Spawn", view.position(), view.rotation());
  animator->crossFade("Revive", 0.4f);
  // Leaves the movement 1.5 seconds before Idle fades in over it.
  co_await engine::waitSeconds(1.5f);
  ChangeState(State::Idle);
}

void BlockGamePlayerAnimationEvent::describe(engine::Description& d) {
  using C = BlockGamePlayerAnimationEvent;
  d.field("m_kPlayer", &C::m_kPlayer).operation("OnShootFire", &C::OnShootFire);
}

void BlockGamePlayerAnimationEvent::OnShootFire() {
  // Called from the animation, this ends the wait in ProcessShoot, so sound and loop start in time
  // with the movement.
  if (m_kPlayer) m_kPlayer->SetStep(BlockGamePlayer::eStep::Firing);
}

}  // namespace client
