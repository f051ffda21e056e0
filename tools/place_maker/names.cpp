/*
 * Cuts texts into words at spaces, and carries maps of texts by name between JSON and memory.
 */
#include "tools/place_maker/names.h"

#include "engine/core/text.h"

namespace content {

std::vector<std::string> wordsOf(const std::string& text) {
  std::vector<std::string> words;
  for (const std::string_view word : engine::split(text, ' ')) {
    // Spaces in a row or at either end give empty pieces, which are dropped.
    if (!word.empty()) words.emplace_back(word);
  }
  return words;
}

}  // namespace content

namespace engine {

// Entries that the value already has stay, unless the JSON has the same name: then its text wins.
void ValueTraits<content::Names>::read(content::Names& value, Json json, const BindContext& context) {
  if (!json.isObject()) return context.problem("texts by name are expected");
  for (std::size_t i = 0; i < json.size(); ++i) value[std::string(json.key(i))] = json.member(i).asText();
}

void ValueTraits<content::Names>::write(const content::Names& value, JsonWriter& writer) {
  writer.beginObject();
  for (const auto& [name, text] : value) writer.member(name, std::string_view(text));
  writer.endObject();
}

}  // namespace engine
