/*
 * Reads the touches in every frame and turns them into a set of ways, kept as bits. FindWays maps
 * one finger's place to bits, the bits of all fingers are joined, and Apply shows them on the
 * toggles and points the stick along their sum. PadRelease takes the same path with no bits set.
 */
#include "lockstep/play/digital_move_handler.h"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>
#include <glm/trigonometric.hpp>

#include "engine/input/input.h"
#include "engine/scene/description.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/toggle.h"
#include "engine/ui/ui_camera.h"

namespace client {
namespace {

// The order must match kToggles and AngleConst, as one index serves all three.
constexpr std::array<engine::Vec2, DigitalMoveHandler::kWays> kDirections{{{0, 1}, {1, 0}, {0, -1}, {-1, 0}}};
constexpr std::array<const char*, DigitalMoveHandler::kWays> kToggles{"Up", "Right", "Down", "Left"};

// A single finger that is leaving the screen holds nothing. Beside another one it still counts for this frame.
bool IsHeld(const std::vector<engine::Touch>& touches) {
  return touches.size() > 1 || (touches.size() == 1 && touches.front().phase < engine::TouchPhase::Ended);
}

}  // namespace

void DigitalMoveHandler::describe(engine::Description& d) {
  d.field("StickMode", &DigitalMoveHandler::StickMode);
  d.field("m_iMinRadius", &DigitalMoveHandler::m_iMinRadius).field("m_iMaxRadius", &DigitalMoveHandler::m_iMaxRadius);
  d.field("m_fWayAngle", &DigitalMoveHandler::m_fWayAngle);
}

void DigitalMoveHandler::onFrame() {
  if (!m_bEnable) return;
  const std::vector<engine::Touch>& touches = engine::Input::current().touches();
  const engine::UiCamera* camera = engine::UiCamera::forLayer(object().layer());
  if (!IsHeld(touches) || camera == nullptr) return PadRelease();
  int ways = 0;
  for (const engine::Touch& touch : touches) {
    if (const auto place = camera->pointOn(object(), touch.position)) ways |= FindWays(*place);
  }
  Apply(ways);
}

int DigitalMoveHandler::FindWays(engine::Vec2 vPlace) const {
  const float radius = glm::length(vPlace);
  if (radius < static_cast<float>(m_iMinRadius) || radius > static_cast<float>(m_iMaxRadius)) return 0;
  // Neighbouring ways overlap to form the diagonals: an m_fWayAngle of 60 gives 60 degrees to
  // either side, so up alone covers -30 to 30, and up with right 30 to 60.
  const float halfAngle = (180 - m_fWayAngle) / 2;
  int ways = 0;
  for (std::size_t i = 0; i < kWays; ++i) {
    // Rounding can push the product just past 1, where acos has no result.
    const float cosine = std::clamp(glm::dot(kDirections[i], vPlace / radius), -1.0f, 1.0f);
    if (glm::degrees(std::acos(cosine)) <= halfAngle) ways |= AngleConst[i];
  }
  return ways;
}

void DigitalMoveHandler::Apply(int iWays) {
  ShowWays(iWays);
  engine::Vec2 sum{0};
  for (std::size_t i = 0; i < kWays; ++i) {
    if ((iWays & AngleConst[i]) != 0) sum += kDirections[i];
  }
  // Up and right add up to 45 degrees; up and down cancel out and count as no way.
  if (sum != engine::Vec2(0)) {
    m_bPress = true;
    m_kStick.Point(glm::degrees(std::atan2(sum.x, sum.y)));
  } else if (std::exchange(m_bPress, false)) {
    // The exchanged m_bPress lets the stop through once, not in every idle frame.
    m_kStick.Stop();
  }
}

void DigitalMoveHandler::PadRelease() { Apply(0); }

void DigitalMoveHandler::onDisable() { PadRelease(); }

void DigitalMoveHandler::ShowWays(int iWays) {
  // The XOR leaves just the ways that changed, so an unchanged frame looks up no toggle.
  const int changed = iWays ^ std::exchange(m_iLastToggleState, iWays);
  if (changed == 0) return;
  for (std::size_t i = 0; i < kWays; ++i) {
    if ((changed & AngleConst[i]) == 0) continue;
    auto* toggle = object().find<engine::Toggle>(std::string("Group_Toggle/") + kToggles[i]);
    if (toggle) toggle->setValue((iWays & AngleConst[i]) != 0);
  }
}

}  // namespace client
