/*
 * Loads assets before they are needed, along with what they mention. A name becomes one or more
 * possible files, the first that exists is read and decoded away from the main thread where tasks
 * are used, and take then keeps the result and asks for the names found in it. Names already seen
 * are skipped, which ends circles of assets that mention each other. The shared pointers in held_
 * keep what was loaded in use.
 */
#include "engine/render/read_ahead.h"

#include <memory>
#include <optional>
#include <set>
#include <string>
#include <utility>
#include <vector>

#include "engine/core/clock.h"
#include "engine/core/tasks.h"
#include "engine/core/text.h"
#include "engine/data/json.h"
#include "engine/render/kept_assets.h"

namespace engine {

// What the file of a name holds: one of these, if anything.
struct NamedFile {
  bool found = false;
  std::vector<std::string> names;      // that a template, material or atlas mentions, but for those of further texts
  std::vector<std::string> templates;  // that these texts are made of
  std::optional<PictureDraft> picture;
  std::optional<ModelDraft> model;
  const DecodedKind* kind = nullptr;  // of another asset
  std::shared_ptr<const void> asset;
};

namespace {

std::vector<DecodedKind>& furtherKinds() {
  static std::vector<DecodedKind> instance;
  return instance;
}

// Where a name has no ending, the first file that exists counts.
std::vector<std::string> filesOf(const std::string& name) {
  // Only a dot after the last slash begins an ending: "places/Beach.glb" stands for itself, while
  // "v1.2/card" has none and is tried with each.
  if (name.find('.', name.rfind('/')) != std::string::npos) return {name};
  std::vector<std::string> files{name + ".json", name + ".png", name + ".glb"};
  for (const DecodedKind& kind : furtherKinds()) files.push_back(name + kind.ending);
  return files;
}

// Texts that may be names of files: "template:windows/card", "places/Beach.glb#Sand".
void collectNames(Json json, NamedFile& file) {
  // Walks objects and arrays to any depth. "template:windows/card" is noted as a template and also
  // as a name to read, so that what it mentions is found as well.
  constexpr std::string_view kTemplate = "template:";
  for (std::size_t i = 0; i < json.size(); ++i) {
    const std::string_view key = json.isArray() ? std::string_view() : json.key(i);
    const Json value = json.isArray() ? json[i] : json.member(i);
    if (!value.isText()) {
      collectNames(value, file);
      continue;
    }
    std::string_view text = value.asText();
    const bool isTemplate = key == "include" || startsWith(text, kTemplate);
    if (startsWith(text, kTemplate)) text.remove_prefix(kTemplate.size());
    if (isTemplate) file.templates.emplace_back(text);
    // The part after # lies within the file, so "places/Beach.glb#Sand" asks for
    // "places/Beach.glb".
    text = text.substr(0, text.find('#'));
    // A slash without spaces or colons tells a path from ordinary text and from web addresses.
    const bool isPath = text.find('/') != std::string_view::npos && text.find_first_of(" :") == std::string_view::npos;
    if (isPath && text.front() != '/' && key != "shader") file.names.emplace_back(text);
  }
}

// Texts name further texts. All are read in one task, since a task for each would take a frame each.
void readTextsBelow(NamedFile& file, const AssetSource& files) {
  // file.names serves as the list of work: collectNames adds to it while this loop takes from its
  // end. The set stops texts that include each other from going round forever.
  std::set<std::string> seen;
  std::vector<std::string> others;
  while (!file.names.empty()) {
    std::string name = std::move(file.names.back());
    file.names.pop_back();
    if (!seen.insert(name).second) continue;
    const std::string first = filesOf(name).front();
    const std::optional<std::string> text = endsWith(first, ".json") ? files(first) : std::nullopt;
    // What is no text, or has none under its first file name, is left for a read of its own, which
    // tries the other endings.
    if (!text) others.push_back(std::move(name));
    JsonDocument json;
    if (text && json.parse(*text)) collectNames(json.root(), file);
  }
  file.names = std::move(others);
}

// Runs on any thread.
NamedFile readNamed(const std::string& name, const AssetSource& files) {
  NamedFile result;
  for (const std::string& file : filesOf(name)) {
    std::optional<std::string> bytes = files(file);
    if (!bytes) continue;
    result.found = true;
    JsonDocument json;
    if (endsWith(file, ".json") && json.parse(*bytes)) {
      collectNames(json.root(), result);
      readTextsBelow(result, files);
    }
    if (endsWith(file, ".png")) {
      result.picture = readPicture(file, *bytes, files);
      // Done here so that the work stays off the main thread where tasks are used.
      result.picture->makeSmaller();
    }
    if (endsWith(file, ".glb")) result.model = readModelDraft(*bytes, {});
    for (const DecodedKind& kind : furtherKinds()) {
      if (!endsWith(file, kind.ending)) continue;
      result.kind = &kind;
      result.asset = kind.read(std::move(*bytes), file.substr(0, file.size() - kind.ending.size()));
      break;
    }
    break;
  }
  return result;
}

std::shared_ptr<const void> assetInUse(const std::string& name) {
  std::shared_ptr<const void> asset = keptAsset(name);
  for (const DecodedKind& kind : furtherKinds()) {
    // Passing null brings no new asset and only asks the kind for one it already has.
    if (!asset) asset = kind.keep(name, nullptr);
  }
  return asset;
}

}  // namespace

// Must be called before reading starts: tasks go through the list without a lock, and
// NamedFile::kind points into it.
void setDecodedKinds(std::vector<DecodedKind> kinds) { furtherKinds() = std::move(kinds); }

bool workersKeepUp() { return Clock::current().source() != Clock::Source::Manual; }

void ReadAhead::read(const std::vector<std::string>& names) {
  for (const std::string& name : names) {
    // Marked before anything is loaded, so a name that is asked for again while its read is still
    // open starts no second one.
    if (!seen_.insert(name).second) continue;
    if (auto kept = assetInUse(name)) {
      held_.push_back(std::move(kept));
      continue;
    }
    const AssetSource& files = assetFiles().ofAnyThread;
    if (files) start(name, files, [this, name](NamedFile found) { takeOrAskAgain(name, std::move(found)); });
  }
}

void ReadAhead::start(const std::string& name, const AssetSource& files, std::function<void(NamedFile)> done) {
  ++open_;
  // Holds copies of the name and the source, since it may run after the caller's have gone.
  const auto work = [name, files] { return readNamed(name, files); };
  const auto end = [this, done = std::move(done)](NamedFile found) {
    // Counted down before done, which may start further reads and count up again.
    --open_;
    done(std::move(found));
  };
  // Alone, everything happens within this call, including the reads that follow from the result.
  if (how_ == Preparation::Alone) {
    end(work());
  } else {
    Tasks::current().start(*this, work, end);
  }
}

// The main thread knows of more files, and leaves reading them to the others.
void ReadAhead::takeOrAskAgain(const std::string& name, NamedFile found) {
  const AssetFinder& more = assetFiles().ofMainThread;
  // A name that was found goes straight on, as does one that nobody else can be asked about.
  if (found.found || !more) return take(name, std::move(found));
  for (const std::string& file : filesOf(name)) {
    const auto reader = more(file);
    if (!reader) continue;
    // Serves just two sources: the file itself and the description beside it, as "grass.png.json"
    // for "grass.png". The finder is asked here, on the main thread, and only the readers go along
    // with the task.
    const auto files = [file, reader, beside = more(file + ".json")](const std::string& path) {
      const auto& read = path == file ? reader : beside;
      return read ? read() : std::nullopt;
    };
    // The file name has its ending, so no others are tried, but the result is kept under the name
    // first asked for. It goes to take directly, so the finder is not asked twice.
    return start(file, files, [this, name](NamedFile again) { take(name, std::move(again)); });
  }
}

void ReadAhead::take(const std::string& name, NamedFile found) {
  // A picture or model with a fault is not kept, yet the names and templates found still count.
  if (found.picture && found.picture->fault.empty()) held_.push_back(keepPicture(name, std::move(*found.picture)));
  if (found.model && found.model->fault.empty()) held_.push_back(keepModel(name, std::move(*found.model)));
  if (found.asset) held_.push_back(found.kind->keep(name, std::move(found.asset)));
  templates_.insert(templates_.end(), found.templates.begin(), found.templates.end());
  // Closes the circle: these names go through the same steps until nothing new is mentioned.
  read(found.names);
}

}  // namespace engine
