/*
 * Ties a row of toggle buttons to one float option. SettingRadio collects the buttons below
 * "Grid_Buttons" and hands each the option's type and callback; a press then reports that type
 * with the button's own value. Showing a value goes the other way, through SelectByValue, and
 * calls no callback.
 */
#include "shell/settings/setting_radio.h"

#include <utility>

#include "engine/scene/description.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/label.h"
#include "engine/ui/toggle.h"
#include "net/web/web_callbacks.h"
#include "tables/string_manager.h"

namespace client {

void SettingRadioButton::describe(engine::Description& d) {
  d.field("m_iIndex", &SettingRadioButton::m_iIndex).field("m_fValue", &SettingRadioButton::m_fValue);
  d.field("m_lNameID", &SettingRadioButton::m_lNameID);
  d.child("Label_Name", &SettingRadioButton::m_labelName).child("Toggle", &SettingRadioButton::m_toggleSelect);
  d.operation("OnButtonRadio", &SettingRadioButton::OnButtonRadio);
}

void SettingRadioButton::Initialize(eSettingRadioType eType, OnButtonSettingRadio funcSelect) {
  m_eSettingRadioType = eType;
  m_funcSelect = std::move(funcSelect);
  SetUIString();
}

void SettingRadioButton::OnButtonRadio() { Call(m_funcSelect, m_eSettingRadioType, m_fValue); }
bool SettingRadioButton::IsSelect() const { return m_toggleSelect && m_toggleSelect->value(); }

void SettingRadioButton::SetUIToggle(bool bOn) {
  // Silent, so that showing a stored value isn't taken for a choice of the player.
  if (m_toggleSelect) m_toggleSelect->setValue(bOn, engine::Notice::Silent);
}

void SettingRadioButton::SetUIString() {
  if (m_labelName) m_labelName->setText(StringManager::GetString(m_lNameID));
}

SettingRadio::SettingRadio(engine::SceneObject& objBody, eSettingRadioType eType,
                           const OnButtonSettingRadio& funcSelect)
    : m_objBody(&objBody) {
  const engine::SceneObject* grid = objBody.find("Grid_Buttons");
  if (grid == nullptr) return;
  // Inactive buttons count too, so a row that is hidden while it is built still gets all of them.
  for (SettingRadioButton* button : grid->allBelow<SettingRadioButton>(engine::Include::Inactive)) {
    button->Initialize(eType, funcSelect);
    m_listRadioButton.push_back(button);
  }
}

void SettingRadio::SelectByValue(float fValue) {
  bool found = false;
  for (const auto& button : m_listRadioButton) {
    // The comparison is exact: 0.99 doesn't select a button of 1. Two buttons with the same value
    // would both go on.
    const bool on = button->GetValue() == fValue;
    button->SetUIToggle(on);
    found |= on;
  }
  // With buttons 1, 2 and 3, a value of 5 turns all of them off and then the first on, so
  // GetCurrentValue gives 1 from then on.
  if (!found && !m_listRadioButton.empty()) m_listRadioButton.front()->SetUIToggle(true);
}

float SettingRadio::GetCurrentValue() const {
  for (const auto& button : m_listRadioButton) {
    if (button->IsSelect()) return button->GetValue();
  }
  return 1;
}

void SettingRadio::SetActive(bool bActive) {
  if (m_objBody) m_objBody->setActive(bActive);
}

void SettingRadio::SetUIString() {
  for (const auto& button : m_listRadioButton) button->SetUIString();
}

}  // namespace client
