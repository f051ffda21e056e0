#pragma once

#include <cstdint>
#include <map>
#include <vector>

#include "foundation/effects/cache_manager.h"
#include "foundation/singleton.h"
#include "net/web/chosen_play.h"

namespace client {

// A hero's skill, and what each level of the three ready items adds to it.
struct BlockHeroData {
  float m_fSkillRate = 0;       // chance at each hit on a brick
  float m_fSkillDamageMul = 0;  // of the ball's own
  float m_fSkillCooltime = 0;
  float m_fParamValue1 = 0, m_fParamValue2 = 0, m_fParamValue3 = 0;
};

// The tables of the block game, read at the first use.
class BlockGameDataManager : public Singleton<BlockGameDataManager> {
 public:
  BlockGameDataManager();
  std::vector<CacheData> GetCacheList(eHeroDefine eHero) const;  // the hero's own, then what all need
  const BlockHeroData& GetBlockHeroData(eHeroDefine eHero) const;

 private:
  void LoadCacheData();
  void LoadHeroData();

  std::map<eHeroDefine, std::vector<CacheData>> m_dicCacheData;  // None: for all
  std::map<eHeroDefine, BlockHeroData> m_dicHeroData;
};

}  // namespace client
