#include "engine/render/scene_preparation.h"

#include <chrono>
#include <memory>
#include <set>
#include <string>
#include <utility>
#include <vector>

#include "engine/core/free_memory.h"
#include "engine/core/ref.h"
#include "engine/core/tasks.h"
#include "engine/core/text.h"
#include "engine/data/json.h"
#include "engine/graphics/render_target.h"
#include "engine/graphics/shader.h"
#include "engine/render/kept_assets.h"
#include "engine/scene/templates.h"
#include "engine/scene/world.h"

namespace engine {
namespace {

// What the file of a name holds: one of these, if anything.
struct NamedFile {
  bool found = false;
  std::vector<std::string> names;      // that a template, material or atlas mentions, but for those of further texts
  std::vector<std::string> templates;  // that these texts are made of
  std::optional<PictureDraft> picture;
  std::optional<ModelDraft> model;
};

// Where a name has no ending, the first file that exists counts.
std::vector<std::string> filesOf(const std::string& name) {
  if (name.find('.', name.rfind('/')) != std::string::npos) return {name};
  return {name + ".json", name + ".png", name + ".glb"};
}

// Texts that may be names of files: "template:windows/card", "places/Beach.glb#Sand".
void collectNames(Json json, NamedFile& file) {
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
    text = text.substr(0, text.find('#'));
    const bool isPath = text.find('/') != std::string_view::npos && text.find_first_of(" :") == std::string_view::npos;
    if (isPath && text.front() != '/' && key != "shader") file.names.emplace_back(text);
  }
}

// Texts lead to texts. They are all read in one go: through another thread each would take a frame.
void readTextsBelow(NamedFile& file, const AssetSource& files) {
  std::set<std::string> seen;
  std::vector<std::string> others;
  while (!file.names.empty()) {
    std::string name = std::move(file.names.back());
    file.names.pop_back();
    if (!seen.insert(name).second) continue;
    const std::string first = filesOf(name).front();
    const std::optional<std::string> text = endsWith(first, ".json") ? files(first) : std::nullopt;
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
    const std::optional<std::string> bytes = files(file);
    if (!bytes) continue;
    result.found = true;
    JsonDocument json;
    if (endsWith(file, ".json") && json.parse(*bytes)) {
      collectNames(json.root(), result);
      readTextsBelow(result, files);
    }
    if (endsWith(file, ".png")) result.picture = readPicture(file, *bytes, files);
    if (endsWith(file, ".glb")) result.model = readModelDraft(*bytes, {});
    break;
  }
  return result;
}

// What one scene needs. Faulty files are left to those who ask for them: they tell what is wrong.
class SceneAssets final : public Tracked {
 public:
  SceneAssets(std::string scene, Preparation how) : scene_(std::move(scene)), how_(how) {
    look({"scenes/" + scene_ + ".json"});
  }

  const std::string& scene() const { return scene_; }
  // Once the files are there, reads the templates, some in each of the old scene's frames.
  bool ready(World& world) {
    if (open_ > 0) return false;
    const auto start = std::chrono::steady_clock::now();
    while (!templates_.empty()) {
      if (how_ == Preparation::ByWorkers && std::chrono::steady_clock::now() - start > kShareOfFrame) return false;
      world.templates().find(templates_.back());
      templates_.pop_back();
    }
    // Templates may have given the workers more to do, but others keep them busy, too.
    return how_ == Preparation::Alone || Tasks::current().idle() || ++waited_ > kLongestWait;
  }

 private:
  static constexpr std::chrono::milliseconds kShareOfFrame{4};
  static constexpr int kLongestWait = 15;  // frames

  void look(const std::vector<std::string>& names) {
    for (const std::string& name : names) {
      if (!seen_.insert(name).second) continue;
      if (auto kept = keptAsset(name)) {
        held_.push_back(std::move(kept));
        continue;
      }
      const AssetSource& files = assetFiles().ofAnyThread;
      if (files) start(name, files, [this, name](NamedFile found) { takeOrAskAgain(name, std::move(found)); });
    }
  }

  template <class Done>
  void start(const std::string& name, AssetSource files, Done done) {
    ++open_;
    const auto work = [name, files = std::move(files)] { return readNamed(name, files); };
    const auto end = [this, done](NamedFile found) {
      --open_;
      done(std::move(found));
    };
    if (how_ == Preparation::Alone) {
      end(work());
    } else {
      Tasks::current().start(*this, work, end);
    }
  }

  // The main thread can read more files, but leaves their decoding to the others.
  void takeOrAskAgain(const std::string& name, NamedFile found) {
    const AssetSource& more = assetFiles().ofMainThread;
    if (found.found || !more) return take(name, std::move(found));
    for (const std::string& file : filesOf(name)) {
      const std::optional<std::string> bytes = more(file);
      if (!bytes) continue;
      const auto files = [file, bytes, beside = more(file + ".json")](const std::string& path) {
        return path == file ? bytes : beside;
      };
      return start(file, files, [this, name](NamedFile again) { take(name, std::move(again)); });
    }
  }

  void take(const std::string& name, NamedFile found) {
    if (found.picture && found.picture->fault.empty()) held_.push_back(keepPicture(name, std::move(*found.picture)));
    if (found.model && found.model->fault.empty()) held_.push_back(keepModel(name, std::move(*found.model)));
    templates_.insert(templates_.end(), found.templates.begin(), found.templates.end());
    look(found.names);
  }

  std::string scene_;
  Preparation how_;
  int open_ = 0;
  int waited_ = 0;
  std::set<std::string> seen_;
  std::vector<std::string> templates_;             // to be read, the last one first: the others are made of it
  std::vector<std::shared_ptr<const void>> held_;  // until the scene uses them
};

// Releases what only older scenes have used.
class Leftovers final : public Tracked {
 public:
  void onSceneOpened(World& world) {
    world.templates().dropUnused();
    if (framesToCalm_ > 0) dropAssets();
    framesToCalm_ = 60;
  }

  // Code asks for more soon after the opening, above all for the player's clothes: they are still there. And while
  // freed memory goes back to the device nobody gets any, so that a scene that opens would stand still.
  void onFrame() {
    if (framesToCalm_ == 0 || --framesToCalm_ > 0) return;
    dropAssets();
    Tasks::current().start(*this, returnFreeMemory, [](bool) {});
  }

 private:
  static void dropAssets() {
    dropUnusedAssets();
    dropIdleTargets();
    dropUnusedShaders();
  }

  int framesToCalm_ = 0;
};

}  // namespace

void prepareScenes(World& world, Preparation how) {
  const auto next = std::make_shared<std::unique_ptr<SceneAssets>>();
  const auto leftovers = std::make_shared<Leftovers>();
  world.setSceneGate([next, how, &world](const std::string& scene) {
    if (!*next || (*next)->scene() != scene) *next = std::make_unique<SceneAssets>(scene, how);
    return (*next)->ready(world);
  });
  world.sceneOpened.add([next, leftovers, &world] {
    next->reset();
    leftovers->onSceneOpened(world);
  });
  world.addPhase(Phase::AfterLate, [leftovers] { leftovers->onFrame(); });
}

}  // namespace engine
