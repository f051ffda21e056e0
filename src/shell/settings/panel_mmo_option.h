/*
 * Declares the window that holds a Panel_Setting and a title, and passes opening, closing and new
 * texts on to them.
 */
#pragma once

#include "engine/core/ref.h"
#include "ui/windows/window_base.h"

namespace engine {
class Label;
}

namespace client {

class Panel_Setting;

// The village's window around the settings.
class Panel_MMOOption : public WindowBase {
 public:
  void OpenWindow(const WindowArguments& kArguments) override;
  void OnCloseWindow() override;
  void SetUIString();

  static void describe(engine::Description& d);
  void onCreate() override;

 private:
  engine::Ref<Panel_Setting> m_kSetting;
  engine::Ref<engine::Label> m_labelTitle;
  // Set by OpenWindow and emptied by OnCloseWindow.
  CommonCallBack m_funcOnClose;
};

}  // namespace client
