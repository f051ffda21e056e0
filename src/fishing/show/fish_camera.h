#pragma once

#include "engine/core/math.h"
#include "foundation/singleton.h"
#include "foundation/time_helper.h"
#include "village/common/fishing_front.h"

namespace engine {
class Camera;
class Description;
}  // namespace engine

namespace client {

class MMOActorPlayer;

// Watches the player fish: the throw from the side, the catch from the front. While it is on, it drives the main camera
// in place of the one that follows the avatar.
class FishCamera : public SingletonMono<FishCamera> {
 public:
  static void describe(engine::Description& d);

  void ChangeFishMode();
  void SetMode(int iMode);  // 0: off, 1: throw, 2: catch, 3: after it
  void Restore();           // nothing while it is off
  bool IsOn() const { return m_iMode != 0; }

  void onCreate() override;
  void Terminate() override;

 private:
  struct View {
    engine::Vec3 vPosOffset{0}, vRotOffset{0};  // from the avatar's model
    float fLerpSpeed = 0;
  };
  View GetView() const;
  void Process();
  void RideAlong(const MMOActorPlayer& kPlayer);
  void OnFishingStateChanged(eMMOFishingState eState);

  engine::Vec3 m_vPosOffset{2.96f, 3.39f, -2.18f}, m_vRotOffset{35, -39.16f, 0};
  engine::Vec3 m_vPosOffset2{-2.96f, 3.39f, -2.18f}, m_vRotOffset2{35, 39.16f, 0};
  engine::Vec3 m_vPosOffset3{0.16f, 0.42f, 2.81f}, m_vRotOffset3{0, -180, 0};
  engine::Vec3 m_vPosOffset4{0.195f, 0.457f, 2.747f}, m_vRotOffset4{0.307f, -166.45f, 0};
  float m_fFOV = 30;
  float m_fLerpSpeed = 3, m_fLerpSpeed2 = 6, m_fLerpSpeed4 = 2;
  float m_fMode2Duration = 1;

  engine::Ref<engine::Camera> m_kCamera;  // and how it was before
  engine::Vec3 m_vKeepPos{0};             // from the avatar, which a boat may take along
  engine::Quat m_qKeepRot = engine::kNoRotation;
  engine::Mat4 m_mtxBoat{1.0f};  // as it lay in the last frame
  float m_fKeepFOV = 0;
  float m_fTargetFOV = 0;
  int m_iMode = 0;
  TimeHelper m_kTimer{true};
  bool m_bLeft = false;
  int m_iStateListener = 0, m_iDriver = 0;
};

}  // namespace client
