/*
 * Passes one shot on to all turrets below it, with the place and heading worked out from the
 * owner. SetTurretGroup has to name the owner first; until then Fire does nothing. The local
 * places are read once in onCreate, so moving those objects later changes nothing here.
 */
#include "games/shooting/weapon/turret_group.h"

#include "engine/scene/description.h"
#include "engine/scene/scene_object.h"
#include "games/shooting/actor/shooting_actor_base.h"
#include "games/shooting/weapon/turret_base.h"

namespace client {

void TurretGroup::describe(engine::Description& d) {
  using C = TurretGroup;
  d.field("m_iID", &C::m_iID).field("m_transFlyingLocalPos", &C::m_transFlyingLocalPos);
  d.field("m_transLandingLocalPos", &C::m_transLandingLocalPos);
}

void TurretGroup::onCreate() {
  for (TurretBase* turret : object().allBelow<TurretBase>(engine::Include::Inactive))
    m_listTurretItem.emplace_back(turret);
  const engine::SceneObject& flying = m_transFlyingLocalPos ? *m_transFlyingLocalPos : object();
  m_vecOriginLocalPos = IVector3::Create(flying.localPosition());
  // With no landing place of its own, the group fires from the flying one when landed.
  m_vecOriginLocalPos_Landing =
      m_transLandingLocalPos ? IVector3::Create(m_transLandingLocalPos->localPosition()) : m_vecOriginLocalPos;
  m_fOriginLocalRotY = IFloat::Create(object().localEuler().y);
}

void TurretGroup::SetTurretGroup(ShootingActorBase& kOwner) { m_kOwnerActor = &kOwner; }

void TurretGroup::Fire() const {
  if (!m_kOwnerActor) return;
  const IFloat facing = m_kOwnerActor->GetFireRotationY();
  const IVector3& mount = m_kOwnerActor->IsLanding() ? m_vecOriginLocalPos_Landing : m_vecOriginLocalPos;
  const TurretShot shot{m_kOwnerActor->GetTeam(), m_kOwnerActor->GetPosition() + Actor::GetRotation(facing) * mount,
                        facing + m_fOriginLocalRotY, *m_kOwnerActor};
  // Each turret adds its own heading to the shot's: facing 180, group 10 and turret 5 make 195.
  // Answers are ignored, so one turret waiting for its turn doesn't hold up the rest.
  for (const auto& turret : m_listTurretItem) turret->Fire(shot);
}

}  // namespace client
