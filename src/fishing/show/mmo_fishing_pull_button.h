#pragma once

#include "engine/scene/component.h"

namespace engine {
class Description;
class SceneObject;
class SpriteWidget;
class TweenPlayer;
}  // namespace engine

namespace client {

// The reel: pressed to pull, and earlier to give up.
class MMOFishingPullButton : public engine::Component {
 public:
  static void describe(engine::Description& d);

  void SetActive(bool bActive);
  void SetVisible(bool bVisible);
  void SetRotationSign(float fSign) { m_fRotationSign = fSign; }  // 1: the fish comes closer, -1: it flees
  void OnPressButton();
  void OnReleaseButton();

  void onCreate() override;
  void onEnable() override;
  void onFrame() override;

 private:
  // Set by the scene: degrees a second, and a second squared.
  float backgroundRotatePositiveAccel = 0, backgroundRotateNegativeAccel = 0, backgroundRotateMaxVelocity = 0;
  float handleRotatePositiveAccel = 0, handleRotateNegativeAccel = 0;
  float handleRotateMaxVelocity = 0, handleRotateMinVelocity = 0;

  engine::Ref<engine::SceneObject> m_objEnabled, m_objDisabled;
  engine::Ref<engine::SpriteWidget> m_kIconSprite;
  engine::Ref<engine::SceneObject> m_kBackground, m_kHandle;
  engine::Ref<engine::TweenPlayer> m_kPlayTween;
  bool m_bActive = false;
  int m_iFingers = 0;       // that hold it
  bool m_bPressed = false;  // once since it was activated
  float m_fBackgroundRotateVelocity = 0;
  float m_fHandleRotateVelocity = 0;
  float m_fRotationSign = 0;
};

}  // namespace client
