/*
 * Reads one set of quiz questions from a reply, all within the constructor: first the three
 * numbers that describe the set, then one WorkbookObject for each element of "data".
 */
#include "net/web/recv_workbook_data.h"

#include "engine/data/json.h"
#include "foundation/game_util.h"
#include "net/web/reply_reader.h"

namespace client {

RecvWorkbookData::RecvWorkbookData(const engine::Json& objReply)
    : m_iGrade(objReply["grade"].asInt()),
      m_iLanguage(objReply["lang"].asInt()),
      m_iCategory(objReply["type"].asInt()) {
  const engine::Json questions = objReply["data"];
  for (std::size_t i = 0; i < questions.size(); ++i) {
    const engine::Json question = questions[i];
    WorkbookObject& read = m_listDatas.emplace_back();
    read.m_lIDX = question["idx"].asInt64();
    // Encoding comes after ReadText, so what it adds doesn't count towards the length limit.
    read.m_strExam[0] = GameUtil::EncodingJsonStringValue(ReadText(question["title"], GameUtil::GetLineFeed));
    // Slot 0 is the question, so slots 1 to 4 match the keys answer1 to answer4.
    for (std::size_t k = 1; k < read.m_strExam.size(); ++k) {
      read.m_strExam[k] = GameUtil::EncodingJsonStringValue(ReadText(question["answer" + std::to_string(k)]));
    }
    read.m_strArtworkURL = question["imgfileurl"].asText();
  }
}

}  // namespace client
