/*
 * Gives window tests a running interface in which the game's front and its tables are played by
 * the fixture itself. Sounds, zoom, stick and callbacks end up as words in one string, which
 * takeHeard returns and empties. Templates come from the client's content directory, while texts
 * are made up from their ids, so a test can compare a label with a number.
 */
#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/core/text.h"
#include "engine/data/json.h"
#include "engine/device/classes.h"
#include "engine/files/files.h"
#include "engine/files/preferences.h"
#include "engine/scene/class_info.h"
#include "engine/ui/label.h"
#include "engine/video/classes.h"
#include "foundation/client_front.h"
#include "net/web/recv_global_data.h"
#include "tables/string_manager.h"
#include "tables/table_source.h"
#include "tests/engine/ui/ui_scene.h"
#include "ui/classes.h"
#include "ui/ui_root_setter.h"
#include "ui/window_manager.h"

namespace client {

// A scene with the window manager and the client's own templates. What is heard, and what callbacks say, is noted in
// one line.
class WindowScene : public engine::UiScene, protected TableSource, protected ClientFront {
 protected:
  // The order matters. Classes are registered first because readTemplateText replaces a template
  // whose class it can't find, and the source and the root are in place before the interface
  // opens. Language and global data are static and are reset so that nothing carries over from an
  // earlier test.
  WindowScene() {
    engine::registerDeviceClasses();
    engine::registerVideoClasses();
    RegisterInterfaceClasses();
    StringManager::g_eCurrLanguage = kUnknownLanguage;
    RecvGlobalData::SetInstance(nullptr);
    world.templates().setSource(readTemplateText);
    root->add<UIRootSetter>();
    openInterface(world);
    step();
  }

  // A window whose classes stand above the tested library is a plain one here.
  static std::optional<std::string> readTemplateText(const std::string& name) {
    if (name == "windows/Panel_Setting") return "{}";  // a part of another window
    const std::optional<std::string> text = engine::readFile(CLIENT_ROOT "/content/" + name + ".json");
    engine::JsonDocument document;
    // Passes on unchanged what is missing, isn't a window or doesn't parse.
    if (!text || !name.starts_with("windows/") || !document.parse(*text)) return text;
    for (std::size_t i = 0; i < document.root().size(); ++i) {
      const std::string_view key = document.root().key(i);
      // At the top level a capital marks a class and a small letter a property such as "layer".
      // One unknown class is enough to replace the whole template; children aren't looked at.
      if (key[0] >= 'A' && key[0] <= 'Z' && engine::findClass(key) == nullptr) {
        return R"({"layer": 5, "WindowBase": {}, "Panel": {"depth": 20}})";
      }
    }
    return text;
  }

  void PlayUISound(eUISound eSound) override { note("sound" + std::to_string(static_cast<int>(eSound))); }
  void GotoFirstScene() override { note("first scene"); }
  void SetZoom(float fZoom) override { note("zoom" + std::to_string(static_cast<int>(fZoom))); }
  void RestoreZoom() override { note("restored"); }
  void SetStickEnable(bool bEnable) override { note(bEnable ? "stick" : "no-stick"); }
  std::string GetPolicyURL() override { return policy; }
  std::int32_t GetWorkbookActive() override { return workbookActive; }

  // Every text reads as its id.
  std::optional<std::string> LoadBuiltInText(const std::string& path) override {
    if (path != "Strings/english/UI_english") return std::nullopt;
    std::string texts = "<?xml version=\"1.0\"?><texts";
    for (const int id : {20100001, 20100002, 20100003, 20100004, 20100031, 20100125, 20100192, 20100249,
                         20100450, 20200001, 20200011, 20200015, 20200031, 20200086, 20200093, 20200097,
                         20200106, 20200147, 20200161, 20200176, 20200189, 210346,   240159}) {
      // The placeholder makes the inserted value visible, as in "20200176 2021.06.01 22:30".
      texts += " s" + std::to_string(id) + "=\"" + std::to_string(id) + (id == 20200176 ? " {0}" : "") + "\"";
    }
    return texts + "/>";
  }
  std::optional<std::string> LoadBundleText(const std::string&, const std::string&) override { return std::nullopt; }

  void note(const std::string& text) { heard += (heard.empty() ? "" : " ") + text; }
  CommonCallBack noting(const std::string& text) {
    // Holds a pointer to the fixture, so it must not be called after the test has ended.
    return [this, text] { note(text); };
  }
  std::string takeHeard() { return std::exchange(heard, {}); }

  WindowManager& windows() { return *WindowManager::Instance(); }
  std::string textAt(eWindow eKind, std::string_view path) {
    const engine::SceneObject* window = windows().GetWindow(eKind);
    const auto* label = window ? window->find<engine::Label>(path) : nullptr;
    // A missing window or label gives a word that fails the comparison instead of a crash.
    return label ? label->text() : "nothing";
  }
  void pressBack() { key("Escape"); }
  void tapOn(eWindow eKind, std::string_view path) {
    // The window must be open. A missing button ends only this helper, and the test goes on.
    const engine::SceneObject* button = windows().GetWindow(eKind)->find(path);
    ASSERT_TRUE(button) << path;
    tap(engine::Vec2(button->position()) * 360.0f);
  }

  // As members these exist before the constructor's body opens the interface.
  engine::Preferences preferences;
  engine::Style style{*engine::readFile(CLIENT_ROOT "/content/ui/style.json")};
  std::string heard;
  std::string policy;
  std::int32_t workbookActive = 1;
};

}  // namespace client
