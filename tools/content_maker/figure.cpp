#include "engine/data/json.h"
#include "engine/scene/description.h"
#include "tools/content_maker/content_maker.h"
#include "tools/content_maker/figure_maker.h"
#include "tools/content_maker/json_source.h"
#include "tools/content_maker/workshop.h"
#include "tools/modeller/movement.h"

namespace content {
namespace {

struct MovementList {
  static void describe(engine::Description& d) { d.field("movements", &MovementList::movements); }
  std::vector<Movement> movements;
};

// What clothes spray around them, as templates.
void copyEffects(Workshop& workshop) {
  for (const std::string& file : workshop.list("figure/effects", "*.json")) {
    const std::string text = workshop.read("figure/effects/" + file).value_or("");
    engine::JsonDocument document;
    if (!document.parse(text)) workshop.fault("figure/effects/" + file, document.error());
    workshop.writeToBundle("mmo/character/prefab", file, text);
  }
}

std::string nameOf(const std::string& file) { return file.substr(0, file.rfind('.')); }

}  // namespace

void makeFigure(Workshop& workshop) {
  const auto source = readRecord<FigureSource>(workshop, "figure/figure.json");
  FigureMaker maker(workshop, source);
  maker.makeBody(readRecord<MovementList>(workshop, "figure/movements.json").movements);
  if (const auto animator = workshop.read("figure/animator.json")) {
    workshop.writeBuiltIn("models/avatar.animator.json", *animator);
  }
  for (const std::string& file : workshop.list("figure/pieces", "*.json")) {
    maker.addCloth(nameOf(file), readRecord<Piece>(workshop, "figure/pieces/" + file));
  }
  for (const std::string& file : workshop.list("figure/items", "*.json")) {
    maker.addItem(nameOf(file), readRecord<Piece>(workshop, "figure/items/" + file));
  }
  for (const std::string& file : workshop.list("figure/fish", "*.json")) {
    const std::string path = "figure/fish/" + file;
    if (file.ends_with(".clips.json")) {
      workshop.writeToBundle("mmo/fish", file, workshop.read(path).value_or(""));
    } else {
      maker.addFish(nameOf(file), readRecord<Piece>(workshop, path));
    }
  }
  maker.makePieces();
  copyEffects(workshop);
}

}  // namespace content
