#pragma once

#include <memory>

#include "foundation/one_routine.h"
#include "foundation/singleton.h"

namespace engine {
class Material;
class MeshRenderer;
}  // namespace engine

namespace client {

class VoxelWorldActorBase;

// Looks at an actor from behind, from as far as wanted and as the ground allows, or out of its eyes.
class VoxelWorldCamera : public SingletonMono<VoxelWorldCamera> {
 public:
  static constexpr int kLateOrder = 50;                // when all have moved, before what looks at the camera
  static constexpr float ms_fZoomStartOffset = 0.75f;  // the least distance from behind
  static constexpr float ms_fMaxZoom = 2;
  static void describe(engine::Description& d);

  void InitCamera(VoxelWorldActorBase& kActor, float fZoom);  // from now on it follows this one
  VoxelWorldActorBase* GetParent() const { return m_kParent.get(); }

  void SetZoom(float fZoom);
  void AddZoom(float fDelta) { SetZoom(m_fTargetZoom + fDelta); }
  float GetZoom() const { return m_fCurrZoom; }
  void SetGroundPicking(bool bOn) { m_bTerrainPicking = bOn; }  // off: it passes through the ground

  void SetFollow(float fDuration);  // glides to its place instead of being there at once

  // From where the actor looks: seen from its place, without its rotation.
  engine::Vec3 GetTargetLocalPos() const { return m_vecTargetLocalPos; }

  void onCreate() override;
  void onLate() override;
  void Terminate() override;

 private:
  void ComputePose();
  float GetFreeDistance(engine::Vec3 vPivot, engine::Vec3 vBack);
  void SetOnEye(bool bOnEye);
  engine::Routine ProcessFollow(float fDuration);

  engine::Ref<engine::MeshRenderer> m_kUnderWaterRenderer;  // a veil before the lens
  std::shared_ptr<engine::Material> m_matSharedUnderWater;

  engine::Ref<VoxelWorldActorBase> m_kParent;
  engine::Vec3 m_vecTargetLocalPos{0};
  float m_fTargetZoom = 0;
  float m_fCurrZoom = 0;
  bool m_bTerrainPicking = true;
  bool m_bOnEye = false;

  engine::Vec3 m_vecPosition{0};  // where it ought to be now
  engine::Quat m_quatRotation = engine::kNoRotation;
  bool m_bFollow = false;
  OneRoutine m_processFollow;
};

}  // namespace client
