/*
 * Leads the player through the quiz, one page at a time, and sends its requests. Solving goes from
 * the mode page over grade, language and category, leaving out what the server info switches off,
 * then loads the questions; writing fills in all three by itself and opens the exam page.
 * SetGrade, SetLanguage and SetCategory form that chain, each storing its value and then opening a
 * page or calling the next. m_eSelectContents says which of the two ways is taken, so it must be
 * set before the chain starts. Answers from the server end on the result page.
 */
#include "screens/quiz/panel_mmo_workbook.h"

#include <utility>

#include "engine/core/clock.h"
#include "engine/core/find.h"
#include "engine/core/text.h"
#include "engine/scene/description.h"
#include "engine/ui/grid.h"
#include "engine/ui/label.h"
#include "foundation/callbacks.h"
#include "net/web/common_web_packet_process.h"
#include "net/web/recv_global_data.h"
#include "net/web/recv_workbook_data.h"
#include "net/web/web_results.h"
#include "screens/common/tell.h"
#include "screens/quiz/string_ids.h"
#include "screens/quiz/workbook_contents.h"
#include "screens/quiz/workbook_exam.h"
#include "screens/quiz/workbook_result.h"
#include "shell/server_info/server_info.h"
#include "tables/string_manager.h"
#include "ui/window_manager.h"
#include "ui/windows/label_text.h"
#include "ui/windows/popup_custom_button.h"

namespace client {
namespace {

using eContents = Panel_MMOWorkbook::eMMOWorkbookContents;

// Init looks these names up below m_kPages; a page of the enum that is missing here can't be
// opened.
constexpr std::pair<eContents, const char*> kPages[] = {{eContents::Mode, "Group_Mode"},
                                                        {eContents::Grade, "Group_SelectGrade"},
                                                        {eContents::Language, "Group_SelectLanguage"},
                                                        {eContents::Category, "Group_SelectCategory"},
                                                        {eContents::Solving, "Group_Solving"},
                                                        {eContents::Exam, "Group_Exam"},
                                                        {eContents::Result, "Group_Result"}};

// Of the questions that players write
constexpr std::int32_t kWrittenGrade = 6, kWrittenCategory = 9;

constexpr engine::Color kGreenText{0x10 / 255.0f, 0x44 / 255.0f, 0x17 / 255.0f, 1};
constexpr engine::Color kYellowText{0x41 / 255.0f, 0x0D / 255.0f, 0x05 / 255.0f, 1};

}  // namespace

void Panel_MMOWorkbook::describe(engine::Description& d) {
  WindowBase::describe(d);
  using C = Panel_MMOWorkbook;
  d.child("Window/Group_Contents", &C::m_kPages);
  d.child("Window/Group_Contents/Group_Mode/Button_Solving/Label", &C::m_labelSolving);
  d.child("Window/Group_Contents/Group_Mode/Button_Exam/Label", &C::m_labelExam);
  d.operation("OnButtonSolving", &C::OnButtonSolving).operation("OnButtonExam", &C::OnButtonExam);
}

void Panel_MMOWorkbook::onEnable() {
  // The first window that is enabled stays the instance, and only that one clears it in onDisable,
  // so a second one going away does not cut the pages off from the first.
  if (!instance) instance = this;
}

void Panel_MMOWorkbook::onDisable() {
  if (instance == this) instance.reset();
}

std::string Panel_MMOWorkbook::GetUTCSolvingTime(engine::DateTime dateServer) {
  // The server's time is shifted by the local offset before it is written: with an offset of 32400
  // seconds, 03:00 becomes 12:00.
  return dateServer.addSeconds(engine::Clock::current().utcOffsetSeconds()).format("yyyy.MM.dd HH:mm");
}

// --- opening and closing ---

void Panel_MMOWorkbook::Init() {
  // The filled map marks that this has run, so opening the window again keeps the pages found the
  // first time.
  if (!m_dicContents.empty() || !m_kPages) return;
  SetLabelText(m_labelSolving, string_id::SolveQuiz);
  SetLabelText(m_labelExam, string_id::WriteQuestion);
  if (m_labelExam) {
    engine::SceneObject* button = m_labelExam->object().parent();
    button->setActive(ServerInfo::ms_iWorkbookActive == 1);
    // The grid lays out again at once, since the writing button may just have appeared or gone.
    if (auto* grid = button->parent()->get<engine::Grid>()) grid->layoutNow();
  }
  // A page that isn't found is stored as an empty reference, which is why OpenContents tests each
  // one before closing it.
  for (const auto& [page, name] : kPages) m_dicContents[page] = m_kPages->find<MMOWorkbook_Contents>(name);
  m_kResult = dynamic_cast<MMOWorkbook_Result*>(m_dicContents[eContents::Result].get());
}

void Panel_MMOWorkbook::OpenWindow(const WindowArguments& kArguments) {
  Init();
  // Talk with the server ends on opening as well as on closing, so that no request is carried from
  // one showing into the next.
  m_kServer.HangUp();
  m_bInSchool = kArguments.bFlag;
  // Types 1 to 6 fix the grade, others leave it open. Type 3 gives grade 3 where grades are
  // enabled; where they are not, the grade is -1 though it still counts as fixed.
  m_bFixedGrade = kArguments.iType >= 1 && kArguments.iType <= 6;
  m_iGrade = m_bFixedGrade && ServerInfo::ms_bEnableWorkbookGrade ? kArguments.iType : -1;
  m_funcOnClose = kArguments.funcClose;
  OpenContents(eContents::Mode);
}

void Panel_MMOWorkbook::OnCloseWindow() {
  m_kServer.HangUp();
  // The member is emptied before the call, so the callback runs once, and one that it sets by
  // opening the window again is not wiped out afterwards.
  Call(std::exchange(m_funcOnClose, {}));
}

void Panel_MMOWorkbook::OnButtonClose() {
  // What closing means is up to the page that shows: the choice pages, for one, go a step back
  // instead.
  if (auto* page = engine::findKey(m_dicContents, m_eCurrContents)) page->OnButtonClose();
}

void Panel_MMOWorkbook::OpenContents(eMMOWorkbookContents eContents) {
  if (eContents == m_eCurrContents) return;
  // Stored before any page opens, because a page may call OpenContents again while it opens and
  // must then be compared with the new state.
  m_eCurrContents = eContents;
  // The parameter hides the alias of the same name, but before "::" the language looks only for
  // types and namespaces, so eContents::Mode still means the enumerator.
  if (eContents == eContents::Mode) {
    // The mode page is the start of both ways: the loaded questions are let go, and language and
    // category are unchosen again.
    m_kWorkbookData.reset();
    m_eSelectContents = eContents::Solving;
    m_iCategory = m_iLanguage = -1;
  }
  // The page that opens may lead on to another one.
  for (const auto& [page, contents] : m_dicContents) {
    if (contents && page != eContents) contents->CloseWorkbookContents();
  }
  if (auto* page = engine::findKey(m_dicContents, eContents)) page->OpenWorkbookContents();
}

// --- from page to page ---

void Panel_MMOWorkbook::GoTo(eMMOWorkbookContents eContents) {
  if (instance) instance->OpenContents(eContents);
}

void Panel_MMOWorkbook::TellLocked(const CommonCallBack& funcOk) {
  const std::string time = GetUTCSolvingTime(RecvGlobalData::Instance().m_dateWorkbookSolvingTime);
  const std::string text = engine::fill(StringManager::GetString(string_id::NextQuizAt), {time});
  // If the dialog doesn't open, funcOk runs right away, so that a caller waiting for it still gets
  // on.
  if (!WindowManager::OpenDialogPopup(ePopupType::Popup_OK, text, {}, funcOk)) Call(funcOk);
}

void Panel_MMOWorkbook::OnButtonSolving() {
  const RecvGlobalData& store = RecvGlobalData::Instance();
  // At the very second of the solving time the quiz is open; only an earlier time is turned away.
  if (store.GetNowTime() < store.m_dateWorkbookSolvingTime) return TellLocked();
  m_eSelectContents = eContents::Solving;
  // Where there is no grade to choose, the grade page is left out and the chain goes on with what
  // m_iGrade holds.
  if (!ServerInfo::ms_bEnableWorkbookGrade || m_bFixedGrade) return SetGrade(m_iGrade);
  OpenContents(eContents::Grade);
}

void Panel_MMOWorkbook::OnButtonExam() {
  // The popup keeps this callback, and the window may be gone when Yes is pressed, hence the
  // reference that is tested.
  const auto write = [self = engine::Ref(this)] {
    if (!self) return;
    // Has to come before SetGrade, which reads it. The chain then runs through without a choice:
    // grade 6, the current language, category 9, and the exam page.
    self->m_eSelectContents = eContents::Exam;
    self->SetGrade(kWrittenGrade);
  };
  WindowManager::OpenCustomPopup(StringManager::GetString(string_id::AskWriteQuestion), {},
                                 {{{}, "common_btn_green", StringManager::GetString(string_id::No), kGreenText, true},
                                  {write, "common_btn_yellow", StringManager::GetString(string_id::Yes), kYellowText}});
}

// One handler serves the buttons of three pages, and the page that shows decides what the value
// means. On other pages a press does nothing.
void Panel_MMOWorkbook::OnButtonChoice(const MMOWorkbookButton& kButton) {
  if (m_eCurrContents == eContents::Grade) return SetGrade(kButton.m_iValue);
  if (m_eCurrContents == eContents::Language) return SetLanguage(kButton.m_iValue);
  if (m_eCurrContents == eContents::Category) SetCategory(kButton.m_iValue);
}

void Panel_MMOWorkbook::SetGrade(std::int32_t iGrade) {
  m_iGrade = iGrade;
  // Written questions take the language the client runs in, whether or not languages can be chosen
  // for solving.
  if (m_eSelectContents == eContents::Exam) return SetLanguage(StringManager::g_eCurrLanguage);
  if (ServerInfo::ms_bEnableWorkbookLanguage) return OpenContents(eContents::Language);
  SetLanguage(-1);
}

void Panel_MMOWorkbook::SetLanguage(std::int32_t iLanguage) {
  m_iLanguage = iLanguage;
  if (m_eSelectContents == eContents::Exam) return SetCategory(kWrittenCategory);
  // Subjects need a grade as well, since the category page picks its buttons by grade; without one
  // it would show none.
  const bool bChoose = ServerInfo::ms_bEnableWorkbookGrade && ServerInfo::ms_bEnableWorkbookCategory;
  if (bChoose) return OpenContents(eContents::Category);
  SetCategory(-1);
}

void Panel_MMOWorkbook::SetCategory(std::int32_t iCategory) {
  m_iCategory = iCategory;
  // Solving opens its page only once questions have arrived, while the exam page needs nothing
  // from the server.
  if (m_eSelectContents == eContents::Solving) return LoadWorkbookList();
  OpenContents(m_eSelectContents);
}

// --- the server: one question at a time, however often a button is pressed ---

void Panel_MMOWorkbook::LoadWorkbookList() {
  if (m_kServer.IsWaiting()) return;
  const auto back = IfAlive(this, &Panel_MMOWorkbook::OpenContents, eContents::Mode);
  m_kServer.Ask(
      [this, back, iGrade = m_iGrade, iLanguage = m_iLanguage, iCategory = m_iCategory](
          CommonWebPacketProcess& web, const ServerTalk::Answer& answer) {
        const auto take = [this, back](const std::shared_ptr<RecvWorkbookData>& kData) {
          // An empty list is a successful answer too, but there is nothing to solve: the player is
          // told and then led back to the mode page.
          if (!kData->GetDatas().empty()) {
            // Stored before the page opens, so that GetWorkbookData already gives the new
            // questions to it.
            m_kWorkbookData = kData;
            return OpenContents(eContents::Solving);
          }
          WindowManager::OpenDialogPopup(ePopupType::Popup_OK, string_id::NoQuestions, back);
        };
        web.Send_Packet_Workbook_List(iGrade, iLanguage, iCategory, answer(take), answer.Failure());
      },
      [this, back](int iResult) { iResult == result::TooEarly ? TellLocked(back) : TellError(iResult, back); });
}

void Panel_MMOWorkbook::ShowResult(const WorkbookResult& kResult) {
  // The result goes in before the page opens, so it opens with this result and not with an earlier
  // one.
  if (m_kResult) m_kResult->SetResultData(kResult);
  OpenContents(eContents::Result);
}

void Panel_MMOWorkbook::AddWorkbook(const std::array<std::string, 5>& strExam, std::int32_t iRightAnswer,
                                    CommonCallBack funcSuccess) {
  if (m_kServer.IsWaiting()) return;
  // The texts arrive by reference and are copied into the callback, which may run after the
  // caller's own are gone.
  m_kServer.Ask(
      [=, this, iGrade = m_iGrade, iLanguage = m_iLanguage, iCategory = m_iCategory](CommonWebPacketProcess& web,
                                                                                     const ServerTalk::Answer& answer) {
        const auto done = [this, funcSuccess] {
          // The caller's callback runs while its page still shows; the result page comes after it.
          Call(funcSuccess);
          ShowResult({.m_iTitleStrID = string_id::ThankYou, .m_iResultFormat = string_id::QuestionSent});
        };
        web.Send_Packet_Workbook_Add(iGrade, iLanguage, iCategory, strExam, iRightAnswer, answer(done),
                                     answer.Failure());
      },
      [](int iResult) {
        // The results from TitleMissing to LastAnswerMissing are one run of numbers, and the
        // distance from its start is the index of the missing field: TitleMissing gives 0. Their
        // order must match that of GetMissing.
        if (iResult < result::TitleMissing || iResult > result::LastAnswerMissing) return TellError(iResult);
        const std::string text = MMOWorkbook_Exam::GetMissing(static_cast<std::size_t>(iResult - result::TitleMissing));
        WindowManager::OpenDialogPopup(ePopupType::Popup_OK, text, {});
      });
}

void Panel_MMOWorkbook::AnswerWorkbook(const std::vector<std::int64_t>& lIDXs,
                                       const std::vector<std::int32_t>& iAnswers, CommonCallBack funcSuccess) {
  if (m_kServer.IsWaiting()) return;
  // Whether the player is in school is taken along at the press, together with copies of both
  // lists.
  m_kServer.Ask(
      [=, this, bInSchool = m_bInSchool](CommonWebPacketProcess& web, const ServerTalk::Answer& answer) {
        const auto done = [this, funcSuccess](const WorkbookResult& kResult) {
          Call(funcSuccess);
          ShowResult(kResult);
        };
        web.Send_Packet_Workbook_Answer(lIDXs, iAnswers, bInSchool, answer(done), answer.Failure());
      },
      [](int iResult) { TellError(iResult); });
}

}  // namespace client
