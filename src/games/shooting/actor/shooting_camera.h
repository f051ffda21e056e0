#pragma once

#include <array>
#include <cstdint>
#include <optional>

#include "engine/graphics/window.h"
#include "fixed/iquaternion.h"
#include "foundation/scene/camera_shake.h"
#include "foundation/singleton.h"
#include "lockstep/process_change_value.h"

namespace client {

// Looks at a point of the track's middle. Its pose is computed like the game, since actors at any height meet where the
// camera sees them meet; only the shaking isn't.
class ShootingCamera : public SingletonMono<ShootingCamera> {
 public:
  enum Part { Pitch, Yaw, Roll, Zoom, OffsetZ, kParts };

  static const IVector3& GetPosition() { return ms_vPosition; }
  static const IVector3& GetForward() { return ms_vForward; }
  // Where the line of sight through a place reaches that height.
  static IVector3 GetPositionFromHeight(const IVector3& vPlace, IFloat fHeight = IFloat::Zero);

  void Simulate();
  void TransformRender();
  void Set(Part ePart, IFloat fValue, IFloat fDuration);
  IFloat GetOffset(Part ePart) const { return m_kValues[ePart].fNow - m_kValues[ePart].fOrigin; }
  void SetPitchZoomOffsetZ(IFloat fPitch, IFloat fYaw, IFloat fZoom, IFloat fOffsetZ, IFloat fDuration);
  void ResetPose(IFloat fDuration);  // as the scene has placed it; the roll stays
  static void ShakeCamera(float fIntensity, float fFrequency, float fRecoverySpeed);

  void onCreate() override;
  void onFrame() override;
  void Terminate() override;

 private:
  static inline IVector3 ms_vPosition, ms_vForward;

  struct Value {
    IFloat fOrigin, fNow;
    std::optional<ProcessChangeValue> kProcess;
  };
  std::array<Value, kParts> m_kValues;
  IQuaternion m_quatCurrRot;
  bool m_bChange = true;
  engine::ScreenWatch m_kScreen;
  FrameTimer m_kShakeTimer;
  CameraShake m_kShake;
};

}  // namespace client
