/*
 * Builds the places of the game from their JSON sources and writes them as built-in content. The
 * palette and the things are read first, because makePlace needs both; then the places are read
 * into jobs, made by workTogether and written one after the other. The jobs share the palette and
 * the shelf of things, but each puts its result into its own Job.
 */
#include "tools/content_maker/content_maker.h"
#include "tools/content_maker/json_source.h"
#include "tools/content_maker/work_together.h"
#include "tools/content_maker/workshop.h"
#include "tools/place_maker/place_maker.h"

namespace content {
namespace {

constexpr const char* kThings = "places/things";
constexpr const char* kMaterials = "places/materials";

// Cuts off the last ending: "mill.json" becomes "mill", and "mill.old.json" becomes "mill.old".
std::string nameOf(const std::string& file) { return file.substr(0, file.rfind('.')); }

struct Job {
  std::string path;
  Place source;
  MadePlace made;
};

std::map<std::string, Thing> readThings(Workshop& workshop) {
  std::map<std::string, Thing> things;
  for (const std::string& file : workshop.list(kThings, "*.json")) {
    things[nameOf(file)] = readRecord<Thing>(workshop, std::string(kThings) + "/" + file);
  }
  return things;
}

// The tree and the model are written for each place. The other files appear only if the place has
// something to put in them, so a reader must cope without them.
void write(Workshop& workshop, const std::string& path, const MadePlace& place) {
  workshop.writeBuiltIn(path + ".json", place.tree);
  workshop.writeBuiltIn(path + ".glb", place.model);
  if (!place.solids.empty()) workshop.writeBuiltIn(path + ".solid.glb", place.solids);
  if (!place.ways.empty()) workshop.writeBuiltIn(path + ".nav", place.ways);
  if (!place.footsteps.empty()) workshop.writeBuiltIn(path + ".footsteps.png", engine::encodePng(place.footsteps));
  if (!place.lamplight.empty()) workshop.writeBuiltIn(path + ".lamplight.png", engine::encodePng(place.lamplight));
}

// Each place is a template with its files beside it; a scene includes it and adds what lives there.
void makeAll(Workshop& workshop) {
  const auto palette = readRecord<Palette>(workshop, "palette.json");
  for (const std::string& file : workshop.list(kMaterials, "*.json")) {
    // Materials are parsed and written anew instead of being copied as they are.
    const std::string path = std::string(kMaterials) + "/" + file;
    workshop.writeBuiltIn(path, readJsonSource(workshop, path).root().write());
  }
  const ThingShelf::Fault fault = [&workshop](const std::string& thing, const std::string& what) {
    workshop.fault(thing, what);
  };
  const std::map<std::string, Thing> sources = readThings(workshop);
  // The shelf must be filled before workTogether starts, and sources has to stay unchanged while
  // it is in use.
  ThingShelf things(sources, fault);
  for (const auto& [name, thing] : sources) things.find(name);  // made now, they are only looked up by many at once
  std::vector<Job> jobs;
  for (const std::string& file : workshop.list("places", "*.json")) {
    const std::string path = "places/" + nameOf(file);
    jobs.push_back({path, readRecord<Place>(workshop, path + ".json"), {}});
  }
  workTogether(jobs, [&](Job& job) { job.made = makePlace(job.path, job.source, palette, things, fault); });
  for (const Job& job : jobs) write(workshop, job.path, job.made);
}

}  // namespace

void makePlaces(Workshop& workshop) {
  workshop.renew("places", [&] { makeAll(workshop); });
}

}  // namespace content
