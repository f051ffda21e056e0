/*
 * Measures how long a player waits from leaving the result until the ready screen is open. An
 * offscreen client starts in a test scene and gets an empty answer as the game's data. Each pass
 * rests a while, goes to the lobby, runs frames until the panel is open, and returns to the test
 * scene outside the measured time.
 */
#include <benchmark/benchmark.h>

#include <chrono>
#include <string>
#include <thread>

#include "app/application.h"
#include "engine/core/log.h"
#include "engine/data/json.h"
#include "engine/scene/world.h"
#include "lobby/lobby.h"
#include "lobby/panel_ready.h"
#include "lobby/result_popup.h"
#include "net/web/recv_global_data.h"
#include "tests/own_folder.h"

using namespace client;

namespace {

using Clock = std::chrono::steady_clock;

// As a player waits for it: at 60 frames a second, and with the lobby's pictures no longer in memory.
void returnFromGame(benchmark::State& state) {
  const OwnFolder files;
  const engine::LogCapture quiet;
  Application application({.options = {.offscreen = true, .scene = "TestBed"},
                           .content = CLIENT_CONTENT,
                           .files = files.path,
                           .window = false,
                           .sound = false});
  const auto frame = [&] {
    const Clock::time_point start = Clock::now();
    application.frame(1.0f / 60);
    // Keeps frames at least 16 ms apart, since the wait is measured in real time.
    std::this_thread::sleep_until(start + std::chrono::milliseconds(16));
  };
  Lobby::ms_bFirst = false;
  Lobby::ChoiseGame(0);
  engine::JsonDocument answer;
  answer.parse("{}");
  // Takes the data of the game chosen above, so ChoiseGame() has to come first.
  RecvGlobalData::Instance().GetRecvGameData(Lobby::GetNowGameID())->SetData(answer.root());
  for (auto _ : state) {
    // About half a second of frames before the clock starts, which also follows the scene change
    // of the previous pass.
    for (int i = 0; i < 30; ++i) frame();
    const Clock::time_point start = Clock::now();
    ResultPopup::GoLobby();
    while (!Panel_Ready::Instance || !Panel_Ready::Instance->IsOpen()) frame();
    state.SetIterationTime(std::chrono::duration<double>(Clock::now() - start).count());
    application.world().loadScene("TestBed");
  }
}
BENCHMARK(returnFromGame)
    ->Name("from the result back to the ready screen")
    ->UseManualTime()
    ->Unit(benchmark::kMillisecond)
    ->Iterations(5);

}  // namespace
