#pragma once

#include <vector>

#include "engine/animation/curve.h"
#include "engine/core/math.h"
#include "foundation/singleton.h"
#include "foundation/time_helper.h"
#include "village/common/fishing_front.h"

namespace engine {
class Description;
class Label;
class ProgressBar;
class SpriteWidget;
}  // namespace engine

namespace client {

class MMOFishingPullButton;

// Colours from 0 to 1, each at its place.
struct ColorGradient {
  struct Key {
    static void describe(engine::Description& d);
    float at = 0;
    engine::Color color;
  };
  static void describe(engine::Description& d);
  engine::Color Evaluate(float fAt) const;  // white without a colour

  std::vector<Key> keys;
};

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
  void OnFishPatternChanged(bool bNormal);
  void SetFishAngry(bool bAngry);

  void onCreate() override;
  void onStart() override;  // hides it: it is on at first, so that it can be found
  void Terminate() override;

 private:
  void ListenToGame(bool bListen);

  ColorGradient progressGradient, progressThumbGradient;  // set by the scene, as the others up to the factor
  engine::Color hitColor, missColor;
  engine::Color timeDefaultColor, timeWarningColor;
  float progressWidthFactor = 0;

  engine::Ref<MMOFishingPullButton> m_kPullButton;
  engine::Ref<engine::SceneObject> m_kPlayGroup;
  engine::Ref<engine::Label> m_kTimeLabel;
  engine::Ref<engine::ProgressBar> m_kProgress;
  engine::Ref<engine::SpriteWidget> m_kProgressSprite, m_kProgressCoverSprite;
  engine::Ref<engine::SpriteWidget> m_kProgressThumbSprite, m_kProgressThumbEffectSprite;
  engine::Ref<engine::ProgressBar> m_kPositionSlider;
  engine::Ref<engine::SpriteWidget> m_kPositionBackgroundSprite, m_kMyPositionSprite;
  int m_iDefaultProgressWidth = 0;
  float m_fOldProgress = 0;
  TimeHelper m_kAngryTimer{true};
  bool m_bAngry = false;
  int m_iStateListener = 0;
  std::vector<int> m_listGameListener;
};

}  // namespace client
