#pragma once

#include <cstdint>
#include <span>
#include <vector>

#include "foundation/effects/cache_manager.h"

namespace client {

class RunUserData;

// What the pools must hold.
namespace RunCacheUtil {

std::vector<CacheData> GetAllCacheData(std::span<const RunUserData> listPlayer, std::int32_t iStageID);
std::vector<CacheData> GetStageCacheData(std::int32_t iStageID, bool bFirstStage = false);
// One row for each template, with the highest numbers that were asked for.
std::vector<CacheData> Join(std::vector<CacheData> listCacheData);

}  // namespace RunCacheUtil
}  // namespace client
