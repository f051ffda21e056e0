/*
 * Works out which templates a run needs in its pools, and how many of each at first and at most.
 * The full list is built from the rows of RunCache, the blocks that skills can bring, the models
 * of the players' heroes and the first stage; a later stage can be asked for by itself. Rows are
 * gathered without looking for repeats, so one template can occur several times until Join folds
 * them together.
 */
#include "games/run/data/run_cache_util.h"

#include <algorithm>
#include <string>
#include <utility>

#include "games/run/data/run_data_manager.h"
#include "games/run/data/run_random_blocks.h"
#include "games/run/data/run_user_data.h"

namespace client::RunCacheUtil {
namespace {

using List = std::vector<CacheData>;

// An empty name means that there is nothing to pool, so callers can pass optional names, such as a
// background, without a check.
void Add(List& list, const char* strPath, const std::string& strResource, std::int32_t iInit, std::int32_t iMax) {
  if (strResource.empty()) return;
  list.push_back({.m_strPath = strPath, .m_strResource = strResource, .m_iInitCount = iInit, .m_iMaxCount = iMax});
}

void AddBlocks(List& list, const RunEffectData& kEffect) {
  constexpr const char* kBlocks = "run/block";
  switch (kEffect.effectType) {
    case eRunEffectType::ReplaceObstacle:
      return Add(list, kBlocks, kEffect.stringValue1, 30, 200);
    case eRunEffectType::PreventFall:
      return Add(list, kBlocks, kEffect.stringValue1, 20, 100);
    case eRunEffectType::SpawnRandomBlock:
    case eRunEffectType::SpawnRandomBlock2:
      // The text can name several blocks. The count of an entry becomes its number at first, while
      // the limit is 100 for each.
      if (const auto blocks = RunEffectUtil::ParseRandomBlockInfo(kEffect.stringValue1)) {
        for (const auto& entry : blocks->listEntry) Add(list, kBlocks, entry.strName, entry.iCount, 100);
      }
      return;
    default:
      return;
  }
}

void AddCommon(List& list) {
  RunDataManager& tables = RunDataManager::Instance();
  const List& always = tables.GetCacheData();
  list.insert(list.end(), always.begin(), always.end());
  const RunGlobalData* global = tables.GetGlobalData();
  // Where RunCache gave no rows, the blocks of the common skills are left out too.
  if (always.empty() || global == nullptr) return;
  for (const RunCommonSkillData& skill : global->COMMON_SKILL_DATA) {
    for (const RunEffectData& effect : skill.effects) AddBlocks(list, effect);
  }
}

void AddHeroes(List& list, std::span<const RunUserData> listPlayer) {
  constexpr const char* kHeroes = "run/hero";
  const auto count = static_cast<std::int32_t>(listPlayer.size());
  Add(list, kHeroes, "RunPlayer", count, count);
  for (auto player = listPlayer.begin(); player != listPlayer.end(); ++player) {
    const eHeroDefine type = player->GetHero();
    const auto same = [type](const RunUserData& other) { return other.GetHero() == type; };
    const RunHeroData* hero = RunDataManager::Instance().GetHeroData(type);
    // A hero is handled at the first player who has it, since the search covers just the players
    // before this one. With heroes A, B, A the first turn adds A with 2 models, the second B with
    // 1, and the third is skipped.
    if (hero == nullptr || std::any_of(listPlayer.begin(), player, same)) continue;
    const auto models = static_cast<std::int32_t>(std::ranges::count_if(listPlayer, same));
    Add(list, kHeroes, hero->heroResourceName, models, models);
    Add(list, kHeroes, hero->transformResourceName, models, models);
    for (const RunHeroSkillData& skill : hero->skill) {
      for (const RunEffectData& effect : skill.effects) AddBlocks(list, effect);
    }
  }
}

}  // namespace

List GetAllCacheData(std::span<const RunUserData> listPlayer, std::int32_t iStageID) {
  List list;
  AddCommon(list);
  AddHeroes(list, listPlayer);
  std::ranges::move(GetStageCacheData(iStageID, true), std::back_inserter(list));
  return list;
}

List GetStageCacheData(std::int32_t iStageID, bool bFirstStage) {
  constexpr std::int32_t kGrowth = 4;
  List list;
  const RunStageData* stage = RunDataManager::Instance().LoadStageData(iStageID);
  if (stage == nullptr) return list;
  Add(list, "run/background", stage->backgroundTemplate, 1, 2);
  // Names and sizes belong together by position, so the shorter list ends the loop. A size of 3
  // gives 3 at first and 12 at most for the first stage, but 1 and 12 for a later one.
  for (std::size_t i = 0; i < std::min(stage->blockTemplates.size(), stage->blockTemplatePoolSize.size()); ++i) {
    const std::int32_t size = stage->blockTemplatePoolSize[i];
    Add(list, "run/block", stage->blockTemplates[i], bFirstStage ? size : 1, kGrowth * size);
  }
  return list;
}

List Join(List listCacheData) {
  List joined;
  for (CacheData& row : listCacheData) {
    // Only the resource is compared, and the first row keeps its place and its path. The numbers
    // are the higher of the two, not their sum: 1 and 12 met by 3 and 4 become 3 and 12.
    const auto known = std::ranges::find(joined, row.m_strResource, &CacheData::m_strResource);
    if (known == joined.end()) {
      joined.push_back(std::move(row));
      continue;
    }
    known->m_iInitCount = std::max(known->m_iInitCount, row.m_iInitCount);
    known->m_iMaxCount = std::max(known->m_iMaxCount, row.m_iMaxCount);
  }
  return joined;
}

}  // namespace client::RunCacheUtil
