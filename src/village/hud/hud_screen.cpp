/*
 * Fits the UI to narrow screens and handles the HUD's buttons. The three picker buttons share one
 * path, which closes the pet action and the other pickers before switching the chosen one, so
 * these buttons leave at most one picker open.
 */
#include "village/hud/hud_screen.h"

#include <cmath>
#include <initializer_list>

#include "engine/scene/scene_object.h"
#include "engine/ui/ui_root.h"
#include "ui/window_manager.h"
#include "village/hud/mmo_action_box.h"
#include "village/hud/mmo_chat_box.h"
#include "village/hud/mmo_screen_shot_viewer.h"
#include "village/signs/mmo_emoji_box.h"
#include "village/signs/mmo_speech_box.h"

namespace client {

void HudScreen::FitNarrowScreen(const engine::SceneObject& kRoot) {
  auto* root = m_kScreen.changed() ? kRoot.get<engine::UiRoot>() : nullptr;
  if (!root || root->fitWidth || !root->fitHeight) return;
  // Remembered once, before the first overwrite, so that a screen turned wide again gets its own
  // height back.
  if (!m_iWideHeight) m_iWideHeight = root->manualHeight;
  const engine::Vec2 screen = engine::screenSize();
  const float aspect = screen.x / screen.y;
  const bool narrow = aspect < 1.7777778f;
  // Narrower than 16:9, the height grows as the aspect shrinks: 4:3 gives 1240 - 390 = 850.
  root->manualHeight = narrow ? static_cast<int>(std::ceil(aspect * -292.50003f + 1240)) : *m_iWideHeight;
  root->refresh();
  if (auto* viewer = MMOScreenShotViewer::Instance()) viewer->SettingFromUIRoot(root);
}

void HudScreen::OnButtonInventory() {
  WindowManager::ClosePetAction(true);
  WindowManager::ToggleInventory();
}

void HudScreen::OnButtonEmoji() { SwitchPicker(MMOEmojiBox::Instance()); }
void HudScreen::OnButtonSpeech() { SwitchPicker(MMOSpeechBox::Instance()); }
void HudScreen::OnButtonAction() { SwitchPicker(MMOActionBox::Instance()); }

void HudScreen::SwitchPicker(PickerWindow* kPicker) {
  WindowManager::ClosePetAction(true);
  // The chosen picker is spared here, because closing it first would make the next line open it
  // again.
  ClosePickers(kPicker);
  if (kPicker) kPicker->ActiveBox(!kPicker->IsActive(), false, true);
}

bool HudScreen::ClosePickers(const PickerWindow* kExcept) {
  const std::initializer_list<PickerWindow*> all{MMOEmojiBox::Instance(), MMOSpeechBox::Instance(),
                                                 MMOActionBox::Instance()};
  bool closed = false;
  for (PickerWindow* picker : all) {
    // An instance may be null, and a picker that isn't active must not count as closed.
    if (!picker || picker == kExcept || !picker->IsActive()) continue;
    picker->OnButtonClose();
    closed = true;
  }
  return closed;
}

bool HudScreen::CloseOpenList() {
  MMOChatBox* chat = MMOChatBox::Instance();
  // The chat is asked only when no picker was closed, so one call doesn't close both.
  return ClosePickers(nullptr) || (chat && chat->CloseWide());
}

}  // namespace client
