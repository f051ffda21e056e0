/*
 * Declares a hero's weapon, with its turrets chosen by power level. The owner spawns, drops and
 * despawns it; in between Simulate changes the state, TransformRender shows it and Fire shoots
 * from it. The private state falls into three groups: described settings, the places remembered at
 * creation, and the motion of the moment.
 */
#pragma once

#include <cstdint>
#include <vector>

#include "engine/core/math.h"
#include "engine/scene/component.h"
#include "fixed/ivector3.h"

namespace engine {
class Description;
}

namespace client {

class ShootingPlayer;
class TurretBase;

// The names below are listed in the order of these values, so a new value needs its name at the
// same position.
enum class eShootingWeaponMoveType : std::int32_t { None, FixedFollow, Follow };
inline constexpr const char* kWeaponMoveNames[] = {"None", "FixedFollow", "Follow"};
inline const auto& enumNames(eShootingWeaponMoveType) { return kWeaponMoveNames; }

enum class eShootingWeaponRotateType : std::int32_t { None, NearEnemy };
inline constexpr const char* kWeaponRotateNames[] = {"None", "NearEnemy"};
inline const auto& enumNames(eShootingWeaponRotateType) { return kWeaponRotateNames; }

// A piece that a hero carries or that flies along. It comes with the power and falls off when that is lost.
class ShootingWeapon : public engine::Component {
 public:
  // The turrets of one level; the position in m_kWeaponPhaseData is the level that SpawnWeapon is
  // given.
  struct WeaponPhaseData {
    std::vector<engine::Ref<TurretBase>> m_kTurrets;
    static void describe(engine::Description& d);
  };

  void SetOwner(ShootingPlayer& kOwner);
  std::int32_t GetValidPhaseLevel() const { return m_iValidPhaseLevel; }
  void SpawnWeapon(std::int32_t iLevel);
  void DropWeapon();
  void DespawnWeapon();
  void Simulate();
  void TransformRender();
  void Fire() const;
  // Only sets the goal; Follow brings m_fRotationZ to it, so mounted weapons don't use it.
  void SetDestRotZ(IFloat fRotationZ) { m_fDestRotZ = fRotationZ; }

  static void describe(engine::Description& d);
  void onCreate() override;

 private:
  IVector3 GetPlace() const;  // from where it fires
  void Fall();
  void Follow();
  void SetTurrets(std::int32_t iLevel);

  // Used by the move type Follow alone; if empty, the owner is followed.
  engine::Ref<ShootingWeapon> m_kFollowTarget;
  std::vector<WeaponPhaseData> m_kWeaponPhaseData;  // by power phase; none: all turrets below it
  eShootingWeaponMoveType m_eMoveType = eShootingWeaponMoveType::None;
  eShootingWeaponRotateType m_eRotateType = eShootingWeaponRotateType::None;
  std::int32_t m_iValidPhaseLevel = 0;
  std::int32_t m_iLandingHeightOffet = 0;  // hundredths of a unit

  engine::Ref<ShootingPlayer> m_kOwnerActor;
  // The parent at creation, to which spawning and despawning return the object after it was
  // detached.
  engine::Ref<engine::SceneObject> m_transOriginParent;
  IVector3 m_vecOriginLocalPos_Flying, m_vecOriginLocalPos_Landing, m_vecCurrLocalPos;
  IFloat m_fOriginLocalRotY;
  // In world space. It is current for followers and falling weapons; for a mounted one GetPlace
  // must be asked.
  IVector3 m_vecPosition;
  IFloat m_fRotationY, m_fRotationZ, m_fDestRotZ;
  std::vector<engine::Ref<TurretBase>> m_kCurrLevelTurretItems;
  bool m_bActive = false;
  bool m_bIsLanding = false;
  // Set when the pose has changed and cleared by the TransformRender that writes it.
  bool m_bTransformRender = false;
  bool m_bDrop = false;
  std::int32_t m_iBoundCount = 0;
  IVector3 m_vecDropVelocity;
  // The first is the turn of a single tick, the second the sum of them so far.
  engine::Quat m_quatDropRotationTick = engine::kNoRotation, m_quatDropRotation = engine::kNoRotation;
};

}  // namespace client
