/*
 * Turns a phase's percentages into HP and picks an item's template name for its owner.
 */
#include "games/shooting/data/shooting_rows.h"

namespace client {
namespace {

IFloat ShareOf(IFloat fMaxHP, IFloat fPer) {
  // A full 100 skips the multiplication by a hundredth, whose rounding could put the upper bound
  // below full HP, and then ValidPhase would reject an unhurt boss.
  return fPer == IFloat::iHundred ? fMaxHP : fMaxHP * (fPer * IFloat::ZeroDot01);
}

}  // namespace

void BossPhaseInfo::Init(IFloat _fMaxHP) {
  m_fMinHP = ShareOf(_fMaxHP, m_iMinHPPer);
  m_fMaxHP = ShareOf(_fMaxHP, m_iMaxHPPer);
}

std::string ShootingItemData::GetResourceName(eHeroDefine eOwner) const {
  // Indexed by the number of the hero, so the order must match eHeroDefine.
  static constexpr const char* kHeroNames[] = {"", "_Zunder", "_Tobbel", "_Korrin", "_Pemma"};
  return m_bPrivateHero ? m_strResourceName + kHeroNames[static_cast<std::size_t>(eOwner)] : m_strResourceName;
}

}  // namespace client
