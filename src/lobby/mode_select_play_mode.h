#pragma once

#include "lobby/mode_select_base.h"

namespace engine {
class Label;
class SpriteWidget;
}  // namespace engine

namespace client {

// The choice of two players: pale where the server doesn't allow it for the game.
class ModeSelectItem : public engine::Component {
 public:
  void Refresh();
  static void describe(engine::Description& d);

 private:
  std::int32_t m_iIndex = 0;
  engine::Ref<engine::SpriteWidget> BG, IconBG, Icon, Highlight;
};

// Alone or with a friend, for whom the relay is needed.
class ModeSelect_PlayMode : public ModeSelectBase {
 public:
  void InitAwake() override;
  void OpenStep() override;
  void OnButtonA() override;
  void OnButtonB() override;
  void SetUIString() override;
  void OnClickSingle() { OnClickChoice(0); }
  void OnClickDouble();
  void EndAttempt();  // of reaching the relay

  static void describe(engine::Description& d);

 private:
  void SetCursor(std::int32_t iCursor) override;
  void SetUIString_Value();
  void ConnectRelay();
  void Start2PStep();
  void ConnectError();

  engine::Ref<ModeSelectItem> multiModeItem;
  engine::Ref<engine::Toggle> m_kCursorSolo, m_kCursorMulti;
  engine::Ref<engine::Label> m_labelGameModeInfo, m_labelSolo, m_labelMulti;
};

}  // namespace client
