#pragma once

#include <vector>

#include "games/run/track/run_background_base.h"

namespace engine {
class Description;
class SpriteRenderer;
}  // namespace engine

namespace client {

// A picture in a layer. What leaves on the left comes back on the right.
class RunBackgroundPart : public engine::Component {
 public:
  void UpdatePosition(float fPositionX, float fMinX, float fCycle);
  void SetAlpha(float fAlpha) const;
  void AddSortingOrder(int iAmount) const;

  void onCreate() override;

 private:
  engine::Ref<engine::SpriteRenderer> m_fSpriteRenderer;
  float m_fInitialPositionX = 0, m_fOriginalAlpha = 1;
};

// Pictures at one distance: its children.
class RunBackgroundLayer : public engine::Component {
 public:
  void SetAlpha(float fAlpha);
  void UpdatePosition(float fPositionX, float fMinX, float fCycle) const;
  void AddSortingOrder(int iAmount) const;

  static void describe(engine::Description& d);
  void onCreate() override;
  void onEnable() override;
  void onFrame() override;

 private:
  void UpdateAlpha() const;

  float PositionScaleX = 1;    // how much faster than the camera it goes
  float CycleXMultiplier = 1;  // how much wider than the background it is
  bool FadeInWhenActivated = false;

  std::vector<engine::Ref<RunBackgroundPart>> m_arrParts;
  bool m_bFading = false;
  float m_fFadeAlpha = 1, m_fBaseAlpha = 1;
};

// A landscape in layers.
class RunBackground2 : public RunBackgroundBase {
 public:
  void FadeIn(bool bResetAlpha) override;
  void FadeOut(bool bResetAlpha) override;

  static void describe(engine::Description& d);
  void onCreate() override;
  void onEnable() override;
  void onFrame() override;

 private:
  enum class FadeState { None, FadeIn, FadeOut };
  void SetAlpha(float fAlpha);
  void AddSortingOrder(int iAmount) const;

  float MinPositionX = -10;
  float CycleX = 20.46f;

  float m_fAlpha = 0;
  FadeState m_eFadeState = FadeState::None;
  std::vector<engine::Ref<RunBackgroundLayer>> m_arrLayers;
};

}  // namespace client
