/*
 * Checks what players see of each other when they enter, move, sit down, lose the line or come
 * back. Ann is the client under test, with idx 1, and the others are guests with sockets of their
 * own on the same server. What goes through the server takes real time, so tests wait for it with
 * runUntil or expect instead of counting steps. Where a message must come at a chosen moment or
 * with wild values, it is handed to Ann's client directly.
 */
#include <glm/geometric.hpp>

#include "net/socket/tcp_packet_send.h"
#include "tests/village/control/online_stage.h"
#include "village/actors/mmo_actor_net_prop.h"
#include "village/actors/mmo_local_prop.h"
#include "village/common/my_room_entry.h"

namespace client {
namespace {

using namespace message;
using enum Protocol;
using engine::Vec3;

using EnteringTest = OnlineStageTest;

// The places are relative to the bench: Seat is at (-3, 0.35, 0) in the world and Beside at (-2,
// 0.35, 0).
constexpr const char* kBench = R"(, {"name": "Bench", "at": [-3, 0, 0],
    "MMOLocalProp": {"Idx": 5, "playPos": ["Seat", "Beside"]},
    "children": [{"name": "Seat", "at": [0, 0.35, 0]}, {"name": "Beside", "at": [1, 0.35, 0]}]})";

TEST_F(EnteringTest, ThePlayerComesOutOfThePortalAndEverybodySeesIt) {
  enter();
  const Vec3 portal{0, 0, -4};
  EXPECT_LT(glm::distance(ann().GetRenderPos(), portal), 0.3f);
  // The avatar isn't sent to the spawn point itself but to a place near it that depends on the
  // player's idx.
  const Vec3 target = manager().GetPlaceAround(manager().GetSpawnPos().position);
  ASSERT_TRUE(runUntil([&] { return !ann().IsPathAlive() && glm::distance(ann().GetRenderPos(), target) < 0.2f; }));

  const auto ben = come(2, {{3, 0, 3}, engine::kNoRotation});
  EXPECT_EQ(actor(2)->GetRenderPos(), Vec3(3, 0, 3));
  controller().TargetPos({0, 0, 0}, true, true);
  EXPECT_FALSE(ann().IsPathAlive()) << "only the echo moves the avatar";
  EXPECT_LT(glm::distance(ben->expect<MovePos>(CLIENT_MOVE_POS_ACK).target, Vec3(0)), 0.2f);
  ASSERT_TRUE(runUntil([&] { return ann().IsPathAlive(); }));
  ASSERT_TRUE(runUntil([&] { return !ann().IsPathAlive(); }));
  // Now the other way round: Ben moves, and Ann's client has to set his avatar walking.
  ben->send(CLIENT_MOVE_POS_REQ, MovePos{2, {3, 0, -3}, false});
  ASSERT_TRUE(runUntil([&] { return actor(2)->IsPathAlive(); }));
}

TEST_F(EnteringTest, NoTwoOfThoseWhoArriveStandInsideEachOther) {
  enter();
  const Vec3 target = manager().GetSpawnPos().position, portal = manager().GetSpawnPos2().position;
  std::vector<Vec3> places;
  for (std::int64_t idx = 20; idx < 32; ++idx) {
    // GetPlaceAround takes no player and goes by this global idx, so the test poses as twelve
    // players in turn.
    RecvGlobalData::Instance().m_lIdx = idx;
    const Vec3 place = manager().GetPlaceAround(target);
    for (const Vec3& taken : places) EXPECT_GT(glm::distance(place, taken), 0.4f) << idx;
    EXPECT_LT(glm::distance(place, target), 2.1f);
    EXPECT_GT(glm::distance(place, portal), glm::distance(target, portal) - 0.5f) << "back into the portal";
    places.push_back(place);
  }
  // The global outlives the test, and the others count on Ann being 1.
  RecvGlobalData::Instance().m_lIdx = 1;
}

TEST_F(EnteringTest, WhoComesLateSeesOthersSitAndGetOff) {
  const Vec3 seat{-3, 0.35f, 0};
  peers::Guest ben((*server)->villagePort());
  ben.send(CLIENT_FIRST_INFO_REQ, EnterVillage{.idx = 2, .name = "Ben", .pose = {seat, engine::kNoRotation}});
  ben.send(CLIENT_MOVE_STOP_REQ, MoveStop{2, {seat, engine::kNoRotation}, MMO_ACTOR_ANISTATE_ACTION_SIT_LOOP});
  ben.send(CLIENT_CLICK_PROP_REQ, ClickProp{2, 5, 0, seat, true});
  // Ben waits for the server's answer before Ann opens the stage. She then can't see him sit down
  // and has to learn of it on entering.
  ben.expect<ClickProp>(CLIENT_CLICK_PROP_ACK);
  open(kBench, R"(["/Stage/Bench"])");
  ASSERT_TRUE(runUntil([] { return actor(2) != nullptr; }));
  EXPECT_TRUE(actor(2)->IsRidingLocalProp());
  ben.send(CLIENT_ACTION_REQ, Action{2, MMO_ACTOR_ACTION_GETOFF_LOCAL_PROP, {seat, engine::kNoRotation}, {}, 0});
  ASSERT_TRUE(runUntil([] { return !actor(2)->IsRidingLocalProp(); }));
  EXPECT_EQ(actor(2)->GetCurAniState(), MMO_ACTOR_ANISTATE_IDLE);
}

TEST_F(EnteringTest, OfTwoWhoWantTheSamePlaceTheSecondTakesTheNextOneOrStaysBeside) {
  open(kBench, R"(["/Stage/Bench"])");
  ASSERT_TRUE(runUntil([] { return MMOActorManager::ms_kLocalPlayer && PacketProcess::g_iChannel == 0; }));
  MMOLocalProp& bench = *MMOActorManager::GetMMOLocalProp(5);
  const auto ben = come(2, {{-3, 0, 1}, engine::kNoRotation}), cid = come(3, {{-2, 0, 1}, engine::kNoRotation});
  // The loop skips answers about other players until the guest's own arrives. By then the server
  // knows of the seat, while Ann's client, which isn't stepped here, doesn't.
  const auto sit = [](peers::Guest& guest, std::int64_t idx, std::uint8_t place) {
    guest.send(CLIENT_CLICK_PROP_REQ, ClickProp{idx, 5, place, {-3, 0, 1}, false});
    while (guest.expect<ClickProp>(CLIENT_CLICK_PROP_ACK).idx != idx) continue;  // Ann's client hasn't heard it yet
  };
  sit(*ben, 2, 0);
  // She is put almost onto the seat, so no walk comes between the click and her request. She asks
  // for place 0, which Ben has, and gets 1.
  ann().SetPosImm3({-3, 0, 0.05f});
  controller().ClickLocalProp(bench, 0);
  ASSERT_TRUE(runUntil([] { return ann().IsRidingLocalProp() && actor(2)->IsRidingLocalProp(); }));
  EXPECT_EQ(bench.GetSeatOf(*actor(2)), bench.GetPlayPos(0));
  EXPECT_EQ(bench.GetSeatOf(ann()), bench.GetPlayPos(1));
  // The server may have told Dan before it heard that Ann sits.
  const auto told = come(4, {})->expect<ClickProp>(CLIENT_CLICK_PROP_ACK);
  EXPECT_EQ(std::tuple(told.idx, told.playPos, told.checkRange), std::tuple(1, 1, false));
  // Place 0 is still Ben's, so Cid stays standing even when Ann gets off place 1.
  sit(*cid, 3, 0);
  controller().GetOffLocalProp();
  ASSERT_TRUE(runUntil([] { return !ann().IsRidingLocalProp(); }));
  EXPECT_FALSE(actor(3)->IsRidingLocalProp()) << "Ben was faster";

  // Cid takes the place that Ann has left. With Ben on 0 and Cid on 1 the bench is full, so her
  // click ends in getting off again, which Ben hears.
  sit(*cid, 3, 1);
  ann().SetPosImm3({-2, 0, 0.05f});
  controller().ClickLocalProp(bench, 1);
  while (ben->expect<ActionEcho>(CLIENT_ACTION_ACK).action.action != MMO_ACTOR_ACTION_GETOFF_LOCAL_PROP) continue;
  EXPECT_TRUE(runUntil([&] { return bench.GetSeatOf(*actor(3)) == bench.GetPlayPos(1); }));
  EXPECT_FALSE(ann().IsRidingLocalProp());
}

TEST_F(EnteringTest, NobodyIsThereTwice) {
  enter();
  auto ben = come(2, {});
  // The reference shows both stages of the removal: the old avatar is only marked at first, and is
  // gone after the next step.
  const engine::Ref<MMOActorPlayer> first = actor(2);
  manager().CreatePlayerActor({VillageUser{.idx = 2, .look = {.record = MMOUserCustomData()}}, false, 0, {}});
  EXPECT_TRUE(first->GetDestroyFlag());
  world.step(0.01f);
  EXPECT_FALSE(first);
  EXPECT_EQ(world.findAll<MMOActorPlayer>().size(), 2u);

  // A message that names the own idx as if it were another player's must neither double nor remove
  // Ann's avatar.
  manager().CreatePlayerActor({VillageUser{.idx = 1, .look = {.record = MMOUserCustomData()}}, false, 0, {}});
  manager().CreateLocalPlayerActor(1);
  handle(CLIENT_ROOM_OUT_ACK, UserIdx{1});
  EXPECT_EQ(world.findAll<MMOActorPlayer>().size(), 2u) << "the own avatar neither comes again nor goes";
  MMOActorManager::DeleteAll();
  EXPECT_EQ(actor(2), nullptr);
  EXPECT_EQ(actor(1), &ann());
}

TEST_F(EnteringTest, ABallsRestingPlaceIsToldOnceAfterTheLastPush) {
  enter();
  auto* ball = world.create("ball")->add<MMOActorNetProp>();
  ball->object().setPosition({5, 0, 1});
  MMOActorManager::AddMMOActorNetProp(ball);
  // The second push comes 0.3 seconds later and starts the wait afresh. At 1.4 seconds after it,
  // 1.7 after the first, the server still knows nothing; by 1.6 the resting place is on its way.
  ann().DoNetPropShoot(ball->Idx, engine::kForward, false);
  run(0.3f);
  ann().DoNetPropShoot(ball->Idx, engine::kForward, true);
  // The state of the props comes with the answer to entering, so each look needs a new guest with
  // an idx of his own.
  auto known = [this, next = 10]() mutable {
    peers::Guest guest((*server)->villagePort());
    guest.send(CLIENT_FIRST_INFO_REQ, EnterVillage{.idx = next++, .name = "Ben"});
    return guest.expect<VillageEntry>(CLIENT_FIRST_INFO_ACK).entry.props;
  };
  run(1.4f);
  EXPECT_TRUE(known().empty());
  run(0.2f);
  CountedList<std::uint8_t, NetPropState> props;
  ASSERT_TRUE(runUntil([&] { return !(props = known()).empty(); }));
  EXPECT_NEAR(props[0].position.x, 5, 0.1f);
}

TEST_F(EnteringTest, ALineThatBreaksBetweenTwoStagesEndsInADialogAndThenInTheNextStage) {
  for (const bool noticed : {true, false}) {
    PacketProcess::g_iChannel = 0;
    VillageReceiver::ms_iNextScenePortal = 1;
    // Either the client ends the connection itself, or the server cuts it and the client has to
    // find out.
    if (noticed) {
      AsyncUpdate::DisableRealTimeNetwork(false);
      VillageReceiver::ms_iNextScenePortal = 1;
    } else {
      server->order("cut 0");
    }
    // With this list there is no server to reach, so the tries fail until the working one is put
    // back.
    const auto works = std::exchange(ClientInfo::ms_listRegion, {ClientElement()});
    open();
    ASSERT_TRUE(runUntil([this] { return village.dialog != nullptr; })) << noticed;
    // The dialog is taken out before its button is pressed, so one that opened later would be
    // noticed below.
    std::exchange(village.dialog, nullptr)();
    run(8);  // several tries fail
    EXPECT_FALSE(MMOActorManager::ms_kLocalPlayer);
    ClientInfo::ms_listRegion = works;
    ASSERT_TRUE(runUntil([] { return MMOActorManager::ms_kLocalPlayer.get() != nullptr; })) << noticed;
    EXPECT_FALSE(village.dialog) << "he has read it";
    EXPECT_EQ(ann().GetRenderPos(), Vec3(5, 0, 5)) << "outside the portal, or it would lead back at once";
    run(0.1f);
    // The stage goes at once, so that the next round opens its own without finding this one.
    world.findObject("Stage")->destroyNow();
  }
}

// Behind the dialog the avatar walks on, and sits down if the player waits that long.
TEST_F(EnteringTest, WhoWalksWhenTheLineBreaksStandsWhereTheOthersSeeHim) {
  open(R"(, {"name": "Bench", "at": [-15, 0, 0], "MMOLocalProp": {"Idx": 5}})", R"(["/Stage/Bench"])");
  ASSERT_TRUE(runUntil([] { return MMOActorManager::ms_kLocalPlayer && PacketProcess::g_iChannel == 0; }));
  // The way is 30 long. With no wait he is still walking when the dialog is answered; after 20
  // seconds he has reached the bench and sits.
  for (const float waited : {0.0f, 20.0f}) {
    ann().SetPosImm3({15, 0, 0});
    run(0.1f);
    controller().ClickLocalProp(*MMOActorManager::GetMMOLocalProp(5), 0);
    ASSERT_TRUE(runUntil([] { return ann().IsPathAlive(); }));
    AsyncUpdate::Instance()->OpenReConnectPopup(false);
    // This is where he was when the line broke, and he has to be back here whatever he did behind
    // the dialog.
    const Vec3 place = ann().GetRenderPos();
    run(waited);
    EXPECT_EQ(ann().IsRidingLocalProp(), waited > 0);
    receive(CLIENT_MOVE_POS_ACK, MovePos{1, {0, 0, 0}, false});  // the old line's last word
    std::exchange(village.dialog, nullptr)();
    run(3);
    EXPECT_FALSE(ann().IsRidingLocalProp());
    EXPECT_LT(glm::distance(ann().GetRenderPos(), place), 0.1f) << waited;
  }
}

TEST_F(EnteringTest, WhoCantGetInIsHomeAfterAWhile) {
  ClientInfo::ms_listRegion = {ClientElement()};
  server.reset();
  open();
  run(6);
  // One step of 300 seconds must not use up his patience. Without it 9 seconds have passed at the
  // first check and 11 at the second, and he goes home in between.
  world.step(300);  // the device was put aside
  run(3);
  EXPECT_NE(world.activeScene(), "MyRoom");
  run(2);
  EXPECT_EQ(world.activeScene(), "MyRoom");
  // The flag is global, so it is cleared while being read.
  EXPECT_TRUE(std::exchange(MyRoomEntry::g_bTellLost, false)) << "nobody has pressed the dialog's button";
  EXPECT_TRUE(AsyncUpdate::IsDisabled());
}

TEST_F(EnteringTest, WildMessagesTroubleTheirSendersAvatarAtMost) {
  enter();
  const auto ben = come(2, {{1e30f, -1e30f, 1e30f}, engine::kNoRotation});
  const Vec3 before = ann().GetRenderPos();
  // This is close to the largest float, about 3.4e38, so doubling or squaring it gives infinity.
  // The rotation of four zeros can't be normalized either.
  const float far = 3e38f;
  for (int i = 0; i < 1000; ++i) {  // as a server would hand them on that lets all pass
    // The cast wraps at 256, so 1000 rounds go through every action value at least three times.
    const auto action = static_cast<std::uint8_t>(i);
    receive(CLIENT_ACTION_ACK, ActionEcho{{2, action, {{far, far, -far}, {0, 0, 0, 0}}, {far, 0, far}, -i}});
    receive(CLIENT_CLICK_PROP_ACK, ClickProp{2, i, 255, {far, 0, 0}, true});
    receive(CLIENT_MOVE_POS_ACK, MovePos{2, {far, far, far}, true});
    if (i % 10 == 0) world.step(0.02f);
  }
  run(3);
  EXPECT_TRUE(std::isfinite(glm::length(actor(2)->GetRenderPos())));
  EXPECT_LT(glm::distance(ann().GetRenderPos(), before), 5);
  // Ann must not only stay near her place but still obey.
  controller().TargetPos({4, 0, 4}, true, true);
  EXPECT_TRUE(runUntil([&] { return glm::distance(ann().GetRenderPos(), Vec3(4, 0, 4)) < 0.2f; }));
}

}  // namespace
}  // namespace client
