#include "tools/content_maker/content_maker.h"
#include "tools/content_maker/json_source.h"
#include "tools/content_maker/workshop.h"

namespace content {

// As if the pictures of all clothes and held things had been taken already.
void offerThumbnails(Workshop& workshop) {
  for (const char* table : {"tables/Data_Fashion.json", "tables/Data_Item.json"}) {
    const engine::JsonDocument document = readJsonSource(workshop, table);
    const engine::Json rows = document.root();
    for (std::size_t i = 0; i < rows.size(); ++i) {
      if (rows[i]["Resource"].asInt() != 0) workshop.offer("pictures/icons#" + std::string(rows[i]["Icon"].asText()));
    }
  }
}

}  // namespace content
