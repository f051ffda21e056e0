/*
 * Sends a push message to another player under the current player's nickname, and calls funcEnded
 * whether the request succeeds or fails.
 */
#include "screens/people/push_message.h"

#include "net/web/common_web_packet_process.h"
#include "net/web/recv_global_data.h"
#include "screens/common/server_talk.h"

namespace client {

void SendPush(ServerTalk& kServer, const std::string& strTarget, const std::string& strText,
              const CommonCallBack& funcEnded) {
  // Holds its own copy of funcEnded, since the answer may come after the caller has returned.
  const auto ended = [funcEnded] { Call(funcEnded); };
  kServer.Ask(
      [=](CommonWebPacketProcess& web, const ServerTalk::Answer& answer) {
        web.Send_Packet_Push(strTarget, RecvGlobalData::Instance().m_strNickname, strText, answer(ended),
                             answer.Failure());
      },
      [ended](int) { ended(); });
}

}  // namespace client
