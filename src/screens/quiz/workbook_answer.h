/*
 * Declares an answer that knows its number and leaves the meaning of a press to whoever called
 * SetAnswer.
 */
#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "engine/scene/component.h"
#include "foundation/callbacks.h"

namespace engine {
class Description;
class InputField;
class Label;
class Toggle;
}  // namespace engine

namespace client {

// One of four answers: to choose, or to be written.
class MMOWorkbookAnswer : public engine::Component {
 public:
  using OnButtonMMOWorkbookAnswer = std::function<void(MMOWorkbookAnswer& kAnswer)>;

  // Replaces text and callback together, so it can be called again for the next question; the
  // toggle keeps its state until SetToggle.
  void SetAnswer(const std::string& strValue, OnButtonMMOWorkbookAnswer funcOnButton);
  void SetToggle(bool bChosen);
  void OnButtonAnswer();
  void OnButtonInput();
  std::int32_t GetNo() const { return m_iNo; }
  // Null for an answer without a field, so test it before use.
  engine::InputField* GetInput() const { return m_kInput.get(); }

  static void describe(engine::Description& d);

 private:
  // Comes from the scene, not from code.
  std::int32_t m_iNo = 0;  // 1 to 4
  engine::Ref<engine::InputField> m_kInput;
  engine::Ref<engine::Label> m_labelNo, m_labelAnswer;
  engine::Ref<engine::Toggle> m_toggle;
  OnButtonMMOWorkbookAnswer m_funcOnButton;
};

}  // namespace client
