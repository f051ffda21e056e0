/*
 * Keeps the lists of actors, teams, bullets and items, and runs each step of a game frame over
 * them. Comings and goings are handed to the lists, and ApplyReserves is then called on all of
 * them together. CheckCollision sets the player team against the enemy team through Meet, then the
 * heroes against the items. The searches and the clearing methods walk the same lists and pass
 * over actors in the wrong state.
 */
#include "games/shooting/match/shooting_cast.h"

#include "games/shooting/actor/shooting_actor_base.h"
#include "games/shooting/hero/shooting_item.h"
#include "games/shooting/hero/shooting_player.h"
#include "games/shooting/weapon/shooting_bullet.h"
#include "lockstep/state_hash.h"

namespace client {
namespace {

bool IsLaser(const ShootingActorBase& kActor) { return kActor.GetClassType() == eShootingActorClassType::Laser; }

// Nothing that was sent out stops it: a laser, or a bullet without HP.
bool IsUnstoppable(const ShootingActorBase& kActor) {
  // A negative maximum HP stands for having none; a maximum of exactly zero does not count as
  // unstoppable.
  return IsLaser(kActor) || (kActor.GetActorType() == eActorType::Bullet && kActor.GetSpawnMaxHP() < IFloat::Zero);
}

// A coarse test before the actors' own CheckCollision. It compares X and Z apart, so it covers a
// square: with a reach of 3, an offset of 2.5 on both axes passes, though the distance is about
// 3.5.
bool AreNear(const ShootingActorBase& kA, const ShootingActorBase& kB) {
  const IFloat reach = kA.GetRadius() + kB.GetRadius();
  const IVector3 &a = kA.GetCollisionPos(), &b = kB.GetCollisionPos();
  if (IFloat::Abs(a.X - b.X) > reach || IFloat::Abs(a.Z - b.Z) > reach) return false;
  // If neither side uses HeightCollision, both must be landing or both not.
  return kA.HeightCollision() || kB.HeightCollision() || kA.IsLanding() == kB.IsLanding();
}

bool IsGone(const ShootingBullet& kBullet) {
  return kBullet.IsState(eActorState::Dead) || kBullet.IsState(eActorState::Despawn);
}

void Clear(ShootingBullet& kBullet, bool bHitFX) {
  kBullet.ChangeState(eActorState::Despawn);
  if (bHitFX) kBullet.PlayHitFX();
}

}  // namespace

// --- coming and going ---

LiveList<ShootingActorBase>* ShootingCast::GetTeam(const ShootingActorBase& kActor) {
  // Everything on the player team is listed, but an enemy only if it has collision. The answer
  // must be the same at spawn and despawn, or the actor would not be taken out of its team's list.
  const bool met = kActor.GetTeam() == eTeam::Player || kActor.HasCollision();
  return met ? &m_listTeam[static_cast<std::size_t>(kActor.GetTeam())] : nullptr;
}

// Bullets and items are not entered into their own lists here; those are reached through Bullets()
// and Items().
void ShootingCast::OnSpawnActor(ShootingActorBase& kActor) {
  m_listActor.Spawn(kActor);
  if (LiveList<ShootingActorBase>* team = GetTeam(kActor)) team->Spawn(kActor);
}

void ShootingCast::OnDespawnActor(ShootingActorBase& kActor) {
  m_listActor.Despawn(kActor);
  if (LiveList<ShootingActorBase>* team = GetTeam(kActor)) team->Despawn(kActor);
}

// Each list has its own reserves, so leaving one out would let it fall behind the others.
void ShootingCast::ApplyReserves() {
  m_listActor.ApplyReserves();
  for (auto& team : m_listTeam) team.ApplyReserves();
  for (auto& bullets : m_listBullet) bullets.ApplyReserves();
  m_listItem.ApplyReserves();
}

// --- a game frame ---

void ShootingCast::Simulate() const {
  // Actors go before items, each in list order. Later ones can see what earlier ones did, so a
  // change of order can change the game's result.
  for (ShootingActorBase* actor : m_listActor.Get()) actor->Simulate();
  for (ShootingItem* item : m_listItem.Get()) item->Simulate();
}

void ShootingCast::TransformRender() const {
  for (ShootingActorBase* actor : m_listActor.Get()) actor->TransformRender();
  for (ShootingItem* item : m_listItem.Get()) item->TransformRender();
}

void ShootingCast::CheckCollision(const HeroList& listHero) const {
  const Actors& enemies = m_listTeam[static_cast<std::size_t>(eTeam::Enemy)].Get();
  for (ShootingActorBase* actor : m_listTeam[static_cast<std::size_t>(eTeam::Player)].Get()) {
    // Meet tests the other side itself, and tests this actor again only after a contact, so the
    // first test has to be made here.
    if (actor->EnableCollision()) Meet(*actor, enemies);
  }
  for (ShootingPlayer* hero : listHero) {
    if (!hero->IsState(eActorState::Active)) continue;
    // The loop goes on after a contact, so one hero can pick up several items in the same frame.
    for (ShootingItem* item : m_listItem.Get()) {
      if (item->CheckCollision(*hero)) item->OnPlayerContact(*hero);
    }
  }
}

// A laser finds out itself whom it reaches. All others meet nobody more once they are gone.
void ShootingCast::Meet(ShootingActorBase& kActor, const Actors& listOther) {
  const bool laser = IsLaser(kActor), unstoppable = IsUnstoppable(kActor);
  for (ShootingActorBase* other : listOther) {
    // Two unstoppable ones pass through each other. A laser against an enemy bullet with HP still
    // goes on to the checks below.
    if ((unstoppable && IsUnstoppable(*other)) || !other->EnableCollision()) continue;
    if (laser) {
      kActor.CheckCollision(*other, true);
      continue;
    }
    if (IsLaser(*other)) {
      // The roles are swapped so that the laser makes the check, without the test by radius.
      other->CheckCollision(kActor, true);
    } else if (AreNear(kActor, *other)) {
      kActor.CheckCollision(*other, true);
    } else {
      continue;
    }
    // A contact may have switched this actor's collision off. If the first of three enemies does
    // so, the other two are not met. Pairs that were not near skip this, as nothing happened to
    // them.
    if (!kActor.EnableCollision()) return;
  }
}

void ShootingCast::AddState(StateHash& kHash) const {
  for (const ShootingActorBase* actor : m_listActor.Get()) actor->AddState(kHash);
  for (const ShootingItem* item : m_listItem.Get()) item->AddState(kHash);
}

// --- who stands where ---

ShootingCast::Actors ShootingCast::FindActorsInRange(eActorType eType, const IVector3& vCenter, IFloat fRotationY,
                                                     IFloat fWidth, IFloat fHeight, eTeam eTeam) const {
  const IFloat halfWidth = fWidth * IFloat::iHalf, halfHeight = fHeight * IFloat::iHalf;
  // Turning the offset back by the box's rotation lets it be compared with the half sizes
  // directly. A box 2 wide and 6 high takes X from -1 to 1 and Z from -3 to 3, edges included; Y
  // is ignored.
  const IQuaternion back = IQuaternion::Inverse(ShootingActorBase::GetRotation(fRotationY));
  Actors found;
  for (ShootingActorBase* actor : m_listActor.Get()) {
    if (actor->GetTeam() != eTeam || actor->GetActorType() != eType || !actor->IsState(eActorState::Active)) continue;
    if (!actor->HasCollision()) continue;
    const IVector3 place = back * (actor->GetPosition() - vCenter);
    if (IFloat::Abs(place.X) <= halfWidth && IFloat::Abs(place.Z) <= halfHeight) found.push_back(actor);
  }
  return found;
}

// Null if nobody fits. Enemies without collision are not in the team list at all; the test for it
// below matters for the player team.
ShootingActorBase* ShootingCast::FindNearActor(eActorType eType, const IVector3& vPos, eTeam eTeam) const {
  ShootingActorBase* nearest = nullptr;
  IFloat least = IFloat::MaxValue;
  for (ShootingActorBase* actor : m_listTeam[static_cast<std::size_t>(eTeam)].Get()) {
    if (actor->GetActorType() != eType || !actor->IsState(eActorState::Active)) continue;
    // Leaves out actors without HP, such as unstoppable bullets.
    if (!actor->HasCollision() || actor->GetSpawnMaxHP() < IFloat::Zero) continue;
    const IFloat distance = ShootingActorBase::GetSqrtDistance(*actor, vPos);
    // On equal distances the earlier one in the list stays, which keeps the choice tied to the
    // list order.
    if (distance >= least) continue;
    least = distance;
    nearest = actor;
  }
  return nearest;
}

// --- clearing the field ---

void ShootingCast::ClearBullet(eTeam eTeam, bool bHitFX) const {
  for (ShootingBullet* bullet : Bullets(eTeam).Get()) {
    // A bullet already dead or despawning is passed over, so it doesn't change state or play its
    // effect a second time.
    if (!IsGone(*bullet)) Clear(*bullet, bHitFX);
  }
}

void ShootingCast::ClearBullet(const IVector3& vCenter, IFloat fRadius, bool bHitFX, eTeam eTeam) const {
  // Drops the height, so a bullet above the centre counts as being right at it.
  const auto onGround = [](IVector3 v) {
    v.Y = IFloat::Zero;
    return v;
  };
  for (ShootingBullet* bullet : Bullets(eTeam).Get()) {
    const IFloat distance = IVector3::SqrtDistance(onGround(vCenter), onGround(bullet->GetPosition()));
    const bool reached = distance - bullet->GetRadius() * bullet->GetRadius() < fRadius * fRadius;
    if (reached && !IsGone(*bullet)) Clear(*bullet, bHitFX);
  }
}

void ShootingCast::ClearEnemy() const {
  for (ShootingActorBase* actor : m_listActor.Get()) {
    if (actor->GetClassType() != eShootingActorClassType::Enemy) continue;
    // Goes through DoDamage with the largest value instead of setting a state, so the enemies
    // handle it as damage.
    actor->DoDamage(IFloat::MaxValue, nullptr, IFloat::Zero, true);
  }
}

}  // namespace client
