#pragma once

#include "screens/common/server_talk.h"
#include "screens/common/window_locks.h"
#include "ui/windows/window_base.h"

namespace client {

class Panel_CustomItem_Canvas;

// Uses up an item that changes the player for good: a part of the body or face, or the colours of what is worn.
class Panel_CustomItem : public WindowBase {
 public:
  void OpenWindow(const WindowArguments& kArguments) override;  // kItem, funcClose
  void OnCloseWindow() override;
  void OnButtonClose() override;  // asks first where something was changed
  void OnApply();

  static void describe(engine::Description& d);

 private:
  void Send();
  void OnSuccess();
  void OnApplyFail(int iResult);

  engine::Ref<engine::SceneObject> panelTemplate;
  engine::Ref<Panel_CustomItem_Canvas> m_kCanvasPanel;  // a new one each time
  MMOItemObjectPtr m_kMMOItemData;
  CommonCallBack m_funcOnClose;
  StickBlock m_kStickBlock;
  ServerTalk m_kServer;
  bool m_bSend = false;
};

}  // namespace client
