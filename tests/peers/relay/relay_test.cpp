#include <gtest/gtest.h>

#include <cstring>
#include <numeric>
#include <string>
#include <vector>

#include "engine/core/log.h"
#include "engine/relay/relay_client.h"
#include "engine/relay/relay_template.h"
#include "engine/scene/class_info.h"
#include "engine/scene/scene_object.h"
#include "tests/peers/relay/near_relay.h"

using namespace engine;

namespace peers {
namespace {

using Keep = RelayView::Keep;

std::string text(RelayBytes bytes) { return {bytes.begin(), bytes.end()}; }
RelayBytes bytes(const char* text) { return {reinterpret_cast<const std::uint8_t*>(text), std::strlen(text)}; }

// Everything that the boards of one device hear and do.
struct Diary {
  World* world;
  std::string words;
};
std::vector<Diary*> diaries;

// A networked object that writes down what happens to it.
struct Board : Component {
  void onCreate() override {
    RelayView& view = *object().get<RelayView>();
    note((view.mine() ? "mine" : "from") + std::to_string(view.owner()));
    view.answer("Say", this, &Board::say);
    view.answer("Count", this, &Board::count);
  }
  void onDestroy() override { note("gone" + std::to_string(object().get<RelayView>()->owner())); }
  void say(RelayBytes words) { note(text(words)); }
  void count(std::int32_t number, std::int64_t large, const std::vector<std::int32_t>& further) {
    note(std::to_string(std::accumulate(further.begin(), further.end(), number + large)));
  }
  void note(const std::string& word) {
    for (Diary* diary : diaries) {
      if (diary->world == &world()) diary->words += word + " ";
    }
  }
};

struct Device : RelayListener, Tracked {
  World world{Clock::Source::Manual};
  Diary diary{&world, {}};
  RelayClient& client = RelayClient::of(world);

  explicit Device(NearRelay& relay, std::string name) {
    diaries.push_back(&diary);
    addRelayTemplate<Board>(world, "Board");
    world.setSceneBuilder([this](World&, const std::string& scene) {
      diary.words += "[" + scene + "] ";
      return true;
    });
    client.settings.nickname = std::move(name);
    client.settings.open = [&relay] { return relay.open(); };
    client.setListener(this);
  }
  ~Device() override { std::erase(diaries, &diary); }

  void add(const std::string& word) { diary.words += word + " "; }
  void relayConnected() override { add("connected"); }
  void relayDisconnected(RelayEnd cause) override { add("disconnected" + std::to_string(static_cast<int>(cause))); }
  void roomCreated() override { add("created"); }
  void roomNotCreated(std::int16_t code) override { add("notCreated" + std::to_string(code)); }
  void roomJoined() override { add("joined" + std::to_string(client.myNumber())); }
  void roomNotJoined() override { add("notJoined"); }
  void memberEntered(const RelayMember& member) override { add("+" + member.nickname); }
  void memberLeft(const RelayMember& member, bool wasMaster) override {
    add("-" + member.nickname + (wasMaster ? "*" : ""));
  }
  std::string heard() { return std::exchange(diary.words, {}); }
};

struct RelayTest : testing::Test {
  NearRelay relay;
  Device anna{relay, "anna"};
  Device ben{relay, "ben"};

  void run(double seconds = 0.1) {
    for (double passed = 0; passed < seconds; passed += 0.01) {
      relay.advance(0.01);
      for (Device* device : {&anna, &ben}) device->world.step(0.01f, 0);
    }
  }
  void order(const std::string& line) { EXPECT_EQ(relay.service.command(line), "ok"); }
  void meet() {
    anna.client.connect();
    ben.client.connect();
    run();
    anna.client.createRoom("room", 2);
    run();
    ben.client.joinRoom("room");
    run();
    EXPECT_EQ(anna.heard(), "connected created joined1 +ben ");
    EXPECT_EQ(ben.heard(), "connected joined2 ");
  }
  RelayView* makeBoard(Device& device) {
    SceneObject* object = device.client.create("Board");
    return object ? object->get<RelayView>() : nullptr;
  }
};

TEST_F(RelayTest, RoomsTakeTwoAndSayWhyNot) {
  Device carl{relay, "carl"};
  carl.client.connect();
  meet();
  const auto carlHears = [&] {
    for (int frame = 0; frame < 3; ++frame) carl.world.step(0.01f, 0);
    return carl.heard();
  };
  carlHears();
  carl.client.joinRoom("room");
  EXPECT_EQ(carlHears(), "notJoined ");
  carl.client.createRoom("room", 2);
  EXPECT_EQ(carlHears(), "notCreated32766 ");
  EXPECT_TRUE(anna.client.isMaster());
  anna.client.leaveRoom();
  run();
  EXPECT_EQ(ben.heard(), "-anna* ");
  EXPECT_TRUE(ben.client.isMaster());
  ben.client.setRoomOpen(false);
  carl.client.joinRoom("room");
  EXPECT_EQ(carlHears(), "notJoined ");
  ben.client.setRoomOpen(true);
  carl.client.joinRoom("room");
  EXPECT_EQ(carlHears(), "joined3 ");
  order("createfails 5");
  anna.client.createRoom("other", 2);
  run();
  EXPECT_EQ(anna.heard(), "notCreated5 ");
}

TEST_F(RelayTest, ObjectsAndCallsReachTheCopies) {
  meet();
  EXPECT_EQ(makeBoard(anna)->owner(), 1);
  RelayView* board = makeBoard(ben);
  EXPECT_EQ(ben.heard(), "mine2 ");
  board->callAll(Keep::No, "Say", bytes("hi"));
  EXPECT_EQ(ben.heard(), "hi ");  // inside the call
  board->callOthers(Keep::No, "Count", 3, std::int64_t{4}, std::vector<std::int32_t>{10, 20});
  board->callMember(1, "Say", bytes("psst"));
  board->callMember(2, "Say", bytes("me"));
  board->callMember(7, "Say", bytes("nobody"));
  run();
  EXPECT_EQ(anna.heard(), "mine1 from2 hi 37 psst ");
  EXPECT_EQ(ben.heard(), "me from1 ");

  LogCapture log;
  board->callOthers(Keep::No, "Say", 3);
  board->callOthers(Keep::No, "Sing");
  run();
  EXPECT_EQ(anna.heard(), "");
  EXPECT_TRUE(log.contains("Say") && log.contains("Sing"));

  for (Device* device : {&anna, &ben}) {
    SceneObject* window = device->world.createStored("Window");
    device->world.templates().add("Window", *window);
  }
  EXPECT_EQ(anna.client.create("Window"), nullptr);
  run();
  EXPECT_EQ(ben.world.findObject("Window"), nullptr) << "others can't open what isn't networked";
}

TEST_F(RelayTest, LatecomersGetWhatWasKept) {
  anna.client.connect();
  ben.client.connect();
  run();
  anna.client.createRoom("room", 2);
  run();
  RelayView* board = makeBoard(anna);
  board->callOthers(Keep::Yes, "Say", bytes("one"));
  board->callOthers(Keep::No, "Say", bytes("lost"));
  board->callAll(Keep::Yes, "Say", bytes("two"));
  run();
  ben.client.joinRoom("room");
  run();
  EXPECT_EQ(ben.heard(), "connected joined2 from1 one two ");

  // They go with their sender, and so do the objects, on both sides.
  anna.heard();
  anna.client.leaveRoom();
  EXPECT_EQ(makeBoard(anna), nullptr);
  run();
  EXPECT_EQ(anna.heard(), "gone1 ");
  EXPECT_EQ(ben.heard(), "-anna* gone1 ");
  anna.client.joinRoom("room");
  run();
  EXPECT_EQ(anna.heard(), "joined3 ");
}

TEST_F(RelayTest, WhatBelongsToTheNextSceneWaitsForIt) {
  meet();
  RelayView* board = makeBoard(anna);
  run();
  ben.heard();
  board->callOthers(Keep::No, "Say", bytes("go"));
  makeBoard(anna)->callOthers(Keep::Yes, "Say", bytes("ready"));
  ben.world.loadScene("Game");  // as if the first call had asked for it
  run();
  EXPECT_EQ(ben.heard(), "gone1 [Game] from1 ready ");  // the first board went with its scene
}

TEST_F(RelayTest, AMemberCantFillTheOthersWorlds) {
  meet();
  for (int i = 0; i < 1000; ++i) makeBoard(ben);
  run();
  anna.heard();
  EXPECT_LT(anna.world.findAll<Board>().size(), 200u);
  EXPECT_NE(makeBoard(anna), nullptr);
  ben.client.leaveRoom();
  run();
  anna.heard();
  ben.client.joinRoom("room");
  run();
  makeBoard(ben);
  run();
  EXPECT_EQ(anna.heard(), "+ben from3 ");
}

TEST_F(RelayTest, EveryConnectionEndsWithItsEvent) {
  EXPECT_FALSE(anna.client.disconnect());
  run();
  EXPECT_EQ(anna.heard(), "");
  order("refuse 1");
  anna.client.connect();
  run();
  EXPECT_EQ(anna.heard(), "disconnected2 ");

  meet();
  makeBoard(anna);
  run();
  anna.heard();
  ben.heard();
  order("out 2");
  run();
  EXPECT_EQ(anna.heard(), "-ben ");
  EXPECT_EQ(ben.heard(), "gone1 ");
  ben.client.joinRoom("room");
  run();
  EXPECT_EQ(ben.heard(), "joined3 from1 ");
  EXPECT_TRUE(anna.client.disconnect());
  EXPECT_FALSE(anna.client.connect());  // its end comes first
  run();
  EXPECT_EQ(anna.heard(), "+ben disconnected0 gone1 ");
  order("cut 3");
  run();
  EXPECT_EQ(ben.heard(), "-anna* gone1 disconnected1 ");
}

// Nobody ever answers at its other end.
struct DeadLine : RelayLine {
  const NearRelay& relay;
  explicit DeadLine(const NearRelay& service) : relay(service) {}
  State state() const override { return State::Open; }
  double time() const override { return relay.now(); }
  void send(const std::string&) override {}
  std::optional<Arrival> receive() override { return std::nullopt; }
};

TEST_F(RelayTest, AVainAttemptEndsToo) {
  run();
  anna.client.settings.open = [this] { return std::make_unique<DeadLine>(relay); };
  EXPECT_TRUE(anna.client.connect());
  run(59);
  EXPECT_TRUE(anna.client.connecting());
  run(2);
  EXPECT_EQ(anna.heard(), "disconnected2 ");
  EXPECT_TRUE(anna.client.connect());
}

TEST_F(RelayTest, DistanceShowsInThePingAndKeepsTheOrder) {
  meet();
  run(2);
  EXPECT_LE(anna.client.ping(), 10);
  order("delay 60");
  order("jitter 30");
  RelayView* board = makeBoard(anna);
  for (int i = 0; i < 5; ++i) {
    run(0.01);
    board->callOthers(Keep::No, "Count", i, std::int64_t{0});
  }
  EXPECT_EQ(ben.heard(), "");
  run(0.2);
  EXPECT_EQ(ben.heard(), "from1 0 1 2 3 4 ");
  run(3);
  EXPECT_GE(anna.client.ping(), 60);
  EXPECT_LE(anna.client.ping(), 100);

  order("delay 0");
  order("jitter 0");
  order("delay 400 2");  // ben alone
  run(3);
  EXPECT_LE(anna.client.ping(), 10);
  EXPECT_GE(ben.client.ping(), 400);
  order("delay 0 2");

  order("hold 2");
  board->callOthers(Keep::No, "Say", bytes("held"));
  run(5);
  EXPECT_EQ(ben.heard(), "");
  order("release 2");
  run(0.2);
  EXPECT_EQ(ben.heard(), "held ");
  order("hold 2");
  run(11);
  EXPECT_EQ(ben.heard(), "disconnected1 gone1 ");
}

}  // namespace
}  // namespace peers
