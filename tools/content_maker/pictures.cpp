#include "engine/render/picture_description.h"
#include "tools/content_maker/atlas.h"
#include "tools/content_maker/content_maker.h"
#include "tools/content_maker/drawing.h"
#include "tools/content_maker/drawing_looks.h"
#include "tools/content_maker/json_source.h"
#include "tools/content_maker/workshop.h"

namespace content {
namespace {

constexpr int kDrawnPixels = 128;          // the least that a drawing in an atlas has
constexpr const char* kLarge = "scenery";  // drawn large and few at a time, so each is a file of its own

// By folder. Where a name has a picture and a drawing, the drawing counts.
std::map<std::string, AtlasPictures> readAtlases(Workshop& workshop) {
  std::map<std::string, AtlasPictures> atlases;
  for (const std::string& path : workshop.listBelow("pictures")) {
    const std::string folder = path.substr(0, path.find('/')), source = "pictures/" + path;
    if (path.ends_with(kLooksEnding)) drawLooks(workshop, source, kDrawnPixels, atlases[folder]);
    const bool isDrawing = path.ends_with(".svg") && !path.ends_with(kPatternEnding);
    if (folder == kLarge || !(isDrawing || path.ends_with(".png"))) continue;
    engine::DecodedImage picture = engine::decodeImage(pngOf(workshop, source, {.longerSide = kDrawnPixels}));
    if (!picture) workshop.fault(source, picture.error);
    const std::string name = path.substr(folder.size() + 1, path.size() - folder.size() - 5);
    if (isDrawing || !atlases[folder].contains(name)) atlases[folder][name] = std::move(picture.image);
  }
  return atlases;
}

void makeLarge(Workshop& workshop) {
  const std::string folder = std::string("pictures/") + kLarge + "/";
  for (const char* ending : {"*.png", "*.svg"}) {
    for (const std::string& file : workshop.list(folder, ending)) {
      workshop.writeBuiltIn(folder + file.substr(0, file.size() - 4) + ".png", pngOf(workshop, folder + file));
    }
  }
}

// Descriptions lie beside their pictures; those of bundles have been packed with them.
void makeDescriptions(Workshop& workshop, const std::string& folder) {
  const bool builtIn = folder == "pictures";
  for (const std::string& path : workshop.listBelow(folder)) {
    if (!path.ends_with(engine::PictureDescription::kEnding)) continue;
    const std::string file = folder + "/" + path, made = builtIn ? file : path;
    readRecord<engine::PictureDescription>(workshop, file);
    if (builtIn) workshop.writeBuiltIn(made, workshop.read(file).value_or(""));
    if (!workshop.offers(made.substr(0, made.rfind('.')))) workshop.fault(file, "there is no such picture");
  }
}

// Each folder of small pictures is an atlas.
void makeAtlases(Workshop& workshop) {
  for (auto& [name, pictures] : readAtlases(workshop)) {
    const std::string description = writeAtlas(workshop, name, std::move(pictures));
    // Some are looked for in a bundle's atlas: the same pictures under another name.
    if (name == "icons") workshop.writeToBundle("mmo/icon", "MMOItemIcon.json", description);
    if (name == "BlockGameSprite") workshop.writeToBundle("blocks/atlas", "BlockGameSprite.json", description);
  }
}

}  // namespace

void makePictures(Workshop& workshop) {
  workshop.renew("pictures", [&] {
    makeAtlases(workshop);
    makeLarge(workshop);
  });
  for (const char* folder : {"pictures", "bundles"}) makeDescriptions(workshop, folder);
}

}  // namespace content
