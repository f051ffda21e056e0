/*
 * Creates the effects that place blocks on a runner's track, either after a throw or at once in
 * place of obstacles. For a throw, the target is fixed when the effect starts, RunField's After
 * delays the spawning by the flight time, and ShowThrow only draws the projectile. What changes
 * the track therefore runs for each runner, while the drawing is limited to the own one. Random
 * choices are drawn from the runner himself. CreateBlockEffect is the way in, as the classes are
 * local to this file.
 */
#include <memory>
#include <optional>
#include <string>

#include "engine/render/particle_system.h"
#include "foundation/object_pooling_manager.h"
#include "games/run/actor/run_block.h"
#include "games/run/actor/run_fx.h"
#include "games/run/actor/run_projectile.h"
#include "games/run/actor/run_sounds.h"
#include "games/run/data/run_random_blocks.h"
#include "games/run/runner/run_effect.h"
#include "games/run/runner/run_effects.h"
#include "games/run/runner/run_player.h"

// Effects that put new blocks on a runner's track. One that is thrown there is seen by its own player only, but comes
// at the same time on all devices.
namespace client {
namespace {

// How long the throw takes.
IFloat GetFlightTime(const std::string& strProjectile) {
  // The duration is read from the pooled model, not from a projectile in flight, because ShowThrow
  // starts none for other devices' runners. A duration of 1.2 at game speed 1.5 gives 0.8; without
  // a projectile the time is zero.
  const engine::SceneObject* model = ObjectPoolingManager::GetPooledObj(strProjectile);
  const auto* projectile = model ? model->get<RunProjectile>() : nullptr;
  return projectile ? projectile->GetDuration() / RunTimer::ms_fGameSpeed : IFloat::Zero;
}

void ShowThrow(const std::string& strProjectile, const KeptBlock& kTarget, const IVector3& vPlace,
               const RunPlayer& kRunner) {
  // From here on the code runs on one device only, so nothing below may change the track or draw
  // from the runner's random numbers.
  if (!kRunner.IsMyPlayer()) return;
  const engine::Ref<RunFX> effect = RunUtil::PlayFX(strProjectile, engine::Vec3(kRunner.GetCenter().AsVector2(), 0));
  auto* projectile = effect ? effect->GetParticles()->object().get<RunProjectile>() : nullptr;
  if (projectile) projectile->Initialize(kTarget, vPlace.AsVector3(), kRunner);
}

// A place so far ahead of a runner, but in sight.
IVector3 GetPlaceAhead(const RunPlayer& kRunner, IFloat fOffsetX, IFloat fMargin) {
  IVector3 place = kRunner.GetPosition();
  // An offset of 8 at multiplier 1.5 would be 12, but a visible range of 10 with a margin of 2
  // limits it to 8.
  place.X +=
      IFloat::Min(fOffsetX * kRunner.GetBlockSpeedMultiplier(), kRunner.GetGlobalData().BLOCK_VISIBLE_RANGE - fMargin);
  return place;
}

std::optional<RunRandomBlocks::Entry> GetRandomBlock(const std::string& strList, RunPlayer& kRunner) {
  const auto blocks = RunEffectUtil::ParseRandomBlockInfo(strList);
  if (!blocks) return std::nullopt;
  // Chances are weights: with entries of 30 and 70, a draw of 45 leaves 15 after the first and -55
  // after the second, so the second is taken. A list that can't be parsed draws no number at all.
  std::int32_t drawn = kRunner.RandomInRange(0, blocks->iTotalChance);
  for (const RunRandomBlocks::Entry& entry : blocks->listEntry) {
    drawn -= entry.iChance;
    if (drawn <= 0) return entry;
  }
  return std::nullopt;
}

// --- one block ---

// In place of an item, if there is one where it is to come.
class RunEffectSpawnBlock : public RunEffect {
 protected:
  bool OnInitialize() override {
    m_strBlockName = Data().stringValue1;
    return !m_strBlockName.empty();
  }
  bool OnStart() override {
    IVector3 place = GetPlaceAhead(*m_kOwner, m_fFloatValue1, IFloat::Zero);
    place.Y += m_fFloatValue2;
    // The item is kept through the flight and asked for again at landing, since it may be gone by
    // then. If there is one, the new block takes its exact position instead of the computed one.
    const KeptBlock item(FindItem(place.ToIVector2()));
    if (const RunBlock* found = item.Get()) place = found->GetPosition();
    const std::string& effect = Data().stringValue2;
    // The callback holds copies and a reference to the owner, not this effect, which may have
    // ended before the throw lands. If the owner is gone, nothing is spawned and the item stays.
    RunField::current().After(GetFlightTime(effect),
                              [item, place, name = m_strBlockName, owner = engine::Ref(m_kOwner)] {
                                if (!owner) return;
                                if (RunBlock* replaced = item.Get()) replaced->ChangeState(eRunActorState::Despawn);
                                RunUtil::SpawnBlock(name, place, IFloat::Zero, nullptr, owner.get());
                              });
    ShowThrow(effect, item, place, *m_kOwner);
    return true;
  }

  std::string m_strBlockName;

 private:
  // Special and precious ones aren't replaced.
  RunBlock* FindItem(IVector2 vPlace) const {
    RunField::Blocks items;
    // Items that end left of the place are left out, so only those at it or beyond it are
    // considered.
    RunField::current().FindBlocksInRange(eRunBlockType::Item, vPlace, m_fFloatValue3, true, m_kOwner, false, items);
    for (RunBlock* item : items) {
      const eRunItemType type = item->GetItemType();
      const bool letter = type >= eRunItemType::Bonus_1 && type <= eRunItemType::Bonus_9;
      // The first fitting item in list order is taken, which needn't be the nearest. The
      // comparisons depend on the order of eRunItemType: everything up to Score_3, and the run
      // from Bonus_1 to Bonus_9.
      if (type <= eRunItemType::Score_3 || letter) return item;
    }
    return nullptr;
  }
};

// Differs from its base only in where the name comes from. It is drawn once at initialization, and
// the inherited OnStart then uses it like a fixed one; without a draw the effect fails to
// initialize.
class RunEffectSpawnRandomBlock : public RunEffectSpawnBlock {
 protected:
  bool OnInitialize() override {
    const auto drawn = GetRandomBlock(Data().stringValue1, *m_kOwner);
    if (drawn) m_strBlockName = drawn->strName;
    return drawn.has_value();
  }
};

// --- several at any height, and perhaps another skill ---

class RunEffectSpawnRandomBlock2 : public RunEffect {
 protected:
  bool OnStart() override {
    // Drawn at each start, before the height. Both draws use the runner's random numbers, so their
    // order has to be the same on all devices.
    const auto drawn = GetRandomBlock(Data().stringValue1, *m_kOwner);
    if (!drawn) return false;
    IVector3 place = GetPlaceAhead(*m_kOwner, m_fFloatValue1, IFloat::iTwo);
    // The height is drawn between two fixed bounds and replaces the runner's own, so it doesn't
    // depend on whether he is jumping.
    place.Y = m_kOwner->RandomInRange(IFloat::Create(m_iIntValue1), m_fFloatValue2);
    const std::string& effect = Data().stringValue2;
    RunField::current().After(GetFlightTime(effect),
                              [block = *drawn, place, next = m_iIntValue2, owner = engine::Ref(m_kOwner)] {
                                if (!owner) return;
                                for (std::int32_t i = 0; i < block.iCount; ++i) {
                                  RunUtil::SpawnBlock(block.strName, place, IFloat::Zero, nullptr, owner.get());
                                }
                                // The skill number counts from 1 so that 0 can mean none: 3 starts
                                // the skill at index 2, and only once the blocks are there.
                                if (next > 0) owner->StartHeroSkill(next - 1, true);
                              });
    ShowThrow(effect, KeptBlock(), place, *m_kOwner);
    return true;
  }
};

// --- instead of obstacles ---

class RunEffectReplaceObstacle : public RunEffect {
 protected:
  bool OnInitialize() override { return m_fFloatValue1 > IFloat::Zero && !Data().stringValue1.empty(); }
  bool OnStart() override {
    RunField::Blocks obstacles;
    // The obstacles are gathered into a list of their own before any is replaced. boolValue1
    // limits the search to the distance in X, whatever their height.
    RunField::current().FindBlocksInRange(eRunBlockType::Obstacle, m_kOwner->GetCenter(), m_fFloatValue1, true,
                                          m_kOwner, Data().boolValue1, obstacles);
    bool any = false;
    for (RunBlock* obstacle : obstacles) {
      // The |= calls the fill for each obstacle; a short-circuiting || would stop filling after
      // the first success. The obstacle is despawned afterwards because its cells and centre are
      // still read here.
      any |= m_iIntValue1 > 0 ? FillSquare(*obstacle) : FillCells(*obstacle);
      obstacle->ChangeState(eRunActorState::Despawn);
    }
    if (any) RunUtil::PlaySFX(eRunSFXIndex::Item_Replace, m_kOwner);
    return true;
  }

 private:
  bool Put(const IVector3& vPlace) const {
    // The effect is drawn for the own player only, but the block is spawned for any runner, as it
    // belongs to the game's state.
    if (m_kOwner->IsMyPlayer()) RunUtil::PlayFX(Data().stringValue2, vPlace.AsVector3());
    return RunUtil::SpawnBlock(Data().stringValue1, vPlace, IFloat::Zero, nullptr, m_kOwner) != nullptr;
  }
  bool FillCells(const RunBlock& kObstacle) const {
    bool any = false;
    for (const IVector3& cell : kObstacle.GetCellPositions()) any |= Put(cell);
    return any;
  }
  // One cell lower and nearer than the obstacle's middle.
  bool FillSquare(const RunBlock& kObstacle) const {
    // For a side of 3, half is 2 and the offsets are -2, -1 and 0 cells. For a side of 2 it is
    // 1.5, which gives -1.5 and -0.5.
    const IFloat half = IFloat::Create(m_iIntValue1 + 1) / IFloat::iTwo;
    bool any = false;
    for (std::int32_t x = 0; x < m_iIntValue1; ++x) {
      for (std::int32_t y = 0; y < m_iIntValue1; ++y) {
        any |= Put(kObstacle.GetCenter() +
                   IVector3{(x - half) * RunBlock::CELL_SIZE, (y - half) * RunBlock::CELL_SIZE, IFloat::Zero});
      }
    }
    return any;
  }
};

}  // namespace

// Null means that the type isn't one of the block effects, so a caller has to test the result
// before using it.
std::unique_ptr<RunEffect> RunEffectUtil::CreateBlockEffect(eRunEffectType eType) {
  switch (eType) {
    case eRunEffectType::SpawnBlock:
      return std::make_unique<RunEffectSpawnBlock>();
    case eRunEffectType::SpawnRandomBlock:
      return std::make_unique<RunEffectSpawnRandomBlock>();
    case eRunEffectType::SpawnRandomBlock2:
      return std::make_unique<RunEffectSpawnRandomBlock2>();
    case eRunEffectType::ReplaceObstacle:
      return std::make_unique<RunEffectReplaceObstacle>();
    default:
      return nullptr;
  }
}

}  // namespace client
