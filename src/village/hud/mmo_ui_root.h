#pragma once

#include "foundation/singleton.h"

namespace client {

class FadeScene;
class PickerWindow;

// The top of the village's screen: its size, its curtain and the buttons at its lower edge.
class MMOUIRoot : public SingletonMono<MMOUIRoot> {
 public:
  static void describe(engine::Description& d);

  bool IsTent() const { return m_bTent; }

  void OnButtonInventory();
  void OnButtonPetInventory();
  void OnButtonWaterTank();
  void OnButtonHome();
  void OnButtonEmoji();
  void OnButtonSpeech();
  void OnButtonAction();

  void onCreate() override;
  void onStart() override { run(OpenCurtain()); }

 private:
  void FitNarrowScreen();
  engine::Routine OpenCurtain();
  static void SwitchPicker(PickerWindow* kPicker);

  engine::Ref<FadeScene> m_kFade;
  bool m_bTent = false;
  bool m_bRescaleResolution = true;
};

}  // namespace client
