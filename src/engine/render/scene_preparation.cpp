#include "engine/render/scene_preparation.h"

#include <chrono>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "engine/core/free_memory.h"
#include "engine/core/ref.h"
#include "engine/core/tasks.h"
#include "engine/graphics/render_target.h"
#include "engine/graphics/shader.h"
#include "engine/render/assets.h"
#include "engine/scene/templates.h"
#include "engine/scene/world.h"

namespace engine {
namespace {

// What one scene needs.
class SceneAssets {
 public:
  SceneAssets(std::string scene, Preparation how, const FurtherNames& further)
      : scene_(std::move(scene)), how_(how), files_(how) {
    files_.read({"scenes/" + scene_ + ".json"});
    if (how_ == Preparation::ByWorkers && further) files_.read(further());  // reading early only helps with workers
  }

  const std::string& scene() const { return scene_; }
  // Once the files are there, reads the templates, some in each of the old scene's frames.
  bool ready(World& world) {
    if (!files_.done()) return false;
    const auto start = std::chrono::steady_clock::now();
    std::vector<std::string>& templates = files_.templates();
    while (!templates.empty()) {
      if (how_ == Preparation::ByWorkers && std::chrono::steady_clock::now() - start > kShareOfFrame) return false;
      world.templates().find(templates.back());
      templates.pop_back();
    }
    // Templates may have given the workers more to do, but others keep them busy, too.
    return how_ == Preparation::Alone || Tasks::current().idle() || ++waited_ > kLongestWait;
  }

 private:
  static constexpr std::chrono::milliseconds kShareOfFrame{4};
  static constexpr int kLongestWait = 15;  // frames

  std::string scene_;
  Preparation how_;
  ReadAhead files_;
  int waited_ = 0;
};

// Releases what only older scenes have used.
class Leftovers final : public Tracked {
 public:
  void onSceneOpened(World& world, std::unique_ptr<SceneAssets> assets) {
    world.templates().dropUnused();
    opened_ = std::move(assets);
    if (framesToCalm_ > 0) dropAssets();
    framesToCalm_ = 60;
  }

  // Code asks for more soon after the opening, above all for the player's clothes: they are still there. And while
  // freed memory goes back to the device nobody gets any, so that a scene that opens would stand still.
  void onFrame() {
    if (framesToCalm_ == 0 || --framesToCalm_ > 0) return;
    opened_.reset();
    dropAssets();
    Tasks::current().start(*this, returnFreeMemory, [](bool) {});
  }

 private:
  static void dropAssets() {
    dropUnusedAssets();
    dropIdleTargets();
    dropUnusedShaders();
  }

  std::unique_ptr<SceneAssets> opened_;
  int framesToCalm_ = 0;
};

}  // namespace

void prepareScenes(World& world, Preparation how, FurtherNames further) {
  const auto next = std::make_shared<std::unique_ptr<SceneAssets>>();
  const auto leftovers = std::make_shared<Leftovers>();
  world.setSceneGate([next, how, further = std::move(further), &world](const std::string& scene) {
    if (!*next || (*next)->scene() != scene) *next = std::make_unique<SceneAssets>(scene, how, further);
    return (*next)->ready(world);
  });
  world.sceneOpened.add([next, leftovers, &world] { leftovers->onSceneOpened(world, std::move(*next)); });
  world.addPhase(Phase::AfterLate, [leftovers] { leftovers->onFrame(); });
}

}  // namespace engine
