/*
 * Passes each call on to all turret groups of the weapon. m_bActive makes a second start or stop
 * do nothing, while Simulate and TransformRender go through regardless, as each group checks for
 * itself whether it runs.
 */
#include "games/shooting/weapon/enemy_weapon.h"

#include <utility>

#include "engine/scene/description.h"
#include "games/shooting/weapon/auto_turret_group.h"

namespace client {

void EnemyWeapon::describe(engine::Description& d) { d.field("turrets", &EnemyWeapon::m_listAutoTurret); }

void EnemyWeapon::InitWeapon(ShootingActorBase& kOwner) const {
  for (const auto& group : m_listAutoTurret) group->SetAutoTurret(kOwner);
}

void EnemyWeapon::StartWeapon() {
  if (std::exchange(m_bActive, true)) return;
  // A group may refuse because of the difficulty; the weapon counts as active all the same.
  for (const auto& group : m_listAutoTurret) group->StartAutoTurret();
}

void EnemyWeapon::StopWeapon() {
  if (!std::exchange(m_bActive, false)) return;
  for (const auto& group : m_listAutoTurret) group->StopAutoTurret();
}

void EnemyWeapon::PauseWeapon() const {
  // StartAutoTurret lifts a pause, so one set before the start would be lost.
  if (!m_bActive) return;
  for (const auto& group : m_listAutoTurret) group->PauseAutoTurret();
}

void EnemyWeapon::ResumeWeapon() const {
  if (!m_bActive) return;
  for (const auto& group : m_listAutoTurret) group->ResumeAutoTurret();
}

void EnemyWeapon::Simulate() const {
  for (const auto& group : m_listAutoTurret) group->Simulate();
}

void EnemyWeapon::TransformRender() const {
  for (const auto& group : m_listAutoTurret) group->TransformRender();
}

}  // namespace client
