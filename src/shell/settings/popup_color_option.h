#pragma once

#include <functional>

#include "engine/core/math.h"
#include "engine/core/ref.h"
#include "engine/scene/component.h"

namespace engine {
class Description;
class Label;
}  // namespace engine

namespace client {

class ColorField;

using OnColorChange = std::function<void(const engine::Color& color)>;
using OnCloseColorOption = std::function<void(bool bConfirmed)>;

// Lets the player choose a colour, which is shown in use while it is being chosen.
class Popup_ColorOption : public engine::Component {
 public:
  void SetColorOption(const engine::Color& color, OnColorChange funcOnChange, OnCloseColorOption funcOnClose);
  void OnButtonDefault();
  void OnButtonOk();
  void OnButtonCancel();  // gives back the colour from the opening

  static void describe(engine::Description& d);
  void onCreate() override;

 private:
  void Select(const engine::Color& color);
  void Close(const engine::Color& color, bool bConfirmed);

  engine::Ref<ColorField> m_texturePicker;
  engine::Ref<engine::Label> m_labelOk;
  engine::Ref<engine::Label> m_labelCancel;
  engine::Ref<engine::Label> m_labelDefault;
  engine::Color m_colorOrigin;
  engine::Color m_colorSelect;
  OnColorChange m_funcOnChange;
  OnCloseColorOption m_funcOnClose;
};

}  // namespace client
