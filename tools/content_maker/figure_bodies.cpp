/*
 * Makes all bodies of a figure, which share its skeleton and movements, and writes models,
 * pictures and materials for them. makeBodies reads the figure and writes its movements first,
 * then collects a job for each body, has the missing meshes shaped by workTogether and writes the
 * results in order. Each job points back to the one Shown, which therefore has to outlive them.
 * The shaping step changes nothing but its own job and leaves the workshop alone; sources are read
 * before it and bundles written after it.
 */
#include "tools/content_maker/figure_bodies.h"

#include <memory>
#include <string_view>
#include <utility>

#include "engine/core/text.h"
#include "engine/data/json.h"
#include "engine/graphics/material.h"
#include "engine/render/model.h"
#include "tools/content_maker/figure_material.h"
#include "tools/content_maker/json_source.h"
#include "tools/content_maker/work_together.h"
#include "tools/content_maker/workshop.h"
#include "tools/modeller/artists_model.h"
#include "tools/modeller/body.h"
#include "tools/modeller/model_writer.h"
#include "tools/modeller/resize.h"

namespace content {
namespace {

constexpr engine::Color kWhite{1, 1, 1, 1};

struct Shown {
  FigureSource source;
  // A pointer, because a Figure can't be built before its source has been read.
  std::unique_ptr<Figure> figure;
  std::string tree;  // the template of all its bodies; what stands in it for each is filled in
};

struct BodyJob {
  // Not owned; it points to the local variable in makeBodies.
  const Shown* owner;
  std::string name;
  Body source;
  // Its mesh comes from an artist's model in readBody, or else from the shaping step in
  // makeBodies.
  MadeBody made;
  engine::Image picture;  // an artist's, for all looks
};

using Clips = std::vector<std::shared_ptr<const engine::Clip>>;

void writeClips(Workshop& workshop, const Shown& shown, const std::string& name, const Clips& clips) {
  engine::Model model;
  // Bones without a mesh: the clips need them to move, and the bodies come in files of their own.
  shown.figure->skeleton().addTo(model);
  model.clips = clips;
  // The same size as in writeBody, so that the movements fit the bodies.
  resize(model, shown.figure->size());
  workshop.writeToBundle(shown.source.bundle, name + "_moves.glb", writeModel(model));
}

void writeMovements(Workshop& workshop, const Shown& shown) {
  const Clips clips = shown.figure->readClips(workshop, shown.figure->folder() + "/movements");
  const std::string& name = shown.figure->name();
  // The states are checked against these shared clips alone, not against the lists below or what a
  // single body knows. Without an animator.json the text is empty and no file is written.
  if (const std::string states = shown.figure->readAnimator(workshop, clips); !states.empty()) {
    workshop.writeToBundle(shown.source.bundle, name + ".animator.json", states);
  }
  writeClips(workshop, shown, name, clips);
  // Lists of their own, for models that do the same in another way.
  const std::string lists = shown.figure->folder() + "/lists";
  for (const std::string& list : thingsIn(workshop, lists)) {
    writeClips(workshop, shown, list, shown.figure->readClips(workshop, lists + "/" + list));
  }
}

// Those that only one body knows.
void writeOwnMovements(Workshop& workshop, const Shown& shown, const std::string& body) {
  const std::string file = shown.figure->folder() + "/bodies/" + body + ".movements";
  if (!hasSource(workshop, file + ".json")) return;
  // readClips adds the ending itself, so the path goes in without one. For the body "wolf" the
  // result is "wolf_moves.glb".
  writeClips(workshop, shown, body, shown.figure->readClips(workshop, file));
}

BodyJob readBody(Workshop& workshop, const Shown& shown, const std::string& name) {
  const std::string file = shown.figure->folder() + "/bodies/" + name;
  BodyJob job{&shown, name, {}, {}, {}};
  if (hasSource(workshop, file + ".json")) job.source = readRecord<Body>(workshop, file + ".json");
  if (hasSource(workshop, file + ".glb")) {
    const std::string bytes = workshop.read(file + ".glb").value_or("");
    ArtistsMesh read = readArtistsMesh(bytes, shown.figure->skeleton(), shown.figure->size());
    // A mesh without weights couldn't follow the skeleton, so that counts as a fault too, unless
    // reading has already given another reason.
    if (read.fault.empty() && read.mesh.weights.empty()) read.fault = "no bones move it";
    if (!read.fault.empty()) workshop.fault(file + ".glb", read.fault);
    // Taken even after a fault; if it has no corners, the body is shaped from its text after all.
    job.made.mesh = std::move(read.mesh);
    job.picture = std::move(read.picture);
  }
  // Comes last, so a .png beside the body wins over the picture inside its model.
  if (engine::Image picture = artistsPicture(workshop, file); !picture.empty()) job.picture = std::move(picture);
  return job;
}

void writeLook(Workshop& workshop, const BodyJob& job, const Look& look) {
  const std::string& bundle = job.owner->source.materials;
  // With an artist's picture the look's colours have no effect. The palette needs the fixedColors
  // of the finished body, so looks are written after the shaping step.
  const engine::Image& picture = job.picture.empty() ? paletteOf(look.colors, job.made.fixedColors) : job.picture;
  workshop.writeToBundle(bundle, look.name + ".png", engine::encodePng(picture));
  // White, as the colours are already in the picture.
  workshop.writeToBundle(bundle, look.name + ".json", figureMaterial({kWhite}, bundle + "/" + look.name));
}

std::string listOf(const engine::Vec3& numbers) {
  engine::JsonWriter json;
  return json.beginArray().value(numbers.x).value(numbers.y).value(numbers.z).endArray().take();
}

void writeBody(Workshop& workshop, BodyJob& job) {
  const Figure& figure = *job.owner->figure;
  if (const std::string fault = job.made.mesh.fault(); !fault.empty()) workshop.fault(job.name, fault);
  engine::Model model;
  engine::ModelNode node;
  node.skin = figure.skeleton().addTo(model);
  node.name = "Body";
  node.mesh = 0;
  model.nodes.push_back(node);
  for (const Spot& spot : job.source.places) {
    // Starts afresh, or the place would carry the skin and mesh of the body's node.
    node = {};
    node.name = spot.name;
    node.position = spot.at;
    model.nodes.push_back(node);
  }
  model.materials.emplace_back();
  model.meshes.push_back(std::make_shared<engine::Mesh>(std::move(job.made.mesh)));
  resize(model, figure.size());
  const std::string& bundle = job.owner->source.bundle;
  workshop.writeToBundle(bundle, job.name + ".glb", writeModel(model));

  std::vector<Look> looks = job.source.looks;
  // A body without looks gets one of its own name, so looks[0] exists for the template below.
  if (looks.empty()) looks.push_back({job.name, job.source.colors});
  for (const Look& look : looks) writeLook(workshop, job, look);
  if (job.owner->tree.empty()) return;
  // Taken from the model, since the job's mesh has been moved away, and after resize, so that the
  // template gets the final measures.
  const engine::Bounds box = model.meshes[0]->bounds();
  // For the last two the quotes are replaced as well: "{center}" is a string in the template,
  // which keeps it valid JSON, and becomes a list of three numbers.
  const std::pair<std::string_view, std::string> own[] = {{"{body}", job.name},
                                                          {"{look}", looks[0].name},
                                                          {"\"{center}\"", listOf(box.center())},
                                                          {"\"{size}\"", listOf(box.size())}};
  std::string tree = job.owner->tree;
  for (const auto& [place, value] : own) tree = engine::replaceAll(tree, place, value);
  workshop.writeToBundle(bundle, job.name + ".json", tree);
}

}  // namespace

// Expects a folder below "figures" with a figure.json; the template, the lists and the bodies' own
// movements may be left out.
void makeBodies(Workshop& workshop, const std::string& figure) {
  const std::string folder = "figures/" + figure;
  Shown shown;
  shown.source = readRecord<FigureSource>(workshop, folder + "/figure.json");
  shown.figure = std::make_unique<Figure>(workshop, figure, shown.source);
  if (shown.source.bundle.empty() || shown.source.materials.empty()) {
    workshop.fault(folder + "/figure.json", "the bundle for its bodies or for their materials is missing");
  }
  if (hasSource(workshop, folder + "/template.json")) {
    // Parsed for the check alone; the template is kept as text because its places are filled in by
    // replacing text.
    readJsonSource(workshop, folder + "/template.json");
    shown.tree = workshop.read(folder + "/template.json").value_or("");
  }
  writeMovements(workshop, shown);
  std::vector<BodyJob> jobs;
  for (const std::string& name : thingsIn(workshop, folder + "/bodies")) {
    jobs.push_back(readBody(workshop, shown, name));
    writeOwnMovements(workshop, shown, name);
  }
  workTogether(jobs, [](BodyJob& job) {
    // An artist's model has already given this body its mesh.
    if (!job.made.mesh.positions.empty()) return;
    job.made = makeBody(job.source, job.owner->figure->skeleton(), job.owner->figure->finder());
  });
  // In the order of jobs, which thingsIn has sorted by name, so the order of writing doesn't hang
  // on which mesh was ready first.
  for (BodyJob& job : jobs) writeBody(workshop, job);
}

}  // namespace content
