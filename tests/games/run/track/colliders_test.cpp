/*
 * Asks single colliders about rays, circles and polygons, with numbers that can be worked out by
 * hand. make() builds a shape from constant data and moves it to x; the first three tests repeat
 * each row at all of kPlaces and shift the question along, so the answer must be the same however
 * far out it is. The last test leaves the place alone and varies layer and mask.
 */
#include <gtest/gtest.h>

#include <array>
#include <memory>

#include "games/run/collision/run_collider.h"

namespace client {
namespace {

using Layer = eRunCollisionLayer;
using Mask = eRunCollisionLayerMask;

constexpr auto kAll = static_cast<Mask>(126);
constexpr IVector2 at(float x, float y) { return {IFloat::Create(x), IFloat::Create(y)}; }

// A ball of 1 around (2, 1), a floor from (0, 0) to (4, 0), a square from (0, 0) to (2, 2)
const RunCircleColliderData kBall{Layer::Item, IFloat::iOne, at(2, 1)};
// kPoint has both ends in one spot, and without any length it isn't met in any of the rows below.
const RunSegmentColliderData kFloor{Layer::Track, at(0, 0), at(4, 0)}, kPoint{Layer::Track, at(1, 1), at(1, 1)};
const RunPolygonColliderData kSquare{Layer::Obstacle, {at(0, 0), at(2, 0), at(2, 2), at(0, 2)}};

enum Shape { Ball, Floor, Point, Square };

// Far from the start nothing may change but where it stands.
std::unique_ptr<RunColliderBase> make(Shape shape, float x) {
  std::unique_ptr<RunColliderBase> made;
  if (shape == Ball) made = std::make_unique<RunCircleCollider>(kBall);
  if (shape == Floor) made = std::make_unique<RunSegmentCollider>(kFloor);
  if (shape == Point) made = std::make_unique<RunSegmentCollider>(kPoint);
  if (shape == Square) made = std::make_unique<RunPolygonCollider>(kSquare);
  made->SetPosition(at(x, 0));
  made->UpdateTransform();
  return made;
}
constexpr std::array kPlaces{0.0f, 900.0f, 4000.0f, 32000.0f};

TEST(RunColliders, ARayMeetsThem) {
  struct Row {
    Shape shape;
    IVector2 from, direction;
    float reach;
    std::int64_t distance;  // -1: it doesn't
    IVector2 point, normal;
  };
  const IVector2 right = IVector2::Right, up = IVector2::Up, down = IVector2::Down, none;
  // The reach counts up to its very end: from y = 5 down to the top at 2 is 3, so 3 meets it and
  // 2.9 doesn't. The ray from (0, 0.5) passes the ball's middle 0.5 off, so the distance is 0.25,
  // or 1 << 14, and the point is where the ray comes nearest to the middle. A ray that only grazes
  // the ball, 1 off, still counts.
  for (const Row& row :
       {Row{Square, at(-3, 1), right, 4, 3 << 16, at(0, 1), at(-1, 0)},
        Row{Square, at(1, 5), down, 3, 3 << 16, at(1, 2), at(0, 1)}, Row{Square, at(1, 5), down, 2.9f, -1, none, none},
        Row{Square, at(1, 5), up, 9, -1, none, none},  // it lies behind
        Row{Square, at(-1, 3), right, 9, -1, none, none},
        // Of a line also what lies behind counts, as if it lay ahead
        Row{Floor, at(1, 1), down, 2, 1 << 16, at(1, 0), none}, Row{Floor, at(1, 1), up, 2, 1 << 16, at(1, 2), none},
        Row{Floor, at(5, 1), down, 2, -1, none, none}, Row{Floor, at(-1, 0), right, 9, -1, none, none},
        Row{Point, at(1, 3), down, 9, -1, none, none},
        // Of a ball the square of the middle's distance
        Row{Ball, at(0, 0.5f), right, 8, 1 << 14, at(2, 0.5f), none},
        Row{Ball, at(0, 2), right, 8, 1 << 16, at(2, 2), none}, Row{Ball, at(0, 2.1f), right, 9, -1, none, none},
        Row{Ball, at(0, 1), right, 0.9f, -1, none, none}}) {
    for (const float x : kPlaces) {
      const auto collider = make(row.shape, x);
      RunRaycastHit hit;
      // Added in fixed point: near 32000 a float has steps of 1/512, and 2.1 would come out
      // differently.
      const IVector2 from = row.from + at(x, 0);
      const bool met = collider->Raycast(from, row.direction, IFloat::Create(row.reach), kAll, hit);
      ASSERT_EQ(met, row.distance >= 0) << row.shape << row.from.ToString() << row.direction.ToString() << x;
      if (!met) continue;
      EXPECT_EQ(hit.fDistance.Value, row.distance) << row.shape << row.from.ToString();
      EXPECT_EQ(hit.vPoint, row.point + at(x, 0)) << row.shape << row.from.ToString();
      EXPECT_EQ(hit.vNormal, row.normal) << row.shape << row.from.ToString();
      EXPECT_EQ(hit.kCollider, collider.get());
    }
  }
}

TEST(RunColliders, ACircleTouchesThem) {
  struct Row {
    Shape shape;
    IVector2 middle;
    float radius;
    bool touches;
  };
  // Rims that just meet count: 2 from middle to middle is 1 + 1. The floor counts only where the
  // rim crosses it, but the square also with the circle inside it or around it.
  for (const Row& row :
       {Row{Ball, at(4, 1), 1, true}, Row{Ball, at(4.1f, 1), 1, false}, Row{Floor, at(2, 1), 1.1f, true},
        Row{Floor, at(2, 1), 0.9f, false}, Row{Floor, at(2, 0), 9, false},  // it lies wholly within
        Row{Point, at(1, 1), 1, false}, Row{Square, at(1, 1), 0.1f, true}, Row{Square, at(1, 1), 5, true},
        Row{Square, at(3, 1), 1.1f, true}, Row{Square, at(3, 1), 0.9f, false},
        Row{Square, at(2.5f, 2.5f), 1, false}}) {  // no more than a corner
    for (const float x : kPlaces) {
      const auto collider = make(row.shape, x);
      EXPECT_EQ(collider->OverlapCircle(row.middle + at(x, 0), IFloat::Create(row.radius)), row.touches)
          << row.shape << row.middle.ToString() << x;
    }
  }
  // Beyond 1000 an edge counts from the next whole number to the left on.
  const IFloat radius = IFloat::iHalf;
  // The right edge lies at 902.5, 0.4 from the middle, and is touched.
  EXPECT_TRUE(make(Square, 900.5f)->OverlapCircle(at(902.9f, 1), radius));
  // Here the edge at 4002.5 counts from 4002 on, which makes it 0.9 away, too far for a radius of
  // 0.5. The whole numbers in kPlaces don't show this.
  EXPECT_FALSE(make(Square, 4000.5f)->OverlapCircle(at(4002.9f, 1), radius));
}

TEST(RunColliders, APolygonTouchesThem) {
  struct Row {
    Shape shape;
    float left, bottom, width, height;
    bool touches;
  };
  // For the square a corner of one has to lie in the other: the strip from 0.5 to 1.5 runs right
  // across it and still doesn't count. The floor has to be cut by a side, so it isn't met when it
  // lies wholly inside.
  for (const Row& row :
       {Row{Square, 1, 1, 3, 3, true}, Row{Square, -1, -1, 9, 9, true}, Row{Square, 3, 0, 1, 1, false},
        Row{Square, -1, 0.5f, 9, 1, false},  // only the edges cross
        Row{Floor, 1, -1, 1, 2, true}, Row{Floor, -1, -1, 9, 2, false}, Row{Point, 0, 0, 2, 2, false},
        Row{Ball, 1.9f, 0.9f, 0.2f, 0.2f, true}, Row{Ball, 0, 0, 4, 4, true}, Row{Ball, 2.5f, 0, 4, 4, true},
        Row{Ball, 3.5f, 0, 4, 4, false}, Row{Ball, -31, 0, 40, 4, false}}) {  // its first corner is too far away
    for (const float x : kPlaces) {
      const IVector2 low = at(x + row.left, row.bottom), size = at(row.width, row.height);
      // Begins at the lower left and goes against the clock; the last row depends on which corner
      // is the first.
      const std::array corners{low, low + IVector2{size.X, IFloat::Zero}, low + size,
                               low + IVector2{IFloat::Zero, size.Y}};
      EXPECT_EQ(make(row.shape, x)->OverlapPolygon(corners, kAll), row.touches) << row.shape << row.left << " " << x;
    }
  }
}

TEST(RunColliders, LayersCountForRaysAndPolygonsAlone) {
  RunCircleColliderData data = kBall;
  const std::array corners{at(0, 0), at(4, 0), at(4, 4), at(0, 4)};
  for (const auto& [layer, mask, counts] : {std::tuple{Layer::Item, 32, true},
                                            {Layer::Item, 30, false},
                                            {Layer::Jump, 66, true},
                                            {Layer::Track, 66, true},
                                            {Layer::None, 126, false}}) {
    data.layer = layer;
    RunCircleCollider collider(data);
    collider.UpdateTransform();
    RunRaycastHit hit;
    const auto asked = static_cast<Mask>(mask);
    // Ray and polygon both reach the ball at (2, 1), so the layer alone decides. Layer::None isn't
    // met even with 126.
    EXPECT_EQ(collider.Raycast(at(0, 1), IVector2::Right, IFloat::iTen, asked, hit), counts) << mask;
    EXPECT_EQ(collider.OverlapPolygon(corners, asked), counts) << mask;
    // These two take no mask, so they hold in each row. (3, 1) lies exactly on the rim and still
    // counts as inside.
    EXPECT_TRUE(collider.Contains(at(3, 1)) && collider.OverlapCircle(at(2, 1), IFloat::iOne));
  }
}

}  // namespace
}  // namespace client
