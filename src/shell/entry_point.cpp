#include "shell/entry_point.h"

#include <utility>

#include "engine/device/device.h"
#include "engine/files/files.h"
#include "engine/files/folders.h"
#include "engine/relay/relay_client.h"
#include "net/web/recv_global_data.h"
#include "options/stored_options.h"
#include "shell/bundles/bundle_cache.h"
#include "shell/open_shell.h"
#include "shell/scene_changer.h"
#include "shell/service_manager.h"
#include "shell/string_ids.h"
#include "tables/string_manager.h"
#include "ui/data_loading_popup.h"
#include "ui/window_manager.h"

namespace client {
namespace {

// A nearly full device keeps settings, but no bundles: they would come anew at each start.
bool CanSave() {
  constexpr std::size_t kSettings = 1u << 20, kAllBundles = 32u << 20;
  const engine::Folders& folders = engine::Folders::current();
  return engine::hasRoom(folders.data(), kSettings) &&
         engine::hasRoom(folders.cache(), BundleCache::IsEmpty() ? kAllBundles : kSettings);
}

void GoLogoScene() { SceneChanger::ChangeScene("Logo"); }

// Where the relay has servers for those who speak the language; empty: any will do.
const char* RelayRegionOf(std::int32_t iLanguage) {
  const Language* language = FindLanguage(iLanguage);
  using enum eVoiceLocation;
  switch (language != nullptr ? language->eLocation : English) {
    case ChineseSimplified:
    case ChineseTraditional:
      return "cn";
    case Russian:
      return "ru";
    case French:
    case Italian:
    case Portuguese:
    case Spanish:
      return "eu";
    case Japanese:
      return "jp";
    case Korean:
      return "kr";
    default:
      return "";
  }
}

}  // namespace

// Who comes back from there without a newer client is told again.
void EntryPoint::OpenUpdatePage() {
  engine::Device::current().openAddress(ServerInfo::ms_strApplicationURL);
  startAnew();
}

void EntryPoint::onCreate() {
  RecvGlobalData::Instance().InitData();
  StoredOptions::LoadSetting();
  StringManager::InitManager();
}

void EntryPoint::onStart() { run(Start()); }

engine::Routine EntryPoint::Start() {
  DataLoadingPopup::Init();
  co_await engine::endOfFrame();
  ServiceManager* services = ServiceManager::Instance();
  if (services == nullptr) co_return;
  services->Init_Ad();
  services->LoadCDNInfo();
  while (!ServerInfo::ms_bCDNLoaded) co_await engine::nextFrame();
  StringManager::InitManager();  // the server may not offer the chosen language
  ServerInfo::EventURLRefresh();
  engine::RelayClient::of(world()).settings.region = RelayRegionOf(StringManager::GetStringLocation());
  if (!std::exchange(ms_bSavingChecked, true) && !CanSave()) {
    WindowManager::OpenWaitingDialog(StringManager::GetString(string_id::NothingCanBeSaved), {});
  }
  // The check may open another one, which would be refused.
  while (WindowManager::IsShown(eWindow::DialogueOK) || WindowManager::IsShown(eWindow::DialogueYesno)) {
    co_await engine::nextFrame();
  }
  StartCheck();
}

void EntryPoint::StartCheck() {
  constexpr int kOpen = 1, kTooOld = 1, kNewerExists = 2;
  if (ServerInfo::ms_iOpen != kOpen) return;
  if (ServerInfo::ms_iVersionCheck == 0) return GoLogoScene();
  if (ServerInfo::ms_iVersionCheck == kTooOld) {
    WindowManager::OpenDialogPopup(ePopupType::Popup_OK, string_id::UpdateNeeded, OpenUpdatePage);
  } else if (ServerInfo::ms_iVersionCheck == kNewerExists) {
    WindowManager::OpenDialogPopup(ePopupType::Popup_Yesno, string_id::UpdateOffered, OpenUpdatePage, GoLogoScene,
                                   string_id::UpdateNow);
  }
}

}  // namespace client
