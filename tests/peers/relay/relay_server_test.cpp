#include "peers/relay/relay_server.h"

#include <gtest/gtest.h>

#include <chrono>
#include <functional>
#include <optional>

#include "engine/core/log.h"
#include "engine/net/event.h"
#include "engine/net/io_thread.h"
#include "engine/relay/relay_client.h"
#include "engine/scene/world.h"
#include "tests/until.h"

using namespace engine;

namespace peers {
namespace {

struct RelayServerTest : testing::Test {
  std::shared_ptr<IoThread> thread = std::make_shared<IoThread>();
  RelayServer server{thread, 0};
  World world;
  RelayClient anna{world}, ben{world};

  RelayServerTest() {
    for (RelayClient* client : {&anna, &ben}) client->settings.port = server.port();
  }
  ~RelayServerTest() override { thread->stop(); }

  bool runUntil(const std::function<bool()>& condition) {
    return happens(condition, [this] { anna.update(), ben.update(); });
  }
  void order(const char* line) {
    Event done;
    thread->post([&] {
      EXPECT_EQ(server.command(line), "ok");
      done.set();
    });
    ASSERT_TRUE(done.wait(5000));
  }
};

TEST_F(RelayServerTest, ServesClientsOverTheNetwork) {
  ASSERT_TRUE(anna.connect() && ben.connect());
  ASSERT_TRUE(runUntil([&] { return anna.connected() && ben.connected(); }));
  EXPECT_LT(anna.ping(), 50);
  anna.createRoom("room", 2);
  ASSERT_TRUE(runUntil([&] { return anna.inRoom(); }));
  order("delay 100");
  const auto start = std::chrono::steady_clock::now();
  ben.joinRoom("room");
  ASSERT_TRUE(runUntil([&] { return anna.members().size() == 2; }));
  EXPECT_GE(std::chrono::steady_clock::now() - start, std::chrono::milliseconds(95));
  order("cut 2");
  EXPECT_TRUE(runUntil([&] { return !ben.connected() && anna.members().size() == 1; }));
}

TEST_F(RelayServerTest, RefusesNonsense) {
  LogCapture log;
  TcpSocket stranger;
  Event connected, ended;
  stranger.connect(IpAddress::loopback(), server.port(), [&](SocketResult) { connected.set(); });
  ASSERT_TRUE(connected.wait(5000));
  stranger.send(RelayStream::frame("nonsense"));
  stranger.send(std::string(8, '\xff'));
  std::byte answer[1];
  stranger.receive(answer, [&](SocketResult, std::size_t) { ended.set(); });
  EXPECT_TRUE(ended.wait(5000));
  EXPECT_TRUE(log.contains("no message") && log.contains("too long"));
}

TEST_F(RelayServerTest, NobodyThereIsAFailedAttempt) {
  struct Listener : RelayListener, Tracked {
    std::optional<RelayEnd> end;
    void relayDisconnected(RelayEnd cause) override { end = cause; }
  } listener;
  anna.setListener(&listener);
  anna.settings.port = 1;
  EXPECT_TRUE(anna.connect());
  EXPECT_TRUE(runUntil([&] { return listener.end == RelayEnd::NotReached; }));
  anna.settings.address = "no address";
  EXPECT_FALSE(anna.connect());
}

}  // namespace
}  // namespace peers
