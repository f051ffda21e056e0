#include "engine/data/json.h"
#include "tools/content_maker/content_maker.h"
#include "tools/content_maker/drawing.h"
#include "tools/content_maker/workshop.h"

namespace content {
namespace {

struct Atlas {
  const char* name;
  int pixels;  // of a drawing's longer side; 0: as it was drawn
};
constexpr Atlas kAtlases[] = {{"icons", 128}, {"scenery", 0}};

void makeAtlas(Workshop& workshop, const std::string& name, int pixels) {
  engine::JsonWriter atlas;
  atlas.beginObject().key("sprites").beginArray();
  for (const char* ending : {"*.png", "*.svg"}) {
    for (const std::string& file : workshop.list("pictures/" + name, ending)) {
      const std::string sprite = file.substr(0, file.size() - 4);
      const std::string picture = "pictures/" + name + "/" + sprite + ".png";
      workshop.writeBuiltIn(picture, pngOf(workshop, "pictures/" + name + "/" + file, {.longerSide = pixels}));
      atlas.beginObject().member("name", std::string_view(sprite)).member("picture", std::string_view(picture));
      atlas.endObject();
      workshop.offer("pictures/" + name + "#" + sprite);
    }
  }
  atlas.endArray().endObject();
  workshop.writeBuiltIn("pictures/" + name + ".json", atlas.take());
}

}  // namespace

// Drawings and pictures, one atlas a folder. Where a name has both, the drawing counts.
void makePictures(Workshop& workshop) {
  for (const auto& [name, pixels] : kAtlases) makeAtlas(workshop, name, pixels);
}

}  // namespace content
