/*
 * Lets strangers send very long or odd texts to a client and checks that it stays usable. Village
 * messages go through the packet queue, and web replies come from a local server that the client
 * is pointed to. A robot plays scripts, and after each step the tests look at text work per frame,
 * text outside its label and, for windows, added widgets and memory. Each check needs its baseline
 * or counter set before the step it measures.
 */
#include <gtest/gtest.h>
#include <malloc.h>

#include <algorithm>
#include <cstdint>
#include <cstdlib>
#include <map>
#include <mutex>
#include <string>

#include "engine/core/text.h"
#include "engine/data/json.h"
#include "engine/graphics/text_layout.h"
#include "engine/net/http_server.h"
#include "engine/scene/world.h"
#include "engine/ui/label.h"
#include "net/socket/client.h"
#include "net/socket/packet_process.h"
#include "net/socket/protocol.h"
#include "net/socket/village_messages.h"
#include "net/web/recv_global_data.h"
#include "net/web/url_define.h"
#include "net/web/web_body.h"
#include "net/web/web_packet_module.h"
#include "records/user_custom_packet.h"
#include "tests/robot/robot.h"
#include "village/actors/mmo_actor_local_player.h"
#include "village/actors/mmo_actor_manager.h"

namespace client {
namespace {

// Notes the most work that texts make in one frame. How long it takes, the benchmarks tell.
class CountingRobot : public robot::Robot {
 public:
  using Robot::Robot;
  void frame() override {
    // The engine's counter only ever grows here, so one frame's work is the difference. The
    // largest one is kept until a test sets it back to 0.
    const std::uint64_t before = engine::lettersWorkedOn();
    Robot::frame();
    mostLetters = std::max(mostLetters, engine::lettersWorkedOn() - before);
  }
  std::uint64_t mostLetters = 0;
};

constexpr std::uint64_t kMostLetters = 200'000;
constexpr std::size_t kMostWidgets = 3000;  // that a window adds

struct Writing {
  const char* name;
  const char* part;  // repeated
};
// Each strains the layout differently: words that wrap, accents that all pile up on the last
// letter of "Hello", characters of four bytes, and a line break after every letter.
constexpr Writing kWritings[] = {
    {"letters", "abcdefghij "}, {"marks", "\u0301"}, {"emoji", "\U0001F600"}, {"lines", "a\n"}};

double usedMegabytes() {
  // Counts heap blocks and separately mapped ones, so that a single huge text is seen as well.
  const auto use = mallinfo2();
  return static_cast<double>(use.uordblks + use.hblkhd) / 1e6;
}

std::string written(const Writing& kWriting, std::size_t uSize) {
  // The robot looks for this word to learn that a text has arrived. Whole parts are added, so no
  // character is cut and the size may be passed a little: 250 bytes of "letters" become 5 + 23 *
  // 11 = 258.
  std::string text = "Hello";
  while (text.size() < uSize) text += kWriting.part;
  return text;
}

// A client on a small stage among strangers who send what no field takes. Set CLIENT_PICTURES to a folder to see it.
class Strangers : public testing::Test {
 protected:
  Strangers() {
    // The stage has to stand before messages are sent, as the tests use the local player at once.
    play("wait scene VillageYard\nrun 4");
    PacketProcess::Register(eConnectTarget::Village);
    URLDefine::g_strGameServerDomain = server.address() + "/";
    URLDefine::g_bEncoding = false;
    WebPacketModule::ms_useCompress = WebPacketModule::ms_bUseEngineWeb = true;
  }

  // The robot answers an empty text when a script went through; anything else shows up as the
  // failure.
  void play(const std::string& script) { EXPECT_EQ(robot.play(script), ""); }

  // The labels with letters far outside of them, over what belongs to others.
  std::string spilling() const {
    std::string labels;
    for (const engine::Label* label : application.world().findAll<engine::Label>()) {
      const engine::Rect box = label->area();
      // Accents and slanted edges may reach out a little: at font size 20 a letter may start up to
      // 30 outside the box on any side.
      const float margin = 1.5f * label->layout().fontSize();
      const auto isOutside = [&, corner = label->textCorner()](const engine::PlacedGlyph& glyph) {
        // Glyph places count from the text's corner, the label's box from the screen, so the
        // corner is added before they are compared.
        const engine::Vec2 place = corner + glyph.origin;
        return place.x < box.x - margin || place.x > box.x + box.width + margin || place.y < box.y - margin ||
               place.y > box.y + box.height + margin;
      };
      if (std::ranges::any_of(label->layout().glyphs(), isOutside)) labels += label->object().path() + " ";
    }
    return labels;
  }

  // From now on everything that the web server tells of others is that text, names included.
  void fillReplies(const std::string& strText) {
    // TEXT and BASE64 are replaced by complete JSON strings, quotes included, which is why they
    // stand without quotes here.
    constexpr std::pair<const char*, const char*> kReplies[] = {
        {"FeedList", R"({"result": 1, "data": [{"idx": 1, "user_idx": 5, "name": TEXT, "content": TEXT}]})"},
        {"Feed_CommentList", R"({"result": 1, "data": [{"idx": 1, "user_idx": 5, "name": TEXT, "content": TEXT}]})"},
        {"CharacterInfo", R"({"result": 1, "name": TEXT, "message": TEXT})"},
        {"FriendList", R"({"result": 1, "friend": [{"idx": 5, "name": BASE64}]})"},
        {"PostList", R"({"result": 1, "data": [{"idx": 1, "str_type": 22012002, "name": TEXT}]})"},
        {"Workbook_List", R"({"result": 1, "data": [{"idx": 1, "title": TEXT, "answer1": TEXT, "answer2": TEXT,
                                                     "answer3": TEXT, "answer4": TEXT}]})"}};
    const auto quoted = [](const std::string& text) { return engine::JsonWriter().value(text).take(); };
    const std::string text = quoted(strText), packed = quoted(engine::base64Encode(strText));
    // The server's handler reads the same map under this lock.
    const std::lock_guard lock(mutex);
    for (const auto& [operation, reply] : kReplies) {
      replies[std::string("/Packet_") + operation] =
          engine::replaceAll(engine::replaceAll(reply, "TEXT", text), "BASE64", packed);
    }
  }

  template <class Message>
  static void receive(Protocol id, const Message& message) {
    Packet packet(id);
    message::WriteMessage(packet, message);
    // Takes the way of a real message through the queue, and PacketParsing works it off before
    // this returns, so a test can look right after.
    Client::GetQueue().Add(packet.Seal());
    PacketProcess::PacketParsing();
  }

  // The order of the fields matters: the application and the robot read this one while they are
  // built. The server comes last and so is destroyed first, before the lock and the replies that
  // its handler uses.
  const char* pictures = std::getenv("CLIENT_PICTURES");
  // Mutable because spilling() is const but still has to search the world.
  mutable Application application{{.options = {.offscreen = true, .scene = "VillageYard"},
                                   .content = CLIENT_CONTENT,
                                   .files = testing::TempDir() + "strangers",
                                   .window = pictures != nullptr,
                                   .clock = engine::Clock::Source::Manual}};
  CountingRobot robot{application, pictures ? pictures : ""};
  std::mutex mutex;
  std::map<std::string, std::string> replies;
  engine::HttpServer server{0, [this](const engine::HttpServer::Request& request, const auto& respond) {
                              const std::lock_guard lock(mutex);
                              const auto reply = replies.find(request.path);
                              // Requests without a prepared reply get a bare success, so that they
                              // raise no error of their own.
                              const std::string text = reply != replies.end() ? reply->second : R"({"result": 1})";
                              respond({200, *PackWebBody(text, {}), {}, {}});
                            }};
};

TEST_F(Strangers, HideNothingOfTheVillage) {
  // The strangers wear a copy of the local player's look, so only their texts are unusual.
  Packet look;
  PacketRecordWriter record(look);
  WriteUserCustomPacket(record, MMOActorManager::ms_kLocalPlayer->GetUserCustomData());
  const engine::Vec3 middle = MMOActorManager::ms_kLocalPlayer->GetRenderPos();
  const auto meet = [&](const Writing& kWriting) {
    const std::string text = written(kWriting, 250), name = kWriting.name;
    robot.mostLetters = 0;
    for (int i = 0; i < 4; ++i) {
      // Four in a row before the player, at -1.8, -0.6, 0.6 and 1.8 to the side, near enough to
      // each other for long names to get in the way.
      const message::Pose pose{middle + engine::Vec3(1.2f * static_cast<float>(i) - 1.8f, 0, 1), engine::kNoRotation};
      const message::VillageUser user{.idx = 10 + i, .pose = pose, .name = text, .look = {look.GetBody(), {}}};
      receive(Protocol::CLIENT_ROOM_IN_ACK, message::VillageUserIn{user, true, 201, text});
    }
    receive(Protocol::CLIENT_TENT_ADD_ACK, message::TentState{10, middle + engine::Vec3(2, 0, 2), 140001, 3, 8, text});
    play("run 1\nshot " + name + "_names");
    EXPECT_EQ(spilling(), "") << name;
    // The chat reuses the numbers 10 to 13 of those who came in above, so each line has its
    // speaker.
    for (int i = 0; i < 4; ++i) receive(Protocol::CLIENT_CHATTING_ACK, message::Chatting{text, text, 10 + i});
    play("run 1\nshot " + name + "_chat");
    EXPECT_EQ(spilling(), "") << name;
  };
  // The letters of this round are not held against the limit, since loading adds work that later
  // rounds do not have.
  meet({"plain", "x"});  // loads what they wear
  for (const Writing& writing : kWritings) {
    meet(writing);
    EXPECT_LT(robot.mostLetters, kMostLetters) << writing.name;
  }
}

TEST_F(Strangers, HoldNoWindowUp) {
  struct {
    // The feed is left open because the comments are reached by a tap in it. That is why the
    // comments are closed with two Escapes, one for each window.
    const char *name, *open, *close;
  } const windows[] = {{"feed", "window feed\nrun 0.5", "run 0"},
                       {"comments", "tap feed_item/BG\nrun 0.5", "key Escape\nkey Escape"},
                       {"profile", "window profile 5 \"Anna\"\nrun 0.5", "key Escape"},
                       {"friends", "window friends\nrun 0.5", "key Escape"},
                       {"mail", "window mail\nrun 0.5", "key Escape"},
                       {"quiz", "window quiz\ntap Button_Solving\nrun 0.5", "key Escape\ntap \"Yes\"\nkey Escape"}};
  const auto openAll = [&](const Writing& kWriting, std::size_t uSize) {
    for (const auto& [name, open, close] : windows) {
      const std::string what = std::string(kWriting.name) + "_" + name;
      // Has to come before the window opens, as opening it sends the request.
      fillReplies(written(kWriting, uSize));
      // The friend list is asked for anew, or the window could show the names of the round before.
      RecvGlobalData::Instance().SetNeedRefreshFriendList(0, true, true);
      const double before = usedMegabytes();
      const auto widgets = [this] { return application.world().findAll<engine::Widget>().size(); };
      const std::size_t others = widgets();
      robot.mostLetters = 0;
      play(open);
      // Waits for the reply to be handled and for its text to be seen; either alone could still be
      // true of an earlier step.
      EXPECT_TRUE(robot.waitFor([&] { return WebPacketModule::ms_bCallCallback && robot.sees("Hello"); })) << what;
      play("run 0.3");
      EXPECT_LT(robot.mostLetters, kMostLetters) << what;
      EXPECT_LT(widgets(), others + kMostWidgets) << what;
      // What draws them has its own ups and downs.
      const auto isSmall = [before] { return usedMegabytes() - before < 20; };
      EXPECT_TRUE(pictures || robot.waitFor(isSmall, 5)) << what;
      EXPECT_EQ(spilling(), "") << what;
      play("shot " + what + "\n" + close);
    }
  };
  // A short text first, so that loading the windows does not fall into the rounds with long ones.
  openAll({"plain", "x"}, 5);
  for (const Writing& writing : kWritings) {
    // The limits stay the same for both sizes. 1,000,000 bytes of emoji are about 250,000
    // characters, more than kMostLetters, so a window passes only if it does not work on the whole
    // text in one frame.
    for (const std::size_t size : {100'000, 1'000'000}) openAll(writing, size);
  }
}

}  // namespace
}  // namespace client
