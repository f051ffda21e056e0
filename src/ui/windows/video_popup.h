#pragma once

#include <memory>
#include <string>

#include "ui/windows/window_base.h"

namespace engine {
class Label;
struct VideoClip;
class VideoPlayer;
}  // namespace engine

namespace client {

// Plays a clip, or the one at a web address, over and over.
class VideoPopup : public WindowBase {
 public:
  // False where there is nothing to play: the window stays empty until it is closed.
  bool Initialize(std::shared_ptr<const engine::VideoClip> kClip, const std::string& strURL,
                  CommonCallBack funcOnClose);
  void OnButtonOK();
  void OnButtonClose() override { OnButtonOK(); }

  static void describe(engine::Description& d);
  void onCreate() override;
  void onDisable() override;  // also with its scene

 private:
  void Download(const std::string& strURL);
  void Play(std::shared_ptr<const engine::VideoClip> kClip);

  engine::Ref<engine::VideoPlayer> m_kVideoPlayer;
  engine::Ref<engine::Label> m_kCloseButtonLabel;
  CommonCallBack m_kCloseCallback;
};

}  // namespace client
