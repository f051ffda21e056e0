#pragma once

#include "screens/common/server_talk.h"
#include "ui/panel_base.h"
#include "ui/windows/window_base.h"

namespace engine {
class Label;
}

namespace client {

class LongList;

// The mail box: a screen of the lobby, and of the village within Panel_MMOPost.
class Panel_Post : public PanelBase {
 public:
  inline static engine::Ref<Panel_Post> Instance;  // while it shows

  void OpenPanel(OnCommonFunc funcOnClose) override;
  bool ClosePanel(bool bImmediate, bool bNotify) override;
  void ClickBButton() override;
  void SetUIString() override;
  void SendPostList(bool bSilent = false);  // silent after a failure that the player has read of
  void OnButtonGetAll();
  bool IsWaiting() const { return m_kServer.IsWaiting(); }  // the list is about to change

  static void describe(engine::Description& d);
  void onEnable() override;
  void onDisable() override;

 private:
  void Refresh();
  void CheckPostChoiceAll();
  void PostChoiceAll();

  engine::Ref<engine::SceneObject> m_objItemResource, emptyObject, m_objButtonGetAll;
  engine::Ref<LongList> itemRoot;
  engine::Ref<engine::Label> labelEmpty, m_labelTitle, m_labelInfo, m_labelGetAll;
  ServerTalk m_kServer;
};

// The same in the village.
class Panel_MMOPost : public WindowBase {
 public:
  void OpenWindow(const WindowArguments& kArguments) override;  // funcClose
  void OnCloseWindow() override;

  static void describe(engine::Description& d);

 private:
  engine::Ref<Panel_Post> m_kPost;
  CommonCallBack m_funcOnClose;
};

}  // namespace client
