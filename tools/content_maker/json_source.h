#pragma once

#include <string>

#include "engine/data/json.h"
#include "engine/scene/description.h"

namespace content {

class Workshop;

// Reads a JSON source; a null value, and a fault, when it can't be parsed.
engine::JsonDocument readJsonSource(Workshop& workshop, const std::string& file);

// Readers skip names that they don't know, which would hide a misspelt one: here it is a fault.
void checkNames(Workshop& workshop, const std::string& place, engine::Json object,
                const engine::Description& description);

// A whole file as one described record.
template <class Record>
Record readRecord(Workshop& workshop, const std::string& file) {
  Record record;
  const engine::JsonDocument document = readJsonSource(workshop, file);
  checkNames(workshop, file, document.root(), engine::descriptionOf<Record>());
  if (document.root().exists()) engine::readJson(record, document.root(), file);
  return record;
}

}  // namespace content
