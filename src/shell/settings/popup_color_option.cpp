/*
 * Lets a colour be tried out live: each pick goes straight to the owner's change callback, while
 * the popup keeps the opening colour beside the latest one. SetColorOption has to come before any
 * pick, since it fills both colours and both callbacks. Ok and Cancel differ only in which colour
 * and answer they hand to Close.
 */
#include "shell/settings/popup_color_option.h"

#include <utility>

#include "engine/scene/description.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/label.h"
#include "net/web/web_callbacks.h"
#include "options/stored_options.h"
#include "shell/settings/color_field.h"
#include "shell/settings/string_ids.h"
#include "shell/settings/texts.h"

namespace client {

void Popup_ColorOption::describe(engine::Description& d) {
  d.child("Body/Texture_Picker", &Popup_ColorOption::m_texturePicker);
  d.child("Body/Button_Ok/Label", &Popup_ColorOption::m_labelOk);
  d.child("Body/Button_Cancel/Label", &Popup_ColorOption::m_labelCancel);
  d.child("Body/Button_Default/Label", &Popup_ColorOption::m_labelDefault);
  d.operation("OnButtonDefault", &Popup_ColorOption::OnButtonDefault);
  d.operation("OnButtonOk", &Popup_ColorOption::OnButtonOk);
  d.operation("OnButtonCancel", &Popup_ColorOption::OnButtonCancel);
}

void Popup_ColorOption::onCreate() {
  SetText(m_labelOk, string_id::Ok);
  SetText(m_labelCancel, string_id::Cancel);
  SetText(m_labelDefault, string_id::DefaultColor);
  if (m_texturePicker) m_texturePicker->m_funcOnPick = [this](const engine::Color& color) { Select(color); };
}

void Popup_ColorOption::SetColorOption(const engine::Color& color, OnColorChange funcOnChange,
                                       OnCloseColorOption funcOnClose) {
  m_colorOrigin = m_colorSelect = color;
  m_funcOnChange = std::move(funcOnChange);
  m_funcOnClose = std::move(funcOnClose);
  if (m_texturePicker) m_texturePicker->SetFocusFromColor(color);
}

void Popup_ColorOption::Select(const engine::Color& color) {
  m_colorSelect = color;
  Call(m_funcOnChange, color);
}

void Popup_ColorOption::OnButtonDefault() {
  // Goes through Select like any other pick, so the default is only a trial until Ok, and Cancel
  // still gives back m_colorOrigin.
  Select(StoredOptions::g_colorFrameDefault);
  if (m_texturePicker) m_texturePicker->SetFocusFromColor(m_colorSelect);
}

void Popup_ColorOption::OnButtonOk() { Close(m_colorSelect, true); }
void Popup_ColorOption::OnButtonCancel() { Close(m_colorOrigin, false); }

void Popup_ColorOption::Close(const engine::Color& color, bool bConfirmed) {
  // The colour goes out before the answer. Opened with red and with blue tried, Cancel sends red
  // and then false, which undoes the trial; Ok sends blue once more and then true.
  Call(m_funcOnChange, color);
  Call(m_funcOnClose, bConfirmed);
  object().setActive(false);
}

}  // namespace client
