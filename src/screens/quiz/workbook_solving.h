/*
 * Declares the page on which a set of questions is solved. The set, the answers and the current
 * index are one state: the answers are as many as the questions, and the index points into both.
 * ResetData clears the three together.
 */
#pragma once

#include <cstddef>
#include <cstdint>
#include <memory>
#include <vector>

#include "engine/core/math.h"
#include "screens/quiz/workbook_contents.h"

namespace engine {
class Anchor;
class Texture;
class TextureWidget;
}  // namespace engine

namespace client {

class MMOWorkbookAnswer;
class RecvWorkbookData;

// Question after question, until all have an answer.
class MMOWorkbook_Solving : public MMOWorkbook_Contents {
 public:
  void OpenWorkbookContents() override;
  void OnButtonClose() override;

  void OnButtonPrevious();
  void OnButtonNext();
  void OnButtonConfirm();
  void ResetData();

  static void describe(engine::Description& d);

 protected:
  void Init() override;

 private:
  void OnButtonAnswerFunc(MMOWorkbookAnswer& kAnswer);
  void SetUIQuestion();
  void ShowArtwork(std::size_t uQuestion);
  void SetArtwork(const std::shared_ptr<engine::Texture>& kTexture);
  engine::Vec2 FitToPage(engine::Vec2 vSize) const;
  // Derives toggles and buttons from m_iAnswers, so it has to follow each change there.
  void UpdateMarks();
  void MoveTo(std::size_t uQuestion);

  engine::Ref<engine::Label> m_labelCount, m_labelQuestion;
  engine::Ref<engine::SceneObject> m_tableList, m_objGroupArtwork;
  engine::Ref<engine::TextureWidget> m_textureArtwork;
  engine::Ref<engine::Anchor> m_widgetArtworkEmpty;  // the frame, also where there is no picture
  // Size of m_textureArtwork as Init finds it, used while there is no picture.
  engine::Vec2 m_vEmptySize{0};
  engine::Ref<engine::SceneObject> m_objButtonPrevious, m_objButtonNext, m_objButtonConfirm;
  std::vector<engine::Ref<MMOWorkbookAnswer>> m_dicAnswer;  // by number, less 1
  // Shared, so that a picture still loading can be stored after the page has let go.
  std::shared_ptr<RecvWorkbookData> m_kWorkbookData;        // to which the answers belong
  std::vector<std::int32_t> m_iAnswers;                     // 0: none yet
  std::size_t m_iCurrWorkbookIndex = 0;
};

}  // namespace client
