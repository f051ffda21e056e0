/*
 * Starts a village server on this machine and connects the client to it, so that derived tests run
 * against real answers. The constructor fills the player list, starts the server, makes its port
 * the one region and waits for the connection. After that a test calls enter() to open the stage
 * and get the local player, and come() for further guests. All of these wait through runUntil(),
 * which lets the world step meanwhile.
 */
#pragma once

#include <memory>
#include <utility>

#include "tests/peers/game/guest.h"
#include "tests/peers/game/running_server.h"
#include "tests/until.h"
#include "tests/village/control/stage.h"

namespace client {

// Ann's client and a village server; Ben and the others do what the test says.
class OnlineStageTest : public StageTest {
 protected:
  // Without a clock the server goes by this machine's.
  explicit OnlineStageTest(peers::GameServer::SecondsNow clock = {}) {
    players.fallback.look.body = body();
    // Port 0 asks the system for a free one, so the real number is read back through
    // villagePort().
    server = std::make_unique<peers::RunningServer>(players, peers::GameRules(), peers::GameServer::Ports{0, 0, 0},
                                                    std::move(clock));
    const ServerAddress address{"127.0.0.1", (*server)->villagePort(), {}};
    ClientInfo::ms_listRegion = {{address, {address}, {}, {}}};
    AsyncUpdate::Instance()->StartAsync(eConnectTarget::Village);
    EXPECT_TRUE(runUntil([] { return Client::m_RealTimeConnected.load(); }));
    AsyncUpdate::ms_bUpdatePause = true;  // as the scene before the village leaves it
  }

  template <class Condition>
  bool runUntil(Condition holds) {
    return happens(holds, [this] { world.step(0.01f); });
  }
  void enter() {
    open();
    ASSERT_TRUE(runUntil([] { return MMOActorManager::ms_kLocalPlayer && PacketProcess::g_iChannel == 0; }));
  }
  std::unique_ptr<peers::Guest> come(std::int64_t idx, const message::Pose& pose) {
    auto guest = std::make_unique<peers::Guest>((*server)->villagePort());
    guest->send(Protocol::CLIENT_FIRST_INFO_REQ, message::EnterVillage{.idx = idx, .name = "Ben", .pose = pose});
    // Waiting here lets the caller use actor(idx) at once. The guest itself lives as long as the
    // returned pointer.
    EXPECT_TRUE(runUntil([idx] { return MMOActorManager::GetMMOActorPlayer(idx) != nullptr; }));
    return guest;
  }
  static MMOActorPlayer* actor(std::int64_t idx) { return MMOActorManager::GetMMOActorPlayer(idx); }

  // Stands before the server that is built from it, so it is also destroyed after it.
  peers::PlayerList players;
  std::unique_ptr<peers::RunningServer> server;
};

}  // namespace client
