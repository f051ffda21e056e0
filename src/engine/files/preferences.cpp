#include "engine/files/preferences.h"

#include <cstdio>
#include <optional>
#include <type_traits>
#include <utility>

#include "engine/core/find.h"
#include "engine/core/log.h"
#include "engine/data/json.h"
#include "engine/files/files.h"

namespace engine {
namespace {

// The number of either kind: a whole float comes back from the file as an int.
template <class Number, class Value>
Number numberOr(const Value* value, Number fallback) {
  if (value == nullptr) return fallback;
  if (const int* whole = std::get_if<int>(value)) return static_cast<Number>(*whole);
  const float* decimal = std::get_if<float>(value);
  if (decimal == nullptr) return fallback;
  constexpr float kLimit = 2147483648.0f;
  return std::is_same_v<Number, int> && !(*decimal >= -kLimit && *decimal < kLimit) ? fallback
                                                                                    : static_cast<Number>(*decimal);
}

}  // namespace

Preferences::Preferences(std::string path) : path_(std::move(path)) { load(); }

Preferences::~Preferences() { save(); }

void Preferences::load() {
  const std::optional<std::string> text = readFile(path_);
  if (!text) return;
  JsonDocument document;
  if (!document.parse(*text) || !document.root().isObject()) {
    const std::string aside = path_ + ".broken";
    std::rename(path_.c_str(), aside.c_str());
    logWarning("preferences: " + path_ + " can't be read and was set aside as " + aside + ": " +
               (document.error().empty() ? "no object" : document.error()));
    return;
  }
  const Json root = document.root();
  for (std::size_t i = 0; i < root.size(); ++i) {
    const Json value = root.member(i);
    const std::string key(root.key(i));
    if (value.isText()) {
      values_.emplace(key, std::string(value.asText()));
    } else if (value.isNumber()) {
      const bool whole = value.asDouble() == value.asInt();
      values_.emplace(key, whole ? Value(value.asInt()) : Value(value.asFloat()));
    }
  }
}

int Preferences::getInt(std::string_view key, int fallback) const { return numberOr(find(key), fallback); }
float Preferences::getFloat(std::string_view key, float fallback) const { return numberOr(find(key), fallback); }

std::string Preferences::getText(std::string_view key, std::string_view fallback) const {
  const Value* value = find(key);
  const std::string* text = value != nullptr ? std::get_if<std::string>(value) : nullptr;
  return text != nullptr ? *text : std::string(fallback);
}

void Preferences::remove(std::string_view key) {
  const auto found = values_.find(key);
  if (found == values_.end()) return;
  values_.erase(found);
  changed_ = true;
}

void Preferences::removeAll(std::string_view start, std::string_view end) {
  const std::size_t removed = std::erase_if(values_, [&](const auto& entry) {
    const std::string_view key = entry.first;
    return key.size() >= start.size() + end.size() && key.starts_with(start) && key.ends_with(end);
  });
  changed_ = changed_ || removed > 0;
}

bool Preferences::save() {
  if (path_.empty() || !changed_) return true;
  JsonWriter writer;
  writer.beginObject();
  for (const auto& [key, value] : values_) {
    writer.key(key);
    std::visit([&writer](const auto& content) { writer.value(content); }, value);
  }
  changed_ = !writeFile(path_, writer.endObject().take(), Flush::Now);
  if (changed_) logWarning("preferences: " + path_ + " can't be written");
  return !changed_;
}

void Preferences::set(std::string_view key, Value value) {
  const auto [place, isNew] = values_.try_emplace(std::string(key), value);
  if (!isNew && place->second == value) return;
  place->second = std::move(value);
  changed_ = true;
}

const Preferences::Value* Preferences::find(std::string_view key) const { return findKey(values_, key); }

}  // namespace engine
