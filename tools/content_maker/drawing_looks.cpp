/*
 * Fills each pattern drawing of a looks file with the values of each look and puts the pictures
 * into the caller's atlas map, under the pattern's name followed by the look's.
 */
#include "tools/content_maker/drawing_looks.h"

#include "engine/core/text.h"
#include "tools/content_maker/drawing.h"
#include "tools/content_maker/json_source.h"
#include "tools/content_maker/workshop.h"

namespace content {
namespace {

std::string filledIn(std::string drawing, engine::Json look) {
  // Every member of the look serves as a placeholder, its name as well: "main": "#5FCB72" puts
  // #5FCB72 wherever the drawing says {main}.
  for (std::size_t i = 0; i < look.size(); ++i) {
    drawing = engine::replaceAll(drawing, "{" + std::string(look.key(i)) + "}", look.member(i).asText());
  }
  return drawing;
}

}  // namespace

void drawLooks(Workshop& workshop, const std::string& file, int pixels, AtlasPictures& pictures) {
  const engine::JsonDocument document = readJsonSource(workshop, file);
  const engine::Json patterns = document.root()["patterns"], looks = document.root()["looks"];
  // Without a slash rfind gives npos, and npos + 1 wraps to 0, so the folder is then empty.
  const std::string folder = file.substr(0, file.rfind('/') + 1);
  for (std::size_t i = 0; i < patterns.size(); ++i) {
    const std::string pattern(patterns[i].asText());
    const std::string drawing = workshop.read(folder + pattern + std::string(kPatternEnding)).value_or("");
    for (std::size_t k = 0; k < looks.size(); ++k) {
      const std::string name = pattern + std::string(looks[k]["name"].asText()), text = filledIn(drawing, looks[k]);
      engine::Image picture = drawSvg(text, {.longerSide = pixels});
      // A brace that is left over shows a placeholder for which the look has no value.
      if (picture.empty() || text.find('{') != std::string::npos) {
        workshop.fault(file, "\"" + name + "\" is no drawing, or something in it isn't filled in");
      }
      if (!picture.empty()) pictures[name] = std::move(picture);
    }
  }
}

}  // namespace content
