/*
 * Runs a ghost through a queue of steps built from its serialized list. The front step is asked
 * once a frame, and a finished one is dropped and the next started. Time of day, chance and a
 * blackboard flag decide whether the object is active at all. Enabling it starts the queue, and
 * every enabling after the first also restores pose, animation and alpha and rebuilds the steps
 * from the list.
 */
#include "village/ghosts/mmo_ghost_actor.h"

#include "engine/animation/animator.h"
#include "engine/core/random.h"
#include "engine/graphics/material.h"
#include "engine/physics/physics.h"
#include "engine/render/camera.h"
#include "engine/render/renderer.h"
#include "engine/scene/description.h"
#include "engine/scene/world.h"
#include "village/actors/mmo_actor_local_player.h"
#include "village/actors/mmo_actor_manager.h"
#include "village/sky/mmo_time_of_day.h"

namespace client {
namespace {

constexpr const char* DEFAULT_ANIMATION = "Idle";
constexpr float DEFAULT_ANIMATION_FADE_LENGTH = 0.5f;
constexpr float kSecondsBetweenLooks = 0.2f;
constexpr float kHeardFrom = 15;
const engine::PropertyId kAlpha = "_Alpha";

}  // namespace

void MMOGhostActor::describe(engine::Description& d) {
  d.field("speed", &MMOGhostActor::speed)
      .field("rotateSpeed", &MMOGhostActor::rotateSpeed)
      .field("center", &MMOGhostActor::center)
      .field("defaultAlpha", &MMOGhostActor::defaultAlpha)
      .field("blackboard", &MMOGhostActor::blackboard)
      .field("audioSourceCount", &MMOGhostActor::audioSourceCount)
      .field("activeChance", &MMOGhostActor::activeChance)
      .field("activeFlagID", &MMOGhostActor::activeFlagID)
      .field("activeFlagValue", &MMOGhostActor::activeFlagValue)
      .field("activeFlagOperator", &MMOGhostActor::activeFlagOperator)
      .field("actionData", &MMOGhostActor::actionData);
}

// The callbacks are added here and not in onEnable, because an inactive ghost must still hear of a
// new day or flag to be woken. Animator and renderer are looked up before SetAlpha, which would
// otherwise find no material to write to.
void MMOGhostActor::onCreate() {
  m_kSounds.Create(object(), audioSourceCount, kHeardFrom);
  m_vOriginalPosition = object().localPosition();
  m_vOriginalRotation = object().localRotation();
  m_kAnimator = object().getBelow<engine::Animator>(engine::Include::Inactive);
  m_kRenderer = object().getBelow<engine::Renderer>(engine::Include::Inactive);
  m_iDayChange = MMOTimeOfDay::onDayChanged.add([this](bool) { OnDayChanged(); });
  if (blackboard) m_iFlagChange = blackboard->onFlagChanged.add([this] { OnFlagChanged(); });
  SetAlpha(1);
  InitializeAction(actionData);
  object().setActive(CheckActive());
  OnGhostAwake();
}

// Both callbacks hold this, so they must be gone before the object is.
void MMOGhostActor::onDestroy() {
  MMOTimeOfDay::onDayChanged.remove(m_iDayChange);
  if (blackboard) blackboard->onFlagChanged.remove(m_iFlagChange);
}

void MMOGhostActor::onEnable() {
  // The first enabling finds the queue already filled by onCreate. Later ones must build it again,
  // since the steps already done were popped from it.
  if (m_bOnceEnabled) {
    object().setLocalPose(m_vOriginalPosition, m_vOriginalRotation, engine::Vec3(1));
    PlayAnimation(DEFAULT_ANIMATION, true, 1);
    SetAlpha(1);
    InitializeAction(actionData);
  }
  m_bOnceEnabled = true;
  StartFirstAction();
  OnGhostEnable();
}

void MMOGhostActor::onFrame() {
  // True from Update means the step still runs. After the pop the next step is started in this
  // same frame, but its first Update comes with the next one. An empty queue returns here, so
  // OnGhostActionEnd runs once for each pass through the list.
  if (m_listAction.empty() || m_listAction.front()->Update()) return;
  m_listAction.pop_front();
  if (m_listAction.empty()) {
    OnGhostActionEnd();
  } else {
    StartFirstAction();
  }
}

void MMOGhostActor::InitializeAction(const std::vector<MMOGhostActionData>& listData) {
  m_listAction.clear();
  for (const MMOGhostActionData& data : listData) {
    // A kind that Create doesn't know gives null and is left out, so the front of the queue can be
    // used without a check.
    if (auto action = MMOGhostAction::Create(*this, data)) m_listAction.push_back(std::move(action));
  }
}

void MMOGhostActor::StartFirstAction() {
  if (!m_listAction.empty()) m_listAction.front()->Start();
}

// --- what it looks and sounds like ---

void MMOGhostActor::SetAlpha(float fAlpha) {
  // The value is kept unscaled for GetAlpha, while the material gets it times defaultAlpha: 0.5
  // with a default of 0.8 shows as 0.4.
  m_fAlpha = fAlpha;
  if (!m_kRenderer) return;
  if (const auto material = m_kRenderer->material()) material->setFloat(kAlpha, defaultAlpha * fAlpha);
}

void MMOGhostActor::SetDirection(const engine::Vec3& vDir) {
  // A zero vector has no direction to look in, so the ghost keeps its rotation.
  if (vDir != engine::Vec3(0)) object().setRotation(engine::lookRotation(vDir));
}

void MMOGhostActor::PlayAnimation(std::string_view strName, bool bImmediate, float fSpeed) {
  if (!m_kAnimator) return;
  m_kAnimator->speed = fSpeed;
  if (bImmediate) {
    m_kAnimator->play(strName, 0);
  } else {
    m_kAnimator->crossFade(strName, DEFAULT_ANIMATION_FADE_LENGTH);
  }
}

void MMOGhostActor::Play3DAudio(std::string_view strSFX, int iChannel, bool bPlayReturn) {
  m_kSounds.Play(strSFX, iChannel, bPlayReturn);
}

// --- flags ---

void MMOGhostActor::SetFlag(std::int32_t iFlagID, std::int32_t iValue) {
  if (blackboard) blackboard->SetFlag(iFlagID, iValue);
}

void MMOGhostActor::AddFlag(std::int32_t iFlagID, std::int32_t iValue) {
  // A flag never set reads as 0, so adding 2 to it stores 2. Writing through SetFlag also tells
  // the listeners.
  if (blackboard) blackboard->SetFlag(iFlagID, blackboard->GetFlag(iFlagID) + iValue);
}

bool MMOGhostActor::CheckFlag(std::int32_t iFlagID, std::int32_t iValue,
                              MMOGhostBlackboard::eFlagOperator eOperator) const {
  // Without a blackboard the answer is false even for Disabled, which is why CheckActive handles
  // that operator before it calls this.
  return blackboard && blackboard->CheckFlag(iFlagID, iValue, eOperator);
}

// --- when it shows itself ---

bool MMOGhostActor::EncounterPlayer(float fCheckDistance) {
  const MMOActorLocalPlayer* player = MMOActorManager::ms_kLocalPlayer.get();
  // SeesPlayer uses the main camera without a check, so it must be known to exist here.
  if (player == nullptr || engine::Camera::main(world()) == nullptr) return false;
  const double now = world().clock().preciseTime();
  // Within 0.2 seconds of a look its answer is given again, even if the caller now asks with
  // another distance.
  if (now - m_fLastPlayerEncounterCheckTime < kSecondsBetweenLooks) return m_bLastPlayerEncountered;
  m_fLastPlayerEncounterCheckTime = now;
  m_bLastPlayerEncountered = SeesPlayer(player->object().position(), fCheckDistance);
  return m_bLastPlayerEncountered;
}

bool MMOGhostActor::SeesPlayer(const engine::Vec3& vPlayer, float fCheckDistance) const {
  const engine::Vec3 way = vPlayer - object().position();
  if (fCheckDistance > 0 && glm::length(engine::flat(way)) > fCheckDistance) return false;
  const engine::Vec3 seen = engine::Camera::main(world())->worldToViewport(GetCenterPosition());
  // Inside the picture x and y lie between 0 and 1, and z is negative behind the camera. The line
  // test comes last, so it is skipped for a ghost outside the picture.
  const bool inPicture = seen.z >= 0 && seen.x >= 0 && seen.x <= 1 && seen.y >= 0 && seen.y <= 1;
  return inPicture && !engine::Physics::of(world()).lineHits(vPlayer + center, GetCenterPosition(),
                                                             CommonActorUnitValue::g_iPropLayer);
}

bool MMOGhostActor::CheckActive() const {
  if (MMOTimeOfDay::IsDay()) return false;
  constexpr float kAlmostOne = 0.9999f;
  // A chance of 0.3 passes with a draw of 0.2 and fails with 0.5. A chance of 0 fails even when 0
  // is drawn, and 1 or more skips the draw.
  if (activeChance < 1 && activeChance <= engine::Random::shared().range(0.0f, kAlmostOne)) return false;
  if (activeFlagOperator == MMOGhostBlackboard::eFlagOperator::Disabled) return true;
  return CheckFlag(activeFlagID, activeFlagValue, activeFlagOperator);
}

void MMOGhostActor::OnDayChanged() {
  // Emptied first, so that CheckActive compares with flags that are all 0 again. Clear itself
  // doesn't run onFlagChanged.
  if (blackboard) blackboard->Clear();
  object().setActive(CheckActive());
}

void MMOGhostActor::OnFlagChanged() {
  // Flags can only wake a ghost here: one that is already active stays so even if its condition no
  // longer holds.
  if (activeFlagOperator == MMOGhostBlackboard::eFlagOperator::Disabled || object().activeSelf()) return;
  if (CheckActive()) object().setActive(true);
}

}  // namespace client
