#pragma once

#include <map>
#include <string>
#include <string_view>

#include "engine/core/current.h"
#include "engine/core/math.h"
#include "engine/scene/description.h"

namespace engine {

// A colour that content takes from the palette ("primary", "ink/60" for 60 % of its alpha) or writes as "#RRGGBB".
struct StyleColor {
  Color value;
  bool chosen = true;  // false: the default of whoever shows it

  StyleColor() = default;
  StyleColor(const Color& color) : value(color) {}
  operator const Color&() const { return value; }
};

// How a sprite without a picture looks: a rounded box with a thick lower edge and a soft shadow.
struct ShapeStyle {
  StyleColor fill;
  float shade = 1;  // the lower edge's brightness against the upper one's
  float radius = 0;
  float border = 0;
  StyleColor borderColor;
  float lip = 0;  // height of the darker edge below
  float lipShade = 0.78f;
  float shadow = 0;  // softness
  float shadowDrop = 0;
  StyleColor shadowColor{Color{0, 0, 0, 0.2f}};
  float shine = 0;  // alpha of a light band along the top

  static void describe(Description& d);
};

struct TextLook {
  float size = 24;
  bool bold = false;
  StyleColor color;
  float outline = 0;
  StyleColor outlineColor;
  float shadowDrop = 0;
  StyleColor shadowColor{Color{0, 0, 0, 0}};

  static void describe(Description& d);
};

// The one look of all screens: palette, shapes and letters by name, from the content's ui/style.json.
class Style : public Current<Style> {
 public:
  Style();  // reads the content's file
  explicit Style(std::string_view json);

  // What isn't known reads as a plain default, with one log line.
  Color color(std::string_view name) const;
  const ShapeStyle& shape(std::string_view name) const;
  const TextLook& text(std::string_view name) const;

 private:
  void read(std::string_view json, std::string_view place);
  template <class T>
  const T& find(const std::map<std::string, T, std::less<>>& all, std::string_view name) const;

  std::map<std::string, Color, std::less<>> colors_;
  std::map<std::string, ShapeStyle, std::less<>> shapes_;
  std::map<std::string, TextLook, std::less<>> texts_;
  mutable std::map<std::string, bool, std::less<>> missed_;
};

template <>
struct ValueTraits<StyleColor> {
  static constexpr ValueKind kind = ValueKind::Color;
  static void read(StyleColor& color, Json json, const BindContext& context);
  static void write(const StyleColor& color, JsonWriter& writer);
};

}  // namespace engine
