/*
 * Brings a freshly loaded game scene into a running match as one routine that awaits two smaller
 * ones. The score screen goes behind the cover first; then the pools are filled, the players added
 * and the lockstep manager prepared. With a friend, it also waits for the shared view to report
 * ready. Only after that does the match start and the cover lift, so an early end leaves the cover
 * up.
 */
#include "lobby/match_start.h"

#include "engine/core/log.h"
#include "engine/render/camera.h"
#include "engine/scene/world.h"
#include "lobby/common_game_manager_util.h"
#include "lobby/loading_ui.h"
#include "lobby/lobby_view.h"
#include "lockstep/play/lockstep_manager.h"
#include "lockstep/play/lockstep_view.h"
#include "lockstep/play/relay_callback.h"
#include "lockstep/play/relay_manager.h"
#include "ui/panel_changer.h"
#include "ui/show_object.h"

namespace client {
namespace {

void ShowLoadingBar(bool bShow) {
  if (auto* bar = engine::World::current().findFirst<LoadingUI>()) bar->Show(bShow);
}

}  // namespace

engine::Routine MatchStart::StartMatch(LockStepSimulator& kGame, engine::SceneObject* kCover,
                                       engine::SceneObject* kScreen) {
  // The awaits below span many frames, in which these objects may go; a Ref can still be tested
  // afterwards, a raw pointer can't.
  const engine::Ref<engine::SceneObject> cover = kCover, screen = kScreen;
  LockStepManager* match = LockStepManager::Instance.get();
  if (match == nullptr) co_return engine::logError("A game's scene has no lockstep manager");
  match->SetSimulator(&kGame);
  PanelChanger::OpenPanel(0);
  PanelChanger::OpenPanel(1);
  CommonGameManagerUtil::LoadingStart();
  const engine::Ref<engine::Camera> camera = engine::Camera::main(engine::World::current());
  if (camera) camera->setEnabled(false);
  ShowObject(screen, false);
  ShowObject(cover, true);
  ShowLoadingBar(true);

  // The friend may have left, or the connection may have ended, before this scene stood.
  if (!LockStepManager::ms_singleGame && !LobbyView::IsRoomFull()) co_return RelayCallback::ShowNobodyThere();
  co_await Prepare();
  if (!LockStepManager::ms_singleGame) {
    co_await WaitForFriend();
    // WaitForFriend ends the same way on success and on loss, so the outcome is read again here.
    // The room is checked too, as the friend may leave during its last second of waiting.
    if (!LockStepView::Instance || !LobbyView::IsRoomFull()) co_return;
  }
  match->GameStart();

  ShowObject(cover, false);
  ShowLoadingBar(false);
  ShowObject(screen, true);
  if (camera) camera->setEnabled(true);
  CommonGameManagerUtil::LoadingEnd();
}

engine::Routine MatchStart::Prepare() {
  co_await engine::endOfFrame();
  CacheManager* pools = CacheManager::Instance();
  pools->CacheAsync(LoadMatch());
  if (!LockStepManager::ms_singleGame) {
    co_await engine::endOfFrame();
    // CacheAsync only begins the filling, so the view is created while it goes on; the loop below
    // waits for the pools.
    RelayManager::Instance()->CreateLockstepView();
  }
  while (!pools->IsDone()) co_await engine::nextFrame();
  AddPlayers();
  LockStepManager::Instance->PrepGameStart();
}

// Ends where the connection or the friend is lost: the relay's events tell the player of that.
engine::Routine MatchStart::WaitForFriend() {
  if (!LockStepView::Instance) co_return;
  LockStepView::Instance->Send_ReadyGameSceneLoading(LockStepManager::ms_iMyPlayerID);
  while (LockStepView::Instance && !LockStepView::IsReady()) co_await engine::nextFrame();
  co_await engine::waitSeconds(1);
}

}  // namespace client
