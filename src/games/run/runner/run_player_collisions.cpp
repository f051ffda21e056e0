/*
 * Tests a runner's body against obstacles and items once he has moved, and applies what follows
 * from a touch. CheckObstacleCollision either breaks the block, spends a shield or hurts him, and
 * its false tells UpdateActive that he dies. CheckItemCollision gathers the items in reach and
 * passes each to Take, which scores it, uses it and removes it. Both sides feed the score, the
 * skill charge and the totals for the result.
 */
#include <algorithm>

#include "engine/core/random.h"
#include "games/run/actor/run_block.h"
#include "games/run/actor/run_fx.h"
#include "games/run/actor/run_score_effect.h"
#include "games/run/runner/run_effect.h"
#include "games/run/runner/run_hero.h"
#include "games/run/runner/run_player.h"

// What a runner runs into: obstacles hurt him, or break when he is strong enough, and items are his.
namespace client {

// --- obstacles ---

bool RunPlayer::CheckObstacleCollision() {
  const bool strong = CanBreakObstacle();
  // Strength comes before invulnerability: a runner who has both still breaks what he meets.
  if (!strong && IsInvalid()) return true;
  const Corners body = GetCollisionPoints(false);
  const RunField& field = RunField::current();
  RunBlock* block = field.OverlapPolygon(body, eRunCollisionLayerMask::Obstacle, this, -IFloat::MaxValue, m_vPosition,
                                         IFloat::iFive, true);
  // Walls are looked for only by a strong runner who has met no obstacle. For others a wall does
  // no harm here.
  if (block == nullptr && strong) {
    block = field.OverlapPolygon(body, eRunCollisionLayerMask::Wall, this, IFloat::Zero, m_vPosition, IFloat::iOneHalf,
                                 true);
  }
  if (block == nullptr) return true;
  if (strong) {
    // Anything but an obstacle stays whole when it sits at height 0 or lower: a wall at Y = 0
    // remains, one at Y = 2 breaks.
    const bool holdsTrack = block->GetBlockType() != eRunBlockType::Obstacle && block->GetPosition().Y <= IFloat::Zero;
    if (!holdsTrack) Break(*block, body[2]);
    return true;
  }
  if (HasEffect(eRunEffectType::Shield)) {
    // One shield is spent for each hit. The invulnerability that follows keeps the same block from
    // hurting him in the next frame, while he still overlaps it.
    Effects(eRunEffectType::Shield).front()->Stop(true);
    SetInvalid();
    ChargeSkill(eRunSkillChargeMethod::UseShield, IFloat::iOne);
    return true;
  }
  // The loss is measured, not computed, so only health that he really had is counted: a hit of 20
  // with 8 left adds 8.
  const IFloat before = m_fHP;
  StartCommonSkill(eRunCommonSkillID::Damage);
  ++m_kTotals.iObstacleCollision;
  m_kTotals.fTotalObstacleDamage += before - m_fHP;
  // He loses a share of his present speed: at 10 with a reduction of 0.3 he goes on at 7.
  m_fVelocityX -= m_fVelocityX * m_kGlobalData->DAMAGE_VELOCITY_REDUCTION;
  return !m_fHP.IsZero();
}

void RunPlayer::Break(RunBlock& kBlock, IVector2 vPlace) {
  constexpr float kScatter = 0.6f;
  const std::int32_t score = CalculateScore(m_kHeroData->additionalObstacleScore + kBlock.GetScore());
  AddScore(score);
  if (m_bIsMyPlayer) {
    // These random numbers only scatter the score on screen and are drawn for the own player
    // alone, so nothing that decides the game may depend on them.
    engine::Random& random = engine::Random::shared();
    const engine::Vec3 aside(random.range(-kScatter, kScatter), random.range(-kScatter, kScatter), 0);
    RunUtil::SpawnScoreEffect(kBlock.GetBlockType(), kBlock.GetItemType(), engine::Vec3(vPlace.AsVector2(), 0) + aside,
                              score, GetScoreMultiplier());
  }
  PlaySFX(eRunSFXIndex::Block_Throw);
  PlaySFX(eRunSFXIndex::Block_Explosion);
  if (!IsDashing() && m_kActor) RunUtil::PlayFX_Attach("FX_Block", m_kActor->GetModel());
  // Broken walls give score but don't charge the skill.
  if (kBlock.GetBlockType() == eRunBlockType::Obstacle) {
    ChargeSkill(eRunSkillChargeMethod::BreakObstacle, IFloat::iOne);
  }
  kBlock.ChangeState(eRunActorState::Dead);
}

// A share of his health. The farther he has come the larger; upgraded health makes it smaller.
IFloat RunPlayer::CalculateObstacleDamage() const {
  const RunGlobalData& global = *m_kGlobalData;
  const IFloat most = global.MAX_HP + global.READY_ITEM_INCREASE_MAX_HP * global.MAX_UPGRADE_LEVEL;
  // Say the damage factor is 1 and the three constants are 0.3, 0.2 and 0.4. With half of the top
  // health and half of the course behind him, the share is 0.3 - 0.1 + 0.2 = 0.4. A difficulty of
  // 1.5 makes it 0.6, and a maximum of 0.5 then costs 50 of 100 health.
  IFloat share = m_fDamageMultiplier * global.OBSTACLE_DAMAGE_FACTOR1;
  share -= m_fMaxHP / most * global.OBSTACLE_DAMAGE_FACTOR2;
  share += m_fDistanceForDamage / (global.STAGE_COUNT * global.STAGE_AVERAGE_LENGTH) * global.OBSTACLE_DAMAGE_FACTOR3;
  share *= m_kDifficultyData->obstacleDamageMultiplier;
  return IFloat::Clamp(share, global.OBSTACLE_DAMAGE_MIN, global.OBSTACLE_DAMAGE_MAX) * m_fMaxHP;
}

// --- items ---

void RunPlayer::CheckItemCollision() {
  IFloat radius = IsTransforming() ? m_kGlobalData->COLLISION_CHECK_RADIUS_TRANSFORM
                                   : m_kGlobalData->COLLISION_CHECK_RADIUS_DEFAULT;
  radius *= GetBodyScale();
  m_listFound.clear();
  const auto find = [this, radius](IFloat fOffsetY) {
    const IVector2 center{m_vCenter.X, m_vCenter.Y + fOffsetY};
    RunField::current().FindBlocksInRange(eRunBlockType::Item, center, radius, true, this, false, m_listFound);
  };
  if (IsSliding()) {
    find(IFloat::Zero);
  } else {
    // Upright, he reaches with two circles, one below and one above his center: at a height of 2
    // they lie 0.4 away. One is enough when he slides.
    const IFloat offset = GetHeight() * IFloat::Zero2;
    find(-offset);
    find(offset);
  }
  for (std::size_t i = 0; i < m_listFound.size(); ++i) {
    const auto now = m_listFound.begin() + static_cast<std::ptrdiff_t>(i);
    // An item in both circles is in the list twice. Only its first place counts, or it would be
    // scored and used twice.
    if (std::find(m_listFound.begin(), now, *now) == now) Take(**now);
  }
}

void RunPlayer::Take(RunBlock& kItem) {
  // Scored before it is used, so an effect that the item starts can't raise its own score.
  const std::int32_t score = CalculateScore(kItem.GetScore());
  AddScore(score);
  if (m_bIsMyPlayer) {
    RunUtil::SpawnScoreEffect(kItem.GetBlockType(), kItem.GetItemType(), kItem.GetPosition().AsVector3(), score,
                              GetScoreMultiplier());
  }
  const IFloat before = m_fHP;
  UseItem(kItem.GetItemType());
  RunUtil::PlayFX(m_kGlobalData->GET_ITEM_FX, engine::Vec3(m_vCenter.AsVector2(), 0));
  ChargeSkill(eRunSkillChargeMethod::GetItem, IFloat::iOne);
  kItem.ChangeState(eRunActorState::Despawn);
  // Counts what he gained after clamping: an item worth 20 at 95 of 100 adds 5.
  if (m_fHP > before) m_kTotals.fTotalRecoverAmount += m_fHP - before;
}

void RunPlayer::UseItem(eRunItemType eItem) {
  struct Special {
    eRunItemType eItem;
    eRunCommonSkillID eSkill;
    eRunSFXIndex eSound;
  };
  static constexpr Special kSpecials[] = {
      {eRunItemType::Special_RecoverHP_1, eRunCommonSkillID::Item_RecoverHP1, eRunSFXIndex::Get_Item_Recovery},
      {eRunItemType::Special_RecoverHP_2, eRunCommonSkillID::Item_RecoverHP2, eRunSFXIndex::Get_Item_Recovery_Big},
      {eRunItemType::Special_Dash, eRunCommonSkillID::Item_Dash, eRunSFXIndex::Get_Item_Dash},
      {eRunItemType::Special_Gaint, eRunCommonSkillID::Item_Giant, eRunSFXIndex::Get_Item_Giant},
      {eRunItemType::Special_Magnet, eRunCommonSkillID::Item_Magnet, eRunSFXIndex::Get_Item_Magnet},
      {eRunItemType::Special_ObstacleToItem, eRunCommonSkillID::Item_ReplaceObstacle,
       eRunSFXIndex::Get_Item_Replace_Obstacle}};
  if (eItem >= eRunItemType::Bonus_1 && eItem <= eRunItemType::Bonus_9) {
    // The nine letters must stay consecutive in the enum, since the distance from the first is the
    // index: Bonus_3 gives 2.
    SetBonusFlag(static_cast<std::int32_t>(eItem) - static_cast<std::int32_t>(eRunItemType::Bonus_1), true);
    return PlaySFX(eRunSFXIndex::Get_Item_Alphabet);
  }
  const auto* special = std::ranges::find(kSpecials, eItem, &Special::eItem);
  // Whatever has no row in the table counts as a plain score item, so a new special item needs a
  // row to have its effect.
  if (special == std::end(kSpecials)) {
    ChargeSkill(eRunSkillChargeMethod::GetScoreItem, IFloat::iOne);
    return PlaySFX(eRunSFXIndex::Get_Item_Score);
  }
  StartCommonSkill(special->eSkill);
  PlaySFX(special->eSound);
}

}  // namespace client
