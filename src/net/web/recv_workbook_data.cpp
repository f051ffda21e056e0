#include "net/web/recv_workbook_data.h"

#include "engine/data/json.h"
#include "foundation/game_util.h"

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
    const std::string title(question["title"].asText());
    read.m_strExam[0] = GameUtil::EncodingJsonStringValue(GameUtil::GetLineFeed(title));
    for (std::size_t k = 1; k < read.m_strExam.size(); ++k) {
      read.m_strExam[k] =
          GameUtil::EncodingJsonStringValue(std::string(question["answer" + std::to_string(k)].asText()));
    }
    read.m_strArtworkURL = question["imgfileurl"].asText();
  }
}

}  // namespace client
