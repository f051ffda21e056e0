#include "shell/scene_changer.h"

#include "engine/files/preferences.h"
#include "engine/scene/world.h"
#include "net/socket/packet_process.h"
#include "net/web/recv_global_data.h"
#include "shell/bundles/bundle_manager.h"
#include "shell/service_manager.h"
#include "ui/window_manager.h"

namespace client {

void SceneChanger::ChangeScene(const std::string& strScene) {
  engine::World& world = engine::World::current();
  if (world.activeScene() != strScene) world.loadScene(strScene);
}

void SceneChanger::GotoFirstScene() {
  RecvGlobalData::Instance().InitData();
  if (WindowManager* windows = WindowManager::Instance()) windows->ClearAll();
  if (ServiceManager* services = ServiceManager::Instance()) {
    services->Close_Intersiti();
    services->Close_Banner();
  }
  PacketProcess::ms_bInTent = false;
  PacketProcess::ms_lTentSeq = 0;
  ChangeScene("Logo");
}

std::string SceneChanger::StartSceneKey() {
  const std::string& id = RecvGlobalData::Instance().m_strID;
  return id.empty() ? id : id + "_Start_Scene";
}

std::string SceneChanger::GetStartScene() {
  const std::string key = StartSceneKey();
  return key.empty() ? "Lobby" : engine::Preferences::current().getText(key, "Lobby");
}

void SceneChanger::SetStartScene(const std::string& strScene) {
  const std::string key = StartSceneKey();
  if (!key.empty()) engine::Preferences::current().setText(key, strScene);
}

void SceneChanger::onStart() { run(BundleManager::Initialize()); }

}  // namespace client
