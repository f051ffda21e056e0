/*
 * Turns screen points of a finger into a heading for a stick on the screen. A press is tested
 * against the area of this object's widget, and its place then becomes the origin. Drags are
 * measured from there and give whole degrees or nothing, and a release puts the stick back where
 * onCreate found it. OnInputPress has to come before OnInputDrag, which relies on the origin it
 * stored.
 */
#include "games/voxel/actors/voxel_world_analog_move_handler.h"

#include <cmath>

#include "engine/scene/description.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/ui_camera.h"
#include "engine/ui/widget.h"
#include "ui/widgets/stick_knob.h"

namespace client {

void VoxelWorld_AnalogMovehandler::describe(engine::Description& d) {
  using C = VoxelWorld_AnalogMovehandler;
  d.field("StickMaxFar", &C::StickMaxFar).field("m_fDragThreshold", &C::m_fDragThreshold);
  d.child("MoveObject", &C::m_vMoveObject).child("MoveObject/Arrow", &C::m_kArrow);
}

void VoxelWorld_AnalogMovehandler::onCreate() {
  m_kArea = object().get<engine::Widget>();
  if (m_vMoveObject) m_vMoveObjectStartPos = m_vMoveObject->localPosition();
}

std::optional<engine::Vec2> VoxelWorld_AnalogMovehandler::PlaceOf(engine::Vec2 vPixels) const {
  const engine::UiCamera* camera = engine::UiCamera::forLayer(object().layer());
  return camera ? camera->pointOn(object(), vPixels) : std::nullopt;
}

bool VoxelWorld_AnalogMovehandler::CheckInputPress(engine::Vec2 vPixels) const {
  const std::optional<engine::Vec2> place = PlaceOf(vPixels);
  return place && m_kArea && object().active() && m_kArea->area().contains(*place);
}

void VoxelWorld_AnalogMovehandler::OnInputPress(engine::Vec2 vPixels) {
  m_vStartLocalPos = PlaceOf(vPixels).value_or(engine::Vec2(0));
  if (m_vMoveObject) m_vMoveObject->setLocalPosition({m_vStartLocalPos, 0});
  PlaceKnob(m_kArrow);
}

std::optional<int> VoxelWorld_AnalogMovehandler::OnInputDrag(engine::Vec2 vPixels) {
  // A point that has no place here counts as the origin, so the way is zero.
  const engine::Vec2 way = PlaceOf(vPixels).value_or(m_vStartLocalPos) - m_vStartLocalPos;
  if (PlaceKnob(m_kArrow, way, StickMaxFar) < m_fDragThreshold) {
    PlaceKnob(m_kArrow);
    return std::nullopt;
  }
  // With x before y the angle runs clockwise from up: (0, 1) gives 0, (1, 0) gives 90, (-1, 0)
  // gives -90.
  return engine::roundToInt(std::atan2(way.x, way.y) * engine::kRadToDeg);
}

void VoxelWorld_AnalogMovehandler::OnInputRelease() {
  PlaceKnob(m_kArrow);
  if (m_vMoveObject) m_vMoveObject->setLocalPosition(m_vMoveObjectStartPos);
}

}  // namespace client
