#pragma once

#include <string>

#include "games/shooting/authoring/stage_creator.h"

namespace client {

// The stages in a folder of content sources, laid out in a world of their own.
class StageFolder {
 public:
  explicit StageFolder(std::string strContent);

  // None where there is no such stage, or it can't be read.
  StageCreator* Open(std::int32_t iStageID);
  bool Stretch(StageCreator& kStage, float fScale);  // and stores it
  std::string GetPath(std::int32_t iStageID) const;

 private:
  std::string m_strContent;
  engine::World m_kWorld{engine::Clock::Source::Manual};
};

}  // namespace client
