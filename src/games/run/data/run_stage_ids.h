#pragma once

#include <cstdint>

namespace client {

// Stages have numbers by difficulty: with the usual numbers 1 and 2, then 101 and 102. High ones are bonus stages.
namespace RunUtil {

bool IsBonusStage(std::int32_t iStageID);
std::int32_t GetBaseStageID(std::int32_t iStageID);      // within its difficulty
std::int32_t GetDifficulty(std::int32_t iStageID);       // from 1
bool IsLastStage(std::int32_t iStageID);                 // of its difficulty
std::int32_t GetNextStageID(std::int32_t iStageID);      // after the last one of all its difficulty begins anew
std::int32_t GetFallbackStageID(std::int32_t iStageID);  // 0: there is none
// The stage, or where it is missing, the same one of a lower difficulty; 0: none.
std::int32_t FindStage(std::int32_t iStageID);

}  // namespace RunUtil
}  // namespace client
