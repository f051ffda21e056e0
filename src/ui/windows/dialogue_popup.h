#pragma once

#include <string>

#include "foundation/ui_sound.h"
#include "ui/windows/window_base.h"

namespace engine {
class Label;
}

namespace client {

// A message with one or two buttons. Gone without a press, as with its scene, it counts as answered with no.
class DialoguePopup : public WindowBase {
 public:
  void SetButtonString(bool bYesno);
  void SetCallback(DialoguePopupCallback funcYes, DialoguePopupCallback funcNo);
  void CountOnlyPresses() { m_bOnlyPresses = true; }  // then nothing else is an answer, nor is the back key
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
  bool m_bOnlyPresses = false;
};

}  // namespace client
