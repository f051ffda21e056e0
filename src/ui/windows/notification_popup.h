/*
 * Both button handlers lead into Answer, with true for agreeing and false for refusing, so the two
 * outcomes share one way out.
 */
#pragma once

#include "ui/windows/window_base.h"

namespace engine {
class Label;
}

namespace client {

// Asks whether notices may be sent.
class NotificationPopup : public WindowBase {
 public:
  // There is room for one callback, so a later call replaces the earlier one.
  void SetNotificationPopup(DialoguePopupCallback funcOnClose) { m_funcOnClose = std::move(funcOnClose); }
  void OnButtonAgree() { Answer(true); }
  void OnButtonDisagree() { Answer(false); }

  static void describe(engine::Description& d);
  void onCreate() override;

 private:
  void Answer(bool bAllowed);

  engine::Ref<engine::Label> m_labelMainDesc;
  engine::Ref<engine::Label> m_labelYes;
  engine::Ref<engine::Label> m_labelNo;
  DialoguePopupCallback m_funcOnClose;
};

}  // namespace client
