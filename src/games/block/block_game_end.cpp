/*
 * Plays out the end of a game as a chain of routines that await one another. After a defeat the
 * player goes on by a ticket or through the continue popup, and both ways meet in ProcessRevive,
 * which clears the board and returns to Ready. An end without defeat, or an offer not taken, leads
 * to GameEnd. ProcessGameOver locks the screen, and each branch unlocks it before it hands over.
 */
#include <utility>

#include "foundation/awaited_call.h"
#include "games/block/block_game_hero.h"
#include "games/block/block_game_manager.h"
#include "games/block/block_game_player.h"
#include "games/block/block_game_projectile.h"
#include "games/block/panel_block_hud.h"
#include "games/block/weapon.h"
#include "lobby/common_game_manager_util.h"
#include "net/web/common_web_packet_process.h"
#include "net/web/recv_global_data.h"
#include "net/web/web_operations.h"
#include "shell/server_info/server_info.h"
#include "ui/panel_changer.h"
#include "ui/top_menu.h"
#include "ui/window_manager.h"

namespace client {

// The back key and the top bar, while a game ends.
void BlockGameManager::LockScreen(bool bLock) {
  // Only a change gets through, so disabling and enabling the back key here stay in pairs even if
  // a path unlocks twice.
  if (std::exchange(m_bLocked, bLock) == bLock) return;
  bLock ? WindowManager::DisableEscape() : WindowManager::EnableEscape();
  if (TopMenu* menu = TopMenu::Instance()) bLock ? menu->SetDisableButton() : menu->SetEnableButton();
}

// The settings can end the game, too. Its score is on the way then, so nobody may play on.
engine::Routine BlockGameManager::WatchScore() {
  while (!CommonWebPacketProcess::g_bSendScore) co_await engine::nextFrame();
  // A game that is over already sends its score as well, and must not enter the state a second
  // time.
  if (state != State::GameOver) ChangeState(State::GameOver);
}

engine::Routine BlockGameManager::ProcessGameOver() {
  LockScreen(true);
  m_kWeapon->SetActive(false, m_iLevel);
  PanelChanger::CloseAll({}, true, false);
  PanelChanger::OpenPanel(0);
  PanelChanger::OpenPanel(1);
  if (!m_bLose) {
    co_await EndByPlayer();
    co_return;
  }
  m_kPlayer->ChangeState(BlockGamePlayer::State::Die);
  if (m_kHero) m_kHero->DoDead();
  co_await engine::waitSeconds(2);
  // A ticket goes before the offer: the popup comes only without one, or when the server refuses
  // it.
  if (m_kUserData->GetLife() > 0) {
    co_await ReviveByTicket();
  } else {
    co_await OfferContinue();
  }
}

engine::Routine BlockGameManager::ReviveByTicket() {
  // The callbacks hold copies while the loop below watches these two, so the copies must share
  // their state. One of the two has to come, or the routine waits on.
  const AwaitedCall spent, refused;
  // Without a login there is no server to ask, and the ticket counts as spent at once.
  if (RecvGlobalData::Instance().m_lIdx <= 0) {
    Call(CommonCallBack(spent));
  } else {
    m_kServer.Ask(
        [spent](CommonWebPacketProcess& web, const ServerTalk::Answer& answer) {
          web.Send_Packet_UserAdParam(packet::AdItemUsed, answer(CommonCallBack(spent)), answer.Failure());
        },
        [refused](int) { Call(CommonCallBack(refused)); });
  }
  while (!spent.Came() && !refused.Came()) co_await engine::nextFrame();
  m_kUserData->AddLife(-1);
  m_kHUD->SetLife(m_kUserData->GetLife() > 0);
  if (refused.Came()) {
    co_await OfferContinue();
    co_return;
  }
  const engine::Quat aside = engine::angleAxis(-45, engine::kForward) * engine::angleAxis(-90, engine::kRight);
  // Without a projectile there is no arrival to wait for, so the wait stands inside this branch
  // and the revival goes on directly.
  if (BlockGameProjectile* gift = CreateProjectile("FX_Block_GetBall_Projectile01", m_kHUD->GetLifePos(), aside)) {
    const AwaitedCall arrived;
    gift->Spawn(m_kHUD->GetEffectPos() + BlockGameConst::FX_POSITION_OFFSET, 0.5f, 1, arrived, 0.7f);
    PlaySound("Memory_RatingUp", 1);
    while (!arrived.Came()) co_await engine::nextFrame();
  }
  PlaySound("shoot_item2", 2);
  m_kHUD->PlayRevive();
  co_await engine::waitSeconds(0.5f);
  LockScreen(false);
  co_await ProcessRevive();
}

engine::Routine BlockGameManager::OfferContinue() {
  LockScreen(false);
  if (CommonWebPacketProcess::g_bSendScore) co_return;  // the result is on its way
  const AwaitedCall goesOn, ends;
  // The popup opens only if a continue is left. Where it isn't asked or doesn't open, neither
  // answer can come: the wait is skipped and the game ends.
  const bool bAsked = m_kUserData->EnableContinue() &&
                      WindowManager::OpenContinuePopup(m_kUserData->GetEnableContinueCount(), goesOn, ends);
  while (bAsked && !goesOn.Came() && !ends.Came()) co_await engine::nextFrame();
  if (!goesOn.Came()) co_return CommonGameManagerUtil::GameEnd();
  m_kUserData->Continue();
  co_await ProcessRevive();
}

engine::Routine BlockGameManager::EndByPlayer() {
  // Stopped first, so that it doesn't go on moving a ball while the board is cleared.
  m_processMoveFirstBall.stop();
  for (Ball* ball : m_transBallContainer->allBelow<Ball>()) {
    // The ball that landed first stays on the board, the others burst where they are.
    if (m_kFirstFallenBall == ball) continue;
    PlayFX(HeroFX("FX_Block_Bounce_", static_cast<int>(ball->GetBallType())), ball->object().position());
    ball->Destroy();
  }
  ShowWarning(false);  // its alarm would go on below the result
  m_kHUD->SetBallRemainCount(0);
  m_kPlayer->ChangeState(BlockGamePlayer::State::Lose);
  co_await engine::waitSeconds(2.5f);
  LockScreen(false);
  CommonGameManagerUtil::GameEnd();
}

engine::Routine BlockGameManager::ProcessRevive() {
  for (Item* item : m_transItemContainer->allBelow<Item>()) {
    // Items that give a ball stay for the player to collect.
    if (item->GetItemType() != ItemType::Ball) item->Destroy();
  }
  for (const auto& brick : GetBricks()) {
    // Every wait lets frames pass, so a brick of the list may be gone when its turn comes. Thirty
    // bricks take about three seconds.
    if (brick) brick->Destroy(false);
    co_await engine::waitSeconds(0.1f);
  }
  RefreshWarning();
  m_bLose = false;
  // The player returns to Idle by itself, and the balls are handed out only then.
  m_kPlayer->ChangeState(BlockGamePlayer::State::Revive);
  if (m_kHero) m_kHero->DoRevive();
  while (m_kPlayer->GetState() != BlockGamePlayer::State::Idle) co_await engine::nextFrame();
  const int cycle = ServerInfo::ms_iBlockGameReviveBallMultipleCycle;
  // One share, and one more for each full cycle of levels: with a cycle of 50, level 120 gives
  // three. A cycle of zero or less gives one and avoids the division.
  const int times = 1 + (cycle > 0 ? m_iLevel / cycle : 0);
  m_kUserData->AddBallCount(BallType::Normal, ServerInfo::ms_iBlockGameReviveBallCount * times);
  UpdateUI();
  ChangeState(State::Ready);
}

}  // namespace client
