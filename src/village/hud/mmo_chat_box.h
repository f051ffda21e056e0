#pragma once

#include <memory>
#include <string>
#include <vector>

#include "foundation/singleton.h"

namespace engine {
class Anchor;
class InputField;
class Panel;
class ScrollBar;
class ScrollView;
class SpriteWidget;
class Toggle;
}  // namespace engine

namespace client {

class ChatReceiver;
class EmojiLabel;
class MMOChatBoxItem;

// What everybody says, and a field to answer. It is low until the player turns to it.
class MMOChatBox : public SingletonMono<MMOChatBox> {
 public:
  static void describe(engine::Description& d);
  // Hands this user's chat logs to the server, one file an hour. Those of past hours go once they have arrived.
  static void SendChatLogData();

  MMOChatBoxItem* AddChatItem(const std::string& strText, bool bIsMe);
  void AddChatItem_Delay(const std::string& strText, bool bIsMe);  // once the dice lie

  void SetUIWide(bool bWide);
  void OnButtonWide();
  bool CloseWide();  // false where it is low
  void OnSummitChat();

  void onCreate() override;
  void onStart() override { run(Begin()); }
  void onFrame() override;
  void Terminate() override;

 private:
  engine::Routine Begin();
  static bool IsInputAllowed();
  MMOChatBoxItem* NextItem();
  void FitList();
  void ShowNewest();
  void CheckScrollBarActive();
  void OnDragStart();
  void OnDragFinish();
  void OnInputFocus();
  void OnInputFocusOut();

  // Set by the scene.
  engine::Ref<engine::SceneObject> m_objChatItemResource;
  std::vector<engine::Ref<engine::Anchor>> m_listUIRectForUpdateAnchor;  // follow the height
  int m_iMaxCount = 50;
  float m_fScrollBarWidth = 60;  // for fingers
  int m_iWideBGHeight = 560;
  bool m_bUploadLogOnDestroy = false;

  engine::Ref<engine::ScrollView> m_sc;
  engine::Ref<engine::Panel> m_kListPanel;
  engine::Ref<engine::SceneObject> m_transGroupItem;
  engine::Ref<engine::ScrollBar> m_kScrollBar;
  engine::Ref<engine::InputField> m_kInput;
  engine::Ref<EmojiLabel> m_labelInput;
  engine::Ref<engine::SpriteWidget> m_spriteBG;
  engine::Ref<engine::Toggle> m_toggleWide;

  std::shared_ptr<ChatReceiver> m_kReceiver;
  std::vector<engine::Ref<MMOChatBoxItem>> m_listChatItems;  // the oldest first
  int m_iDefaultBGHeight = 0;
  float m_fListTop = 0, m_fListBottom = 0;  // what the background leaves free around the list
  bool m_bScrollDragging = false;
  bool m_bNewTextFocus = true;  // new lines come into view
  bool m_bWide = false;         // until something else is touched
  bool m_bLastInputSelect = false;
  float m_fLastHeight = 0;  // below the last line
};

}  // namespace client
