#pragma once

#include <cstdint>
#include <span>

#include "records/mmo_user_custom_data.h"

namespace engine {
class Json;
class JsonWriter;
}  // namespace engine

// The avatar record as the web server keeps it.
namespace client {

// The values of one custom item as a list in the order of its fields. False, and nothing written
// or read, when there is no such item.
bool ToCustomJSON(std::int32_t iLinkType, const MMOUserCustomData& kRecord, engine::JsonWriter& kWriter);
bool FromCustomJSON(std::int32_t iLinkType, const engine::Json& arrCustomValue, MMOUserCustomData& kRecord);

// Base and shadow colours by turns.
void WriteColors(std::span<const MMOColorData> listColor, engine::JsonWriter& kWriter);

// The lists "body" and "fashion" of a user.
void WriteBody(const MMOUserCustomData& kRecord, engine::JsonWriter& kWriter);
void WriteFashion(const MMOUserCustomData& kRecord, engine::JsonWriter& kWriter);

// A whole record from the lists "body", "fashion" and "item" of a user; each may be missing.
MMOUserCustomData ParseUserCustomData(const engine::Json& objData);

}  // namespace client
