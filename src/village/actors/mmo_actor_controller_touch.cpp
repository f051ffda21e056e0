#include <algorithm>
#include <string>
#include <utility>

#include "engine/input/input.h"
#include "engine/physics/collider.h"
#include "engine/render/camera.h"
#include "engine/ui/event_system.h"
#include "ui/window_manager.h"
#include "village/actors/mmo_actor_controller.h"
#include "village/actors/mmo_actor_pet_base.h"
#include "village/actors/mmo_analog_move_handler.h"
#include "village/actors/target_attach_camera.h"

namespace client {
namespace {

using Unit = CommonActorUnitValue;

constexpr float kTapTime = 0.2f;       // a longer touch is no tap
constexpr float kHoldInterval = 0.1f;  // between two targets of a finger that stays
constexpr float kShortestPress = 0.4f, kLongestPress = 3;
constexpr float kFreezeSeconds = 5;
constexpr float kRayLength = 1000;
constexpr std::uint32_t kGround = Unit::g_iGroundLayer | Unit::g_iLocalPropLayer | Unit::g_iNetPropLayer;

// A touch that began on the stick also counts for the world: it gets off a seat, and two of them jump.
bool IsOverInterface(int iFinger) {
  const engine::EventSystem& events = engine::EventSystem::current();
  if (!events.overInterface(iFinger)) return false;
  const MMOAnalogMoveHandler* stick = MMOAnalogMoveHandler::Instance();
  return MMOActorController::ms_bTouchMoveMode || !stick || events.selected() != &stick->object();
}

// Too far for a tap: the finger turns the camera, or the avatar runs after it.
bool IsSwipe() { return engine::EventSystem::current().pointer().moved; }

}  // namespace

engine::Camera* MMOActorController::GetCamera() const { return engine::Camera::main(world()); }

// One finger alone: two of them zoom, and the last one to leave means nothing more.
bool MMOActorController::GetTouchPos(engine::Vec2& vPos, bool& bOnStick) {
  const engine::Touch* only = nullptr;
  int held = 0;
  for (const engine::Touch& touch : engine::Input::current().touches()) {
    if (touch.phase == engine::TouchPhase::Cancelled) m_kThing.reset();
    if (touch.phase >= engine::TouchPhase::Ended) continue;
    only = &touch;
    ++held;
  }
  m_bPinched = held > 1 || (m_bPinched && held > 0);
  if (!only || m_bPinched || !GetCamera() || IsOverInterface(only->finger)) return false;
  vPos = only->position;
  bOnStick = engine::EventSystem::current().overInterface(only->finger);
  return true;
}

MMOActorController::Hit MMOActorController::RayHitAt(std::uint32_t iLayers) const {
  const engine::Camera* camera = GetCamera();
  if (!camera) return {};
  return engine::Physics::of(world()).raycast(camera->screenRay(m_vecLastScreenPos), kRayLength, iLayers);
}

void MMOActorController::onFrame() {
  ShowStick();
  if (m_kLocks.test(static_cast<std::size_t>(eControlLock::Freeze)) &&
      m_kFreezingTimer.GetElapsedTime() > kFreezeSeconds) {
    SetFreezing(false);
  }
  if (!GetEnable() || !ms_kTargetPlayer) return m_kThing.reset();
  const bool touched = GetTouchPos(m_vecLastScreenPos, m_bOnStick);
  const bool before = std::exchange(m_bOldTouch, touched);
  if (m_bPinched || IsSwipe()) m_kThing.reset();
  if (touched && before) return HoldProcess();
  if (touched) {
    m_kRunCheckTimer.Reset();
    OnInputPress();
    if (m_kJumpTimer) m_kJumpTimer->Reset();
  } else if (before) {
    OnInputRelease();
    const float pressed = m_kPressingTimer.GetElapsedTime();
    if (pressed > kShortestPress) m_fLastPressingTime = std::min(pressed, kLongestPress);
    m_kPressingTimer.Reset();
  }
}

// The player may choose another way of steering at any time.
void MMOActorController::ShowStick() {
  MMOAnalogMoveHandler* stick = MMOAnalogMoveHandler::Instance();
  if (!stick || m_bStickShown == !ms_bTouchMoveMode) return;
  m_bStickShown = !ms_bTouchMoveMode;
  stick->object().setActive(*m_bStickShown);
  if (!*m_bStickShown || !m_kTargetPosFX) return;
  m_kTargetPosFX->setActive(false);
}

// The avatar runs after the finger.
void MMOActorController::HoldProcess() {
  if (!ms_bTouchMoveMode || m_kThing || m_kRunCheckTimer.GetElapsedTime() <= kTapTime) return;
  if (!Every(kHoldInterval, m_kRunDelayTimer)) return;
  const Hit hit = RayHitAt(ms_kTargetPlayer->IsOnWater() ? kGround | Unit::g_iWaterLayer : kGround);
  if (hit) TargetPos(hit->point, true, true);
}

// --- down ---

void MMOActorController::OnInputPress() {
  // Who steers doesn't mean the shop that happens to stand behind the stick.
  const Hit tapped = m_bOnStick ? Hit() : FindTapped();
  if (tapped && IsOwnPet(tapped->collider->object())) {  // its release opens the ring
    if (!m_kJumpTimer) m_kJumpTimer.emplace(true);
    return;
  }
  if (!GetOffForMove()) return;
  if (tapped) {
    m_kThing = tapped->collider;
    m_vThingPos = tapped->point;
    return;
  }
  const Hit hit = RayHitAt(kGround | Unit::g_iWaterLayer);
  if (!hit) return;
  if (ms_bTouchMoveMode) {
    TargetPos(hit->point, false, true);
  } else {
    TargetPosJustJump(hit->point);
  }
}

// --- up ---

void MMOActorController::OnInputRelease() {
  if (m_kThing) return TapThing();
  if (m_bPinched || IsSwipe()) return;
  if (!m_kJumpTimer || m_kJumpTimer->GetElapsedTime() >= kTapTime || ms_kTargetPlayer->IsJump()) return;
  const Hit hit = m_bOnStick ? Hit() : GetActorHit();
  if (hit && ReleaseOnActor(*hit)) return;
  WindowManager::ClosePetAction(true);
}

// True where nothing else shall happen.
bool MMOActorController::ReleaseOnActor(const engine::RayHit& kHit) {
  engine::SceneObject& object = kHit.collider->object();
  if (auto* listener = object.get<engine::PointerHandler>()) {
    listener->onClick(engine::EventSystem::current().pointer());
    return true;
  }
  auto* actor = object.getAbove<MMOActorPlayer>();
  if (!actor || actor == ms_kTargetPlayer.get()) return false;
  auto* pet = dynamic_cast<MMOActorPetBase*>(actor);
  if (!pet) {
    MoveStop();
    run(OpenProfile(actor->GetIdx(), actor->GetUserName()));
    return false;
  }
  if (pet != ms_kTargetPlayer->GetPet()) return false;
  MoveStop();
  WindowManager::TogglePetAction(pet);
  return true;
}

// A second tap may still turn into a jump.
engine::Routine MMOActorController::OpenProfile(std::int64_t lIdx, std::string strName) {
  co_await engine::waitSeconds(kTapTime - m_kJumpTimer->GetElapsedTime());
  if (!ms_kTargetPlayer || ms_kTargetPlayer->IsJump()) co_return;
  WindowManager::OpenProfile(lIdx, strName);
}

}  // namespace client
