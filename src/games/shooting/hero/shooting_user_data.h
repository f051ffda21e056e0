#pragma once

#include <cstdint>

#include "engine/core/ref.h"
#include "games/shooting/data/shooting_types.h"
#include "net/web/chosen_play.h"
#include "net/web/ready_params.h"

namespace client {

class ShootingPlayer;

// A player in one match: lives, points and what was brought along. The hero on the field changes with every life.
class ShootingUserData {
 public:
  ShootingUserData(std::int32_t iPlayerID, eHeroDefine eHero) : m_iPlayerID(iPlayerID), m_eHero(eHero) {}

  std::int32_t GetPlayerID() const { return m_iPlayerID; }
  void SetPlayerID(std::int32_t iPlayerID) { m_iPlayerID = iPlayerID; }
  eHeroDefine GetHero() const { return m_eHero; }
  ShootingPlayer* GetPlayerUnit() const;  // none between two lives
  void SetPlayerUnit(ShootingPlayer& kPlayerUnit);
  void LeavePlayerUnit(const ShootingPlayer& kPlayerUnit);  // to another player's next life

  void SetParams(const ReadyParams& iParams);
  std::int32_t GetParam(std::int32_t iItem) const;  // by its number; 0 for lives, which are counted apart
  void UseReadyItem(eShootingReadyItemIndex eItem, bool bSuccess);

  void AddLife(std::int32_t iAdd);
  std::int32_t GetLife() const { return m_iLife; }
  void AddScore(std::int32_t iAdd);
  std::int64_t GetScore() const { return m_iScore; }
  void AddSkill(std::int32_t iAdd) { SetSkill(m_iSkill + iAdd); }
  void SetSkill(std::int32_t iSkill);  // only while the hero fights
  std::int32_t GetSkill() const { return m_iSkill; }

  bool EnableContinue() const { return GetEnableContinueCount() > 0; }
  std::int32_t GetEnableContinueCount() const;
  void Continue();
  void SetGameOver() { m_bGameOver = true; }
  bool IsGameOver() const { return m_bGameOver; }

 private:
  std::int32_t m_iPlayerID;
  eHeroDefine m_eHero;
  std::int32_t m_iLife = 1;  // each hero that comes takes one
  std::int32_t m_iSkill = 0;
  std::int64_t m_iScore = 0;
  std::int32_t m_iContinueCount = 0;
  bool m_bGameOver = false;
  engine::Ref<ShootingPlayer> m_kPlayerUnit;
  ReadyParams m_iParams;
  bool m_bUseAutoFire = false;  // in all further lives, too
};

}  // namespace client
