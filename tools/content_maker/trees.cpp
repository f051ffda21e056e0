#include "engine/data/json.h"
#include "tools/content_maker/content_maker.h"
#include "tools/content_maker/drawing.h"
#include "tools/content_maker/workshop.h"

namespace content {
namespace {

constexpr std::string_view kTree = ".json", kDrawing = ".svg";

std::string readTree(Workshop& workshop, const std::string& file) {
  const std::string text = workshop.read(file).value_or("");
  engine::JsonDocument document;
  if (!document.parse(text)) workshop.fault(file, document.error());
  return text;
}

}  // namespace

// Scenes, templates and styles are used as they are written, once they prove to be JSON.
void makeTrees(Workshop& workshop) {
  for (const std::string folder : {"scenes", "ui", "windows", "things"}) {
    for (const std::string& file : workshop.list(folder, "*.json")) {
      workshop.writeBuiltIn(folder + "/" + file, readTree(workshop, folder + "/" + file));
    }
  }
}

// What isn't built in: each folder below is a bundle. Templates and drawings become what the client reads, everything
// else is there already.
void makeBundledFiles(Workshop& workshop) {
  for (const std::string& path : workshop.listBelow("bundles")) {
    const std::string source = "bundles/" + path;
    const std::size_t slash = path.rfind('/');
    if (slash == std::string::npos) {
      workshop.fault(source, "the file lies in no bundle's folder");
      continue;
    }
    const std::string bundle = path.substr(0, slash), file = path.substr(slash + 1);
    if (file.ends_with(kTree)) {
      workshop.writeToBundle(bundle, file, readTree(workshop, source));
    } else if (file.ends_with(kDrawing)) {
      workshop.writeToBundle(bundle, file.substr(0, file.size() - kDrawing.size()) + ".png", pngOf(workshop, source));
    } else {
      workshop.writeToBundle(bundle, file, workshop.read(source).value_or(""));
    }
  }
}

}  // namespace content
