/*
 * Turns hand-written text into a table in one pass: the first line that is neither blank nor a
 * remark names the columns, each later one becomes a row with its line number in the source.
 */
#include "tools/content_maker/text_table.h"

#include <algorithm>

#include "engine/core/text.h"

namespace content {
namespace {

std::vector<std::string> readCells(std::string_view line) {
  std::vector<std::string> cells;
  for (const std::string_view cell : engine::split(line, '|')) {
    // Trimming comes before the replacing, or a blank written as \s at an end would be lost.
    cells.push_back(engine::replaceAll(engine::replaceAll(std::string(engine::trim(cell)), "\\n", "\n"), "\\s", " "));
  }
  return cells;
}

}  // namespace

int TextTable::column(std::string_view name) const {
  const auto found = std::find(columns.begin(), columns.end(), name);
  return found != columns.end() ? static_cast<int>(found - columns.begin()) : -1;
}

TextTable parseTextTable(std::string_view text) {
  TextTable table;
  int number = 0;
  for (const std::string_view raw : engine::split(text, '\n')) {
    ++number;
    const std::string_view line = engine::trim(raw);
    if (line.empty() || line.front() == '#') continue;
    if (table.columns.empty()) {
      table.columns = readCells(line);
    } else {
      table.rows.push_back({number, readCells(line)});
      // Short rows get empty cells and surplus cells are dropped, so an index from column() fits
      // each row.
      table.rows.back().cells.resize(table.columns.size());
    }
  }
  return table;
}

}  // namespace content
