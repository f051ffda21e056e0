#pragma once

#include <functional>
#include <memory>
#include <utility>

#include "foundation/callbacks.h"

namespace client {

class CommonWebPacketProcess;

// What a window, or a row in it, asks the web server. Each request waits for its turn and has exactly one end: one that
// is refused or answered by nonsense counts as failed. After HangUp, and once the talk itself has gone, nothing is
// heard any more, though what was asked still happens: the sending function needs copies of what it reads.
//
//   m_kServer.Ask([this, lFeed = m_kData->m_IDX](CommonWebPacketProcess& web, const ServerTalk::Answer& answer) {
//     web.Send_Packet_Feed_Like(lFeed, answer([this] { OnFeedLikeSuccess(); }), answer.Failure());
//   }, [this](int iResult) { OnFeedLikeFail(iResult); });
class ServerTalk {
 public:
  static constexpr int kLost = -1;  // the result of what had no other end

 private:
  struct Question;

 public:
  class Answer {
   public:
    // For the success, whatever the request hands over with it.
    template <class Function>
    auto operator()(Function func) const {
      return [kQuestion = m_kQuestion, func = std::move(func)](auto&&... values) {
        if (End(*kQuestion)) func(std::forward<decltype(values)>(values)...);
      };
    }
    // For the failure, with or without a result.
    auto Failure() const {
      return [kQuestion = m_kQuestion](int iResult = kLost) { Fail(*kQuestion, iResult); };
    }

   private:
    friend class ServerTalk;
    explicit Answer(std::shared_ptr<Question> kQuestion) : m_kQuestion(std::move(kQuestion)) {}
    std::shared_ptr<Question> m_kQuestion;
  };
  using Send = std::function<void(CommonWebPacketProcess& kWeb, const Answer& kAnswer)>;

  void Ask(Send funcSend, CommonCallBackInt funcFail = {});
  void HangUp() { m_kLine = std::make_shared<char>(); }
  bool IsWaiting() const;  // for the end of the last question, for buttons that two fingers may press at once

 private:
  static bool End(Question& kQuestion);  // false where it has ended, or nobody listens
  static void Fail(Question& kQuestion, int iResult);

  std::shared_ptr<char> m_kLine = std::make_shared<char>();  // as long as somebody listens
  std::weak_ptr<Question> m_kLast;
};

}  // namespace client
