#include "options/account_glue.h"

#include "engine/device/stand_ins.h"
#include "tests/net/web/web_api_fixture.h"

namespace client {
namespace {

class AccountGlueTest : public WebApiTest {
 protected:
  AccountGlueTest() { StringManager::LoadStrings(23, true); }

  void SetPushOn(bool on) override { AccountGlue::OnPushOnOffSuccess(on); }
  // The device answers, then the server.
  void answers() {
    for (int i = 0; i < 5; ++i) {
      phone.deliver();
      world.step(0.1f, 0);
    }
    finish();
  }
  void logIn() {
    AccountGlue::Login(
        "me", eSiteType::Guest, [this](bool isNew) { note(isNew ? "new" : "known"); }, saysCode("no"));
    answers();
  }
  std::string kept() const {
    return std::to_string(preferences.getInt("AutoLogin", -1)) + std::to_string(preferences.getInt("GuestLogin", -1));
  }

  engine::DeviceStandIns phone;
};

TEST_F(AccountGlueTest, ALoginTellsTheNextStartWhoItWas) {
  reply(R"({"result": 10, "idx": 5, "session": 6})");
  logIn();
  EXPECT_EQ(seen(), "new");
  EXPECT_EQ(kept(), "01");

  phone.stage().script.account.signedIn = true;
  reply(R"({"result": 1, "idx": 5, "session": 6})");
  logIn();
  EXPECT_EQ(seen(), "known");
  EXPECT_EQ(kept(), "10");

  reply(R"({"result": 7})");
  logIn();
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
  EXPECT_EQ(seen().front(), '[');
  press();
  EXPECT_EQ(seen(), "no-1");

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
        AccountGlue::OnSocialLogin([this](bool) { note("second"); }, {});
      },
      {});
  answers();
  EXPECT_EQ(seen(), "first second");
}

TEST_F(AccountGlueTest, TheIdChangesOnlyWhereThereWasALogin) {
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
  AccountGlue::OnLogOut([this] { note("user" + std::to_string(store().m_lIdx)); });
  EXPECT_EQ(seen(), "user0");
  EXPECT_EQ(kept(), "00");
  EXPECT_EQ(preferences.getText("LastLoginID", "none"), "");
  EXPECT_EQ(preferences.getInt("LastLoginSocial"), 0);
}

TEST_F(AccountGlueTest, PushMessagesFollowTheLanguage) {
  AccountGlue::OnPushOnOffSuccess(true);
  EXPECT_EQ(phone.stage().topics, (std::set<std::string>{"Korean_news", "news"}));
  engine::LocalNotices::current().send("c", {});
  AccountGlue::OnPushOnOffSuccess(false);
  EXPECT_TRUE(phone.stage().topics.empty());
  EXPECT_TRUE(phone.stage().notices.empty());
  EXPECT_EQ(preferences.getInt("Notification", -1), 0);
}

}  // namespace
}  // namespace client
