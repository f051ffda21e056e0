#pragma once

#include <vector>

#include "foundation/singleton.h"

namespace engine {
class ParticleSystem;
}

namespace client {

class MMOActorPlayer;
class PSControl;

// What feet stir up, by the type of the ground.
class FXManager : public SingletonMono<FXManager> {
 public:
  static void describe(engine::Description& d);

  std::vector<engine::Ref<PSControl>> CreatePSControl();  // a new set for one avatar
  void PlayLandingFX(const engine::Vec3& vPos, MMOActorPlayer& kPlayer);

 private:
  std::vector<engine::Ref<engine::SceneObject>> m_objPSControlResources;
  std::vector<engine::Ref<engine::SceneObject>> FX_Land_List;  // may have gaps
};

// Switches one such effect: its particles die out before it goes.
class PSControl : public engine::Component {
 public:
  static void describe(engine::Description& d);

  void SetPlayer(MMOActorPlayer* kPlayer) { m_kPlayer = kPlayer; }
  void PSActive();
  void PSInActive(bool bImmediate);
  void Process();  // on while the owner runs or swims

  void onCreate() override;

 private:
  void SetEmission(bool bOn);

  float MaxLifeTime = 1;
  engine::Ref<MMOActorPlayer> m_kPlayer;
  std::vector<engine::Ref<engine::ParticleSystem>> psc;
  int m_iSwitch = 0;  // counts the switchings, so that a late one knows that it is out of date
};

}  // namespace client
