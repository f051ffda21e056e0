#pragma once

#include <memory>

#include "foundation/singleton.h"

namespace engine {
class Json;
class SpriteWidget;
class Texture;
class TextureWidget;
class UiRoot;
}  // namespace engine

namespace client {

// Takes pictures of the village, shows each for a moment and puts it among the device's pictures.
class MMOScreenShotViewer : public SingletonMono<MMOScreenShotViewer> {
 public:
  static void describe(engine::Description& d);

  static void Snapshot(bool bHideUI);
  void SettingFromUIRoot(const engine::UiRoot* kUIRoot);  // makes the preview as large as the screen allows
  void SetCaptureTexture(std::shared_ptr<engine::Texture> kPicture);
  void OnClick();       // saves it, and the preview goes
  void ClosePreview();  // at once; before the device has answered the picture waits out of sight

  void onCreate() override;

 private:
  engine::Routine ProcessSnapshot(bool bHideUI);
  engine::Routine DelayDeActive();
  void SaveCaptureData();
  void HideBanner();
  void ShowBanner();

  // The device lets nobody store pictures whom the player hasn't allowed it. Refused after the settings, too, this one
  // stays in the client's own folder.
  void PermissionCheckStart();
  void PermissionCheck();
  void PermissionOpenCallback();
  void SuccessPermission();
  void NativeInitComplete(const engine::Json& objResult);

  engine::Ref<engine::SceneObject> m_kParent;
  engine::Ref<engine::SpriteWidget> m_kBG;
  engine::Ref<engine::TextureWidget> m_kTexture;
  std::shared_ptr<engine::Texture> m_texture2d;  // waits to be saved
  int m_iPermissionTryCount = 0;
  bool m_bSuccessPermission = false;
  bool m_bHidBanner = false;
};

}  // namespace client
