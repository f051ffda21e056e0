#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>

#include "foundation/callbacks.h"

namespace engine {
class Texture;
}

// What callers hand over to hear how a web operation ended. Any of them may be empty.
namespace client {

class RecvWorkbookData;
struct TargetIDXData;
struct WorkbookResult;
enum class eShopCategory : std::int32_t;

using OnBuySuccess = std::function<void(eShopCategory eCategory, std::int64_t lGained)>;
using OnDailyMissionSuccess = std::function<void(int iItemID, int iCount)>;  // an id below 1 means coins
using OnLoadedWorkbookList = std::function<void(const std::shared_ptr<RecvWorkbookData>& kData)>;
using OnWorkbookSolvingComplete = std::function<void(const WorkbookResult& kResult)>;
using OnGameTarget = std::function<void(const TargetIDXData& kTarget)>;
using OnNameChanged =
    std::function<void(std::int64_t lItemIDX, int iItemID, const std::string& strOld, const std::string& strNew)>;
using OnLoadTexture = std::function<void(const std::shared_ptr<engine::Texture>& kTexture)>;  // none when it failed

}  // namespace client
