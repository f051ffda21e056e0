#pragma once

#include <optional>
#include <vector>

#include "engine/render/camera.h"
#include "foundation/singleton.h"
#include "foundation/time_helper.h"

namespace client {

class MMOActorBase;
class MMOBuilding;

// Follows the player's avatar from behind and above. The controller drives it after all have moved.
class TargetAttachCamera : public SingletonMono<TargetAttachCamera> {
 public:
  inline static bool ms_bEnableZoom = true;
  static void describe(engine::Description& d);

  void SetTarget(MMOActorBase* kActor);
  engine::SceneObject* GetCamTarget() const { return _CamTarget.get(); }
  void CameraProcess();

  void SetZoom(float fZoom);  // eases there; RestoreZoom eases back, once
  void RestoreZoom();
  void SetImmZoom(float fZoom, float fMaxZoom);
  float GetZoom() const { return m_fZoom; }
  void ZoomDuration(float fZoom, float fSeconds, float fDelay);
  void YawDuration(float fYaw, float fSeconds, float fDelay);
  void Shock(int iIntensity, float fSeconds);
  void AddYawPich(float fYaw, float fPitch);  // touches rest for half a second
  void SetYawPitch(float fYaw, float fPitch);
  float GetYaw() const { return m_fYaw; }
  float GetPitch() const { return m_fRealPitch; }
  void SetStartYawEffect(bool bStart) { m_bStartYawEffect = bStart; }
  void SetDragCamera(bool bDrag) { m_bDragCamera = bDrag; }
  void StartAfresh() { m_vPrevPos.reset(); }  // without easing from where it was
  bool IsPlaced() const { return m_vPrevPos.has_value(); }
  static bool IsPinched();                           // in this frame or the last one
  bool SeesThrough(const engine::Vec3& vPos) const;  // what stands there is open, so that it doesn't hide the target

  void LoadZoomData();
  void SaveZoomData() const;

  void onCreate() override;
  void onStart() override;
  void onDestroy() override;

 private:
  engine::Vec3 GetLookAtPos() const;  // a little above the target's feet, inside the limit box
  engine::Vec3 AboveGround(const engine::Vec3& vPos) const;
  engine::Vec3 GetWayOverHouse(const engine::Vec3& vBack) const;
  void TouchProcess();
  void DragProcess();
  void PinchProcess();
  void PitchProcess();
  void PlaceCamera();
  void TurnNamePlates(const engine::Quat& qRot);
  void ShockProcess();
  engine::Routine ProcessZoom(float fZoom, float fSeconds, float fDelay);
  engine::Routine ProcessYaw(float fYaw, float fSeconds, float fDelay);

  inline static bool ms_bNewZoomProcess = false;
  inline static bool ms_bOldZoomProcess = false;

  bool _TriggerOn = false;
  engine::Ref<engine::SceneObject> _CamTarget;
  engine::Ref<MMOActorBase> m_kTargetActor;
  engine::Ref<engine::Camera> m_kCamera;

  float shockIntensity = 0, shockDuration = 0, shockRemainTime = 0;
  float m_fYaw = 0;
  bool m_bUsePull = false;
  float m_fPitch = 40, m_fRealPitch = 40;
  float m_fZoom = 7, m_fLoadZoom = 4, m_fDestZoom = 4, m_fPrevZoom = -1;
  float m_fMinZoom = 3, m_fMaxZoom = 20;
  float m_fZoomStartDelay = 1, m_fZoomStartTime = 1;
  float m_yMinPitchLimit = 0, m_yMaxPitchLimit = 80;
  engine::Vec3 m_vCameraOffset{0, 0.5f, 0};
  float oldZoomDistance = 0;                // of two fingers in the last frame
  std::optional<TimeHelper> m_kDelayTimer;  // while one finger is down
  float m_fRotateDelayTime = 0.3f;
  bool m_bDurationZoom = false, m_bYawDurationing = false;
  bool m_bEnableRotate = true, m_bDragCamera = false;
  engine::Quat m_qFaced = engine::kNoRotation;  // its turn when the name plates last faced it
  std::optional<engine::Vec3> m_vPrevPos;       // without its shaking
  engine::Vec3 m_vOverHouse{0};                 // added to it
  std::vector<engine::Ref<MMOBuilding>> m_listHouse;
  bool m_bStartYawEffect = true;
  float StartYawEffect = 90, StartYawEffectDuration = 2;
  std::optional<TimeHelper> m_kZoomDelayTimer;
  engine::Vec2 LimitBoxSize{20, 20}, LimitBoxOffset{0, 0};  // beyond it the camera doesn't follow
  float LimitBoxHeight = 1;
  engine::Vec2 RoomSize{0, 0};  // between its walls and what hangs on them; none outdoors
};

}  // namespace client
