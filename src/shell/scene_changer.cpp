/*
 * Changes scenes through World and guards the way back to the start. GotoFirstScene clears up,
 * sets ms_bReturns and loads "Logo"; until that scene is active, ChangeScene turns other targets
 * away. The start scene is kept per account id.
 */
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
  // The flag is dropped on arrival: a ChangeScene("Title") from "Logo" clears it here and so
  // passes the next line.
  if (world.activeScene() == kFirstScene) ms_bReturns = false;
  if (world.activeScene() == strScene || (ms_bReturns && strScene != kFirstScene)) return;
  world.loadScene(strScene);
}

void SceneChanger::GotoFirstScene() {
  AsyncUpdate::GiveUp();
  RecvGlobalData::Instance().InitData();
  // These two lead to the title by themselves, and need the answers to what they ask the player.
  const std::string& scene = engine::World::current().activeScene();
  if (scene == "Entry" || scene == kFirstScene) return;
  WindowManager::ClearAll();
  if (ServiceManager* services = ServiceManager::Instance()) {
    services->Close_Intersiti();
    services->Close_Banner();
  }
  PacketProcess::LeaveTent();
  // ChangeScene still lets kFirstScene through with the flag set, but a late call that asks for
  // "Lobby" is refused.
  ms_bReturns = true;
  ChangeScene(kFirstScene);
}

std::string SceneChanger::GetStartScene() { return kept::StartScene.Get(RecvGlobalData::Instance().m_strID); }

void SceneChanger::SetStartScene(const std::string& strScene) {
  const std::string& id = RecvGlobalData::Instance().m_strID;
  if (!id.empty()) kept::StartScene.Set(strScene, id);
}

void SceneChanger::onStart() { run(BundleManager::Initialize()); }

}  // namespace client
