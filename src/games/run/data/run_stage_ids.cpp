/*
 * Does the arithmetic on stage numbers, with every limit taken from the global run data. A number
 * splits into a difficulty and a stage within it, and bonus stages stand outside this split.
 * FindStage joins the arithmetic with loading.
 */
#include "games/run/data/run_stage_ids.h"

#include <algorithm>

#include "games/run/data/run_data_manager.h"

namespace client::RunUtil {
namespace {

// Until the manager has global data, the defaults of RunGlobalData serve, so callers need no null
// check.
const RunGlobalData& Global() {
  static const RunGlobalData usual;
  const RunGlobalData* global = RunDataManager::Instance().GetGlobalData();
  return global ? *global : usual;
}

}  // namespace

bool IsBonusStage(std::int32_t iStageID) { return iStageID >= Global().BONUS_STAGE_START_ID; }

std::int32_t GetBaseStageID(std::int32_t iStageID) {
  return IsBonusStage(iStageID) ? iStageID : iStageID % Global().MAX_STAGE_COUNT;
}

std::int32_t GetDifficulty(std::int32_t iStageID) { return iStageID / Global().MAX_STAGE_COUNT + 1; }

bool IsLastStage(std::int32_t iStageID) { return GetBaseStageID(iStageID) >= Global().STAGE_COUNT; }

// With 100 numbers to a difficulty, 2 stages and 3 difficulties, 102 leads to 201, and 202 leads
// to 201 again.
std::int32_t GetNextStageID(std::int32_t iStageID) {
  if (!IsLastStage(iStageID)) return iStageID + 1;
  const auto difficulties = static_cast<std::int32_t>(Global().DIFFICULTY_DATA.size());
  return Global().MAX_STAGE_COUNT * (std::min(GetDifficulty(iStageID) + 1, difficulties) - 1) + 1;
}

std::int32_t GetFallbackStageID(std::int32_t iStageID) {
  const std::int32_t count = Global().MAX_STAGE_COUNT;
  return !IsBonusStage(iStageID) && iStageID > count ? iStageID - count : 0;
}

std::int32_t FindStage(std::int32_t iStageID) {
  // Tries to load each candidate: 202, then 102, then 2, then 0, which ends the loop.
  while (iStageID > 0 && RunDataManager::Instance().LoadStageData(iStageID) == nullptr) {
    iStageID = GetFallbackStageID(iStageID);
  }
  return std::max(iStageID, 0);
}

}  // namespace client::RunUtil
