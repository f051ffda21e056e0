#pragma once

#include <cstdint>
#include <string_view>

#include "engine/scene/component.h"

namespace engine {
class Description;
class HttpTransfer;
class TweenAlpha;
}  // namespace engine

namespace client {

class CommonBar;
class PatchLogic;

// Shows two pictures while the content is brought up to date.
class Logo : public engine::Component {
 public:
  static void describe(engine::Description& d);
  void onCreate() override;
  void onStart() override;
  void onFrame() override;  // a tap makes a picture fade in faster

 private:
  enum class Phase : std::uint8_t { FirstComes, First, SecondComes, Second };

  engine::Routine Start();
  engine::Routine CoGoNextScene();
  engine::Routine PrepareContent();
  engine::Routine Leave(engine::TweenAlpha& kTween);
  static void LoadSLang();
  void GoNextScene();
  void ShowProgress(float fShare, std::string_view strLabel);

  engine::Ref<engine::TweenAlpha> StartTween;
  engine::Ref<engine::TweenAlpha> StartTween2;
  engine::Ref<PatchLogic> GlobalPatch;
  engine::Ref<CommonBar> m_kTableGauge;
  Phase m_ePhase = Phase::FirstComes;
};

}  // namespace client
