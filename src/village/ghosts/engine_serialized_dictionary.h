#pragma once

#include <algorithm>
#include <map>
#include <vector>

#include "engine/scene/value_type.h"

namespace client {

// A dictionary that content can bring along, as a list of keys and one of their values.
template <class Key, class Value>
class EngineSerializedDictionary : public std::map<Key, Value> {};

}  // namespace client

template <class Key, class Value>
struct engine::ValueTraits<client::EngineSerializedDictionary<Key, Value>> {
  using Dictionary = client::EngineSerializedDictionary<Key, Value>;
  static constexpr ValueKind kind = ValueKind::Other;

  // Keys without a value, and values without a key, are left out.
  static void read(Dictionary& dictionary, Json json, const BindContext& context) {
    std::vector<Key> keys;
    std::vector<Value> values;
    ValueTraits<std::vector<Key>>::read(keys, json["keyData"], context);
    ValueTraits<std::vector<Value>>::read(values, json["valueData"], context);
    dictionary.clear();
    for (std::size_t i = 0; i < std::min(keys.size(), values.size()); ++i) dictionary[keys[i]] = values[i];
  }

  static void write(const Dictionary& dictionary, JsonWriter& writer) {
    std::vector<Key> keys;
    std::vector<Value> values;
    for (const auto& [key, value] : dictionary) {
      keys.push_back(key);
      values.push_back(value);
    }
    writer.beginObject();
    writer.key("keyData");
    ValueTraits<std::vector<Key>>::write(keys, writer);
    writer.key("valueData");
    ValueTraits<std::vector<Value>>::write(values, writer);
    writer.endObject();
  }
};
