#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "engine/core/current.h"
#include "fixed/ivector3.h"
#include "games/shooting/actor/shooting_screen.h"
#include "games/shooting/data/shooting_types.h"
#include "lockstep/process_base.h"

namespace client {

class ChunkItem;
class ScrollingGround;
class ShootingActorBase;
class ShootingBullet;
class ShootingItem;
class ShootingUserData;
enum class eHeroDefine : std::int32_t;
enum class eTeam : std::int32_t;
struct BulletData;

// The match as its actors see it: who else is there, and what they may send out. This base class is an empty field,
// on which nothing appears.
class ShootingField : public engine::Current<ShootingField> {
 public:
  using Actors = std::vector<ShootingActorBase*>;

  static inline std::int32_t ms_iDifficulty = 1;             // rises each time when the stages begin anew
  static inline std::int32_t ms_iDeployDifficulty = 1;       // chosen in the lobby
  static inline std::int32_t ms_iPlaySkill = 0;              // a bit for each player whose skill runs
  static inline IFloat ms_fBulletSpeedScale = IFloat::iOne;  // of opponents, in this stage

  virtual ~ShootingField() = default;

  // --- the match ---
  virtual eGameState GetGameState() const { return eGameState::None; }
  bool IsPlaying() const;                        // turrets fire
  virtual bool IsBoss() const { return false; }  // its fight has come
  virtual ShootingActorBase* GetBoss() const { return nullptr; }
  virtual std::int32_t GetStageID() const { return 0; }
  virtual ChunkItem* GetBossChunk() const { return nullptr; }  // where the stage's boss fights
  static ShootingScreen& GetHUD() { return ShootingScreen::current(); }
  virtual const ScrollingGround* GetGround() const { return nullptr; }
  virtual void ChangeChunkSpeed(IFloat /*fSpeed*/, IFloat /*fDuration*/) {}
  virtual void AddProcess(std::unique_ptr<ProcessBase> /*kProcess*/) {}

  // --- who is there. What comes and goes in a game frame counts from its end on ---
  virtual void OnSpawnActor(ShootingActorBase& /*kActor*/) {}
  virtual void OnDespawnActor(ShootingActorBase& /*kActor*/) {}
  virtual void OnSpawnBullet(ShootingBullet& /*kBullet*/) {}
  virtual void OnDespawnBullet(ShootingBullet& /*kBullet*/) {}
  virtual void OnSpawnItem(ShootingItem& /*kItem*/) {}
  virtual void OnDespawnItem(ShootingItem& /*kItem*/) {}
  virtual const std::vector<ShootingBullet*>& GetSpawnBullet(eTeam eTeam) const;
  // Bodies in a box that is turned about its middle.
  virtual Actors FindActorsInRange(eActorType /*eType*/, const IVector3& /*vCenter*/, IFloat /*fRotationY*/,
                                   IFloat /*fWidth*/, IFloat /*fHeight*/, eTeam /*eTeam*/) const {
    return {};
  }
  virtual ShootingActorBase* FindNearActor(eActorType /*eType*/, const IVector3& /*vPos*/, eTeam /*eTeam*/) const {
    return nullptr;
  }
  // Of the heroes whose bits are set; of all where none is.
  virtual ShootingActorBase* FindNearUserActor(const IVector3& /*vPos*/, std::int32_t /*iHeroBits*/) const {
    return nullptr;
  }
  virtual void ClearBullet(eTeam /*eTeam*/, bool /*bHitFX*/) {}
  virtual void ClearBullet(const IVector3& /*vCenter*/, IFloat /*fRadius*/, bool /*bHitFX*/, eTeam /*eTeam*/) {}

  // --- what they send out; none where the pools have no more ---
  virtual ShootingActorBase* SpawnBoss(std::int32_t /*iBossID*/, const IVector3& /*vPos*/,
                                       ShootingActorBase* /*kSummoner*/) {
    return nullptr;
  }
  virtual void SpawnDeadPhase(const std::string& /*strResource*/, ShootingActorBase& /*kDead*/) {}
  virtual ShootingBullet* SpawnBullet(const std::string& /*strResource*/, const BulletData& /*kData*/, eTeam /*eTeam*/,
                                      const IVector3& /*vPos*/, IFloat /*fRotationY*/, const std::string& /*strFireFX*/,
                                      ShootingActorBase* /*kOwner*/) {
    return nullptr;
  }
  virtual ShootingActorBase* SpawnLaser(const std::string& /*strResource*/, eTeam /*eTeam*/, const IVector3& /*vPos*/,
                                        IFloat /*fRotationY*/, const std::string& /*strFireFX*/,
                                        ShootingActorBase* /*kOwner*/) {
    return nullptr;
  }
  virtual ShootingActorBase* SpawnChargeShield(ShootingActorBase& /*kOwner*/, std::int32_t /*iShieldID*/) {
    return nullptr;
  }
  virtual ShootingActorBase* SpawnShield(const std::string& /*strResource*/, ShootingActorBase& /*kOwner*/,
                                         IFloat /*fHP*/, const IVector3& /*vOffset*/, IFloat /*fOffsetRotY*/,
                                         IFloat /*fDuration*/) {
    return nullptr;
  }
  virtual void SpawnItem(std::int32_t /*iItemID*/, const IVector3& /*vPos*/, eHeroDefine /*eOwner*/,
                         bool /*bHovering*/) {}

  // --- the players ---
  virtual ShootingUserData* GetUserData(std::int32_t /*iPlayerID*/) const { return nullptr; }
  virtual std::int32_t GetUserParam(std::int32_t /*iPlayerID*/, std::int32_t /*iParam*/) const { return 0; }
  virtual void AddUserScore(std::int32_t /*iPlayerID*/, std::int32_t /*iScore*/) {}
  virtual void OnPlayerDespawn(std::int32_t /*iPlayerID*/) {}
  virtual void SetPlayerRespon(std::int32_t /*iPlayerID*/) {}  // a new life, after a moment
  virtual void SetGameOver(std::int32_t /*iPlayerID*/) {}

  // --- the stage's boss ---
  virtual void OnActiveBoss() {}
  virtual void OnBossDead() {}
  virtual void OnBossResultEnd() {}
};

}  // namespace client
