#pragma once

#include <span>
#include <vector>

#include "engine/core/math.h"
#include "engine/scene/scene_object.h"

namespace client {

// A smooth curve through objects.
class BezierSpline {
 public:
  struct BezierPoint {
    engine::Ref<engine::SceneObject> transform;
    engine::Vec3 position{0};  // in the world, as the others
    engine::Vec3 precedingControlPointPosition{0};
    engine::Vec3 followingControlPointPosition{0};
  };

  void Initialize(std::span<const engine::Ref<engine::SceneObject>> arrTransform);
  void UpdatePoints();  // to where the objects are now
  void SmoothSpline();
  engine::Vec3 GetPoint(float t) const;  // 0 to 1

  // Solved in place: what comes in as the right-hand sides goes out as the first control points. The other array, as
  // long, keeps the divisors for the way back: won anew there, their errors would grow with every link.
  static void GetFirstControlPoints(std::span<engine::Vec3> arrPoint, std::span<float> arrShare);

 private:
  std::vector<BezierPoint> points;
  std::vector<engine::Vec3> m_vControlPoints;  // kept, as the next one, so that a frame allocates nothing
  std::vector<float> m_vShares;
};

}  // namespace client
