/*
 * Times the interface's upkeep: an idle page of widgets, and a chat line whose text changes in
 * each round. Both kinds build an InterfacePage before the state loop, so set-up isn't timed, and
 * end each round with WidgetUpdate. The two chat benchmarks share showLines and differ in the
 * label component that takes the text.
 */
#include <benchmark/benchmark.h>

#include "benches/ui/interface_page.h"
#include "engine/render/camera.h"
#include "engine/ui/label.h"
#include "engine/ui/widget_update.h"
#include "foundation/scene/billboards.h"
#include "net/web/recv_global_data.h"
#include "ui/widgets/emoji_label.h"

using namespace client;

namespace {

// 200 characters, a sixth of them emoji.
std::string chatLine(const char* start) {
  std::string line = start;
  // 2 + 33 * 6 = 200 characters, though 299 bytes in UTF-8, where the emoji takes four.
  for (int i = 0; i < 33; ++i) line += "fish 😀";
  return line;
}
const std::string kLines[] = {chatLine("a "), chatLine("b ")};

void idleFrame(benchmark::State& state) {
  InterfacePage page;
  RecvGlobalData& player = RecvGlobalData::Instance();
  player.m_iHeart = 3;
  player.m_iMaxHeart = 5;
  // 2^30 seconds are some 34 years, so the charge time can't run out while the benchmark runs.
  player.m_iHeartChargeSeconds = 1 << 30;
  player.m_dateLastHeart = player.GetNowTime();
  page.add("windows/TopMenu");
  page.add("windows/TopTitle");
  page.world.create("Camera")->add<engine::Camera>();
  for (int i = 0; i < 50; ++i) {
    page.add("ui/progress_bar");
    page.world.create("Plate")->add<CameraFacingBillboard>();
  }
  for (auto _ : state) {
    page.world.step(1 / 60.0f, 0);
    engine::WidgetUpdate::run();
  }
}
BENCHMARK(idleFrame)->Name("idle frame of bars, countdown, 50 gauges and billboards");

template <class Show>
void showLines(benchmark::State& state, Show show) {
  InterfacePage page;
  engine::SceneObject* line = page.add("ui/chat_line")->find("Label");
  page.world.step(0.02f, 0);
  std::size_t round = 0;
  for (auto _ : state) {
    // The index goes 1, 0, 1, so each round brings a text other than the one before.
    show(*line, kLines[++round % 2]);
    engine::WidgetUpdate::run();
  }
}

void emojiLine(benchmark::State& state) {
  showLines(state, [](const engine::SceneObject& line, const std::string& text) {
    line.get<EmojiLabel>()->SetLabelText(text);
  });
}
BENCHMARK(emojiLine)->Name("chat line of 200 characters with 33 emoji");

// The same text with the font's own emoji.
void plainLine(benchmark::State& state) {
  showLines(state,
            [](const engine::SceneObject& line, const std::string& text) { line.get<engine::Label>()->setText(text); });
}
BENCHMARK(plainLine)->Name("chat line of 200 characters with 33 emoji/peer");

}  // namespace
