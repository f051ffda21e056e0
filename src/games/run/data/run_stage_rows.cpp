/*
 * Gives the engine's description the text name and the member pointer of each field in the stage,
 * block and demonstration rows. The rows nest: a stage holds placed blocks, a block's extra data
 * holds three lists of colliders, and a demonstration holds actions. Each nested type has a
 * describe of its own, so a list is named here only once by its owner. A new member has to be
 * added both to its struct and to its describe, or the description won't know of it.
 */
#include "games/run/data/run_stage_rows.h"

#include "engine/scene/description.h"
#include "foundation/fixed_values.h"

namespace client {

void RunCircleColliderData::describe(engine::Description& d) {
  using C = RunCircleColliderData;
  d.field("layer", &C::layer).field("radius", &C::radius).field("center", &C::center);
}

void RunSegmentColliderData::describe(engine::Description& d) {
  using C = RunSegmentColliderData;
  // The two ends share one declaration in the struct but are separate fields here, each with its
  // own name.
  d.field("layer", &C::layer).field("startPoint", &C::startPoint).field("endPoint", &C::endPoint);
}

void RunPolygonColliderData::describe(engine::Description& d) {
  using C = RunPolygonColliderData;
  d.field("layer", &C::layer).field("points", &C::points);
}

void RunBlockExtraData::describe(engine::Description& d) {
  using C = RunBlockExtraData;
  d.field("center", &C::center)
      .field("minBound", &C::minBound)
      .field("maxBound", &C::maxBound)
      .field("cellPositions", &C::cellPositions)
      .field("circleColliders", &C::circleColliders)
      .field("segmentColliders", &C::segmentColliders)
      .field("polygonColliders", &C::polygonColliders);
}

void RunBlockExtraTable::describe(engine::Description& d) {
  using C = RunBlockExtraTable;
  // Two lists side by side, not a list of pairs, so names and shapes are separate fields.
  d.field("ids", &C::ids).field("datas", &C::datas);
}

void RunBlockData::describe(engine::Description& d) {
  using C = RunBlockData;
  d.field("templateIndex", &C::templateIndex).field("position", &C::position).field("rotation", &C::rotation);
}

void RunStageData::describe(engine::Description& d) {
  using C = RunStageData;
  d.field("backgroundMusic", &C::backgroundMusic)
      .field("backgroundTemplate", &C::backgroundTemplate)
      .field("fogColor", &C::fogColor)
      .field("fogStart", &C::fogStart)
      .field("fogEnd", &C::fogEnd)
      .field("skyColor", &C::skyColor)
      .field("equatorColor", &C::equatorColor)
      .field("groundColor", &C::groundColor)
      .field("lightColor", &C::lightColor)
      .field("specialBonusStageChance", &C::specialBonusStageChance)
      .field("blockTemplates", &C::blockTemplates)
      .field("blockTemplatePoolSize", &C::blockTemplatePoolSize)
      .field("blocks", &C::blocks);
}

void RunAutoPlayActionData::describe(engine::Description& d) {
  using C = RunAutoPlayActionData;
  // The action is an enum whose names stand in run_types.h.
  d.field("positionX", &C::positionX).field("actionType", &C::actionType);
}

void RunAutoPlayData::describe(engine::Description& d) {
  using C = RunAutoPlayData;
  d.field("actions", &C::actions);
}

}  // namespace client
