#pragma once

#include <string>

#include "foundation/ui_sound.h"
#include "ui/windows/window_base.h"

namespace engine {
class Label;
}

namespace client {

// What else counts as "no". A dialog may also go without an answer, as with its scene.
enum class eNo { AnyEnd, BackKey, OnlyItsButton };

// A message with one or two buttons.
class DialoguePopup : public WindowBase {
 public:
  void SetButtonString(bool bYesno);
  void SetCallback(DialoguePopupCallback funcYes, DialoguePopupCallback funcNo);
  void SetNo(eNo eNoIs) { m_eNo = eNoIs; }
  void SetMainDesc(const std::string& strText);
  void SetSubDesc(const std::string& strText);

  // The function runs first: while it does, this dialog is still the open one.
  void OnButtonYes();
  void OnButtonNo();
  void OnButtonClose() override;

  static void describe(engine::Description& d);
  void onDestroy() override;

 private:
  void Answer(const DialoguePopupCallback& func, eUISound eSound);

  engine::Ref<engine::Label> m_labelMainDesc;
  engine::Ref<engine::Label> m_labelSubDesc;
  engine::Ref<engine::Label> m_labelYes;
  engine::Ref<engine::Label> m_labelNo;
  DialoguePopupCallback m_callbackYes;
  DialoguePopupCallback m_callbackNo;
  bool m_bCallbackCall = false;
  eNo m_eNo = eNo::AnyEnd;
};

}  // namespace client
