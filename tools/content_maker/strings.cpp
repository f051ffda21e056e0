/*
 * Turns the tables of texts into one XML file for each category and language, written both into
 * the client and into a bundle. A table's columns are checked before its rows are read, because
 * the writer relies on the English column. The numbers seen so far are carried from one category
 * to the next.
 */
#include <algorithm>
#include <optional>
#include <set>

#include "engine/core/text.h"
#include "tables/language.h"
#include "tools/content_maker/content_maker.h"
#include "tools/content_maker/text_table.h"
#include "tools/content_maker/workshop.h"
#include "tools/content_maker/xml_text.h"

namespace content {
namespace {

// A text that isn't translated yet is shown in English.
std::string writeStrings(const TextTable& table, std::string_view language) {
  // A missing language gives a negative column and falls back to English for each row. English
  // itself must be there, which makeStrings ensures.
  const int own = table.column(language), english = table.column("english");
  std::string xml = "<?xml version=\"1.0\" encoding=\"utf-8\"?>\n<texts";
  for (const TextTable::Row& row : table.rows) {
    const std::string empty;
    const std::string& translated = own >= 0 ? row.cells[static_cast<std::size_t>(own)] : empty;
    const std::string& text = translated.empty() ? row.cells[static_cast<std::size_t>(english)] : translated;
    // An XML name can't begin with a digit, hence the letter: the text 1204 becomes s1204.
    xml += "\n  s" + row.cells[0] + "=\"" + attributeText(text) + "\"";
  }
  return xml + "/>\n";
}

void checkStrings(Workshop& workshop, const std::string& file, const TextTable& table, std::set<std::string>& known) {
  const auto place = [&](const TextTable::Row& row) { return file + ":" + std::to_string(row.line); };
  for (const TextTable::Row& row : table.rows) {
    if (!engine::parseInt(row.cells[0])) workshop.fault(place(row), "a line must begin with a number");
    // The set is shared by all categories, so a number may be used once among all their files.
    if (!known.insert(row.cells[0]).second) workshop.fault(place(row), row.cells[0] + " has a text already");
    workshop.offer("text#" + row.cells[0]);
  }
}

}  // namespace

void makeStrings(Workshop& workshop) {
  std::set<std::string> known;
  for (const std::string_view category : client::GetStringCategories()) {
    // The last character of a category serves the finished files alone: "Item_" would be read from
    // "Item.txt" and written as "Item_" with the language's word.
    const std::string source = std::string(category.substr(0, category.size() - 1)) + ".txt";
    // Has the columns but no rows, so that writeStrings can make an empty file from it.
    TextTable table{{"id", "english"}, {}};
    // A category without texts yet has no source, but its files are there all the same.
    if (!workshop.list("strings", source).empty()) {
      table = parseTextTable(workshop.read("strings/" + source).value_or(""));
      if (table.column("id") != 0 || table.column("english") < 0) {
        workshop.fault("strings/" + source, "the columns must begin with id and include english");
        // Nothing is written for this category, as the rows would be read at a wrong column.
        continue;
      }
      checkStrings(workshop, "strings/" + source, table, known);
    }
    for (const client::Language& language : client::GetLanguages()) {
      const std::string word(language.strWord);
      const std::string xml = writeStrings(table, word);
      const std::string file = std::string(category) + word + ".xml";
      workshop.writeBuiltIn("Strings/" + word + "/" + file, xml);
      workshop.writeToBundle("strings", file, xml);
    }
  }
}

}  // namespace content
