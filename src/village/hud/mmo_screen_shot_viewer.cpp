/*
 * Takes a picture of the screen, shows it as a preview and stores it as a JPEG. Snapshot starts a
 * routine that hides interface and banner, captures, brings them back and then either saves or
 * first asks for permission. Every way to saving ends in OnClick, which starts the writing, lets
 * go of the picture and closes the preview. The folder is a path shared through ServiceManager,
 * and a blank one is replaced by the client's own folder.
 */
#include "village/hud/mmo_screen_shot_viewer.h"

#include <utility>

#include "engine/core/log.h"
#include "engine/core/tasks.h"
#include "engine/core/text.h"
#include "engine/data/json.h"
#include "engine/files/files.h"
#include "engine/files/folders.h"
#include "engine/graphics/texture.h"
#include "engine/graphics/window.h"
#include "engine/scene/description.h"
#include "engine/ui/panel.h"
#include "engine/ui/sprite_widget.h"
#include "engine/ui/ui_root.h"
#include "foundation/callbacks.h"
#include "foundation/client_front.h"
#include "foundation/kept.h"
#include "shell/service_manager.h"
#include "ui/show_object.h"
#include "ui/window_manager.h"

namespace client {
namespace {

constexpr float kPreviewSeconds = 1.5f;
constexpr float kScreenShare = 0.95f;
constexpr int kBorder = 20;
constexpr int kRequests = 3;  // in a row, before the device's settings are opened, and one after it

void ShowInterface(bool bShow) {
  const WindowManager* windows = WindowManager::Instance();
  const engine::UiRoot* root = windows ? windows->GetUIRoot() : nullptr;
  auto* panel = root ? root->object().get<engine::Panel>() : nullptr;
  if (panel) panel->setAlpha(bShow ? 1.0f : 0.0f);
}

std::string MediaPath() {
  std::string& path = ServiceManager::g_strMediaPath;
  // Fills the shared path itself, so later calls find it set. It ends in a slash, as the file name
  // is appended directly.
  if (engine::trim(path).empty()) path = engine::Folders::current().data() + "/";
  return path;
}

}  // namespace

void MMOScreenShotViewer::describe(engine::Description& d) {
  d.field("m_kParent", &MMOScreenShotViewer::m_kParent).field("m_kBG", &MMOScreenShotViewer::m_kBG);
  d.field("m_kTexture", &MMOScreenShotViewer::m_kTexture).operation("ClosePreview", &MMOScreenShotViewer::ClosePreview);
}

void MMOScreenShotViewer::onCreate() {
  if (!Init()) return;
  ShowObject(m_kParent, false);
  SettingFromUIRoot(nullptr);
}

void MMOScreenShotViewer::SettingFromUIRoot(const engine::UiRoot* kUIRoot) {
  if (!m_kTexture || !m_kBG) return;
  const engine::Vec2 screen = engine::screenSize();
  const float height = kUIRoot ? static_cast<float>(kUIRoot->manualHeight) : engine::UiRoot::kHeight;
  // A height of 1000 on a screen twice as wide as high gives a picture of 1900 by 950 and a
  // background of 1920 by 970.
  const int wide = static_cast<int>(height * (screen.x / screen.y) * kScreenShare);
  const int high = static_cast<int>(height * kScreenShare);
  m_kTexture->setSize({wide, high});
  m_kBG->setSize({wide + kBorder, high + kBorder});
}

// --- taking ---

void MMOScreenShotViewer::Snapshot(bool bHideUI) {
  if (MMOScreenShotViewer* self = Instance()) self->run(self->ProcessSnapshot(bHideUI));
}

engine::Routine MMOScreenShotViewer::ProcessSnapshot(bool bHideUI) {
  ClientFront::current().PlayUISound(eUISound::Shutter);
  if (bHideUI) ShowInterface(false);
  HideBanner();
  // Lets the frame without interface and banner be finished before it is captured.
  co_await engine::endOfFrame();
  auto picture = std::make_shared<engine::Texture>(engine::captureScreen());
  co_await engine::endOfFrame();
  if (bHideUI) ShowInterface(true);
  // The preview opens only after the capture, so it isn't in its own picture.
  SetCaptureTexture(std::move(picture));
  co_await engine::waitSeconds(kPreviewSeconds);
  ShowBanner();
  if (m_bSuccessPermission) {
    OnClick();
  } else {
    PermissionCheckStart();
  }
}

void MMOScreenShotViewer::SetCaptureTexture(std::shared_ptr<engine::Texture> kPicture) {
  if (m_kTexture) m_kTexture->setTexture(kPicture);
  m_texture2d = std::move(kPicture);
  ShowObject(m_kParent, true);
}

void MMOScreenShotViewer::HideBanner() {
  Advertisements& adverts = Advertisements::current();
  if (!adverts.IsBannerShow()) return;
  adverts.Hide_Banner();
  // Remembers that the banner was hidden here, so ShowBanner doesn't bring up one that wasn't
  // visible before.
  m_bHidBanner = true;
}

void MMOScreenShotViewer::ShowBanner() {
  if (std::exchange(m_bHidBanner, false)) Advertisements::current().JustShow_Banner();
}

// --- permission ---

void MMOScreenShotViewer::PermissionCheckStart() {
  m_iPermissionTryCount = 0;
  PermissionCheck();
}

void MMOScreenShotViewer::PermissionCheck() {
  ServiceManager* device = ServiceManager::Instance();
  if (device == nullptr) return;
  // Steps 0 to 2 ask for the permission, step 3 opens the settings, step 4 asks once more and step
  // 5 gives up. Each refusal comes back here for the next step.
  const int iStep = m_iPermissionTryCount++;
  if (iStep == kRequests) {
    device->PermissionSettingOpen(IfAlive(this, &MMOScreenShotViewer::PermissionOpenCallback), {});
  } else if (iStep > kRequests + 1) {
    // Clearing the path makes MediaPath choose that folder. The permission flag stays false, so
    // the next picture asks again.
    ServiceManager::g_strMediaPath.clear();  // the client's own folder
    OnClick();
  } else {
    const auto again = IfAlive(this, &MMOScreenShotViewer::PermissionCheck);
    device->PermissionRequestAR({"android.permission.WRITE_EXTERNAL_STORAGE"},
                                IfAlive(this, &MMOScreenShotViewer::SuccessPermission),
                                [again](const engine::Json&) { again(); });
  }
}

// The device may call this again for other answers.
void MMOScreenShotViewer::PermissionOpenCallback() {
  // The count is 4 only right after the settings were opened; the request that follows raises it
  // to 5, and further calls do nothing.
  if (m_iPermissionTryCount == kRequests + 1) PermissionCheck();
}

void MMOScreenShotViewer::SuccessPermission() {
  kept::FirstPermission.Set(1);
  ServiceManager::Instance()->NativeInit(IfAlive(this, &MMOScreenShotViewer::NativeInitComplete), {});
}

void MMOScreenShotViewer::NativeInitComplete(const engine::Json& objResult) {
  // Kept in a variable of its own, as path is a view into it.
  const std::string told = engine::replaceAll(std::string(objResult["param1"].asText()), "\\", "");
  const std::string_view path = engine::trim(told);
  // An empty answer stays empty instead of becoming a lone slash, so MediaPath still sees it as
  // blank.
  ServiceManager::g_strMediaPath = path.empty() ? std::string() : std::string(path) + "/";
  m_bSuccessPermission = true;
  OnClick();
}

// --- saving ---

void MMOScreenShotViewer::ClosePreview() { m_bSuccessPermission ? OnClick() : ShowObject(m_kParent, false); }

void MMOScreenShotViewer::OnClick() {
  // Saving has to come before the picture is released. A second call, such as a tap on the preview
  // followed by the end of the waiting time, finds no picture and writes nothing.
  SaveCaptureData();
  if (m_kTexture) m_kTexture->setTexture(nullptr);
  m_texture2d.reset();
  run(DelayDeActive());
}

engine::Routine MMOScreenShotViewer::DelayDeActive() {
  co_await engine::endOfFrame();
  // A new picture may have arrived during the wait; then the preview stays open for it.
  if (!m_texture2d) ShowObject(m_kParent, false);
}

void MMOScreenShotViewer::SaveCaptureData() {
  ServiceManager* device = ServiceManager::Instance();
  if (!m_texture2d || !device) return;
  // The path is put together before the task starts, so the task and its result handler use their
  // own copies and don't need this object.
  const std::string path = MediaPath() + "vexo_" + world().clock().now().format("yyyyMMdd_HHmmss") + ".jpg";
  // It is stored also where the scene ends meanwhile.
  engine::Tasks::current().start(
      *device, [image = m_texture2d->image(), path] { return engine::writeFile(path, engine::encodeJpeg(image)); },
      [path](bool bWritten) {
        if (!bWritten) return engine::logWarning("The picture can't be written to " + path);
        // The gallery is told only after the file has been written.
        ServiceManager::Instance()->RefreshGallery(path);
      });
}

}  // namespace client
