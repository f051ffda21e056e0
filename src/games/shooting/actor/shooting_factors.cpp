/*
 * Scales the damage, HP and score of opponents with the two difficulties held by ShootingField,
 * using factors from the current game's row.
 */
#include "games/shooting/actor/shooting_factors.h"

#include "games/shooting/actor/shooting_field.h"
#include "tables/data_manager.h"

namespace client {
namespace {

// The second count starts at one, so it adds nothing at its lowest level. Factors of 0.5 with
// counts 3 and 2 give 0.5 * 3 + 0.5 * 1 = 2.
float Grown(IFloat fFactor, IFloat fFactor2, std::int32_t iTimes, std::int32_t iTimes2) {
  return fFactor.AsFloat() * static_cast<float>(iTimes) + fFactor2.AsFloat() * static_cast<float>(iTimes2 - 1);
}

// Without a row opponents are worth what their own rows say.
const GameInfo& Game() {
  static const GameInfo none = [] {
    GameInfo plain;
    plain.m_fHPFactor = plain.m_fDamageFactor = plain.m_fScoreFactor1 = IFloat::iOne;
    return plain;
  }();
  const GameInfo* game = DataManager::Instance().GetGameDataNowGame();
  return game ? *game : none;
}

}  // namespace

std::int32_t ShootingFactors::Damage() {
  const IFloat factor = Game().m_fDamageFactor;
  return static_cast<std::int32_t>(
      Grown(factor, factor, ShootingField::ms_iDifficulty, ShootingField::ms_iDeployDifficulty));
}

IFloat ShootingFactors::HP(IFloat fHP) {
  const IFloat factor = Game().m_fHPFactor;
  // The multiplier is cut before it is applied: 2.5 becomes 2, and 100 HP become 200.
  const auto times = static_cast<std::int64_t>(
      Grown(factor, factor, ShootingField::ms_iDifficulty, ShootingField::ms_iDeployDifficulty));
  return fHP * static_cast<float>(times);
}

std::int32_t ShootingFactors::Score(std::int32_t iScore) {
  // The difficulties swap places here. With factors 1 and 0.5, a deploy difficulty of 2 and a
  // difficulty of 3 give 2 + 1 = 3.
  const float factor = Grown(Game().m_fScoreFactor1, Game().m_fScoreFactor2, ShootingField::ms_iDeployDifficulty,
                             ShootingField::ms_iDifficulty);
  return static_cast<std::int32_t>(factor * static_cast<float>(iScore));
}

}  // namespace client
