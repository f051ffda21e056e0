/*
 * Times WidgetUpdate::run on a page of 1,000 boxes with a label in each, when 100 of these widgets
 * change and when none do. Page builds the widgets and runs a first update, so the loops start
 * from a finished page. Beside it, ImGui builds a like page in each frame, and TextLayout breaks a
 * long text into lines.
 */
#include <benchmark/benchmark.h>
#include <imgui.h>

#include <string>
#include <vector>

#include "engine/files/files.h"
#include "engine/graphics/window.h"
#include "engine/scene/world.h"
#include "engine/ui/classes.h"
#include "engine/ui/label.h"
#include "engine/ui/sprite_widget.h"
#include "engine/ui/ui_camera.h"
#include "engine/ui/ui_root.h"
#include "engine/ui/widget_update.h"

using namespace engine;

namespace {

constexpr int kWidgets = 2000;  // half of them letters, half of them boxes
constexpr int kChanged = 100;

// Equal in length and different in one digit, so a change of text leaves the number of letters as
// it was.
const std::string kNumbers[] = {"1,204 coins", "1,205 coins", "1,206 coins", "1,207 coins"};

struct Page {
  Page() {
    WindowOptions options;
    options.offscreen = true;
    window = Window::open(options);
    registerUiClasses();
    root = world.create("UI");
    root->add<UiRoot>();
    for (int i = 0; i < kWidgets / 2; ++i) {
      SceneObject* object = world.create("widget", root);
      // 25 columns and 40 rows: x from -600 to 600, y from -340 to 323. Steps of 50 and 17 leave
      // gaps of 2 and 1 between boxes of 48 by 16.
      object->setLocalPosition({i % 25 * 50 - 600, i / 25 * 17 - 340, 0});
      boxes.push_back(object->add<SpriteWidget>());
      boxes.back()->setShape("row");
      boxes.back()->setSize({48, 16});
      SceneObject* text = world.create("text", object);
      labels.push_back(text->add<Label>());
      labels.back()->setFontSize(10);
      labels.back()->setOverflow(Overflow::ResizeFreely);
      labels.back()->setText(kNumbers[0]);
    }
    // Takes the cost of the new widgets here, so that the timed runs don't pay for it.
    WidgetUpdate::run();
  }

  // Declared before world and so destroyed after it, with the widgets already gone.
  std::unique_ptr<Window> window;
  World world{Clock::Source::Manual};
  SceneObject* root = nullptr;
  std::vector<SpriteWidget*> boxes;
  std::vector<Label*> labels;
};

void fewChange(benchmark::State& state) {
  Page page;
  std::size_t round = 0;
  for (auto _ : state) {
    ++round;
    for (std::size_t i = 0; i < kChanged / 2; ++i) {
      // Touches labels 0, 20, up to 980. The text differs from the one of the round before: the
      // page starts with number 0 and round 1 sets number 1.
      page.labels[i * 20]->setText(kNumbers[round % 4]);
      // The alpha goes 0.5, 1, 0.5 and so on, so this is a real change in each round too.
      page.boxes[i * 20]->setColor({1, 1, 1, round % 2 ? 0.5f : 1.0f});
    }
    WidgetUpdate::run();
  }
}
BENCHMARK(fewChange)->Name("2,000 widgets, 100 change")->Unit(benchmark::kMicrosecond);

// A toolkit that makes all of its picture anew in each frame.
void madeAnew(benchmark::State& state) {
  ImGui::CreateContext();
  ImGuiIO& io = ImGui::GetIO();
  io.DisplaySize = {1280, 720};
  io.IniFilename = nullptr;
  unsigned char* pixels = nullptr;
  int width = 0, height = 0;
  // Asked for its side effect: it builds the font atlas that NewFrame needs when no renderer
  // backend does so. The pixels aren't used.
  io.Fonts->GetTexDataAsRGBA32(&pixels, &width, &height);
  std::size_t round = 0;
  for (auto _ : state) {
    ++round;
    io.DeltaTime = 0.02f;
    ImGui::NewFrame();
    ImGui::SetNextWindowPos({0, 0});
    ImGui::SetNextWindowSize({1280, 720});
    ImGui::Begin("page", nullptr, ImGuiWindowFlags_NoDecoration);
    for (int i = 0; i < kWidgets / 2; ++i) {
      ImGui::SetCursorPos({static_cast<float>(i % 25 * 50), static_cast<float>(i / 25 * 17)});
      // ImGui derives a button's identity from its label, and most labels here are equal, so the
      // index must tell them apart.
      ImGui::PushID(i);
      // A button is box and letters in one, so 1,000 stand for 2,000 widgets. Every twentieth
      // changes its text, 50 in all.
      ImGui::Button(kNumbers[i % 20 == 0 ? round % 4 : 0].c_str(), {48, 16});
      ImGui::PopID();
    }
    ImGui::End();
    ImGui::Render();
    benchmark::DoNotOptimize(ImGui::GetDrawData());
  }
  ImGui::DestroyContext();
}
BENCHMARK(madeAnew)->Name("2,000 widgets, 100 change/peer")->Unit(benchmark::kMicrosecond);

void nothingChanges(benchmark::State& state) {
  Page page;
  for (auto _ : state) WidgetUpdate::run();
}
BENCHMARK(nothingChanges)->Name("2,000 widgets at rest")->Unit(benchmark::kMicrosecond);

// Strangers write what they like, and as much of it.
void longText(benchmark::State& state) {
  // A piece has 29 bytes in UTF-8 and mixes Latin, an emoji and Thai; 3,449 of them make 100,021
  // bytes.
  std::string text;
  while (text.size() < 100'000) text += "word \U0001F600 \u0e2a\u0e27\u0e31\u0e2a\u0e14\u0e35 ";
  for (auto _ : state) benchmark::DoNotOptimize(TextLayout(text, {.size = 20, .width = 400}));
}
BENCHMARK(longText)->Name("text of 100 kB in lines")->Unit(benchmark::kMillisecond);

}  // namespace
