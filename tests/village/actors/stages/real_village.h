#pragma once

#include <gtest/gtest.h>

#include <chrono>
#include <filesystem>
#include <glm/geometric.hpp>
#include <map>
#include <optional>
#include <string>
#include <thread>

#include "app/application.h"
#include "engine/input/input.h"
#include "engine/scene/scene_object.h"
#include "engine/scene/world.h"
#include "net/socket/async_update.h"
#include "net/socket/packet_process.h"
#include "peers/server/local_servers.h"
#include "tests/peers/server/kept_ports.h"
#include "tests/robot/robot.h"
#include "tests/until.h"
#include "village/actors/mmo_actor_local_player.h"
#include "village/actors/mmo_actor_manager.h"
#include "village/props/mmo_portal.h"

namespace client {

// The whole client in the real stages, with all local servers. Nothing is drawn.
class RealVillageTest : public testing::Test {
 protected:
  static constexpr engine::Vec2 kStick{152, 152};  // its middle

  enum class Start { InVillage, LoggedIn };  // with a sample player, or with an account and all that the web knows

  explicit RealVillageTest(Start start = Start::InVillage) {
    openServers();
    Application::Setup setup{.options = {.offscreen = true, .scene = start == Start::InVillage ? "ServerConnect" : ""},
                             .content = CLIENT_CONTENT,
                             .serverInfo = servers->serverInfo(),
                             .files = emptyFolder(),
                             .window = false,
                             .sound = false,
                             .clock = engine::Clock::Source::Manual};
    setup.device.id = "rich";
    application.emplace(setup);
    robot.emplace(*application, "");
    if (start == Start::LoggedIn) {
      const char* way = "tap \"Play as guest\"\ntap \"Yes\"\nwait scene Lobby\nwait \"My room\"\nrun 0.7\nstage 0";
      EXPECT_EQ(robot->play(way), "");
    }
    EXPECT_TRUE(until([] { return isThere(); }));
  }
  // The next client begins afresh.
  ~RealVillageTest() override {
    AsyncUpdate::DisableRealTimeNetwork(true);
    PacketProcess::LeaveTent();
    MMOActorManager::ms_iNowStage = -1;
  }

  // Logins stay on the disk, and other programs may run these tests at the same time.
  static std::string emptyFolder() {
    const testing::TestInfo& test = *testing::UnitTest::GetInstance()->current_test_info();
    const std::string folder = testing::TempDir() + "real_village_" + test.test_suite_name();
    std::filesystem::remove_all(folder);
    return folder;
  }
  // On the same ports each time.
  void openServers() { servers.emplace(peers::LocalServers::Setup{.content = CLIENT_CONTENT, .ports = ports}); }

  static bool isThere() { return static_cast<bool>(MMOActorManager::ms_kLocalPlayer); }
  static MMOActorLocalPlayer& player() { return *MMOActorManager::ms_kLocalPlayer; }
  const std::string& scene() { return application->world().activeScene(); }

  void frames(int count) {
    for (int i = 0; i < count; ++i) application->frame(1 / 30.0f);
  }
  // The servers have their own time.
  void frame() {
    frames(1);
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
  }
  template <class Condition>
  bool until(Condition&& holds) {
    return happens(holds, [this] { frames(1); });
  }

  // The avatar comes out of a portal, and walks away from it when the server says so.
  void arrive() {
    const MMOActorManager& manager = *MMOActorManager::Instance();
    const engine::Vec3 place = manager.GetPlaceAround(manager.GetSpawnPos().position);
    EXPECT_TRUE(until([&] { return !player().IsPathAlive() && glm::distance(player().GetRenderPos(), place) < 0.3f; }));
  }

  void finger(engine::InputEvent::Type type, engine::Vec2 place) {
    application->input().add({.type = type, .position = place});
    frame();
  }
  // With the finger that is on the stick already, or with a new one.
  bool canWalk(bool holds = false) {
    using enum engine::InputEvent::Type;
    const std::string here = scene();
    const engine::Vec3 before = player().GetRenderPos();
    if (!holds) finger(FingerDown, kStick);
    bool walks = false;
    for (const engine::Vec2 push : {engine::Vec2(0, 80), {80, 0}, {0, -80}, {-80, 0}}) {  // there may be a wall
      if (walks) break;
      finger(FingerMove, kStick + push);
      const auto patience = std::chrono::steady_clock::now() + std::chrono::seconds(2);
      while (!walks && std::chrono::steady_clock::now() < patience) {
        frame();
        walks = scene() != here || !isThere() || glm::distance(before, player().GetRenderPos()) > 0.3f;
      }
    }
    finger(FingerUp, kStick);
    return walks;
  }

  // Into that one of the portals to other stages through which the player went least. It works after a while.
  void leave() {
    frames(95);
    const MMOPortal* next = nullptr;
    const auto uses = [this](const MMOPortal& portal) -> int& { return taken[scene() + portal.object().name()]; };
    for (const MMOPortal* portal : application->world().findAll<MMOPortal>()) {
      if (portal->object().name() == "Portal_Home") continue;
      if (next == nullptr || uses(*portal) < uses(*next)) next = portal;
    }
    ASSERT_NE(next, nullptr);
    ++uses(*next);
    player().DoMoveStopAndStopPathFind();
    player().SetPosImm3(next->object().position() + engine::Vec3(0, 0, 3));  // who came out of it has to leave it first
    frames(2);
    player().SetPosImm3(next->object().position());
  }

  const peers::KeptPorts keptPorts;
  const peers::LocalServers::Ports ports = keptPorts.ports();
  std::optional<peers::LocalServers> servers;
  std::optional<Application> application;
  std::optional<robot::Robot> robot;
  std::map<std::string, int> taken;
};

}  // namespace client
