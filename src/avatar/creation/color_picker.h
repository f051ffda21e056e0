#pragma once

#include <functional>
#include <memory>

#include "engine/core/math.h"
#include "engine/scene/component.h"
#include "engine/ui/pointer.h"

namespace engine {
class Description;
class Slider;
class Texture;
class TextureWidget;
class Widget;
}  // namespace engine

namespace client {

// Chooses a colour: the slider gives the hue, the field saturation to the right and brightness upwards.
class MMOCharacterViewerColorPickerUI : public engine::Component, public engine::PointerHandler {
 public:
  using OnColorChanged = std::function<void(const engine::Color& kColor, bool bComplete)>;
  OnColorChanged onColorChanged;
  engine::Color color{0.5f, 0.5f, 0.5f, 1};

  void SetColor();  // from cursor and slider, with a report
  void SetPos();    // cursor and slider from the colour

  static void describe(engine::Description& d);
  void onCreate() override;
  void onPress(const engine::Pointer& pointer) override { PickColor(pointer); }
  bool onDragStart(const engine::Pointer&) override { return true; }
  void onDrag(const engine::Pointer& pointer) override { PickColor(pointer); }
  void onRelease(const engine::Pointer&) override { OnEndDrag(); }

 private:
  void PickColor(const engine::Pointer& pointer);
  void OnEndDrag();
  void PaintField();

  engine::Ref<engine::Widget> colorPreview;
  engine::Ref<engine::Slider> hueSlider;
  engine::Ref<engine::TextureWidget> palette;
  engine::Ref<engine::SceneObject> picker;
  std::shared_ptr<engine::Texture> m_kFieldTexture;
  float m_fPaintedHue = -1;
  engine::Vec2 pickerPos{0};  // 0..1 on both sides of the field
  bool m_bSettingPos = false;
};

}  // namespace client
