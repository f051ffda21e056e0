#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <optional>
#include <set>
#include <string>
#include <vector>

#include "foundation/effects/cache_manager.h"
#include "foundation/singleton.h"
#include "games/run/data/run_global_data.h"
#include "games/run/data/run_sound_rows.h"
#include "games/run/data/run_stage_rows.h"

namespace client {

// The tables of the run game, each read at its first use. What isn't there is none; the next question looks again,
// unless the table can't be read.
class RunDataManager : public Singleton<RunDataManager> {
 public:
  const RunGlobalData* GetGlobalData();
  const RunHeroData* GetHeroData(eHeroDefine eHero);
  const RunSFXData* GetSFXData(eRunSFXIndex eIndex);
  const RunBlockExtraData* GetBlockExtraData(const std::string& strTemplate);
  const std::vector<CacheData>& GetCacheData();
  const RunStageData* LoadStageData(std::int32_t iStageID);
  const RunAutoPlayData* LoadAutoPlayData(std::int32_t iStageID);

 private:
  template <class Table>
  std::optional<Table> Load(const std::string& strTable);

  std::set<std::string> m_setDamaged;
  std::unique_ptr<RunGlobalData> m_kGlobalData;
  std::map<eHeroDefine, RunHeroData> m_dicHeroData;
  std::map<eRunSFXIndex, RunSFXData> m_dicSFXData;
  std::map<std::string, RunBlockExtraData> m_dicBlockExtraData;
  std::vector<CacheData> m_arrCacheData;
  std::map<std::int32_t, RunStageData> m_dicStageData;
  std::map<std::int32_t, RunAutoPlayData> m_dicAutoPlayData;
};

}  // namespace client
