/*
 * Writes the server information that clients fetch, from a table of names and values. Names with
 * the region prefix become attributes of the inner element, the others of the outer one, and the
 * XML is published inside a zip. The web pages and shop icons are published along with it.
 */
#include <set>
#include <string_view>
#include <utility>

#include "engine/data/zip.h"
#include "net/web/url_define.h"
#include "tools/content_maker/content_maker.h"
#include "tools/content_maker/drawing.h"
#include "tools/content_maker/text_table.h"
#include "tools/content_maker/workshop.h"
#include "tools/content_maker/xml_text.h"

namespace content {
namespace {

constexpr const char* kSource = "server_info.txt";
constexpr std::string_view kRegion = "region.";

// What the information's addresses lead to.
void publishPages(Workshop& workshop) {
  for (const auto& [folder, target] : {std::pair{"pages/", "page/"}, {"pages/cafe/", "cafe/"}}) {
    for (const std::string& page : workshop.list(folder, "*.html")) {
      workshop.writePublished(target + page, workshop.read(folder + page).value_or(""));
    }
  }
}

// For clients that download them.
void publishShopIcons(Workshop& workshop) {
  // The ending is cut off again for publishing: "shop_set_3.svg" becomes "shopicon/shop_set_3",
  // holding a PNG.
  const std::string folder = "pictures/icons/", ending = ".svg";
  for (const std::string& file : workshop.list(folder, "shop_set_*" + ending)) {
    workshop.writePublished("shopicon/" + file.substr(0, file.size() - ending.size()),
                            pngOf(workshop, folder + file, {.longerSide = 256}));
  }
}

}  // namespace

void makeServerInfo(Workshop& workshop) {
  std::string root, region;
  std::set<std::string> known;
  for (const TextTable::Row& row : parseTextTable(workshop.read(kSource).value_or("")).rows) {
    const std::string& name = row.cells[0];
    // XML allows an element one attribute of a name. The whole name is compared, so "port" and
    // "region.port" may stand side by side.
    if (!known.insert(name).second) workshop.fault(kSource, name + " comes twice");
    // "region.port" is written as port of the region, without its prefix.
    const bool ofRegion = name.starts_with(kRegion);
    (ofRegion ? region : root) +=
        "\n    " + name.substr(ofRegion ? kRegion.size() : 0) + "=\"" + attributeText(row.cells[1]) + "\"";
  }
  const std::string xml =
      "<?xml version=\"1.0\" encoding=\"utf-8\"?>\n<server" + root + ">\n  <region" + region + "/>\n</server>\n";
  // The archive holds a single entry, which bears the archive's own name with another ending.
  const auto archive = engine::writeZip({{std::string(client::URLDefine::m_strCDNInfo) + ".xml", xml}});
  workshop.writePublished(std::string(client::URLDefine::m_strCDNInfo) + ".zip", archive.value_or(""));
  publishPages(workshop);
  publishShopIcons(workshop);
}

}  // namespace content
