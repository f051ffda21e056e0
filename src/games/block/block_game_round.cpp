/*
 * Runs the Control, Fire and Waiting states as coroutines that each end by choosing the next
 * state. The input handlers only keep isDragging and m_iFinger up to date; the Control loop polls
 * them every frame and turns the pointer into a weapon angle. Fire reads that angle once for the
 * whole volley, and Waiting walks the avatar to the first fallen ball before EndRound tidies up.
 */
#include <algorithm>
#include <cmath>
#include <ranges>
#include <utility>

#include "engine/core/find.h"
#include "engine/input/input.h"
#include "engine/render/camera.h"
#include "engine/ui/event_system.h"
#include "foundation/effects/game_fx_player.h"
#include "games/block/block_game_manager.h"
#include "games/block/block_game_player.h"
#include "games/block/panel_block_hud.h"
#include "games/block/weapon.h"

// A round of the block game: the player aims, throws all balls, and waits until the last one is down.
namespace client {

// Each frame compares the pointer with bAiming: the first frame with a pointer starts the aim, and
// the first one without it afterwards is the release. A tap that begins and ends between two
// frames never sets bAiming and so throws nothing.
engine::Routine BlockGameManager::ProcessControl() {
  m_kPlayer->Look(engine::kUp);
  m_kPlayer->ChangeState(BlockGamePlayer::State::Idle);
  isDragging = m_bCleared = false;
  m_kWeapon->SetActive(false, m_iLevel);
  bool bAiming = false;
  while (true) {
    // Tested before the pointer, so a waiting power attack wins even over a drag in progress.
    if (m_bXPowerWaits) co_return ChangeState(State::XPower);
    if (!HasBricks()) co_return ChangeState(State::Ready);
    const auto pointer = isDragging ? GetPointerPos() : std::nullopt;
    if (bAiming && !pointer) {
      m_kWeapon->SetActive(false, m_iLevel);
      co_return ChangeState(IsAimLost() ? State::Control : State::Fire);
    }
    // The exchange lets this block run once per drag; without a pointer it isn't evaluated and
    // bAiming stays as it is.
    if (pointer && !std::exchange(bAiming, true)) {
      m_kWeapon->SetActive(true, m_iLevel);
      m_kPlayer->ChangeState(BlockGamePlayer::State::Ready);
    }
    if (pointer) Aim(*pointer);
    co_await engine::nextFrame();
  }
}

// --- aiming ---

void BlockGameManager::OnInputPress() {
  // Further presses during a drag are ignored, so m_iFinger keeps naming the finger that aims.
  if (m_bPause || state != State::Control || isDragging) return;
  m_iFinger = engine::EventSystem::current().pointer().finger;
  // GetPointerPos reads m_iFinger, which must be set first. Only the height is checked: a press
  // beside the board still counts, one above or below it doesn't.
  const auto pointer = GetPointerPos();
  isDragging = pointer && pointer->y >= boardLeftBottom.y && pointer->y <= boardRightTop.y;
}

// Another finger may still be down.
void BlockGameManager::OnInputRelease() {
  if (state == State::Control && !GetPointerPos()) isDragging = false;
}

std::optional<engine::Vec3> BlockGameManager::GetPointerPos() const {
  const engine::Touch* touch = engine::Input::current().touch(m_iFinger);
  if (touch == nullptr || touch->phase >= engine::TouchPhase::Ended) return std::nullopt;
  const engine::Vec3 point = m_kControlCamera->screenToWorld(engine::Vec3(touch->position, 0));
  return engine::Vec3{point.x, point.y, 0};
}

// Whether a call or another program has ended the touch: that must not shoot.
bool BlockGameManager::IsAimLost() const {
  // A touch that is already gone counts as let go, not as lost, so the volley still starts.
  const engine::Touch* touch = engine::Input::current().touch(m_iFinger);
  return touch && touch->phase == engine::TouchPhase::Cancelled;
}

void BlockGameManager::Aim(const engine::Vec3& vPointer) {
  const engine::Vec3 way = vPointer - m_kPlayer->object().position();
  // Degrees from straight up, positive to the left: a pointer one unit left and one up gives 45,
  // one right and one up gives -45. One right and one below gives -135, which the clamp turns into
  // the limit on that side.
  const float angle = std::atan2(-way.x, way.y) * engine::kRadToDeg;
  constexpr float kMost = BlockGameConst::WEAPON_MUZZLE_ANGLE_LIMIT;
  m_kWeapon->SetAngle(std::clamp(angle, -kMost, kMost));
  m_kPlayer->Look(m_kWeapon->GetUp());
}

// --- a volley ---

engine::Routine BlockGameManager::ProcessFire() {
  using Const = BlockGameConst;
  // The avatar has to finish its turn before the throw begins.
  m_kPlayer->SetFastTurn(true);
  while (m_kPlayer->IsRotating()) co_await engine::nextFrame();
  m_kPlayer->SetFastTurn(false);
  m_iLastRoundScore = 0;
  m_kHUD->SetBallRemainCountPosition(m_kPlayer->object().position().x);
  // The step leaves Waiting when the throwing movement gets that far, which ties the first ball to
  // the movement.
  m_kPlayer->ChangeState(BlockGamePlayer::State::Shoot);
  while (m_kPlayer->GetStep() == BlockGamePlayer::eStep::Waiting) co_await engine::nextFrame();
  const int count = m_kUserData->GetTotalBallCount();
  m_kHUD->SetBallRemainCount(count);
  m_kWeapon->ResetFirePos();
  co_await engine::nextFrame();
  // Read once, so all balls of the volley fly off in the same direction; their starting place is
  // asked anew for each ball.
  const engine::Quat direction = m_kWeapon->GetRotation();
  m_kWeapon->CheckFirePos();
  // One ball gives the full cycle, and each further ball shortens the pause for the whole volley,
  // down to the minimum.
  const float pause = std::max(Const::BALL_FIRE_CYCLE - Const::BALL_FIRE_ACC_PER_COUNT * static_cast<float>(count - 1),
                               Const::BALL_FIRE_CYCLE_MIN);
  // With three balls the counter shows 3, then 2 and 1 after the first two throws, and 0 after the
  // loop. No pause follows the last ball.
  for (int i = 0; i < count; ++i) {
    FireBall(i, direction);
    if (i + 1 == count) break;
    m_kHUD->SetBallRemainCount(count - 1 - i);
    co_await engine::waitSeconds(pause);
  }
  m_kHUD->SetBallRemainCount(0);
  m_kPlayer->SetStep(BlockGamePlayer::eStep::Done);
  co_await engine::waitSeconds(0.5f);
  ChangeState(State::Waiting);
}

void BlockGameManager::FireBall(int iIndex, const engine::Quat& qDirection) {
  PlaySound("Block_Fire", 11, 0.15f);
  if (const engine::SceneObject* muzzle = m_kPlayer->GetFireFXPos()) {
    GameFXPlayer::Instance().PlayFX(HeroFX("FX_Block_Fire_", 1), muzzle->position(), qDirection);
  }
  Ball* ball = CreateBall(m_kWeapon->GetLastFirePos(), qDirection);
  // The index is spent even without a ball, so the types of the later balls don't shift.
  if (ball == nullptr) return;
  const BallType type = m_kUserData->GetBallTypeByIndex(iIndex);
  ball->Initialize({.eType = type,
                    .fSpeed = BlockGameConst::BALL_SPEED,
                    .strBounceFX = HeroFX("FX_Block_Bounce_", static_cast<int>(type))},
                   GetBallCalls());
}

// Looks from the newest child back. The first fallen ball waits for EndRound, so counting it as
// flying would keep ProcessWaiting in its loop for good.
const engine::SceneObject* BlockGameManager::FindFlyingBall() const {
  return engine::findWhere(std::views::reverse(m_transBallContainer->children()), [this](const auto& kBall) {
    return !m_kFirstFallenBall || kBall.get() != &m_kFirstFallenBall->object();
  });
}

engine::Routine BlockGameManager::ProcessWaiting() {
  engine::RoutineHandle help = run(HelpWanderingBall());
  m_processMoveFirstBall = run(MoveToFirstFallenBall());
  // A volley for which the pool had no ball is over at once.
  while (FindFlyingBall()) co_await engine::nextFrame();
  while (m_kFirstFallenBall && m_processMoveFirstBall.running()) co_await engine::nextFrame();
  // If no ball has been marked as fallen, this routine is still waiting for one and has to be
  // stopped here.
  m_processMoveFirstBall.stop();
  help.stop();
  EndRound();
  ChangeState(State::Ready);
}

engine::Routine BlockGameManager::MoveToFirstFallenBall() {
  while (!m_kFirstFallenBall) co_await engine::nextFrame();
  const engine::Vec3 own = m_kPlayer->object().position();
  // Only x comes from the ball; the avatar keeps its height and depth.
  m_kPlayer->Move({m_kFirstFallenBall->object().position().x, own.y, own.z});
  while (m_kPlayer->GetState() == BlockGamePlayer::State::Move) co_await engine::nextFrame();
}

void BlockGameManager::EndRound() {
  if (m_kFirstFallenBall) m_kFirstFallenBall->Destroy();
  m_kFirstFallenBall.reset();
  // Done after the walk, so the container takes the place from which the next volley starts.
  m_transBallContainer->setPosition(m_kPlayer->object().position());
  for (const auto& item : m_listTouchedItems) {
    if (item && item->object().active()) item->Destroy();
  }
  m_listTouchedItems.clear();
  m_listClonedBalls.clear();
}

}  // namespace client
