/*
 * Registers the window components with the engine in a single call: the shared base, the dialog,
 * custom, count and input popups, and those for events, policy, notifications and video.
 */
#include "ui/windows/classes.h"

#include "engine/scene/class_info.h"
#include "ui/windows/count_popup.h"
#include "ui/windows/dialogue_popup.h"
#include "ui/windows/event_popup.h"
#include "ui/windows/input_popup.h"
#include "ui/windows/notification_popup.h"
#include "ui/windows/panel_policy.h"
#include "ui/windows/panel_popup_custom.h"
#include "ui/windows/video_popup.h"

namespace client {

void RegisterUiWindowsClasses() {
  engine::registerClasses<WindowBase, DialoguePopup, Panel_PopupCustom, PopupCustomButton, CountPopup, InputPopup>();
  engine::registerClasses<EventPopup, Panel_Policy, NotificationPopup, VideoPopup>();
}

}  // namespace client
