#include <array>
#include <chrono>
#include <memory>
#include <string>

#include "engine/core/log.h"
#include "net/socket/room_messages.h"
#include "tests/peers/game/guest.h"
#include "tests/peers/game/running_server.h"
#include "tests/until.h"

namespace peers {
namespace {

using namespace client::message;
using enum client::Protocol;
using Phase = Single<std::uint8_t>;
using Result = Single<std::uint8_t>;

constexpr std::uint8_t kSpawn = 1, kChangeBlock = 6, kCatch = 8;

// The players are named after their numbers: Ann 1, Ben 2, Cid 3.
class RoomGamesTest : public testing::Test {
 protected:
  std::unique_ptr<Guest> come(std::int64_t idx) {
    auto guest = std::make_unique<Guest>(server->roomGamesPort());
    guest->send(MMOGAME_CONNECT_REQ, RoomConnect{idx, "guest", {}, 0});
    room = guest->expect<RoomConnected>(MMOGAME_CONNECT_ACK);
    return guest;
  }
  RoomReconnected comeBack(std::unique_ptr<Guest>& guest, std::int64_t idx) {
    guest = std::make_unique<Guest>(server->roomGamesPort());
    guest->send(MMOGAME_CONNECTION_CHECK_REQ, RoomConnect{idx, "guest", {}, room.room});
    return guest->expect<RoomReconnected>(MMOGAME_CONNECTION_CHECK_ACK);
  }
  std::array<Guest*, 3> all() const { return {ann.get(), ben.get(), cid.get()}; }

  // As long as that message travels to the guest, no other of that id comes.
  static bool hears(Guest& guest, Guest& speaker, std::int64_t idx, client::Protocol id) {
    speaker.send(CLIENT_CHATTING_REQ, Chatting{.idx = idx});
    return guest.comesBefore(id, CLIENT_CHATTING_ACK);
  }
  void expectPhase(std::uint8_t phase) {
    for (Guest* guest : all()) EXPECT_EQ(guest->expect<Phase>(MMOGAME_PHASE_ACK).value, phase);
  }

  // Ann will seek.
  void gather() {
    for (const int idx : {1, 2, 3}) server.order("game " + std::to_string(idx) + " 1");
    server.order("seeker 1");
    ann = come(1), ben = come(2), cid = come(3);
    for (Guest* guest : all()) guest->send(MMOGAME_READY_REQ, Single<bool>{true});
    for (Guest* guest : all()) EXPECT_EQ(guest->expect<UserIdx>(MMOGAME_READY_ACK).value, 1);
  }
  void startSeeking() {
    gather();
    for (Guest* guest : all()) guest->send(MMOGAME_PHASE_REQ, Phase{1});
    expectPhase(1);
    ben->send(MMOGAME_PHASE_REQ, Phase{2});  // the others' requests never come
    expectPhase(2);
  }

  PlayerList players;
  GameRules rules{
      .lostPlace = 0.5, .hidePlayers = 3, .readyWait = 0.5, .rouletteTime = 0.3, .hideTime = 0.3, .phaseWait = 0.2};
  RunningServer server{players, rules};
  std::unique_ptr<Guest> ann, ben, cid;
  RoomConnected room;
};

TEST_F(RoomGamesTest, OthersFollowWhatAPlayerDoes) {
  ann = come(1);
  ann->send(MMOGAME_ACTION_REQ, RoomAction{1, kSpawn, {{4, 5, 6}}, {}, {}, 0});
  ann->send(CLIENT_CHATTING_REQ, Chatting{.idx = 1});
  ann->expect<Chatting>(CLIENT_CHATTING_ACK);
  ben = come(2);
  EXPECT_EQ(room.seat, 1);
  EXPECT_EQ(ben->expect<RoomUserList>(MMOGAME_ROOM_USER_LIST_ACK).items.at(0).pose.position, engine::Vec3(4, 5, 6));
  EXPECT_EQ(ann->expect<RoomUser>(MMOGAME_ROOM_IN_ACK).idx, 2);
  cid = come(3);
  EXPECT_EQ(cid->expect<RoomUserList>(MMOGAME_ROOM_USER_LIST_ACK).items.size(), 1u);
  EXPECT_EQ(cid->expect<RoomUser>(MMOGAME_ROOM_IN_ACK).idx, 2) << "he is still loading and doesn't stand anywhere";

  ben->send(MMOGAME_ACTION_REQ, RoomAction{2, kSpawn, {}, {}, {}, 0});
  ben->send(MMOGAME_MOVE_START_REQ, RoomMoveStart{2, {1, 0, 0}, {0, 0, 1}});
  ben->send(MMOGAME_TRANSFORM_SYNC_REQ, RoomTransform{2, {{1, 0, 1}}});
  ben->send(MMOGAME_MOVE_STOP_REQ, MoveStop{2, {{1, 2, 3}}, 4});
  ben->send(MMOGAME_ACTION_REQ, RoomAction{2, kChangeBlock, {}, {}, {7, 8, 9, 10}, 0});
  EXPECT_EQ(ann->expect<RoomMoveStart>(MMOGAME_MOVE_START_ACK).velocity.z, 1);
  EXPECT_EQ(ann->expect<RoomTransform>(MMOGAME_TRANSFORM_SYNC_ACK).pose.position.z, 1);
  EXPECT_EQ(ann->expect<RoomTransform>(MMOGAME_MOVE_STOP_ACK).pose.position, engine::Vec3(1, 2, 3));
  EXPECT_EQ(ann->expect<RoomAction>(MMOGAME_ACTION_ACK).params[3], 10);
  EXPECT_FALSE(hears(*ben, *ben, 2, MMOGAME_ACTION_ACK));

  ben->close();
  EXPECT_EQ(ann->expect<UserIdx>(MMOGAME_ROOM_OUT_ACK).value, 2);
  EXPECT_EQ(comeBack(ben, 2).seat, 1);
  EXPECT_EQ(ann->expect<RoomUserList>(MMOGAME_ROOM_USER_LIST_ACK).items.at(0).idx, 2);
  server.order("refusereturn");
  EXPECT_FALSE(comeBack(ben, 2).accepted);
}

TEST_F(RoomGamesTest, NobodyActsForOthersOrFasterThanAnybodyCanPlay) {
  engine::LogCapture log;
  players.players[2].name = "Ben";
  ann = come(1), ben = come(2);
  ben->send(MMOGAME_CONNECT_REQ, RoomConnect{4, "another", {}, 0});
  ben->send(MMOGAME_MOVE_STOP_REQ, MoveStop{1, {{9, 9, 9}}, 0});
  ben->send(MMOGAME_ACTION_REQ, RoomAction{.idx = 77, .action = kSpawn});
  ben->send(CLIENT_CHATTING_REQ, Chatting{"Ann", "I am Ann", 1});
  ben->send(CLIENT_CHATTING_REQ, Chatting{"Ann", "hi", 2});
  const auto heard = ann->expect<Chatting>(CLIENT_CHATTING_ACK);
  EXPECT_EQ(heard.name, "Ben");
  EXPECT_EQ(heard.text, "hi");

  for (int i = 0; i < 400; ++i) ben->send(MMOGAME_ACTION_REQ, RoomAction{.idx = 2, .action = kChangeBlock});
  int blocks = 0;
  const auto hearsHimStop = [&] {  // which he does after all that
    bool stopped = false;
    ben->send(MMOGAME_MOVE_STOP_REQ, MoveStop{.idx = 2});
    ann->send(CLIENT_CHATTING_REQ, Chatting{.idx = 1});
    for (auto id = ann->next(); id != CLIENT_CHATTING_ACK; id = ann->next()) {
      blocks += id == MMOGAME_ACTION_ACK;
      stopped |= id == MMOGAME_MOVE_STOP_ACK;
    }
    return stopped;
  };
  ASSERT_TRUE(happens(hearsHimStop)) << "he may go on after a while";
  EXPECT_GT(blocks, 150);
  EXPECT_LT(blocks, 250);
  const std::string refused = "is refused";
  EXPECT_TRUE(log.contains(refused));
  EXPECT_EQ(log.text().find(refused), log.text().rfind(refused)) << "one line, however often he tries";
}

TEST_F(RoomGamesTest, WhoComesAgainAndAgainSoonDisturbsNobody) {
  ann = come(1);
  const int first = room.room;
  int visits = 0;
  for (; visits < 100 && room.room == first; ++visits) ben = come(2);
  EXPECT_GT(visits, 10);
  EXPECT_LT(visits, 40);
  int returns = 0;
  while (returns < 100 && comeBack(ben, 2).accepted) ++returns;
  EXPECT_LT(returns, 20);
}

TEST_F(RoomGamesTest, EachGameHasRoomsOfItsOwnAndAMatchNoMorePlayersThanItNeeds) {
  for (const int idx : {1, 2, 3, 5}) server.order("game " + std::to_string(idx) + " 1");
  const auto roomOf = [this](std::int64_t idx, std::unique_ptr<Guest>& guest) { return guest = come(idx), room.room; };
  std::unique_ptr<Guest> dan, eve;
  const int match = roomOf(1, ann);
  const int sandbox = roomOf(4, dan);
  EXPECT_NE(sandbox, match);
  EXPECT_EQ(roomOf(2, ben), match);
  EXPECT_EQ(roomOf(3, cid), match);
  EXPECT_NE(roomOf(5, eve), match) << "it is full, though everybody is still loading";

  // Who has gone keeps nobody from a match.
  cid->close();
  EXPECT_EQ(ann->expect<UserIdx>(MMOGAME_ROOM_OUT_ACK).value, 3);
  server.order("game 6 1");
  EXPECT_EQ(roomOf(6, cid), match);
  server.order("game 1 0");
  EXPECT_EQ(roomOf(1, ann), sandbox) << "he has changed over";
  EXPECT_TRUE(happens([&] { return ben->ended(); })) << "nor does one who never gets ready";
}

TEST_F(RoomGamesTest, HideAndSeekPaysForCatchesAndSurvival) {
  startSeeking();
  const RoomAction caught{.action = kCatch, .longParam = 3};
  const auto tryCatch = [&caught](Guest& guest, std::int64_t idx) {
    RoomAction action = caught;
    action.idx = idx;
    guest.send(MMOGAME_ACTION_REQ, action);
    guest.send(MMOGAME_KILL_REQ, UserIdx{3});
  };
  tryCatch(*ben, 2);                         // he doesn't seek
  ben->send(MMOGAME_RESULT_REQ, Result{2});  // nor does he end the match
  EXPECT_FALSE(hears(*cid, *ben, 2, MMOGAME_ACTION_ACK));
  tryCatch(*ann, 1);
  tryCatch(*ann, 1);
  EXPECT_EQ(cid->expect<RoomAction>(MMOGAME_ACTION_ACK).longParam, 3);
  ann->send(MMOGAME_RESULT_REQ, Result{1});
  EXPECT_EQ(ben->expect<RoomRewards>(MMOGAME_RESULT_ACK).result, 1);
  ann->send(MMOGAME_RESULT_REQ, Result{2});  // the first one counts
  EXPECT_FALSE(hears(*ben, *ann, 1, MMOGAME_RESULT_ACK));
  server.look([this] { EXPECT_EQ(players.coins, (std::map<std::int64_t, std::int64_t>{{1, 10}, {2, 20}})); });
}

TEST_F(RoomGamesTest, NoEarlyRequestShortensAPhase) {
  gather();
  const auto begin = std::chrono::steady_clock::now();
  const auto passed = [begin] {
    return std::chrono::duration<double>(std::chrono::steady_clock::now() - begin).count();
  };
  for (const std::uint8_t phase : {2, 1}) {
    for (Guest* guest : all()) guest->send(MMOGAME_PHASE_REQ, Phase{phase});
  }
  ann->send(MMOGAME_ACTION_REQ, RoomAction{.idx = 1, .action = kCatch, .longParam = 2});
  ann->send(MMOGAME_RESULT_REQ, Result{1});
  EXPECT_FALSE(hears(*ben, *ann, 1, MMOGAME_ACTION_ACK)) << "nobody seeks yet";
  expectPhase(1);
  EXPECT_GE(passed(), 0.2);
  for (Guest* guest : all()) guest->send(MMOGAME_PHASE_REQ, Phase{2});
  expectPhase(2);
  EXPECT_GE(passed(), 0.5);
}

TEST_F(RoomGamesTest, ALostPlayerMayComeBackInTimeAndALostSeekerEndsTheMatch) {
  startSeeking();
  ann->send(MMOGAME_KILL_REQ, UserIdx{2});
  EXPECT_FALSE(hears(*cid, *ann, 1, MMOGAME_RESULT_ACK));
  ben->close();
  const auto back = comeBack(ben, 2);
  EXPECT_EQ(ben->expect<RoomAction>(MMOGAME_ACTION_ACK).longParam, 2) << "he may not have heard that he was caught";
  EXPECT_TRUE(back.accepted);
  EXPECT_EQ(back.state, 5);
  EXPECT_EQ(back.param, 1);
  server.order("game 4 1");
  EXPECT_NE(come(4), nullptr);
  EXPECT_NE(room.room, 1) << "no newcomers in a match";
  ann->close();
  EXPECT_EQ(cid->expect<RoomRewards>(MMOGAME_RESULT_ACK).result, 3);
}

TEST_F(RoomGamesTest, WhoLeavesAMatchForAnotherGameIsMissedThereAsAnyOther) {
  startSeeking();
  server.order("game 1 0");
  ann = come(1);
  EXPECT_EQ(cid->expect<RoomRewards>(MMOGAME_RESULT_ACK).result, 3);
  EXPECT_FALSE(hears(*ann, *ann, 1, MMOGAME_RESULT_ACK)) << "he plays something else";
}

}  // namespace
}  // namespace peers
