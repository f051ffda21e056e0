#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <vector>

#include "fixed/ifloat.h"
#include "games/shooting/data/shooting_types.h"
#include "lockstep/actor/actor_motion.h"
#include "net/web/chosen_play.h"

// The rows of the shooting game's tables. Constants count for each level of a ready item.
namespace client {

struct HeroData {
  eHeroDefine m_eHeroDefine = eHeroDefine::None;
  std::string m_strBundlePath;
  std::string m_strResourceName;  // of its template and pool
  std::int32_t m_iMaxPhaseLevel = 0;
  IFloat m_iMaxHP, m_fHPConst;
  IFloat m_iMaxPower, m_fPowerConst;  // 100: bullets do their own damage
  std::int32_t m_iMaxSkill = 0;
  IFloat m_fSkillConst;
  IFloat m_fSpeed, m_fChargeSpeed, m_fChargeTime, m_fArmor;
  std::int32_t m_iChargeShieldID = 0;
  IFloat m_fSkillDamage;
  std::int32_t m_iSkillHitCount = 0;
  IFloat m_fSkillHitCycle, m_fSkillWidth, m_fSkillHeight, m_fSkillBulletClearRange;
};

struct ChargeShieldData {
  std::int32_t m_iID = 0;
  std::string m_strBundlePath, m_strResourceName;
  IFloat m_fMaxHP, m_fHPConst, m_fChargeTime;
  IFloat m_fCollisionRadius;  // in hundredths of a unit
  IFloat m_fOffsetZ, m_fLandingOffsetY;
  IFloat m_fBulletDamageMultiplier, m_fHitCycle;
};

// One step of a boss.
struct PatternData {
  enum class eActionType : std::int32_t { Move, Attack, Wait, PhaseWeaponEnable, Count };

  std::int32_t m_iID = 0;
  eActionType m_ePatternType = eActionType::Move;
  IFloat m_fValue;  // which move; how long at least; 0 pauses the phase's weapon
  eActorAnimationDefine m_eLandingAni = eActorAnimationDefine::ACTOR_ANI_NONE;
  eActorAnimationDefine m_eFlyingAni = eActorAnimationDefine::ACTOR_ANI_NONE;
  IFloat m_fClipSpeed;
  std::int32_t m_iAutoTurretID = 0;  // below 0: none
  IFloat m_fAutoTurretDelay;
};
using PatternGroup = std::map<std::int32_t, PatternData>;

// What a boss does while its HP lie in a range.
struct BossPhaseInfo {
  static constexpr IFloat kSameChunkSpeed = IFloat::MaxValue;

  IFloat m_iMinHPPer, m_iMaxHPPer;
  IFloat m_fPatternStartDelay;
  const PatternGroup* m_dicPatternData = nullptr;
  bool m_bFly = false;
  std::int32_t m_iPhaseWeaponID = -1;
  IFloat m_fArmor;
  std::vector<std::int32_t> m_listSummonBossID;
  IFloat m_fInvalidTime;
  IFloat m_fChunkSpeed = kSameChunkSpeed;
  std::string m_strBGM;  // "off": none
  IFloat m_fBGMDelay;
  std::vector<std::int32_t> m_listPatternID = {};
  IFloat m_fMinHP = {}, m_fMaxHP = {};

  void Init(IFloat _fMaxHP);
  bool ValidPhase(IFloat _fHP) const { return m_fMinHP < _fHP && _fHP <= m_fMaxHP; }
};

struct BossData {
  static constexpr IFloat m_gCameraDuration = IFloat::iOne;

  std::int32_t m_iID = 0;
  std::int32_t m_iEnemyID = 0;  // whose row has its HP and score
  std::string m_strBundlePath, m_strResourceName;
  std::string m_strDeadFX;
  IFloat m_fDeadFXDelay;
  IFloat m_fDefaultAngle, m_fSpeed, m_fDamage;
  IFloat m_fBulletClearRange = IFloat::Create(5000);      // in hundredths of a unit
  IFloat m_fPitch, m_fZoom, m_fOffsetZ, m_fSpawnOffsetZ;  // of the camera in its fight
  bool m_bFly = false;
  IFloat m_fChunkSpeed;
  bool m_bDead = false;                             // false: it flees
  std::vector<BossPhaseInfo> m_listPhaseInfo = {};  // from full HP downwards
};

struct EnemyData {
  std::int32_t m_iID = 0;
  IFloat m_fHP;
  std::int32_t m_iScore = 0;
};

struct ShootingItemData {
  std::int32_t m_iID = 0;
  std::string m_strResourceName;
  eShootingItemType m_eItemType = eShootingItemType::None;
  IFloat m_iValue;
  bool m_bLanding = false;      // falls to the ground
  bool m_bMagnet = false;       // is drawn to who comes near
  bool m_bPrivateHero = false;  // has a template for each hero

  std::string GetResourceName(eHeroDefine eOwner) const;
};

// What a turret gives its bullets along. Times are seconds.
struct BulletData {
  eBulletMoveType m_eBulletMoveType = eBulletMoveType::Direction;
  IFloat m_fSpeed, m_fSpeedAcc, m_fSpeedAccTime, m_fSpeedAccDelay;
  IFloat m_fAngleAcc, m_fAngleAccMax, m_fAngleAccTime, m_fAngleAccDelay;
  IFloat m_iDamage;
  IFloat m_iHP = IFloat::iMinusOne;        // below 0: nothing shoots it down
  IFloat m_fDuration = IFloat::iMinusOne;  // 0 or less: as long as it is in sight
  IFloat m_fHitCycle;                      // before one that pierces hits the same target again
};

}  // namespace client
