/*
 * Turns the drag of one finger into a heading and a choice of walking or running, which onFrame
 * hands to the controller as long as the heading lasts. The pointer calls only store state; they
 * never move the avatar themselves. LetGo clears finger and heading but leaves m_bMove set, which
 * is how the next onFrame knows that it has to stop the avatar.
 */
#include "village/actors/mmo_analog_move_handler.h"

#include <algorithm>
#include <cmath>
#include <glm/trigonometric.hpp>

#include "engine/scene/description.h"
#include "engine/ui/event_system.h"
#include "engine/ui/touch_area.h"
#include "engine/ui/widget.h"
#include "ui/widgets/stick_knob.h"
#include "village/actors/mmo_actor_controller.h"
#include "village/actors/target_attach_camera.h"

namespace client {
namespace {

constexpr float kRunShare = 0.6f;  // of the knob's way; beyond it the avatar runs
constexpr float kIdleAlpha = 0.1f;

}  // namespace

void MMOAnalogMoveHandler::describe(engine::Description& d) {
  using C = MMOAnalogMoveHandler;
  d.field("StickMaxFar", &C::StickMaxFar).field("HandlerRoot", &C::HandlerRoot);
  d.child("MoveObject", &C::m_vMoveObject).child("MoveObject/Arrow", &C::m_kArrow);
}

void MMOAnalogMoveHandler::onCreate() {
  if (!Init()) return;
  if (!HandlerRoot) HandlerRoot = object().get<engine::Widget>();
  if (HandlerRoot) HandlerRoot->setAlpha(kIdleAlpha);
}

// --- blocks ---

void MMOAnalogMoveHandler::SetCollider(bool bEnable) {
  // False adds a block and true lifts one. With two windows open the count is 2, and closing one
  // leaves 1, so the stick stays shut. The floor of 0 keeps a lift without a block from cancelling
  // a later one.
  m_iBlockColliderCount = std::max(0, m_iBlockColliderCount + (bEnable ? -1 : 1));
  const bool open = m_iBlockColliderCount == 0;
  if (auto* area = object().get<engine::TouchArea>()) area->setEnabled(open);
  if (!open) LetGo();
  SwitchZoom();
}

// One hand steers or two fingers zoom, never both.
void MMOAnalogMoveHandler::SwitchZoom() const {
  TargetAttachCamera::ms_bEnableZoom =
      MMOActorController::ms_bTouchMoveMode || (!m_bMove && m_iBlockColliderCount == 0);
}

// --- the finger ---

void MMOAnalogMoveHandler::onPress(const engine::Pointer& pointer) {
  if (m_iFinger) return;
  m_iFinger = pointer.finger;
  // The local point is what drags are measured from; the screen point serves IsCovered.
  m_vStartLocalPos = pointer.on(object());
  m_vStartScreenPos = pointer.position;
  if (m_vMoveObject) m_vMoveObject->setLocalPosition({m_vStartLocalPos, 0});
  PlaceKnob(m_kArrow);
  if (HandlerRoot) HandlerRoot->setAlpha(1);
}

void MMOAnalogMoveHandler::onDrag(const engine::Pointer& pointer) {
  if (m_iFinger != pointer.finger) return;
  const engine::Vec2 way = pointer.on(object()) - m_vStartLocalPos;
  // No way has no direction, so the last heading stays.
  if (way == engine::Vec2(0)) return;
  // With StickMaxFar at 0.06 running begins at 0.036.
  m_bRun = PlaceKnob(m_kArrow, way, StickMaxFar) >= StickMaxFar * kRunShare;
  // Giving x first makes up 0 and turns clockwise: a way of (1, 0) is 90 degrees, (0, -1) is 180.
  m_fMoveAngle = glm::degrees(std::atan2(way.x, way.y));
}

void MMOAnalogMoveHandler::onRelease(const engine::Pointer& pointer) {
  if (m_iFinger == pointer.finger) LetGo();
}

bool MMOAnalogMoveHandler::IsCovered() const {
  // Asks about the point where the finger came down, so dragging on across other widgets doesn't
  // stop the avatar.
  return engine::EventSystem::current().interfaceAt(world(), m_vStartScreenPos) != &object();
}

void MMOAnalogMoveHandler::LetGo() {
  m_iFinger.reset();
  m_fMoveAngle.reset();
  PlaceKnob(m_kArrow);
  if (HandlerRoot) HandlerRoot->setAlpha(kIdleAlpha);
}

// --- the avatar ---

void MMOAnalogMoveHandler::SetMove(bool bMove) {
  if (m_bMove == bMove) return;
  m_bMove = bMove;
  SwitchZoom();
}

void MMOAnalogMoveHandler::onDisable() {
  LetGo();
  SetMove(false);
}

void MMOAnalogMoveHandler::onFrame() {
  MMOActorController* controller = MMOActorController::Instance();
  // Whoever locks the stick also sees to the avatar.
  if (!controller || !controller->IsStickEnabled()) return SetMove(false);
  // A finger that went down while the screen was dark, or in the last stage, steers from now on.
  if (!m_iFinger) engine::EventSystem::current().takeOver(object());
  if (m_fMoveAngle && !IsCovered()) {
    // A pinch sends neither a new heading nor a stop, and m_bMove stays for the frame after it.
    if (TargetAttachCamera::IsPinched()) return;
    controller->MoveDir_UseTargetPos(*m_fMoveAngle, m_bRun);
    SetMove(true);
  } else if (m_bMove) {
    // Runs once, on the first frame without a usable heading, because SetMove(false) closes this
    // branch.
    controller->MoveStop();
    SetMove(false);
  }
}

}  // namespace client
