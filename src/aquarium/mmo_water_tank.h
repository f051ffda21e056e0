#pragma once

#include <cstdint>
#include <map>
#include <optional>
#include <vector>

#include "engine/animation/curve.h"
#include "engine/core/math.h"
#include "engine/scene/component.h"
#include "foundation/callbacks.h"
#include "net/web/recv_mmo_warehouse_data.h"

namespace engine {
class BoxCollider;
class Camera;
class Description;
}  // namespace engine

namespace client {

class MMOWaterTankFish;
class MMOWaterTankHungryFX;
class PostEffectBase2;

// The tank itself: a small place of its own with a camera, in which a player's fish swim.
class MMOWaterTank : public engine::Component {
 public:
  static void describe(engine::Description& d);

  void Initialize(const std::map<std::int64_t, MMOWarehouseItemObjectPtr>& dicItem, bool bIsMine);
  void Close(CommonCallBack funcOnClose);  // when the picture has closed

  void SetSelectedFish(MMOWaterTankFish* kFish);
  MMOWaterTankFish* GetSelectedFish() const { return m_kLastSelectedFish.get(); }
  MMOWaterTankFish* FindFish(std::int64_t lIDX) const;
  bool DeleteFish(std::int64_t lIDX);
  void Feed(MMOWaterTankFish& kFish);

  // What lies below the finger; none where there is nothing.
  MMOWaterTankHungryFX* OnClickHungryFX();
  MMOWaterTankFish* OnClickFish();
  void OnDoubleClick();  // fish nearby flee

  // How far it is to the sphere, or nothing.
  static std::optional<float> IntersectRaySphere(const engine::Ray& kRay, const engine::Vec3& vCenter, float fRadius);

  void onCreate() override;
  void onEnable() override;
  void onDisable() override;

 private:
  engine::Routine PlayTransition(float fStart, float fEnd, CommonCallBack funcEnd);
  engine::Routine KeepApart();
  MMOWaterTankFish* CreateFish(const MMOWarehouseItemObjectPtr& kItem);
  void CreateHungryFX(MMOWaterTankFish& kFish);
  bool GiveWay(MMOWaterTankFish& kFish, const MMOWaterTankFish& kOther) const;  // false where there is room for both
  std::optional<float> GetDistanceTo(const MMOWaterTankFish& kFish, const engine::Ray& kRay) const;

  engine::Ref<engine::SceneObject> feedFXTemplate, hungryFXTemplate;  // set by the window, as the others up to the end
  engine::Curve fishScaleCurve;
  float transitionSpeed = 1;
  float transitionStartCutOff = 0.7f;
  float transitionEndCutOff = 0.3f;

  engine::Ref<engine::Camera> m_kCamera;
  engine::Ref<PostEffectBase2> m_kTransition;  // on the camera; its "_CutOff" opens and closes the picture
  engine::Ref<engine::BoxCollider> m_kBoundingBox, m_kBoundingBoxSelected;
  std::vector<engine::Ref<MMOWaterTankFish>> m_listFish;  // small ones first
  std::vector<engine::Ref<MMOWaterTankHungryFX>> m_listHungryFX;
  bool m_bIsMine = false;
  engine::Ref<MMOWaterTankFish> m_kLastSelectedFish;
};

}  // namespace client
