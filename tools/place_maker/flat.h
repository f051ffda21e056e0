#pragma once

#include <cstdint>
#include <vector>

#include "engine/core/math.h"

// Lines and areas on a plane: on the ground x and z, on an outline x and y.
namespace content {

float areaOf(const std::vector<engine::Vec2>& corners);  // above 0 where they run against the clock
// Fills an outline that doesn't cross itself; three corners a triangle.
std::vector<std::uint32_t> trianglesIn(const std::vector<engine::Vec2>& corners);

// The same way as a soft curve through all points; a closed one ends where it began.
std::vector<engine::Vec2> softLine(const std::vector<engine::Vec2>& points, bool closed);

float distanceToLine(engine::Vec2 point, const std::vector<engine::Vec2>& line);
float distanceToArea(engine::Vec2 point, const std::vector<engine::Vec2>& corners);  // negative inside

}  // namespace content
