// How requests travel, and what becomes of those that don't arrive.
#include "engine/core/text.h"
#include "engine/graphics/texture.h"
#include "engine/scene/component.h"
#include "engine/scene/scene_object.h"
#include "tests/net/web/web_api_fixture.h"

namespace client {
namespace {

// Sends small packets to the fixture's server. The callbacks note what they hear, and seen()
// returns the notes joined by blanks and empties the journal, so each expectation covers only what
// came since the one before.
class WebTransportTest : public WebApiTest {
 protected:
  void send(const std::string& name) {
    engine::JsonWriter body;
    body.beginObject().member("name", name);
    const bool isSent = WebPacketModule::Instance()->SendPacket(
        "Packet_Test", body, [this](const std::string& packet) { note(packet); },
        [this, name](const std::string&, int count, int max) {
          note(std::to_string(count) + "/" + std::to_string(max));
          // Sending again from inside the failure callback carries the count on. The check against
          // max ends the row: with a max of 4 the last note is 4/4.
          if (again && count < max) send(name);
        },
        true);
    if (!isSent) note("dropped");
  }
  static std::string header(const engine::HttpServer::Request& request, const char* name) {
    return std::string(request.header(name));
  }

  bool again = false;
};

TEST_F(WebTransportTest, PacksBodiesAsTheSwitchesSay) {
  URLDefine::g_strKey = engine::base64Encode(kKey);
  // All four pairings must give the same reply and the same readable request; only the headers
  // differ. Without compression but enciphered, both enc and ori are 1; compressed and not
  // enciphered, both are empty.
  for (const bool compress : {true, false}) {
    for (const bool encipher : {true, false}) {
      WebPacketModule::ms_useCompress = compress;
      URLDefine::g_bEncoding = encipher;
      reply("{\"a\":1}");
      send("x");
      finish();
      EXPECT_EQ(seen(), "{\"a\":1}");
      EXPECT_EQ(sent(), "Packet_Test {\"name\":\"x\"}");
      EXPECT_EQ(header(last, "enc"), encipher ? "1" : "");
      EXPECT_EQ(header(last, "ori"), compress ? "" : "1");
      // Counts the body as it travelled, after packing, not the JSON text.
      EXPECT_EQ(header(last, "binsize"), std::to_string(last.body.size()));
    }
  }
  EXPECT_EQ(loadingIcons, 0);
}

TEST_F(WebTransportTest, OneRequestAtATime) {
  reply("{}");
  send("a");
  // The first request is still open, so SendPacket returns false and "dropped" is noted before the
  // first reply arrives.
  send("b");
  EXPECT_EQ(loadingIcons, 1);
  finish();
  EXPECT_EQ(seen(), "dropped {}");
  EXPECT_EQ(sent(), "Packet_Test {\"name\":\"a\"}");
}

TEST_F(WebTransportTest, CountsTheFailuresOfOneRequest) {
  for (const bool engineWeb : {true, false}) {
    WebPacketModule::ms_bUseEngineWeb = engineWeb;
    again = true;
    // Three kinds of failure share one count, 1/4 to 3/4, and the fourth try brings the good
    // reply.
    plan({500, "", false});
    plan({200, "", false});          // empty
    plan({200, "no reply", false});  // unreadable
    plan({200, "{}"});
    send("a");
    finish();
    EXPECT_EQ(seen(), "1/4 2/4 3/4 {}");
    // Nothing is planned any more, so each try fails. The count starts at 1 again because the
    // success ended the row before.
    send("a");
    finish();
    EXPECT_EQ(seen(), "1/4 2/4 3/4 4/4");
    again = false;
    send("a");
    finish();
    send("a");
    finish();
    EXPECT_EQ(seen(), "1/4 1/4");  // nobody sent it again, so the second one is another request
  }
}

TEST_F(WebTransportTest, WaitsHalfASecondBetweenFailuresAndStaysBusy) {
  WebPacketModule::ms_bUseEngineWeb = false;
  again = true;
  const double start = world.clock().preciseRealTime();
  send("a");
  // Searches the journal itself, since seen() would empty it while the test still waits.
  EXPECT_TRUE(happens([this] { return journal.find("2/4") != std::string::npos; },
                      [this] {
                        // Must hold in each frame up to the second failure, the pause between the
                        // tries included.
                        EXPECT_FALSE(WebPacketModule::ms_bCallCallback);
                        frames(1);
                      }));
  EXPECT_GE(world.clock().preciseRealTime() - start, 0.5);
  finish();
}

TEST_F(WebTransportTest, GivesUpASilentServerAfterTenSeconds) {
  engine::HttpServer silent(0, [](const auto&, const auto&) {});
  URLDefine::g_strGameServerDomain = silent.address() + "/api/";
  send("a");
  // 99 steps of 0.1 seconds make 9.9, just under the limit; the four below bring it to 10.3.
  for (int i = 0; i < 99; ++i) world.step(0.1f, 0);
  EXPECT_EQ(seen(), "");
  for (int i = 0; i < 4; ++i) world.step(0.1f, 0);
  EXPECT_EQ(seen(), "1/4");
}

TEST_F(WebTransportTest, AWrongKeyIsAFailure) {
  URLDefine::g_strKey = engine::base64Encode("short");
  URLDefine::g_bEncoding = true;
  send("a");
  EXPECT_EQ(seen(), "");  // never inside the call
  finish();
  EXPECT_EQ(seen(), "1/4");
  // The packet failed before it was sent: nothing reached the server.
  EXPECT_EQ(sent(), "");
}

TEST_F(WebTransportTest, FilesWaitForRequestsAndForEachOther) {
  // The replies are used in order: the feed gets the first, the uploads the other two. The 404 is
  // why "second" is never noted.
  plan({200, "{}"});
  plan({200, "", false});
  plan({404, "", false});
  api().Send_Packet_Feed("x", {}, {});
  api().Send_Packet_FileUpload({"Portrait", "7.jpg", "bytes", says("first")});
  api().Send_Packet_FileUpload({"Chat/7", "1.txt", "", says("second")});
  // The feed is still on its way, so the first upload hasn't begun.
  EXPECT_FALSE(WebPacketModule::ms_bFileUpload);
  finish();
  EXPECT_EQ(seen(), "first");
  EXPECT_EQ(requests.size(), 3u);
  EXPECT_EQ(header(last, "filename"), "Chat/7/1.txt");
  // An empty file is sent all the same, with its size given as 0.
  EXPECT_EQ(header(last, "filesize"), "0");
  EXPECT_EQ(header(last, "binsize"), "");
  EXPECT_EQ(header(last, "idx") + " " + header(last, "session"), "7 900");
}

TEST_F(WebTransportTest, LoadsPictures) {
  engine::Image image(3, 2, {255, 0, 0, 255});
  // The huge picture is one pixel wider than 512, which is enough for LoadPortrait to refuse it.
  const std::string png = engine::encodePng(image), huge = engine::encodePng(engine::Image(513, 512));
  struct Case {
    const char* strPath;
    Reply kReply;
    bool bPortrait;
    // 0 stands for a null texture. LoadPortrait wants the file compressed, LoadTexture wants it
    // plain, so the same PNG gives 3 or 0 depending on the pairing.
    int iWidth;
  } const cases[] = {
      {"/a", {200, png, false}, false, 3}, {"/a", {200, *WebPacketModule::CompressToByte(png), false}, true, 3},
      {"/a", {200, png, false}, true, 0},  {"/a", {200, *WebPacketModule::CompressToByte(huge), false}, true, 0},
      {"/a", {404, png, false}, false, 0}, {"", {}, false, 0}};
  for (const Case& c : cases) {
    const bool asks = *c.strPath != '\0';
    if (asks) plan(c.kReply);
    // -1 means no answer yet; the callback sets 0 or more, which ends the waiting loop. An empty
    // address must be answered inside the call.
    int width = -1;
    const auto done = [&width](const auto& texture) { width = texture ? texture->width() : 0; };
    const std::string address = asks ? server.address() + "/api" + c.strPath : "";
    c.bPortrait ? api().LoadPortrait(address, done) : api().LoadTexture(address, done);
    EXPECT_TRUE(asks || width == 0);  // nothing to wait for
    while (width < 0) frames(1);
    EXPECT_EQ(width, c.iWidth);
  }
}

struct PictureWidget : engine::Component {
  void setTexture(std::shared_ptr<engine::Texture> picture) { texture = std::move(picture); }
  std::shared_ptr<engine::Texture> texture;
};

TEST_F(WebTransportTest, AMissingPictureClearsItsWidgetOnlyOnDemand) {
  auto* widget = world.create("picture")->add<PictureWidget>();
  auto* gone = world.create("gone")->add<PictureWidget>();
  widget->texture = engine::Texture::white();
  api().LoadTexture(gone, server.address() + "/api/none", true);
  // The widget goes while its picture is still loading; the failure that arrives later must not
  // touch it.
  gone->object().destroyNow();
  // The order matters: the white texture has to survive the first pass so that the second has
  // something to clear.
  for (const bool clears : {false, true}) {
    engine::RoutineHandle loading = api().LoadTexture(widget, server.address() + "/api/none", clears);
    while (loading.running()) frames(1);
    EXPECT_EQ(widget->texture == nullptr, clears);
  }
}

TEST_F(WebTransportTest, PortraitsOfOthersAreLoadedAgainAfterAWhile) {
  URLDefine::g_strPortraitURL = server.address() + "/cdn/Portrait";
  const std::string file = *WebPacketModule::CompressToByte(engine::encodePng(engine::Image(1, 1)));
  // Asks twice at once and waits for both answers. The counts below show that such a pair costs
  // one request at most.
  const auto load = [&](std::int64_t user) {
    int calls = 0;
    for (int i = 0; i < 2; ++i) store().GetPortraitData(user)->LoadTexture([&calls](const auto&) { ++calls; });
    while (calls < 2) frames(1);
  };
  // 7 is the player's own number, 8 somebody else's. The failed load is tried again, the good one
  // is kept: three loads, two requests.
  for (const std::int64_t user : {8, 7}) {
    plan({404, "", false});
    load(user);
    plan({200, file, false});
    load(user);
    load(user);
    EXPECT_EQ(requests.size(), 2u);
    // Ten frames at this scale let the kept portrait grow old. Only that of 8 is then asked for
    // again.
    world.clock().setTimeScale(4000);
    frames(10);
    world.clock().setTimeScale(1);
    plan({200, file, false});
    load(user);
    EXPECT_EQ(requests.size(), user == 8 ? 3u : 2u);
    requests.clear();
    // For 7 the last planned reply is left over.
    replies.clear();
  }
  EXPECT_EQ(last.path, "/cdn/Portrait/7.jpg");
}

}  // namespace
}  // namespace client
