#pragma once

#include <string>

#include "games/run/data/run_sound_rows.h"

namespace client {

class RunnerBase;

// One hears the own runner only; what belongs to nobody is heard, too.
namespace RunUtil {

bool IsLocal(const RunnerBase* kPlayer);
bool PlaySFX(eRunSFXIndex eIndex, const RunnerBase* kPlayer);  // false: it isn't heard
bool StopSFX(eRunSFXIndex eIndex, const RunnerBase* kPlayer);
bool PlayBGM(const std::string& strName, const RunnerBase* kPlayer, bool bFade);  // an empty name stops it
bool StopBGM(const RunnerBase* kPlayer, bool bFade);

}  // namespace RunUtil
}  // namespace client
