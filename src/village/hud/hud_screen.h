#pragma once

#include <optional>

#include "engine/graphics/window.h"
#include "engine/scene/description.h"

namespace client {

class PickerWindow;

// What the screens of the village and of its games have in common: their size, and the buttons for bag and pickers.
// Part of a component.
class HudScreen {
 public:
  void OnButtonInventory();
  void OnButtonEmoji();
  void OnButtonSpeech();
  void OnButtonAction();

  static bool CloseOpenList();  // a picker or the high chat, for the back key; false where none is open

 protected:
  ~HudScreen() = default;

  template <class T>
  static void DescribeScreen(engine::Description& d) {
    using Operation = void (T::*)();
    d.operation("OnButtonInventory", static_cast<Operation>(&HudScreen::OnButtonInventory));
    d.operation("OnButtonEmoji", static_cast<Operation>(&HudScreen::OnButtonEmoji));
    d.operation("OnButtonSpeech", static_cast<Operation>(&HudScreen::OnButtonSpeech));
    d.operation("OnButtonAction", static_cast<Operation>(&HudScreen::OnButtonAction));
  }

  // Narrow screens show more of the height, so that nothing stands upon another. For each frame, as the player may
  // resize the window.
  void FitNarrowScreen(const engine::SceneObject& kRoot);

 private:
  static void SwitchPicker(PickerWindow* kPicker);
  static bool ClosePickers(const PickerWindow* kExcept);

  engine::ScreenWatch m_kScreen;
  std::optional<int> m_iWideHeight;  // as the scene gives it
};

}  // namespace client
