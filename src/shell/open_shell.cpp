/*
 * Resets what the client knows of its servers. ForgetServers clears the flags, the bundles and the
 * table loader for both functions: openShell goes on to set the address and to reset words and
 * language, while startAnew leaves those alone and loads the scene "Entry".
 */
#include "shell/open_shell.h"

#include "engine/scene/world.h"
#include "engine/ui/click_sound.h"
#include "foundation/sound/sound_manager.h"
#include "shell/bundles/bundle_manager.h"
#include "shell/scene_changer.h"
#include "shell/service_manager.h"
#include "shell/word_list.h"
#include "tables/game_table_data_loader.h"
#include "tables/string_manager.h"

namespace client {
namespace {

void ForgetServers() {
  ServerInfo::ms_bCDNLoaded = false;
  ServerInfo::ms_iVersionCheck = -1;
  BundleManager::Reset();
  GameTableDataLoader::Instance().InitGameDataLoader();
}

}  // namespace

void openShell(const std::string& strServerInfoURL) {
  ServiceManager::m_strCDN_URL = strServerInfoURL;
  ForgetServers();
  // Left true by an earlier client, it would make ChangeScene refuse every scene but "Logo".
  SceneChanger::ms_bReturns = false;
  WordList::Restore();
  StringManager::g_eCurrLanguage = kUnknownLanguage;

  engine::ClickSound::setPlayer([](const std::string& strName, float fVolume) {
    // Looked up at each click, so no pointer to an old SoundManager is kept.
    if (SoundManager* sound = SoundManager::Instance()) sound->PlayClick(strName, fVolume);
  });
}

void startAnew() {
  ForgetServers();
  engine::World::current().loadScene("Entry");  // also where it runs already
}

}  // namespace client
