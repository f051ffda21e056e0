/*
 * Builds the JSON text of a material and returns it; writing it to a file is up to the caller.
 */
#include "tools/content_maker/figure_material.h"

#include "engine/data/json.h"

namespace content {
namespace {

// The tone of a colour that lies in the shade: darker, and a little warmer.
engine::Color shadeOf(const engine::Color& color) {
  return {color.r * 0.8f, color.g * 0.72f, color.b * 0.76f, color.a};
}

}  // namespace

std::string figureMaterial(const std::vector<engine::Color>& colors, const std::string& details,
                           const std::string& channels) {
  engine::JsonWriter json;
  json.beginObject().member("shader", "MMO/Character/Part");
  // An empty path leaves the entry out altogether.
  if (!details.empty()) json.member("_MainTex", std::string_view(details));
  if (!channels.empty()) json.member("_ChannelTex", std::string_view(channels));
  // Each colour gives two entries. White in first place becomes _Color0Base, and _Color0Shadow
  // with 0.8 red, 0.72 green and 0.76 blue.
  for (std::size_t i = 0; i < colors.size(); ++i) {
    const std::string property = "_Color" + std::to_string(i);
    json.member(property + "Base", std::string_view("#" + engine::colorText(colors[i])));
    json.member(property + "Shadow", std::string_view("#" + engine::colorText(shadeOf(colors[i]))));
  }
  return json.endObject().take();
}

}  // namespace content
