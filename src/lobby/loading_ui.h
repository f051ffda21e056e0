#pragma once

#include "engine/scene/component.h"

namespace engine {
class Description;
class Label;
class ProgressBar;
class TweenPlayer;
}  // namespace engine

namespace client {

// How far a game's scene has made what it will need.
class LoadingUI : public engine::Component {
 public:
  void Show(bool bShow);

  static void describe(engine::Description& d);
  void onCreate() override;
  void onFrame() override;

 private:
  engine::Ref<engine::TweenPlayer> m_kPlayShow;
  engine::Ref<engine::ProgressBar> m_kLoadingSlider;
  engine::Ref<engine::Label> m_kLoadingLabel;
};

}  // namespace client
