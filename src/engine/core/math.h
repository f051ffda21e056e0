#pragma once

#include <cstdint>
#include <glm/ext/matrix_float4x4.hpp>
#include <glm/ext/quaternion_float.hpp>
#include <glm/ext/vector_float2.hpp>
#include <glm/ext/vector_float3.hpp>
#include <glm/ext/vector_float4.hpp>
#include <glm/gtc/quaternion.hpp>
#include <string>
#include <string_view>

// Left-handed space: x right, y up, z forward. Positive yaw turns forward to +x, positive
// pitch looks down. Euler angles are degrees, applied z, then x, then y.
namespace engine {

using Vec2 = glm::vec2;
using Vec3 = glm::vec3;
using Vec4 = glm::vec4;
using Quat = glm::quat;
using Mat4 = glm::mat4;

inline constexpr float kPi = 3.14159265358979f;
inline constexpr float kDegToRad = kPi / 180.0f;
inline constexpr float kRadToDeg = 180.0f / kPi;
inline constexpr Vec3 kRight{1, 0, 0};
inline constexpr Vec3 kUp{0, 1, 0};
inline constexpr Vec3 kForward{0, 0, 1};
inline constexpr Quat kNoRotation{1, 0, 0, 0};

struct Color {
  float r = 1, g = 1, b = 1, a = 1;
  friend bool operator==(const Color&, const Color&) = default;
};

struct Color32 {
  std::uint8_t r = 255, g = 255, b = 255, a = 255;
  friend bool operator==(const Color32&, const Color32&) = default;
};

struct Rect {
  float x = 0, y = 0, width = 0, height = 0;
  bool contains(Vec2 p) const { return p.x >= x && p.x < x + width && p.y >= y && p.y < y + height; }
};

// An axis-aligned box. Empty until a point is added.
struct Bounds {
  Vec3 min{1e30f, 1e30f, 1e30f};
  Vec3 max{-1e30f, -1e30f, -1e30f};
  bool empty() const { return min.x > max.x; }
  Vec3 center() const { return empty() ? Vec3(0) : (min + max) * 0.5f; }
  Vec3 size() const { return empty() ? Vec3(0) : max - min; }
  void add(Vec3 point);
  void add(const Bounds& other);
};

struct Ray {
  Vec3 origin{0};
  Vec3 direction{0, 0, 1};
};

float clamp01(float value);
float lerp(float from, float to, float fraction);  // fraction clamped to 0..1, here and below
Vec2 lerp(Vec2 from, Vec2 to, float fraction);
Vec3 lerp(Vec3 from, Vec3 to, float fraction);
Color lerp(const Color& from, const Color& to, float fraction);
float inverseLerp(float from, float to, float value);
Quat slerp(const Quat& from, const Quat& to, float fraction);
Quat nlerp(const Quat& from, const Quat& to, float fraction);
// Direction on the great arc, length linear; a plain lerp where there is no single arc.
Vec3 slerp(Vec3 from, Vec3 to, float fraction);

// These land exactly on the goal.
float moveTowards(float from, float to, float step);
Vec3 moveTowards(Vec3 from, Vec3 to, float step);
Color moveTowards(const Color& from, const Color& to, float step);
float moveTowardsAngle(float from, float to, float step);
Quat rotateTowards(const Quat& from, const Quat& to, float maxDegrees);

float wrapAngle(float degrees);  // to (-180, 180]
float lerpAngle(float from, float to, float fraction);
float angleBetween(Vec3 a, Vec3 b);
float angleBetween(const Quat& a, const Quat& b);
float signedAngle(Vec3 from, Vec3 to, Vec3 axis);

Quat fromEuler(Vec3 degrees);
Vec3 toEuler(const Quat& rotation);  // each angle 0..360
Quat angleAxis(float degrees, Vec3 axis);
// Zero direction: no rotation. Up parallel to forward: the shortest turn from +z.
Quat lookRotation(Vec3 forward, Vec3 up = kUp);
Quat fromToRotation(Vec3 from, Vec3 to);

Vec3 normalizedOrZero(Vec3 v);
Vec3 flat(Vec3 v);           // without its height
Vec3 flatDirection(Vec3 v);  // that one normalized, or zero
Vec3 projectOnPlane(Vec3 v, Vec3 normal);
bool nearlyEqual(Vec3 a, Vec3 b);  // squared distance below 1e-10
Vec3 hermite(Vec3 a, Vec3 tangentA, Vec3 b, Vec3 tangentB, float fraction);
float smoothNoise(float x, float y);  // 0..1, for presentation only

Mat4 composeMatrix(Vec3 position, const Quat& rotation, Vec3 scale);
Vec3 transformPoint(const Mat4& matrix, Vec3 point);
Vec3 transformDirection(const Mat4& matrix, Vec3 direction);

int roundToInt(float value);  // halves to even
std::uint8_t colorByte(float channel);
Color32 toColor32(const Color& color);
Color toColor(Color32 color);
// "#RRGGBB", "RRGGBB" or with alpha behind; the fallback where it can't be read.
Color parseColor(std::string_view text, const Color& fallback = {});
std::string colorText(const Color& color);  // "RRGGBB"

}  // namespace engine
