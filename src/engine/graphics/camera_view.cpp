/*
 * Builds the matrices that take a world point to the camera and on to clip space, and tests boxes
 * against what such a matrix shows. The product of projection and view goes to Frustum, whose
 * planes then reject boxes. They have to be in world space by then, which moved() brings about
 * with an object's matrix.
 */
#include "engine/graphics/camera_view.h"

#include <cmath>
#include <glm/gtc/matrix_access.hpp>
#include <glm/matrix.hpp>

#include "engine/graphics/render_target.h"
#include "engine/graphics/window.h"

namespace engine {

Vec3 CameraView::position() const { return Vec3(glm::inverse(view)[3]); }

Vec2 CameraView::pixelSize() const {
  const Vec2 whole = target != nullptr ? target->size() : screenSize();
  return whole * Vec2(viewport.width, viewport.height);
}

Mat4 perspective(float fieldOfView, float aspect, float near, float far) {
  const float scale = 1 / std::tan(fieldOfView * kDegToRad / 2);
  Mat4 m(0);
  m[0][0] = scale / aspect;
  m[1][1] = scale;
  // Clip w is the camera's z, so near lands on -1 and far on 1: near 1 and far 3 give the terms 2
  // and -3, hence -1/1 and 3/3.
  m[2][2] = (far + near) / (far - near);
  m[2][3] = 1;
  m[3][2] = -2 * far * near / (far - near);
  return m;
}

Mat4 orthographic(float halfHeight, float aspect, float near, float far) {
  Mat4 m(1);
  m[0][0] = 1 / (halfHeight * aspect);
  m[1][1] = 1 / halfHeight;
  m[2][2] = 2 / (far - near);
  m[3][2] = -(far + near) / (far - near);
  return m;
}

Mat4 viewMatrix(Vec3 position, const Quat& rotation) {
  Mat4 turn = glm::mat4_cast(glm::conjugate(rotation));
  // The fourth column is still 0, 0, 0, 1 here, so the product is the turned, negated position
  // with w 1.
  turn[3] = turn * Vec4(-position, 1);
  return turn;
}

Frustum::Frustum(const Mat4& viewProjection) {
  const Vec4 w = glm::row(viewProjection, 3);
  for (int axis = 0; axis < 3; ++axis) {
    const Vec4 row = glm::row(viewProjection, axis);
    // Inside means -w <= x <= w, so neither sum may be negative. The planes aren't normalized, as
    // sees() needs no more than the sign.
    planes_[axis * 2] = w + row;
    planes_[axis * 2 + 1] = w - row;
  }
}

bool Frustum::sees(const Bounds& bounds) const {
  for (const Vec4& plane : planes_) {
    // The corner that lies farthest inside decides.
    const Vec3 corner(plane.x > 0 ? bounds.max.x : bounds.min.x, plane.y > 0 ? bounds.max.y : bounds.min.y,
                      plane.z > 0 ? bounds.max.z : bounds.min.z);
    if (glm::dot(Vec3(plane), corner) + plane.w < 0) return false;
  }
  return true;
}

Bounds moved(const Bounds& bounds, const Mat4& matrix) {
  if (bounds.empty()) return bounds;
  const Vec3 center = transformPoint(matrix, bounds.center());
  const Vec3 half = bounds.size() * 0.5f;
  // Absolute values let no axis cancel another: a quarter turn about z makes half sizes 2, 1, 1
  // reach 1, 2, 1.
  const Vec3 reach =
      glm::abs(Vec3(matrix[0])) * half.x + glm::abs(Vec3(matrix[1])) * half.y + glm::abs(Vec3(matrix[2])) * half.z;
  Bounds result;
  result.min = center - reach;
  result.max = center + reach;
  return result;
}

Bounds grown(Bounds bounds, float reach) {
  bounds.min -= reach;
  bounds.max += reach;
  return bounds;
}

}  // namespace engine
