#include <set>
#include <string_view>

#include "engine/data/zip.h"
#include "tools/content_maker/content_maker.h"
#include "tools/content_maker/text_table.h"
#include "tools/content_maker/workshop.h"
#include "tools/content_maker/xml_text.h"

namespace content {
namespace {

constexpr const char* kSource = "server_info.txt";
constexpr const char* kArchive = "vexo_mmo_info_android14";  // and the one file in it
constexpr std::string_view kRegion = "region.";

// What the information's addresses lead to.
void publishPages(Workshop& workshop) {
  for (const std::string& page : workshop.list("pages", "*.html")) {
    workshop.writePublished("page/" + page, workshop.read("pages/" + page).value_or(""));
  }
}

}  // namespace

void makeServerInfo(Workshop& workshop) {
  std::string root, region;
  std::set<std::string> known;
  for (const TextTable::Row& row : parseTextTable(workshop.read(kSource).value_or("")).rows) {
    const std::string& name = row.cells[0];
    if (!known.insert(name).second) workshop.fault(kSource, name + " comes twice");
    const bool ofRegion = name.starts_with(kRegion);
    (ofRegion ? region : root) +=
        "\n    " + name.substr(ofRegion ? kRegion.size() : 0) + "=\"" + attributeText(row.cells[1]) + "\"";
  }
  const std::string xml =
      "<?xml version=\"1.0\" encoding=\"utf-8\"?>\n<server" + root + ">\n  <region" + region + "/>\n</server>\n";
  const auto archive = engine::writeZip({{std::string(kArchive) + ".xml", xml}});
  workshop.writePublished(std::string(kArchive) + ".zip", archive.value_or(""));
  publishPages(workshop);
}

}  // namespace content
