/*
 * Leads the player through a set of questions and hands in the answers. Opening takes the set from
 * the window and keeps the earlier answers if it is the same one. The answers run parallel to the
 * questions, with 0 for an open one, and the marks and paging buttons are worked out from them
 * after each choice or move. Pictures are loaded when their question is first shown and then kept
 * in the set.
 */
#include "screens/quiz/workbook_solving.h"

#include <algorithm>

#include "engine/core/find.h"
#include "engine/core/text.h"
#include "engine/graphics/texture.h"
#include "engine/scene/description.h"
#include "engine/ui/anchor.h"
#include "engine/ui/label.h"
#include "engine/ui/sprite_widget.h"
#include "foundation/callbacks.h"
#include "foundation/game_util.h"
#include "net/web/common_web_packet_process.h"
#include "net/web/recv_workbook_data.h"
#include "screens/quiz/panel_mmo_workbook.h"
#include "screens/quiz/string_ids.h"
#include "screens/quiz/workbook_answer.h"
#include "shell/server_info/server_info.h"
#include "tables/string_manager.h"
#include "ui/show_object.h"
#include "ui/window_manager.h"
#include "ui/windows/label_text.h"

namespace client {
namespace {

// Limits for the width of a picture in FitToPage; its height has none.
constexpr float kWidestPicture = 400, kNarrowestPicture = 150;

void Ask(std::int64_t lMessage, const CommonCallBack& funcYes) {
  WindowManager::OpenDialogPopup(ePopupType::Popup_Yesno, lMessage, funcYes);
}

}  // namespace

void MMOWorkbook_Solving::describe(engine::Description& d) {
  MMOWorkbook_Contents::describe(d);
  using C = MMOWorkbook_Solving;
  d.child("Label_Count", &C::m_labelCount).child("List/Table", &C::m_tableList);
  d.child("List/Table/Label_Q", &C::m_labelQuestion).child("List/Table/Group_Pic", &C::m_objGroupArtwork);
  d.child("List/Table/Group_Pic/Texture", &C::m_textureArtwork);
  d.child("List/Table/Group_Pic/Sprite_Empty", &C::m_widgetArtworkEmpty);
  d.child("Group_Buttons/Button_Previous", &C::m_objButtonPrevious);
  d.child("Group_Buttons/Button_Next", &C::m_objButtonNext);
  d.child("Group_Buttons/Button_Confirm", &C::m_objButtonConfirm);
  d.operation("OnButtonPrevious", &C::OnButtonPrevious).operation("OnButtonNext", &C::OnButtonNext);
  d.operation("OnButtonConfirm", &C::OnButtonConfirm);
}

void MMOWorkbook_Solving::Init() {
  if (m_tableList) {
    for (MMOWorkbookAnswer* answer : m_tableList->allBelow<MMOWorkbookAnswer>(engine::Include::Inactive)) {
      m_dicAnswer.emplace_back(answer);
    }
  }
  // The size is read before a picture changes it; SetArtwork goes back to it when there is no
  // texture.
  if (m_textureArtwork) m_vEmptySize = m_textureArtwork->size();
  MMOWorkbook_Contents::Init();
}

void MMOWorkbook_Solving::OpenWorkbookContents() {
  MMOWorkbook_Contents::OpenWorkbookContents();
  const std::shared_ptr<RecvWorkbookData>& data = Panel_MMOWorkbook::instance->GetWorkbookData();
  if (data == nullptr) return;
  // Sets are compared by pointer: another object starts afresh with a 0 for each question.
  if (data != m_kWorkbookData) {
    ResetData();
    m_kWorkbookData = data;
    m_iAnswers.assign(data->GetDatas().size(), 0);
  }
  // The page goes on at the first open question: answers 2, 4, 0, 0 lead to index 2. If none is
  // open, the index stays where it was.
  const auto open = std::ranges::find(m_iAnswers, 0);
  if (open != m_iAnswers.end()) m_iCurrWorkbookIndex = static_cast<std::size_t>(open - m_iAnswers.begin());
  SetUIQuestion();
}

void MMOWorkbook_Solving::ResetData() {
  // Until the next opening the page has no set, which is why the handlers for answers and paging
  // test for it.
  m_kWorkbookData.reset();
  m_iAnswers.clear();
  m_iCurrWorkbookIndex = 0;
}

// --- the question ---

void MMOWorkbook_Solving::SetUIQuestion() {
  // Needs a set and an index within it; MoveTo checks both before it calls.
  const WorkbookObject& question = m_kWorkbookData->GetDatas()[m_iCurrWorkbookIndex];
  SetLabelText(m_labelCount,
               engine::fill(StringManager::GetString(string_id::QuestionNumber),
                            {std::to_string(m_iCurrWorkbookIndex + 1), std::to_string(m_iAnswers.size())}));
  SetLabelText(m_labelQuestion, GameUtil::DecodingJsonStringValue(question.m_strExam[0]));
  for (const auto& answer : m_dicAnswer) {
    const auto number = static_cast<std::size_t>(answer->GetNo());
    if (number >= question.m_strExam.size()) continue;
    answer->SetAnswer(GameUtil::DecodingJsonStringValue(question.m_strExam[number]),
                      [this](MMOWorkbookAnswer& chosen) { OnButtonAnswerFunc(chosen); });
  }
  ShowArtwork(m_iCurrWorkbookIndex);
  UpdateMarks();
}

void MMOWorkbook_Solving::UpdateMarks() {
  const std::int32_t chosen = m_iAnswers[m_iCurrWorkbookIndex];
  for (const auto& answer : m_dicAnswer) answer->SetToggle(answer->GetNo() == chosen);
  ShowObject(m_objButtonPrevious, m_iCurrWorkbookIndex > 0);
  // Going on needs an answer to the present question, going back does not. On the last of five, 4
  // + 1 < 5 fails and the button is hidden.
  ShowObject(m_objButtonNext, chosen != 0 && m_iCurrWorkbookIndex + 1 < m_iAnswers.size());
  // One open question anywhere in the set is enough to hide this button.
  ShowObject(m_objButtonConfirm, !engine::contains(m_iAnswers, 0));
}

void MMOWorkbook_Solving::ShowArtwork(std::size_t uQuestion) {
  const WorkbookObject& question = m_kWorkbookData->GetDatas()[uQuestion];
  ShowObject(m_objGroupArtwork, !question.m_strArtworkURL.empty());
  // Without a kept texture this clears the previous question's picture while the new one is on its
  // way.
  SetArtwork(question.m_textureArtwork);
  if (question.m_strArtworkURL.empty() || question.m_textureArtwork) return;
  CommonWebPacketProcess::Instance()->LoadTexture(
      ServerInfo::ms_strWorkbookImgURL + "/" + question.m_strArtworkURL,
      [self = engine::Ref(this), data = m_kWorkbookData, uQuestion](const std::shared_ptr<engine::Texture>& kTexture) {
        // The callback holds the set itself, so the picture can be stored even if the page has
        // gone or has taken another set. A null texture leaves the question unloaded, and showing
        // it again asks once more.
        data->GetDatas()[uQuestion].m_textureArtwork = kTexture;
        // If the player has paged from the second question to the third meanwhile, the second's
        // picture is kept but not drawn over the third.
        const bool bShown = self && self->m_kWorkbookData == data && self->m_iCurrWorkbookIndex == uQuestion;
        if (bShown) self->SetArtwork(kTexture);
      });
}

void MMOWorkbook_Solving::SetArtwork(const std::shared_ptr<engine::Texture>& kTexture) {
  if (m_textureArtwork) {
    m_textureArtwork->setTexture(kTexture);
    m_textureArtwork->setSize(kTexture ? FitToPage({kTexture->width(), kTexture->height()}) : m_vEmptySize);
  }
  // The frame is updated after the picture has its new size, and the list is arranged after both.
  if (m_widgetArtworkEmpty) m_widgetArtworkEmpty->update();
  LayoutList(m_tableList.get());
}

engine::Vec2 MMOWorkbook_Solving::FitToPage(engine::Vec2 vSize) const {
  float scale = 1;
  // A picture of 800 x 600 gets the factor 0.5 and becomes 400 x 300; widths from 150 to 400 keep
  // the factor 1.
  if (vSize.x > kWidestPicture) scale = kWidestPicture / vSize.x;
  if (vSize.x < kNarrowestPicture && m_labelQuestion) {
    // For a narrow picture the factor comes from the question label: with a label 450 wide it is
    // 3, so a width of 100 becomes 300.
    scale = static_cast<float>(m_labelQuestion->width()) / kNarrowestPicture;
  }
  return glm::floor(vSize * scale);
}

// --- answers and paging ---

void MMOWorkbook_Solving::OnButtonAnswerFunc(MMOWorkbookAnswer& kAnswer) {
  if (m_kWorkbookData == nullptr) return;
  m_iAnswers[m_iCurrWorkbookIndex] = kAnswer.GetNo();
  // The question itself has not changed, so its texts and picture need no new setup.
  UpdateMarks();
}

void MMOWorkbook_Solving::MoveTo(std::size_t uQuestion) {
  // The upper bound is tested here, so OnButtonNext can add 1 without a check of its own.
  if (m_kWorkbookData == nullptr || uQuestion >= m_iAnswers.size() || uQuestion == m_iCurrWorkbookIndex) return;
  m_iCurrWorkbookIndex = uQuestion;
  SetUIQuestion();
}

void MMOWorkbook_Solving::OnButtonPrevious() {
  // The index is unsigned, and 0 - 1 would wrap round to the largest value.
  if (m_iCurrWorkbookIndex > 0) MoveTo(m_iCurrWorkbookIndex - 1);
}

void MMOWorkbook_Solving::OnButtonNext() { MoveTo(m_iCurrWorkbookIndex + 1); }

void MMOWorkbook_Solving::OnButtonConfirm() {
  Ask(string_id::AskHandIn, [self = engine::Ref(this)] {
    // Page, set and window are tested only now, since each may have gone while the popup was open.
    if (!self || !self->m_kWorkbookData || !Panel_MMOWorkbook::instance) return;
    std::vector<std::int64_t> questions;
    // IDs and answers go out as parallel lists, so the order of the questions must be kept here.
    for (const WorkbookObject& question : self->m_kWorkbookData->GetDatas()) questions.push_back(question.m_lIDX);
    Panel_MMOWorkbook::instance->AnswerWorkbook(questions, self->m_iAnswers,
                                                IfAlive(self.get(), &MMOWorkbook_Solving::ResetData));
  });
}

void MMOWorkbook_Solving::OnButtonClose() {
  Ask(string_id::AskStopSolving, [self = engine::Ref(this)] {
    // Forgetting the set makes even the same one start without answers when the page opens again.
    if (self) self->ResetData();
    Panel_MMOWorkbook::GoTo(Panel_MMOWorkbook::eMMOWorkbookContents::Mode);
  });
}

}  // namespace client
