#pragma once

#include <array>
#include <cstddef>
#include <memory>

#include "engine/core/math.h"
#include "engine/render/camera.h"
#include "engine/scene/component.h"
#include "net/web/recv_mmo_warehouse_data.h"

namespace engine {
class ClipPlayer;
class Description;
class Material;
class ParticleSystem;
}  // namespace engine

namespace client {

class MMOWaterTankFish;

// Above a hungry fish of the own tank: who taps it feeds the fish.
class MMOWaterTankHungryFX : public engine::Component {
 public:
  static constexpr int kLateOrder = 400;  // when the fish has moved

  void Initialize(MMOWaterTankFish& kFish);
  bool IsActive() const;
  MMOWaterTankFish* GetFish() const { return m_kFish.get(); }

  void onCreate() override;
  void onEnable() override;
  void onLate() override;

 private:
  void StartWatch();  // one at a time
  engine::Routine WatchHunger();

  engine::Ref<engine::SceneObject> m_kIcon;
  engine::Ref<engine::ClipPlayer> m_kIconAnimation;
  engine::Ref<MMOWaterTankFish> m_kFish;
  MMOWarehouseItemObjectPtr m_kItemObject;
  engine::RoutineHandle m_kWatch;
};

// Bubbles that rise now behind the fish and now before them.
class MMOWaterTankFoam : public engine::Component {
 public:
  static void describe(engine::Description& d);

  void onCreate() override;
  void onEnable() override;

 private:
  engine::Routine Bubble();
  void ChooseSide();

  engine::Ref<engine::SceneObject> foamFX;  // set by the scene, as all up to the scale
  engine::Vec3 frontFoamPosition{0}, frontFoamScale{1};
  engine::Vec3 backFoamPosition{0}, backFoamScale{1};
  engine::Ref<engine::ParticleSystem> m_kFX;
};

// Rings on the tank's picture where a finger leaves it.
class MMOWaterTankScreenClickRipple : public engine::Component, public engine::ImageEffect {
 public:
  struct RippleClick {
    float MouseX = 0.5f, MouseY = 0.5f;
    float Progress = 1;
  };
  static void describe(engine::Description& d);

  void onCreate() override;
  void onFrame() override;
  void onImage(engine::RenderTarget& source, engine::RenderTarget* destination) override;

 private:
  std::shared_ptr<engine::Material> rippleMaterial;  // set by the scene
  std::shared_ptr<engine::Material> m_kMaterial;     // its own copy
  engine::Ref<engine::Camera> m_kCamera;
  std::array<RippleClick, 2> m_RippleClick;
  std::size_t m_CurrentRippleClick = 0;
};

}  // namespace client
