/*
 * Makes the components used for laying out stages known to the engine in one call, together with
 * those of the track they show.
 */
#include "games/shooting/authoring/classes.h"

#include "engine/scene/class_info.h"
#include "games/shooting/authoring/stage_creator.h"
#include "games/shooting/track/chunk_boss_pos.h"

namespace client {

void RegisterStageAuthoring() {
  engine::registerClasses<StageCreator, GroupMain, GroupObject, UnitObject, WaveObject, ChunkMain, ChunkLoopObject,
                          EnvironmentMain, EnvironmentObject, WaveBossMain, WaveBossObject>();
  engine::registerClasses<ChunkPlayer, ChunkItem, ChunkBossPos>();  // the track that they show
}

}  // namespace client
