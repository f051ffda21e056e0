/*
 * Turns a JSON text into three maps of colours, shapes and text looks, and answers lookups by name
 * from them. Colours have to be read first, because a StyleColor inside a shape or text look
 * resolves its name through the current style while that style is still loading. Lookups share one
 * fallback: a plain default and a warning. The last two functions convert a StyleColor from JSON
 * and back.
 */
#include "engine/ui/style.h"

#include "engine/core/log.h"
#include "engine/core/text.h"
#include "engine/files/files.h"
#include "engine/files/folders.h"
#include "engine/scene/description.h"

namespace engine {

void ShapeStyle::describe(Description& d) {
  d.field("fill", &ShapeStyle::fill).field("shade", &ShapeStyle::shade);
  d.field("radius", &ShapeStyle::radius);
  d.field("border", &ShapeStyle::border).field("borderColor", &ShapeStyle::borderColor);
  d.field("lip", &ShapeStyle::lip).field("lipShade", &ShapeStyle::lipShade);
  d.field("shadow", &ShapeStyle::shadow).field("shadowDrop", &ShapeStyle::shadowDrop);
  d.field("shadowColor", &ShapeStyle::shadowColor).field("shine", &ShapeStyle::shine);
}

void TextLook::describe(Description& d) {
  d.field("size", &TextLook::size).field("bold", &TextLook::bold).field("color", &TextLook::color);
  d.field("outline", &TextLook::outline).field("outlineColor", &TextLook::outlineColor);
  d.field("shadowDrop", &TextLook::shadowDrop).field("shadowColor", &TextLook::shadowColor);
}

Style::Style() {
  const std::string path = Folders::current().content() + "/ui/style.json";
  // Without the file all maps stay empty, and each lookup returns its plain default.
  if (const auto text = readFile(path)) {
    read(*text, "ui/style.json");
  } else {
    logWarning("ui/style.json is missing: the interface has no colours");
  }
}

Style::Style(std::string_view json) { read(json, "style"); }

void Style::read(std::string_view json, std::string_view place) {
  JsonDocument document;
  // A text that can't be parsed is logged and adds nothing to the maps.
  if (!document.parse(json)) return logWarning(std::string(place) + ": " + document.error());
  const Json root = document.root();
  const Json colors = root["colors"], shapes = root["shapes"], texts = root["texts"];
  for (std::size_t i = 0; i < colors.size(); ++i) {
    // Palette entries go straight to parseColor and not through a lookup, so one entry can't refer
    // to another by name.
    colors_[std::string(colors.key(i))] = parseColor(colors.member(i).asText());
  }
  // Shapes and letters name colours of this very palette, which is the current one from its birth on.
  for (std::size_t i = 0; i < shapes.size(); ++i) {
    readJson(shapes_[std::string(shapes.key(i))], shapes.member(i),
             std::string(place) + ": " + std::string(shapes.key(i)));
  }
  for (std::size_t i = 0; i < texts.size(); ++i) {
    readJson(texts_[std::string(texts.key(i))], texts.member(i), std::string(place) + ": " + std::string(texts.key(i)));
  }
}

// Returns a reference into the map or to a shared default, never a temporary, so shape() and
// text() can pass it on. The maps compare with std::less<>, which lets a string_view search
// without building a string.
template <class T>
const T& Style::find(const std::map<std::string, T, std::less<>>& all, std::string_view name) const {
  static const T kPlain;
  if (const auto found = all.find(name); found != all.end()) return found->second;
  // Indexing adds false for a name that is new here, so the first miss logs and later ones stay
  // quiet. An empty name counts as no choice and isn't reported.
  if (!name.empty() && !missed_[std::string(name)]) {
    missed_[std::string(name)] = true;
    logWarning("The style has no \"" + std::string(name) + "\"");
  }
  return kPlain;
}

Color Style::color(std::string_view name) const { return find(colors_, name); }
const ShapeStyle& Style::shape(std::string_view name) const { return find(shapes_, name); }
const TextLook& Style::text(std::string_view name) const { return find(texts_, name); }

void ValueTraits<StyleColor>::read(StyleColor& color, Json json, const BindContext& context) {
  if (!json.isText()) return context.problem("a colour's name or \"#RRGGBB\" is expected");
  const std::string_view text = json.asText();
  // "ink/60" splits into the name "ink" and an alpha of 0.6. Without a slash, find gives npos and
  // substr takes the whole text.
  const std::size_t slash = text.find('/');
  const std::string_view name = text.substr(0, slash);
  color.value = name.starts_with('#') ? parseColor(name) : Style::current().color(name);
  color.chosen = true;
  if (slash != std::string_view::npos) {
    // The number is set as the alpha itself, in percent; one that can't be read counts as 100 and
    // makes the colour opaque.
    color.value.a = static_cast<float>(parseInt(text.substr(slash + 1)).value_or(100)) / 100;
  }
}

void ValueTraits<StyleColor>::write(const StyleColor& color, JsonWriter& writer) {
  std::string text = "#" + colorText(color.value);
  // An alpha of 0.6 is written as "/60", the form that read splits again. A palette name isn't
  // kept: what is written is the resolved colour.
  if (color.value.a < 1) text += "/" + std::to_string(roundToInt(color.value.a * 100));
  writer.value(std::string_view(text));
}

}  // namespace engine
