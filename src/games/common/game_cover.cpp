/*
 * Puts a cover over a game and switches the main camera off while effects are pooled, then takes
 * the cover away again. Show has to come before Hide, since it stores the cover and the camera
 * that Hide needs. MakePools touches neither, so whoever runs it has to wait for its end before
 * hiding the cover.
 */
#include "games/common/game_cover.h"

#include <utility>

#include "engine/render/camera.h"
#include "engine/scene/scene_object.h"
#include "foundation/effects/cache_manager.h"
#include "foundation/effects/game_fx_player.h"
#include "lobby/common_game_manager_util.h"
#include "lobby/loading_ui.h"
#include "lockstep/play/pad_root.h"
#include "ui/show_object.h"

namespace client {

void GameCover::Show(engine::World& kWorld, engine::SceneObject* kCover) {
  m_kCover = kCover;
  m_kCamera = engine::Camera::main(kWorld);
  if (m_kCamera) m_kCamera->setEnabled(false);
  ShowObject(m_kCover, true);
  CommonGameManagerUtil::LoadingStart();
  if (PadRoot* pad = PadRoot::Instance()) {  // these games are played on the screen itself
    pad->SetEnableStick(false);
    // Hide leaves the stick and buttons as they are set here.
    pad->ShowButtons(false);
  }
}

engine::Routine GameCover::MakePools(std::vector<CacheData> listCacheData) {
  co_await engine::endOfFrame();
  // Old effects go before the new pools are filled.
  GameFXPlayer::Instance().Clear();
  CacheManager* pools = CacheManager::Instance();
  pools->CacheAsync(std::move(listCacheData));
  while (!pools->IsDone()) co_await engine::nextFrame();
}

void GameCover::Hide(LoadingUI* kLoadingUI) {
  ShowObject(m_kCover, false);
  if (kLoadingUI) kLoadingUI->Show(false);
  if (m_kCamera) m_kCamera->setEnabled(true);
  CommonGameManagerUtil::LoadingEnd();
}

}  // namespace client
