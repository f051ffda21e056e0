/*
 * Takes a match from the lobby's reservation through loading to its game frames. The static list
 * of reserved users is filled first and needs no instance; LoadMatch reads it to name the heroes
 * to cache, and AddPlayers settles the stage and empties the list into the match. From then on
 * Simulate moves the spawner, the cast and the camera, judges collisions and steps the manager's
 * own processes. The queries further down answer actors from the same spawner, cast and user list.
 */
#include "games/shooting/match/shooting_manager.h"

#include <algorithm>
#include <utility>

#include "engine/scene/description.h"
#include "foundation/sound/sound_manager.h"
#include "games/shooting/actor/shooting_camera.h"
#include "games/shooting/actor/shooting_fx_player.h"
#include "games/shooting/data/shooting_data_manager.h"
#include "games/shooting/enemy/shooting_boss.h"
#include "games/shooting/hero/shooting_user_data.h"
#include "games/shooting/match/shooting_spawner.h"
#include "games/shooting/track/chunk_player.h"
#include "games/shooting/weapon/shooting_bullet.h"
#include "lobby/common_game_manager_util.h"
#include "lockstep/play/lockstep_manager.h"
#include "lockstep/state_hash.h"

namespace client {

void ShootingManager::describe(engine::Description& d) {
  using C = ShootingManager;
  d.field("LoadingObject", &C::LoadingObject).field("m_objHUD", &C::m_objHUD);
  d.field("m_kSpawner", &C::m_kSpawner).field("m_kTransition", &C::m_kTransition);
}

// --- from the lobby into the match ---

void ShootingManager::ReserveUserData(const HeroMap& dicHero) {
  // A new reservation replaces the old one, so users of a match that never began don't slip into
  // the next.
  g_listReserveShootingUserData.clear();
  for (const auto& [player, hero] : dicHero) {
    g_listReserveShootingUserData.push_back(std::make_shared<ShootingUserData>(player, hero));
  }
}

void ShootingManager::SetReadyData(const ReadyData& kData) {
  for (const UserDataPtr& user : g_listReserveShootingUserData) {
    // The first user with this ID takes the parameters; an ID that isn't reserved is ignored.
    if (user->GetPlayerID() == kData.iPlayerID) return user->SetParams(kData.iParams);
  }
}

void ShootingManager::onStart() {
  SoundManager::m_fBGMVolumeFactorPublic = 1.2f;
  m_eGameState = eGameState::Start;
  // The match works on its own copy, so moving on to another stage leaves the static start value
  // as it was.
  m_iStageID = ms_iStageID;
  ms_iDeployDifficulty = CommonGameManagerUtil::ms_iDifficultyLevel;
  ms_iDifficulty = 1;
  ms_iPlaySkill = 0;
  run(StartMatch(*this, LoadingObject.get(), m_objHUD.get()));
}

void ShootingManager::Terminate() {
  SoundManager::m_fBGMVolumeFactorPublic = 1;
  ShootingFXPlayer::Instance().Clear();
}

std::vector<CacheData> ShootingManager::LoadMatch() {
  ShootingLimits::Reset();
  // Must be set before the boss's chunk is placed: the spawner skips an empty callback, and the
  // manager wouldn't hear of its boss.
  m_kSpawner->SetOnBoss([this](ShootingBoss& kBoss) { SetBoss(kBoss); });
  m_kSpawner->LoadStageData(m_iStageID);
  std::vector<UserDataPtr>& users = g_listReserveShootingUserData;
  // A single game without a reservation gets player 0. It is pushed through the reference into the
  // static list, so AddPlayers finds it too.
  if (users.empty() && LockStepManager::ms_singleGame) {
    users.push_back(std::make_shared<ShootingUserData>(0, eHeroDefine::Zunder));
  }
  std::vector<eHeroDefine> heroes;
  for (const UserDataPtr& user : users) heroes.push_back(user->GetHero());
  return ShootingDataManager::Instance().CacheShooting(heroes);
}

void ShootingManager::AddPlayers() {
  // A stage can be missing because it has no data or was left out for want of a boss; the match
  // then begins with the next one there is.
  if (!m_kSpawner->SetStage(m_iStageID)) {
    m_iStageID = m_kSpawner->GetNextStage(m_iStageID);
    m_kSpawner->SetStage(m_iStageID);
  }
  // The exchange empties the static list before the first user is added, so no user can enter a
  // second match without a new reservation.
  for (UserDataPtr& user : std::exchange(g_listReserveShootingUserData, {})) AddUser(std::move(user));
}

// --- a game frame ---

void ShootingManager::Simulate() {
  // The exchange returns the old flag, so PlayGame runs in the first frame only, before anything
  // moves.
  if (!std::exchange(m_bStartComplete, true)) PlayGame();
  ShootingCamera* camera = ShootingCamera::Instance();
  m_kSpawner->Simulate();
  m_kCast.Simulate();
  if (camera) camera->Simulate();
  // Rendering follows once all three have simulated, so what is drawn belongs to one and the same
  // frame.
  m_kSpawner->TransformRender();
  m_kCast.TransformRender();
  if (camera) camera->TransformRender();
  m_kCast.CheckCollision(GetHeroes());
  m_kCast.ApplyReserves();
  ManagerSimulate();
}

void ShootingManager::ManagerSimulate() {
  if (m_kProcessGotoBossStage && !m_kProcessGotoBossStage->OnProcess()) {
    // Moved out first, so the member is already null while OnEnd runs, and OnEnd can start another
    // without destroying the one it runs in.
    const auto ended = std::move(m_kProcessGotoBossStage);
    ended->OnEnd();
  }
  m_listManagerProcess.Process();
}

void ShootingManager::AddState(StateHash& kHash) const {
  // Peers can compare hashes only if they add the same values in the same order, so the order here
  // and that of m_listUser both count.
  for (const std::int64_t value : {m_iStageID, static_cast<std::int32_t>(m_eGameState), ms_iDifficulty}) {
    kHash.Add(value);
  }
  for (const User& user : m_listUser) {
    for (const std::int64_t value :
         {user.kData->GetScore(), std::int64_t{user.kData->GetLife()}, std::int64_t{user.kData->GetSkill()}}) {
      kHash.Add(value);
    }
  }
  m_kCast.AddState(kHash);
}

// --- what its actors ask ---

ShootingActorBase* ShootingManager::GetBoss() const { return m_kBoss.get(); }
ChunkItem* ShootingManager::GetBossChunk() const { return m_kSpawner->GetBossChunk(); }
const ScrollingGround* ShootingManager::GetGround() const { return m_kSpawner->GetTrack(); }

void ShootingManager::ChangeChunkSpeed(IFloat fSpeed, IFloat fDuration) {
  if (ChunkPlayer* track = m_kSpawner->GetTrack()) track->ChangeSpeed(fSpeed, fDuration);
}

// Bullets are kept by team, so a bullet must have the same team at its despawn as at its spawn, or
// it is sought in the wrong list.
void ShootingManager::OnSpawnBullet(ShootingBullet& kBullet) { m_kCast.Bullets(kBullet.GetTeam()).Spawn(kBullet); }
void ShootingManager::OnDespawnBullet(ShootingBullet& kBullet) { m_kCast.Bullets(kBullet.GetTeam()).Despawn(kBullet); }

HeroList ShootingManager::GetHeroes() const {
  HeroList heroes;
  for (const User& user : m_listUser) {
    // A user may have no unit on the field; such users are passed over.
    if (ShootingPlayer* hero = user.kData->GetPlayerUnit()) heroes.Add(*hero);
  }
  return heroes;
}

HeroList ShootingManager::GetActiveHeroes() const {
  HeroList active;
  for (ShootingPlayer* hero : GetHeroes()) {
    if (hero->IsState(eActorState::Active)) active.Add(*hero);
  }
  return active;
}

ShootingActorBase* ShootingManager::FindNearUserActor(const IVector3& vPos, std::int32_t iHeroBits) const {
  ShootingActorBase* nearest = nullptr;
  IFloat least = IFloat::MaxValue;
  for (ShootingPlayer* hero : GetActiveHeroes()) {
    // Bit n stands for the hero type with value n: 5 is binary 101 and admits types 0 and 2. Zero
    // or less admits all heroes.
    if (iHeroBits > 0 && (iHeroBits & 1 << static_cast<std::int32_t>(hero->GetHeroType())) == 0) continue;
    const IFloat distance = IVector3::SqrtDistance(hero->GetPosition(), vPos);
    // At equal distance the earlier hero in m_listUser stays, which keeps the choice the same
    // wherever the list has the same order.
    if (distance >= least) continue;
    least = distance;
    nearest = hero;
  }
  return nearest;
}

}  // namespace client
