// The quiz.
#include <algorithm>
#include <utility>

#include "engine/data/json.h"
#include "foundation/game_util.h"
#include "net/web/common_web_packet_process.h"
#include "net/web/recv_global_data.h"
#include "net/web/recv_workbook_data.h"
#include "net/web/reply_reader.h"
#include "net/web/string_ids.h"
#include "net/web/sums.h"
#include "net/web/web_request.h"

namespace client {
namespace {

// Fetches quiz questions, adds new ones and sends a player's answers. The answers go out as pairs
// of question and choice; ReadResult turns the reply into a score, a verdict and the lists of
// given and right answers, and the reward is added to the coins. The time in workbook_time is
// stored in RecvGlobalData both after answering and when a list is refused, so it is up to date
// either way.
std::int32_t ResultText(std::int32_t iScore) {
  // Both limits belong to the better verdict: 85 is good, 84 and 70 are fair, and 69 is poor.
  if (iScore >= 85) return string_id::WorkbookGood;
  return iScore >= 70 ? string_id::WorkbookFair : string_id::WorkbookPoor;
}

WorkbookResult ReadResult(const engine::Json& objReply, const std::vector<std::int32_t>& iAnswers) {
  WorkbookResult result;
  result.m_iTitleStrID = string_id::WorkbookResultTitle;
  const auto right = static_cast<float>(objReply["answer_count"].asInt());
  // At least 1, so that an empty list of answers does not divide by zero.
  const auto asked = static_cast<float>(std::max<std::size_t>(iAnswers.size(), 1));
  // The share is held between 0 and 1, then cut down to a whole percentage. With 7 right out of 8
  // it is 0.875, which gives 87; a count of 9 out of 8 would still give 100.
  result.m_iScore = static_cast<std::int32_t>(std::clamp(right / asked, 0.0f, 1.0f) * 100);
  result.m_iResultFormat = ResultText(result.m_iScore);
  result.m_iRewardCount = objReply["reward"].asInt();
  result.m_iTimeInfoFormat = string_id::WorkbookNextTime;
  ReadDate(result.m_dateTime, objReply["workbook_time"]);
  result.m_iUserAnswer = iAnswers;
  const engine::Json rightAnswers = objReply["answer_result"];
  for (std::size_t i = 0; i < rightAnswers.size(); ++i) result.m_iRightAnswer.push_back(rightAnswers[i].asInt());
  return result;
}

}  // namespace

void CommonWebPacketProcess::Send_Packet_Workbook_List(std::int32_t iGrade, std::int32_t iLanguage, std::int32_t iType,
                                                       OnLoadedWorkbookList funcSuccess, CommonCallBackInt funcFail) {
  const auto done = [=](const engine::Json& objReply, int iResult) {
    // Results other than Done can reach this handler as well. They bring the quiz time instead of
    // questions, and it is stored before the caller hears of the failure.
    if (iResult == result::Done) return Call(funcSuccess, std::make_shared<RecvWorkbookData>(objReply));
    ReadDate(RecvGlobalData::Instance().m_dateWorkbookSolvingTime, objReply["workbook_time"]);
    Call(funcFail, iResult);
  };
  Send({packet::Workbook_List, {iGrade, iLanguage, iType}, done, funcFail});
}

void CommonWebPacketProcess::Send_Packet_Workbook_Add(std::int32_t iGrade, std::int32_t iLanguage, std::int32_t iType,
                                                      const std::array<std::string, 5>& strExam,
                                                      std::int32_t iRightAnswer, CommonCallBack funcSuccess,
                                                      CommonCallBackInt funcFail) {
  // The order is fixed: grade, language and type, then the five texts, then the right answer, nine
  // values in all. The texts are encoded because they are free text.
  std::vector<WebValue> values{iGrade, iLanguage, iType};
  for (const std::string& text : strExam) values.emplace_back(GameUtil::EncodingJsonStringValue(text));
  values.emplace_back(iRightAnswer);
  Send({packet::Workbook_Add, std::move(values), JustCall(funcSuccess), funcFail});
}

void CommonWebPacketProcess::Send_Packet_Workbook_Answer(const std::vector<std::int64_t>& lIDXs,
                                                         const std::vector<std::int32_t>& iAnswers, bool bInSchool,
                                                         OnWorkbookSolvingComplete funcSuccess,
                                                         CommonCallBackInt funcFail) {
  engine::JsonWriter answers;
  answers.beginArray();
  // Pairs are made as far as both lists reach. With 5 questions and 4 answers, 4 pairs are sent.
  for (std::size_t i = 0; i < std::min(lIDXs.size(), iAnswers.size()); ++i) {
    answers.beginObject().member("idx", lIDXs[i]).member("answer", iAnswers[i]).endObject();
  }
  answers.endArray();
  // The handler keeps its own copy of the answers, since the caller's list may be gone when the
  // reply comes.
  const auto done = [=](const engine::Json& objReply, int) {
    const WorkbookResult result = ReadResult(objReply, iAnswers);
    RecvGlobalData& store = RecvGlobalData::Instance();
    // The reply gives the reward itself, not a new total, so it is added to the coins.
    Add(store.m_iCoin, result.m_iRewardCount);
    ReadDate(store.m_dateWorkbookSolvingTime, objReply["workbook_time"]);
    Call(funcSuccess, result);
  };
  const int place = bInSchool ? packet::PlaceSchool : packet::PlaceElsewhere;
  Send({packet::Workbook_Answer, {WebJson{answers.take()}, place}, done, funcFail});
}

}  // namespace client
