#pragma once

#include <cstdint>

#include "screens/common/server_talk.h"
#include "ui/windows/window_base.h"

namespace engine {
class Grid;
class Label;
}  // namespace engine

namespace client {

// For some seconds a lost game can be gone on with: for jewels, or for watching a video.
class ContinuePopup : public WindowBase {
 public:
  void OpenWindow(const WindowArguments& kArguments) override;
  void OnButtonContinueByJewel();
  void OnButtonContinueByAd();
  void OnButtonCancel();
  void OnButtonClose() override { OnButtonCancel(); }
  void OnClickWindow();  // for the impatient: a second less

  static void describe(engine::Description& d);
  void onCreate() override;
  void onFrame() override;

 private:
  void Close(bool bContinue);
  void ShowTime();
  void AskForJewels();
  void OpenJewelShop();
  void GameRestartFail(int iCode);
  CommonCallBack GoOn();

  engine::Ref<engine::Label> m_labelTitle, m_labelTime, m_labelContinueByJewel, m_labelContinueByAd;
  engine::Ref<engine::Grid> m_gridButton;
  engine::Ref<engine::SceneObject> m_buttonContinueByAd;
  ServerTalk m_kServer;
  CommonCallBack m_callbackContinue, m_callbackCancel;
  float m_fTime = 0;
  std::int32_t m_iJewel = 0;
  std::int32_t m_iContinueCount = 0;
  bool m_bPaused = true;
};

}  // namespace client
