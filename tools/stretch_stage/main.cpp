// stretch_stage CONTENT STAGE [SCALE]: tells what comes in a stage of the shooting game, and when its boss does. With a
// scale, 1 or more, it first stretches the stage to so many times its first length and stores that.
//
//   stretch_stage content 1 1.5
#include <iostream>

#include "engine/core/text.h"
#include "games/shooting/authoring/stage_folder.h"

int main(int argc, char** argv) {
  const auto stageID = engine::parseInt(argc > 2 ? argv[2] : "");
  const auto scale = engine::parseFloat(argc > 3 ? argv[3] : "1");
  if (argc > 4 || !stageID || !scale || !(*scale >= 1)) {
    std::cerr << "Usage: stretch_stage CONTENT STAGE [SCALE]\n";
    return 2;
  }
  client::StageFolder folder(argv[1]);
  client::StageCreator* stage = folder.Open(static_cast<std::int32_t>(*stageID));
  if (stage == nullptr) {
    std::cerr << "There is no stage " << *stageID << "\n";
    return 1;
  }
  const bool stored = argc < 4 || folder.Stretch(*stage, *scale);
  stage->CheckItem();
  stage->CheckEnemy();
  stage->CheckEnemyID();
  stage->CheckWaveTime();
  return stored ? 0 : 1;
}
