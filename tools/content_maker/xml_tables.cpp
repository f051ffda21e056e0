#include "engine/data/xml.h"
#include "tools/content_maker/content_maker.h"
#include "tools/content_maker/workshop.h"

namespace content {

// These are written as they are published. The client carries a copy for the time before its bundles are there.
void makeXmlTables(Workshop& workshop) {
  for (const std::string name : {"Game.xml", "IAP.xml"}) {
    const auto text = workshop.read("tables/" + name);
    if (!text) continue;
    engine::XmlDocument document;
    if (!document.parse(*text)) {
      workshop.fault("tables/" + name, document.error());
    } else if (!document.dataRoot().isElement()) {
      workshop.fault("tables/" + name, "the table must follow the declaration");
    }
    workshop.writeToBundle("globaltable", name, *text);
    workshop.writeBuiltIn("Table/" + name, *text);
  }
}

}  // namespace content
