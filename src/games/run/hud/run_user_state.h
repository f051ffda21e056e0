#pragma once

#include <array>
#include <cstdint>
#include <string_view>

#include "engine/scene/component.h"
#include "fixed/ivector3.h"
#include "games/run/runner/run_player.h"

namespace engine {
class Description;
class Label;
class ProgressBar;
class SpriteWidget;
class TweenAlpha;
class TweenPlayer;
class TweenWidth;
}  // namespace engine

namespace client {

// What the screen shows of the own runner.
class RunUserState : public engine::Component {
 public:
  void SetUIRunUserState(RunPlayer* kPlayer);  // none hides it
  void ShowNotice(std::string_view strText) const;
  void ShowSP(bool bShow) { m_bShowSP = bShow; }  // the gauge of his skill, from its next change on

  static void describe(engine::Description& d);
  void onCreate() override;

 private:
  static constexpr std::size_t BONUS_ITEM_COUNT = 9;

  void UpdateHP(IFloat fHP, IFloat fPrevious, IFloat fMaxHP) const;
  void ShowHPEffect(IFloat fHP, IFloat fPrevious, IFloat fMaxHP) const;
  void UpdateSP(const RunPlayer::Gauge& kGauge) const;
  void UpdateSPPosition(const IVector3& vPosition, IFloat fHeight) const;
  void UpdateBonus(std::int32_t iLetter, float fFill) const;
  void ShowGroggyVignetteEffect(bool bShow) const;

  engine::Ref<engine::TweenPlayer> m_kPlayShow;
  engine::Ref<engine::ProgressBar> m_sliderHP, m_sliderSP;
  engine::Ref<engine::SpriteWidget> m_spriteSP, m_spriteSPOverlap, m_spritePortrait;
  engine::Ref<engine::TweenWidth> m_tweenHPEffect;  // what was lost runs after the bar
  float m_fHPEffectWidth = 0;
  engine::Ref<engine::Label> m_labelScore, m_labelLife, m_labelNotice;
  std::array<engine::Ref<engine::SpriteWidget>, BONUS_ITEM_COUNT> m_spriteBonus;
  engine::Ref<engine::TweenAlpha> m_vignetteEffectGroggy, m_vignetteEffectDamage;
  bool m_bShowSP = false;
};

}  // namespace client
