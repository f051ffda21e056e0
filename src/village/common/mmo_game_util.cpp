/*
 * Maps stage numbers to scene names and computes points on Bezier curves. The functions keep no
 * state and don't depend on one another.
 */
#include "village/common/mmo_game_util.h"

#include <array>

namespace client::MMOGameUtil {

const char* GetStageName(std::int32_t iStage) {
  static constexpr const char* kRoom = "MyRoom";
  // A stage's number is its place in this list: 3 gives SchoolHallway1, and 13 to 15, 17 and 18
  // give the room. Taking an entry out would shift all later stages.
  static constexpr std::array kStages{"Village",
                                      "SchoolPlayground",
                                      "FishingArea",
                                      "SchoolHallway1",
                                      "SchoolHallway2",
                                      "SchoolHallway3",
                                      "SchoolClass1-1",
                                      "SchoolClass2-1",
                                      "SchoolClass3-1",
                                      "SchoolClass4-1",
                                      "SchoolClass5-1",
                                      "SchoolClass6-1",
                                      "SchoolCellar",
                                      kRoom,
                                      kRoom,
                                      kRoom,
                                      "Playground",
                                      kRoom,
                                      kRoom,
                                      "BigForest"};
  return iStage >= 0 && iStage < static_cast<std::int32_t>(kStages.size()) ? kStages[iStage] : kRoom;
}

engine::Vec3 CalculateLinearBezierPoint(float t, engine::Vec3 p0, engine::Vec3 p1) { return (1 - t) * p0 + t * p1; }

// The three weights add up to 1 for each t. At 0.5 they are 0.25, 0.5 and 0.25, so p1 pulls the
// curve towards itself, while only p0 and p2 are sure to lie on it.
engine::Vec3 CalculateQuadraticBezierPoint(float t, engine::Vec3 p0, engine::Vec3 p1, engine::Vec3 p2) {
  const float u = 1 - t;
  return u * u * p0 + 2 * u * t * p1 + t * t * p2;
}

}  // namespace client::MMOGameUtil
