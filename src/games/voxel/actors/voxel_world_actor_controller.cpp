/*
 * Turns touches, held keys and the two on-screen buttons into calls on the one actor that
 * SetPlayer gave. Each frame it first follows the fingers it already knows, then hands roles to
 * new ones, and after that reads keys and buttons if control is enabled. Stick and keys meet in
 * Steer, which moves nobody but the player's own actor, while a drag turns the camera of whoever
 * is watched. A pause, a change of actor and the loss of control release everything, so that no
 * actor walks on by itself.
 */
#include "games/voxel/actors/voxel_world_actor_controller.h"

#include <cmath>
#include <string_view>

#include "engine/graphics/window.h"
#include "engine/input/input.h"
#include "engine/scene/description.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/event_system.h"
#include "games/voxel/actors/voxel_world_actor_base.h"
#include "games/voxel/actors/voxel_world_analog_move_handler.h"
#include "games/voxel/actors/voxel_world_camera.h"
#include "net/web/recv_global_data.h"
#include "ui/show_object.h"

namespace client {
namespace {

constexpr float kPlainWidth = 1280;
constexpr float kWheelStep = 0.25f;

// A null, a finger that is not there any more, counts as lifted; the comparison relies on the
// phases of a touching finger standing before Ended.
bool IsDown(const engine::Touch* kTouch) { return kTouch && kTouch->phase < engine::TouchPhase::Ended; }

// A letter for the chat is no order.
bool HoldsKey(const engine::Input& kInput, std::string_view strKey) {
  return !kInput.textWanted() && kInput.keyHeld(strKey);
}

// Of the keys that are held; none where they cancel out.
std::optional<int> GetKeyAngle(const engine::Input& kInput) {
  const int right = HoldsKey(kInput, "D") - HoldsKey(kInput, "A");
  const int ahead = HoldsKey(kInput, "W") - HoldsKey(kInput, "S");
  if (right == 0 && ahead == 0) return std::nullopt;
  // Zero is straight ahead and the angle grows to the right: W gives 0, W with D 45, D 90, S 180
  // and A -90.
  return engine::roundToInt(std::atan2(static_cast<float>(right), static_cast<float>(ahead)) * engine::kRadToDeg);
}

}  // namespace

void VoxelWorldActorController::describe(engine::Description& d) {
  using C = VoxelWorldActorController;
  d.field("m_kAnalogController", &C::m_kAnalogController).field("m_objGroupMyButtons", &C::m_objGroupMyButtons);
  d.field("m_fRotateSpeed", &C::m_fRotateSpeed);
  d.operation("OnButtonA_Press", &C::OnButtonA_Press).operation("OnButtonA_Release", &C::OnButtonA_Release);
  d.operation("OnButtonB_Press", &C::OnButtonB_Press).operation("OnButtonB_Release", &C::OnButtonB_Release);
}

void VoxelWorldActorController::SetPlayer(VoxelWorldActorBase* kActor) {
  // Comes before the new actor is stored, since ReleaseStick has to stop the one that was steered
  // until now.
  ReleaseControllerInput();
  m_kPlayer = kActor;
  m_bMyActor = kActor && kActor->GetIdx() == RecvGlobalData::Instance().m_lIdx;
  if (m_kAnalogController) m_kAnalogController->object().setActive(m_bMyActor);
  ShowObject(m_objGroupMyButtons, m_bMyActor);
}

void VoxelWorldActorController::EnableControlExecute(bool bEnable) {
  if (!bEnable) ReleaseControllerInput();
  m_bEnableControlExecute = bEnable;
}

void VoxelWorldActorController::ReleaseControllerInput() {
  m_bButton1 = m_bButton2 = m_bKeyMoves = false;
  m_iRotationFingerID.reset();
  ReleaseStick();
}

void VoxelWorldActorController::onFrame() {
  if (!m_kPlayer) return;
  const engine::Input& input = engine::Input::current();
  FollowFingers(input);
  BeginTouches(input);
  if (!m_bEnableControlExecute) return;
  ReadKeys(input);
  if (m_bButton1 || HoldsKey(input, "F")) m_kPlayer->Action1();
  if (m_bButton2 || HoldsKey(input, "Space")) m_kPlayer->Action2();
}

// --- fingers ---

void VoxelWorldActorController::FollowFingers(const engine::Input& kInput) {
  if (m_iHandleFingerID) {
    const engine::Touch* touch = kInput.touch(*m_iHandleFingerID);
    if (!IsDown(touch)) {
      ReleaseStick();
    } else if (m_kAnalogController) {
      const std::optional<int> angle = m_kAnalogController->OnInputDrag(touch->position);
      if (m_bEnableControlExecute) Steer(angle);
    }
  }
  if (m_iRotationFingerID) {
    const engine::Touch* touch = kInput.touch(*m_iRotationFingerID);
    IsDown(touch) ? OnRotationDrag(touch->position) : m_iRotationFingerID.reset();
  }
}

// What begins on something of the interface belongs to that.
void VoxelWorldActorController::BeginTouches(const engine::Input& kInput) {
  for (const engine::Touch& touch : kInput.touches()) {
    if (touch.phase != engine::TouchPhase::Began) continue;
    if (engine::EventSystem::current().interfaceAt(world(), touch.position)) continue;
    // A finger that misses the stick, or finds it taken, turns the camera; a third one gets no
    // role.
    if (!m_iHandleFingerID && m_kAnalogController && m_kAnalogController->CheckInputPress(touch.position)) {
      m_iHandleFingerID = touch.finger;
      m_kAnalogController->OnInputPress(touch.position);
    } else if (!m_iRotationFingerID) {
      m_iRotationFingerID = touch.finger;
      m_vecLastMousePos = touch.position;
    }
  }
}

void VoxelWorldActorController::OnRotationDrag(engine::Vec2 vPixels) {
  // On a screen 2560 wide a drag of 100 pixels turns by 100 * (1280 / 2560 * 0.25) = 12.5 degrees,
  // just as 50 pixels do at 1280.
  const engine::Vec2 way = (vPixels - m_vecLastMousePos) * (kPlainWidth / engine::screenSize().x * m_fRotateSpeed);
  // Kept up to date even while control is off, or the view would leap by the whole way once
  // control returns.
  m_vecLastMousePos = vPixels;
  if (!m_bEnableControlExecute || way == engine::Vec2(0)) return;
  m_kPlayer->SetCameraRotateYaw(m_kPlayer->GetCameraRotateYaw() + way.x);
  m_kPlayer->SetCameraRotatePitch(m_kPlayer->GetCameraRotatePitch() - way.y);
}

void VoxelWorldActorController::Steer(std::optional<int> iAngle) {
  if (!m_bMyActor) return;
  if (iAngle) {
    m_kPlayer->MoveDir(*iAngle);
  } else if (m_kPlayer->IsMove()) {
    m_kPlayer->DoMoveStop();
  }
}

void VoxelWorldActorController::ReleaseStick() {
  m_iHandleFingerID.reset();
  if (m_kAnalogController) m_kAnalogController->OnInputRelease();
  if (m_kPlayer && m_bMyActor && m_kPlayer->IsMove()) m_kPlayer->DoMoveStop();
}

// --- keys, for who plays at a desk ---

void VoxelWorldActorController::ReadKeys(const engine::Input& kInput) {
  const float wheel = kInput.axis(engine::Axis::MouseWheel);
  VoxelWorldCamera* camera = VoxelWorldCamera::Instance();
  if (wheel != 0 && camera && !engine::EventSystem::current().overInterface()) camera->AddZoom(-wheel * kWheelStep);
  const std::optional<int> angle = GetKeyAngle(kInput);
  // The stop is passed on once, in the frame in which the keys are let go; without m_bKeyMoves,
  // idle keys would halt an actor that the stick is steering. Held keys win over the stick because
  // they are read after it.
  if (angle || m_bKeyMoves) Steer(angle);
  m_bKeyMoves = angle.has_value();
}

}  // namespace client
