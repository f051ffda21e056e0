#pragma once

#include <string>

#include "engine/scene/component.h"
#include "foundation/callbacks.h"
#include "screens/common/server_talk.h"

namespace engine {
class Description;
class InputField;
class Label;
class ScrollView;
class TweenPlayer;
class Widget;
}  // namespace engine

namespace client {

class EmojiLabel;

// Where a new post is written.
class MMOFeedContents_Input : public engine::Component {
 public:
  void OpenFeedInput(const std::string& strText, CommonCallBackBool funcOnClose);
  void OnButtonClose();
  void OnButtonInput();  // a touch of the text, as long as nobody writes
  void OnInputChange();
  void OnInputSubmit();
  void OnButtonConfirm();

  static void describe(engine::Description& d);
  void onDisable() override { m_kServer.HangUp(); }

 private:
  void FitToText();
  void OnFeedSuccess();
  void OnPushSuccess();

  engine::Ref<engine::TweenPlayer> m_playPopup;
  engine::Ref<engine::Label> m_labelName;
  engine::Ref<engine::InputField> m_kInput;
  engine::Ref<engine::Widget> m_widgetInput;
  engine::Ref<EmojiLabel> m_kEmoji;
  engine::Ref<engine::ScrollView> m_sc;
  engine::Ref<engine::SceneObject> m_objButtonInput;
  CommonCallBackBool m_funcOnClose;
  bool m_bNewFeed = false;  // published
  int m_iOverHeight = 0;    // above which the field grows with its text
  ServerTalk m_kServer;
};

}  // namespace client
