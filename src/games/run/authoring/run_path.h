#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "games/run/data/run_global_data.h"

// How a runner would go along a piece of a stage, with the speeds and jumps of the game. Who lays out a stage writes it
// down as such paths, and puts blocks along them. The game itself knows only the blocks.
namespace client {

enum class eRunPathType : std::int32_t {
  Run,
  Run_Upward,
  Run_Downward,
  Jump,
  Jump_x2,
  Jump_ByBlock,
  Fall,
  Slide,
  Fly_Upward,
  Fly_Downward,
  Fly_Wave1,
  Fly_Wave2
};
inline constexpr const char* kRunPathTypeNames[] = {"Run",        "Run_Upward",   "Run_Downward", "Jump",
                                                    "Jump_x2",    "Jump_ByBlock", "Fall",         "Slide",
                                                    "Fly_Upward", "Fly_Downward", "Fly_Wave1",    "Fly_Wave2"};
inline const auto& enumNames(eRunPathType) { return kRunPathTypeNames; }

struct RunPathBlockPlaceData {
  static void describe(engine::Description& d);

  std::string blockTemplate;
  float offsetY = 0;  // above the path
};

// Places count from the path's beginning.
struct RunPathPointData {
  static void describe(engine::Description& d);

  IFloat positionX;  // up to the next point he moves in this way
  eRunPathType pathType = eRunPathType::Run;
  IFloat groundY;  // where a jump ends
  bool dash = false;
  float blockInterval = 0.5f;                          // along the path
  bool usePreviousBlockPlaceDatas = false;             // the same blocks go on
  std::vector<RunPathBlockPlaceData> blockPlaceDatas;  // one after the other, again and again
};

struct RunPathData {
  static void describe(engine::Description& d);

  IVector2 position;
  std::vector<RunPathPointData> points;
  float lastPointLength = 5;
};

struct RunPathLine {
  std::vector<IVector3> listPoints;
  IFloat fLastVelocityY;  // with which he comes to the next point
};

struct RunPathBlock {
  std::string strTemplate;
  IVector3 vPosition;
};

// The line of each point, from left to right, as seen from the path's beginning.
std::vector<RunPathLine> ComputeLinePoints(const RunPathData& kPath, const RunGlobalData& kGlobal);
std::vector<RunPathBlock> PlaceBlocks(const RunPathData& kPath, const RunGlobalData& kGlobal);

}  // namespace client
