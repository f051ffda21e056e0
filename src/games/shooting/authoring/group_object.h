#pragma once

#include "games/shooting/authoring/cell_main.h"
#include "games/shooting/data/stage_data.h"

namespace client {

// Enemies that come together. Its children are the units and, where they fly one, their way.
class GroupObject : public CellObject {
 public:
  std::int32_t m_iValidDifficulty = 0;
  bool m_bLandingSpawner = false;
  std::int32_t m_iLoopCount = 0;
  float m_fLoopDelay = 0;
  float m_fMoveSpeed = 0;
  std::int32_t m_iDropItemID = 0;
  bool m_bEnableDeadPhase = false;

  void SetObject(const UnitGroupData& kData);
  std::string CreateData() const override;

  static void describe(engine::Description& d);
  void onFrame() override;

 protected:
  std::string MakeName() const override;
};

class GroupMain : public CellHolder<GroupObject> {};

}  // namespace client
