#pragma once

#include "engine/core/math.h"
#include "fishing/show/color_gradient.h"
#include "foundation/singleton.h"
#include "village/common/fishing_front.h"

namespace engine {
class Description;
class Label;
class ProgressBar;
class SpriteWidget;
class Widget;
}  // namespace engine

namespace client {

class MMOFishingPullButton;

// The screen of the player's own fishing: the pull button, and during the tug time, strength, fish and window. It
// shows itself from the wait for a bite to the end.
class MMOFishingUI : public SingletonMono<MMOFishingUI> {
 public:
  static void describe(engine::Description& d);

  void OnFishingStateChanged(eMMOFishingState eState);
  void OnTimeChanged(float fSeconds);
  void OnTargetHPChanged(float fHP, float fFullHP);
  void OnFishPositionChanged(float fPosition);
  void OnMyPositionChanged(float fPosition);
  void SetFishAngry(bool bAngry);

  void onCreate() override;
  void onStart() override { object().setActive(false); }  // it is on at first, so that it can be found
  void Terminate() override;

 private:
  void ShowWait();
  void ShowGame();
  void HideGame();
  void ListenToGame();
  void StopListening();

  ColorGradient progressGradient, progressThumbGradient;  // set by the scene, as the others up to the factor
  engine::Color hitColor, missColor;
  engine::Color timeDefaultColor, timeWarningColor;
  float progressWidthFactor = 0;

  engine::Ref<MMOFishingPullButton> m_kPullButton;
  engine::Ref<engine::SceneObject> m_kPlayGroup;
  engine::Ref<engine::Label> m_kTimeLabel;
  engine::Ref<engine::ProgressBar> m_kProgress, m_kPositionSlider;
  engine::Ref<engine::SpriteWidget> m_kProgressSprite, m_kProgressThumbSprite, m_kMyPositionSprite;
  engine::Ref<engine::Widget> m_kProgressCover, m_kPositionBackground;
  engine::Ref<engine::SceneObject> m_objThumbEffect;
  int m_iDefaultProgressWidth = 0;
  float m_fOldProgress = 0;
  int m_iStateListener = 0;
  struct GameListeners {
    int iTime = 0, iHP = 0, iFish = 0, iMine = 0, iPattern = 0;
  } m_kListeners;
};

}  // namespace client
