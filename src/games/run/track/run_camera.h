#pragma once

#include <string>

#include "fixed/iquaternion.h"
#include "foundation/scene/camera_shake.h"
#include "foundation/singleton.h"
#include "games/run/data/run_timer.h"

namespace engine {
class Camera;
}

namespace client {

class RunBackgroundBase;
class RunnerBase;

// Goes along with the own runner, the faster the faster he is, and carries what lies behind the stage.
class RunCamera : public SingletonMono<RunCamera> {
 public:
  void SetTarget(RunnerBase& kRunner);
  void Simulate();
  void TransformRender();
  bool SetBackground(const std::string& strTemplate);  // the old one fades out; false without a name
  void ShowBlackBackground(bool bShow) const;
  void ShakeCamera(float fIntensity, float fFrequency, float fRecoverySpeed);
  const IVector3& GetPosition() const { return m_vPosition; }

  void onCreate() override;

 private:
  engine::Ref<engine::Camera> m_kCamera;
  engine::Ref<RunnerBase> m_kTarget;
  engine::Ref<RunBackgroundBase> m_kBackground, m_kBlackBackground;
  bool m_bInitialized = false;
  float m_fFieldOfView = 0;  // of a usual screen
  IVector3 m_vPosition, m_vOffset;
  IQuaternion m_qRotation = IQuaternion::Identity;
  IFloat m_fFollowSpeed, m_fBaseFollowSpeed, m_fFollowSpeedMin, m_fFollowSpeedLerpSpeed;  // shares of the way, a frame
  RunTimer m_kShakeTimer;
  CameraShake m_kShake;
};

}  // namespace client
