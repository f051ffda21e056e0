/*
 * Drives the window manager as the game does, through its open and close calls, the back key and
 * taps, and reads the outcome from the windows shown and from a log of sounds and callbacks. The
 * log is emptied by takeHeard, so a test calls it before the step it wants to observe. Together
 * the tests fix the order in which windows close, which of them hold the back key, what happens to
 * a refused or lost window, and when a closed one may be opened again.
 */
#include "ui/window_manager.h"

#include "engine/device/local_notices.h"
#include "tests/ui/window_scene.h"
#include "ui/data_loading_popup.h"

namespace client {
namespace {

class WindowManagerTest : public WindowScene {
 protected:
  // Lists the shown windows in the order of eWindow, whatever order they were opened in.
  std::string openWindows() {
    std::string names;
    for (int i = 0; i < kWindowCount; ++i) {
      const auto kind = static_cast<eWindow>(i);
      if (windows().IsShown(kind)) names += std::string(names.empty() ? "" : " ") + RowOf(kind).strName;
    }
    return names;
  }
};

TEST_F(WindowManagerTest, TheBackKeyClosesOneWindowAPressInItsOrder) {
  windows().OpenPetAction(nullptr);
  windows().OpenInventory();
  windows().OpenEventPopup("about:blank", {});
  windows().OpenMMOFriend();
  windows().OpenRankingPopup(false);
  windows().OpenDialogPopup(ePopupType::Popup_OK, "Hello", {});
  windows().OpenProfile(7, "Mina");
  windows().SetEscapeFunc(noting("escape"));
  takeHeard();

  // The escape function comes before the windows and is used up by one press. The next press
  // closes the message, although the profile was opened after it. From there each press removes
  // the first name of the list, and with nothing left to close the question whether to quit
  // appears.
  pressBack();
  EXPECT_EQ(takeHeard(), "escape");
  for (const char* left :
       {"profilePopup rankingPopup friendPopup eventPopup inventoryPopup petActionPopup",
        "rankingPopup friendPopup eventPopup inventoryPopup petActionPopup",
        "friendPopup eventPopup inventoryPopup petActionPopup", "eventPopup inventoryPopup petActionPopup",
        "inventoryPopup petActionPopup", "petActionPopup", "", "yesnoPopup"}) {
    pressBack();
    EXPECT_EQ(openWindows(), left);
  }
  EXPECT_EQ(textAt(eWindow::DialogueYesno, "Window/MainDesc"), "20200001");
  tapOn(eWindow::DialogueYesno, "Button_Yes");
  EXPECT_TRUE(world.quitting());
}

TEST_F(WindowManagerTest, WhatMustBeAnsweredHoldsTheBackKey) {
  windows().SetEscapeFunc(noting("escape"));
  // A press that gets through would call the escape function and leave a note. As that function
  // serves one press, hearing it at the end also shows that none of the presses before has reached
  // it.
  const auto pressedInVain = [this] {
    takeHeard();
    pressBack();
    return takeHeard().empty();
  };
  // Disabling is counted: after two calls one EnableEscape isn't enough. The third EnableEscape
  // further down is one too many and must do no harm.
  windows().DisableEscape();
  windows().DisableEscape();
  windows().EnableEscape();
  EXPECT_TRUE(pressedInVain());
  windows().EnableEscape();
  windows().EnableEscape();

  DataLoadingPopup::ShowLoadingIcon(true, false);
  EXPECT_TRUE(pressedInVain());
  DataLoadingPopup::ShowLoadingIcon(false);
  for (const eWindow kind : {eWindow::Policy, eWindow::Notification, eWindow::Waiting, eWindow::Continue}) {
    if (kind == eWindow::Policy) windows().OpenPolicyPopup({});
    if (kind == eWindow::Notification) windows().OpenNotificationPopup({});
    if (kind == eWindow::Waiting) windows().OpenWaitingPopup();
    if (kind == eWindow::Continue) windows().OpenContinuePopup(1, {}, {});
    EXPECT_TRUE(pressedInVain()) << RowOf(kind).strName;
    // That it can still be closed shows that the press has left the window open.
    EXPECT_TRUE(windows().CloseWindow(kind, false));
  }
  pressBack();
  EXPECT_EQ(takeHeard(), "escape");
}

TEST_F(WindowManagerTest, OneWindowOfAKindIsOpenAtATime) {
  EXPECT_TRUE(windows().OpenRankingPopup(true));
  EXPECT_FALSE(windows().OpenRankingPopup(true));
  // One sound for two calls: the refused second opening is silent, as is the second closing below.
  EXPECT_EQ(takeHeard(), "sound0");
  EXPECT_TRUE(windows().CloseRankingPopup(true));
  EXPECT_FALSE(windows().CloseRankingPopup(true));
  EXPECT_EQ(takeHeard(), "sound1");
  // This kind may return within the same frame, unlike the fishing result that follows.
  EXPECT_TRUE(windows().OpenRankingPopup(true));

  // A result is forgotten only at the frame's end.
  EXPECT_TRUE(windows().OpenFishingResult(1, {}));
  EXPECT_TRUE(windows().CloseFishingResult(false));
  EXPECT_FALSE(windows().OpenFishingResult(1, {}));
  step();
  EXPECT_TRUE(windows().OpenFishingResult(1, {}));

  // Opened later, another window takes the settings away.
  EXPECT_TRUE(windows().OpenSettingWindow());
  EXPECT_TRUE(windows().OpenItemBuyPopup(80));
  EXPECT_FALSE(windows().GetWindow(eWindow::Setting));
}

TEST_F(WindowManagerTest, AKindWithoutATemplateIsRefused) {
  world.templates().setSource([](const std::string&) -> std::optional<std::string> { return std::nullopt; });
  takeHeard();
  EXPECT_FALSE(windows().OpenMMOFriend());
  EXPECT_FALSE(windows().OpenWaitingPopup());
  EXPECT_FALSE(windows().OpenInputPopup());
  EXPECT_FALSE(windows().OpenDialogPopup(ePopupType::Popup_OK, "Hello", {}));
  // The callback runs although the window never opened, so a caller who waits for the closing
  // isn't left waiting. No sound is heard for any of the refused windows.
  EXPECT_FALSE(windows().OpenEventPopup("about:blank", noting("closed")));
  EXPECT_EQ(takeHeard(), "closed");
}

// As a library above the interface has it: with an open operation of its own.
class Panel_Above : public WindowBase {
 public:
  // Open knows only WindowBase and comes in here, while OpenAs hands the panel itself to a
  // function that may call OpenAbove directly. Both ways end in m_lID.
  void OpenWindow(const WindowArguments& kArguments) override { OpenAbove(kArguments.lID); }
  void OpenAbove(std::int64_t lID) { m_lID = lID; }

  std::int64_t m_lID = 0;
};

TEST_F(WindowManagerTest, AWindowOfAnyKindMayStandAboveTheInterface) {
  engine::registerClasses<Panel_Above>();
  world.templates().setSource([](const std::string&) { return std::optional<std::string>(R"({"Panel_Above": {}})"); });
  for (const eWindow kind : {eWindow::Ranking, eWindow::FishingInfo, eWindow::Feed}) {
    const WindowRow& row = RowOf(kind);
    SCOPED_TRACE(row.strName);
    takeHeard();
    auto* window = windows().OpenAs<Panel_Above>(kind, [this](Panel_Above& above) {
      above.OpenAbove(7);
      note("set up");
    });
    ASSERT_TRUE(window);
    EXPECT_EQ(window->m_lID, 7);
    // The window is set up before its sound plays.
    EXPECT_EQ(takeHeard(), "set up sound" + std::to_string(static_cast<int>(row.eOpenSound)));
    EXPECT_TRUE(windows().CloseWindow(kind, false));
    // Lets the frame end, since some kinds can't be opened again before that.
    step();
    WindowBase* again = windows().Open(kind, {.lID = 8});
    ASSERT_TRUE(again);
    EXPECT_EQ(again->object().get<Panel_Above>()->m_lID, 8);
  }
}

TEST_F(WindowManagerTest, ScreensAreKeptAndShownAgain) {
  WindowBase* feed = windows().OpenMMOFeed();
  EXPECT_TRUE(windows().CloseMMOFeed(true));
  EXPECT_FALSE(windows().IsShown(eWindow::Feed));
  // The same pointer comes back: closing has only hidden the screen.
  EXPECT_EQ(windows().OpenMMOFeed(8), feed);
  EXPECT_EQ(takeHeard(), "sound19 sound20 sound19");

  // The two bags take turns.
  windows().OpenPetInventory();
  takeHeard();
  windows().ToggleInventory();
  EXPECT_FALSE(windows().IsShown(eWindow::PetInventory));
  EXPECT_TRUE(windows().GetInventory(false));
  // The flag of GetInventory tells the bags apart, true standing for the pets' one.
  windows().ToggleInventory();
  EXPECT_FALSE(windows().GetInventory(false));
  EXPECT_TRUE(windows().GetInventory(true));
}

TEST_F(WindowManagerTest, AShopLeadsCameraAndStick) {
  windows().OpenItemShop(1, {});
  EXPECT_EQ(takeHeard(), "sound0 zoom4 no-stick");
  // With a shop already open there is no second sound or zoom; only the stick is switched off
  // again.
  windows().OpenItemShop(2, {});
  EXPECT_EQ(takeHeard(), "no-stick");
  windows().CloseItemShop(true);
  EXPECT_EQ(takeHeard(), "restored stick sound1");
  // There is no pet shop to close, yet the zoom is restored all the same.
  EXPECT_FALSE(windows().ClosePetShop(true));
  EXPECT_EQ(takeHeard(), "restored");
}

TEST_F(WindowManagerTest, WindowsGoWithTheirScene) {
  world.setSceneBuilder([](engine::World&, const std::string&) { return true; });
  // Nobody answers this message. Its callback must run nevertheless when the scene takes the
  // window away.
  windows().OpenDialogPopup(ePopupType::Popup_OK, "Gone", {}, noting("ok"));
  windows().OpenWaitingPopup();
  takeHeard();
  world.loadScene("Next");
  step();
  EXPECT_EQ(takeHeard(), "ok");
  EXPECT_FALSE(windows().GetWindow(eWindow::Waiting));
  EXPECT_FALSE(windows().CloseForBack());      // the lost message holds nothing back
  EXPECT_FALSE(windows().OpenWaitingPopup());  // until the new scene has told its interface root
}

class Notices : public engine::LocalNotices {
 public:
  // Writes time and id, so that the order of sending and cancelling can be read from the log.
  void send(const std::string&, const engine::LocalNotice& notice) override {
    log += notice.time.format("HH:mm") + "/" + std::to_string(notice.id) + " ";
  }
  void cancel(int id) override { log += "cancel" + std::to_string(id) + " "; }
  std::string log;
};

TEST_F(WindowManagerTest, TheWorkbookWaitsForItsTime) {
  // It is handed to nobody: that it exists is enough for the window manager to reach it.
  Notices notices;
  world.clock().setUtcOffset(9 * 3600);
  world.clock().setUtcNow(*engine::DateTime::parse("2021-06-01 12:00:00"));
  RecvGlobalData& data = RecvGlobalData::Instance();
  engine::JsonDocument now;
  ASSERT_TRUE(now.parse("\"2021-06-01 12:00:00\""));
  data.SetServerTime(now.root());
  data.m_dateWorkbookSolvingTime = *engine::DateTime::parse("2021-06-01 13:30:00");

  // With -1 the workbook is refused without a word, with 0 a message names the time it opens.
  workbookActive = -1;
  EXPECT_FALSE(windows().OpenMMOWorkbook(true, 1));
  EXPECT_FALSE(windows().GetWindow(eWindow::DialogueOK));
  workbookActive = 0;
  EXPECT_FALSE(windows().OpenMMOWorkbook(true, 1));
  // The solving time of 13:30 is UTC and is shown with the offset of nine hours, as 22:30. The
  // notice below is set a minute later, at 22:31.
  EXPECT_EQ(textAt(eWindow::DialogueOK, "Window/MainDesc"), "20200176 2021.06.01 22:30");

  workbookActive = 1;
  EXPECT_TRUE(windows().OpenMMOWorkbook(true, 1));
  EXPECT_TRUE(windows().CloseMMOWorkbook(false));
  EXPECT_EQ(notices.log, "cancel1001 22:31/1001 ");
  // With notices switched off the old one is still cancelled, but no new one is sent.
  preferences.setInt("Notification", 0);
  EXPECT_TRUE(windows().OpenMMOWorkbook(true, 1));
  EXPECT_TRUE(windows().CloseMMOWorkbook(false));
  EXPECT_EQ(notices.log, "cancel1001 22:31/1001 cancel1001 ");
}

}  // namespace
}  // namespace client
