/*
 * Holds what figures have in common, whether they are dressed piece by piece or made as whole
 * bodies. The constructor builds the skeleton and then the named shapes in the order of their
 * source. readClips comes before readAnimator, which checks the names in the states against the
 * clips it is given. The free functions tell which sources a folder has, so that callers can
 * choose between text and an artist's files.
 */
#include "tools/content_maker/figure.h"

#include <algorithm>
#include <set>
#include <utility>

#include "engine/animation/clip.h"
#include "engine/scene/description.h"
#include "tools/content_maker/json_source.h"
#include "tools/content_maker/workshop.h"
#include "tools/modeller/artists_model.h"
#include "tools/modeller/movement.h"

namespace content {

void FigureSource::NamedShape::describe(engine::Description& d) {
  d.field("name", &NamedShape::name).field("steps", &NamedShape::steps);
}

void FigureSource::describe(engine::Description& d) {
  d.field("size", &FigureSource::size).field("bundle", &FigureSource::bundle);
  d.field("materials", &FigureSource::materials).field("shapes", &FigureSource::shapes);
  d.field("bones", &FigureSource::bones).field("limbs", &FigureSource::limbs);
}

namespace {

struct MovementList {
  static void describe(engine::Description& d) { d.field("movements", &MovementList::movements); }
  std::vector<Movement> movements;
};

// Cuts at the first dot, so "wolf.movements.json" gives "wolf" just as "wolf.json" does, and a
// body's own movements don't count as another body.
std::string nameOf(const std::string& file) { return file.substr(0, file.find('.')); }

}  // namespace

Figure::Figure(Workshop& workshop, std::string name, const FigureSource& source)
    : name_(std::move(name)), size_(source.size), skeleton_(source.bones, source.limbs) {
  for (const FigureSource::NamedShape& shape : source.shapes) {
    // shapes_ holds just the earlier shapes here, so a shape has to come after those it refers to.
    auto made = std::make_shared<Shape>(shape.steps, finder());
    if (!made->missing().empty()) {
      workshop.fault(folder() + "/figure.json " + shape.name, "there is no shape " + made->missing());
    }
    // A later shape of the same name replaces the earlier one.
    shapes_[shape.name] = std::move(made);
  }
}

std::shared_ptr<const Shape> Figure::shape(const std::string& name) const {
  const auto found = shapes_.find(name);
  return found != shapes_.end() ? found->second : nullptr;
}

FindShape Figure::finder() const {
  // The function keeps a pointer to this figure and no copy of its shapes, so the figure must
  // outlive it and stay in its place.
  return [this](const std::string& name) { return shape(name); };
}

std::vector<std::shared_ptr<const engine::Clip>> Figure::readClips(Workshop& workshop, const std::string& file) const {
  if (!hasSource(workshop, file + ".glb")) {
    std::vector<Movement> movements = readRecord<MovementList>(workshop, file + ".json").movements;
    for (const std::string& more : workshop.list(file, "*.json")) {
      for (Movement& movement : readRecord<MovementList>(workshop, file + "/" + more).movements) {
        movements.push_back(std::move(movement));
      }
    }
    return clipsOf(movements, skeleton_);
  }
  ArtistsClips read = readArtistsClips(workshop.read(file + ".glb").value_or(""), skeleton_, size_);
  if (!read.fault.empty()) workshop.fault(file + ".glb", read.fault);
  return std::move(read.clips);
}

std::string Figure::readAnimator(Workshop& workshop,
                                 const std::vector<std::shared_ptr<const engine::Clip>>& clips) const {
  const std::string file = folder() + "/animator.json";
  if (!hasSource(workshop, file)) return {};
  const engine::JsonDocument document = readJsonSource(workshop, file);
  std::set<std::string> known;
  for (const auto& clip : clips) known.insert(clip->name);
  // An empty name passes, as a state can name its clips under "blend" instead.
  const auto check = [&](engine::Json name) {
    const std::string clip(name.asText());
    if (!clip.empty() && !known.contains(clip)) workshop.fault(file, "there is no movement \"" + clip + "\"");
  };
  const engine::Json layers = document.root()["layers"];
  for (std::size_t i = 0; i < layers.size(); ++i) {
    const engine::Json states = layers[i]["states"];
    for (std::size_t k = 0; k < states.size(); ++k) {
      check(states[k]["clip"]);
      for (std::size_t n = 0; n < states[k]["blend"].size(); ++n) check(states[k]["blend"][n]["clip"]);
    }
  }
  // The text goes out as it was written; the parsed document serves the checks alone.
  return workshop.read(file).value_or("");
}

bool hasSource(const Workshop& workshop, const std::string& path) {
  // The last part of the path becomes the pattern: "figures/fox/figure.json" is looked up as
  // "figure.json" in "figures/fox".
  const std::size_t end = path.rfind('/');
  return !workshop.list(path.substr(0, end), path.substr(end + 1)).empty();
}

std::vector<std::string> thingsIn(const Workshop& workshop, const std::string& folder) {
  // A set, so that a thing with both a .json and a .glb is named once, and the names come out
  // sorted.
  std::set<std::string> names;
  for (const char* pattern : {"*.json", "*.glb"}) {
    for (const std::string& file : workshop.list(folder, pattern)) {
      if (!file.ends_with(".clips.json")) names.insert(nameOf(file));
    }
  }
  return {names.begin(), names.end()};
}

engine::Image artistsPicture(Workshop& workshop, const std::string& file) {
  if (!hasSource(workshop, file + ".png")) return {};
  engine::DecodedImage picture = engine::decodeImage(workshop.read(file + ".png").value_or(""));
  if (!picture) workshop.fault(file + ".png", picture.error);
  return std::move(picture.image);
}

}  // namespace content
