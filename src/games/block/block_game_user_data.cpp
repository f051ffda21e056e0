/*
 * Keeps what a player brings into the game and derives skill values, the order of balls in a
 * volley and the avatar's look from it. Ready items go through SetParam, which keeps the life in
 * step with the ticket. Look and actor may arrive in either order: SetCustomData stores the look
 * and dresses an actor that is there, and SetActor dresses one that comes later.
 */
#include "games/block/block_game_user_data.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "games/block/block_game_player.h"
#include "net/web/recv_global_data.h"
#include "records/mmo_custom_utility.h"

namespace client {

namespace {

constexpr std::int32_t kTicket = 6;

// Fashions and items, by hero from None on.
constexpr std::array<std::int32_t, 5> kSuits{0, 701310, 701410, 701610, 701510};
constexpr std::array<std::int32_t, 5> kLaunchers{0, 130005, 130006, 130007, 130008};

}  // namespace

BlockGameUserData::BlockGameUserData(std::int32_t iPlayerID, eHeroDefine eHero)
    : m_iPlayerID(iPlayerID), m_eHero(eHero), m_kHeroData(BlockGameDataManager::Instance().GetBlockHeroData(eHero)) {}

void BlockGameUserData::SetIDX(std::int64_t lIDX) {
  // Stored as well as passed on, so that SetActor can give it to a later actor.
  m_lUserIDX = lIDX;
  if (m_kActor) m_kActor->SetIdx(lIDX);
}

// --- ready items ---

void BlockGameUserData::SetParams(const ReadyParams& iParams) {
  m_iParams = iParams;
  // Copying the whole set goes past SetParam, so the ticket is set once more to refresh m_iLife.
  SetParam(kTicket, iParams.Get(kTicket));
}

void BlockGameUserData::SetParam(std::int32_t iID, std::int32_t iValue) {
  m_iParams.Set(iID, iValue);
  // A life is 1 or 0 however many tickets there are: going from 3 tickets to 2 leaves it at 1.
  // This replaces whatever AddLife has added.
  if (iID == kTicket) m_iLife = iValue > 0 ? 1 : 0;
}

float BlockGameUserData::GetSkillRate() const {
  return m_kHeroData.m_fSkillRate + m_kHeroData.m_fParamValue1 * static_cast<float>(GetParam(1));
}

int BlockGameUserData::GetSkillDamage(int iBaseDamage) const {
  // Each level adds to the factor, not to the damage: a base factor of 1.5 with 0.1 per level
  // gives 2 at level 5, so 10 becomes 20.
  const float factor = m_kHeroData.m_fSkillDamageMul + m_kHeroData.m_fParamValue2 * static_cast<float>(GetParam(2));
  return engine::roundToInt(factor * static_cast<float>(iBaseDamage));
}

float BlockGameUserData::GetSkillCooltime() const {
  return m_kHeroData.m_fSkillCooltime - m_kHeroData.m_fParamValue3 * static_cast<float>(GetParam(3));
}

// --- balls ---

int BlockGameUserData::GetBallCount(BallType eType) const {
  // Count stands for all types together and has no slot of its own to read here.
  if (eType != BallType::Count) return m_listBallCount[static_cast<std::size_t>(eType)];
  return GetBallCount(BallType::Normal) + GetBallCount(BallType::Power) + GetBallCount(BallType::UltraPower);
}

void BlockGameUserData::AddBallCount(BallType eType, int iAddCount) {
  int& count = m_listBallCount[static_cast<std::size_t>(eType)];
  // Taking away more balls than there are leaves zero.
  count = std::max(count + iAddCount, 0);
}

BallType BlockGameUserData::GetBallTypeByIndex(int iIndex) const {
  const int ultra = GetBallCount(BallType::UltraPower), power = GetBallCount(BallType::Power);
  // With 2 ultra and 3 power balls, indexes 0 and 1 are UltraPower, 2 to 4 Power, and all from 5
  // on Normal.
  return iIndex < ultra ? BallType::UltraPower : iIndex < ultra + power ? BallType::Power : BallType::Normal;
}

int BlockGameUserData::CalculateAttackPower() const {
  int power = 0;
  for (const BallType type : {BallType::Normal, BallType::Power, BallType::UltraPower}) {
    power += GetBallCount(type) * AttackPointOf(type);
  }
  return power;
}

// --- power attacks and continues ---

bool BlockGameUserData::AddXPower(int iAdd) {
  constexpr std::int32_t kXPower = 4;
  const int wished = m_iXPowerCount + iAdd;
  // The ready item sets the cap. With a cap of 3 and 3 charges, adding 1 leaves 3 and returns
  // false; so does taking 1 from 0, which leaves 0.
  m_iXPowerCount = std::max(std::min(wished, GetParam(kXPower)), 0);
  return m_iXPowerCount == wished;
}

int BlockGameUserData::GetEnableContinueCount() const {
  return RecvGlobalData::Instance().GetMaxContinueCount(RecvGlobalData::GetNowGameID()) - m_iContinueCount;
}

// --- the avatar ---

void BlockGameUserData::SetActor(BlockGamePlayer* kActor) {
  // Has to be read before m_kActor is replaced, since it asks whether there was no actor until
  // now.
  const bool dress = !m_kActor && m_kCustomData;
  m_kActor = kActor;
  if (kActor == nullptr) return;
  kActor->SetIdx(m_lUserIDX);
  // shared_from_this needs a shared_ptr that already owns this object, so SetActor can't be used
  // on one made in any other way.
  kActor->SetUserData(shared_from_this());
  if (dress) kActor->SetUserCustomData(*m_kCustomData);
}

void BlockGameUserData::SetCustomData(MMOUserCustomData kLook) {
  const auto hero = static_cast<std::size_t>(m_eHero);
  // Build, clothes and equipment are overwritten, while the rest of the player's look stays. The
  // four parts are emptied because the hero's suit is a one-piece and the launcher goes into the
  // right hand.
  kLook.bodyValues = MMOCustomUtility::GetDefaultUserCustomData().bodyValues;
  for (const eMMOClothPart part :
       {eMMOClothPart::Upper, eMMOClothPart::Lower, eMMOClothPart::Back, eMMOClothPart::Weapon}) {
    kLook.Cloth(part).fashionID = 0;
  }
  kLook.Cloth(eMMOClothPart::Onepiece).fashionID = kSuits[hero];
  kLook.Cloth(eMMOClothPart::Onepiece).useOriginalColor = true;
  kLook.equipItemID.fill(0);
  kLook.equipItemID[static_cast<std::size_t>(eMMOAttachableBone::RightHand)] = kLaunchers[hero];
  // Stored before the actor is dressed, and kept for an actor that is set later.
  m_kCustomData = std::move(kLook);
  if (m_kActor) m_kActor->SetUserCustomData(*m_kCustomData);
}

}  // namespace client
