/*
 * Turns ball hits into hero skills and runs the power attack. OnBallTouchBrick rolls for each hit;
 * a success calls DoSkill and starts a cooldown routine that keeps m_bReadySkill off until its
 * time is up. DoSkill chooses by hero between strikes, a bomb, extra balls and projectiles.
 * ProcessXPower is a state of its own: it wears down the bricks that stand when it begins and
 * takes what is left of them at the end.
 */
#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/core/random.h"
#include "foundation/effects/game_fx_player.h"
#include "foundation/object_pooling_manager.h"
#include "games/block/block_game_hero.h"
#include "games/block/block_game_manager.h"
#include "games/block/block_game_player.h"
#include "games/block/block_game_projectile.h"
#include "games/block/panel_block_hud.h"
#include "games/block/weapon.h"

namespace client {

namespace {

using Const = BlockGameConst;

}  // namespace

// --- the skill ---

void BlockGameManager::OnBallTouchBrick(Ball& kBall, Brick& kBrick) {
  // The chance is counted in thousandths: a rate of 0.125 succeeds for the draws 0 to 124.
  const int chance = engine::roundToInt(m_kUserData->GetSkillRate() * 1000);
  if (!m_bReadySkill || engine::Random::shared().range(0, 1000) >= chance) return;
  DoSkill(kBall, kBrick);
  run(ProcessCheckCooltime(m_kUserData->GetSkillCooltime()));
}

engine::Routine BlockGameManager::ProcessCheckCooltime(float fDuration) {
  m_bReadySkill = false;
  const TimeHelper timer(true);
  do {
    co_await engine::nextFrame();
    const float left = fDuration - timer.GetElapsedTime();
    // With 1.8 of 5 seconds left the HUD gets a share of 0.64 and the number 2. A duration of zero
    // or less never gets here, so nothing is divided by zero.
    if (left > 0) m_kHUD->SetSkillCoolTime(1 - left / fDuration, static_cast<int>(left) + 1);
  } while (timer.GetElapsedTime() < fDuration);
  // The loop's lowest number is 1, so -1 can't be mistaken for seconds left.
  m_kHUD->SetSkillCoolTime(1, -1);
  m_bReadySkill = true;
}

void BlockGameManager::DoSkill(const Ball& kBall, const Brick& kBrick) {
  const engine::Vec3 place = kBrick.object().position();
  const int damage = m_kUserData->GetSkillDamage(kBall.GetAttackPoint());
  const eHeroDefine hero = m_kUserData->GetHero();
  // These two heroes shoot from the avatar's height, so their effect plays there and not at the
  // brick that was hit.
  const bool bFromBelow = hero == eHeroDefine::Tobbel || hero == eHeroDefine::Pemma;
  if (m_kHero) m_kHero->DoSkill();
  m_kHUD->PlaySkill(bFromBelow ? m_kPlayer->object().position() + engine::kUp * 0.3f : place);
  PlaySound("shoot_main_bullet_hit_hero" + std::to_string(m_kUserData->GetHeroNumber()), 9);
  switch (hero) {
    case eHeroDefine::Zunder:
      // Draws 0 or 1, so both strikes are equally likely.
      return engine::Random::shared().range(0, 2) == 1 ? DoVerticalStrike(damage, place)
                                                       : DoHorizontalStrike(damage, place);
    case eHeroDefine::Tobbel:
      return FireColumns(kBall, damage);
    case eHeroDefine::Korrin:
      return DoBomb(damage, place, Const::BRICK_WIDTH * 1.1f * m_transBrickContainer->worldScale().x,
                    "FX_Block_Skill_Korrin");
    case eHeroDefine::Pemma:
      return FireAtStrongest(damage);
    case eHeroDefine::None:
      return;
  }
}

// A ball up each column, which ends at the first thing that it meets.
void BlockGameManager::FireColumns(const Ball& kBall, int iDamage) {
  constexpr float kSpeed = 5;
  const auto end = [](Ball& kShot) {
    kShot.Destroy();
    PlaySound("shoot_main_bullet_hit_hero1", 10);
  };
  for (int column = 0; column < Const::BOARD_COLUMN_COUNT; ++column) {
    // The column gives x and the avatar the height, so the shots start side by side in one line.
    const engine::Vec3 place{GetColumnPos(column).x, m_kPlayer->object().position().y, 0};
    Ball* shot = CreateBall(place, engine::kNoRotation);
    if (shot == nullptr) continue;
    const BallType type = kBall.GetBallType();
    // These balls carry the skill's damage as their own attack and get callbacks of their own
    // instead of GetBallCalls. A brick that they touch doesn't reach OnBallTouchBrick through
    // them, so they can't set off another skill.
    shot->Initialize({.eType = type,
                      .fSpeed = kSpeed,
                      .bIsClone = true,
                      .iCustomAttackPoint = iDamage,
                      .strBounceFX = HeroFX("FX_Block_Bounce_", static_cast<int>(type))},
                     {.onTouchBrick = [end](Ball& kShot, Brick&) { end(kShot); },
                      .onTouchGround = {},
                      .onTouchItem = {},
                      .onTouchWall = end});
  }
}

// Gives each of the strongest bricks one projectile, at most one per column. With three bricks
// only columns 0 to 2 shoot, and column 0 aims at the brick with the most HP.
void BlockGameManager::FireAtStrongest(int iDamage) {
  std::vector<engine::Ref<Brick>> bricks = GetBricks();
  std::sort(bricks.begin(), bricks.end(), [](const auto& a, const auto& b) { return a->GetHP() > b->GetHP(); });
  const std::size_t count = std::min<std::size_t>(bricks.size(), Const::BOARD_COLUMN_COUNT);
  for (std::size_t i = 0; i < count; ++i) {
    const engine::Vec3 from{GetColumnPos(static_cast<int>(i)).x, m_kPlayer->object().position().y, 0};
    // Faces up because Spawn bends the curve along the object's forward: the shot rises first and
    // then turns to its brick.
    BlockGameProjectile* shot =
        CreateProjectile("FX_Block_Skill_PemmaProjectile", from, engine::lookRotation(engine::kUp, -engine::kForward));
    if (shot == nullptr) continue;
    // Copied now, since the effect plays at this place on landing even if the brick is gone and
    // the damage is skipped.
    const engine::Vec3 target = bricks[i]->object().position();
    // The brick may have broken by then, and stand somewhere else as a new one.
    const auto hit = [this, brick = bricks[i], life = bricks[i]->GetLife(), target, iDamage] {
      PlayFX(HeroFX("FX_Block_Bounce_", static_cast<int>(BallType::UltraPower)), target);
      PlaySound("shoot_main_bullet_hit_hero1", 10);
      if (brick && brick->GetLife() == life) brick->Damage(iDamage, target, engine::kUp, false);
    };
    shot->Spawn(target + Const::FX_POSITION_OFFSET, 1, 3, hit, 0.5f);
  }
}

BlockGameProjectile* BlockGameManager::CreateProjectile(const char* strResource, const engine::Vec3& vPos,
                                                        const engine::Quat& qRot) {
  engine::SceneObject* object = ObjectPoolingManager::GetObject(strResource);
  if (object == nullptr) return nullptr;
  object->setLocalScale(engine::Vec3(1));
  object->setPose(vPos + Const::FX_POSITION_OFFSET, qRot);
  // A pooled object may already carry the component from an earlier flight, so it is added only if
  // absent.
  return object->getOrAdd<BlockGameProjectile>();
}

// --- the power attack ---

void BlockGameManager::AddXPower() {
  // The charge is added first, so below level 2 it still counts and just the sound and effect are
  // left out. At the cap nothing was added, and nothing is shown.
  if (!m_kUserData->AddXPower(1) || m_iLevel < 2) return;
  PlaySound("shoot_zetbooster", 17, 0.5f);
  if (const BlockUseItem* button = m_kHUD->GetUseItem(eBlockUseItemType::Bomb)) {
    const engine::SceneObject& place = button->object();
    GameFXPlayer::Instance().PlayFX("FX_Block_UIEffect01", place.position(), place.rotation(),
                                    0.3f * place.worldScale().x);
  }
}

engine::Routine BlockGameManager::ProcessXPower() {
  constexpr float kSeconds = 1.76f, kTick = 0.1f, kBeam = 0.7f;
  // This is kTick / kSeconds: the part of the strongest brick's HP that one tick takes.
  constexpr float kShareATick = 0.056818184f;
  const std::string hero = std::to_string(m_kUserData->GetHeroNumber());
  // The request is cleared here; left set, it would send ProcessControl straight back into this
  // state.
  m_bXPowerWaits = isDragging = m_bCleared = false;
  m_kWeapon->SetActive(false, m_iLevel);
  // Started before the walk, so the time spent walking counts towards the voice delay.
  const TimeHelper voice(true);
  const engine::Vec3 own = m_kPlayer->object().position();
  m_kPlayer->Move({(boardLeftBottom.x + boardRightTop.x) / 2, own.y, own.z});
  while (m_kPlayer->GetState() == BlockGamePlayer::State::Move) co_await engine::nextFrame();
  m_kPlayer->SetFastTurn(true);
  m_kPlayer->Look(engine::kUp);
  m_kPlayer->ChangeState(BlockGamePlayer::State::XPower);
  while (voice.GetElapsedTime() < Const::XPOWER_VOICE_DELAY) co_await engine::nextFrame();
  PlaySound("shoot_skill_start_hero" + hero, 10);
  PlaySound("shoot_skill_start_voice_hero" + hero, 11);

  // Collected once after the walk. The references tell later whether a brick has gone in the
  // meantime.
  const std::vector<engine::Ref<Brick>> bricks = GetBricks();
  int strongest = 0;
  for (const auto& brick : bricks) strongest = std::max(strongest, brick->GetHP());
  // Rounded up so that weak bricks lose something too: with a strongest brick of 100 HP each tick
  // takes 6 (from 5.68), and with 1 HP it takes 1.
  const int damage = static_cast<int>(std::ceil(static_cast<float>(strongest) * kShareATick));
  const auto hurt = [](const engine::Ref<Brick>& kBrick, int iDamage) {
    // Bricks break during the beam while the list stays the same, so each hit checks again.
    if (!kBrick || kBrick->IsDead()) return;
    const engine::SceneObject& object = kBrick->object();
    const engine::Vec3 edge = object.position() - engine::kUp * (Const::BRICK_HEIGHT / 2 * object.worldScale().y);
    kBrick->Damage(iDamage, edge, engine::kUp, true);
  };
  PlayFX(HeroFX("FX_Block_XPower_", 1), object().position());
  co_await engine::waitSeconds(kBeam);
  m_kPlayer->SetFastTurn(false);
  PlaySound("shoot_skill_fire_hero" + hero, 11);
  m_kPlayer->SetStep(BlockGamePlayer::eStep::Firing);
  const TimeHelper beam(true);
  while (beam.GetElapsedTime() < kSeconds) {
    for (const auto& brick : bricks) hurt(brick, damage);
    co_await engine::waitSeconds(kTick);
  }
  // Waits end on frame borders, so there may be fewer ticks than planned; this pass takes the
  // remaining HP. The reference is tested here because GetHP is read before hurt can check it.
  for (const auto& brick : bricks) {
    if (brick) hurt(brick, brick->GetHP());
  }
  m_kPlayer->SetStep(BlockGamePlayer::eStep::Done);
  co_await engine::waitSeconds(kBeam);
  // Bricks that weren't in the list may still stand, in which case the player aims again without
  // passing through Ready.
  ChangeState(HasBricks() ? State::Control : State::Ready);
}

}  // namespace client
