/*
 * Carries a player's choices into a run and the figures that come out of it. The player and hero
 * are fixed on construction, while the parameters arrive separately through SetParams and are read
 * by number or by ready item.
 */
#pragma once

#include <cstdint>

#include "fixed/ifloat.h"
#include "games/run/data/run_types.h"
#include "net/web/chosen_play.h"
#include "net/web/ready_params.h"

namespace client {

// Who will run, chosen in the lobby.
class RunUserData {
 public:
  RunUserData(std::int32_t iPlayerID, eHeroDefine eHero) : m_iPlayerID(iPlayerID), m_eHero(eHero) {}

  std::int32_t GetPlayerID() const { return m_iPlayerID; }
  eHeroDefine GetHero() const { return m_eHero; }
  void SetParams(const ReadyParams& iParams) { m_iParams = iParams; }
  // Until SetParams is called, this reads a default-constructed ReadyParams.
  std::int32_t GetParam(std::int32_t iParam) const { return m_iParams.Get(iParam); }
  // Casts the item to its number, so StartDash reads parameter 5.
  std::int32_t GetParam(eRunReadyItemIndex eItem) const { return GetParam(static_cast<std::int32_t>(eItem)); }

 private:
  std::int32_t m_iPlayerID;
  eHeroDefine m_eHero;
  ReadyParams m_iParams;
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
