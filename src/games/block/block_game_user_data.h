#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <optional>

#include "engine/core/ref.h"
#include "games/block/block_game_const.h"
#include "games/block/block_game_data_manager.h"
#include "net/web/ready_params.h"
#include "records/mmo_user_custom_data.h"

namespace client {

class BlockGamePlayer;

// Who plays, with which hero, and what is in hand: balls, ready items, a ticket, charged power attacks.
class BlockGameUserData : public std::enable_shared_from_this<BlockGameUserData> {
 public:
  BlockGameUserData(std::int32_t iPlayerID, eHeroDefine eHero);

  std::int32_t GetPlayerID() const { return m_iPlayerID; }
  eHeroDefine GetHero() const { return m_eHero; }
  std::int32_t GetHeroNumber() const { return static_cast<std::int32_t>(m_eHero); }
  std::int64_t GetUserIDX() const { return m_lUserIDX; }
  void SetIDX(std::int64_t lIDX);
  std::int64_t GetRating() const { return m_lRating; }  // the best score that the ranking knows
  void SetRating(std::int64_t lRating) { m_lRating = lRating; }

  // --- ready items, from 1: three levels of the skill, power attacks, extra balls, tickets ---
  void SetParams(const ReadyParams& iParams);
  void SetParam(std::int32_t iID, std::int32_t iValue);
  std::int32_t GetParam(std::int32_t iID) const { return m_iParams.Get(iID); }
  void SubParam(std::int32_t iID) { SetParam(iID, GetParam(iID) - 1); }
  float GetSkillRate() const;
  int GetSkillDamage(int iBaseDamage) const;
  float GetSkillCooltime() const;

  // --- balls ---
  int GetBallCount(BallType eType) const;
  void AddBallCount(BallType eType, int iAddCount);
  int GetTotalBallCount() const { return GetBallCount(BallType::Count); }
  BallType GetBallTypeByIndex(int iIndex) const;  // in a volley the strong ones come first
  int CalculateAttackPower() const;               // of a whole volley

  // --- power attacks, the ticket and continues ---
  bool AddXPower(int iAdd);  // false where it can't be more, or less
  int GetXPowerCount() const { return m_iXPowerCount; }
  void AddLife(int iLife) { m_iLife += iLife; }
  int GetLife() const { return m_iLife; }
  void Continue() { ++m_iContinueCount; }
  int GetEnableContinueCount() const;
  bool EnableContinue() const { return GetEnableContinueCount() > 0; }

  // --- the avatar ---
  void SetActor(BlockGamePlayer* kActor);
  void SetCustomData(MMOUserCustomData kLook);  // in the hero's suit, with the hero's launcher

 private:
  std::int32_t m_iPlayerID;
  std::int64_t m_lUserIDX = -1;
  eHeroDefine m_eHero;
  BlockHeroData m_kHeroData;
  ReadyParams m_iParams;
  std::array<int, 4> m_listBallCount{0, 1, 0, 0};  // by type
  engine::Ref<BlockGamePlayer> m_kActor;
  std::optional<MMOUserCustomData> m_kCustomData;
  std::int64_t m_lRating = 0;
  int m_iContinueCount = 0;
  int m_iLife = 0;
  int m_iXPowerCount = 0;
};

using BlockGameUserDataPtr = std::shared_ptr<BlockGameUserData>;

}  // namespace client
