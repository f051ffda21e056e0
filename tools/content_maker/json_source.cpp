/*
 * Parses JSON sources and compares their names with the description of a record, reporting what is
 * wrong as faults and carrying on.
 */
#include "tools/content_maker/json_source.h"

#include "engine/scene/description.h"
#include "tools/content_maker/workshop.h"

namespace content {

engine::JsonDocument readJsonSource(Workshop& workshop, const std::string& file) {
  engine::JsonDocument document;
  // Text that couldn't be read adds no fault here and leaves the document as it was created.
  if (const auto text = workshop.read(file); text && !document.parse(*text)) workshop.fault(file, document.error());
  return document;
}

void checkNames(Workshop& workshop, const std::string& place, engine::Json object,
                const engine::Description& description) {
  // Anything but an object is passed over.
  for (std::size_t i = 0; i < object.size() && object.isObject(); ++i) {
    const std::string name(object.key(i));
    const engine::Field* field = description.findField(name);
    if (field == nullptr) {
      workshop.fault(place, "there is no \"" + name + "\"");
      continue;
    }
    const engine::Json value = object.member(i);
    // Builds up the path for messages, such as "figure.json.shapes[2].steps".
    const std::string below = place + "." + name;
    if (field->type->record != nullptr) checkNames(workshop, below, value, *field->type->record());
    const engine::ValueType* element = field->type->element != nullptr ? field->type->element() : nullptr;
    // Lists of plain values have no names inside to check.
    if (element == nullptr || element->record == nullptr) continue;
    for (std::size_t k = 0; k < value.size(); ++k) {
      checkNames(workshop, below + "[" + std::to_string(k) + "]", value[k], *element->record());
    }
  }
}

}  // namespace content
