#pragma once

#include <array>
#include <cstddef>
#include <cstdint>
#include <string>
#include <vector>

#include "screens/quiz/workbook_contents.h"

namespace engine {
class InputField;
}

namespace client {

class MMOWorkbookAnswer;

// Where a player writes a question for others.
class MMOWorkbook_Exam : public MMOWorkbook_Contents {
 public:
  void OpenWorkbookContents() override;
  void OnButtonClose() override;
  void SetUIString() override;

  void OnButtonInputQuestion();
  void OnSummitQuestion();
  void OnSummitAnswer();
  void OnButtonApply();
  static std::string GetMissing(std::size_t uText);  // that the question is empty, or the answer with that number

  static void describe(engine::Description& d);

 protected:
  void Init() override;

 private:
  void OnButtonRightAnswer(MMOWorkbookAnswer& kAnswer);
  void OnApplySuccess();  // the page is empty again

  engine::Ref<engine::InputField> m_kInputQuestion;
  engine::Ref<engine::Label> m_labelApply;
  engine::Ref<engine::SceneObject> m_tableList;
  std::vector<engine::Ref<MMOWorkbookAnswer>> m_dicAnswer;  // by number, less 1
  std::array<std::string, 5> m_strExam;                     // the question and its answers
  std::int32_t m_iRightAnswer = 1;
};

}  // namespace client
