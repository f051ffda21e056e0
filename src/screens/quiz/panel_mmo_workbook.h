#pragma once

#include <array>
#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/core/date_time.h"
#include "screens/common/server_talk.h"
#include "ui/windows/window_base.h"

namespace engine {
class Label;
}

namespace client {

class MMOWorkbookButton;
class MMOWorkbook_Contents;
class MMOWorkbook_Result;
class RecvWorkbookData;
struct WorkbookResult;

// The quiz: leads from page to page and asks the server. The pages reach it through the instance.
class Panel_MMOWorkbook : public WindowBase {
 public:
  enum class eMMOWorkbookContents : std::int32_t { None, Mode, Grade, Language, Category, Solving, Exam, Result };
  inline static engine::Ref<Panel_MMOWorkbook> instance;  // while it shows

  void OpenWindow(const WindowArguments& kArguments) override;  // bFlag: in school, iType: grade, funcClose
  void OnCloseWindow() override;
  void OnButtonClose() override;  // of the page

  void OpenContents(eMMOWorkbookContents eContents);
  static void GoTo(eMMOWorkbookContents eContents);  // the same, where the window still shows
  void OnButtonSolving();
  void OnButtonExam();
  void OnButtonChoice(const MMOWorkbookButton& kButton);  // of the page that shows

  void AddWorkbook(const std::array<std::string, 5>& strExam, std::int32_t iRightAnswer, CommonCallBack funcSuccess);
  void AnswerWorkbook(const std::vector<std::int64_t>& lIDXs, const std::vector<std::int32_t>& iAnswers,
                      CommonCallBack funcSuccess);

  std::int32_t GetGrade() const { return m_iGrade; }
  bool IsFixedGrade() const { return m_bFixedGrade; }
  const std::shared_ptr<RecvWorkbookData>& GetWorkbookData() const { return m_kWorkbookData; }
  static std::string GetUTCSolvingTime(engine::DateTime dateServer);  // as the player's clock shows it

  static void describe(engine::Description& d);
  void onEnable() override;
  void onDisable() override;

 private:
  void SetGrade(std::int32_t iGrade);
  void SetLanguage(std::int32_t iLanguage);
  void SetCategory(std::int32_t iCategory);
  void LoadWorkbookList();
  void ShowResult(const WorkbookResult& kResult);

  void Init();
  void TellLocked(const CommonCallBack& funcOk = {});

  engine::Ref<engine::SceneObject> m_kPages;
  engine::Ref<engine::Label> m_labelSolving, m_labelExam;
  std::map<eMMOWorkbookContents, engine::Ref<MMOWorkbook_Contents>> m_dicContents;
  engine::Ref<MMOWorkbook_Result> m_kResult;
  eMMOWorkbookContents m_eCurrContents = eMMOWorkbookContents::None;
  eMMOWorkbookContents m_eSelectContents = eMMOWorkbookContents::Solving;  // or Exam
  std::int32_t m_iGrade = -1, m_iLanguage = -1, m_iCategory = -1;          // -1: not chosen
  std::shared_ptr<RecvWorkbookData> m_kWorkbookData;
  bool m_bInSchool = true;
  bool m_bFixedGrade = false;
  CommonCallBack m_funcOnClose;
  ServerTalk m_kServer;
};

}  // namespace client
