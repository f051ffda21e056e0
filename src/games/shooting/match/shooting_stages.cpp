/*
 * Leads a match from the walk in through play and the boss's fight to the next stage, with
 * m_eGameState telling how far it has come. PlayGame adds a walk that ends in StartStage, which
 * sets the spawner going. SetBoss prepares the approach, whose end calls OnStartBoss and, a moment
 * later, OnStartBossBattle; OnActiveBoss and OnBossDead mark the fight's open part and its end.
 * OnBossResultEnd swaps the stage behind the transition and returns to StartStage, so the circle
 * closes there.
 */
#include "foundation/sound/sound_manager.h"
#include "games/shooting/actor/shooting_camera.h"
#include "games/shooting/enemy/shooting_boss.h"
#include "games/shooting/hero/shooting_user_data.h"
#include "games/shooting/match/shooting_manager.h"
#include "games/shooting/match/shooting_spawner.h"
#include "games/shooting/track/chunk_player.h"
#include "lockstep/play/lockstep_manager.h"

// The way through the stages: the walk in, the track with its cells, the boss's fight, and the next stage.
namespace client {

void ShootingManager::PlayGame() {
  constexpr IFloat kWayOn = IFloat::iTwo;
  m_eGameState = eGameState::StartEvent;
  const HeroList heroes = GetHeroes();
  IFloat distance;
  if (!heroes.IsEmpty()) {
    // The walk goes two units past the start point. Its length is measured for the first hero
    // alone, and the others are moved by the same amount.
    const IVector3 target = GetPlayerStartPoint(m_listUser.front()) + IVector3::Forward * kWayOn;
    distance = IVector3::Distance((*heroes.begin())->GetPosition(), target);
  }
  AddProcess(std::make_unique<ProcessShootingStart>(ProcessShootingStart::Heroes(heroes.begin(), heroes.end()),
                                                    distance, [this] { StartStage(); }));
  const ShootingUserData* me = GetUserData(LockStepManager::ms_iMyPlayerID);
  if (me) GetHUD().ShowShootingReadyItem(me->GetPlayerUnit());
}

// Who has cleared the last stage stands at the start again.
void ShootingManager::StartStage() {
  // Read before the state is overwritten in the next line, since End is the only sign that this
  // start follows a cleared stage and not the walk in.
  const bool cleared = m_eGameState == eGameState::End;
  m_eGameState = eGameState::Play;
  SetUseBossLimit(false);
  m_bBossMode = false;
  GetHUD().UpdateLabelStage();
  GetHUD().SetUIBossState();
  m_kSpawner->StartSpawn();
  for (const User& user : m_listUser) {
    ShootingPlayer* hero = user.kData->GetPlayerUnit();
    if (hero == nullptr) continue;
    hero->OnStartStage();
    // After the walk in, heroes stay where it left them. After a cleared stage only those in
    // Active or in the Ceremony that OnBossResultEnd gave them are put back; a hero in another
    // state keeps his place.
    if (!cleared || (!hero->IsState(eActorState::Active) && !hero->IsState(eActorState::Ceremony))) continue;
    hero->SetPosition(GetPlayerStartPoint(user));
    hero->SetRotationY(IFloat::Zero);
  }
}

// --- the boss ---

void ShootingManager::SetBoss(ShootingBoss& kBoss) {
  m_kBoss = &kBoss;
  // The chunk size serves as the near distance, so the process first waits until the boss is
  // within one piece of the track.
  m_kProcessGotoBossStage =
      std::make_unique<ProcessGotoBossStage>(kBoss, m_kSpawner->GetTrack()->GetChunkSize(), [this] { OnStartBoss(); });
}

void ShootingManager::OnStartBoss() {
  m_eGameState = eGameState::Event;
  m_bBossMode = true;
  if (!m_kBoss->GetBossData().m_bFly) ChangeChunkSpeed(IFloat::Zero, IFloat::Zero);
  // The battle begins a tenth of a second later, and by then the boss may be gone, which is why
  // OnStartBossBattle tests for it again.
  AddProcess(std::make_unique<ProcessInvoke>(IFloat::ZeroDot1, [this] { OnStartBossBattle(); }));
}

void ShootingManager::OnStartBossBattle() {
  if (!m_kBoss) return;
  const BossData& data = m_kBoss->GetBossData();
  ChangeChunkSpeed(data.m_fChunkSpeed, IFloat::Zero);
  m_kBoss->SetBossStartPos(m_kBoss->GetPosition());
  if (ChunkItem* arena = m_kSpawner->GetBossChunk()) {
    // Must come before the offset is set below, because GetPlayerStartPos adds that offset and
    // would shift the players' places.
    for (User& user : m_listUser) user.vBossStartPos = arena->GetPlayerStartPos(user.kData->GetPlayerID());
    // Makes the arena's place for the boss agree with where he really is. With a local Z of 8 and
    // the boss at 15 the offset is 7, and GetBossStartPos without the chunk's position then gives
    // 15.
    arena->SetBossStartPosOffset(m_kBoss->GetPosition() -
                                 arena->GetBossStartPos(data.m_iID, m_kBoss->GetCurrPhase(), false));
  }
  SetUseBossLimit(true);
  if (ShootingCamera* camera = ShootingCamera::Instance()) {
    // Extra room for a boss with a spawn animation; OnActiveBoss sets the camera again without it.
    const IFloat entrance =
        m_kBoss->GetExistSpawnAni() ? m_kBoss->GetCollisionPos().Z + data.m_fSpawnOffsetZ : IFloat::Zero;
    camera->SetPitchZoomOffsetZ(data.m_fPitch, IFloat::Zero, data.m_fZoom, data.m_fOffsetZ + entrance,
                                BossData::m_gCameraDuration);
  }
  m_eGameState = eGameState::BossReady;
  m_kCast.ClearEnemy();
  ClearBullet(eTeam::Enemy, true);
}

// Only where the arena has a box of its own.
void ShootingManager::SetUseBossLimit(bool bUse) {
  const ChunkItem* arena = m_kSpawner->GetBossChunk();
  ShootingLimits::m_bUseBossLimit = bUse && m_kBoss && arena && arena->GetBossLocalLimit();
  if (!ShootingLimits::m_bUseBossLimit) return;
  const ShootingLimit& local = *arena->GetBossLocalLimit();
  const IVector3& place = arena->GetPosition();
  // Turns the arena's local box into world limits, once. An arena at Z 10 with a box from -5 to 5
  // gives 5 to 15, and the limits stay there when the chunk moves on.
  ShootingLimits::kBoss = {place.X + local.m_fLimitX, place.Z + local.m_fLimitNearZ, place.Z + local.m_fLimitFarZ};
}

void ShootingManager::OnActiveBoss() {
  m_eGameState = eGameState::BossPlay;
  const BossData& data = m_kBoss->GetBossData();
  if (ShootingCamera* camera = ShootingCamera::Instance()) {
    camera->SetPitchZoomOffsetZ(data.m_fPitch, IFloat::Zero, data.m_fZoom, data.m_fOffsetZ,
                                BossData::m_gCameraDuration);
  }
  // Needs the limits that SetUseBossLimit has stored, as the box is placed at their middle.
  if (ChunkItem* arena = m_kSpawner->GetBossChunk()) arena->VisibleLimit();
  GetHUD().SetUIBossState();
}

void ShootingManager::OnBossDead() {
  m_eGameState = eGameState::Event;
  // A landing phase goes first; a boss with neither a landing phase nor a flying death leaves the
  // track's speed as it is.
  if (m_kBoss->IsPhaseLanding()) {
    ChangeChunkSpeed(IFloat::Zero, IFloat::Zero);
  } else if (m_kBoss->GetExistFlyDeadAni()) {
    ChangeChunkSpeed(IFloat::Zero, IFloat::iOne);
  }
  SoundManager::StopBGM(true);
  if (ChunkItem* arena = m_kSpawner->GetBossChunk()) arena->InvisibleLimit();
}

// --- the next stage ---

void ShootingManager::OnBossResultEnd() {
  m_eGameState = eGameState::End;
  if (LockStepManager::Instance) LockStepManager::Instance->DropInput();
  for (ShootingPlayer* hero : GetActiveHeroes()) hero->ChangeState(eActorState::Ceremony);
  const auto change = [this] {
    const std::int32_t next = m_kSpawner->GetNextStage(m_iStageID);
    // A next stage that isn't higher means the stages have begun again, so the difficulty rises:
    // from stage 5 back to 1 counts, from 1 to 2 doesn't.
    if (next <= m_iStageID) ++ms_iDifficulty;
    m_iStageID = next;
    m_kBoss.reset();
    m_kProcessGotoBossStage.reset();
    m_kSpawner->SetStage(next);
  };
  AddProcess(std::make_unique<ProcessShootingChangeStage>(m_kTransition.get(), m_kSpawner->GetTrack(), change,
                                                          [this] { StartStage(); }));
}

}  // namespace client
