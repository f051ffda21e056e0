#pragma once

#include "foundation/singleton.h"
#include "village/hud/hud_screen.h"

namespace client {

class FadeScene;

// The top of the village's screen: its size, its curtain and the buttons at its lower edge.
class MMOUIRoot : public SingletonMono<MMOUIRoot>, public HudScreen {
 public:
  static void describe(engine::Description& d);

  bool IsTent() const { return m_bTent; }

  void OnButtonPetInventory();
  void OnButtonWaterTank();
  void OnButtonHome();

  void onCreate() override;
  void onStart() override { run(OpenCurtain()); }
  void onFrame() override;

 private:
  engine::Routine OpenCurtain();

  engine::Ref<FadeScene> m_kFade;
  bool m_bTent = false;
  bool m_bOpensCurtain = true;  // false where the scene does it itself, once all is ready
  bool m_bRescaleResolution = true;
};

}  // namespace client
