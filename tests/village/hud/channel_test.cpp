/*
 * Opens the channel panel with set server values, reads its ranges and channels from the labels,
 * and plays one change from the question to the answer. The channel number, the range size and the
 * change flags are static, so a test sets them before it opens the panel. The server's answers are
 * given by direct calls to VillageReceiver.
 */
#include "engine/ui/button.h"
#include "engine/ui/label.h"
#include "net/socket/village_receiver.h"
#include "tests/village/hud/hud_scene.h"
#include "ui/window_manager.h"
#include "village/hud/channel_items.h"
#include "village/hud/panel_channel.h"

namespace client {
namespace {

class ChannelTest : public HudScene {
 protected:
  ChannelTest() {
    // This flag is static and a confirmed change clears it, so each test starts from a finished
    // change.
    Panel_Channel::ms_bChangeComplete = true;
    open();
  }
  // The labels of the items that show.
  template <class Item>
  static std::string shown() {
    // A space follows each label, the last one too, which is why the expected texts end with one.
    std::string texts;
    for (const Item* item : Panel_Channel::instance->object().allBelow<Item>()) {
      texts += item->object().template find<engine::Label>("Label")->text() + " ";
    }
    return texts;
  }
  static bool canConfirm() {
    return Panel_Channel::instance->object().find<engine::Button>("Window/Button_Confirm")->enabled();
  }
};

TEST_F(ChannelTest, RangesHoldTheirChannels) {
  // Channels count from 0 here and from 1 on the screen: 12 shows as 13 and opens the range 11 ~
  // 20. With 25 channels and 10 to a range, the third range holds just five.
  PacketProcess::g_iChannel = 12;
  play("tap Buttons/Channel\nwait \"Now: 13\"\nrun 0.2\nshot channels");
  EXPECT_EQ(shown<ChannelGroupItem>(), "1 ~ 10 11 ~ 20 21 ~ 25 ");
  EXPECT_EQ(shown<ChannelItem>(), "11 12 13 14 15 16 17 18 19 20 ");
  play("tap \"21 ~ 25\"");
  EXPECT_EQ(shown<ChannelItem>(), "21 22 23 24 25 ");
}

TEST_F(ChannelTest, WithoutASizeThereIsOneRange) {
  // Zero or a negative size can't divide the channels, so all 25 share one range.
  for (const int size : {0, -3}) {
    ServerInfo::ms_iChannelGroupCount = size;
    open();
    play("tap Buttons/Channel\nwait \"Now: 1\"");
    EXPECT_EQ(shown<ChannelGroupItem>(), "1 ~ 25 ");
  }
}

TEST_F(ChannelTest, TheServerIsAskedOnceForAChange) {
  meetBen();
  play("tap Buttons/Channel\nwait \"Now: 1\"\nrun 0.1");
  EXPECT_FALSE(canConfirm());
  play("tap 915,475\nwait \"Chosen: 4\"");
  EXPECT_TRUE(canConfirm());
  play("tap Button_Confirm\nwait \"Change from channel 1 to 4?\"\nrun 0.3\ntap \"Yes\"\nrun 0.1");
  EXPECT_FALSE(Panel_Channel::ms_bChangeComplete);
  play("tap Button_Confirm\nrun 0.3");
  EXPECT_FALSE(robot.sees("Change from")) << "an answer is still to come";

  // A refusal is played here. Afterwards the question must appear again, so the failed attempt may
  // not leave the panel waiting.
  Panel_Channel::ms_bChangeAllowed = false;
  VillageReceiver::ms_onStageKept.run();
  play("wait \"That didn't work.\"\nrun 0.3\ntap \"OK\"\nrun 0.3\ntap Button_Confirm\nwait \"Change from\"");
  play("run 0.3\ntap \"Yes\"\nrun 0.1");

  // The answer also counts from 0, so 3 becomes "Now: 4". That is then the current channel, and
  // there is nothing left to confirm.
  VillageReceiver::current().OnChannelChanged(3);
  play("wait \"You changed the channel.\"\nrun 0.3\ntap Button_Yes\nwait \"Now: 4\"");
  EXPECT_FALSE(canConfirm());
  play("key Escape\nrun 0.1");
  EXPECT_FALSE(Panel_Channel::instance);
}

}  // namespace
}  // namespace client
