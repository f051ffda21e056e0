/*
 * Converts a colour pair between JSON and MMOColorData, with the base colour first and the shadow
 * colour second in both directions.
 */
#pragma once

#include "engine/scene/value_type.h"
#include "records/mmo_user_custom_data.h"

namespace engine {

// Content writes a colour pair as a short list: ["#FFFFFF", "#808080"].
template <>
struct ValueTraits<client::MMOColorData> {
  static constexpr ValueKind kind = ValueKind::Other;
  static void read(client::MMOColorData& pair, Json json, const BindContext& context) {
    // Any other shape, such as a single colour or a list of three, is reported and leaves the pair
    // as it was.
    if (!json.isArray() || json.size() != 2) return context.problem("a base and a shadow colour are expected");
    ValueTraits<Color>::read(pair.baseColor, json[0], context);
    ValueTraits<Color>::read(pair.shadowColor, json[1], context);
  }
  static void write(const client::MMOColorData& pair, JsonWriter& writer) {
    writer.beginArray();
    ValueTraits<Color>::write(pair.baseColor, writer);
    ValueTraits<Color>::write(pair.shadowColor, writer);
    writer.endArray();
  }
};

}  // namespace engine
