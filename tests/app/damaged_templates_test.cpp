#include <gtest/gtest.h>

#include "engine/core/log.h"
#include "engine/data/json.h"
#include "engine/files/files.h"
#include "engine/scene/scene_object.h"
#include "engine/scene/tree_reader.h"
#include "engine/scene/world.h"
#include "engine/ui/ui_root.h"
#include "tests/client_in_scene.h"
#include "tests/engine/data/mutations.h"

namespace client {
namespace {

// Hands on copies in which one number after the other is out of all bounds.
template <class Try>
void forWildNumbers(const std::string& good, Try attempt) {
  constexpr const char* kWild[] = {"-1", "0", "1e9", "-1e9", "1e38"};
  constexpr const char* kDigits = "-.0123456789";
  int next = 0;
  for (std::size_t at = good.find_first_of(kDigits); at != std::string::npos;) {
    const std::size_t end = good.find_first_not_of(kDigits, at);
    std::string text = good;
    text.replace(at, end - at, kWild[next++ % std::size(kWild)]);
    attempt(text);
    at = good.find_first_of(kDigits, end);
  }
}

// Content comes from outside. Whatever is wrong in a tree costs that part of it and a log line, no more.
TEST(DamagedTemplates, HurtNobody) {
  constexpr float kFrame = 1.0f / 30;
  ClientInScene application{"Gallery"};
  application.frame(kFrame);
  engine::World& world = application.world();
  int opened = 0;
  for (const std::string folder : {"ui", "windows", "things"}) {
    for (const std::string& file : engine::listFiles(CLIENT_CONTENT "/builtin/" + folder, "*.json")) {
      const std::string whole = engine::readFile(CLIENT_CONTENT "/builtin/" + folder + "/" + file).value_or("");
      const auto attempt = [&](const std::string& text) {
        engine::JsonDocument document;
        if (!document.parse(text)) return;  // refused as a whole, which JSON's own tests show
        const engine::LogCapture log;
        engine::SceneObject* stored = engine::readTemplate(world, text, "damaged");
        if (stored == nullptr) return;
        ++opened;
        const engine::Ref<engine::SceneObject> object = world.clone(*stored, &engine::UiRoot::first()->object());
        application.frame(kFrame);
        if (object) object->destroyNow();
        stored->destroyNow();
      };
      engine::forMutations(whole, 200, attempt);
      forWildNumbers(whole, attempt);
    }
  }
  EXPECT_GT(opened, 500);
}

}  // namespace
}  // namespace client
