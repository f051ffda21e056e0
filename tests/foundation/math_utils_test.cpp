/*
 * Checks angle, line, plane and curve arithmetic against values worked out by hand. Most cases
 * need only vectors; the direction test builds a parent and a turned, scaled child, because its
 * results depend on the transform.
 */
#include "foundation/math_utils.h"

#include <gtest/gtest.h>

#include <array>

#include "engine/scene/scene_object.h"
#include "engine/scene/world.h"

using namespace client;
using namespace client::MathUtils;

namespace {

TEST(MathUtils, WrappedAngles) {
  // The two ends change places, and angles just inside them stay as they are.
  const std::array<std::array<float, 2>, 4> cases{{{180, -180}, {-180, 180}, {179, 179}, {-179, -179}}};
  for (const auto& [angle, wrapped] : cases) EXPECT_EQ(WrapAngle180(angle), wrapped);
  EXPECT_EQ(WrapAngle360(359.5f), -360);
  EXPECT_EQ(WrapAngle360(200), 200);
}

TEST(MathUtils, PieceOfALine) {
  const Vec3 a{0, 0, 0}, b{4, 0, 0};
  struct Case {
    Vec3 point, closest;
    bool inside;
    float fromA, fromB;
  };
  // Points beyond an end are pulled back to it, and the distances are measured from that closest
  // point. For (1, 5, 0) the offset of 5 is ignored, leaving 1 and 3.
  const Case cases[] = {
      {{-3, 1, 0}, a, false, 0, 4},
      {{1, 5, 0}, {1, 0, 0}, true, 1, 3},
      {{9, 1, 0}, b, false, 4, 0},
  };
  for (const Case& c : cases) {
    EXPECT_EQ(GetClosestPoint2Line(a, b, c.point), c.closest);
    EXPECT_EQ(IsInsideLineSegment(a, b, c.point), c.inside);
    const EdgeDistances distances = GetLineEdgeDistances(a, b, c.point);
    EXPECT_EQ(distances.fFromA, c.fromA);
    EXPECT_EQ(distances.fFromB, c.fromB);
  }
  // A line without length gives its one point as the closest, and not even that point counts as
  // inside.
  EXPECT_EQ(GetClosestPoint2Line(b, b, a), b);
  EXPECT_FALSE(IsInsideLineSegment(b, b, b));
}

TEST(MathUtils, SphereAndPlanes) {
  std::array<Plane, 6> planes;
  // Five planes have room to spare, so the sixth alone decides: a centre 2 behind it with radius 2
  // just touches, 2.5 doesn't.
  planes.fill({{0, 1, 0}, 10});
  planes[5] = {{1, 0, 0}, 0};
  EXPECT_TRUE(TestSphereFrustum(planes, {-2, 0, 0}, 2)) << "touching counts as inside";
  EXPECT_FALSE(TestSphereFrustum(planes, {-2.5f, 0, 0}, 2));
  EXPECT_EQ(GetClosestPoint2Plane({{0, 1, 0}, -3}, {5, 7, 1}), Vec3(5, 3, 1));
}

TEST(MathUtils, DirectionAwayFromTheParent) {
  engine::World world{engine::Clock::Source::Manual};
  engine::SceneObject* parent = world.create("parent");
  engine::SceneObject* child = world.create("child", parent);
  child->setLocalPose({1, 0, -6}, engine::fromEuler({0, 90, 0}), {2, 2, 2});
  // The largest offset from the parent is -6 along z. After the quarter turn that is the child's
  // own x axis, and its scale of 2 turns 6 into a length of 3.
  const AxisDirection away = CalculateDirection(*child);
  EXPECT_EQ(away.iAxis, 0);
  EXPECT_EQ(away.axis, Vec3(1, 0, 0));
  EXPECT_NEAR(away.fLength, 3, 1e-4);

  // The child's forward now points along x, so 4 ahead of (1, 0, -6) is x = 5. The two points lie
  // 1 to either side, half of its scale.
  const LinePoints ends = CalculateLinePoints(*child, 4, false);
  EXPECT_TRUE(engine::nearlyEqual(ends.pt1, {5, 0, -5}));
  EXPECT_TRUE(engine::nearlyEqual(ends.pt2, {5, 0, -7}));
}

TEST(HermiteCurve, RunsThroughItsEnds) {
  const Vec3 a{0, 0, 0}, b{2, 4, 6}, none{0};
  EXPECT_EQ(HermiteCurve::GetHerimitePos(a, b, {5, 0, 0}, {0, 5, 0}, 0), a);
  EXPECT_EQ(HermiteCurve::GetHerimitePos(a, b, {5, 0, 0}, {0, 5, 0}, 1), b);
  EXPECT_EQ(HermiteCurve::GetHerimitePos(a, b, none, none, 0.5f), Vec3(1, 2, 3));
  // At the middle the first tangent weighs 1/8, so 8 adds 1 to the x of 1.
  EXPECT_EQ(HermiteCurve::GetHerimitePos(a, b, {8, 0, 0}, none, 0.5f), Vec3(2, 2, 3));
}

}  // namespace
