#include "screens/common/server_talk.h"

#include "net/web/common_web_packet_process.h"

namespace client {

// A request without an end yet. All that may still answer it share it; when the last of them is gone, it has failed.
struct ServerTalk::Question {
  std::weak_ptr<char> kLine;
  CommonCallBackInt funcFail;
  bool bEnded = false;

  Question(std::weak_ptr<char> line, CommonCallBackInt fail) : kLine(std::move(line)), funcFail(std::move(fail)) {}
  Question(const Question&) = delete;
  Question& operator=(const Question&) = delete;
  // The failure is told later, since the last holder may be in the middle of other work.
  ~Question() {
    CommonWebPacketProcess* web = bEnded || kLine.expired() ? nullptr : CommonWebPacketProcess::Instance();
    if (web == nullptr) return;
    web->callLater(0, [line = kLine, fail = std::move(funcFail)] {
      if (!line.expired()) Call(fail, kLost);
    });
  }
};

bool ServerTalk::End(Question& kQuestion) {
  return !std::exchange(kQuestion.bEnded, true) && !kQuestion.kLine.expired();
}

void ServerTalk::Fail(Question& kQuestion, int iResult) {
  if (End(kQuestion)) Call(kQuestion.funcFail, iResult);
}

void ServerTalk::Ask(Send funcSend, CommonCallBackInt funcFail) {
  CommonWebPacketProcess* web = CommonWebPacketProcess::Instance();
  if (web == nullptr) return;
  const Answer answer(std::make_shared<Question>(m_kLine, std::move(funcFail)));
  m_kLast = answer.m_kQuestion;
  web->WhenFree([web, answer, funcSend = std::move(funcSend)] { funcSend(*web, answer); });
}

bool ServerTalk::IsWaiting() const {
  const std::shared_ptr<Question> last = m_kLast.lock();
  return last && !last->bEnded && !last->kLine.expired();
}

}  // namespace client
