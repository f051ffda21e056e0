#pragma once

#include <memory>
#include <vector>

#include "engine/core/math.h"
#include "engine/scene/component.h"
#include "foundation/time_helper.h"
#include "village/actors/mmo_actor_controller.h"

namespace engine {
class Collider;
class Description;
class Material;
class MeshRenderer;
}  // namespace engine

namespace client {

class MMOBuilding;

// Grows see-through while it stands between the camera and the avatar. Its shader needs a form of its own for that,
// named like it with "Transparent" behind.
class MMOCameraBlocker : public engine::Component, public Fading {
 public:
  static constexpr float FADING_SPEED = 2;
  static constexpr float FADE_OUT_ALPHA = 0.4f;
  static constexpr engine::Vec3 TARGET_OFFSET{0, 0.2f, 0};
  enum class eFadingState { None, FadingIn, FadingOut };

  static void describe(engine::Description& d);
  bool IsFaded() const override { return m_bBlocking; }
  void onCreate() override;
  void onFrame() override;

 private:
  using Materials = std::vector<std::shared_ptr<engine::Material>>;

  Materials MakeTransparent() const;  // none where a shader has no such form
  void CheckView();
  void UpdateFadingState(const engine::Vec3& vStart, const engine::Vec3& vEnd);
  void SetRenderQueue(int iQueue);
  void Fade();

  float checkCycle = 0.5f;
  bool showShadowWhenFadeIn = true;
  engine::Ref<engine::MeshRenderer> m_kRenderer;
  std::vector<engine::Ref<engine::Collider>> m_arrCollider;
  std::vector<engine::Ref<MMOBuilding>> m_arrHouse;  // of which it consists
  Materials m_kOriginalMaterial, m_kTransparentMaterial;
  bool m_bBlocking = false;
  eFadingState m_eFadingState = eFadingState::None;
  float m_fCurrentAlpha = 1, m_fFadedAlpha = FADE_OUT_ALPHA;
  TimeHelper m_kBlockCheckTimer{true};
};

}  // namespace client
