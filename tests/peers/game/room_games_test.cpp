#include "net/socket/room_messages.h"
#include "tests/peers/game/guest.h"
#include "tests/peers/game/running_server.h"

namespace peers {
namespace {

using namespace client::message;
using enum client::Protocol;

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
  void askPhase(std::initializer_list<Guest*> guests, std::uint8_t phase) {
    for (Guest* guest : guests) guest->send(MMOGAME_PHASE_REQ, Single<std::uint8_t>{phase});
  }
  void expectPhase(std::uint8_t phase) {
    for (Guest* guest : {ann.get(), ben.get(), cid.get()}) {
      EXPECT_EQ(guest->expect<Single<std::uint8_t>>(MMOGAME_PHASE_ACK).value, phase);
    }
  }
  // Up to the seeking: Ann seeks.
  void startHideAndSeek() {
    server.order("hideandseek 1");
    server.order("seeker 1");
    ann = come(1), ben = come(2), cid = come(3);
    for (Guest* guest : {ann.get(), ben.get(), cid.get()}) guest->send(MMOGAME_READY_REQ, Single<bool>{true});
    for (Guest* guest : {ann.get(), ben.get(), cid.get()}) {
      EXPECT_EQ(guest->expect<UserIdx>(MMOGAME_READY_ACK).value, 1);
    }
    askPhase({ann.get(), ben.get(), cid.get()}, 1);
    expectPhase(1);
    askPhase({ben.get()}, 2);  // the others' requests never come
    expectPhase(2);
  }

  PlayerList players;
  RunningServer server{players, {.lostPlace = 0.5, .roomSeats = 3, .hidePlayers = 3, .phaseWait = 0.2}};
  std::unique_ptr<Guest> ann, ben, cid;
  RoomConnected room;
};

TEST_F(RoomGamesTest, OthersFollowWhatAPlayerDoes) {
  ann = come(1);
  ben = come(2);
  EXPECT_EQ(room.seat, 1);
  EXPECT_EQ(ann->expect<RoomUser>(MMOGAME_ROOM_IN_ACK).idx, 2);
  ben->send(MMOGAME_MOVE_STOP_REQ, MoveStop{2, {{1, 2, 3}}, 4});
  EXPECT_EQ(ann->expect<RoomTransform>(MMOGAME_MOVE_STOP_ACK).pose.position, engine::Vec3(1, 2, 3));
  ben->send(MMOGAME_ACTION_REQ, RoomAction{2, 6, {}, {}, {7, 8, 9, 10}, 0});
  EXPECT_EQ(ann->expect<RoomAction>(MMOGAME_ACTION_ACK).params[3], 10);
  ben->send(CLIENT_CHATTING_REQ, Chatting{"Ben", "hi", 2});
  EXPECT_FALSE(ben->comesBefore(MMOGAME_ACTION_ACK, CLIENT_CHATTING_ACK));

  ben->close();
  EXPECT_EQ(ann->expect<UserIdx>(MMOGAME_ROOM_OUT_ACK).value, 2);
  EXPECT_EQ(comeBack(ben, 2).seat, 1);
  EXPECT_EQ(ann->expect<RoomUserList>(MMOGAME_ROOM_USER_LIST_ACK).items.at(0).idx, 2);
  server.order("refusereturn");
  EXPECT_FALSE(comeBack(ben, 2).accepted);
}

TEST_F(RoomGamesTest, HideAndSeekPaysForCatchesAndSurvival) {
  startHideAndSeek();
  ben->send(MMOGAME_KILL_REQ, UserIdx{3});  // he doesn't seek
  ann->send(MMOGAME_KILL_REQ, UserIdx{3});
  ann->send(MMOGAME_KILL_REQ, UserIdx{3});
  ann->send(MMOGAME_RESULT_REQ, Single<std::uint8_t>{1});
  const auto rewards = ben->expect<RoomRewards>(MMOGAME_RESULT_ACK);
  EXPECT_EQ(rewards.result, 1);
  ben->send(MMOGAME_RESULT_REQ, Single<std::uint8_t>{2});  // the first one counts
  ben->send(CLIENT_CHATTING_REQ, Chatting{.idx = 2});
  EXPECT_FALSE(ben->comesBefore(MMOGAME_RESULT_ACK, CLIENT_CHATTING_ACK));
  server.look([this] { EXPECT_EQ(players.coins, (std::map<std::int64_t, std::int64_t>{{1, 10}, {2, 20}})); });
}

TEST_F(RoomGamesTest, ALostPlayerMayComeBackInTimeAndALostSeekerEndsTheMatch) {
  startHideAndSeek();
  ben->close();
  const auto back = comeBack(ben, 2);
  EXPECT_TRUE(back.accepted);
  EXPECT_EQ(back.state, 5);
  EXPECT_EQ(back.param, 1);
  EXPECT_NE(come(4), nullptr);
  EXPECT_NE(room.room, 1) << "no newcomers in a match";
  ann->close();
  EXPECT_EQ(cid->expect<RoomRewards>(MMOGAME_RESULT_ACK).result, 3);
}

}  // namespace
}  // namespace peers
