#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "ui/windows/window_base.h"

namespace engine {
class InputField;
class Label;
}  // namespace engine

namespace client {

// Asks for a line of text. It stays open when that is confirmed; its opener closes it.
class InputPopup : public WindowBase {
 public:
  using OnInputConfirm = std::function<void(const std::string& strText)>;

  // An empty field that shows the default text as a hint.
  void OpenPopup(std::int64_t lMessageID, std::int64_t lDefaultID, std::int64_t lButtonID, OnInputConfirm funcOnConfirm,
                 OnCommonFunc funcOnClose = {});
  // A field that begins with a text. It stands higher, so that a phone's keyboard leaves it free.
  void OpenPopup(std::int64_t lMessageID, const std::string& strDefault, std::int64_t lButtonID, int iLimit,
                 OnInputConfirm funcOnConfirm, OnCommonFunc funcOnClose = {});
  void SetLimit(int iLimit);  // characters
  std::string GetValue() const;
  void FocusInput(bool bFocus);

  void OnButtonConfirm();
  void OnButtonClose() override;

  static void describe(engine::Description& d);

 private:
  void Open(std::int64_t lMessageID, const std::string& strHint, const std::string& strText, std::int64_t lButtonID);

  engine::Ref<engine::InputField> m_kInput;
  engine::Ref<engine::Label> m_labelDescription;
  engine::Ref<engine::Label> m_labelButtonConfirm;
  engine::Ref<engine::Label> m_labelButtonCancel;
  OnInputConfirm m_funcOnConfirm;
  OnCommonFunc m_funcOnClose;
};

}  // namespace client
