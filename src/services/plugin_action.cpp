/*
 * Writes a request as a JSON object: the action's name first, then the caller's members in their
 * order. The type that a value holds picks the Write overload.
 */
#include "services/plugin_action.h"

#include "engine/data/json.h"

namespace client {
namespace {

void Write(engine::JsonWriter& kWriter, const std::string& strText) { kWriter.value(std::string_view(strText)); }
void Write(engine::JsonWriter& kWriter, int iNumber) { kWriter.value(iNumber); }
void Write(engine::JsonWriter& kWriter, const std::vector<std::string>& listText) {
  kWriter.beginArray();
  for (const std::string& text : listText) Write(kWriter, text);
  kWriter.endArray();
}

}  // namespace

// Toast with "Hi" and 1 gives action "Toast", param1 "Hi" and param2 as the number 1.
std::string GetParamString(PluginAction eAction, PluginParams listParam) {
  engine::JsonWriter writer;
  writer.beginObject().member("action", kPluginActionNames[static_cast<int>(eAction)]);
  for (const auto& [key, value] : listParam) {
    writer.key(key);
    std::visit([&writer](const auto& content) { Write(writer, content); }, value);
  }
  return writer.endObject().take();
}

}  // namespace client
