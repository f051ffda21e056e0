#pragma once

#include <cstdint>

#include "engine/animation/curve.h"
#include "engine/core/callbacks.h"
#include "engine/core/math.h"
#include "engine/scene/component.h"
#include "foundation/time_helper.h"
#include "net/web/recv_mmo_warehouse_data.h"

namespace engine {
class BoxCollider;
class Camera;
class Collider;
class SkinnedMeshRenderer;
}  // namespace engine

namespace client {

// A fish of the tank. Swims to and fro across it, flees, eats and grows by itself.
class MMOWaterTankFish : public engine::Component {
 public:
  enum class eState : std::int32_t { None, Idle, Wander, Flee, Eat, Grow, GoForward };
  static constexpr float FLEE_RANGE = 1.5f;
  static constexpr float DEFAULT_SPEED_VELOCITY = 2, FLEE_SPEED_VELOCITY = 20, EAT_SPEED_VELOCITY = 10;
  static constexpr float GROW_SCALE_DURATION = 0.6f;

  engine::CallbackList<eState, eState> onStageChanged;  // of its state: the new and the previous one

  // It swims in kBox, and in kBoxSelected while it is selected. False where the item has no model.
  bool Initialize(MMOWarehouseItemObjectPtr kItemObject, engine::BoxCollider& kBox, engine::BoxCollider& kBoxSelected,
                  const engine::Curve& kScaleCurve, engine::Camera& kCamera);

  bool Flee(const engine::Vec3& vDanger, float fSpeedFactor, float fDuration);  // false where it is far enough away
  bool Eat(const engine::Vec3& vFood);                                          // in a moment
  void SetSelected(bool bSelected);
  void GoForward() { ChangeState(eState::GoForward); }  // to the glass, beside its picture

  engine::Vec3 GetScreenPoint(const engine::Vec3& vLocalOffset) const;
  const engine::Vec3& GetNameCardOffset() const { return m_vNameCardOffset; }  // as the fish is turned and sized
  float GetRadius() const { return m_fRadius; }
  engine::Collider* GetCollider() const { return m_kCollider.get(); }
  const MMOWarehouseItemObjectPtr& GetItemObject() const { return m_kItemObject; }
  eState GetState() const { return m_eState; }
  const engine::Vec3& GetTargetPosition() const { return m_vTargetPosition; }

  void onCreate() override;
  void onFrame() override;

 private:
  // How it swims in a state.
  struct Swim {
    float fSpeedVelocity;  // by which its speed changes a second
    float fAngleClamp;     // how steep it may lie, in degrees; 0: as it likes
    bool bRotate = true;
    bool bCheckArrival = false;
  };

  void ChangeState(eState eState);
  void EnterState(eState eState);
  void SwimOn();  // or rest
  bool HasGrown() const { return m_iItemID != m_kItemObject->m_iItemID; }
  engine::Routine EatSoon(engine::Vec3 vFood);

  engine::Vec3 DrawPosition() const;
  bool MoveToTargetPosition(const Swim& kSwim);  // false: it is there
  void TurnToTarget(float fAngleClamp);
  void SlideToGlass();

  void CenterModel();
  void StartGrowing(float fScale);
  void UpdateGrowing();
  void UpdateRadius(float fScale);

  engine::Ref<engine::SceneObject> m_kModelTransform;
  engine::Ref<engine::SkinnedMeshRenderer> m_kRenderer;
  engine::Ref<engine::Collider> m_kCollider;
  engine::Ref<engine::BoxCollider> m_kWaterTankBoundingBox, m_kWaterTankBoundingBoxSelected;
  engine::Ref<engine::Camera> m_kCamera;
  engine::Curve m_kScaleCurve;  // of growing
  TimeHelper m_kScaleTimer{true};
  float m_fScaleFrom = 1, m_fScaleTo = 1;
  bool m_bGrowing = false;

  MMOWarehouseItemObjectPtr m_kItemObject;
  std::int32_t m_iItemID = 0;  // whose size it shows; the record's may have grown already
  float m_fMoveSpeed = 0;
  float m_fMoveSpeedFactor = 1;
  engine::Vec3 m_vTargetPosition{0};
  eState m_eState = eState::None;
  TimeHelper m_kStateTimer{true};
  float m_fStateDuration = 0;
  engine::Vec3 m_vFleeDirection{0};
  float m_fLastMoveSpeed = 0;
  float m_fRadius = 0;
  engine::Vec3 m_vNameCardOffset{0};
  bool m_bSelected = false;
};

}  // namespace client
