#pragma once

#include <cstdint>
#include <vector>

#include "engine/scene/component.h"
#include "fixed/ivector3.h"

namespace engine {
class Description;
}

namespace client {

class ShootingActorBase;
class TurretBase;

// Turrets that fire together when their owner says so.
class TurretGroup : public engine::Component {
 public:
  void SetTurretGroup(ShootingActorBase& kOwner);
  std::int32_t GetID() const { return m_iID; }
  const std::vector<engine::Ref<TurretBase>>& GetTurrets() const { return m_listTurretItem; }
  void Fire() const;

  static void describe(engine::Description& d);
  void onCreate() override;

 private:
  std::int32_t m_iID = 0;
  engine::Ref<engine::SceneObject> m_transFlyingLocalPos, m_transLandingLocalPos;  // its own place where there is none

  std::vector<engine::Ref<TurretBase>> m_listTurretItem;
  engine::Ref<ShootingActorBase> m_kOwnerActor;
  IVector3 m_vecOriginLocalPos, m_vecOriginLocalPos_Landing;
  IFloat m_fOriginLocalRotY;
};

}  // namespace client
