/*
 * Plays the whole client through its screens against local servers. The constructor goes from the
 * first start to the lobby as a guest, and the tests carry on from there with short scripts of
 * waits and taps. Outcomes are read from the saved preferences, the device's records and the
 * player's data as well as from what the screens show.
 */
#include <gtest/gtest.h>

#include <set>
#include <string>

#include "engine/device/stand_ins.h"
#include "engine/files/files.h"
#include "engine/files/preferences.h"
#include "net/web/recv_global_data.h"
#include "shell/service_manager.h"
#include "tests/robot/played_client.h"

namespace client {
namespace {

// From the first start on, against the local servers.
class AccountTest : public testing::Test, protected robot::PlayedClient {
 protected:
  AccountTest() : PlayedClient(testing::TempDir() + "account", "theo") {
    play(
        "wait \"Play as guest\"\nrun 0.5\ntap \"Play as guest\"\n"
        "wait \"Yes\"\nrun 0.3\ntap \"Yes\"\nwait scene Lobby");
  }

  // Expects the lobby to be open, and returns once the settings are on screen.
  void openSettings() { play("wait Buttons/Setting\nrun 1\ntap Buttons/Setting\nwait \"Notices\"\nrun 0.3"); }
  // The player answers with an empty text if each step worked, so a failure shows what went wrong
  // along with the script.
  void play(const std::string& script) { EXPECT_EQ(player.play(script), "") << script; }
};

TEST_F(AccountTest, AGuestMovesToTheGameServiceAndSignsOut) {
  // Looks the preference up at each call, because the steps below change it.
  const auto account = [] { return engine::Preferences::current().getText("LastLoginID"); };
  EXPECT_EQ(account(), "theo");
  openSettings();
  // After the move the client starts over from Logo and reaches the lobby without stopping for a
  // choice, since an account is saved. Signing out clears it, and so that way ends at the title.
  play(
      "shot account\ntap \"Sign in\"\nwait \"Yes\"\nrun 0.4\nshot account_ask\ntap \"Yes\"\n"
      "wait \"OK\"\nrun 0.4\nshot account_moved\ntap \"OK\"\nwait scene Logo\nwait scene Lobby");
  EXPECT_EQ(account(), "game-theo");

  openSettings();
  play(
      "shot account_service\ntap \"Sign out\"\nwait \"Yes\"\nrun 0.4\nshot account_leave\ntap \"Yes\"\n"
      "wait scene Title\nwait \"Play as guest\"");
  EXPECT_EQ(account(), "");
}

TEST_F(AccountTest, AMoveThatTheServerRefusesCanBeTriedAgain) {
  // The refusal hits the first request only: the same question comes back, and the second Yes
  // succeeds.
  servers.command("refuse Packet_IDChange 500");
  openSettings();
  play(
      "tap \"Sign in\"\nwait \"Yes\"\nrun 0.4\ntap \"Yes\"\n"
      "wait \"OK\"\nrun 0.4\nshot account_refused\ntap \"OK\"\n"
      "wait \"Yes\"\nrun 0.4\nshot account_again\ntap \"Yes\"\nwait \"Your account was changed.\"");
}

TEST_F(AccountTest, NoticesAreSwitchedOffAtTheServerAndTheDevice) {
  openSettings();
  // A reference, so the wait below sees the set shrink as the device drops its topics.
  const std::set<std::string>& topics = application.device().topics;
  EXPECT_EQ(topics, (std::set<std::string>{"English_news", "news"}));
  play("tap Group_Notification/Grid_Buttons/First");
  EXPECT_TRUE(player.waitFor([&topics] { return topics.empty(); }));
  // The default of -1 tells a stored 0 from a setting that was never written.
  EXPECT_EQ(engine::Preferences::current().getInt("Notification", -1), 0);
}

TEST_F(AccountTest, JewelsAreCreditedByTheServerBeforeTheStoreForgetsThePayment) {
  ServiceManager& services = *ServiceManager::Instance();
  services.InitIAP();
  // A purchase needs an open store, and opening it takes some frames.
  ASSERT_TRUE(player.waitFor([&services] { return services.IsInitIAP(); }));
  const std::int64_t before = RecvGlobalData::Instance().m_iJewel;
  std::int64_t gained = 0;
  services.StartPurchase("jewel_large", [&gained](eShopCategory, std::int64_t jewels) { gained = jewels; }, {});
  EXPECT_TRUE(player.waitFor([&gained] { return gained > 0; }));
  EXPECT_EQ(gained, 600);
  EXPECT_EQ(RecvGlobalData::Instance().m_iJewel, before + 600);
  // As the last call on the device, the confirmation also comes after the purchase itself.
  EXPECT_EQ(application.device().calls.back(), "store confirm jewel_large");
}

}  // namespace
}  // namespace client
