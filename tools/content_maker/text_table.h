#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace content {

// A table written by hand: columns between "|", their names in the first line, "#" before a remark.
struct TextTable {
  struct Row {
    int line = 0;
    std::vector<std::string> cells;  // as many as there are columns
  };
  std::vector<std::string> columns;
  std::vector<Row> rows;

  // The place of a column, or -1.
  int column(std::string_view name) const;
};

// In a cell, \n breaks the line and \s is a blank that counts at an end, too.
TextTable parseTextTable(std::string_view text);

}  // namespace content
