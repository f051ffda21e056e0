/*
 * Shows how a set of questions went and, after a scored result, lists the right answers with a
 * mark where the player's choice matched. The result is handed over before the page opens and is
 * kept as an optional; without one, opening leads straight back. Closing goes in two steps for a
 * scored result, first to the answers and then away, and in one step otherwise. Either way the
 * first press uses the result up.
 */
#include "screens/quiz/workbook_result.h"

#include <algorithm>

#include "engine/core/text.h"
#include "engine/scene/description.h"
#include "engine/ui/grid.h"
#include "engine/ui/label.h"
#include "foundation/client_front.h"
#include "foundation/game_util.h"
#include "screens/quiz/panel_mmo_workbook.h"
#include "screens/quiz/string_ids.h"
#include "tables/string_manager.h"
#include "ui/show_object.h"
#include "ui/windows/label_text.h"

namespace client {
namespace {

void GoBack() { Panel_MMOWorkbook::GoTo(Panel_MMOWorkbook::eMMOWorkbookContents::Mode); }

// A temporary list with no row resource is enough to arrange what already stands below the table.
void Layout(const engine::Ref<engine::SceneObject>& kTable) {
  RowListBase list;
  list.Create({}, kTable.get());
  list.Layout();
}

}  // namespace

void MMOWorkbookResultAnswerItem::describe(engine::Description& d) {
  using C = MMOWorkbookResultAnswerItem;
  d.child("Table", &C::m_table).child("Table/Label_Question", &C::m_labelQuestion);
  d.child("Table/Label_Answer", &C::m_labelAnswer).child("Sprite", &C::m_objCheckMark);
}

void MMOWorkbookResultAnswerItem::SetResultAnswerItem(std::int32_t iNo, const std::string& strQuestion,
                                                      const std::string& strAnswer, std::int32_t iRightAnswer,
                                                      std::int32_t iUserAnswer) {
  SetLabelText(m_labelQuestion, std::to_string(iNo) + ". " + strQuestion);
  // The text is that of the right answer; the player's own choice shows only through the mark.
  // With 2 right and 3 chosen, the row gives answer 2 without a mark.
  SetLabelText(m_labelAnswer, std::to_string(iRightAnswer) + ". " + strAnswer);
  ShowObject(m_objCheckMark, iRightAnswer == iUserAnswer);
  // The table must be arranged first, because FitToText reads its content size.
  Layout(m_table);
  FitToText();
}

void MMOWorkbookResultAnswerItem::FitToText() {
  constexpr int kBorder = 30;  // above and below the texts
  const auto* table = m_table ? m_table->get<engine::Table>() : nullptr;
  auto* row = object().get<engine::Widget>();
  // The fraction is cut before the border is added: a content height of 84.6 gives 84 + 30 = 114.
  if (table && row) row->setHeight(static_cast<int>(table->contentSize().y) + kBorder);
}

void MMOWorkbook_Result::describe(engine::Description& d) {
  MMOWorkbook_Contents::describe(d);
  using C = MMOWorkbook_Result;
  d.child("Label_Info", &C::m_labelInfo).child("Group_Result/Table", &C::m_table);
  d.child("Group_Result/Table/Label_Text1", &C::m_labelResult);
  d.child("Group_Result/Table/Group_Coin", &C::m_objGroupReward);
  d.child("Group_Result/Table/Group_Coin/Label", &C::m_labelReward);
  d.child("Group_Result/Table/Group_Coin/Sprite_Bonus", &C::m_widgetBonusCoin);
  d.child("Group_Result/Label_TimeInfo", &C::m_labelTimeInfo).child("Button_Ok/Label", &C::m_labelOk);
  d.child("ResultAnswer", &C::m_kResultAnswer).child("ResultAnswer/List/Table_Answer", &C::m_tableAnswer);
  d.child("ResultAnswer/Button_Close/Label", &C::m_labelClose);
  d.field("m_objAnswerItemResource", &C::m_objAnswerItemResource);
}

void MMOWorkbook_Result::Init() {
  m_listAnswerItem.Create(m_objAnswerItemResource, m_tableAnswer.get());
  MMOWorkbook_Contents::Init();
}

void MMOWorkbook_Result::SetUIString() {
  SetLabelText(m_labelOk, string_id::Ok);
  SetLabelText(m_labelClose, string_id::Ok);
  // The base Init also comes through here, before OpenWorkbookContents has checked for a result,
  // so the optional is tested.
  if (m_kResultData) ShowResult();
}

void MMOWorkbook_Result::OpenWorkbookContents() {
  MMOWorkbook_Contents::OpenWorkbookContents();
  if (!m_kResultData) return GoBack();
  // The answers start hidden; OnButtonClose takes a hidden list as the sign that they are still to
  // come.
  ShowObject(m_kResultAnswer, false);
  ShowResult();
}

void MMOWorkbook_Result::ShowResult() {
  // Needs a result to be set; both callers test for it first.
  const WorkbookResult& result = *m_kResultData;
  SetLabelText(m_labelInfo, result.m_iTitleStrID);
  const std::string text =
      result.m_iResultFormat > 0 ? StringManager::GetString(result.m_iResultFormat) : std::string();
  if (m_labelResult) m_labelResult->object().setActive(!text.empty());
  // A negative score means there is none, and the text stands as it is. A score of 0 counts and is
  // filled in.
  SetLabelText(m_labelResult, result.m_iScore >= 0 ? engine::fill(text, {std::to_string(result.m_iScore)}) : text);

  ShowObject(m_objGroupReward, result.m_iRewardCount > 0);
  SetLabelText(m_labelReward, engine::grouped(std::int64_t{result.m_iRewardCount}));
  ShowObject(m_widgetBonusCoin, Panel_MMOWorkbook::instance && Panel_MMOWorkbook::instance->IsFixedGrade());
  std::string time;
  if (result.m_iTimeInfoFormat > 0) {
    time = engine::fill(StringManager::GetString(result.m_iTimeInfoFormat),
                        {Panel_MMOWorkbook::GetUTCSolvingTime(result.m_dateTime)});
  }
  SetLabelText(m_labelTimeInfo, time);
  Layout(m_table);
}

// After a scored result come the answers, after these the way back.
void MMOWorkbook_Result::OnButtonClose() {
  const bool bScored = m_kResultData && m_kResultData->m_iScore >= 0;
  // Both ways out below drop the result, so the coins are refreshed once for each result and not
  // again when the answers are closed.
  if (m_kResultData && m_kResultData->m_iRewardCount > 0) ClientFront::current().RefreshMoney(eMoneyDisplay::Coin);
  if (bScored && m_kResultAnswer && !m_kResultAnswer->activeSelf()) {
    ShowAnswers();
    // ShowAnswers still reads the result, so the reset has to come after it.
    m_kResultData.reset();
    return;
  }
  m_kResultData.reset();
  ShowObject(m_kResultAnswer, false);
  GoBack();
}

void MMOWorkbook_Result::ShowAnswers() {
  const std::shared_ptr<RecvWorkbookData>& data = Panel_MMOWorkbook::instance->GetWorkbookData();
  ShowObject(m_kResultAnswer, true);
  if (data == nullptr) return;
  const auto& right = m_kResultData->m_iRightAnswer;
  const auto& chosen = m_kResultData->m_iUserAnswer;
  const std::vector<WorkbookObject>& questions = data->GetDatas();
  // The shortest list sets the number of rows: 5 questions, 5 right answers and 4 chosen ones give
  // 4 rows, and no index runs past an end.
  m_listAnswerItem.Show(
      std::min({questions.size(), right.size(), chosen.size()}), [&](MMOWorkbookResultAnswerItem& row, std::size_t i) {
        const auto answer = static_cast<std::size_t>(right[i]);
        // Index 0 of m_strExam is the question, so answers count from 1. A number of 0 fails the
        // first test, and a negative one, made huge by the cast, fails the second; the row then
        // has an empty answer text.
        const bool bKnown = answer >= 1 && answer < questions[i].m_strExam.size();
        row.SetResultAnswerItem(
            static_cast<std::int32_t>(i + 1), GameUtil::DecodingJsonStringValue(questions[i].m_strExam[0]),
            bKnown ? GameUtil::DecodingJsonStringValue(questions[i].m_strExam[answer]) : std::string(), right[i],
            chosen[i]);
      });
  m_listAnswerItem.ScrollToStart();
}

}  // namespace client
