#include "shell/open_shell.h"

#include "engine/ui/click_sound.h"
#include "foundation/sound/sound_manager.h"
#include "shell/bundles/bundle_manager.h"
#include "shell/scene_changer.h"
#include "shell/service_manager.h"
#include "shell/tables/game_table_data_loader.h"
#include "shell/tables/string_manager.h"
#include "ui/windows/window_hooks.h"

namespace client {

void openShell(const std::string& strServerInfoURL) {
  ServiceManager::m_strCDN_URL = strServerInfoURL;
  ServerInfo::ms_bCDNLoaded = false;
  ServerInfo::ms_iVersionCheck = -1;
  BundleManager::Reset();
  GameTableDataLoader::Instance().InitGameDataLoader();
  StringManager::ms_bLoadedSLangData = false;
  StringManager::g_eCurrLanguage = kUnknownLanguage;

  WindowHooks& hooks = WindowHooks::Instance();
  hooks.GotoFirstScene = SceneChanger::GotoFirstScene;
  hooks.GotoLobbyScene = SceneChanger::GotoLobbyScene;
  hooks.PlayUISound = [](int iIndex) {
    if (SoundManager* sound = SoundManager::Instance()) sound->PlayUISound(iIndex);
  };
  engine::ClickSound::setPlayer([](const std::string& strName, float fVolume) {
    if (SoundManager* sound = SoundManager::Instance()) sound->PlayClick(strName, fVolume);
  });
}

}  // namespace client
