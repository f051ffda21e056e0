#include "engine/core/text.h"
#include "engine/data/zip.h"
#include "tables/string_manager.h"
#include "tools/content_maker/content_maker.h"
#include "tools/content_maker/workshop.h"

namespace content {

// One source a language, one word a line; the client joins the entries as they are.
void makeWordList(Workshop& workshop) {
  std::vector<engine::ZipEntry> entries;
  for (const std::string& file : workshop.list("words", "*.txt")) {
    std::string words;
    const std::string text = workshop.read("words/" + file).value_or("");
    for (const std::string_view line : engine::split(text, '\n')) {
      const std::string_view word = engine::trim(line);
      if (!word.empty()) words += std::string(word) + "|";
    }
    const std::string number = std::to_string(entries.size() + 1);
    entries.push_back({engine::fill(client::StringManager::ms_strSLangFileName, {number}), words});
  }
  if (const auto archive = engine::writeZip(entries)) {
    workshop.writePublished("slang.zip", *archive);
    workshop.writeBuiltIn("slang.zip", *archive);  // for a first start on a bad line
  } else {
    workshop.fault("words", "the archive can't be made");
  }
}

}  // namespace content
