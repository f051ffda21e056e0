#pragma once

#include <cstdint>
#include <vector>

#include "engine/core/math.h"

namespace client::MMOGameUtil {

const char* GetStageName(std::int32_t iStage);  // the scene; unknown ones are the player's room

// Points on curves. Outside 0 to 1 they go on in the same way.
engine::Vec3 CalculateLinearBezierPoint(float t, engine::Vec3 p0, engine::Vec3 p1);
engine::Vec3 CalculateQuadraticBezierPoint(float t, engine::Vec3 p0, engine::Vec3 p1, engine::Vec3 p2);

}  // namespace client::MMOGameUtil
