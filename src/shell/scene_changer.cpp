#include "shell/scene_changer.h"

#include "engine/scene/world.h"
#include "foundation/kept.h"
#include "net/socket/async_update.h"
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
  AsyncUpdate::GiveUp();
  RecvGlobalData::Instance().InitData();
  WindowManager::ClearAll();
  if (ServiceManager* services = ServiceManager::Instance()) {
    services->Close_Intersiti();
    services->Close_Banner();
  }
  PacketProcess::LeaveTent();
  ChangeScene("Logo");
}

std::string SceneChanger::GetStartScene() { return kept::StartScene.Get(RecvGlobalData::Instance().m_strID); }

void SceneChanger::SetStartScene(const std::string& strScene) {
  const std::string& id = RecvGlobalData::Instance().m_strID;
  if (!id.empty()) kept::StartScene.Set(strScene, id);
}

void SceneChanger::onStart() { run(BundleManager::Initialize()); }

}  // namespace client
