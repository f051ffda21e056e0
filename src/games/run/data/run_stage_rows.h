#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/core/math.h"
#include "fixed/ivector3.h"
#include "games/run/data/run_types.h"

namespace engine {
class Description;
}

// Stages, the blocks that they are made of, and how a demonstration plays them.
namespace client {

// --- the shape of a block, by its template; in its own space ---

struct RunCircleColliderData {
  static void describe(engine::Description& d);

  eRunCollisionLayer layer = eRunCollisionLayer::None;
  IFloat radius;
  IVector2 center;
};

struct RunSegmentColliderData {
  static void describe(engine::Description& d);

  eRunCollisionLayer layer = eRunCollisionLayer::None;
  IVector2 startPoint, endPoint;
};

struct RunPolygonColliderData {
  static void describe(engine::Description& d);

  eRunCollisionLayer layer = eRunCollisionLayer::None;
  std::vector<IVector2> points;  // in order
};

struct RunBlockExtraData {
  static void describe(engine::Description& d);

  IVector3 center;
  IVector2 minBound, maxBound;
  std::vector<IVector3> cellPositions;  // where an item may take the place of a part of it
  std::vector<RunCircleColliderData> circleColliders;
  std::vector<RunSegmentColliderData> segmentColliders;
  std::vector<RunPolygonColliderData> polygonColliders;
};

struct RunBlockExtraTable {
  static void describe(engine::Description& d);

  std::vector<std::string> ids;  // names of the templates
  std::vector<RunBlockExtraData> datas;
};

// --- stages ---

struct RunBlockData {
  static void describe(engine::Description& d);

  std::int32_t templateIndex = 0;
  IVector3 position;  // from the stage's beginning
  IFloat rotation;    // degrees
};

struct RunStageData {
  static void describe(engine::Description& d);

  std::string backgroundMusic;  // empty: the present one goes on
  std::string backgroundTemplate;
  engine::Color fogColor;
  float fogStart = 0, fogEnd = 0;
  engine::Color skyColor, equatorColor, groundColor, lightColor;
  float specialBonusStageChance = 0;  // that a bonus time begun here leads to the special stage; 0 to 1
  std::vector<std::string> blockTemplates;
  std::vector<std::int32_t> blockTemplatePoolSize;
  std::vector<RunBlockData> blocks;  // from left to right
};

struct RunAutoPlayActionData {
  static void describe(engine::Description& d);

  IFloat positionX;  // from the stage's beginning
  eRunAutoPlayAction actionType = eRunAutoPlayAction::None;
};

struct RunAutoPlayData {
  static void describe(engine::Description& d);

  std::vector<RunAutoPlayActionData> actions;  // from left to right
};

}  // namespace client
