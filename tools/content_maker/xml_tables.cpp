#include "engine/data/xml.h"
#include "tools/content_maker/content_maker.h"
#include "tools/content_maker/workshop.h"

namespace content {

// These are written as they are published. Of some the client carries a copy for the time before its bundles are there.
void makeXmlTables(Workshop& workshop) {
  for (const std::string& name : workshop.list("tables", "*.xml")) {
    const std::string text = workshop.read("tables/" + name).value_or("");
    engine::XmlDocument document;
    if (!document.parse(text)) {
      workshop.fault("tables/" + name, document.error());
    } else if (!document.dataRoot().isElement()) {
      workshop.fault("tables/" + name, "the table must follow the declaration");
    }
    const bool isCarried = name == "Game.xml" || name == "IAP.xml";
    workshop.writeToBundle(isCarried ? "globaltable" : "table", name, text);
    if (isCarried) workshop.writeBuiltIn("Table/" + name, text);
    // Hide-and-seek is played with the same blocks.
    if (name == "VoxelWorldBlockInfo.xml") workshop.writeToBundle("table", "HideSeekBlockInfo.xml", text);
  }
}

}  // namespace content
