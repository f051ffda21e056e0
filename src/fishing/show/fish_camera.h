#pragma once

#include "engine/core/math.h"
#include "foundation/singleton.h"
#include "foundation/time_helper.h"
#include "village/common/fishing_front.h"

namespace engine {
class Description;
}

namespace client {

// Watches the player fish: the throw from the side, the catch from the front. While it is on, it drives the main camera
// in place of the one that follows the avatar.
class FishCamera : public SingletonMono<FishCamera> {
 public:
  inline static bool ms_bOn = false;
  static void describe(engine::Description& d);

  void ChangeFishMode();
  void SetMode(int iMode);  // 0: off, 1: throw, 2: catch, 3: after it
  void Restore();           // nothing while it is off
  void Process();

  void onCreate() override;
  void Terminate() override;

 private:
  struct View {
    engine::Vec3 vPosOffset, vRotOffset;  // from the avatar's model
    float fLerpSpeed;
  };
  View GetView() const;
  void OnFishingStateChanged(eMMOFishingState eState);
  void SwitchOff();

  engine::Vec3 m_vPosOffset{2.96f, 3.39f, -2.18f}, m_vRotOffset{35, -39.16f, 0};
  engine::Vec3 m_vPosOffset2{-2.96f, 3.39f, -2.18f}, m_vRotOffset2{35, 39.16f, 0};
  engine::Vec3 m_vPosOffset3{0.16f, 0.42f, 2.81f}, m_vRotOffset3{0, -180, 0};
  engine::Vec3 m_vPosOffset4{0.195f, 0.457f, 2.747f}, m_vRotOffset4{0.307f, -166.45f, 0};
  float m_fFOV = 30;
  float m_fLerpSpeed = 3, m_fLerpSpeed2 = 6, m_fLerpSpeed3 = 6, m_fLerpSpeed4 = 2;
  float m_fMode2Duration = 1;

  engine::Vec3 m_vKeepPos{0};  // of the main camera before, as the next two
  engine::Quat m_qKeepRot = engine::kNoRotation;
  float m_fKeepFOV = 0;
  engine::Vec3 m_vTargetPos{0};
  engine::Quat m_qTargetRot = engine::kNoRotation;
  float m_fTargetFOV = 0;
  bool m_bProcess = false;
  int m_iMode = 0;
  TimeHelper m_kTimer{true};
  bool m_bLeft = false;
  engine::Vec3 m_vCurrPosOffset{0}, m_vCurrRotOffset{0};
  float m_fCurrLerpSpeed = 0;
  int m_iStateListener = 0, m_iDriver = 0;
};

}  // namespace client
