/*
 * Sends a play's score through the web packet process when that is free, and sees to it that of
 * the two callbacks at most one runs, a single time.
 */
#include "net/web/score_report.h"

#include <memory>
#include <utility>

#include "net/web/common_web_packet_process.h"
#include "net/web/recv_global_data.h"

namespace client {

void ReportScore(std::int64_t lScore, eHeroDefine eHero, CommonCallBack funcSuccess, CommonCallBack funcFail,
                 std::int32_t iMemoryGameWin) {
  CommonWebPacketProcess* web = CommonWebPacketProcess::Instance();
  if (web == nullptr) return;
  // Both wrappers share bEnded. It is set before func runs, so a call made from within func is
  // stopped as well.
  const auto once = [bEnded = std::make_shared<bool>(false)](CommonCallBack func) -> CommonCallBack {
    return [bEnded, func = std::move(func)] {
      if (!std::exchange(*bEnded, true)) Call(func);
    };
  };
  const CommonCallBack success = once(std::move(funcSuccess)), fail = once(std::move(funcFail));
  // Captured by value because the sending may start after ReportScore has returned.
  web->WhenFree([=] { web->Send_Packet_Score(lScore, eHero, success, fail, iMemoryGameWin); },
                [success] {
                  if (!RecvGlobalData::Instance().m_bSessionOver) success();
                });
}

}  // namespace client
