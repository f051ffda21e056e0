#pragma once

#include <algorithm>
#include <array>
#include <cstdint>

#include "fixed/ifloat.h"
#include "games/run/data/run_types.h"
#include "net/web/chosen_play.h"

namespace client {

// Who will run, chosen in the lobby.
class RunUserData {
 public:
  RunUserData(std::int32_t iPlayerID, eHeroDefine eHero) : m_iPlayerID(iPlayerID), m_eHero(eHero) {}

  std::int32_t GetPlayerID() const { return m_iPlayerID; }
  eHeroDefine GetHero() const { return m_eHero; }
  // The other device may claim anything.
  void SetParams(const std::array<std::int32_t, 6>& iParams) {
    constexpr std::int32_t kMost = 999;
    for (std::size_t i = 0; i < iParams.size(); ++i) m_iParam[i] = std::clamp(iParams[i], 0, kMost);
  }
  // A ready item's level, or how many there are; from 1, else 0.
  std::int32_t GetParam(std::int32_t iParam) const {
    const bool known = iParam >= 1 && iParam <= static_cast<std::int32_t>(m_iParam.size());
    return known ? m_iParam[static_cast<std::size_t>(iParam - 1)] : 0;
  }
  std::int32_t GetParam(eRunReadyItemIndex eItem) const { return GetParam(static_cast<std::int32_t>(eItem)); }

 private:
  std::int32_t m_iPlayerID;
  eHeroDefine m_eHero;
  std::array<std::int32_t, 6> m_iParam{};
};

// What a runner has come to.
struct RunGameResult {
  std::int32_t iScore = 0;
  std::int32_t iLastStage = 0;
  IFloat fPlayTime, fDistance;
  std::int32_t iObstacleCollision = 0;
  IFloat fMaxHP, fTotalTimeDamage, fTotalObstacleDamage, fTotalRecoverAmount;
};

}  // namespace client
