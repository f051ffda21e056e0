#include <gtest/gtest.h>

#include <algorithm>
#include <iterator>
#include <memory>
#include <string>

#include "engine/graphics/window.h"
#include "engine/scene/world.h"
#include "engine/ui/event_system.h"
#include "lobby/mini_video_player.h"
#include "shell/fade_scene.h"
#include "tests/client_in_scene.h"
#include "ui/data_loading_popup.h"
#include "ui/window_manager.h"

namespace client {
namespace {

using engine::Vec2;

// A scene with all that can be touched in it, on a screen that is so many pixels wide.
struct Scene {
  explicit Scene(const char* name, int width = 1280) : application(name, width) { run(60); }

  void run(int frames) {
    for (int i = 0; i < frames; ++i) application.frame(1.0f / 30);
  }
  // The first thing that a finger reaches anywhere on the screen of which this isn't true; "" where there is none.
  template <class Condition>
  std::string findLeak(Condition covers) {
    for (float y = 0.02f; y < 1; y += 0.06f) {
      for (float x = 0.02f; x < 1; x += 0.06f) {
        const Vec2 place = engine::screenSize() * Vec2(x, y);
        const engine::SceneObject* met = engine::EventSystem::current().interfaceAt(application.world(), place);
        if (met == nullptr || !covers(*met)) return met ? met->path() : "the world";
      }
    }
    return {};
  }

  ClientInScene application;
};

class CoveringTest : public testing::TestWithParam<int> {
 protected:
  static bool open(eWindow eKind) {
    WindowManager& windows = *WindowManager::Instance();
    if (eKind == eWindow::Waiting) return windows.OpenWaitingPopup();
    if (eKind == eWindow::Setting) return windows.OpenSettingWindow();
    constexpr std::int32_t kScroll = 140004;
    return windows.Open(eKind, {.kItem = std::make_shared<MMOItemObject>(MMOItemObject{.m_iItemID = kScroll})});
  }
};

// Beside these windows the village can still be touched. All others keep every touch from it as soon as they open,
// also when they are opened again. While the sheet that asks to wait is there, nothing else can be touched.
constexpr eWindow kBeside[] = {eWindow::FishingResult, eWindow::ItemShop,  eWindow::PetShop, eWindow::Inventory,
                               eWindow::PetInventory,  eWindow::PetAction, eWindow::Setting};

TEST_P(CoveringTest, WindowsCoverFromTheirFirstMoment) {
  Scene village("Village", GetParam());
  WindowManager& windows = *WindowManager::Instance();
  const auto waits = [](const engine::SceneObject& met) { return met.getAbove<DataLoadingPopup>() != nullptr; };
  const auto covers = [&windows, &waits](const engine::SceneObject& met) {
    const engine::SceneObject* waiting = windows.GetWindow(eWindow::Waiting);  // it has no component of its own
    return met.getAbove<WindowBase>() || waits(met) || (waiting && met.isBelow(*waiting));
  };
  for (int i = 0; i < 2 * kWindowCount; ++i) {
    const auto kind = static_cast<eWindow>(i / 2);
    if (kind == eWindow::DataLoading) continue;
    const bool beside = std::ranges::find(kBeside, kind) != std::end(kBeside);
    SCOPED_TRACE(RowOf(kind).strName);
    ASSERT_TRUE(open(kind));
    EXPECT_TRUE(beside || village.findLeak(covers).empty());
    DataLoadingPopup::ShowLoadingIcon(true);
    EXPECT_EQ(village.findLeak(waits), "");
    village.run(1);
    EXPECT_EQ(village.findLeak(waits), "");
    DataLoadingPopup::ShowLoadingIcon(false);
    for (int frame = 0; frame < 10 && !beside && windows.IsShown(kind); ++frame, village.run(1)) {
      EXPECT_EQ(village.findLeak(covers), "") << frame;
    }
    windows.CloseWindow(kind, false);
    windows.CloseDialoguePopup(false);
    village.run(10);
  }
}

INSTANTIATE_TEST_SUITE_P(Screens, CoveringTest, testing::Values(960, 1280));

TEST(CurtainTest, NothingIsTouchedBehindAClosingCurtain) {
  for (const char* name : {"Village", "CharacterCreation"}) {
    Scene scene(name);
    auto* curtain = scene.application.world().findFirst<FadeScene>(engine::Include::Inactive);
    ASSERT_TRUE(curtain) << name;
    curtain->SetFade(false, {});
    scene.run(1);
    const auto covers = [curtain](const engine::SceneObject& met) { return met.isBelow(curtain->object()); };
    EXPECT_EQ(scene.findLeak(covers), "") << name;
  }
}

TEST_P(CoveringTest, NothingIsTouchedBehindAFilm) {
  Scene lobby("Lobby", GetParam());
  MiniVideoPlayer* player = MiniVideoPlayer::Instance();
  ASSERT_TRUE(player);
  player->Play(0, true);
  const auto covers = [player](const engine::SceneObject& met) { return met.isBelow(player->object()); };
  for (int frame = 0; frame < 3; ++frame, lobby.run(1)) EXPECT_EQ(lobby.findLeak(covers), "") << frame;
}

}  // namespace
}  // namespace client
