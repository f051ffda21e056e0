#include "engine/core/log.h"
#include "engine/core/random.h"
#include "net/socket/village_messages.h"
#include "tests/peers/game/guest.h"
#include "tests/peers/game/running_server.h"
#include "tests/until.h"

namespace peers {
namespace {

using namespace client::message;
using enum client::Protocol;

class VillageTest : public testing::Test {
 protected:
  VillageTest() {
    players.players[1] = {.name = "Ann", .look = {}, .pet = 7, .petName = "Rex"};
    players.players[2] = {.name = "Ben", .look = {}, .pet = 0, .petName = {}};
  }

  std::unique_ptr<Guest> come(std::int64_t idx, std::int32_t stage = 0) {
    auto guest = std::make_unique<Guest>(server->villagePort());
    guest->send(CLIENT_FIRST_INFO_REQ, EnterVillage{idx, "guest", Pose{{1, 0, 2}}, stage, -1, -1, {}});
    guest->expect<VillageEntry>(CLIENT_FIRST_INFO_ACK);
    return guest;
  }
  // Through a portal or to another channel, as a client does it.
  void change(Guest& guest, RoomChange target) {
    guest.send(CLIENT_ROOM_CHANGE_REQ, target);
    ASSERT_EQ(guest.expect<Single<std::int32_t>>(CLIENT_ROOM_CHANGE_ACK).value, 0);
    load(guest);
  }
  StageEntry load(Guest& guest) {
    guest.send(CLIENT_LOADING_COMPLETE_REQ, Pose{});
    return guest.expect<StageEntry>(CLIENT_LOADING_COMPLETE_ACK);
  }
  std::size_t neighbours(Guest& guest) { return guest.expect<VillageUserList>(CLIENT_ROOM_USER_LIST_ACK).items.size(); }

  PlayerList players;
  RunningServer server{
      players,
      {.channels = 3,
       .roomPlaces = 4,
       .tentPlaces = 2,
       .vehicles = {{50, {.approaches = {{0, 0, 0}, {0, 0, 0.3f}}, .dockOffset = 0, .stay = 0, .settling = 0}}}}};
};

TEST_F(VillageTest, NewcomersAndThoseWhoAreThereSeeEachOther) {
  auto ann = come(1);
  EXPECT_EQ(neighbours(*ann), 0u);
  auto ben = come(2);
  const auto in = ann->expect<VillageUserIn>(CLIENT_ROOM_IN_ACK);
  EXPECT_EQ(in.user.idx, 2);
  EXPECT_EQ(in.user.name, "Ben");
  EXPECT_FALSE(in.hasPet);
  EXPECT_EQ(neighbours(*ben), 1u);
  const auto pets = ben->expect<VillagePetList>(CLIENT_ROOM_PET_LIST_ACK);
  ASSERT_EQ(pets.items.size(), 1u);
  EXPECT_EQ(pets.items[0].petName, "Rex");
  server.order("night 2");
  const auto night = ben->expect<DayChange>(CLIENT_DAY_CHANGE_ACK);
  EXPECT_FALSE(night.day);
  EXPECT_EQ(night.weather, 2);
  ben->close();
  EXPECT_EQ(ann->expect<UserIdx>(CLIENT_ROOM_OUT_ACK).value, 2);
}

TEST_F(VillageTest, ARequestComesBackToAllButWhatTheSenderHasDoneAlready) {
  auto ann = come(1), ben = come(2);
  ann->send(CLIENT_MOVE_POS_REQ, MovePos{1, {5, 0, 6}, true});
  for (Guest* guest : {ann.get(), ben.get()}) {
    const auto move = guest->expect<MovePos>(CLIENT_MOVE_POS_ACK);
    EXPECT_EQ(move.idx, 1);
    EXPECT_EQ(move.target, engine::Vec3(5, 0, 6));
  }
  server.order("die 5");
  ann->send(CLIENT_ACTION_REQ, Action{1, 14, {}, {}, 0});
  for (Guest* guest : {ann.get(), ben.get()}) {
    EXPECT_EQ(guest->expect<ActionEcho>(CLIENT_ACTION_ACK).die, 5);
  }
  ann->send(CLIENT_PET_GROW_REQ, Nothing{});
  server.look([this] { players.players[1].name = "Anna"; });
  ann->send(CLIENT_NAMECHANGE_REQ, Single<std::string_view>{"Anna"});
  EXPECT_EQ(ben->expect<UserIdx>(CLIENT_PET_GROW_ACK).value, 1);
  EXPECT_EQ(ben->expect<NameChangeEcho>(CLIENT_NAMECHANGE_ACK).name, "Anna");
  ann->send(CLIENT_TARGETMOVE_STOP_REQ, UserIdx{1});
  EXPECT_FALSE(ann->comesBefore(CLIENT_PET_GROW_ACK, CLIENT_TARGETMOVE_STOP_ACK));
}

TEST_F(VillageTest, NobodyActsForAnotherUser) {
  const engine::LogCapture log;
  auto ann = come(1), ben = come(2);
  ben->send(CLIENT_MOVE_POS_REQ, MovePos{1, {5, 0, 6}, true});
  ben->send(CLIENT_ACTION_REQ, Action{1, 4, {}, {}, 0});
  ben->send(CLIENT_CHATTING_REQ, Chatting{"Ann", "I give you my things", 1});
  ben->send(CLIENT_ITEM_EQUIP_REQ, ItemEquip{1, 1, 0});
  ben->send(CLIENT_CHATTING_REQ, Chatting{"Ann", "hi", 2});
  const auto chat = ann->expect<Chatting>(CLIENT_CHATTING_ACK);
  EXPECT_EQ(chat.text, "hi");
  EXPECT_EQ(chat.name, "Ben");
  for (const auto refused : {CLIENT_MOVE_POS_ACK, CLIENT_ACTION_ACK, CLIENT_ITEM_EQUIP_ACK}) {
    ben->send(CLIENT_TARGETMOVE_STOP_REQ, UserIdx{2});
    EXPECT_FALSE(ben->comesBefore(refused, CLIENT_TARGETMOVE_STOP_ACK));
  }
  EXPECT_EQ(log.text(), "User 2 acts for user 1: this is refused\n");
}

TEST_F(VillageTest, ALateGuestSeesWalkersAtTheirTargetAndNobodySittingInTheAir) {
  constexpr std::int32_t kOnSwing = 103;
  auto ann = come(1), ben = come(2), cid = come(3);
  ann->send(CLIENT_MOVE_POS_REQ, MovePos{1, {5, 0, 2}, true});
  for (Guest* guest : {ben.get(), cid.get()}) {
    const std::int64_t idx = guest == ben.get() ? 2 : 3;
    guest->send(CLIENT_CLICK_PROP_REQ, ClickProp{idx, 12, 1, {}, false});
    guest->send(CLIENT_MOVE_STOP_REQ, MoveStop{idx, {{9, 1, 9}}, kOnSwing});
  }
  ben->send(CLIENT_ACTION_REQ, Action{2, 3, {}, {}, 0});
  for (Guest* guest : {ann.get(), cid.get()}) guest->expect<ActionEcho>(CLIENT_ACTION_ACK);
  load(*cid);  // all that it sent was handled

  auto late = come(4);
  const auto users = late->expect<VillageUserList>(CLIENT_ROOM_USER_LIST_ACK).items;
  ASSERT_EQ(users.size(), 3u);
  EXPECT_EQ(users[0].pose.position, engine::Vec3(5, 0, 2));
  EXPECT_LT(engine::angleBetween(users[0].pose.rotation, engine::fromEuler({0, 90, 0})), 0.1f);
  EXPECT_EQ(users[1].localProp, -1);
  EXPECT_LT(users[1].aniState, kOnSwing);
  EXPECT_EQ(users[2].localProp, 12);
  EXPECT_EQ(users[2].aniState, kOnSwing);

  // A turning seat may stand differently on each device, so all are told where its user gets off.
  cid->send(CLIENT_ACTION_REQ, Action{3, client::MMO_ACTOR_ACTION_GETOFF_LOCAL_PROP, {}, {}, 0});
  cid->send(CLIENT_MOVE_STOP_REQ, MoveStop{3, {{8, 0, 8}}, client::MMO_ACTOR_ANISTATE_IDLE});
  EXPECT_EQ(late->expect<MovePos>(CLIENT_MOVE_POS_ACK).target, engine::Vec3(8, 0, 8));
}

TEST_F(VillageTest, RoomsAreApartAndHaveLimits) {
  auto ann = come(1), ben = come(2);
  ann->expect<VillageUserIn>(CLIENT_ROOM_IN_ACK);
  change(*ben, {0, 2});
  EXPECT_EQ(neighbours(*ben), 0u);
  EXPECT_EQ(ann->expect<UserIdx>(CLIENT_ROOM_OUT_ACK).value, 2);
  for (const RoomChange target : {RoomChange{0, 3}, RoomChange{0, -2}}) {
    ben->send(CLIENT_ROOM_CHANGE_REQ, target);
    EXPECT_EQ(ben->expect<Single<std::int32_t>>(CLIENT_ROOM_CHANGE_ACK).value, -1);
  }
  auto three = come(3), four = come(4), five = come(5), six = come(6);
  six->send(CLIENT_ROOM_CHANGE_REQ, RoomChange{0, 0});
  EXPECT_EQ(six->expect<Single<std::int32_t>>(CLIENT_ROOM_CHANGE_ACK).value, -1) << "it is full";

  // Who comes back to a full channel gets another one.
  Guest seven(server->villagePort());
  seven.send(CLIENT_FIRST_INFO_REQ, EnterVillage{7, "guest", Pose{{1, 0, 2}}, 0, 0, -1, {}});
  EXPECT_EQ(seven.expect<VillageEntry>(CLIENT_FIRST_INFO_ACK).entry.channel, 1);
}

TEST_F(VillageTest, WhoFloodsTheServerIsCutOff) {
  auto ann = come(1), ben = come(2);
  for (int i = 0; i < 2000; ++i) ben->send(CLIENT_EMOTICON_REQ, Emoticon{2, i});
  EXPECT_TRUE(happens([&] { return ben->ended(); }));
  auto three = come(3);
  EXPECT_EQ(neighbours(*three), 1u) << "the others play on";
}

TEST_F(VillageTest, ALateGuestFindsBallsWhereTheyLieAndRidersAboard) {
  auto ann = come(1), ben = come(2);
  ann->send(CLIENT_PROP_POS_REQ, PropPos{40, {1, 2, 3}});
  ann->send(CLIENT_PROP_ADDUSER_REQ, PropAddUser{50, {}});
  const std::uint8_t station = ann->expect<PropPath>(CLIENT_PROP_PATH_ACK).station;
  EXPECT_EQ(ben->expect<PropPath>(CLIENT_PROP_PATH_ACK).station, station);

  Guest late(server->villagePort());
  late.send(CLIENT_FIRST_INFO_REQ, EnterVillage{.idx = 3});
  const auto entry = late.expect<VillageEntry>(CLIENT_FIRST_INFO_ACK).entry;
  ASSERT_EQ(entry.props.size(), 2u);
  EXPECT_EQ(entry.props[0].position, engine::Vec3(1, 2, 3));
  EXPECT_EQ(entry.props[1].station, station);
  EXPECT_EQ(entry.props[1].riders, (decltype(entry.props[1].riders){1}));
  EXPECT_EQ(late.expect<VillageUserList>(CLIENT_ROOM_USER_LIST_ACK).items[0].idx, 1) << "riders come first";

  EXPECT_NE(ben->expect<PropPath>(CLIENT_PROP_PATH_ACK).station, station) << "it goes on while somebody is aboard";
  ann->send(CLIENT_MOVE_STOP_REQ, MoveStop{1, {{7, 0, 7}}, 1});
  EXPECT_EQ(late.expect<MovePos>(CLIENT_MOVE_POS_ACK).target, engine::Vec3(7, 0, 7)) << "where she stands on it";
}

TEST_F(VillageTest, ATentStandsWhileItsOwnerIsInside) {
  auto ann = come(1), ben = come(2), cid = come(3);
  ann->send(CLIENT_TENT_USE_REQ, TentUse{{9, 0, 9}, 700, "Camp", "key"});
  EXPECT_EQ(ann->expect<Single<std::int32_t>>(CLIENT_TENT_USE_ACK).value, 700);
  load(*ann);
  const auto tent = ben->expect<TentState>(CLIENT_TENT_ADD_ACK);
  EXPECT_EQ(tent.tent, 1);
  EXPECT_EQ(tent.title, "Camp");

  const auto enter = [](Guest& guest, std::string_view key) {
    guest.send(CLIENT_TENT_CLICK_REQ, TentClick{1, key});
    return static_cast<eTentResult>(guest.expect<TentClickResult>(CLIENT_TENT_CLICK_ACK).result);
  };
  EXPECT_EQ(enter(*ben, ""), eTentResult::Refused);
  EXPECT_EQ(enter(*ben, "key"), eTentResult::Entered);
  EXPECT_EQ(load(*ben).channel, 0);
  EXPECT_EQ(neighbours(*ben), 1u);
  EXPECT_EQ(enter(*cid, "key"), eTentResult::Full);
  ben->send(CLIENT_CHATTING_REQ, Chatting{"Ben", "hi", 2});
  EXPECT_EQ(ann->expect<Chatting>(CLIENT_CHATTING_ACK).text, "hi");

  ann->close();
  ben->expect<Nothing>(CLIENT_TENT_OUT_ACK);
  EXPECT_EQ(cid->expect<UserIdx>(CLIENT_TENT_DEL_ACK).value, 1);

  // The owner comes back into a new one; a guest whose tent is gone is sent out.
  Guest back(server->villagePort());
  EnterVillage entry{.idx = 1, .stage = 0, .channel = 0, .tent = 1};
  entry.ownTent = {700, {9, 0, 9}, "Camp", "key"};
  back.send(CLIENT_CONNECTION_CHECK_REQ, entry);
  back.expect<VillageEntry>(CLIENT_CONNECTION_CHECK_ACK);
  EXPECT_EQ(cid->expect<TentState>(CLIENT_TENT_ADD_ACK).users, 2) << "Ben has never left";
  Guest lost(server->villagePort());
  lost.send(CLIENT_CONNECTION_CHECK_REQ, EnterVillage{.idx = 8, .channel = 0, .tent = 99});
  lost.expect<Nothing>(CLIENT_TENT_OUT_ACK);
}

TEST_F(VillageTest, ANewConnectionTakesTheOldOnesPlace) {
  auto ann = come(1), ben = come(2);
  Guest back(server->villagePort());
  back.send(CLIENT_CONNECTION_CHECK_REQ, EnterVillage{.idx = 2, .channel = 0});
  EXPECT_EQ(neighbours(back), 1u);
  back.send(CLIENT_TARGETMOVE_STOP_REQ, UserIdx{2});
  EXPECT_EQ(ann->expect<UserIdx>(CLIENT_TARGETMOVE_STOP_ACK).value, 2);
  EXPECT_TRUE(happens([&] { return ben->ended(); }));
}

TEST(GameServer, ListsThatAreTooLongForAMessageComeInParts) {
  PlayerList players;
  players.fallback.look.body.assign(100, 5);
  RunningServer server(players);
  std::vector<std::unique_ptr<Guest>> crowd;
  for (int i = 1; i <= 25; ++i) {
    crowd.push_back(std::make_unique<Guest>(server->villagePort()));
    crowd.back()->send(CLIENT_FIRST_INFO_REQ, EnterVillage{.idx = i});
    crowd.back()->expect<VillageEntry>(CLIENT_FIRST_INFO_ACK);
  }
  // Read raw: the looks are none that this test has tables for.
  std::size_t count = 0;
  while (count < 24) {
    const auto part = crowd.back()->expect<Single<std::uint16_t>>(CLIENT_ROOM_USER_LIST_ACK).value;
    ASSERT_GT(part, 0);
    ASSERT_LT(part, 12);
    count += part;
  }
  EXPECT_EQ(count, 24u);
}

TEST(GameServer, AsksForSignsOfLifeAndLetsTheSilentGo) {
  PlayerList players;
  RunningServer server(players, {.keepAlive = 0.1, .silence = 0.4});
  Guest ann(server->villagePort()), silent(server->villagePort());
  for (int i = 0; i < 8; ++i) ann.expect<Nothing>(CLIENT_KEEP_ALIVE_ACK);
  EXPECT_TRUE(silent.ended());
  EXPECT_FALSE(ann.ended());
}

// All three services get requests of any length and content, and still serve.
TEST(GameServer, SurvivesAnyBytes) {
  const engine::LogCapture quiet;
  PlayerList players;
  RunningServer server(players, {.roomPlaces = 5, .partnerWait = 0.05, .hidePlayers = 2});
  for (int idx = 1; idx <= 4; ++idx) server.order("game " + std::to_string(idx) + " 1");
  engine::Random random(9);
  const std::pair<int, int> services[] = {
      {server->villagePort(), 0}, {server->cardBattlePort(), 3000}, {server->roomGamesPort(), 4000}};
  for (int round = 0; round < 60; ++round) {
    const std::int64_t idx = random.range(1, 9);
    const auto [port, first] = services[round % 3];
    Guest guest(port);
    const int enter = first == 0 ? 14 : first;
    for (int i = 0; i < 100; ++i) {
      client::Packet packet(
          static_cast<client::Protocol>(i == 0 ? enter : first + random.range(0, first == 0 ? 70 : 25)));
      packet.Write(idx);
      for (int size = random.range(0, 120); size > 0; --size) {
        packet.WriteByte(static_cast<std::uint8_t>(random.range(0, random.range(0, 4) > 0 ? 3 : 256)));
      }
      guest.sendBytes(std::string(packet.Seal()));
    }
    if (round % 5 == 0) guest.sendBytes(std::string(50, '\xff'));
  }
  Guest last(server->villagePort());
  last.send(CLIENT_FIRST_INFO_REQ, EnterVillage{.idx = 77});
  last.expect<VillageEntry>(CLIENT_FIRST_INFO_ACK);
}

}  // namespace
}  // namespace peers
