#pragma once

#include "games/shooting/authoring/cell_main.h"
#include "games/shooting/data/stage_data.h"

namespace client {

// A boss that passes through. Its child "StartPos" is where it begins.
class WaveBossObject : public CellObject {
 public:
  std::int32_t m_iBossID = 0;
  std::int32_t m_iActorPatternID = 0;
  std::vector<std::int32_t> m_iPlayPatternIDs;
  bool m_bFire = false;
  engine::Ref<engine::SceneObject> m_transBossStartPos;

  void SetObject(const WaveBossData& kData);
  std::string CreateData() const override;

  static void describe(engine::Description& d);

 protected:
  std::string MakeName() const override;
};

class WaveBossMain : public CellHolder<WaveBossObject> {};

}  // namespace client
