/*
 * Shows a field of colours and turns a touch on it into a colour. PickColor goes from the touched
 * point to a share of the area, from there to a texel, then moves the marker and calls
 * m_funcOnPick. SetFocusFromColor goes the other way and searches the texture for a colour. Both
 * end in SetFocus and need a texture, which onCreate makes if the widget has none.
 */
#include "shell/settings/color_field.h"

#include <algorithm>
#include <cmath>
#include <memory>
#include <optional>
#include <utility>

#include "engine/graphics/texture.h"
#include "engine/scene/description.h"
#include "options/stored_options.h"

namespace client {
namespace {

using engine::Color;
using engine::Color32;
using engine::Vec2;

// The sum of the differences in red, green and blue. Alpha doesn't count, so 0 means the same
// colour but perhaps another opacity.
int Distance(Color32 a, Color32 b) { return std::abs(a.r - b.r) + std::abs(a.g - b.g) + std::abs(a.b - b.b); }

// A share from 0 to 1 goes once round the hues. At 0 red is |0 - 3| - 1 = 2, cut to 1, while green
// and blue come to 0 and are raised to 0.2: a soft red.
Color HueAt(float fShare) {
  static constexpr float kPalest = 0.2f;  // keeps colours from being glaring
  const auto channel = [fShare](float fStart) {
    return std::clamp(std::abs(std::fmod(fShare * 6 + fStart, 6.0f) - 3) - 1, kPalest, 1.0f);
  };
  return {channel(0), channel(4), channel(2), 1};
}

// All hues from left to right, from dark below over strong to light above.
engine::Image MakePicture() {
  constexpr int kWidth = 240, kHeight = 120;
  constexpr float kDarkest = -0.4f, kLightest = 0.75f;
  engine::Image picture(kWidth, kHeight);
  for (int y = 0; y < kHeight; ++y) {
    // Row 0 gets 0.75 and the last row -0.4. Above zero a channel moves towards white, so 0.2
    // becomes 0.8 in row 0; below zero it is scaled down, so 1 becomes 0.6 in the last row.
    const float light = engine::lerp(kLightest, kDarkest, static_cast<float>(y) / (kHeight - 1));
    const auto shade = [light](float fChannel) {
      return light > 0 ? engine::lerp(fChannel, 1.0f, light) : fChannel * (1 + light);
    };
    for (int x = 0; x < kWidth; ++x) {
      // Divided by the width, not by the width less one: a share of 1 would repeat the red of the
      // first column.
      const Color hue = HueAt(static_cast<float>(x) / kWidth);
      picture.at(x, y) = engine::toColor32({shade(hue.r), shade(hue.g), shade(hue.b), 1});
    }
  }
  // The default isn't among these colours, so it replaces the one most like it.
  const Color32 standard = engine::toColor32(StoredOptions::g_colorFrameDefault);
  *std::min_element(picture.pixels.begin(), picture.pixels.end(), [standard](Color32 a, Color32 b) {
    return Distance(a, standard) < Distance(b, standard);
  }) = standard;
  return picture;
}

// Texel places count from the lower left corner.
std::optional<Vec2> FindTexel(const engine::Texture& kTexture, Color32 color) {
  for (int x = 0; x < kTexture.width(); ++x) {
    for (int y = 0; y < kTexture.height(); ++y) {
      // The first match wins: of several equal texels, the lowest in the leftmost column that has
      // one.
      if (Distance(kTexture.texel(x, y), color) == 0) return Vec2(x, y);
    }
  }
  return std::nullopt;
}

}  // namespace

void ColorField::describe(engine::Description& d) {
  TextureWidget::describe(d);
  d.child("Sprite_Focus", &ColorField::m_transFocus);
}

void ColorField::onCreate() {
  if (texture() == nullptr) setTexture(std::make_shared<engine::Texture>(MakePicture()));
}

void ColorField::PickColor(const engine::Pointer& pointer) {
  const engine::Rect area = this->area();
  // Cut to 0 to 1, so a drag that leaves the field goes on along its edge.
  const Vec2 share =
      glm::clamp((pointer.on(object()) - Vec2(area.x, area.y)) / Vec2(area.width, area.height), 0.0f, 1.0f);
  // The size less one is the highest texel place. At a width of 240, a share of 1 gives 239 and
  // 0.25 gives 59.75, rounded to 60.
  const Vec2 place = glm::round(share * (texture()->size() - 1.0f));
  SetFocus(place);
  const Color32 texel = texture()->texel(static_cast<int>(place.x), static_cast<int>(place.y));
  if (m_funcOnPick) m_funcOnPick(engine::toColor(texel));
}

void ColorField::SetFocusFromColor(const Color& color) {
  SetFocus(FindTexel(*texture(), engine::toColor32(color)).value_or(Vec2(0)));
}

void ColorField::SetFocus(Vec2 vPlace) {
  if (!m_transFocus) return;
  const engine::Rect area = this->area();
  // Undoes the step in PickColor: place 239 of 240 gives 1, the right edge. The texture must be
  // more than one texel wide and high, or this divides by zero.
  const Vec2 share = vPlace / (texture()->size() - 1.0f);
  m_transFocus->setLocalPosition({area.x + area.width * share.x, area.y + area.height * share.y, 0});
}

}  // namespace client
