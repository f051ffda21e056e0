/*
 * Measures the heap in the lobby, walks three times through the other scenes and measures in the
 * lobby again. A scene that keeps memory after it is left shows up as growth.
 */
#include <gtest/gtest.h>
#include <malloc.h>

#include <cstddef>

#include "engine/core/log.h"
#include "engine/scene/world.h"
#include "tests/client_in_scene.h"

namespace client {
namespace {

constexpr const char* kOtherPlaces[] = {"Village",    "MyRoom",           "BigForest",      "FishingArea",
                                        "Playground", "SchoolPlayground", "SchoolHallway1", "SchoolClass1-1",
                                        "Tent",       "Memory",           "Block",          "Shooting",
                                        "Run",        "Sandbox",          "HideSeek",       "CharacterCreation"};

double usedMegabytes() {
  // Blocks from the heap plus those mapped on their own, so large ones count too. Freed memory
  // that the allocator holds back does not.
  const struct mallinfo2 info = mallinfo2();
  return static_cast<double>(info.uordblks + info.hblkhd) / 1e6;
}

// What one scene has used is released once another one stands.
TEST(SceneMemory, TheLobbyTakesNoMoreAfterThreeRoundsThroughAllPlaces) {
  const engine::LogCapture quiet;
  ClientInScene application{"Lobby"};
  const auto visit = [&application](const char* scene) {
    application.world().loadScene(scene);
    // 150 frames of 1/30 second are 5 seconds, in which a scene can open and the one before it can
    // go.
    for (int i = 0; i < 150; ++i) application.frame(1.0f / 30);
    EXPECT_EQ(application.world().activeScene(), scene);
  };
  // Comes before the measurement so that what the lobby itself loads is not taken for growth.
  visit("Lobby");
  const double first = usedMegabytes();
  for (int round = 0; round < 3; ++round) {
    for (const char* scene : kOtherPlaces) visit(scene);
  }
  visit("Lobby");
  // The 20 megabytes are the slack for all 48 visits together, not for each.
  EXPECT_LT(usedMegabytes(), first + 20);
}

}  // namespace
}  // namespace client
