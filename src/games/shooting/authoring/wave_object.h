#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/scene/component.h"
#include "games/shooting/data/stage_data.h"

namespace client {

// The way that a group's enemies fly: its children are the points.
class WaveObject : public engine::Component {
 public:
  struct AttackInfo {
    float m_fTime = 0;  // share of the way
    std::int32_t m_iIndex = -1;

    static void describe(engine::Description& d);
  };

  eShootingWaveRotationType m_eWaveRotationType = eShootingWaveRotationType::None;
  float m_fDuration = 0;
  std::int32_t m_iMultiPoint = ShootingWaveData::OneCurve;
  std::vector<AttackInfo> m_listAttackInfo;

  void SetWavePoint(const ShootingWaveData& kData);
  std::string CreateData() const;

  static void describe(engine::Description& d);

 private:
  void AddPoint(const std::vector<IVector3>& listPoint);
};

}  // namespace client
