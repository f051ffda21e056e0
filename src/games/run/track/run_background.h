#pragma once

#include <vector>

#include "games/run/track/run_background_base.h"

namespace engine {
class Description;
}

namespace client {

class MaterialControl;

// Wide pictures that scroll.
class RunBackground : public RunBackgroundBase {
 public:
  void FadeIn(bool bResetAlpha) override;  // not supported
  void FadeOut(bool bResetAlpha) override;

  static void describe(engine::Description& d);
  void onCreate() override;
  void onEnable() override;
  void onFrame() override;

 private:
  void SetAlpha(float fAlpha);
  void AddRenderQueue(int iAmount) const;

  std::vector<float> OffsetScales;  // by picture; one without stands still
  std::vector<engine::Ref<MaterialControl>> m_arrBackgroundImages;
  float m_fAlpha = 1;
  bool m_bIsFading = false;
};

}  // namespace client
