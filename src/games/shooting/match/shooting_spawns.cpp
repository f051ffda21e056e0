/*
 * Brings bosses, bullets, lasers, shields, dead phases and items onto the field. Each method takes
 * an object from a pool, places it with LogicInit, gives it its data and only then lets it spawn,
 * because a pooled object may still carry values from its last use. Methods that return an actor
 * return null where the row or the object is missing, so callers must check. Items have one step
 * more: the hero they are for may be chosen first, as the resource depends on it.
 */
#include <optional>

#include "foundation/object_pooling_manager.h"
#include "games/shooting/actor/shooting_fx_player.h"
#include "games/shooting/data/shooting_data_manager.h"
#include "games/shooting/enemy/shooting_boss.h"
#include "games/shooting/hero/shooting_item.h"
#include "games/shooting/hero/shooting_player.h"
#include "games/shooting/hero/shooting_user_data.h"
#include "games/shooting/match/shooting_manager.h"
#include "games/shooting/weapon/shooting_bullet.h"
#include "games/shooting/weapon/shooting_charge_shield.h"
#include "games/shooting/weapon/shooting_dead_phase.h"
#include "games/shooting/weapon/shooting_laser.h"

// Everything comes from the pools. Where one is empty, nothing comes.
namespace client {
namespace {

// The last step for bullets, lasers and shields. Position and data must be set by now, since
// entering the Spawn state may already use them.
void Start(ShootingActorBase& kActor) {
  kActor.object().setActive(true);
  kActor.ChangeState(eActorState::Spawn);
}

// Call it after LogicInit, as the effect takes its place and rotation from the actor. An empty
// name means no effect.
void PlayFireFX(const std::string& strFireFX, const ShootingActorBase& kActor) {
  if (!strFireFX.empty()) {
    ShootingFXPlayer::Instance().PlayFX(strFireFX, kActor.GetPosition(), kActor.GetRotation());
  }
}

}  // namespace

ShootingActorBase* ShootingManager::SpawnBoss(std::int32_t iBossID, const IVector3& vPos,
                                              ShootingActorBase* kSummoner) {
  const BossData* row = ShootingDataManager::Instance().GetBossData(iBossID);
  auto* boss = row ? ObjectPoolingManager::GetObject<ShootingBoss>(row->m_strResourceName) : nullptr;
  if (boss == nullptr) return nullptr;
  IVector3 place = vPos;
  // The height in vPos is ignored: a flying boss is put at zero, another one on the ground.
  place.Y = row->m_bFly ? IFloat::Zero : ShootingActorBase::GetLandPosY();
  boss->LogicInit(place, row->m_fDefaultAngle);
  // The cast is unchecked, so kSummoner must be a boss or null; null stays null.
  boss->InitBossData(*row, static_cast<ShootingBoss*>(kSummoner));
  boss->object().setActive(true);
  // Start isn't used here because ChangeState gets a second argument.
  boss->ChangeState(eActorState::Spawn, true);
  return boss;
}

void ShootingManager::SpawnDeadPhase(const std::string& strResource, ShootingActorBase& kDead) {
  auto* burst = ObjectPoolingManager::GetObject<ShootingDeadPhase>(strResource, ePool::ShootingDeadPhase);
  if (burst == nullptr) return;
  burst->LogicInit(kDead.GetPosition(), kDead.GetRotationY());
  // Needs the dead actor itself, so call SpawnDeadPhase while that actor still has its position
  // and data.
  burst->SetDeadPhaseData(kDead);
  burst->OnSpawn();
  burst->object().setActive(true);
}

ShootingBullet* ShootingManager::SpawnBullet(const std::string& strResource, const BulletData& kData, eTeam eTeam,
                                             const IVector3& vPos, IFloat fRotationY, const std::string& strFireFX,
                                             ShootingActorBase* kOwner) {
  auto* bullet = ObjectPoolingManager::GetObjectFromQueue<ShootingBullet>(strResource, ePool::ShootingBullet);
  if (bullet == nullptr) return nullptr;
  bullet->LogicInit(vPos, fRotationY);
  // Sets the team, by which the manager files the bullet in OnSpawnBullet, so it has to come
  // before Start.
  bullet->SetBulletData(kData, eTeam, kOwner);
  Start(*bullet);
  PlayFireFX(strFireFX, *bullet);
  return bullet;
}

ShootingActorBase* ShootingManager::SpawnLaser(const std::string& strResource, eTeam eTeam, const IVector3& vPos,
                                               IFloat fRotationY, const std::string& strFireFX,
                                               ShootingActorBase* kOwner) {
  auto* laser = ObjectPoolingManager::GetObject<ShootingLaser>(strResource);
  if (laser == nullptr) return nullptr;
  laser->LogicInit(vPos, fRotationY);
  laser->SetLaserData(eTeam, kOwner);
  Start(*laser);
  PlayFireFX(strFireFX, *laser);
  return laser;
}

ShootingActorBase* ShootingManager::SpawnChargeShield(ShootingActorBase& kOwner, std::int32_t iShieldID) {
  const ChargeShieldData* row = ShootingDataManager::Instance().GetChargeShieldData(iShieldID);
  auto* shield = row ? ObjectPoolingManager::GetObject<ShootingChargeShield>(row->m_strResourceName) : nullptr;
  if (shield == nullptr) return nullptr;
  // A charge shield faces where its owner fires, whereas SpawnShield below uses the owner's own
  // rotation.
  shield->LogicInit(kOwner.GetPosition(), kOwner.GetFireRotationY());
  shield->InitChargeShield(kOwner, *row);
  Start(*shield);
  return shield;
}

ShootingActorBase* ShootingManager::SpawnShield(const std::string& strResource, ShootingActorBase& kOwner, IFloat fHP,
                                                const IVector3& vOffset, IFloat fOffsetRotY, IFloat fDuration) {
  // Asked before the pool, so no object is taken out for an owner that isn't active.
  if (!kOwner.IsState(eActorState::Active)) return nullptr;
  auto* shield = ObjectPoolingManager::GetObject<ShootingChargeShield>(strResource);
  if (shield == nullptr) return nullptr;
  shield->LogicInit(kOwner.GetPosition(), kOwner.GetRotationY());
  shield->InitShield(kOwner, fHP, vOffset, fOffsetRotY, fDuration);
  Start(*shield);
  return shield;
}

// --- items ---

// A thing for one hero goes to who needs it most; to none where all have enough.
eHeroDefine ShootingManager::ChooseOwner(const ShootingItemData& kItem) const {
  eHeroDefine owner = eHeroDefine::None;
  // Empty until a hero qualifies, which keeps "nobody yet" apart from a hero who has 0.
  std::optional<std::int32_t> least;
  for (const ShootingPlayer* hero : GetActiveHeroes()) {
    const bool skill = kItem.m_eItemType == eShootingItemType::Skill;
    const std::int32_t has = skill ? hero->GetUserData()->GetSkill() : hero->GetPhaseLevel();
    const std::int32_t most = skill ? hero->GetMaxSkill() : hero->GetMaxPhaseLevel();
    // With a maximum of 3 and heroes who have 3, 1 and 1, the first is full, the second sets least
    // to 1, and the third isn't below it, so the second gets the item.
    if (has >= most || (least && has >= *least)) continue;
    least = has;
    owner = hero->GetHeroType();
  }
  return owner;
}

void ShootingManager::SpawnItem(std::int32_t iItemID, const IVector3& vPos, eHeroDefine eOwner, bool bHovering) {
  const ShootingItemData* row = ShootingDataManager::Instance().GetItemData(iItemID);
  if (row == nullptr) return;
  const bool chooses = row->m_eItemType == eShootingItemType::Skill || row->m_eItemType == eShootingItemType::Power;
  // Hovering items, and those not private to a hero, keep the owner they were given; so does
  // everything while there are no users.
  if (!bHovering && row->m_bPrivateHero && chooses && !m_listUser.empty()) {
    eOwner = ChooseOwner(*row);
    // All active heroes have their maximum, or none is active: the item doesn't appear at all.
    if (eOwner == eHeroDefine::None) return;
  }
  // The resource's name depends on the owner, so the choice has to be made by now.
  auto* item = ObjectPoolingManager::GetObjectIfPooled<ShootingItem>(row->GetResourceName(eOwner));
  if (item == nullptr) return;
  item->LogicInit(*row, vPos, bHovering);
  item->OnSpawn();
}

}  // namespace client
