/*
 * Runs the whole application offscreen with a clock moved by hand and lets a robot play scripts on
 * it. A test usually calls open() to put a screen into the world, then play() to touch it and let
 * time pass. With meetBen() it gets a real connection to a local server and a second player who
 * hears what is sent. Server settings are statics that outlive a scene, so they are set anew for
 * each one.
 */
#pragma once

#include <gtest/gtest.h>

#include <cstdlib>
#include <memory>
#include <string>

#include "engine/scene/scene_object.h"
#include "engine/scene/templates.h"
#include "engine/scene/tree_reader.h"
#include "engine/scene/world.h"
#include "net/socket/async_update.h"
#include "net/socket/client.h"
#include "net/socket/client_info.h"
#include "net/socket/tcp_packet_send.h"
#include "net/web/recv_global_data.h"
#include "shell/server_info/server_info.h"
#include "tests/peers/game/guest.h"
#include "tests/peers/game/running_server.h"
#include "tests/robot/robot.h"

namespace client {

// The village's screen over a small place. Set CLIENT_PICTURES to a folder to look at it, too.
class HudScene : public testing::Test {
 protected:
  explicit HudScene(int width = 1280, int height = 720, const char* scene = "GalleryVillage")
      : application({.options = {.offscreen = true, .width = width, .height = height, .scene = scene},
                     .content = CLIENT_CONTENT,
                     .files = testing::TempDir() + "village_hud",
                     .window = pictures != nullptr,
                     .clock = engine::Clock::Source::Manual}) {
    // Derived tests may change these afterwards, but then have to call open() again for a new
    // screen to read them.
    ServerInfo::ms_iChatEnable = 1;
    ServerInfo::ms_iChannelCount = 25;
    ServerInfo::ms_iChannelGroupCount = 10;
    play("run 0.1");
  }
  ~HudScene() override {
    // This body runs before the members are destroyed, so the network stops while the server still
    // exists. The channel is reset because it would otherwise reach the next test.
    AsyncUpdate::DisableRealTimeNetwork(true);
    PacketProcess::g_iChannel = -1;
  }

  // With changes of the screen's template, each with a comma in front.
  void open(const std::string& changes = {}, const std::string& screen = "ui/village_hud") {
    if (hud) hud->destroyNow();
    // A test may choose its channel before opening. Only the unset value -1 is replaced.
    if (PacketProcess::g_iChannel < 0) PacketProcess::g_iChannel = 0;
    // The changes land behind the include, as in {"include": "ui/village_hud", "MMOUIRoot":
    // {...}}. That is why they must bring their own comma.
    const std::string text = R"({"include": ")" + screen + '"' + changes + "}";
    engine::SceneObject* stored = engine::readTemplate(world, text, "test");
    hud = world.clone(*stored);
    // The clone is the screen in use. The template it came from would otherwise stay in the world
    // beside it.
    stored->destroyNow();
    play("run 0.8");
  }
  engine::SceneObject* add(const char* strTemplate, engine::SceneObject* parent = nullptr) {
    return world.clone(*world.templates().find(strTemplate), parent);
  }
  // The robot answers with an empty text when the script went through. A failure is recorded, but
  // the test goes on.
  void play(const std::string& script) { EXPECT_EQ(robot.play(script), ""); }
  void shot(const std::string& name) { play("shot " + name); }

  // The player enters the first stage of a server, where Ben is already.
  void meetBen() {
    RecvGlobalData::Instance().m_lIdx = 1;
    server = std::make_unique<peers::RunningServer>(players);
    const ServerAddress address{"127.0.0.1", (*server)->villagePort(), {}};
    ClientInfo::ms_listRegion = {{address, {address}, {}, {}}};
    ben = std::make_unique<peers::Guest>((*server)->villagePort());
    ben->send(Protocol::CLIENT_FIRST_INFO_REQ, message::EnterVillage{.idx = 2, .name = "Ben"});
    AsyncUpdate::Instance()->StartAsync(eConnectTarget::Village);
    ASSERT_TRUE(robot.waitFor([] { return Client::m_RealTimeConnected.load(); }));
    // open() may have set the channel to 0 already. Without this reset the wait below would end
    // before the server has answered.
    PacketProcess::g_iChannel = -1;
    TcpPacketSend::Send_CLIENT_FIRST_INFO_REQ({}, engine::kNoRotation, 0, -1, -1);
    ASSERT_TRUE(robot.waitFor([] { return PacketProcess::g_iChannel == 0; }));
  }
  std::string benHears() { return std::string(ben->expect<message::Chatting>(Protocol::CLIENT_CHATTING_ACK).text); }

  // The order of the members matters. The application and the robot read this pointer while they
  // are built, and the robot needs the application. Destruction runs backwards, so the application
  // goes before Ben and the server.
  const char* pictures = std::getenv("CLIENT_PICTURES");
  peers::PlayerList players;
  std::unique_ptr<peers::RunningServer> server;
  std::unique_ptr<peers::Guest> ben;
  Application application;
  engine::World& world = application.world();
  robot::Robot robot{application, pictures ? pictures : ""};
  engine::SceneObject* hud = nullptr;
};

}  // namespace client
