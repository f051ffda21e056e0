#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "net/web/recv_workbook_data.h"
#include "screens/common/row_list.h"
#include "screens/quiz/workbook_contents.h"

namespace client {

// A question with its right answer, and whether the player knew it.
class MMOWorkbookResultAnswerItem : public engine::Component {
 public:
  void SetResultAnswerItem(std::int32_t iNo, const std::string& strQuestion, const std::string& strAnswer,
                           std::int32_t iRightAnswer, std::int32_t iUserAnswer);

  static void describe(engine::Description& d);

 private:
  void FitToText();

  engine::Ref<engine::Label> m_labelQuestion, m_labelAnswer;
  engine::Ref<engine::SceneObject> m_table, m_objCheckMark;
};

// How a set was solved, then its answers one by one; or thanks for a question.
class MMOWorkbook_Result : public MMOWorkbook_Contents {
 public:
  void SetResultData(const WorkbookResult& kResult) { m_kResultData = kResult; }

  void OpenWorkbookContents() override;
  void OnButtonClose() override;
  void SetUIString() override;

  static void describe(engine::Description& d);

 protected:
  void Init() override;

 private:
  void ShowResult();
  void ShowAnswers();

  engine::Ref<engine::Label> m_labelInfo, m_labelResult, m_labelReward, m_labelTimeInfo, m_labelOk, m_labelClose;
  engine::Ref<engine::SceneObject> m_table, m_objGroupReward, m_widgetBonusCoin;
  engine::Ref<engine::SceneObject> m_kResultAnswer, m_tableAnswer, m_objAnswerItemResource;
  RowList<MMOWorkbookResultAnswerItem> m_listAnswerItem;
  std::optional<WorkbookResult> m_kResultData;
};

}  // namespace client
