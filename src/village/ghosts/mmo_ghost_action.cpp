/*
 * Turns an entry of a ghost's list into an object that carries it out. Create picks the class by
 * the entry's type; Update then does one frame's share and returns true as long as there is more
 * to do. Start has to come before the first Update, because moves fix their target there and timed
 * actions set their clock. Steps without a memory share one class that calls a plain function.
 */
#include "village/ghosts/mmo_ghost_action.h"

#include "engine/scene/description.h"
#include "engine/scene/world.h"
#include "foundation/time_helper.h"
#include "village/actors/mmo_actor_local_player.h"
#include "village/actors/mmo_actor_manager.h"
#include "village/ghosts/mmo_ghost_actor.h"

namespace client {
namespace {

using engine::Vec3;
using eActionType = MMOGhostActionData::eActionType;

// The table carries no numbers of its own, so its order has to be that of the enumerators.
constexpr std::array kActionTypes{"WaitForPlayer", "Warp",     "Move",           "FadeIn",        "FadeOut",
                                  "Follow",        "SetAlpha", "WaitForSeconds", "PlayAnimation", "WaitForFlag",
                                  "SetFlag",       "AddFlag",  "SetParent",      "PlaySFX",       "SetActive"};

// Done at once, with nothing to remember.
class MMOGhostAction_Instant : public MMOGhostAction {
 public:
  using Function = void (*)(MMOGhostActor&, const MMOGhostActionData&);
  MMOGhostAction_Instant(MMOGhostActor& kActor, const MMOGhostActionData& kData, Function function)
      : MMOGhostAction(kActor, kData), m_function(function) {}
  bool Update() override {
    m_function(m_kActor, m_kData);
    return false;
  }

 private:
  Function m_function;
};

// With a target the ghost also takes over its rotation, and the offset is added along the world's
// axes. Without one only the position changes.
void Warp(MMOGhostActor& kActor, const MMOGhostActionData& kData) {
  if (kData.target) {
    kActor.object().setPose(kData.target->position() + kData.offset, kData.target->rotation());
  } else {
    kActor.SetPosition(kData.position);
  }
}
void PlayAnimation(MMOGhostActor& kActor, const MMOGhostActionData& kData) {
  kActor.PlayAnimation(kData.name, kData.immediate, kData.Multiplier());
}
void SetFlag(MMOGhostActor& kActor, const MMOGhostActionData& kData) { kActor.SetFlag(kData.flagID, kData.flagValue); }
void AddFlag(MMOGhostActor& kActor, const MMOGhostActionData& kData) { kActor.AddFlag(kData.flagID, kData.flagValue); }
// An empty target is meant to be passed on: it takes the ghost off its parent.
void SetParent(MMOGhostActor& kActor, const MMOGhostActionData& kData) {
  kActor.object().setParent(kData.target.get());
}
void PlaySFX(MMOGhostActor& kActor, const MMOGhostActionData& kData) { kActor.Play3DAudio(kData.name, 0, false); }
void SetActive(MMOGhostActor&, const MMOGhostActionData& kData) {
  if (kData.target) kData.target->setActive(true);
}

// At its start, so that a ghost isn't seen before its list hides it.
class MMOGhostAction_SetAlpha : public MMOGhostAction {
 public:
  using MMOGhostAction::MMOGhostAction;
  void Start() override { m_kActor.SetAlpha(m_kData.value); }
  bool Update() override { return false; }
};

class MMOGhostAction_WaitForPlayer : public MMOGhostAction {
 public:
  using MMOGhostAction::MMOGhostAction;
  // Update tells whether to go on, hence the negation. There is no time limit.
  bool Update() override { return !m_kActor.EncounterPlayer(m_kData.value); }
};

class MMOGhostAction_WaitForFlag : public MMOGhostAction {
 public:
  using MMOGhostAction::MMOGhostAction;
  bool Update() override { return !m_kActor.CheckFlag(m_kData.flagID, m_kData.flagValue, m_kData.eFlagOperator); }
};

class MMOGhostAction_WaitForSeconds : public MMOGhostAction {
 public:
  using MMOGhostAction::MMOGhostAction;
  // Counts from the action's start and not from its making, so time spent before its turn isn't
  // taken off. A duration of 0 ends at the first update.
  void Start() override { m_kTimer.Reset(); }
  bool Update() override { return m_kTimer.GetElapsedTime() < m_kData.duration; }

 private:
  TimeHelper m_kTimer{true};
};

class MMOGhostAction_Move : public MMOGhostAction {
 public:
  using MMOGhostAction::MMOGhostAction;

  // The target is in the space of the ghost's parent, or the world's without one. A ghost at (0,
  // 0, 2) with the offset (0, 0, -1) heads for (0, 0, 1) there. Only the direction to look in is
  // worked out in the world, as the rotation is set in it.
  void Start() override {
    const engine::SceneObject& ghost = m_kActor.object();
    m_vTargetPosition = m_kData.offset == Vec3(0) ? m_kData.position : m_kActor.GetPosition() + m_kData.offset;
    const Vec3 goal = ghost.parent() ? ghost.parent()->toWorld(m_vTargetPosition) : m_vTargetPosition;
    const Vec3 way = goal - ghost.position();
    // A way of no length has no direction to look in, so the ghost keeps its rotation.
    m_qTargetRotation = way == Vec3(0) ? ghost.rotation() : engine::lookRotation(way);
  }

  bool Update() override {
    // The multiplier is part of the step, so it speeds up the turning as well as the movement.
    const float step = m_kActor.world().clock().deltaTime() * m_kData.Multiplier();
    m_kActor.SetPosition(engine::moveTowards(m_kActor.GetPosition(), m_vTargetPosition, m_kActor.speed * step));
    if (m_kData.rotate) {
      engine::SceneObject& ghost = m_kActor.object();
      ghost.setRotation(engine::rotateTowards(ghost.rotation(), m_qTargetRotation, m_kActor.rotateSpeed * step));
    }
    // The exact comparison relies on moveTowards stopping on the target and not beyond it. The
    // rotation isn't asked: a turn that is slower than the way stays unfinished.
    return m_kActor.GetPosition() != m_vTargetPosition;
  }

 private:
  Vec3 m_vTargetPosition{0};
  engine::Quat m_qTargetRotation = engine::kNoRotation;
};

class MMOGhostAction_Fade : public MMOGhostAction {
 public:
  // The duration is that of a full fade between 0 and 1. With 0.5 seconds the speed is 2 a second,
  // so a ghost at alpha 0.5 is gone after 0.25 seconds. A duration of 0 can't be divided by and
  // takes kFast, a fifth of a second for the full way.
  MMOGhostAction_Fade(MMOGhostActor& kActor, const MMOGhostActionData& kData, float fGoal)
      : MMOGhostAction(kActor, kData), m_fGoal(fGoal), m_fSpeed(kData.duration > 0 ? 1 / kData.duration : kFast) {}

  bool Update() override {
    const float step = m_fSpeed * m_kActor.world().clock().deltaTime();
    m_kActor.SetAlpha(engine::moveTowards(m_kActor.GetAlpha(), m_fGoal, step));
    return m_kActor.GetAlpha() != m_fGoal;
  }

 private:
  static constexpr float kFast = 5;
  float m_fGoal;
  float m_fSpeed;
};

class MMOGhostAction_Follow : public MMOGhostAction {
 public:
  using MMOGhostAction::MMOGhostAction;
  void Start() override { m_kTimer.Reset(); }

  // Ends early only when there is no local player. Reaching him doesn't end it; the ghost stays at
  // his heels until the time is up.
  bool Update() override {
    const MMOActorLocalPlayer* player = MMOActorManager::ms_kLocalPlayer.get();
    if (player == nullptr) return false;
    const Vec3 aim = player->object().position() + m_kData.offset, here = m_kActor.GetPosition();
    // Normalizing a way of no length would give no valid direction, so the ghost stays put for
    // this frame.
    if (aim != here) {
      const Vec3 way = glm::normalize(aim - here);
      const float step = m_kActor.speed * m_kData.Multiplier() * m_kActor.world().clock().deltaTime();
      // Stops short of the aim on the ghost's side: from 3 units away it heads for a point 2.8
      // away. Nearer than 0.2, that point lies behind the ghost, and it backs off.
      m_kActor.SetPosition(engine::moveTowards(here, aim - way * STOPPING_DISTANCE, step));
      m_kActor.SetDirection(engine::flat(way));
    }
    return m_kTimer.GetElapsedTime() < m_kData.duration;
  }

 private:
  static constexpr float STOPPING_DISTANCE = 0.2f;
  TimeHelper m_kTimer{true};
};

}  // namespace

const auto& enumNames(eActionType) { return kActionTypes; }

void MMOGhostActionData::describe(engine::Description& d) {
  d.field("type", &MMOGhostActionData::type)
      .field("duration", &MMOGhostActionData::duration)
      .field("position", &MMOGhostActionData::position)
      .field("offset", &MMOGhostActionData::offset)
      .field("speedMultiplier", &MMOGhostActionData::speedMultiplier)
      .field("value", &MMOGhostActionData::value)
      .field("name", &MMOGhostActionData::name)
      .field("immediate", &MMOGhostActionData::immediate)
      .field("flagID", &MMOGhostActionData::flagID)
      .field("flagValue", &MMOGhostActionData::flagValue)
      .field("eFlagOperator", &MMOGhostActionData::eFlagOperator)
      .field("rotate", &MMOGhostActionData::rotate)
      .field("target", &MMOGhostActionData::target);
}

// The caller owns the new action and has to call Start itself. A type that matches no case gives
// null.
std::unique_ptr<MMOGhostAction> MMOGhostAction::Create(MMOGhostActor& kActor, const MMOGhostActionData& kData) {
  const auto instant = [&](MMOGhostAction_Instant::Function function) {
    return std::make_unique<MMOGhostAction_Instant>(kActor, kData, function);
  };
  switch (kData.type) {
    case eActionType::WaitForPlayer:
      return std::make_unique<MMOGhostAction_WaitForPlayer>(kActor, kData);
    case eActionType::Warp:
      return instant(Warp);
    case eActionType::Move:
      return std::make_unique<MMOGhostAction_Move>(kActor, kData);
    case eActionType::FadeIn:
      // Fading in goes up to 1, whatever the actor's defaultAlpha is; a list that wants another
      // value uses SetAlpha.
      return std::make_unique<MMOGhostAction_Fade>(kActor, kData, 1.0f);
    case eActionType::FadeOut:
      return std::make_unique<MMOGhostAction_Fade>(kActor, kData, 0.0f);
    case eActionType::Follow:
      return std::make_unique<MMOGhostAction_Follow>(kActor, kData);
    case eActionType::SetAlpha:
      return std::make_unique<MMOGhostAction_SetAlpha>(kActor, kData);
    case eActionType::WaitForSeconds:
      return std::make_unique<MMOGhostAction_WaitForSeconds>(kActor, kData);
    case eActionType::PlayAnimation:
      return instant(PlayAnimation);
    case eActionType::WaitForFlag:
      return std::make_unique<MMOGhostAction_WaitForFlag>(kActor, kData);
    case eActionType::SetFlag:
      return instant(SetFlag);
    case eActionType::AddFlag:
      return instant(AddFlag);
    case eActionType::SetParent:
      return instant(SetParent);
    case eActionType::PlaySFX:
      return instant(PlaySFX);
    case eActionType::SetActive:
      return instant(SetActive);
  }
  return nullptr;
}

}  // namespace client
