/*
 * Turns query results into JSON. writeRows() steps through them and opens an object for each row,
 * which writeColumns() and then the caller's callback fill.
 */
#include "peers/web/json_rows.h"

#include "engine/data/json.h"

namespace peers {

void writeColumns(engine::JsonWriter& writer, const Statement& row) {
  for (int i = 0; i < row.columnCount(); ++i) {
    if (row.isNull(i)) continue;
    writer.key(row.columnName(i));
    if (row.columnType(i) == "JSON") {
      // Already JSON, so it is nested as it stands.
      writer.raw(row.text(i));
    } else if (row.columnType(i) == "BOOLEAN") {
      writer.value(row.number(i) != 0);
    } else if (row.isNumber(i)) {
      writer.value(row.number(i));
    } else {
      writer.value(row.text(i));
    }
  }
}

bool writeRows(engine::JsonWriter& writer, std::string_view key, Statement rows, const WriteMore& more, int most) {
  writer.key(key).beginArray();
  bool left = rows.next();
  // Steps one row past the limit: of 11 rows with most at 10, ten are written and true is
  // returned.
  for (int count = 0; left && count < most; ++count, left = rows.next()) {
    writer.beginObject();
    writeColumns(writer, rows);
    if (more) more(rows);
    writer.endObject();
  }
  writer.endArray();
  return left;
}

}  // namespace peers
