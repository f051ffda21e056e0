/*
 * Gives a benchmark a working interface without a visible window: a world with a manual clock, a
 * UI root with its camera, and templates and assets read from the content folders. The constructor
 * registers the classes first, and add then clones a template under the root.
 */
#pragma once

#include <memory>
#include <optional>
#include <string>

#include "engine/core/log.h"
#include "engine/files/files.h"
#include "engine/graphics/window.h"
#include "engine/input/input.h"
#include "engine/render/assets.h"
#include "engine/render/render_system.h"
#include "engine/scene/templates.h"
#include "engine/scene/world.h"
#include "engine/ui/classes.h"
#include "engine/ui/event_system.h"
#include "engine/ui/style.h"
#include "engine/ui/ui_camera.h"
#include "engine/ui/ui_root.h"
#include "foundation/scene/classes.h"
#include "ui/classes.h"

// An interface with the client's own templates, as the content maker left them.
struct InterfacePage {
  InterfacePage() {
    engine::RenderSystem::registerComponents();
    engine::registerUiClasses();
    client::RegisterSceneHelperClasses();
    client::RegisterInterfaceClasses();
    engine::attachInterface(world);
    engine::setAssetSource(read);
    world.templates().setSource([](const std::string& name) { return read(name + ".json"); });
    root->setLayer(engine::UiCamera::kLayer);
    root->add<engine::UiRoot>();
    root->add<engine::UiCamera>();
  }
  // Runs before the members are destroyed, so the assets are dropped while the window and the
  // world still exist.
  ~InterfacePage() {
    engine::dropAllAssets();
    engine::setAssetSource({});
  }
  engine::SceneObject* add(const char* name) { return world.clone(*world.templates().find(name), root); }
  static std::optional<std::string> read(const std::string& path) {
    // A built-in file wins over a bundled one of the same path. The result is empty when neither
    // can be read.
    const auto builtIn = engine::readFile(CLIENT_CONTENT "/builtin/" + path);
    return builtIn ? builtIn : engine::readFile(CLIENT_CONTENT "/bundles/" + path);
  }

  const engine::LogCapture quiet;  // no texts are loaded
  // Members are built from top to bottom: the window comes before the world, and the world before
  // the root that it creates.
  std::unique_ptr<engine::Window> window = engine::Window::open({.offscreen = true});
  engine::World world{engine::Clock::Source::Manual};
  engine::Input input;
  engine::EventSystem events;
  engine::Style style{*engine::readFile(CLIENT_ROOT "/content/ui/style.json")};
  engine::SceneObject* root = world.create("UI");
};
