/*
 * Lays a curve of cubic Bezier links through a chain of objects. Initialize() sizes the arrays
 * once; after that UpdatePoints() fetches the positions, SmoothSpline() works out the control
 * points from them, and GetPoint() reads both, so they must run in this order whenever the objects
 * have moved.
 */
#include "fishing/play/bezier_spline.h"

#include <algorithm>
#include <cstddef>

namespace client {

void BezierSpline::Initialize(std::span<const engine::Ref<engine::SceneObject>> arrTransform) {
  points.clear();
  for (const auto& transform : arrTransform) points.push_back({.transform = transform});
  m_vControlPoints.resize(points.empty() ? 0 : points.size() - 1);
  m_vShares.resize(m_vControlPoints.size());
}

void BezierSpline::UpdatePoints() {
  for (BezierPoint& point : points) {
    // A lost object leaves its point where it last was.
    if (point.transform) point.position = point.transform->position();
  }
}

void BezierSpline::SmoothSpline() {
  if (points.size() < 2) return;
  if (points.size() == 2) {
    // Controls at one and two thirds make a straight line: from 0 to 3 they are 1 and 2.
    points[0].followingControlPointPosition = (2.0f * points[0].position + points[1].position) / 3.0f;
    points[1].precedingControlPointPosition = 2.0f * points[0].followingControlPointPosition - points[0].position;
    return;
  }
  const std::size_t n = points.size() - 1;
  const auto p = [this](std::size_t i) { return points[i].position; };
  std::vector<engine::Vec3>& first = m_vControlPoints;
  // These are the right-hand sides: points 0, 3, 6 give 6 and 15.
  first[0] = p(0) + 2.0f * p(1);
  for (std::size_t k = 1; k + 1 < n; ++k) first[k] = 4.0f * p(k) + 2.0f * p(k + 1);
  first[n - 1] = (8.0f * p(n - 1) + p(n)) / 2.0f;
  GetFirstControlPoints(first, m_vShares);
  for (std::size_t k = 0; k < n; ++k) {
    points[k].followingControlPointPosition = first[k];
    // Mirrored at the point, so that the curve passes through without a kink.
    points[k].precedingControlPointPosition = 2.0f * p(k) - first[k];
  }
  points[n].precedingControlPointPosition = (p(n) + first[n - 1]) / 2.0f;
  points[n].followingControlPointPosition = 2.0f * p(n) - points[n].precedingControlPointPosition;
}

// The diagonal of the system holds 2, then 4, and 3.5 at its end; its neighbours hold 1.
void BezierSpline::GetFirstControlPoints(std::span<engine::Vec3> arrPoint, std::span<float> arrShare) {
  const std::size_t m = arrPoint.size();
  if (m == 0) return;
  float b = 2;
  arrPoint[0] /= b;
  for (std::size_t i = 1; i < m; ++i) {
    // From 6 and 15 the way down makes 3 and (15 - 3) / 3 = 4, and the way back 3 - 0.5 * 4 = 1.
    arrShare[i] = 1 / b;
    b = (i + 1 < m ? 4.0f : 3.5f) - arrShare[i];
    arrPoint[i] = (arrPoint[i] - arrPoint[i - 1]) / b;
  }
  for (std::size_t i = m - 1; i > 0; --i) arrPoint[i - 1] -= arrShare[i] * arrPoint[i];
}

engine::Vec3 BezierSpline::GetPoint(float t) const {
  if (points.empty()) return engine::Vec3(0);
  if (t <= 0) return points.front().position;
  if (t >= 1) return points.back().position;
  const float place = t * static_cast<float>(points.size() - 1);
  // Rounding could lift place to the last point, which begins no link.
  const auto i = std::min(static_cast<std::size_t>(place), points.size() - 2);
  const float s = place - static_cast<float>(i), r = 1 - s;
  return r * r * r * points[i].position + 3 * r * r * s * points[i].followingControlPointPosition +
         3 * r * s * s * points[i + 1].precedingControlPointPosition + s * s * s * points[i + 1].position;
}

}  // namespace client
