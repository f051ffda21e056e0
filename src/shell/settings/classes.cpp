/*
 * Makes the six scene classes of the settings known to the engine in a single call; another class
 * that scenes should use goes into the same list.
 */
#include "shell/settings/classes.h"

#include "engine/scene/class_info.h"
#include "shell/settings/color_field.h"
#include "shell/settings/panel_mmo_option.h"
#include "shell/settings/panel_setting.h"
#include "shell/settings/popup_color_option.h"
#include "shell/settings/set_from_back_buffer_color.h"
#include "shell/settings/setting_radio.h"

namespace client {

void RegisterSettingClasses() {
  engine::registerClasses<ColorField, Panel_MMOOption, Panel_Setting, Popup_ColorOption, SetFromBackBufferColor,
                          SettingRadioButton>();
}

}  // namespace client
