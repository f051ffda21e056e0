/*
 * Keeps what a player owns across several heroes: lives, score, skill charges, continues and auto
 * fire. SetPlayerUnit binds the hero of the moment and hands the lasting settings on to it, while
 * changes to the counts are passed to the HUD. Skill charges depend on the bound hero, whose
 * maximum limits them.
 */
#include "games/shooting/hero/shooting_user_data.h"

#include <algorithm>

#include "games/shooting/actor/shooting_field.h"
#include "games/shooting/hero/shooting_player.h"
#include "net/web/recv_global_data.h"

namespace client {
namespace {

constexpr auto kAddLife = static_cast<std::int32_t>(eShootingReadyItemIndex::AddLife);

}  // namespace

// Once it is gone, the same hero may play for somebody else.
ShootingPlayer* ShootingUserData::GetPlayerUnit() const {
  // The stored hero counts only while it carries this player's ID, so a newly set hero is not
  // found before its ID matches.
  return m_kPlayerUnit && m_kPlayerUnit->GetPlayerID() == m_iPlayerID ? m_kPlayerUnit.get() : nullptr;
}

void ShootingUserData::SetPlayerUnit(ShootingPlayer& kPlayerUnit) {
  m_kPlayerUnit = &kPlayerUnit;
  kPlayerUnit.SetAutoFire(m_bUseAutoFire);
  m_bGameOver = false;
}

void ShootingUserData::LeavePlayerUnit(const ShootingPlayer& kPlayerUnit) {
  // Compares first, so that an old hero leaving late doesn't unbind the one that has replaced it.
  if (m_kPlayerUnit.get() == &kPlayerUnit) m_kPlayerUnit.reset();
}

// --- what was brought along ---

void ShootingUserData::SetParams(const ReadyParams& iParams) {
  m_iParams = iParams;
  // The first life is free: two brought along make 3, none makes 1. This overwrites the count, so
  // it belongs before any life is used.
  m_iLife = iParams.Get(kAddLife) + 1;
}

std::int32_t ShootingUserData::GetParam(std::int32_t iItem) const {
  return iItem == kAddLife ? 0 : m_iParams.Get(iItem);
}

void ShootingUserData::UseReadyItem(eShootingReadyItemIndex eItem, bool bSuccess) {
  ShootingField& field = ShootingField::current();
  if (eItem == eShootingReadyItemIndex::AddLife) {
    bSuccess ? field.SetPlayerRespon(m_iPlayerID) : field.SetGameOver(m_iPlayerID);
  } else if (eItem == eShootingReadyItemIndex::AutoFire) {
    // The flag serves the heroes still to come, through SetPlayerUnit; the one already on the
    // field has to be told directly.
    m_bUseAutoFire = true;
    if (ShootingPlayer* hero = GetPlayerUnit()) hero->SetAutoFire(true);
  }
}

// --- counts ---

void ShootingUserData::AddLife(std::int32_t iAdd) {
  m_iLife += iAdd;
  ShootingField::current().GetHUD().UpdateLife(m_iPlayerID);
}

void ShootingUserData::AddScore(std::int32_t iAdd) {
  m_iScore += iAdd;
  ShootingField::current().GetHUD().UpdateScore(m_iPlayerID);
}

void ShootingUserData::SetSkill(std::int32_t iSkill) {
  const ShootingPlayer* hero = GetPlayerUnit();
  if (!hero || !hero->IsState(eActorState::Active)) return;
  // The inner max keeps the upper bound from falling below 0, for which clamp is undefined. With a
  // maximum of 3, adding 2 to 2 gives 3.
  m_iSkill = std::clamp(iSkill, 0, std::max(hero->GetMaxSkill(), 0));
  ShootingField::current().GetHUD().UpdateSkill(m_iPlayerID);
}

std::int32_t ShootingUserData::GetEnableContinueCount() const {
  return RecvGlobalData::Instance().GetMaxContinueCount(RecvGlobalData::GetNowGameID()) - m_iContinueCount;
}

// Doesn't look at the allowance itself, so EnableContinue has to be asked first. The score is
// kept.
void ShootingUserData::Continue() {
  m_iLife = 1;
  ++m_iContinueCount;
  m_bGameOver = false;
}

}  // namespace client
