#include "engine/render/scene_preparation.h"

#include <memory>
#include <set>
#include <string>
#include <utility>
#include <vector>

#include "engine/core/ref.h"
#include "engine/core/tasks.h"
#include "engine/core/text.h"
#include "engine/data/json.h"
#include "engine/render/kept_assets.h"
#include "engine/scene/world.h"

namespace engine {
namespace {

// What the file of a name holds: one of these, if anything.
struct NamedFile {
  bool found = false;
  std::vector<std::string> names;  // that a template, material or atlas mentions
  std::optional<PictureDraft> picture;
  std::optional<ModelDraft> model;
};

// Where a name has no ending, the first file that exists counts.
std::vector<std::string> filesOf(const std::string& name) {
  if (name.find('.', name.rfind('/')) != std::string::npos) return {name};
  return {name + ".json", name + ".png", name + ".glb"};
}

// Texts that may be names of files: "template:windows/card", "places/Beach.glb#Sand".
void collectNames(Json json, std::vector<std::string>& names) {
  constexpr std::string_view kTemplate = "template:";
  for (std::size_t i = 0; i < json.size(); ++i) {
    const bool isList = json.isArray();
    const Json value = isList ? json[i] : json.member(i);
    if (!value.isText()) {
      collectNames(value, names);
      continue;
    }
    std::string_view text = value.asText();
    if (startsWith(text, kTemplate)) text.remove_prefix(kTemplate.size());
    text = text.substr(0, text.find('#'));
    const bool isPath = text.find('/') != std::string_view::npos && text.find_first_of(" :") == std::string_view::npos;
    if (isPath && text.front() != '/' && (isList || json.key(i) != "shader")) names.emplace_back(text);
  }
}

// Runs on any thread.
NamedFile readNamed(const std::string& name, const AssetSource& files) {
  NamedFile result;
  for (const std::string& file : filesOf(name)) {
    const std::optional<std::string> bytes = files(file);
    if (!bytes) continue;
    result.found = true;
    JsonDocument json;
    if (endsWith(file, ".json") && json.parse(*bytes)) collectNames(json.root(), result.names);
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
  bool ready() const { return open_ == 0; }

 private:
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
    look(found.names);
  }

  std::string scene_;
  Preparation how_;
  int open_ = 0;
  std::set<std::string> seen_;
  std::vector<std::shared_ptr<const void>> held_;  // the old scene's end drops what nobody uses
};

}  // namespace

void prepareScenes(World& world, Preparation how) {
  const auto next = std::make_shared<std::unique_ptr<SceneAssets>>();
  world.setSceneGate([next, how](const std::string& scene) {
    if (!*next || (*next)->scene() != scene) *next = std::make_unique<SceneAssets>(scene, how);
    return (*next)->ready();
  });
  world.sceneOpened.add([next] { next->reset(); });
}

}  // namespace engine
