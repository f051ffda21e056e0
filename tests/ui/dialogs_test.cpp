/*
 * Drives the game's popups through the window manager as a player would, by taps, the back key and
 * passing time. Callbacks made by noting() and the sounds played end up in one record, so each
 * comparison with takeHeard() checks what happened and also in which order. The tests cover the
 * plain dialogs, their refusal and waiting rules, and custom popups with their own buttons and
 * timers.
 */
#include "engine/ui/sprite_widget.h"
#include "engine/ui/toggle.h"
#include "tests/ui/window_scene.h"
#include "ui/windows/panel_popup_custom.h"

namespace client {
namespace {

class DialogsTest : public WindowScene {
 protected:
  bool open(ePopupType type, const std::string& text) {
    return windows().OpenDialogPopup(type, text, {}, noting(text + ":yes"), noting(text + ":no"));
  }
};

// Three rules lie in the table. The answer's function runs before the closing sound, which is
// sound2 for "Button_Yes" and sound3 for "Button_No" and the back key. A dialog destroyed from
// outside still calls its function, yes for an OK dialog and no for a yes/no one, but without a
// closing sound. A choice calls neither function unless a button is tapped.
TEST_F(DialogsTest, EveryKindCallsItsFunctionOnce) {
  struct Case {
    ePopupType type;
    eWindow window;
    const char* answer;
    const char* heard;
    bool choice = false;
  };
  const Case cases[] = {
      {ePopupType::Popup_OK, eWindow::DialogueOK, "Button_Yes", "sound0 a:yes sound2"},
      {ePopupType::Popup_OK, eWindow::DialogueOK, "Escape", "sound0 a:yes sound3"},
      {ePopupType::Popup_OK, eWindow::DialogueOK, "destroyed", "sound0 a:yes"},
      {ePopupType::Popup_OK_2, eWindow::DialogueOK2, "Button_Yes", "sound0 a:yes sound2"},
      {ePopupType::Popup_Yesno, eWindow::DialogueYesno, "Button_Yes", "sound0 a:yes sound2"},
      {ePopupType::Popup_Yesno, eWindow::DialogueYesno, "Button_No", "sound0 a:no sound3"},
      {ePopupType::Popup_Yesno, eWindow::DialogueYesno, "Escape", "sound0 a:no sound3"},
      {ePopupType::Popup_Yesno, eWindow::DialogueYesno, "destroyed", "sound0 a:no"},
      {ePopupType::Popup_Yesno, eWindow::DialogueYesno, "Button_No", "sound0 a:no sound3", true},
      {ePopupType::Popup_Yesno, eWindow::DialogueYesno, "Escape", "sound0 sound3", true},
      {ePopupType::Popup_Yesno, eWindow::DialogueYesno, "destroyed", "sound0", true},
  };
  for (const Case& c : cases) {
    // OpenChoice makes its own kind of dialog, so for these cases the type in the table isn't
    // used.
    ASSERT_TRUE(c.choice ? windows().OpenChoice(1, noting("a:yes"), noting("a:no")) : open(c.type, "a"));
    const std::string answer = c.answer;
    if (answer == "Escape") {
      pressBack();
    } else if (answer == "destroyed") {
      EXPECT_TRUE(windows().CloseDialoguePopup(false));
    } else {
      tapOn(c.window, answer);
    }
    step();
    EXPECT_EQ(takeHeard(), c.heard) << c.answer;
  }
}

// Fingers 0 and 1 are on yes and finger 2 is on no. All go down in one frame and up in the next,
// so the dialog gets three taps before it can be gone. The first one wins.
TEST_F(DialogsTest, TwoFingersInOneFrameGiveOneAnswer) {
  windows().OpenDialogPopup(ePopupType::Popup_Yesno, "Buy?", {}, noting("yes"), noting("no"));
  step(1);
  takeHeard();
  const engine::SceneObject* dialogue = windows().GetWindow(eWindow::DialogueYesno);
  const auto at = [&](const char* button) { return engine::Vec2(dialogue->find(button)->position()) * 360.0f; };
  const engine::Vec2 places[] = {at("Button_Yes"), at("Button_Yes"), at("Button_No")};
  for (const auto phase : {engine::InputEvent::Type::FingerDown, engine::InputEvent::Type::FingerUp}) {
    for (int finger = 0; finger < 3; ++finger) input.add({phase, finger, pixels(places[finger])});
    step();
  }
  EXPECT_EQ(takeHeard(), "yes sound2");
}

TEST_F(DialogsTest, ASecondOneIsRefusedEvenFromWithinAnAnswer) {
  windows().OpenBuyPopup(1);
  ASSERT_TRUE(windows().OpenDialogPopup(ePopupType::Popup_OK, "first", "small",
                                        [this] { note(open(ePopupType::Popup_OK, "third") ? "opened" : "refused"); }));
  EXPECT_FALSE(windows().GetWindow(eWindow::Buy));
  windows().OpenBuyPopup(1);
  EXPECT_FALSE(open(ePopupType::Popup_Yesno, "second"));
  EXPECT_FALSE(open(ePopupType::Popup_None, "none"));
  EXPECT_FALSE(windows().GetWindow(eWindow::Buy));  // gone also for a refused one
  EXPECT_EQ(textAt(eWindow::DialogueOK, "Window/MainDesc"), "first");
  EXPECT_EQ(textAt(eWindow::DialogueOK, "Window/Desc"), "small");
  EXPECT_EQ(textAt(eWindow::DialogueOK, "Button_Yes/Price"), "20100001");

  // Both calls report true although the dialog is still there, so true doesn't mean that it has
  // closed.
  EXPECT_TRUE(windows().CloseDialoguePopup(true));  // an OK dialog stays
  EXPECT_TRUE(windows().CloseForBack());
  EXPECT_TRUE(windows().GetWindow(eWindow::DialogueOK));
  takeHeard();
  tapOn(eWindow::DialogueOK, "Button_Yes");
  EXPECT_EQ(takeHeard(), "refused sound2");
}

// An internet dialog that finds another one open isn't refused but waits, and opens in a step
// after that one is answered. When "retry" asks for the next one from within its own answer, that
// one waits too, which is why sound0 comes last.
TEST_F(DialogsTest, TheOnlyWayOnWaitsForItsTurn) {
  open(ePopupType::Popup_Yesno, "a");
  WindowManager::OpenDialogPopup_Internet([this] {
    note("retry");
    WindowManager::OpenDialogPopup_Internet(noting("again"));  // it failed at once
  });
  EXPECT_FALSE(windows().GetWindow(eWindow::DialogueOK));
  pressBack();
  step();
  EXPECT_EQ(textAt(eWindow::DialogueOK, "Window/MainDesc"), "20200015");
  takeHeard();
  pressBack();
  step();
  EXPECT_EQ(takeHeard(), "retry sound3 sound0");

  // Cleared away, also what waits never comes.
  WindowManager::OpenDialogPopup_SessionError();
  EXPECT_TRUE(windows().ClearAll());
  step();
  step();
  // The open dialog is destroyed, so its function runs without a closing sound. The session error
  // waited behind it and is dropped: there is no sound0.
  EXPECT_EQ(takeHeard(), "again");
  EXPECT_FALSE(windows().GetWindow(eWindow::DialogueOK));
}

TEST_F(DialogsTest, ACustomPopupFitsItsButtonsAndText) {
  struct Case {
    std::string message;
    std::size_t buttons;
    // A height of 0 stands for one that the text decides.
    engine::Vec2 background;
  };
  const std::string line = "A line of text that is as long as the label is wide";
  for (const Case& c : {Case{"Short", 1, {520, 350}}, Case{"Short", 3, {650, 350}},
                        Case{line + line + line + line + line, 3, {650, 0}}}) {
    const Panel_PopupCustom* popup =
        windows().OpenCustomPopup(c.message, {}, std::vector<PopupCustomButtonData>(c.buttons));
    ASSERT_TRUE(popup);
    const auto* label = popup->object().find<engine::Label>("Window/Label_Message");
    // 260 is what the background has beyond the label, and 350 its least height. A label up to 90
    // high therefore leaves it at 350.
    const float height = std::max(350.0f, label->size().y + 260);
    const engine::Vec2 size = popup->object().find<engine::SpriteWidget>("Window/Sprite_Background")->size();
    EXPECT_EQ(size, engine::Vec2(c.background.x, height)) << c.message;
    // Makes sure that the long message really outgrew the least height; otherwise the comparison
    // above would prove nothing about growing.
    EXPECT_EQ(size.y == 350, c.background.y == 350);
  }
}

TEST_F(DialogsTest, ACustomPopupsButtonsPressThemselvesAndHearTheBackKey) {
  windows().OpenCustomPopup("Go on?", {},
                            {{.m_funcOnButton = noting("left"), .m_bOnBackAction = true},
                             {.m_funcOnButton = noting("right"), .m_bOnBackAction = true}},
                            noting("gone"));
  takeHeard();
  pressBack();
  // Both buttons listen to the back key, but only the first one acts.
  EXPECT_EQ(takeHeard(), "sound1 left");
  EXPECT_TRUE(windows().GetWindow(eWindow::Custom));  // it animates out
  pressBack();
  EXPECT_EQ(takeHeard(), "");  // one answer is enough
  for (int i = 0; i < 20; ++i) step();
  EXPECT_EQ(takeHeard(), "gone");
  EXPECT_FALSE(windows().GetWindow(eWindow::Custom));

  const Panel_PopupCustom* popup = windows().OpenCustomPopup(
      "Wait", {}, {{.m_funcOnButton = noting("time is over"), .m_fAutoActionTime = 1.5f}}, noting("gone"));
  const auto* timer =
      popup->object().getBelow<PopupCustomButton>()->object().find<engine::Label>("Group_Timer/Label_Timer");
  // The label drops fractions: 1.5 seconds show as "1", and the last 0.25 as "0" before the button
  // acts.
  EXPECT_EQ(timer->text(), "1");
  takeHeard();
  windows().OnEscape();  // isn't meant for it
  // 5 * 0.25 = 1.25 of the 1.5 seconds. Quarters have no rounding error in a float, so the sixth
  // step meets 0 exactly.
  for (int i = 0; i < 5; ++i) step(0.25f);
  EXPECT_EQ(timer->text(), "0");
  EXPECT_EQ(takeHeard(), "");
  step(0.25f);  // lands exactly on 0
  EXPECT_EQ(takeHeard(), "sound1 time is over");

  // A new one ends it at once.
  windows().OpenCustomPopup("Next", {}, {});
  // The old popup had been pressed and was still on its way out. Its end function runs before the
  // new one's sounds.
  EXPECT_EQ(takeHeard(), "gone sound1 sound0");
}

}  // namespace
}  // namespace client
