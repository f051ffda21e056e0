/*
 * Answers what flying balls touch, strikes several bricks at once and carries out the item
 * buttons. Balls get their handlers from GetBallCalls; these change the ball, do damage through
 * Strike or DoBomb, or keep the item for the round. m_kLastBrickTouchTime links them with
 * HelpWanderingBall, which steps in when nothing has reset it for too long. Buttons change the
 * counts in m_kUserData, after the server's consent where a stored item is spent, and UpdateUI
 * then shows them.
 */
#include <algorithm>
#include <array>
#include <cmath>
#include <utility>

#include "engine/core/find.h"
#include "engine/core/random.h"
#include "engine/physics2d/collider2d.h"
#include "engine/physics2d/physics2d.h"
#include "foundation/effects/game_fx_player.h"
#include "games/block/block_game_manager.h"
#include "games/block/panel_block_hud.h"
#include "net/web/common_web_packet_process.h"
#include "net/web/recv_global_data.h"

namespace client {

namespace {

using Const = BlockGameConst;

constexpr std::int32_t kXPowerParam = 4, kBallParam = 5;
constexpr std::size_t kMostBricks = 64;  // more than the board holds

}  // namespace

// --- balls ---

Ball* BlockGameManager::CreateBall(const engine::Vec3& vPos, const engine::Quat& qRot) {
  // The depth is set to zero, so that all balls fly in one plane. The result may be null, and
  // callers have to check it.
  const engine::SceneObject* ball = PutOnBoard(GetBallName(), *m_transBallContainer, {vPos.x, vPos.y, 0}, qRot);
  return ball ? ball->get<Ball>() : nullptr;
}

// The handlers hold this manager by pointer, so it must outlive every ball that may still call
// them.
BallCalls BlockGameManager::GetBallCalls() {
  return {.onTouchBrick = [this](Ball& kBall, Brick& kBrick) { OnBallTouchBrick(kBall, kBrick); },
          .onTouchGround = [this](Ball& kBall) { OnBallTouchGround(kBall); },
          .onTouchItem = [this](Ball& kBall, Item& kItem) { OnBallTouchItem(kBall, kItem); },
          .onTouchWall = {}};
}

void BlockGameManager::OnBallTouchGround(Ball& kBall) {
  // The first ball down stays where it fell and is remembered; later ones vanish with an effect.
  // The reference must be empty again before the next volley for this to work.
  if (!m_kFirstFallenBall) {
    m_kFirstFallenBall = &kBall;
    return;
  }
  PlayFX(HeroFX("FX_Block_Bounce_", static_cast<int>(kBall.GetBallType())), kBall.object().position());
  kBall.Destroy();
}

void BlockGameManager::OnBallTouchItem(Ball& kBall, Item& kItem) {
  const engine::Vec3 place = kItem.object().position();
  // A spread item may turn the same ball again and again without any progress, so it doesn't reset
  // the watch. Clone resets it by itself, but only when a second ball really appears.
  if (kItem.GetItemType() != ItemType::Spread && kItem.GetItemType() != ItemType::Clone) m_kLastBrickTouchTime.Reset();
  switch (kItem.GetItemType()) {
    case ItemType::Ball:
      m_kUserData->AddBallCount(BallType::Normal, 1);
      UpdateUI();
      PlaySound("shoot_item2", 6);
      return kItem.Destroy();
    case ItemType::Bomb:
      // A bomb takes the player's attack power, the strikes below that of the ball. The radius is
      // two brick widths, 168 board units, brought to world size.
      DoBomb(m_kUserData->CalculateAttackPower(), place, 2 * Const::BRICK_WIDTH * m_transBrickContainer->worldScale().x,
             "FX_Block_ItemBomb");
      PlaySound("shoot_explosion7", 5);
      return kItem.Destroy();
    case ItemType::Clone:
      return Clone(kBall, kItem);
    case ItemType::Spread:
      Turn(kBall);
      break;
    case ItemType::HorizontalDamage:
      DoHorizontalStrike(kBall.GetAttackPoint(), place);
      break;
    case ItemType::VerticalDamage:
      DoVerticalStrike(kBall.GetAttackPoint(), place);
      break;
    default:
      return;
  }
  PlaySound("Impact02", 4);
  KeepForRound(kItem);
}

// The item acts on every further ball, too, until the round's end.
void BlockGameManager::KeepForRound(Item& kItem) {
  // Several balls may touch the same item, which must stand in the list only once.
  if (!engine::contains(m_listTouchedItems, &kItem)) m_listTouchedItems.emplace_back(&kItem);
}

void BlockGameManager::Turn(Ball& kBall) {
  // Measured from the right, so 90 is straight up and the range is 30 to 150. Even the flattest
  // way keeps half of the speed upwards.
  const float angle = engine::Random::shared().range(90 - Const::ITEM_SPREAD_ANGLE, 90 + Const::ITEM_SPREAD_ANGLE);
  kBall.SetDirection(engine::angleAxis(angle, engine::kForward) * engine::kRight);
  PlayFX(HeroFX("FX_Block_Bounce_", static_cast<int>(kBall.GetBallType())), kBall.object().position());
}

// A second ball flies off as in a mirror.
void BlockGameManager::Clone(Ball& kBall, Item& kItem) {
  // A clone makes no clones, and a ball is doubled only once while it stands in the list. This
  // keeps the number of balls at twice the originals at most.
  if (kBall.IsClone() || engine::contains(m_listClonedBalls, &kBall)) return;
  const engine::Vec3& way = kBall.GetDirection();
  Ball* clone =
      CreateBall(kBall.object().position(), engine::lookRotation(engine::kForward, engine::Vec3{-way.x, way.y, 0}));
  // The ball isn't listed yet, so it may still be doubled at its next touch.
  if (clone == nullptr) return;
  const BallType type = kBall.GetBallType();
  // The clone takes over the present speed, not the starting one. No attack point is given, so
  // that of its type applies.
  clone->Initialize({.eType = type,
                     .fSpeed = kBall.GetSpeed(),
                     .bIsClone = true,
                     .strBounceFX = HeroFX("FX_Block_Bounce_", static_cast<int>(type))},
                    GetBallCalls());
  m_listClonedBalls.emplace_back(&kBall);
  KeepForRound(kItem);
  m_kLastBrickTouchTime.Reset();
  PlaySound("shoot_sub_bullet_fire_hero2", 6);
}

// --- balls that hit nothing any more ---

engine::Routine BlockGameManager::HelpWanderingBall() {
  // Five turns, each after more than four seconds without a reset. A turn that finds no flying
  // ball counts too, so about 20 quiet seconds end the routine.
  m_kLastBrickTouchTime.Reset();
  for (int left = Const::BALL_WANDERING_CHECK_COUNT; left > 0; --left) {
    while (m_kLastBrickTouchTime.GetElapsedTime() <= Const::BALL_WANDERING_CHECK_TIMEOUT) co_await engine::nextFrame();
    if (const engine::SceneObject* lost = FindFlyingBall()) HelpBall(*lost);
    // The spread item doesn't reset the watch, so this gives the ball its next four seconds.
    m_kLastBrickTouchTime.Reset();
  }
}

void BlockGameManager::HelpBall(const engine::SceneObject& kBall) {
  const engine::Vec3 scale = m_transBrickBoard->worldScale();
  // Half a brick, 42 board units in world size. The item is kept that far inside the edges, so the
  // board must be at least one brick wide and high.
  const engine::Vec2 edge{Const::BRICK_WIDTH / 2 * scale.x, Const::BRICK_HEIGHT / 2 * scale.y};
  const engine::Vec3 place = kBall.position();
  Item* item = CreateItem(ItemType::Spread, {std::clamp(place.x, boardLeftBottom.x + edge.x, boardRightTop.x - edge.x),
                                             std::clamp(place.y, boardLeftBottom.y + edge.y, boardRightTop.y - edge.y),
                                             m_vecBrickPosition.z});
  // Listed at once, without waiting for a ball to touch it.
  if (item) KeepForRound(*item);
}

// --- attacks on many bricks ---

void BlockGameManager::DoHorizontalStrike(int iDamage, const engine::Vec3& vTarget) {
  Strike(iDamage, {boardLeftBottom.x, vTarget.y}, {boardRightTop.x, vTarget.y}, "FX_Block_HorizontalStrike");
}

void BlockGameManager::DoVerticalStrike(int iDamage, const engine::Vec3& vTarget) {
  Strike(iDamage, {vTarget.x, boardRightTop.y}, {vTarget.x, boardLeftBottom.y}, "FX_Block_VerticalStrike");
}

// Hits every brick on the line, not just the first, up to the size of the array. The effect stands
// in the middle of the line.
void BlockGameManager::Strike(int iDamage, engine::Vec2 vFrom, engine::Vec2 vTo, const char* strEffect) {
  std::array<engine::RayHit2D, kMostBricks> hits;
  const std::size_t count = engine::Physics2D::of(world()).lineAll(vFrom, vTo, hits, Const::kBricks);
  for (std::size_t i = 0; i < count; ++i) {
    Brick* brick = hits[i].collider->object().get<Brick>();
    // At least 1, since a ball of type None has no attack points.
    if (brick)
      brick->Damage(std::max(iDamage, 1), engine::Vec3(hits[i].point, 0), engine::Vec3(hits[i].normal, 0), false);
  }
  PlayFX(strEffect, engine::Vec3((vFrom + vTo) * 0.5f, 0));
}

void BlockGameManager::DoBomb(int iDamage, const engine::Vec3& vTarget, float fRadius, const char* strEffect) {
  std::array<engine::Collider2D*, kMostBricks> found;
  const std::size_t count =
      engine::Physics2D::of(world()).overlapCircle({vTarget.x, vTarget.y}, fRadius, found, Const::kBricks);
  for (std::size_t i = 0; i < count; ++i) {
    Brick* brick = found[i]->object().get<Brick>();
    if (brick == nullptr) continue;
    const engine::Vec3 place = brick->object().position();
    // Twice the damage up to half the radius, then falling evenly. With a damage of 10, a brick at
    // half the radius takes 20, at three quarters 15, at the full radius 10. One that only reaches
    // in with its edge, its centre at 1.25 radii, still takes 5. The radius must not be zero.
    const float share = engine::clamp01(1.5f - glm::distance(vTarget, place) / fRadius);
    const int attack = static_cast<int>(std::ceil(share * static_cast<float>(iDamage) * 2));
    // A brick right at the target has no direction away from it and gets a zero vector.
    brick->Damage(attack, place, engine::normalizedOrZero(place - vTarget), false);
  }
  PlayFX(strEffect, vTarget);
}

// --- buttons ---

void BlockGameManager::OnUseItemFunc(BlockUseItem& kItem) {
  constexpr int kChannel = 14;
  const eBlockUseItemType type = kItem.GetItemType();
  if (type == eBlockUseItemType::Bomb) {
    // The bomb works only while the player has control; the other buttons don't look at the state.
    if (state != State::Control) return;
    PlaySound("shoot_skill_start_voice_hero" + std::to_string(m_kUserData->GetHeroNumber()) + "_x", kChannel);
  } else {
    PlaySound("shoot_item2", kChannel, 0.5f);
  }
  GameFXPlayer::Instance().PlayFX("FX_Block_UIEffect01", kItem.object().position(), engine::kNoRotation,
                                  kItem.object().worldScale().x);
  if (type == eBlockUseItemType::Bomb) UseXPower();
  if (type == eBlockUseItemType::Ball) UseExtraBall();
  if (const BlockPrice price = kItem.GetPrice(); price.iPay > 0) Upgrade(price);
}

void BlockGameManager::UseXPower() {
  if (m_bXPowerWaits || m_kUserData->GetXPowerCount() < 1) return;
  // The charge is taken only on success, so a refusal costs nothing.
  SpendParam(kXPowerParam, [this] {
    m_kUserData->AddXPower(-1);
    m_bXPowerWaits = true;  // until the player aims: the answer may come late
  });
}

void BlockGameManager::UseExtraBall() {
  SpendParam(kBallParam, [this] { m_kUserData->AddBallCount(BallType::Normal, 1); });
}

void BlockGameManager::Upgrade(const BlockPrice& kPrice) {
  // Exchanges balls within the game, without the server. At 30 Normal for 10 Power, 45 Normal
  // leave 15, and 30 attack points become 50. With too few balls nothing changes.
  if (m_kUserData->GetBallCount(kPrice.ePay) >= kPrice.iPay) {
    m_kUserData->AddBallCount(kPrice.ePay, -kPrice.iPay);
    m_kUserData->AddBallCount(kPrice.eGet, kPrice.iGet);
  }
  UpdateUI();
}

// The server knows them by their number less one. Without a login nobody has to be asked.
void BlockGameManager::SpendParam(std::int32_t iParam, CommonCallBack funcSuccess) {
  // A second press during a running request is dropped. The insertion comes last, so that an empty
  // stock leaves no mark behind.
  if (m_kUserData->GetParam(iParam) < 1 || !m_setSpending.insert(iParam).second) return;
  // The answer may come after this method has returned, so the number and the callback are held as
  // copies. The mark goes first, which lets the callback spend again.
  const auto spent = [this, iParam, funcSuccess = std::move(funcSuccess)] {
    m_setSpending.erase(iParam);
    m_kUserData->SubParam(iParam);
    funcSuccess();
    UpdateUI();
  };
  if (RecvGlobalData::Instance().m_lIdx <= 0) return spent();
  m_kServer.Ask(
      [iParam, spent](CommonWebPacketProcess& web, const ServerTalk::Answer& answer) {
        web.Send_Packet_UseParam(iParam - 1, answer(spent), answer.Failure());
      },
      [this, iParam](int) {
        // Without this a refused item could not be tried again.
        m_setSpending.erase(iParam);
        UpdateUI();
      });
}

// Reads all counts anew, so one call is enough after any change.
void BlockGameManager::UpdateUI() {
  for (const BallType type : {BallType::Normal, BallType::Power, BallType::UltraPower, BallType::Count}) {
    m_kHUD->SetBallCount(type, m_kUserData->GetBallCount(type));
  }
  const auto show = [this](eBlockUseItemType eType, int iCount) {
    if (BlockUseItem* item = m_kHUD->GetUseItem(eType)) item->UpdateItemCount(iCount);
  };
  const int charged = m_kUserData->GetXPowerCount();
  show(eBlockUseItemType::Bomb, charged);
  show(eBlockUseItemType::Ball, m_kUserData->GetParam(kBallParam));
  // An upgrade button shows the balls it consumes, not those it yields.
  show(eBlockUseItemType::UpgradePower, m_kUserData->GetBallCount(BallType::Normal));
  show(eBlockUseItemType::UpgradeUltraPower, m_kUserData->GetBallCount(BallType::Power));
  if (BlockUseItem* bomb = m_kHUD->GetUseItem(eBlockUseItemType::Bomb)) {
    constexpr float kFullLook = 1.1f;  // the bar is full just before the next one
    const auto level = static_cast<float>(m_iLevel % Const::CHARGE_XPOWER_STAGE);
    // Progress is shown only while the stock holds more than is charged. Level 25 gives 0.55,
    // level 29 gives 0.99, and level 30 starts again at 0.
    const bool bMore = m_kUserData->GetParam(kXPowerParam) > charged;
    bomb->UpdateProgress(bMore ? level / Const::CHARGE_XPOWER_STAGE * kFullLook : -1);
  }
  m_kHUD->RepositionItem();
}

}  // namespace client
