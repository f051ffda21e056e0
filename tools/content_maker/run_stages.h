#pragma once

#include <map>
#include <string>

#include "games/run/data/run_stage_rows.h"

namespace client {
struct RunGlobalData;
}

namespace content {

class Workshop;

using RunShapes = std::map<std::string, client::RunBlockExtraData>;  // of all blocks, by their names

// A stage of the run game from what a person writes, and how a demonstration plays it. It is made of patterns, as a
// song: each is written once, and the stage's sections tell which one follows which.
void makeRunStage(Workshop& workshop, const RunShapes& shapes, const client::RunGlobalData& global,
                  const std::string& file);

}  // namespace content
