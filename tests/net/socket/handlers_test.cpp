/*
 * Checks what the client's message handlers do, without a server. Messages are written and sealed
 * as a server would send them, put into the client's queue and handed out by PacketParsing, and
 * the fakes note the resulting calls. receive() only queues, so a test can gather several messages
 * for one frame, while handle() parses at once. Register() selects which server's messages are
 * understood; the fixture selects the village, and tests of the other games change it before they
 * send.
 */
#include "engine/core/log.h"
#include "engine/core/random.h"
#include "engine/files/files.h"
#include "engine/files/folders.h"
#include "net/socket/memory_messages.h"
#include "net/socket/memory_receiver.h"
#include "net/socket/tcp_packet_send.h"
#include "net/socket/voxel_receiver.h"
#include "net/web/web_packet_module.h"
#include "peers/game/player_directory.h"
#include "tests/net/socket/village_fixture.h"

namespace client {
namespace {

using namespace message;
using enum Protocol;

struct HandlersTest : SocketVillageTest {};

TEST_F(HandlersTest, AFrameHandlesThirtyMessagesAndStopsAtABrokenOne) {
  FakeActor& actor = village.actors[2];
  // Each handled message adds "stop " to the log, so the number of spaces is the number of
  // messages handled.
  const auto stops = [&actor] { return std::count(actor.log.begin(), actor.log.end(), ' '); };
  for (int i = 0; i < 31; ++i) receive(CLIENT_TARGETMOVE_STOP_ACK, UserIdx{2});
  PacketProcess::PacketParsing();
  EXPECT_EQ(stops(), 30);
  PacketProcess::PacketParsing();
  EXPECT_EQ(stops(), 31);

  receive(CLIENT_TARGETMOVE_STOP_ACK, UserIdx{2});
  Packet broken(CLIENT_TARGETMOVE_STOP_ACK);
  WriteMessage(broken, UserIdx{2});
  std::string bytes(broken.Seal());
  // Byte 4 is the low byte of the count of ones, which follows the length and the id. Changed
  // after sealing, it no longer fits the body.
  ++bytes[4];
  Client::GetQueue().Add(bytes);
  receive(CLIENT_TARGETMOVE_STOP_ACK, UserIdx{2});
  PacketProcess::PacketParsing();
  // The frame handles the first message, drops the broken one and ends. The third waits for the
  // next frame, which brings the count to 33.
  EXPECT_EQ(stops(), 32);
  PacketProcess::PacketParsing();
  EXPECT_EQ(stops(), 33);

  PacketProcess::Register(eConnectTarget::Memory);
  handle(CLIENT_TARGETMOVE_STOP_ACK, UserIdx{2});
  EXPECT_EQ(stops(), 33) << "another server's message";
}

TEST_F(HandlersTest, EntryPutsPropsAndRidersInPlace) {
  village.props[40];
  village.props[50].vehicle = true;
  village.actors[2];
  StageEntry entry{3, false, 1, {}};
  // Prop 99 isn't in the village and is passed over. Vehicle 50 has station 4 and the riders 2 and
  // 7: user 2 is present and is seated at once, user 7 is not and gets a reservation.
  entry.props = {{99, {}, 0, {5, 6}}, {50, {}, 4, {2, 7}}, {40, {1, 2, 3}, 0, {}}};
  handle(CLIENT_FIRST_INFO_ACK, VillageEntry{2, entry});
  EXPECT_EQ(PacketProcess::g_iChannel, 3);
  EXPECT_EQ(ClientInfo::m_curChatServerIndex, 2);
  EXPECT_FALSE(village.day);
  EXPECT_TRUE(village.actors.contains(1)) << "the own avatar";
  // A prop is set half a unit above the place in the message: y = 2 becomes 2.5.
  EXPECT_EQ(village.props[40].position, engine::Vec3(1, 2.5f, 3));
  // FakeProp gives its station number as x, so 4 proves that the rider was put at station 4.
  EXPECT_EQ(village.actors[2].pose.position.x, 4);
  EXPECT_EQ(village.props[50].reserved, (std::vector<std::int64_t>{7}));
}

TEST_F(HandlersTest, AUserWithoutHisPartsIsSkippedWhole) {
  peers::PlayerLook whole{body(), {}, {}}, naked{body(), {}, {}};
  naked.body[13] = 0;  // no eyes
  const std::string good = whole.bytes(), bad = naked.bytes();
  VillageUserList list;
  list.items = {{.idx = 2, .name = "Ben", .look = {good, {}}},
                {.idx = 3, .name = "Nobody", .look = {bad, {}}},
                {.idx = 4, .name = "Cid", .look = {good, {}}}};
  handle(CLIENT_ROOM_USER_LIST_ACK, list);
  EXPECT_TRUE(village.actors.contains(2));
  // The bad record costs just its own user; the list is read on and Cid after him still arrives.
  EXPECT_FALSE(village.actors.contains(3));
  EXPECT_EQ(village.actors[4].name, "Cid");
  // bodyValues has another order than body(): place 3 holds 55, which stands last there.
  EXPECT_EQ(village.actors[4].look.bodyValues[3], 55);
  // Waiting riders are seated once after the whole list and not after each user.
  EXPECT_EQ(village.log, "seated ");
}

TEST_F(HandlersTest, RoomChanges) {
  struct Case {
    // The stage and the wanted next stage before the answer, the server's result, and both numbers
    // afterwards. A next stage of -2 means none. With 0, 2 and result 0 the scene Stage2 is
    // loaded, the stage becomes 2 and the wish is cleared to -2. Without a wish, or with the
    // present stage as the wish, the stage is only loaded again.
    std::int32_t now, next, result, nowAfter, nextAfter;
    const char *scene, *log;
  };
  for (const Case& c : {Case{0, -2, 0, 0, -2, "", "reload "},  // another channel
                        Case{0, 0, 0, 0, 0, "", "reload "},    // this stage again
                        Case{0, 2, 0, 2, -2, "Stage2", ""},    // through a portal
                        Case{0, 2, -1, 0, -2, "", ""},         // refused: nothing stays behind
                        Case{-1, 2, -1, -1, 2, "", ""}}) {     // but in a tent it is the way back
    // The village and the static fields are shared by all cases, so each case sets or clears what
    // it later compares.
    VillageReceiver::ms_iNowStage = c.now;
    PacketProcess::g_iNextScene = c.next;
    village.scene.clear();
    village.log.clear();
    handle(CLIENT_ROOM_CHANGE_ACK, Single<std::int32_t>{c.result});
    EXPECT_EQ(VillageReceiver::ms_iNowStage, c.nowAfter);
    EXPECT_EQ(PacketProcess::g_iNextScene, c.nextAfter);
    EXPECT_EQ(village.scene, c.scene);
    EXPECT_EQ(village.log, c.log);
  }
}

TEST_F(HandlersTest, ChatAndDice) {
  const std::string folder = testing::TempDir() + "socket_chat";
  const engine::Folders folders(engine::Folders::below(folder));
  FakeActor& ben = village.actors[2];
  ben.name = "Ben";
  handle(CLIENT_CHATTING_ACK, Chatting{"Ben", "hi", 2});
  // Ann's text with the backslashes leaves no line in the chat, as the comparison below shows.
  handle(CLIENT_CHATTING_ACK, Chatting{"Ann", "\\Chat\\no number", 1});
  // Action 14 carries a thrown value, here 5. It moves the actor, rolls the die and adds a result
  // line to the chat.
  handle(CLIENT_ACTION_ACK, ActionEcho{{2, 14, {}, {}, 0}, 5});
  EXPECT_EQ(village.chat,
            (std::vector<std::string>{"[eeeeee]Ben[-]\nhi", "[eeeeee]Ben[-]\n[ff0000]6[-] Dice Result : [33ff33]5"}));
  EXPECT_EQ(ben.log, "say:hi action14 ");
  EXPECT_EQ(village.log, "die1=5 ");
  // Outside a tent no chat is written to disk. Inside one, the next message makes a file whose
  // every entry starts with a line break.
  EXPECT_TRUE(engine::listFiles(folders.cache()).empty());
  PacketProcess::ms_bInTent = true;
  handle(CLIENT_CHATTING_ACK, Chatting{"Ben", "psst", 2});
  const auto files = engine::listFiles(folders.cache(), "chat1_*.txt");
  ASSERT_EQ(files.size(), 1u);
  EXPECT_EQ(engine::readFile(folders.cache() + "/" + files[0]), "\nBen : psst");
  engine::removeFolder(folder);
}

// Signs and chat show one short line of what another client calls somebody or something.
TEST_F(HandlersTest, NamesFitTheirSigns) {
  FakeActor& ben = village.actors[2];
  // Taking the inner [b] out of "[b[b]]" leaves a new "[b]", so tags must be removed until none is
  // left. The line break becomes a space, and "Ben is here" is cut to 8 characters.
  handle(CLIENT_NAMECHANGE_ACK, NameChangeEcho{2, "[ff0000]B[b[b]]en\nis here[-]"});
  EXPECT_EQ(ben.name, "Ben is h");
  // Pet names keep 12 characters, not bytes: the Hangul syllables take three bytes each in UTF-8,
  // and both names end after the twelfth character.
  handle(CLIENT_PET_EQUIP_ACK, PetEquipEcho{2, {7, "강아지 이름이 아주 길어요"}});
  handle(CLIENT_ROOM_PET_LIST_ACK, VillagePetList{{{2, 8, "[00ff00]Momo the second"}}});
  EXPECT_EQ(ben.log, "fx pet7강아지 이름이 아주 길 pet8Momo the sec ");
  // "[My]" is no colour or style tag and stays. Each of the six line-end characters becomes one
  // space, so 9 + 6 + 5 characters fill the 20 that a title may have.
  handle(CLIENT_TENT_ADD_ACK, TentState{.title = "[My] tent\r\n\r\n\r\nis higher than the trees"});
  EXPECT_EQ(village.tent, "[My] tent      is hi");

  std::string text;
  // Each é takes two bytes, so the 200 bytes expected below are 100 whole characters of the 120.
  for (int i = 0; i < 120; ++i) text += "é";
  handle(CLIENT_CHATTING_ACK, Chatting{"[ff0000]Benjamin the Great", text, 3});
  EXPECT_EQ(village.chat.at(0), "[eeeeee]Benjamin[-]\n" + text.substr(0, 200));
  handle(CLIENT_CHATTING_ACK, Chatting{"Ben", R"(a\u000ab\u005cu000ac \uD83D\uDE00)", 2});
  EXPECT_EQ(village.chat.at(1), "[eeeeee]Ben[-]\na b c \U0001F600") << "one line, whatever escapes name";
}

TEST_F(HandlersTest, LooksOfOthersChangeButNotTheOwn) {
  // Item 92 is left out of the table on purpose of the test below: a message may name an item that
  // the client doesn't know.
  loadTable<Data_Item>(R"([{"ID": 90, "LinkType": 1, "FashionType": 13}, {"ID": 91, "FashionType": 22}])");
  for (const std::int64_t idx : {1, 2}) {
    village.actors[idx].look = {};
    Packet packet(CLIENT_USE_CUSTOM_ITEM_ACK);
    WriteMessage(packet, UseCustomItem{idx, 1});
    for (const std::int32_t value : {44, 7, -1, -1, 70, 1, 2, 3, 4, 5, 6, 7, 8}) packet.WriteInt(value);
    Client::GetQueue().Add(packet.Seal());
    for (const std::int32_t item : {90, 91, 92}) {
      // -65536 is 0xFFFF0000, read as alpha, red, green and blue: opaque red.
      receive(CLIENT_USE_FASHION_ITEM_ACK, UseFashionItem{idx, item, {-65536, -1, -1, -1, -1, -1, -1, -1}});
    }
  }
  // Eight messages are waiting, fewer than the thirty of a frame, so one call handles them all.
  PacketProcess::PacketParsing();
  EXPECT_EQ(village.actors[1].log, "");
  EXPECT_EQ(village.actors[2].log, "fx fx ");
  EXPECT_EQ(village.actors[2].look.bodyValues[3], 44);
  EXPECT_EQ(village.actors[2].look.Cloth(eMMOClothPart::Hat).colors[0].baseColor, (engine::Color{1, 0, 0, 1}));
}

struct FakeMemory : MemoryReceiver {
  // The handlers reach this object although no test passes it to them; building it is enough.
  std::map<std::int32_t, MemoryReadyData> players;
  std::int32_t seed = 0;
  void SetReadyData(std::int32_t iPlayer, const MemoryReadyData& kData) override { players[iPlayer] = kData; }
  void InitRandom(std::int32_t iSeed) override { seed = iSeed; }
};

TEST_F(HandlersTest, AMatchBindsTheOwnSlotAtOnce) {
  FakeMemory memory;
  // Keeps the web's answer about the opponent away, so the own slot has to be filled from what the
  // client already knows.
  WebPacketModule::ms_bCallCallback = false;
  PacketProcess::Register(eConnectTarget::Memory);
  handle(PVP_MATCH_ACK, MatchFound{2, {MatchUser{2, 50, {}}, MatchUser{1, 70, {1, 2, 3, 4, 5, 6}}}, 99, 12});
  EXPECT_EQ(MemoryReceiver::ms_iMatchState, 1);
  EXPECT_EQ(PacketProcess::g_iPVPRoomID, 12);
  EXPECT_EQ(memory.seed, 99);
  ASSERT_EQ(memory.players.size(), 1u) << "the opponent's record comes from the web";
  EXPECT_EQ(memory.players[1].strName, "Ann");
  // Get() counts from 1, so 6 names the last of the six values.
  EXPECT_EQ(memory.players[1].iParams.Get(6), 6);
  // The room number is static and would otherwise still be set in the next test.
  PacketProcess::g_iPVPRoomID = -1;
}

struct FakeGame : VoxelReceiver {
  std::map<std::int64_t, std::int64_t> rewards;
  std::string log;
  void OnRecvResult(std::uint8_t, const std::map<std::int64_t, std::int64_t>& dicRewards) override {
    rewards = dicRewards;
  }
  void OnLogoutPlayer(std::int64_t lIdx) override { log += "out" + std::to_string(lIdx) + " "; }
  void OnLoginPlayerFinish() override { log += "finish "; }
  void OnRecvConnectionCheckFail() override { log += "refused "; }
};

TEST_F(HandlersTest, RoomGames) {
  FakeGame game;
  PacketProcess::Register(eConnectTarget::MMOGame);
  // Reward 5 comes twice and is added up, 10 + 20 = 30, rather than overwritten.
  handle(MMOGAME_RESULT_ACK, RoomRewards{1, {{5, 10}, {5, 20}, {6, 1}}});
  EXPECT_EQ(game.rewards, (std::map<std::int64_t, std::int64_t>{{5, 30}, {6, 1}}));
  // The own user's leaving is not reported to the game; the log begins with user 2.
  handle(MMOGAME_ROOM_OUT_ACK, UserIdx{1});
  handle(MMOGAME_ROOM_OUT_ACK, UserIdx{2});
  handle(MMOGAME_ROOM_IN_ACK, RoomUser{.idx = 3});
  handle(MMOGAME_CONNECTION_CHECK_ACK, RoomReconnected{});
  EXPECT_EQ(game.log, "out2 finish refused ");
}

// Every handler gets bodies of any length and content.
TEST_F(HandlersTest, AnyBytesAreSurvived) {
  const engine::LogCapture quiet;
  WebPacketModule::ms_bCallCallback = false;
  FakeGame game;
  FakeMemory memory;
  // A fixed seed gives the same bytes on each run, so a failure can be repeated.
  engine::Random random(5);
  // With these two present, handlers that look up user 2 or prop 2 get past the lookup.
  village.actors[2], village.props[2];
  const std::string good = peers::PlayerLook{body(), {}, {}}.bytes();
  for (const eConnectTarget target : {eConnectTarget::Village, eConnectTarget::Memory, eConnectTarget::MMOGame}) {
    PacketProcess::Register(target);
    const int first = target == eConnectTarget::Village ? 0 : target == eConnectTarget::Memory ? 3000 : 4000;
    for (int round = 0; round < 20000; ++round) {
      // The range also holds ids that may have no handler, and those must be survived as well.
      const auto id = static_cast<Protocol>(first + random.range(0, 70));
      Packet packet(id);
      std::string bytes(static_cast<std::size_t>(random.range(0, 300)), '\0');
      // Most bytes are small, so that counts, lengths and kinds are often plausible and reading
      // gets beyond the first field.
      for (char& byte : bytes) byte = static_cast<char>(random.range(0, random.range(0, 4) > 0 ? 4 : 256));
      // Every third body has a valid look in its middle, which random bytes would hardly ever
      // form.
      if (round % 3 == 0) bytes.insert(bytes.size() / 2, good);
      packet.WriteBytes(bytes);
      // Sealing gives the random body a fitting count of ones, so it passes the check and reaches
      // a handler.
      Client::GetQueue().Add(packet.Seal());
      PacketProcess::PacketParsing();
    }
  }
}

}  // namespace
}  // namespace client
