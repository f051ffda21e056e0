/*
 * Fills the chat box directly, through the receivers or by typing, and checks its lines, its
 * scroll place, its height and which touches it takes. The box is low at first, and a touch on it
 * makes it high until something else is touched. Several tests depend on that change. Lines are
 * read from the screen's tree, so open() has to come before them.
 */
#include "engine/ui/event_system.h"
#include "engine/ui/input_field.h"
#include "engine/ui/panel.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/sprite_widget.h"
#include "engine/ui/ui_camera.h"
#include "net/socket/message_handlers.h"
#include "net/socket/village_receiver.h"
#include "tests/village/hud/hud_scene.h"
#include "village/hud/mmo_chat_box.h"
#include "village/hud/mmo_chat_box_item.h"

namespace client {
namespace {

class ChatBoxTest : public HudScene {
 protected:
  static MMOChatBox& box() { return *MMOChatBox::Instance(); }
  std::vector<MMOChatBoxItem*> lines() const { return hud->allBelow<MMOChatBoxItem>(); }
  // The value is near 1 at the newest lines and gets smaller towards the older ones.
  float scrolled() const { return hud->find<engine::ScrollView>("ChatBox/Panel")->place().y; }
  int height() const { return hud->find<engine::SpriteWidget>("ChatBox/Sprite_BG")->height(); }
  bool isInputShown() const { return hud->find("ChatBox/Input")->active(); }
};

TEST_F(ChatBoxTest, TheOldestLineMakesRoomForTheFiftyFirst) {
  open();
  const MMOChatBoxItem* first = box().AddChatItem("Mina\nHello!", false);
  // With Mina's line this makes exactly 50, so the next one has to reuse the oldest item.
  for (int i = 1; i < 50; ++i) box().AddChatItem("Line " + std::to_string(i), i % 2 == 0);
  const float last = lines().back()->object().localPosition().y;
  const MMOChatBoxItem* next = box().AddChatItem("[eeeeee]Ben[-]\n\\Emoji\\07", false);
  // The same object comes back with new content. It must also move below the former last line and
  // switch from text to emoji, or it would keep traits of the old line.
  EXPECT_EQ(next, first);
  EXPECT_TRUE(next->GetIsEmoji());
  EXPECT_LT(next->object().localPosition().y, last);
  EXPECT_EQ(lines().size(), 50u);
  EXPECT_NEAR(scrolled(), 1, 0.01f);
}

TEST_F(ChatBoxTest, WhoReadsOlderLinesStaysThere) {
  open();
  const int low = height();
  for (int i = 0; i < 30; ++i) box().AddChatItem("Line " + std::to_string(i), false);
  // The first drag only has to raise the low box. The second scrolls in the high one, away from
  // the newest lines.
  play("run 0.1\ndrag 500,160 500,110\nrun 0.1");
  EXPECT_GT(height(), low) << "a finger on the list makes it high";
  play("drag 500,290 500,60\nrun 1.5\nshot chat");
  const float place = scrolled();
  EXPECT_LT(place, 0.85f);
  // The panel's own position is compared, not the scroll value, since a new line makes the list
  // longer and may shift that value although nothing moves for the reader.
  const float before = hud->find("ChatBox/Panel")->localPosition().y;
  box().AddChatItem("new", false);
  play("run 0.1");
  EXPECT_EQ(hud->find("ChatBox/Panel")->localPosition().y, before);
  play("tap 1000,420\nrun 0.1");
  EXPECT_EQ(height(), low);
  EXPECT_NEAR(scrolled(), 1, 0.01f) << "turning away shows the newest lines";
}

TEST_F(ChatBoxTest, WhileItIsLowTheWorldHasWhatItDoesNotShow) {
  open();
  box().AddChatItem("Hello!", false);
  play("run 0.1");
  // True if the interface would take a touch at this point, so that the world behind doesn't get
  // it.
  const auto isTaken = [this](float x, float y) {
    return engine::EventSystem::current().interfaceAt(world, {x, y}) != nullptr;
  };
  const auto corners = lines().front()->object().getBelow<engine::SpriteWidget>()->worldCorners();
  // Corners 0 and 2 lie opposite each other, so half their sum is the middle of the line's sprite.
  const engine::Vec3 line = engine::UiCamera::first()->worldToScreen((corners[0] + corners[2]) * 0.5f);
  EXPECT_TRUE(isTaken(line.x, line.y));
  // The height of the line is kept and only x changes, so this asks whether the free space in the
  // same row lets touches through.
  EXPECT_FALSE(isTaken(650, line.y)) << "beside the line";
  EXPECT_FALSE(isTaken(500, 140)) << "above it";
  for (int i = 0; i < 6; ++i) box().AddChatItem("More", false);
  play("run 0.1");
  EXPECT_FALSE(isTaken(735, 110)) << "beside the list";
  play("tap Button_Wide\nrun 0.1");
  EXPECT_TRUE(isTaken(650, line.y));
  EXPECT_TRUE(isTaken(735, 110)) << "now the bar can be dragged";
  play("tap 1000,420\nrun 0.1");
  EXPECT_FALSE(isTaken(650, line.y)) << "a touch of anything else makes it low";
}

// In some games it hangs from the top and grows downwards.
TEST_F(ChatBoxTest, TheOpenedListIsFilledWhereverItGrows) {
  for (const char* name : {"ui/village_hud", "ui/hide_seek_hud"}) {
    open({}, name);
    const auto shown = [this] {
      const auto& panel = *hud->find<engine::Panel>("ChatBox/Panel");
      const auto isShown = [&](const MMOChatBoxItem* line) { return panel.shows(line->object().position()); };
      return std::ranges::count_if(lines(), isShown);
    };
    for (int i = 0; i < 10; ++i) box().AddChatItem("Line", false);
    play("run 0.1");
    // Ten lines are in the list. The low box may show two at most and the high one at least five,
    // whichever way the template lets it grow.
    EXPECT_LE(shown(), 2) << name;
    box().SetUIWide(true);
    EXPECT_GE(shown(), 5) << name;
  }
}

TEST_F(ChatBoxTest, OnlyTheEnterKeySends) {
  open();
  meetBen();
  const auto& input = *hud->find<engine::InputField>("ChatBox/Input");
  // Tapping elsewhere leaves the field but keeps the draft.
  play("tap ChatBox/Input\ntype \"half\"\ntap 1000,420\nrun 0.1");
  EXPECT_EQ(input.text(), "half");
  // The End key puts the cursor behind the kept "half" before more is typed. Ben must get both
  // parts as one message, with the emoji whole.
  play("tap ChatBox/Input\nkey End\ntype \" a line 😀\"\nshot typing\nkey Return\nrun 0.1");
  EXPECT_EQ(input.text(), "");
  EXPECT_EQ(benHears(), "half a line 😀");
  // Spaces alone aren't sent, and they stay in the field.
  play("tap ChatBox/Input\ntype \"   \"\nkey Return\nrun 0.1");
  EXPECT_EQ(input.text(), "   ");
}

TEST_F(ChatBoxTest, TheServerTellsWhereOneMayWrite) {
  // 0 allows writing in the tent only, 1 in both places and 2 in neither.
  struct Case {
    int iChatEnable;
    bool bVillage, bTent;
  } const cases[] = {{0, false, true}, {1, true, true}, {2, false, false}};
  for (const Case& c : cases) {
    ServerInfo::ms_iChatEnable = c.iChatEnable;
    open();
    EXPECT_EQ(isInputShown(), c.bVillage) << c.iChatEnable;
    open(R"(, "MMOUIRoot": {"m_bTent": true})");
    EXPECT_EQ(isInputShown(), c.bTent) << c.iChatEnable;
  }
}

// No field takes that much, but another client may send it.
TEST_F(ChatBoxTest, AFloodIsCutToWhatOneCanWrite) {
  open();
  std::string faces, tower;
  // One message is wide and the other tall: 900 faces would each need a sprite, and 900 line
  // breaks would make a huge item. Each is held by its own limit below.
  for (int i = 0; i < 900; ++i) {
    faces += "😀";
    tower += "a\n";
  }
  Recv_CHATTING_ACK({"Wild", faces, 2});
  Recv_CHATTING_ACK({"Wild", tower, 2});
  ASSERT_EQ(lines().size(), 2u);
  EXPECT_LE(lines()[0]->object().allBelow<engine::SpriteWidget>().size(), 110u);
  EXPECT_LT(lines()[1]->GetHeight(), 500);
}

TEST_F(ChatBoxTest, DiceSpeakWhenTheyLie) {
  open();
  ChatReceiver::current().AddChatItem_Delay("4", true);
  // At 2.4 seconds the line is still held back, and at 2.6 it is there.
  play("run 2.4");
  EXPECT_EQ(lines().size(), 0u);
  play("run 0.2");
  EXPECT_EQ(lines().size(), 1u);
}

}  // namespace
}  // namespace client
