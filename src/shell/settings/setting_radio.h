#pragma once

#include <cstdint>
#include <functional>
#include <vector>

#include "engine/core/ref.h"
#include "engine/scene/component.h"
#include "options/stored_options.h"

namespace engine {
class Description;
class Label;
class SceneObject;
class Toggle;
}  // namespace engine

namespace client {

using OnButtonSettingRadio = std::function<void(eSettingRadioType eType, float fValue)>;

// One of several values of an option.
class SettingRadioButton : public engine::Component {
 public:
  void Initialize(eSettingRadioType eType, OnButtonSettingRadio funcSelect);
  void OnButtonRadio();
  void SetUIToggle(bool bOn);
  void SetUIString();
  bool IsSelect() const;
  std::int32_t GetIndex() const { return m_iIndex; }
  float GetValue() const { return m_fValue; }

  static void describe(engine::Description& d);

 private:
  std::int32_t m_iIndex = 0;
  float m_fValue = 0;
  std::int64_t m_lNameID = 0;
  engine::Ref<engine::Label> m_labelName;
  engine::Ref<engine::Toggle> m_toggleSelect;
  eSettingRadioType m_eSettingRadioType = eSettingRadioType::None;
  OnButtonSettingRadio m_funcSelect;
};

// An option's row of buttons, of which one is on.
class SettingRadio {
 public:
  SettingRadio() = default;  // no row: nothing happens
  SettingRadio(engine::SceneObject& objBody, eSettingRadioType eType, const OnButtonSettingRadio& funcSelect);

  void SelectByValue(float fValue);  // the first button where none has the value
  float GetCurrentValue() const;     // 1 where none is on
  void SetActive(bool bActive);
  void SetUIString();
  explicit operator bool() const { return static_cast<bool>(m_objBody); }

 private:
  engine::Ref<engine::SceneObject> m_objBody;
  std::vector<engine::Ref<SettingRadioButton>> m_listRadioButton;
};

}  // namespace client
