/*
 * Runs a brick through its lives: Initialize() starts one, Damage() wears the hit points down, and
 * Destroy() ends it and tells the owner. The same object is used again, so Initialize() has to
 * reset what the last life left behind, above all isDestroying. IsDead() joins that flag with the
 * hit points, and Damage() refuses dead bricks through it. The idle animation runs beside this in
 * its own routine, started whenever the brick is enabled.
 */
#include "games/block/brick.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <utility>

#include "engine/animation/animator.h"
#include "engine/core/random.h"
#include "engine/scene/description.h"
#include "engine/ui/label.h"
#include "engine/ui/sprite_widget.h"
#include "engine/ui/tween.h"
#include "foundation/effects/game_fx_player.h"
#include "foundation/sound/sound_manager.h"
#include "games/block/block_game_const.h"

namespace client {

namespace {

// By type
constexpr std::array kHPFactor{0, 1, 2, 4, 7, 10};
// Both effect tables are indexed by BrickType and need exactly BrickType::Count entries, or they
// no longer match the EffectNames parameter of PlayFX().
constexpr std::array kHitFX{"",
                            "FX_Block_BlockHit01",
                            "FX_Block_BlockHit02",
                            "FX_Block_BlockHit03",
                            "FX_Block_BlockHit04",
                            "FX_Block_BlockHit05"};
constexpr std::array kBreakFX{"",
                              "FX_Block_BlockFrag01",
                              "FX_Block_BlockFrag02",
                              "FX_Block_BlockFrag03",
                              "FX_Block_BlockFrag04",
                              "FX_Block_BlockFrag05"};

}  // namespace

void Brick::describe(engine::Description& d) {
  d.field("brickSpriteName", &Brick::brickSpriteName);
  d.child("character_rig/Body_rig/body_anim/Text", &Brick::hpText);
  d.child("character_rig/Body_rig/body_anim/Image", &Brick::brickSprite);
}

void Brick::Initialize(int iDefaultHP, BrickType eType, OnBrick onBreak) {
  const auto type = static_cast<std::size_t>(eType);
  animator = object().get<engine::Animator>();
  ++m_iLife;
  // The type scales the hit points: a default of 5 with Strong2, which is index 3, gives 5 * 4 =
  // 20.
  maxHP = remainHP = iDefaultHP * kHPFactor[type];
  brickType = eType;
  isDestroying = false;
  onDestroy = std::move(onBreak);
  if (brickSprite) {
    brickSprite->setSprite(brickSpriteName + "_block0" + std::to_string(type));
    brickSprite->setColor({});
  }
  UpdateUI();
  for (engine::Tween* tween : object().allBelow<engine::Tween>(engine::Include::Inactive)) tween->restart();
  if (animator) animator->play("Emerging", 0);
}

void Brick::UpdateUI() {
  if (hpText) hpText->setText(std::to_string(remainHP));
}

engine::Routine Brick::ProcessIdle() {
  engine::Random& random = engine::Random::shared();
  while (true) {
    co_await engine::waitSeconds(random.range(2.0f, 10.0f));
    // The animator is tested after each wait because the routine starts on enabling, which may
    // come before Initialize() has fetched it.
    if (animator) animator->setTrigger(random.range(0, 2) == 1 ? "IdleVariation2" : "IdleVariation1");
  }
}

void Brick::PlayFX(const EffectNames& strNames, const engine::Vec3& vPos, const engine::Quat& qRot) const {
  GameFXPlayer::Instance().PlayFX(strNames[static_cast<std::size_t>(brickType)],
                                  vPos + BlockGameConst::FX_POSITION_OFFSET, qRot);
}

bool Brick::Damage(int iAttackPoint, const engine::Vec3& vPos, const engine::Vec3& vDir, bool bShowEffect) {
  if (IsDead()) return false;
  // Taking no more than what is left keeps the number on the label from going below 0: 3 points
  // hit by 10 end at 0.
  remainHP -= std::min(iAttackPoint, remainHP);
  UpdateUI();
  if (remainHP <= 0) {
    Destroy(true);
  } else {
    if (animator) animator->play(std::abs(vDir.x) > std::abs(vDir.y) ? "Damage_Horizontal" : "Damage_Vertical", 0);
    if (bShowEffect) {
      PlayFX(kHitFX, vPos, engine::lookRotation(vDir, object().forward()) * engine::angleAxis(-90, -engine::kRight));
    }
  }
  SoundManager::PlaySFX("Impact01", 1);
  return true;
}

void Brick::Destroy(bool bNotify) {
  // The flag is set and tested in one step, so a second call, even one made from inside onDestroy,
  // does nothing.
  if (std::exchange(isDestroying, true)) return;
  // The effect needs the brick's place on the board, so it is played before the brick leaves its
  // parent.
  PlayFX(kBreakFX, object().position(), object().rotation());
  object().setParent(nullptr);
  object().setActive(false);
  if (bNotify && onDestroy) onDestroy(*this);
  SoundManager::PlaySFX("Break01", 2);
}

}  // namespace client
