#pragma once

#include <functional>
#include <limits>
#include <string_view>

#include "peers/store/database.h"

namespace engine {
class JsonWriter;
}

namespace peers {

// Database rows as JSON: a column's name is its key, and what is null is left out.
using WriteMore = std::function<void(const Statement& row)>;  // into the same object

void writeColumns(engine::JsonWriter& writer, const Statement& row);
// A list of objects; true when there were more rows than wanted.
bool writeRows(engine::JsonWriter& writer, std::string_view key, Statement rows, const WriteMore& more = {},
               int most = std::numeric_limits<int>::max());

}  // namespace peers
