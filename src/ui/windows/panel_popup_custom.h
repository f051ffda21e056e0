#pragma once

#include <string>
#include <vector>

#include "ui/windows/popup_custom_button.h"
#include "ui/windows/window_base.h"

namespace engine {
class Grid;
class Tween;
class TweenPlayer;
}  // namespace engine

namespace client {

// A message with any number of buttons.
class Panel_PopupCustom : public WindowBase {
 public:
  static constexpr int ms_iMinWidth = 500;  // of the background
  static constexpr int ms_iMinHeight = 350;

  void SetPopupCustome(const std::string& strMessage, const std::string& strSubMessage,
                       const std::vector<PopupCustomButtonData>& listData, CommonCallBack funcOnDestroy);
  void OnBackClose();  // the first button that is meant for the back key
  void OnButtonClose() override { OnBackClose(); }
  void LeaveWindow() { CloseWindow(); }
  // funcFinish runs once its closing animation is over. Asked again meanwhile, it ends at once.
  void OnClosePopup(bool bImmediate, const CommonCallBack& funcFinish);
  bool IsClosing() const override { return m_bOnClose; }

  static void describe(engine::Description& d);
  void onFrame() override;
  void onDestroy() override;

 private:
  void ResetTweens();
  void AddButtons(const std::vector<PopupCustomButtonData>& listData);
  void PlayOpening();
  void SizeBackground();
  void RunDestroyFunction();

  engine::Ref<engine::SpriteWidget> m_spriteBG;
  engine::Ref<engine::Label> m_labelMessage;
  engine::Ref<engine::Label> m_labelSubMessage;
  engine::Ref<engine::Grid> m_gridButtons;
  engine::Ref<engine::SceneObject> m_objButtonResource;
  engine::Ref<engine::TweenPlayer> m_playDeco;
  engine::Ref<engine::TweenPlayer> m_playClose;
  engine::Ref<engine::SceneObject> m_objCloseMask;
  std::vector<engine::Ref<PopupCustomButton>> m_listButton;
  CommonCallBack m_funcOnDestroy;
  bool m_bOnClose = false;
};

}  // namespace client
