#pragma once

#include "ui/windows/window_base.h"

namespace engine {
class Label;
class TweenPlayer;
class Typewriter;
}  // namespace engine

namespace client {

// The end of a battle: first who has won, then what it brought.
class BattleResultPopup : public WindowBase {
 public:
  void OpenWindow(const WindowArguments& kArguments) override;
  void OnOKButton();
  void OnButtonClose() override { OnOKButton(); }

  static void describe(engine::Description& d);

 private:
  void SetUIString();
  engine::Routine Process();

  engine::Ref<engine::TweenPlayer> m_playGroupResult, m_playGroupResultDetail;
  engine::Ref<engine::Label> m_labelName, m_labelResult, m_labelDetailResult, m_labelScore, m_labelLastScore;
  engine::Ref<engine::Label> m_labelAddCoin, m_labelAddScore, m_labelDesc;
  engine::Ref<engine::Label> m_captionScore, m_captionCoin, m_captionBonus, m_labelOK;
  engine::Ref<engine::Typewriter> m_kDescEffect;
};

}  // namespace client
