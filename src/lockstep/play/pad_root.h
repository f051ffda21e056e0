#pragma once

#include <string_view>

#include "foundation/singleton.h"

namespace engine {
class Panel;
}

namespace client {

class AnalogMoveHandler;
class CButton;
class DigitalMoveHandler;

// The pad on the screen: a stick or four arrows, whatever the settings say, and the buttons A, B and C.
class PadRoot : public SingletonMono<PadRoot> {
 public:
  static inline bool ms_bEnable = true;
  static bool GetUseAnalogStick() { return ms_bUseAnalogStick; }
  static void SetUseAnalogStick(bool bUse);

  void SetStick();                    // shows the chosen one
  void SetEnablePad(bool bEnable);    // off, it is pale and without buttons
  void SetEnableStick(bool bEnable);  // whether there is a stick at all
  void ShowButtons(bool bShow);
  void ShowCButton(bool bShow);
  void EnableCButton(bool bEnable);
  void SetCButtonSprite(std::string_view strEnabled, std::string_view strDisabled);

  static void describe(engine::Description& d);
  void onCreate() override;

 private:
  static inline bool ms_bUseAnalogStick = true;

  engine::Ref<engine::Panel> m_kUIPanel;
  engine::Ref<engine::SceneObject> m_objAnalogStick;
  engine::Ref<engine::SceneObject> m_objDigitalPad;
  engine::Ref<engine::SceneObject> m_objButtonsRoot;
  engine::Ref<CButton> m_kCButton;
  engine::Ref<AnalogMoveHandler> m_kAnalog;
  engine::Ref<DigitalMoveHandler> m_kDigital;
  bool m_bShowButton = true;
};

}  // namespace client
