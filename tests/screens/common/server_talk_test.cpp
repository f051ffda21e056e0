/*
 * Checks that each question asked through a ServerTalk ends once, with its answer or a failure
 * code, and that after hanging up it ends silently. ask() sends a packet whose outcome is noted
 * under its name, and ended() lets the requests finish and returns the notes made since the last
 * call.
 */
#include "screens/common/server_talk.h"

#include "tests/net/web/web_api_fixture.h"

namespace client {
namespace {

class ServerTalkTest : public WebApiTest {
 protected:
  void ask(const std::string& name) {
    talk->Ask(
        [this, name](CommonWebPacketProcess& web, const ServerTalk::Answer& answer) {
          web.Send_Packet_Feed(name, answer(says(name)), answer.Failure());
        },
        saysCode(name));
  }
  std::string ended() {
    finish();
    frames(2);
    return seen();
  }

  // Held by pointer, so a test can destroy it while a question is open.
  std::unique_ptr<ServerTalk> talk = std::make_unique<ServerTalk>();
};

TEST_F(ServerTalkTest, EachQuestionHasOneEnd) {
  // Replies are matched by order: -5 gives "refused-5", and unreadable text gives "nonsense-1".
  for (const char* text : {R"({"result": 1})", R"({"result": -5})", "no JSON", R"({"result": 1})"}) reply(text);
  for (const char* name : {"done", "refused", "nonsense", "last"}) ask(name);
  EXPECT_EQ(ended(), "done refused-5 nonsense-1 last");

  // One that was never sent, and one whose answer waits for a press.
  EXPECT_FALSE(talk->IsWaiting());
  talk->Ask([](CommonWebPacketProcess&, const ServerTalk::Answer&) {}, saysCode("unsent"));
  EXPECT_EQ(ended(), "unsent-1");
  reply(R"({"result": 1})");
  talk->Ask(
      [this](CommonWebPacketProcess& web, const ServerTalk::Answer& answer) {
        web.Send_Packet_SellInvenItem(1, 1, answer(says("done")), answer.Failure());
      },
      saysCode("fail"));
  EXPECT_EQ(ended(), "[sold]");
  // The callback is taken out before it is called, so it can run only once.
  std::exchange(press, {})();
  EXPECT_EQ(ended(), "done");
}

TEST_F(ServerTalkTest, WhoHasLeftHearsNothing) {
  for (const char* text : {R"({"result": 1})", R"({"result": -5})", "no JSON", R"({"result": 1})"}) reply(text);
  for (const char* name : {"done", "refused", "nonsense"}) ask(name);
  EXPECT_TRUE(talk->IsWaiting());
  talk->HangUp();
  EXPECT_FALSE(talk->IsWaiting());
  // The first three used up three replies; this one gets the fourth.
  ask("again");
  EXPECT_EQ(ended(), "again");
  EXPECT_EQ(requests.size(), 4u) << "what was asked still happens";

  reply("no JSON");
  ask("gone");
  talk.reset();
  EXPECT_EQ(ended(), "");
}

}  // namespace
}  // namespace client
