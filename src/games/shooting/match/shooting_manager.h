/*
 * Holds the state of one match and answers its actors through the field's interface. Calls about
 * actors, bullets and items go on to m_kCast, those about the track and the boss's chunk to
 * m_kSpawner, while users with their scores and lives stay in m_listUser. Simulate drives all of
 * it once a game frame, and what takes several frames runs as a process that ManagerSimulate steps
 * at the end.
 */
#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <vector>

#include "foundation/singleton.h"
#include "games/shooting/actor/shooting_field.h"
#include "games/shooting/match/shooting_cast.h"
#include "games/shooting/match/stage_processes.h"
#include "lobby/match_start.h"
#include "lobby/mini_game.h"
#include "lockstep/lockstep_simulator.h"
#include "lockstep/process_list.h"

namespace client {

// Declarations are enough here, since the header uses both types only through pointers, references
// and engine::Ref.
class ShootingBoss;
class ShootingSpawner;

// The match: stage after stage, until its players are out. Then the stages begin anew, and everything is stronger.
class ShootingManager : public SingletonMono<ShootingManager>,
                        public ShootingField,
                        public LockStepSimulator,
                        private MatchStart {
 public:
  // Read once, in onStart; a change during a match counts for the next one.
  static inline std::int32_t ms_iStageID = 1;  // with which a match begins
  static inline bool ms_bTestPlay = false;     // without a result

  // --- the lobby ---
  static void ReserveUserData(const HeroMap& dicHero);
  // Call it after ReserveUserData: it looks for the player among the reserved users and does
  // nothing where there is none.
  static void SetReadyData(const ReadyData& kData);
  eHeroDefine GetMyHeroType() const;
  std::int64_t GetMyPlayerScore() const;

  // --- the game frames: shooting_manager.cpp ---
  void Simulate() override;
  // What decides the course of the match must go in here, or peers could drift apart with equal
  // hashes.
  void AddState(StateHash& kHash) const override;

  eGameState GetGameState() const override { return m_eGameState; }
  bool IsBoss() const override { return m_bBossMode; }
  ShootingActorBase* GetBoss() const override;
  std::int32_t GetStageID() const override { return m_iStageID; }
  ChunkItem* GetBossChunk() const override;
  const ScrollingGround* GetGround() const override;
  void ChangeChunkSpeed(IFloat fSpeed, IFloat fDuration) override;
  // Takes ownership. The process joins the list that is stepped last in a game frame, after
  // collisions.
  void AddProcess(std::unique_ptr<ProcessBase> kProcess) override { m_listManagerProcess.Start(std::move(kProcess)); }

  void OnSpawnActor(ShootingActorBase& kActor) override { m_kCast.OnSpawnActor(kActor); }
  void OnDespawnActor(ShootingActorBase& kActor) override { m_kCast.OnDespawnActor(kActor); }
  void OnSpawnBullet(ShootingBullet& kBullet) override;
  void OnDespawnBullet(ShootingBullet& kBullet) override;
  void OnSpawnItem(ShootingItem& kItem) override { m_kCast.Items().Spawn(kItem); }
  void OnDespawnItem(ShootingItem& kItem) override { m_kCast.Items().Despawn(kItem); }
  // Hands out a reference into the cast, not a copy, so the caller must not keep it beyond the
  // cast's life.
  const std::vector<ShootingBullet*>& GetSpawnBullet(eTeam eTeam) const override {
    return m_kCast.Bullets(eTeam).Get();
  }
  Actors FindActorsInRange(eActorType eType, const IVector3& vCenter, IFloat fRotationY, IFloat fWidth, IFloat fHeight,
                           eTeam eTeam) const override {
    return m_kCast.FindActorsInRange(eType, vCenter, fRotationY, fWidth, fHeight, eTeam);
  }
  ShootingActorBase* FindNearActor(eActorType eType, const IVector3& vPos, eTeam eTeam) const override {
    return m_kCast.FindNearActor(eType, vPos, eTeam);
  }
  // Null if no active hero fits; iHeroBits of zero or less means that any hero will do.
  ShootingActorBase* FindNearUserActor(const IVector3& vPos, std::int32_t iHeroBits) const override;
  void ClearBullet(eTeam eTeam, bool bHitFX) override { m_kCast.ClearBullet(eTeam, bHitFX); }
  void ClearBullet(const IVector3& vCenter, IFloat fRadius, bool bHitFX, eTeam eTeam) override {
    m_kCast.ClearBullet(vCenter, fRadius, bHitFX, eTeam);
  }

  // --- what comes onto the field: shooting_spawns.cpp ---
  ShootingActorBase* SpawnBoss(std::int32_t iBossID, const IVector3& vPos, ShootingActorBase* kSummoner) override;
  // Returns nothing, so the caller can't tell whether the pool had an object.
  void SpawnDeadPhase(const std::string& strResource, ShootingActorBase& kDead) override;
  ShootingBullet* SpawnBullet(const std::string& strResource, const BulletData& kData, eTeam eTeam,
                              const IVector3& vPos, IFloat fRotationY, const std::string& strFireFX,
                              ShootingActorBase* kOwner) override;
  ShootingActorBase* SpawnLaser(const std::string& strResource, eTeam eTeam, const IVector3& vPos, IFloat fRotationY,
                                const std::string& strFireFX, ShootingActorBase* kOwner) override;
  ShootingActorBase* SpawnChargeShield(ShootingActorBase& kOwner, std::int32_t iShieldID) override;
  ShootingActorBase* SpawnShield(const std::string& strResource, ShootingActorBase& kOwner, IFloat fHP,
                                 const IVector3& vOffset, IFloat fOffsetRotY, IFloat fDuration) override;
  // eOwner is only a proposal: for some private items the manager chooses the hero itself, and may
  // drop the item.
  void SpawnItem(std::int32_t iItemID, const IVector3& vPos, eHeroDefine eOwner, bool bHovering) override;

  // --- the players, their lives and the end: shooting_lives.cpp ---
  ShootingUserData* GetUserData(std::int32_t iPlayerID) const override;
  std::int32_t GetUserParam(std::int32_t iPlayerID, std::int32_t iParam) const override;
  void AddUserScore(std::int32_t iPlayerID, std::int32_t iScore) override;
  void OnPlayerDespawn(std::int32_t iPlayerID) override;
  void SetPlayerRespon(std::int32_t iPlayerID) override;
  void SetGameOver(std::int32_t iPlayerID) override;
  void UseReadyItem(int iPlayerID, int iItemIndex, bool bSuccess) override;
  void GameOverContinue(int iPlayerID) override;
  void DeletePlayer(int iPlayerID) override;

  // --- the stage's boss: shooting_stages.cpp ---
  void OnActiveBoss() override;
  void OnBossDead() override;
  void OnBossResultEnd() override;

  static void describe(engine::Description& d);
  void onStart() override;
  void Terminate() override;

 private:
  using UserDataPtr = std::shared_ptr<ShootingUserData>;
  // What the match knows of one player. kData is the very object that the lobby reserved, so
  // parameters set before the match are still in it.
  struct User {
    UserDataPtr kData;
    IVector3 vStartPos, vBossStartPos = {};
    bool bReturns = false;  // with a new life
  };

  std::vector<CacheData> LoadMatch() override;
  void AddPlayers() override;
  void ManagerSimulate();
  // Includes heroes in whatever state, as long as the user has a unit; collisions are checked with
  // this list.
  HeroList GetHeroes() const;
  HeroList GetActiveHeroes() const;  // that fight

  // --- players ---
  User* FindUser(std::int32_t iPlayerID);
  // Takes over the pointer; AddPlayers moves each reserved user in here, in the order of the
  // reservation.
  void AddUser(UserDataPtr kData);
  ShootingPlayer* SpawnHero(User& kUser, bool bIsNew);
  IVector3 GetPlayerStartPoint(const User& kUser) const;
  // funcOnEnd is a method of the manager that takes a player's ID as its only argument.
  template <class Process>
  void After(IFloat fDuration, std::int32_t iPlayerID, void (ShootingManager::*funcOnEnd)(std::int32_t));
  static bool MayReturn(const User& kUser);
  void OnPlayerRespawn(std::int32_t iPlayerID);
  void OnGameResult();
  engine::Routine ShowResult();
  void OnPlayerGameOver(std::int32_t iPlayerID);
  // None means that no active hero lacks the item, and SpawnItem then drops it.
  eHeroDefine ChooseOwner(const ShootingItemData& kItem) const;

  // --- stages ---
  void PlayGame();
  void StartStage();
  void SetBoss(ShootingBoss& kBoss);
  void OnStartBoss();
  void OnStartBossBattle();
  void SetUseBossLimit(bool bUse);

  // Static, because the lobby fills it through static methods; AddPlayers leaves it empty.
  static inline std::vector<UserDataPtr> g_listReserveShootingUserData;

  // describe registers these references under their names as strings, so a renamed member needs a
  // look there as well.
  engine::Ref<engine::SceneObject> LoadingObject, m_objHUD;
  engine::Ref<ShootingSpawner> m_kSpawner;
  engine::Ref<PostEffectBase> m_kTransition;

  // The order matters: the state hash, ties for the nearest hero and ties for an item all follow
  // it.
  std::vector<User> m_listUser;
  ShootingCast m_kCast;
  eGameState m_eGameState = eGameState::None;
  // False until the first Simulate, which sets it and calls PlayGame.
  bool m_bStartComplete = false;
  // The stage being played. It can differ from ms_iStageID, as AddPlayers steps on when that stage
  // isn't there.
  std::int32_t m_iStageID = 1;
  bool m_bBossMode = false;
  engine::Ref<ShootingBoss> m_kBoss;
  // Null unless the way to the boss is under way; ManagerSimulate steps it and clears it before
  // its OnEnd.
  std::unique_ptr<ProcessGotoBossStage> m_kProcessGotoBossStage;
  // Stepped after m_kProcessGotoBossStage, so a process that its OnEnd adds is already in the list
  // for this frame's Process.
  ProcessList m_listManagerProcess;
};

}  // namespace client
