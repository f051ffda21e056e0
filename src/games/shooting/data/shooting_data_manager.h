#pragma once

#include <cstdint>
#include <map>
#include <span>
#include <vector>

#include "engine/core/find.h"
#include "foundation/effects/cache_manager.h"
#include "foundation/singleton.h"
#include "games/shooting/data/shooting_rows.h"

namespace client {

// The tables of the shooting game, read at the first use. What isn't there is none.
class ShootingDataManager : public Singleton<ShootingDataManager> {
 public:
  ShootingDataManager();
  const HeroData* GetHeroData(eHeroDefine eHero) const { return engine::findKey(m_dicHeroData, eHero); }
  const BossData* GetBossData(std::int32_t iID) const { return engine::findKey(m_dicBossData, iID); }
  const ChargeShieldData* GetChargeShieldData(std::int32_t iID) const {
    return engine::findKey(m_dicChargeShieldData, iID);
  }
  const EnemyData* GetEnemyData(std::int32_t iID) const { return engine::findKey(m_dicEnemyData, iID); }
  const ShootingItemData* GetItemData(std::int32_t iID) const { return engine::findKey(m_dicItemData, iID); }
  const PatternGroup* GetPatternGroup(std::int32_t iID) const { return engine::findKey(m_dicPatternData, iID); }
  // What the pools must hold for a match of these heroes.
  std::vector<CacheData> CacheShooting(std::span<const eHeroDefine> listHero) const;

 private:
  void LoadPatternData();
  void LoadActorData();
  void LoadCacheData();
  void LoadItemData();
  void LoadEnemyData();

  std::map<std::int32_t, PatternGroup> m_dicPatternData;
  std::map<eHeroDefine, HeroData> m_dicHeroData;
  std::map<std::int32_t, BossData> m_dicBossData;
  std::map<std::int32_t, ChargeShieldData> m_dicChargeShieldData;
  std::map<eHeroDefine, std::vector<CacheData>> m_dicCacheData;  // None: for every match
  std::map<std::int32_t, ShootingItemData> m_dicItemData;
  std::map<std::int32_t, EnemyData> m_dicEnemyData;
};

}  // namespace client
