/*
 * Turns path points into sampled lines of movement and strings blocks along them.
 * ComputeLinePoints goes from left to right and hands the last place and vertical speed of each
 * line on to the next. PlaceBlocks sorts its points in the same way, so that point and line share
 * an index, and only there is the path's own position added.
 */
#include "games/run/authoring/run_path.h"

#include <algorithm>

#include "engine/scene/description.h"
#include "foundation/fixed_values.h"

namespace client {
namespace {

using Points = std::vector<IVector3>;

constexpr IFloat LINE_POINT_INTERVAL = IFloat::Zero1;
constexpr IFloat kStep = IFloat::MultiStepTick;

bool IsFarFromLast(const Points& listPoints, const IVector3& vPoint) {
  return IVector3::Distance(listPoints.back(), vPoint) >= LINE_POINT_INTERVAL;
}

// Towards a direction, as far as the end lies to the right.
Points Straight(const IVector3& vStart, IFloat fEndX, const IVector3& vDirection = IVector3::Right) {
  // The factor brings the end to fEndX, so vDirection.X must not be zero. From X 2 to 6 with
  // direction (1, 0.5) it is 4, and the end lies 4 to the right and 2 up.
  const IVector3 end = vStart + vDirection * (IFloat::Abs(fEndX - vStart.X) / vDirection.X);
  // The loop below ends because the last MoveTowards lands exactly on the end. If start and end
  // are the same, the line is a single point.
  Points line{vStart};
  while (line.back() != end) line.push_back(IVector3::MoveTowards(line.back(), end, LINE_POINT_INTERVAL));
  return line;
}

struct Flight {
  IFloat fSpeed, fGravity, fGroundY;
};

// Adds gravity to the speed and the speed to the place, step by step, until the runner lands or
// gets to fEndX. After a landing he goes on along the ground.
RunPathLine Jump(const IVector3& vStart, IFloat fEndX, const Flight& kFlight, IFloat fVelocity) {
  RunPathLine line{{vStart}, fVelocity};
  IVector3 place = vStart;
  for (;;) {
    line.fLastVelocityY += kFlight.fGravity * kStep;
    place.X += kFlight.fSpeed * kStep;
    place.Y += line.fLastVelocityY * kStep;
    // Only a falling runner can land; otherwise a jump that starts on the ground would be over
    // with its first step.
    if (line.fLastVelocityY <= IFloat::Zero && place.Y <= kFlight.fGroundY) break;
    // Still in the air at the end: the vertical speed stays in the line, so that the next point
    // can go on from it.
    if (place.X >= fEndX) {
      line.listPoints.push_back(place);
      return line;
    }
    if (IsFarFromLast(line.listPoints, place)) line.listPoints.push_back(place);
  }
  line.fLastVelocityY = IFloat::Zero;
  place.Y = kFlight.fGroundY;
  if (place.X < fEndX) {
    const Points rest = Straight(place, fEndX);
    line.listPoints.insert(line.listPoints.end(), rest.begin(), rest.end());
  }
  return line;
}

Points Wave(const IVector3& vStart, IFloat fEndX, IFloat fAmplitude, IFloat fFrequency) {
  Points line{vStart};
  for (IVector3 place = vStart; place.X < fEndX;) {
    place.X += kStep;
    place.Y = vStart.Y + IFloat::Sin((place.X - vStart.X) * fFrequency) * fAmplitude;
    // The point that reaches fEndX is kept however near the last one is, since the next line takes
    // its height from there.
    if (place.X >= fEndX || IsFarFromLast(line, place)) line.push_back(place);
  }
  return line;
}

// Down at once, and up again at the end.
Points Slide(const IVector3& vStart, IFloat fEndX) {
  constexpr IFloat kLower = IFloat::ZeroDot4;
  Points line = Straight({vStart.X, vStart.Y - kLower, vStart.Z}, fEndX);
  // The line was laid 0.4 lower as a whole. Its first and last points go back to the starting
  // height, so the next line doesn't begin down there.
  line.front() = vStart;
  line.back() = {line.back().X, vStart.Y, IFloat::Zero};
  return line;
}

RunPathLine ComputeLine(const RunPathPointData& kPoint, const IVector3& vStart, IFloat fEndX, IFloat fLastVelocity,
                        const RunGlobalData& kGlobal) {
  constexpr IFloat kWaveHeight = IFloat::iOneHalf, kUpDownSpeed = IFloat::iThree;
  const IFloat faster = kPoint.dash ? kGlobal.SPEED_DASH_MULTIPLIER : IFloat::iOne;
  // A dash makes the wave longer instead of higher: with a multiplier of 2 the frequency falls
  // from a half to a quarter. It also flattens the flights up and down, whose vertical speed stays
  // the same.
  const IFloat flySpeed = kGlobal.SPEED_TRANSFORM * faster, frequency = IFloat::iHalf / faster;
  const Flight flight{kGlobal.SPEED_DEFAULT * kGlobal.SPEED_MULTIPLIER * faster,
                      kGlobal.GRAVITY_DEFAULT * kGlobal.GRAVITY_MULTIPLIER, kPoint.groundY};
  const IFloat jump = kGlobal.VELOCITY_JUMP_DEFAULT;
  const auto straight = [&](IFloat fX, IFloat fY) { return RunPathLine{Straight(vStart, fEndX, {fX, fY, {}}), {}}; };
  switch (kPoint.pathType) {
    case eRunPathType::Run:
      return straight(IFloat::iOne, IFloat::Zero);
    case eRunPathType::Run_Upward:
      return straight(IFloat::iOne, IFloat::iHalf);
    case eRunPathType::Run_Downward:
      return straight(IFloat::iOne, -IFloat::iHalf);
    case eRunPathType::Jump:
      // What is left of the last rise helps the new jump. With a jump of 10 and 8 left it starts
      // at 8 + 5 = 13; coming down with -4 gives only 1, so the plain 10 holds.
      return Jump(vStart, fEndX, flight, IFloat::Max(jump, fLastVelocity + jump * IFloat::iHalf));
    case eRunPathType::Jump_x2:
      return Jump(vStart, fEndX, flight, jump * IFloat::OneDot3);
    case eRunPathType::Jump_ByBlock:
      return Jump(vStart, fEndX, flight, kGlobal.VELOCITY_JUMP_BLOCK);
    case eRunPathType::Fall:
      return Jump(vStart, fEndX, flight, IFloat::Zero);
    case eRunPathType::Slide:
      return {Slide(vStart, fEndX), {}};
    case eRunPathType::Fly_Upward:
      return straight(flySpeed, kUpDownSpeed);
    case eRunPathType::Fly_Downward:
      return straight(flySpeed, -kUpDownSpeed);
    case eRunPathType::Fly_Wave1:
      return {Wave(vStart, fEndX, kWaveHeight, frequency), {}};
    case eRunPathType::Fly_Wave2:
      return {Wave(vStart, fEndX, -kWaveHeight, frequency), {}};
  }
  // A type that isn't known yields only its starting point, so the line is never empty and its
  // last point can be read.
  return {{vStart}, {}};
}

}  // namespace

void RunPathBlockPlaceData::describe(engine::Description& d) {
  using C = RunPathBlockPlaceData;
  d.field("blockTemplate", &C::blockTemplate).field("offsetY", &C::offsetY);
}

void RunPathPointData::describe(engine::Description& d) {
  using C = RunPathPointData;
  d.field("positionX", &C::positionX).field("pathType", &C::pathType).field("groundY", &C::groundY);
  d.field("dash", &C::dash).field("blockInterval", &C::blockInterval);
  d.field("usePreviousBlockPlaceDatas", &C::usePreviousBlockPlaceDatas).field("blockPlaceDatas", &C::blockPlaceDatas);
}

void RunPathData::describe(engine::Description& d) {
  using C = RunPathData;
  d.field("position", &C::position).field("points", &C::points).field("lastPointLength", &C::lastPointLength);
}

std::vector<RunPathLine> ComputeLinePoints(const RunPathData& kPath, const RunGlobalData& kGlobal) {
  std::vector<RunPathPointData> points = kPath.points;
  // Each point ends where the next begins, so they have to be in order. Points with the same X
  // keep the order in which they were written.
  std::ranges::stable_sort(points, {}, &RunPathPointData::positionX);
  std::vector<RunPathLine> lines;
  IVector3 start;
  IFloat velocity;
  for (std::size_t i = 0; i < points.size(); ++i) {
    // X comes from the point itself, as a jump may have gone a little past its end. Height carries
    // over from the line before.
    start.X = points[i].positionX;
    const IFloat end =
        i + 1 < points.size() ? points[i + 1].positionX : start.X + IFloat::Create(kPath.lastPointLength);
    lines.push_back(ComputeLine(points[i], start, end, velocity, kGlobal));
    start = lines.back().listPoints.back();
    velocity = lines.back().fLastVelocityY;
  }
  return lines;
}

std::vector<RunPathBlock> PlaceBlocks(const RunPathData& kPath, const RunGlobalData& kGlobal) {
  std::vector<RunPathPointData> points = kPath.points;
  std::ranges::stable_sort(points, {}, &RunPathPointData::positionX);
  const std::vector<RunPathLine> lines = ComputeLinePoints(kPath, kGlobal);
  std::vector<RunPathBlock> blocks;
  const std::vector<RunPathBlockPlaceData>* places = nullptr;
  IFloat next;
  std::size_t put = 0;
  for (std::size_t i = 0; i < points.size(); ++i) {
    const Points& line = lines[i].listPoints;
    // A point that takes over the earlier list also goes on with its count and its next X, so the
    // pattern runs through without a break. The first point has nothing to take over and uses its
    // own list.
    if (!points[i].usePreviousBlockPlaceDatas || places == nullptr) {
      places = &points[i].blockPlaceDatas;
      next = line.front().X;
      put = 0;
    }
    const IFloat interval = IFloat::Create(points[i].blockInterval);
    if (places->empty() || interval <= IFloat::Zero) continue;
    for (const IVector3& place : line) {
      // The interval counts along X, not along the slope. With 0.5 from X 2 on, blocks go to the
      // first samples at or beyond 2, 2.5 and 3. As next grows from itself and not from the
      // sample, the small excess doesn't add up.
      if (place.X < next) continue;
      // The list starts over at its end: with three entries the fourth block is the first entry
      // again.
      const auto& [block, offset] = (*places)[put++ % places->size()];
      blocks.push_back({block, kPath.position.ToIVector3() + place + IVector3{{}, IFloat::Create(offset), {}}});
      next += interval;
    }
  }
  return blocks;
}

}  // namespace client
