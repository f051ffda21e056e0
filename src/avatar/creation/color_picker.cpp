/*
 * Converts between an RGB colour and the position of a hue slider and a cursor on a saturation and
 * brightness field. Input from the user runs through SetColor, which computes the colour and
 * reports it as unfinished; the end of a drag or a release reports it as complete. SetPos goes the
 * other way, from the colour to the controls, and makes no report. Both finish in PaintField,
 * which brings the preview, the cursor and the field texture up to date.
 */
#include "avatar/creation/color_picker.h"

#include <algorithm>
#include <cmath>

#include "engine/graphics/texture.h"
#include "engine/scene/description.h"
#include "engine/scene/world.h"
#include "engine/ui/progress_bar.h"
#include "engine/ui/sprite_widget.h"

namespace client {
namespace {

constexpr int kFieldPixels = 48;
constexpr int kHuePixels = 96;

struct Hsv {
  float hue = 0, saturation = 0, brightness = 0;
};

// Each channel is full brightness less a share that depends on its distance round the hue circle.
// For hue 0 with saturation and brightness 1, the places are 5, 3 and 1, the clamped minimums 0, 1
// and 1, and the result is red (1, 0, 0). Hue 1 gives the same, as fmod wraps it.
engine::Color ToRgb(const Hsv& hsv) {
  const auto channel = [&](float shift) {
    const float place = std::fmod(shift + hsv.hue * 6, 6.0f);
    return hsv.brightness * (1 - hsv.saturation * engine::clamp01(std::min(place, 4 - place)));
  };
  return {channel(5), channel(3), channel(1), 1};
}

Hsv ToHsv(const engine::Color& color) {
  const float high = std::max({color.r, color.g, color.b});
  const float range = high - std::min({color.r, color.g, color.b});
  // A grey has no hue, so 0 stands in for it; this also avoids dividing by a zero range.
  if (range <= 0) return {0, 0, high};
  float sixth = 0;
  if (high == color.r) {
    // The added 6 keeps the hue from going negative: (1, 0, 0.5) gives -0.5 + 6 = 5.5, a hue of
    // about 0.92.
    sixth = (color.g - color.b) / range + (color.g < color.b ? 6.0f : 0.0f);
  } else if (high == color.g) {
    sixth = (color.b - color.r) / range + 2;
  } else {
    sixth = (color.r - color.g) / range + 4;
  }
  return {sixth / 6, range / high, high};
}

engine::Image HueStrip() {
  engine::Image image(kHuePixels, 1);
  for (int x = 0; x < kHuePixels; ++x) {
    // Dividing by the width less one makes the last pixel hue 1, so the strip ends in the red it
    // began with.
    image.at(x, 0) = engine::toColor32(ToRgb({static_cast<float>(x) / (kHuePixels - 1), 0.85f, 1}));
  }
  return image;
}

}  // namespace

void MMOCharacterViewerColorPickerUI::describe(engine::Description& d) {
  using Self = MMOCharacterViewerColorPickerUI;
  d.child("Preview", &Self::colorPreview).child("Slider_Hue", &Self::hueSlider);
  d.child("Palette", &Self::palette).child("Palette/Picker", &Self::picker);
}

void MMOCharacterViewerColorPickerUI::onCreate() {
  m_kFieldTexture =
      std::make_shared<engine::Texture>(engine::Image(kFieldPixels, kFieldPixels), engine::TextureFilter::Linear);
  if (palette) palette->setTexture(m_kFieldTexture);
  if (!hueSlider) return;
  hueSlider->onChanged.handlers.add([this] {
    // SetPos moves the slider as well; without this test that move could recompute the colour and
    // report it as the user's choice.
    if (!m_bSettingPos) SetColor();
  });
  hueSlider->onDragFinished.handlers.add([this] { OnEndDrag(); });
  if (auto* strip = hueSlider->object().find<engine::TextureWidget>("Strip")) {
    strip->setTexture(std::make_shared<engine::Texture>(HueStrip(), engine::TextureFilter::Linear));
  }
  PaintField();
}

void MMOCharacterViewerColorPickerUI::PickColor(const engine::Pointer& pointer) {
  if (!palette) return;
  const engine::Rect field = palette->area();
  const engine::Vec2 place = pointer.on(palette->object()) - engine::Vec2(field.x, field.y);
  // The place becomes a fraction of the field: 50 into a width of 200 is 0.25. Clamping holds the
  // cursor at the edge when a drag leaves the field.
  pickerPos = {engine::clamp01(place.x / field.width), engine::clamp01(place.y / field.height)};
  SetColor();
}

void MMOCharacterViewerColorPickerUI::SetColor() {
  const float hue = hueSlider ? hueSlider->value() : 0;
  color = ToRgb({hue, pickerPos.x, pickerPos.y});
  PaintField();
  if (onColorChanged) onColorChanged(color, false);
}

void MMOCharacterViewerColorPickerUI::SetPos() {
  const Hsv hsv = ToHsv(color);
  pickerPos = {hsv.saturation, hsv.brightness};
  m_bSettingPos = true;
  if (hueSlider) hueSlider->setValue(hsv.hue);
  m_bSettingPos = false;
  PaintField();
}

void MMOCharacterViewerColorPickerUI::OnEndDrag() {
  if (onColorChanged) onColorChanged(color, true);
}

void MMOCharacterViewerColorPickerUI::PaintField() {
  if (colorPreview) colorPreview->setColor(color);
  if (palette && picker) {
    const engine::Rect field = palette->area();
    picker->setLocalPosition({field.x + pickerPos.x * field.width, field.y + pickerPos.y * field.height, 0});
  }
  const float hue = hueSlider ? hueSlider->value() : 0;
  // A picker that hasn't been shown yet is painted when it is.
  if (!m_kFieldTexture || hue == m_fPaintedHue) return;
  // The field depends on the hue alone, so moving the cursor doesn't repaint its 48 by 48 pixels.
  // The initial -1 differs from any hue that ToHsv returns, which lets the first paint through.
  m_fPaintedHue = hue;
  engine::Image image(kFieldPixels, kFieldPixels);
  for (int y = 0; y < kFieldPixels; ++y) {
    for (int x = 0; x < kFieldPixels; ++x) {
      const float saturation = static_cast<float>(x) / (kFieldPixels - 1);
      // Row 0 gets brightness 1 and row 47 gets 0, whereas pickerPos.y grows with brightness.
      const float brightness = 1 - static_cast<float>(y) / (kFieldPixels - 1);
      image.at(x, y) = engine::toColor32(ToRgb({hue, saturation, brightness}));
    }
  }
  m_kFieldTexture->setImage(std::move(image));
}

}  // namespace client
