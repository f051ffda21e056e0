/*
 * Starts the client where no file can be written and answers the dialogs that follow. The notice
 * about saving must come first and once only, and must not swallow the question about a newer
 * client.
 */
#include <gtest/gtest.h>

#include "app/application.h"
#include "engine/core/log.h"
#include "engine/scene/scene_object.h"
#include "engine/scene/world.h"
#include "shell/server_info/server_info.h"
#include "tests/until.h"
#include "ui/window_manager.h"
#include "ui/windows/dialogue_popup.h"

namespace client {
namespace {

TEST(EntryTest, WhereNothingCanBeSavedThePlayerHearsOfItOnceAndGoesOn) {
  const engine::LogCapture quiet;
  Application application({.options = {.offscreen = true, .scene = "Entry"},
                           .content = CLIENT_CONTENT,
                           .files = "/dev/null",
                           .window = false,
                           .sound = false,
                           .clock = engine::Clock::Source::Manual});
  // Plays the servers' answer by setting the static fields directly. It is called again later
  // because "Yes" starts the asking anew.
  const auto offerUpdate = [] {
    constexpr int kNewerExists = 2;
    ServerInfo::ms_bCDNLoaded = true;
    ServerInfo::ms_iOpen = 1;
    ServerInfo::ms_iVersionCheck = kNewerExists;
  };
  offerUpdate();
  // The next dialog; answers its kind and presses its first button.
  const auto press = [&application] {
    const auto isOpen = [] {
      return WindowManager::IsShown(eWindow::DialogueOK) || WindowManager::IsShown(eWindow::DialogueYesno);
    };
    // End stands for "no dialog came" and equals neither expected kind, so a missing dialog fails
    // the test instead of hanging it.
    if (!happensWithin(3, 0.1f, isOpen, [&] { application.frame(0.1f); })) return eWindow::End;
    const eWindow kind = WindowManager::IsShown(eWindow::DialogueOK) ? eWindow::DialogueOK : eWindow::DialogueYesno;
    WindowManager::GetWindow(kind)->get<DialoguePopup>()->OnButtonYes();
    return kind;
  };
  EXPECT_EQ(press(), eWindow::DialogueOK);
  EXPECT_EQ(press(), eWindow::DialogueYesno) << "the question about the newer client is lost";

  offerUpdate();  // the answer was "Yes": the servers are asked again
  // An OK dialog here would mean that the saving notice was shown a second time.
  EXPECT_EQ(press(), eWindow::DialogueYesno) << "told again";
}

}  // namespace
}  // namespace client
