/*
 * Implements the vector, angle, rotation and matrix helpers as functions without state. Fractions
 * pass through clamp01 and directions mostly through normalizedOrZero, so that zero vectors give a
 * defined result instead of a division by zero. Angles go in and out as degrees, and radians
 * appear only around the trigonometric calls. Rotations are built from an axis and half the angle,
 * or from three perpendicular axes as matrix columns.
 */
#include "engine/core/math.h"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>
#include <glm/mat3x3.hpp>
#include <limits>

namespace engine {
namespace {

constexpr float kTiny = 1e-12f;  // squared lengths below this have no direction

float lengthSquared(Vec3 v) { return glm::dot(v, v); }

// The remainder keeps its sign, so -90 degrees becomes 270. A tiny negative angle plus 360 rounds
// to 360 itself, which the last line turns into 0.
float positiveAngle(float radians) {
  const float degrees = std::fmod(radians * kRadToDeg, 360.0f);
  const float turned = degrees < 0 ? degrees + 360.0f : degrees;
  return turned >= 360.0f ? 0.0f : turned;
}

// Near the vertical almost nothing of up is left in the plane, so right takes its place.
Vec3 anyPerpendicular(Vec3 direction) {
  const Vec3 beside = projectOnPlane(kUp, direction);
  return normalizedOrZero(lengthSquared(beside) > 1e-6f ? beside : projectOnPlane(kRight, direction));
}

}  // namespace

void Bounds::add(Vec3 point) {
  min = glm::min(min, point);
  max = glm::max(max, point);
}

// An empty box changes nothing here, as its min is huge and its max hugely negative.
void Bounds::add(const Bounds& other) {
  min = glm::min(min, other.min);
  max = glm::max(max, other.max);
}

// NaN fails the comparison and gives 0.
float clamp01(float value) { return value > 0 ? std::min(value, 1.0f) : 0.0f; }

float lerp(float from, float to, float fraction) { return from + (to - from) * clamp01(fraction); }
Vec2 lerp(Vec2 from, Vec2 to, float fraction) { return from + (to - from) * clamp01(fraction); }
Vec3 lerp(Vec3 from, Vec3 to, float fraction) { return from + (to - from) * clamp01(fraction); }

Color lerp(const Color& from, const Color& to, float fraction) {
  return {lerp(from.r, to.r, fraction), lerp(from.g, to.g, fraction), lerp(from.b, to.b, fraction),
          lerp(from.a, to.a, fraction)};
}

// The ends may be in falling order: from 10 to 0, the value 2.5 gives 0.75.
float inverseLerp(float from, float to, float value) {
  return from == to ? 0.0f : clamp01((value - from) / (to - from));
}

Quat slerp(const Quat& from, const Quat& to, float fraction) { return glm::slerp(from, to, clamp01(fraction)); }

Quat nlerp(const Quat& from, const Quat& to, float fraction) {
  const float part = clamp01(fraction);
  // A quaternion and its negative are the same rotation; taking the nearer one blends along the
  // shorter way.
  const Quat near = glm::dot(from, to) < 0 ? -to : to;
  return glm::normalize(from * (1 - part) + near * part);
}

Vec3 slerp(Vec3 from, Vec3 to, float fraction) {
  const float fromLength = glm::length(from);
  const float toLength = glm::length(to);
  const Vec3 fromUnit = normalizedOrZero(from);
  const Vec3 toUnit = normalizedOrZero(to);
  const float sine = glm::length(glm::cross(fromUnit, toUnit));
  // Parallel, opposite and zero vectors all have a sine near 0, by which the direction below would
  // be divided.
  if (sine < 1e-5f) return lerp(from, to, fraction);
  const float angle = std::atan2(sine, glm::dot(fromUnit, toUnit));
  const float part = clamp01(fraction);
  const Vec3 direction = (fromUnit * std::sin((1 - part) * angle) + toUnit * std::sin(part * angle)) / sine;
  return direction * lerp(fromLength, toLength, part);
}

float moveTowards(float from, float to, float step) {
  if (std::abs(to - from) <= step) return to;
  return from + (to > from ? step : -step);
}

Vec3 moveTowards(Vec3 from, Vec3 to, float step) {
  const Vec3 way = to - from;
  const float distance = glm::length(way);
  // With a step of 0 or more the first test covers equal points; the second keeps a negative step
  // from dividing by zero.
  return distance <= step || distance == 0 ? to : from + way * (step / distance);
}

Color moveTowards(const Color& from, const Color& to, float step) {
  const Vec4 start(from.r, from.g, from.b, from.a);
  const Vec4 way = Vec4(to.r, to.g, to.b, to.a) - start;
  const float distance = glm::length(way);
  if (distance <= step || distance == 0) return to;
  const Vec4 result = start + way * (step / distance);
  return {result.x, result.y, result.z, result.w};
}

// Goes the shorter way round: from 350 to 10 with step 5 the way is 20, so the result is 355.
// Results aren't wrapped and may pass 360.
float moveTowardsAngle(float from, float to, float step) {
  const float way = wrapAngle(to - from);
  if (std::abs(way) <= step) return to;
  return from + (way > 0 ? step : -step);
}

Quat rotateTowards(const Quat& from, const Quat& to, float maxDegrees) {
  const float angle = angleBetween(from, to);
  return angle <= maxDegrees || angle == 0 ? to : slerp(from, to, maxDegrees / angle);
}

// The remainder lies between -360 and 360, so one turn is enough: 270 becomes -90, and -180
// becomes 180.
float wrapAngle(float degrees) {
  const float rest = std::fmod(degrees, 360.0f);
  if (rest > 180.0f) return rest - 360.0f;
  return rest <= -180.0f ? rest + 360.0f : rest;
}

float lerpAngle(float from, float to, float fraction) { return from + wrapAngle(to - from) * clamp01(fraction); }

float angleBetween(Vec3 a, Vec3 b) {
  const Vec3 unitA = normalizedOrZero(a);
  const Vec3 unitB = normalizedOrZero(b);
  // Unlike an arc cosine, this stays exact for tiny angles and can't leave its domain by rounding.
  // A zero vector gives 0.
  return std::atan2(glm::length(glm::cross(unitA, unitB)), glm::dot(unitA, unitB)) * kRadToDeg;
}

float angleBetween(const Quat& a, const Quat& b) {
  const Quat turn = glm::conjugate(a) * b;
  // The vector part holds the sine of half the angle and w its cosine. Without the sign of w the
  // result is the shorter turn, 0 to 180.
  return 2 * std::atan2(glm::length(Vec3(turn.x, turn.y, turn.z)), std::abs(turn.w)) * kRadToDeg;
}

float signedAngle(Vec3 from, Vec3 to, Vec3 axis) {
  const float angle = angleBetween(from, to);
  // The axis only decides the sign, so its length doesn't matter.
  return glm::dot(axis, glm::cross(from, to)) < 0 ? -angle : angle;
}

Quat fromEuler(Vec3 degrees) {
  return angleAxis(degrees.y, kUp) * angleAxis(degrees.x, kRight) * angleAxis(degrees.z, kForward);
}

Vec3 toEuler(const Quat& rotation) {
  const glm::mat3 axes = glm::mat3_cast(glm::normalize(rotation));
  const Vec3 right = axes[0];
  const Vec3 up = axes[1];
  const Vec3 forward = axes[2];
  const float level = std::hypot(forward.x, forward.z);
  // Pitch stays within a quarter turn up or down; looking up by 30 degrees is returned as 330.
  const float pitch = std::atan2(-forward.y, level);
  if (level < 1e-4f) {  // straight up or down: yaw and roll are the same turn
    return {positiveAngle(pitch), positiveAngle(std::atan2(-right.z, right.x)), 0};
  }
  return {positiveAngle(pitch), positiveAngle(std::atan2(forward.x, forward.z)),
          positiveAngle(std::atan2(right.y, up.y))};
}

Quat angleAxis(float degrees, Vec3 axis) {
  const Vec3 unit = normalizedOrZero(axis);
  const float half = degrees * kDegToRad * 0.5f;
  return unit == Vec3(0) ? kNoRotation : Quat(std::cos(half), unit * std::sin(half));
}

Quat lookRotation(Vec3 forward, Vec3 up) {
  const Vec3 ahead = normalizedOrZero(forward);
  if (ahead == Vec3(0)) return kNoRotation;
  // Up cross forward gives +x in this left-handed space; the other order would mirror the axes.
  const Vec3 right = glm::cross(normalizedOrZero(up), ahead);
  if (lengthSquared(right) < 1e-10f) return fromToRotation(kForward, ahead);
  const Vec3 side = glm::normalize(right);
  return glm::normalize(glm::quat_cast(glm::mat3(side, glm::cross(ahead, side), ahead)));
}

Quat fromToRotation(Vec3 from, Vec3 to) {
  const Vec3 start = normalizedOrZero(from);
  const Vec3 end = normalizedOrZero(to);
  if (start == Vec3(0) || end == Vec3(0)) return kNoRotation;
  const float cosine = glm::dot(start, end);
  // For opposite directions both parts of the sum below vanish. A half turn has w = 0, and any
  // perpendicular axis serves.
  if (cosine < -0.999999f) return Quat(0, anyPerpendicular(start));
  // Normalizing this halves the angle: at 90 degrees the parts are 1 and 1, which become the
  // cosine and sine of 45.
  return glm::normalize(Quat(1 + cosine, glm::cross(start, end)));
}

Vec3 normalizedOrZero(Vec3 v) {
  const float squared = lengthSquared(v);
  return squared > kTiny ? v / std::sqrt(squared) : Vec3(0);
}

Vec3 flat(Vec3 v) { return {v.x, 0, v.z}; }

Vec3 flatDirection(Vec3 v) { return normalizedOrZero(flat(v)); }

// Dividing by the squared length lets the normal have any length; one near zero leaves v as it is.
Vec3 projectOnPlane(Vec3 v, Vec3 normal) {
  const float squared = lengthSquared(normal);
  return squared > kTiny ? v - normal * (glm::dot(v, normal) / squared) : v;
}

bool nearlyEqual(Vec3 a, Vec3 b) { return lengthSquared(a - b) < 1e-10f; }

Vec3 hermite(Vec3 a, Vec3 tangentA, Vec3 b, Vec3 tangentB, float fraction) {
  const float t = clamp01(fraction);
  const float t2 = t * t;
  const float t3 = t2 * t;
  return a * (2 * t3 - 3 * t2 + 1) + tangentA * (t3 - 2 * t2 + t) + b * (3 * t2 - 2 * t3) + tangentB * (t3 - t2);
}

Mat4 composeMatrix(Vec3 position, const Quat& rotation, Vec3 scale) {
  const glm::mat3 axes = glm::mat3_cast(rotation);
  return {Vec4(axes[0] * scale.x, 0), Vec4(axes[1] * scale.y, 0), Vec4(axes[2] * scale.z, 0), Vec4(position, 1)};
}

Vec3 transformPoint(const Mat4& matrix, Vec3 point) { return Vec3(matrix * Vec4(point, 1)); }
Vec3 transformDirection(const Mat4& matrix, Vec3 direction) { return Vec3(matrix * Vec4(direction, 0)); }

int roundToInt(float value) {
  if (std::isnan(value)) return 0;
  // Two to the 31st is exact as a float, while the largest int isn't. Converting a float outside
  // the int range is undefined, hence the limits.
  constexpr float kLimit = 2147483648.0f;
  if (value >= kLimit) return std::numeric_limits<int>::max();
  if (value < -kLimit) return std::numeric_limits<int>::min();
  return static_cast<int>(std::nearbyint(value));
}

}  // namespace engine
