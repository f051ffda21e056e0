/*
 * Turns one finger into a direction for the stick. A press remembers the finger and its place and
 * moves the stick object there; while the finger moves, its way from that place sets the knob and
 * the angle. A release, a vanished finger and a disabled component all end in LetGo, which puts
 * the object back and stops the stick.
 */
#include "lockstep/play/analog_move_handler.h"

#include <cmath>
#include <glm/trigonometric.hpp>

#include "engine/scene/description.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/touch_area.h"
#include "engine/ui/ui_camera.h"
#include "lockstep/play/pad_root.h"
#include "ui/widgets/stick_knob.h"

namespace client {

void AnalogMoveHandler::describe(engine::Description& d) {
  d.field("StickMode", &AnalogMoveHandler::StickMode).field("StickMaxFar", &AnalogMoveHandler::StickMaxFar);
  d.child("MoveObject", &AnalogMoveHandler::m_vMoveObject).child("MoveObject/Arrow", &AnalogMoveHandler::m_kArrow);
}

void AnalogMoveHandler::onCreate() {
  // Kept because a press moves the object and LetGo must bring it home.
  if (m_vMoveObject) m_vMoveObjectStartPos = m_vMoveObject->localPosition();
}

void AnalogMoveHandler::SetCollider(bool bEnable) {
  if (auto* area = object().get<engine::TouchArea>()) area->setEnabled(bEnable);
}

engine::Vec2 AnalogMoveHandler::PlaceOf(engine::Vec2 vPixels) const {
  const engine::UiCamera* camera = engine::UiCamera::forLayer(object().layer());
  // Where no point is found, the last start place stands in.
  return camera ? camera->pointOn(object(), vPixels).value_or(m_vStartLocalPos) : m_vStartLocalPos;
}

void AnalogMoveHandler::onPress(const engine::Pointer& pointer) {
  if (!PadRoot::ms_bEnable) return;
  m_bPress = true;
  m_kFinger = HeldFinger(pointer);
  m_vStartLocalPos = PlaceOf(pointer.position);
  if (m_vMoveObject) m_vMoveObject->setLocalPosition({m_vStartLocalPos, 0});
  PlaceKnob(m_kArrow);
}

void AnalogMoveHandler::onRelease(const engine::Pointer&) {
  if (PadRoot::ms_bEnable && m_bPress) LetGo();
}

void AnalogMoveHandler::ReleaseUnheld() {
  if (m_bPress && m_kFinger.GetTouch() == nullptr) LetGo();
}

// Hidden, it would never hear of the finger's end.
void AnalogMoveHandler::onDisable() {
  if (m_bPress) LetGo();
}

void AnalogMoveHandler::LetGo() {
  // Once cleared, a later release or disabling doesn't stop the stick a second time.
  m_bPress = false;
  if (m_vMoveObject) m_vMoveObject->setLocalPosition(m_vMoveObjectStartPos);
  PlaceKnob(m_kArrow);
  m_kStick.Stop();
}

// Looks at the finger itself: the interface lets it slip a little before it tells of a drag.
void AnalogMoveHandler::onFrame() {
  const engine::Touch* touch = m_bPress && PadRoot::ms_bEnable ? m_kFinger.GetTouch() : nullptr;
  // A resting finger changes nothing: the last direction stays.
  if (touch == nullptr || touch->delta == engine::Vec2(0)) return;
  const engine::Vec2 way = PlaceOf(touch->position) - m_vStartLocalPos;
  PlaceKnob(m_kArrow, way, StickMaxFar);
  // With x before y the angle counts clockwise from up: right is 90, left is -90.
  m_kStick.Point(glm::degrees(std::atan2(way.x, way.y)));
}

}  // namespace client
