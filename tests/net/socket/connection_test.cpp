/*
 * Drives the client's realtime connection against a running server on the loopback address and
 * watches the effects in the fake village. The fixture starts the server, puts its ports into the
 * region list and steps the world by hand until a condition holds. The second player is a Guest
 * that speaks the protocol by itself, while the client under test keeps its connection in static
 * state. The line is lost by ending the server, by orders to it, or by a listener that closes
 * after a chosen number of bytes.
 */
#include "engine/scene/scene_object.h"
#include "net/socket/server_connect.h"
#include "net/socket/tcp_packet_send.h"
#include "net/socket/voxel_receiver.h"
#include "net/web/web_packet_module.h"
#include "tests/net/socket/village_fixture.h"
#include "tests/peers/game/guest.h"
#include "tests/peers/game/running_server.h"
#include "tests/until.h"

namespace client {
namespace {

using namespace message;
using enum Protocol;
using engine::Vec3;

class ConnectionTest : public SocketVillageTest {
 protected:
  ConnectionTest() {
    players.fallback.look.body = body();
    start({0, 0, 0});
    // The ports are asked from the running server, so start() has to come before the region list
    // is filled.
    const ServerAddress address{"127.0.0.1", (*server)->villagePort(), {}};
    ClientInfo::ms_listRegion = {{address, {address}, {}, {{"127.0.0.1", (*server)->roomGamesPort(), {}}}}};
  }

  // The new server is built before the assignment destroys an old one. A test that wants the same
  // port again must therefore reset the server first.
  void start(peers::GameServer::Ports ports) {
    server = std::make_unique<peers::RunningServer>(players, peers::GameRules{.keepAlive = 0.2}, ports);
  }

  // The world's clock is manual, so time passes for the client's objects only through these steps
  // of 5 ms.
  template <class Condition>
  bool runUntil(Condition holds) {
    return happens(holds, [this] { world.step(0.005f, 0); });
  }

  // As the scenes on the way do it.
  void enterVillage() {
    // ASSERT leaves just this function and not the test that called it, so after a failure here
    // the test's later checks fail as well.
    world.create("ServerConnect")->add<ServerConnect>();
    ASSERT_TRUE(runUntil([this] { return village.scene == "Village"; }));
    AsyncUpdate::ms_bUpdatePause = false;
    // The answer to this request carries the channel, so g_iChannel == 0 shows that the server has
    // let the user in.
    TcpPacketSend::Send_CLIENT_FIRST_INFO_REQ({1, 2, 3}, engine::kNoRotation, 0, -1, -1);
    ASSERT_TRUE(runUntil([] { return PacketProcess::g_iChannel == 0; }));
  }
  std::unique_ptr<peers::Guest> comeBen() {
    auto ben = std::make_unique<peers::Guest>((*server)->villagePort());
    ben->send(CLIENT_FIRST_INFO_REQ, EnterVillage{.idx = 2, .name = "Ben"});
    return ben;
  }
  // The index operator creates the actor if there is none, so asking for Ann can't show whether
  // she has been created.
  FakeActor& ann() { return village.actors[1]; }

  // Declared before the server, so the list is built first and still exists while the server is
  // being destroyed.
  peers::PlayerList players;
  std::unique_ptr<peers::RunningServer> server;
};

TEST_F(ConnectionTest, TwoClientsMoveTalkAndActTogether) {
  enterVillage();
  const auto ben = comeBen();
  ASSERT_TRUE(runUntil([this] { return village.actors.contains(2); }));
  EXPECT_EQ(village.actors[2].name, "Ben");

  TcpPacketSend::Send_CLIENT_MOVE_POS_REQ({7, 0, 8}, true);
  EXPECT_TRUE(AsyncUpdate::ms_bCheckActionTime);
  EXPECT_EQ(ann().log, "") << "only the echo moves the avatar";
  // The echo first clears the prop that was the target and then sets the new target, hence two
  // words in the log.
  ASSERT_TRUE(runUntil([this] { return ann().log == "clear run "; }));
  EXPECT_FALSE(AsyncUpdate::ms_bCheckActionTime);
  EXPECT_EQ(ben->expect<MovePos>(CLIENT_MOVE_POS_ACK).target, Vec3(7, 0, 8));

  ben->send(CLIENT_CHATTING_REQ, Chatting{"Ben", "hi", 2});
  ben->send(CLIENT_ACTION_REQ, Action{2, 1, {}, {}, 0});
  ASSERT_TRUE(runUntil([this] { return village.actors[2].log == "say:hi action1 "; }));
  TcpPacketSend::Send_CHATTING_REQ(false, "hello");
  // The server sends chat back to the speaker too, so Ben reads his own "hi" before Ann's "hello".
  EXPECT_EQ(ben->expect<Chatting>(CLIENT_CHATTING_ACK).text, "hi");
  EXPECT_EQ(ben->expect<Chatting>(CLIENT_CHATTING_ACK).text, "hello");
}

TEST_F(ConnectionTest, WhoIsNeverConnectedGoesHomeButNotWhileTheVillageLoads) {
  enterVillage();
  // Twenty seconds are longer than the wait measured below, yet the user stays, since he was
  // connected.
  for (int i = 0; i < 20; ++i) world.step(1);
  EXPECT_EQ(village.scene, "Village");
  // Destroyed at once, so that the ServerConnect created below is the only one that counts time.
  world.findObject("ServerConnect")->destroyNow();
  AsyncUpdate::DisableRealTimeNetwork(true);

  ClientInfo::ms_listRegion.clear();
  world.create("ServerConnect")->add<ServerConnect>();
  // With an empty region list there is no server to try. After 14 seconds nothing has changed and
  // after 16 the user is at home, so the limit lies between them.
  for (int i = 0; i < 14; ++i) world.step(1);
  EXPECT_EQ(village.scene, "Village");
  for (int i = 0; i < 2; ++i) world.step(1);
  EXPECT_EQ(village.scene, "MyRoom");
}

TEST_F(ConnectionTest, AfterTheServersEndTheDialogLeadsBackToTheSamePlace) {
  enterVillage();
  // The region list still names the old village port, so the second server must listen there to be
  // found.
  const peers::GameServer::Ports ports{(*server)->villagePort(), 0, 0};
  ann().pose.position = {4, 5, 6};
  // A busy village refuses the popup by returning false. The client has to keep asking until the
  // dialog is accepted.
  village.dialogBusy = true;
  server.reset();
  world.step(3.1f, 0);  // the health test is due
  ASSERT_TRUE(runUntil([] { return AsyncUpdate::IsDisabled(); }));
  EXPECT_FALSE(village.dialog);
  village.dialogBusy = false;
  ASSERT_TRUE(runUntil([this] { return village.dialog != nullptr; })) << "it waits for its turn";

  // The first try finds nobody, and the dialog comes again.
  std::exchange(village.dialog, nullptr)();
  EXPECT_TRUE(Client::m_RealTimeConnected) << "a refused attempt has ended, too";
  world.step(0.01f, 0);
  world.step(3.1f, 0);
  ASSERT_TRUE(runUntil([this] { return village.dialog != nullptr; }));

  start(ports);
  ann().pose.position = {0, 0, 0};
  // Creates a user left over from the old connection. Coming back has to clear him away, as the
  // new server doesn't know him.
  village.actors[9];
  std::exchange(village.dialog, nullptr)();
  EXPECT_FALSE(village.actors.contains(9));
  const auto ben = comeBen();
  ASSERT_TRUE(runUntil([this] { return village.actors.contains(2); }));
  // Ben and Ann reach the new server in either order. If Ann was first she stands in Ben's list,
  // otherwise his list is empty and she is announced to him afterwards.
  const auto list = ben->expect<VillageUserList>(CLIENT_ROOM_USER_LIST_ACK);
  const auto seen = list.items.empty() ? ben->expect<VillageUserIn>(CLIENT_ROOM_IN_ACK).user : list.items[0];
  EXPECT_EQ(seen.idx, 1);
  EXPECT_EQ(seen.name, "Ann");
  EXPECT_EQ(seen.pose.position, ann().pose.position);
}

TEST_F(ConnectionTest, AFallOrAMissingEchoAlsoOpensTheDialog) {
  enterVillage();
  ann().pose.position.y = -51;
  // Stands for a web request under way. The health test waits for its end, while messages are
  // still handled.
  WebPacketModule::ms_bCallCallback = false;
  receive(CLIENT_EMOTICON_ACK, Emoticon{1, 5});
  world.step(3.1f, 0);
  EXPECT_TRUE(ann().log.ends_with("emoji5 ")) << "messages are handled beside a web request";
  EXPECT_FALSE(village.dialog) << "but the test waits";
  WebPacketModule::ms_bCallCallback = true;
  // The test has been due since the long step, so a hundredth of a second is enough now.
  world.step(0.01f, 0);
  ASSERT_TRUE(village.dialog);

  // The answer to a new entry sets the day again, which shows below that the user has really
  // entered once more.
  village.day = false;
  std::exchange(village.dialog, nullptr)();
  EXPECT_EQ(ann().pose.position, Vec3(0)) << "back at the spawn place";
  ASSERT_TRUE(runUntil([this] { return village.day; }));

  server->order("drop 32");
  TcpPacketSend::Send_CLIENT_MOVE_POS_REQ({1, 0, 1}, false);
  world.step(7.1f, 0);
  EXPECT_TRUE(village.dialog);
}

// Notes what the server says to one who comes back.
struct FakeRoomGame final : VoxelReceiver {
  std::string log;
  // Stays -1 until the server has given a seat, so that seat 0 can be told from none.
  std::int32_t seat = -1;

  void SetMyUserIndex(std::int32_t iIndex) override { seat = iIndex; }
  void OnRecvConnectionCheck(std::int32_t, std::int64_t) override { log += "back "; }
  void OnRecvConnectionCheckFail() override { log += "refused "; }
  void OnDisconnect() override { log += "lost "; }
};

TEST_F(ConnectionTest, WhoHasARoomComesBackToItAndWhoHasNoneAsksOnEachNewConnection) {
  FakeRoomGame game;
  // The room number is static and outlives a test, so it is cleared here and again at the end.
  PacketProcess::g_iMMOGameRoomID = -1;
  const auto breakLine = [this] {
    ASSERT_TRUE(runUntil([this] {
      server->order("cut 0");  // it may not have taken the line yet
      return !Client::Update();
    }));
    // The loss is noticed by the health test, which is due after this step. Taking the dialog's
    // callback and calling it is the user's OK.
    world.step(3.1f, 0);
    ASSERT_TRUE(runUntil([this] { return village.dialog != nullptr; }));
    EXPECT_FALSE(VoxelReceiver::ms_bTryConnected);
    std::exchange(village.dialog, nullptr)();
    ASSERT_TRUE(runUntil([] { return Client::IsConnected(); }));
  };
  const auto ask = [&] {
    VoxelReceiver::ms_bTryConnected = TcpPacketSend::Send_MMOGAME_CONNECT_REQ({}, engine::kNoRotation, 0);
    EXPECT_TRUE(VoxelReceiver::ms_bTryConnected);
    ASSERT_TRUE(runUntil([&] { return game.seat == 0; }));
  };

  AsyncUpdate::Instance()->StartAsync(eConnectTarget::MMOGame);
  ASSERT_TRUE(runUntil([] { return Client::IsConnected(); }));
  // No room number has been given yet, so the new connection must not ask for a return, and the
  // log gets "lost " alone.
  breakLine();  // before it could ask
  ask();
  EXPECT_EQ(game.log, "lost ") << "it doesn't come back to a room that it never had";

  breakLine();
  ASSERT_TRUE(runUntil([&] { return game.log == "lost lost back "; }));
  server->order("refusereturn");
  breakLine();
  EXPECT_TRUE(runUntil([&] { return game.log == "lost lost back lost refused "; }));
  PacketProcess::g_iMMOGameRoomID = -1;
}

// A server that sends the start of two messages and goes.
TEST_F(ConnectionTest, AConnectionMayBeCutAtAnyByte) {
  Packet stop(CLIENT_TARGETMOVE_STOP_ACK);
  WriteMessage(stop, UserIdx{2});
  const std::string one(stop.Seal());
  const std::string both = one + one;
  const auto thread = std::make_shared<engine::IoThread>();
  // Written by the test's thread and read in the listener's callback on the I/O thread.
  std::atomic<std::size_t> cut = 0;
  std::unique_ptr<engine::TcpSocket> socket;
  engine::TcpListener listener(thread, 0, [&](std::unique_ptr<engine::TcpSocket> accepted) {
    socket = std::move(accepted);
    // Closes only when the send has completed, so that the chosen bytes go out before the end of
    // the connection.
    socket->send(both.substr(0, cut), [&](engine::SocketResult) { socket->close(); });
  });
  for (; cut <= both.size(); ++cut) {
    Client::ConnectRealTimeServer_Async({"127.0.0.1", listener.port(), {}});
    EXPECT_TRUE(happens([] { return !Client::Update(); }));
    Client::Close();
    std::size_t whole = 0;
    while (auto packet = Client::GetQueue().Take()) {
      EXPECT_TRUE(packet->IsValidCRC());
      ++whole;
    }
    // A message counts once its last byte is there: a cut at one.size() - 1 gives 0, at one.size()
    // 1, and at both.size() 2.
    EXPECT_EQ(whole, cut / one.size());
  }
  // The callbacks hold references to the locals above, so the thread must stop before these are
  // destroyed.
  thread->stop();
}

}  // namespace
}  // namespace client
