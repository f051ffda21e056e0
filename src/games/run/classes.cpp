/*
 * Makes the components of the Run game known to the engine and enters the game itself with the
 * lobby's manager utility. The entry is a row of callbacks through which a caller can hand over
 * data and ask for score and hero without knowing RunManager.
 */
#include "games/run/classes.h"

#include "engine/scene/class_info.h"
#include "games/run/actor/material_control.h"
#include "games/run/actor/run_actor_processes.h"
#include "games/run/actor/run_block.h"
#include "games/run/actor/run_projectile.h"
#include "games/run/actor/run_score_effect.h"
#include "games/run/actor/run_trail_width_updater.h"
#include "games/run/hud/panel_run_hud.h"
#include "games/run/hud/run_ready.h"
#include "games/run/hud/run_user_state.h"
#include "games/run/match/run_manager.h"
#include "games/run/ready_item_texts.h"
#include "games/run/runner/run_hero.h"
#include "games/run/track/run_background.h"
#include "games/run/track/run_background2.h"
#include "games/run/track/run_camera.h"
#include "games/run/viewer/run_viewer.h"
#include "lobby/common_game_manager_util.h"

namespace client {

void RegisterRunGame() {
  // The lists are split by topic only. A new component of this game has to be added to one of them
  // to be registered with the others.
  engine::registerClasses<RunManager, RunPlayer, RunHero, RunHeroAnimationEvent>();
  engine::registerClasses<RunBlock, RunActorProcessAutoDestroy, RunActorProcessDoAnimationState, RunActorProcessFollow,
                          RunActorProcessGravity, RunActorProcessJump, RunActorProcessMagnet, RunActorProcessMove,
                          RunActorProcessPlayAnimation, RunActorProcessRotate>();
  engine::registerClasses<MaterialControl, RunTrailWidthUpdater, RunScoreEffect, RunProjectile>();
  engine::registerClasses<RunCamera, RunBackground, RunBackground2, RunBackgroundLayer, RunBackgroundPart>();
  engine::registerClasses<Panel_RunHUD, RunUserState, RunReady, RunViewer, RunViewerResultPopup>();
  // Being static, the row outlives this call, so a pointer or reference to it stays valid. The
  // manager's methods are template arguments here, so no RunManager has to exist yet when the row
  // is filled.
  static const MiniGame kRow{.strScene = "Run",
                             .strVideo = "/Video/Run/charplay/",
                             .GetReadyItemDesc = GetRunReadyItemDesc,
                             .ReserveUserData = RunManager::ReserveUserData,
                             .SetReadyData = RunManager::SetReadyData,
                             .GetScore = AskManager<std::int64_t, RunManager, &RunManager::GetMyPlayerScore>,
                             .GetHeroType = AskManager<eHeroDefine, RunManager, &RunManager::GetMyHeroType>};
  // The normal game and the season share one row, so a change to it touches both.
  CommonGameManagerUtil::Enter(kRow, {eGameDefine::Run, eGameDefine::Run_Season});
}

}  // namespace client
