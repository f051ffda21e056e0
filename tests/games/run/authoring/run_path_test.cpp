/*
 * Checks how a path written as points becomes the line a runner follows, and how blocks are laid
 * along it. Each test builds a small RunPathData with the helpers, computes lines or blocks with
 * the default global values and compares positions. Since lines consist of steps, positions are
 * mostly compared with the tolerance kNear.
 */
#include "games/run/authoring/run_path.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <utility>
#include <vector>

namespace client {
namespace {

constexpr float kNear = 0.15f;  // a step of the lines, and some more

RunPathPointData point(float x, eRunPathType way) {
  RunPathPointData point;
  point.positionX = IFloat::Create(x);
  point.pathType = way;
  return point;
}

RunPathData path(std::vector<RunPathPointData> points, float lastLength) {
  RunPathData path;
  path.points = std::move(points);
  path.lastPointLength = lastLength;
  return path;
}

float highest(const RunPathLine& line) { return std::ranges::max(line.listPoints, {}, &IVector3::Y).Y.AsFloat(); }

class RunPathTest : public testing::Test {
 protected:
  const RunGlobalData global;  // a jump is 1.28 high and 3.2 long
};

TEST_F(RunPathTest, EachWayLeadsWhereARunnerGets) {
  struct Case {
    eRunPathType way;
    float length, end, top;
  };
  // Length is how far the way goes, end the height where it stops and top the highest it gets, all
  // measured from 0. A jump of 1.6 is half of 3.2, so it stops at its peak and end equals top.
  const Case cases[] = {
      {eRunPathType::Run, 5, 0, 0},
      {eRunPathType::Run_Upward, 4, 2, 2},
      {eRunPathType::Run_Downward, 4, -2, 0},
      {eRunPathType::Jump, 5, 0, 1.28f},
      {eRunPathType::Jump, 1.6f, 1.28f, 1.28f},
      {eRunPathType::Jump_x2, 5, 0, 2.16f},
      {eRunPathType::Jump_ByBlock, 6, 0, 2.88f},
      {eRunPathType::Slide, 3, 0, 0},
      {eRunPathType::Fly_Upward, 4, 2, 2},
      {eRunPathType::Fly_Wave1, 3.14f, 1.5f, 1.5f},
      {eRunPathType::Fly_Wave2, 3.14f, -1.5f, 0},
  };
  for (const auto& [way, length, end, top] : cases) {
    const auto lines = ComputeLinePoints(path({point(0, way)}, length), global);
    ASSERT_EQ(lines.size(), 1u);
    const IVector3 last = lines[0].listPoints.back();
    const char* const name = kRunPathTypeNames[static_cast<std::size_t>(way)];
    EXPECT_NEAR(last.X.AsFloat(), length, kNear) << name;
    EXPECT_NEAR(last.Y.AsFloat(), end, kNear) << name;
    EXPECT_NEAR(highest(lines[0]), top, kNear) << name;
  }
}

// Written in any order. The second jump begins while the first one still rises, and gets more out of it.
TEST_F(RunPathTest, AJumpGoesOnWhereTheLastOneWasLeft) {
  const auto lines =
      ComputeLinePoints(path({point(1.5f, eRunPathType::Jump), point(1, eRunPathType::Jump)}, 8), global);
  ASSERT_EQ(lines.size(), 2u);
  // Half a unit after its start the first jump still rises at more than 4.
  EXPECT_GT(lines[0].fLastVelocityY, IFloat::iFour);
  EXPECT_EQ(lines[0].listPoints.back().Y, lines[1].listPoints.front().Y);
  // The first line is highest where it is left. From there a plain jump would add 1.28, and the
  // second one must add clearly more, because it keeps some of the rise.
  EXPECT_GT(highest(lines[1]), highest(lines[0]) + 1.28f + kNear);
  EXPECT_NEAR(lines[1].listPoints.back().Y.AsFloat(), 0, kNear);
}

TEST_F(RunPathTest, BlocksStandInTurnAndAtTheSameDistanceAcrossPoints) {
  // The run covers 2.5 and the jump 3, together 5.5, so an interval of 1 gives six blocks, at 0 to
  // 5.
  RunPathData way = path({point(0, eRunPathType::Run), point(2.5f, eRunPathType::Jump)}, 3);
  way.points[0].blockPlaceDatas = {{"star", 0}, {"moon", 1}};
  way.points[0].blockInterval = way.points[1].blockInterval = 1;
  // The second point has no list of its own and goes on with the first one's. Block 3 lies on the
  // jump and is still a moon, as the alternation doesn't start over.
  way.points[1].usePreviousBlockPlaceDatas = true;
  const auto blocks = PlaceBlocks(way, global);
  ASSERT_EQ(blocks.size(), 6u);
  for (std::size_t i = 0; i < blocks.size(); ++i) {
    EXPECT_EQ(blocks[i].strTemplate, i % 2 ? "moon" : "star");
    EXPECT_NEAR(blocks[i].vPosition.X.AsFloat(), static_cast<float>(i), kNear);
  }
  // The moon's 1 is its height above the line, which is flat here.
  EXPECT_NEAR(blocks[1].vPosition.Y.AsFloat(), 1, 0.01f);
  // A star with no height of its own: at 4 the runner is 1.5 into the jump, close to the peak of
  // 1.28.
  EXPECT_GT(blocks[4].vPosition.Y, IFloat::iOne);
}

}  // namespace
}  // namespace client
