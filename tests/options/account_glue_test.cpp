#include "options/account_glue.h"

#include "engine/device/stand_ins.h"
#include "tests/net/web/web_api_fixture.h"

namespace client {
namespace {

class AccountGlueTest : public WebApiTest {
 protected:
  AccountGlueTest() { StringManager::LoadStrings(23, true); }

  // Leads the fixture's push switch to the real AccountGlue code.
  void SetPushOn(bool on) override { AccountGlue::OnPushOnOffSuccess(on); }
  // The device answers, then the server.
  void answers() {
    // Several rounds, because one answer of the device may lead to the next question. The server
    // comes last: its request may depend on what the device said.
    for (int i = 0; i < 5; ++i) {
      phone.deliver();
      world.step(0.1f, 0);
    }
    finish();
  }
  void logIn(eSiteType type) {
    store().m_eLoginSiteType = type;
    AccountGlue::Login(
        "me", type, [this](bool isNew) { note(isNew ? "new" : "known"); }, saysCode("no"));
    answers();
  }
  // Two digits, AutoLogin before GuestLogin: "10" is an automatic login, "01" a guest's. A key
  // that was never written shows as -1.
  std::string kept() const {
    return std::to_string(preferences.getInt("AutoLogin", -1)) + std::to_string(preferences.getInt("GuestLogin", -1));
  }

  engine::DeviceStandIns phone;
};

TEST_F(AccountGlueTest, ALoginTellsTheNextStartWhoItWas) {
  phone.stage().script.account.signedIn = true;  // a guest stays one all the same
  // Result 10 is heard as a new player, 1 as a known one. Only a guest's avatar together with a
  // new social account gives "00"; the same start with result 1 gives "10".
  struct Case {
    const char* last;  // avatar on this device
    eSiteType type;
    int result;
    const char* heard;
    const char* kept;
  };
  const Case cases[] = {
      {"", eSiteType::Guest, 10, "new", "01"},           {"", eSiteType::GooglePlay, 10, "new", "10"},
      {"", eSiteType::Guest, 1, "known", "01"},          {"", eSiteType::GooglePlay, 1, "known", "10"},
      {"guest", eSiteType::Guest, 1, "known", "01"},     {"guest", eSiteType::GooglePlay, 1, "known", "10"},
      {"guest", eSiteType::GooglePlay, 10, "new", "00"},  // the guest's avatar can still be taken along
  };
  for (const Case& c : cases) {
    // Set anew for each case, so that none inherits the login before it.
    preferences.setText("LastLoginID", c.last);
    preferences.setInt("LastLoginSocial", 0);
    reply("{\"result\": " + std::to_string(c.result) + R"(, "idx": 5, "session": 6})");
    logIn(c.type);
    EXPECT_EQ(seen(), c.heard);
    EXPECT_EQ(kept(), c.kept) << c.last << static_cast<int>(c.type) << c.result;
  }

  // Any result but 1 and 10 would do here: 7 reaches the failure callback as the code in "no7".
  reply(R"({"result": 7})");
  logIn(eSiteType::GooglePlay);
  EXPECT_EQ(seen(), "no7");
  EXPECT_EQ(kept(), "00") << "the next start waits for the player";
}

TEST_F(AccountGlueTest, SigningInToTheGameService) {
  const auto signIn = [this] {
    AccountGlue::OnSocialLogin([this](bool) { note("in"); }, saysCode("no"));
    answers();
  };
  phone.stage().script.online = false;
  signIn();
  // A dialog comes first, and the caller hears of the failure only after the button is pressed.
  // Offline the code is -1, after a refusal 0.
  EXPECT_EQ(seen().front(), '[');
  press();
  EXPECT_EQ(seen(), "no-1");
  // With a dialog already open, the player gets the retry question instead of the message.
  dialogOpen = true;  // the question that led here
  signIn();
  EXPECT_EQ(seen(), "[retry?]");
  press();
  EXPECT_EQ(seen(), "no-1");
  dialogOpen = false;

  phone.stage().script.online = true;
  phone.stage().script.account.refusal = "no";
  signIn();
  EXPECT_EQ(seen().front(), '[');
  press();
  EXPECT_EQ(seen(), "no0");

  phone.stage().script.account.refusal.clear();
  // Whoever is told may start the next one.
  AccountGlue::OnSocialLogin(
      [this](bool) {
        note("first");
        // The first login must be over before its callback runs, or this second one would be lost.
        AccountGlue::OnSocialLogin([this](bool) { note("second"); }, {});
      },
      {});
  answers();
  EXPECT_EQ(seen(), "first second");
}

TEST_F(AccountGlueTest, TheIdChangesOnlyWhereThereWasALogin) {
  // Without a LastLoginID neither callback runs and no request is sent.
  AccountGlue::IDChange("new", says("changed"), saysCode("no"));
  answers();
  EXPECT_EQ(seen() + sent(), "");
  preferences.setText("LastLoginID", "old");
  reply(R"({"result": 1})");
  AccountGlue::IDChange("new", says("changed"), saysCode("no"));
  answers();
  EXPECT_EQ(seen(), "changed");
  EXPECT_EQ(sent(), R"(Packet_IDChange {"old_id":"old","new_id":"new","site_type":1})");
}

TEST_F(AccountGlueTest, LoggingOutForgetsThePlayer) {
  preferences.setText("LastLoginID", "old");
  preferences.setInt("LastLoginSocial", 1);
  preferences.setInt("AutoLogin", 1);
  // The callback runs inside the call, when the player's number is already 0.
  AccountGlue::OnLogOut([this] { note("user" + std::to_string(store().m_lIdx)); });
  EXPECT_EQ(seen(), "user0");
  EXPECT_EQ(kept(), "00");
  // The default "none" shows that the key is kept with an empty text, not removed.
  EXPECT_EQ(preferences.getText("LastLoginID", "none"), "");
  EXPECT_EQ(preferences.getInt("LastLoginSocial"), 0);
}

TEST_F(AccountGlueTest, PushMessagesFollowTheLanguage) {
  AccountGlue::OnPushOnOffSuccess(true);
  EXPECT_EQ(phone.stage().topics, (std::set<std::string>{"Korean_news", "news"}));
  // A pending notice, so that switching off has something to withdraw besides the topics.
  engine::LocalNotices::current().send("c", {});
  AccountGlue::OnPushOnOffSuccess(false);
  EXPECT_TRUE(phone.stage().topics.empty());
  EXPECT_TRUE(phone.stage().notices.empty());
  EXPECT_EQ(preferences.getInt("Notification", -1), 0);
}

}  // namespace
}  // namespace client
