#pragma once

#include <cstdint>

#include "net/web/chosen_play.h"
#include "net/web/web_callbacks.h"

namespace client {

// Tells the server how a play has ended. One of the two runs, once, whatever the server answers: a player must find out
// of the game. Only where the session is over none does, since its dialog leads out.
void ReportScore(std::int64_t lScore, eHeroDefine eHero, CommonCallBack funcSuccess, CommonCallBack funcFail,
                 std::int32_t iMemoryGameWin = -1);

}  // namespace client
