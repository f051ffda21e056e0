#include "engine/data/json.h"
#include "tools/content_maker/content_maker.h"
#include "tools/content_maker/workshop.h"

namespace content {

// Scenes, templates and styles are used as they are written, once they prove to be JSON.
void makeTrees(Workshop& workshop) {
  for (const std::string folder : {"scenes", "ui", "windows", "things"}) {
    for (const std::string& file : workshop.list(folder, "*.json")) {
      const std::string path = folder + "/" + file;
      const std::optional<std::string> text = workshop.read(path);
      engine::JsonDocument document;
      if (text && !document.parse(*text)) workshop.fault(path, document.error());
      if (text) workshop.writeBuiltIn(path, *text);
    }
  }
}

}  // namespace content
