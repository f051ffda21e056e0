/*
 * Opens the emoji, speech and action pickers by their buttons and checks when they close and what
 * a choice sends. The three share the rule that only one is open, so the fixture reads them all at
 * once. The robot's "run" commands carry the timing: choices closer than a second, and the three
 * seconds without use after which a picker closes.
 */
#include "engine/ui/input_field.h"
#include "engine/ui/sprite_widget.h"
#include "tests/village/hud/hud_scene.h"
#include "ui/window_manager.h"
#include "village/hud/mmo_action_box.h"
#include "village/signs/mmo_emoji_box.h"
#include "village/signs/mmo_speech_box.h"

namespace client {
namespace {

using message::Emoticon;
using enum Protocol;

class PickersTest : public HudScene {
 protected:
  PickersTest() { open(); }
  // Each open picker adds its name, so two at a time would show up as "emoji speech " and fail the
  // comparison.
  static std::string shown() {
    return std::string(MMOEmojiBox::Instance()->IsActive() ? "emoji " : "") +
           (MMOSpeechBox::Instance()->IsActive() ? "speech " : "") +
           (MMOActionBox::Instance()->IsActive() ? "action " : "");
  }
};

TEST_F(PickersTest, OneOfThemIsOpenUntilAnythingElseIsTouched) {
  EXPECT_EQ(shown(), "");
  play("tap Group_Buttons/Emoji\nrun 0.4\nshot emoji");
  EXPECT_EQ(shown(), "emoji ");
  play("tap Group_Buttons/Speech\nrun 0.4\nshot speech");
  EXPECT_EQ(shown(), "speech ");
  play("tap Group_Buttons/Action\nrun 0.4\nshot action");
  EXPECT_EQ(shown(), "action ");
  // The button that opened a picker closes it, too.
  play("tap Group_Buttons/Action\nrun 0.4\ngone ActionBox/Window");
  EXPECT_EQ(shown(), "");
  // Nine seconds are far beyond the closing time, which starts only with a choice.
  play("tap Group_Buttons/Emoji\nrun 9");
  EXPECT_EQ(shown(), "emoji ") << "nothing was chosen yet";
  play("tap 500,400\nrun 0.1");
  EXPECT_EQ(shown(), "");
}

TEST_F(PickersTest, TheBackKeyClosesWhatIsOpenFirst) {
  for (const char* picker : {"Emoji", "Speech", "Action"}) {
    play("tap Group_Buttons/" + std::string(picker) + "\nrun 0.4\nkey Escape\nrun 0.4");
    EXPECT_EQ(shown(), "");
  }
  const auto& input = *hud->find<engine::InputField>("ChatBox/Input");
  const auto& chat = *hud->find<engine::SpriteWidget>("ChatBox/Sprite_BG");
  const int low = chat.height();
  // The selected field makes the chat box high, so the box counts as something open. Escape first
  // leaves it and keeps the draft, and only the next Escape asks about quitting.
  play("tap ChatBox/Input\ntype \"half\"\nrun 0.1");
  EXPECT_GT(chat.height(), low);
  play("key Escape\nrun 0.1");
  EXPECT_EQ(chat.height(), low);
  EXPECT_FALSE(input.selected());
  EXPECT_EQ(input.text(), "half") << "unsent";
  EXPECT_FALSE(WindowManager::IsShown(eWindow::DialogueYesno));
  play("key Escape\nwait \"Do you want to quit?\"");
}

TEST_F(PickersTest, AChoiceASecondIsSent) {
  meetBen();
  // Measured from the first choice, 02 comes after 0.5 seconds and is dropped, while 05 comes
  // after 1.2 and is sent. Ben therefore gets 7 and then 5, each as an emoticon and as a chat
  // text.
  play("tap Group_Buttons/Emoji\nrun 0.3\ntap Grid/07\nrun 0.5\ntap Grid/02\nrun 0.7\ntap Grid/05");
  EXPECT_EQ(ben->expect<Emoticon>(CLIENT_EMOTICON_ACK).emoticon, 7);
  EXPECT_EQ(benHears(), "\\Emoji\\07");
  EXPECT_EQ(ben->expect<Emoticon>(CLIENT_EMOTICON_ACK).emoticon, 5);
  EXPECT_EQ(benHears(), "\\Emoji\\05");
  play("tap Group_Buttons/Speech\nrun 0.3\ntap \"Follow me!\"");
  // The one-second limit between emojis doesn't hold back a phrase.
  EXPECT_EQ(benHears(), "\\Chat\\20500022") << "at once, though the last choice is young";
  // What comes back shows in the chat.
  play("gone SpeechBox/Window\nwait \"Follow me!\"");
}

TEST_F(PickersTest, ItClosesWhenTheLastChoiceOrScrollingIsThreeSecondsOld) {
  // Scrolling begins 2.5 seconds after the choice and starts the three seconds again. So the
  // picker is still open after five seconds, and two more close it.
  play("tap Group_Buttons/Emoji\nrun 0.3\ntap Grid/07\nrun 2.5\ndrag 950,300 950,380\nrun 2.5");
  EXPECT_EQ(shown(), "emoji ");
  play("run 2");
  EXPECT_EQ(shown(), "");
}

}  // namespace
}  // namespace client
