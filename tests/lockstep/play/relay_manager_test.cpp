/*
 * Plays a match between two devices inside one process, joined by a relay whose service takes
 * commands such as a delay or a cut line. The fixture's world is this device, with the real
 * RelayManager, LockStepView and LockStepManager, while otherWorld is a friend whose calls the
 * tests send by hand. FriendView writes down what reaches the friend, and noting() does the same
 * for the callbacks on this side. Tests of a match call meet() first, for connection and room, and
 * then prepare(), which stops just before GameStart.
 */
#include "lockstep/play/relay_manager.h"

#include "engine/relay/relay_template.h"
#include "fixed/frame_timer.h"
#include "lockstep/action_generator.h"
#include "lockstep/play/classes.h"
#include "lockstep/play/lockstep_manager.h"
#include "lockstep/play/lockstep_view.h"
#include "tests/lockstep/two_figures.h"
#include "tests/peers/relay/near_relay.h"
#include "tests/ui/window_scene.h"

namespace client {
namespace {

using Keep = engine::RelayView::Keep;

struct Game : engine::Component, TwoFigures {};

// The other device, written by hand: it hears whose bundles and confirmations come.
struct FriendView : engine::Component {
  // Static, because the relay makes the view from its template and the tests hold no pointer to
  // it.
  static inline std::string heard;
  void onCreate() override {
    auto* view = object().get<engine::RelayView>();
    view->answer("RecieveAction", this, &FriendView::Take);
    view->answer("ConfirmAction", this, &FriendView::Confirm);
    view->answer("ReadyGameSceneLoading", this, &FriendView::Ready);
  }
  void Take(engine::RelayBytes bytes) { heard += "b" + std::to_string(bytes[7]) + " "; }
  void Confirm(std::int32_t turn, std::int32_t player) {
    heard += "c" + std::to_string(turn) + "/" + std::to_string(player) + " ";
  }
  void Ready(std::int32_t player) { heard += "r" + std::to_string(player) + " "; }
};

// Its world is the older one, so that everything else belongs to this device.
struct Friend {
  // Declared before otherWorld, so that it is destroyed after the world whose client talks through
  // it.
  peers::NearRelay relay;
  engine::World otherWorld{engine::Clock::Source::Manual};
  engine::RelayClient& other = engine::RelayClient::of(otherWorld);
  Friend() { engine::addRelayTemplate<FriendView>(otherWorld, LockStepView::kTemplate); }
};

// Friend has to stay the first base: bases are built in the order of this list, which puts
// otherWorld before the world of WindowScene.
class RelayManagerTest : public Friend, public WindowScene {
 protected:
  RelayManagerTest() {
    RegisterLockStepClasses();
    // These statics outlive a test. A player still listed as ready, for example, could make the
    // next match look ready too early.
    RelayManager::ms_bConnected = RelayManager::ms_bTryDisconnect = false;
    LockStepView::ms_listSceneLoadingReady.clear();
    FriendView::heard.clear();
    engine::RelayClient::of(world).settings.open = other.settings.open = [this] { return relay.open(); };
    manager = RelayManager::Instance();
  }
  std::optional<std::string> LoadBuiltInText(const std::string& path) override {
    if (path != "Strings/english/UI_english") return std::nullopt;
    return R"(<?xml version="1.0"?><texts s20200253="Disconnect Server" s20200256="Your friend has left."/>)";
  }
  void run(float seconds = 0.2f) {
    for (float passed = 0; passed < seconds; passed += 0.02f) {
      // The relay's time moves first, so that both worlds step with what has fallen due by then.
      // The default of 0.2 seconds is about ten such rounds.
      relay.advance(0.02);
      otherWorld.step(0.02f, 0);
      world.step(0.02f, 1);
    }
  }
  void meet() {
    manager->ConnectServer(noting("connected"), noting("failed"));
    other.connect();
    run();
    // The room has to exist before the friend can join it, hence the run() after each step.
    // Reading the log at the end also empties it for the test that follows.
    manager->CreateRoom("room", noting("created"), {});
    run();
    other.joinRoom("room");
    run();
    EXPECT_EQ(takeHeard(), "connected created");
  }
  // A match up to the moment in which this device waits for the other one.
  void prepare() {
    LockStepManager::ms_singleGame = false;
    LockStepManager::ms_iMyPlayerID = 0;
    game = world.create("Game")->add<Game>();
    match = game->object().add<LockStepManager>();
    FrameTimer::SetFrameTick(false);
    match->SetSimulator(game);
    // Has to come before the readiness is sent, since that goes through LockStepView::Instance.
    manager->CreateLockstepView();
    match->PrepGameStart();
    LockStepView::Instance->Send_ReadyGameSceneLoading(0);
    run();
    EXPECT_FALSE(LockStepView::IsReady());
  }
  void EndGame() override { note("ended"); }
  // Empties the log as it reads it, so an expectation covers just what came since the last call.
  std::string friendHears() { return std::exchange(FriendView::heard, {}); }
  void sendBundle(engine::RelayView& view, std::int32_t turn) {
    view.callOthers(Keep::No, "RecieveAction", generator.GetBytes({turn, 1, 40, 20, {}}));
  }

  RelayManager* manager = nullptr;
  Game* game = nullptr;
  LockStepManager* match = nullptr;
  ActionGenerator generator;
};

TEST_F(RelayManagerTest, ConnectingFailsOnceAndCanBeTriedAgain) {
  relay.service.command("refuse 1");
  manager->ConnectServer(noting("connected"), noting("failed"));
  run(12);
  EXPECT_EQ(takeHeard(), "failed");
  EXPECT_FALSE(windows().GetWindow(eWindow::DialogueOK));

  relay.service.command("delay 6000");
  manager->ConnectServer(noting("one"), noting("failed"));
  run(2);
  // The first attempt is still pending here. The second takes its place, callbacks included, so
  // "one" is not heard even later.
  manager->ConnectServer(noting("two"), noting("failed"));
  run(12);
  EXPECT_EQ(takeHeard(), "two");
  manager->DisConnectRelay();
  run();

  relay.service.command("delay 30000");
  manager->ConnectServer(noting("connected"), noting("failed"));
  // Silence after 9 seconds and a failure by 11 put the time limit between the two.
  run(9);
  EXPECT_EQ(takeHeard(), "");
  run(2);
  EXPECT_EQ(takeHeard(), "failed");
}

TEST_F(RelayManagerTest, OnlyALostConnectionIsShown) {
  manager->DisConnectRelay();  // without a connection
  // With no connection there is no end to wait for, so the flag must not stay set.
  EXPECT_FALSE(RelayManager::ms_bTryDisconnect);
  meet();
  manager->CreateRoom("", noting("created"), {});
  manager->JoinRoom("", noting("joined"), noting("notJoined"));
  manager->DisConnectRelay();
  manager->DisConnectRelay();
  // Comes while the line is still closing and so leads to no connection. Its callbacks stay
  // silent, as do those of the two room calls above, which the disconnect overtakes.
  manager->ConnectServer(noting("connected"), noting("failed"));  // the end comes first
  run();
  EXPECT_FALSE(RelayManager::ms_bTryDisconnect || RelayManager::ms_bConnected);
  EXPECT_EQ(takeHeard(), "");
  EXPECT_FALSE(windows().GetWindow(eWindow::DialogueOK));

  manager->ConnectServer(noting("connected"), {});
  run();
  relay.service.command("cut 0");
  run();
  EXPECT_EQ(textAt(eWindow::DialogueOK, "Window/MainDesc"), "Disconnect Server");
}

TEST_F(RelayManagerTest, ABundleBeforeTheStartIsConfirmed) {
  meet();
  prepare();
  auto* view = other.create(LockStepView::kTemplate)->get<engine::RelayView>();
  // None of these may end the wait: 7 and -1 are no players of this match, and 0 is this device
  // itself.
  for (const std::int32_t player : {7, -1, 0}) view->callOthers(Keep::Yes, "ReadyGameSceneLoading", player);
  run();
  EXPECT_FALSE(LockStepView::IsReady());  // nobody but this one
  view->callOthers(Keep::Yes, "ReadyGameSceneLoading", std::int32_t{1});
  sendBundle(*view, 1);
  run();
  EXPECT_TRUE(LockStepView::IsReady());
  // r0 is the readiness sent in prepare(). c1/0 means that player 0 confirms turn 1, although its
  // own match has not started yet.
  EXPECT_EQ(friendHears(), "r0 c1/0 ");

  match->GameStart();
  run();
  EXPECT_EQ(friendHears(), "b1 ");
  // The friend's bundle for turn 1 is here, but its confirmation is not, so the turn holds.
  EXPECT_EQ(match->GetTurn(), 1);
  view->callOthers(Keep::No, "ConfirmAction", std::int32_t{1}, std::int32_t{1});
  run();
  EXPECT_EQ(match->GetTurn(), 2);
  sendBundle(*view, 2);
  sendBundle(*view, 3);
  run();
  // Turn 2 passes without a confirmation of its own once bundles 2 and 3 are in. Turn 3 then waits
  // for the double confirmation, which names turns 2 and 3 in one call.
  EXPECT_EQ(match->GetTurn(), 3);
  view->callOthers(Keep::No, "ConfirmDoubleAction", std::int32_t{2}, std::int32_t{3}, std::int32_t{1});
  run();
  EXPECT_EQ(match->GetTurn(), 4);

  // Alone it needs nobody any more.
  other.disconnect();
  run();
  EXPECT_GT(match->GetTurn(), 4);
  EXPECT_EQ(LockStepManager::GetPlayerCount(), 1);
  manager->DisConnectRelay();
  run();
  EXPECT_FALSE(LockStepManager::ms_startGame);
}

// The offer would end unseen. A result that is there already stays, to be read.
TEST_F(RelayManagerTest, ALineLostInTheMatchEndsTheGame) {
  for (const bool hasResult : {false, true}) {
    meet();
    prepare();
    match->GameStart();
    windows().Open(hasResult ? eWindow::Result : eWindow::Continue, {});
    relay.service.command("cut 0");
    run();
    EXPECT_FALSE(windows().GetWindow(eWindow::Continue));
    EXPECT_EQ(textAt(eWindow::DialogueOK, "Window/MainDesc"), "Disconnect Server");
    // Drops what was noted so far, so that "ended" below can come from the tap alone.
    takeHeard();
    tapOn(eWindow::DialogueOK, "Button_Yes");
    EXPECT_EQ(takeHeard().starts_with("ended"), !hasResult);
    EXPECT_EQ(windows().GetWindow(eWindow::Result) != nullptr, hasResult);
    EXPECT_FALSE(world.sceneChangePending());
    windows().CloseResultPopup();
    // The next round makes its own match in prepare(), so this one has to go first.
    game->object().destroy();
    run();
  }
}

TEST_F(RelayManagerTest, WhoLeavesBeforeTheStartEndsTheWait) {
  meet();
  prepare();
  other.leaveRoom();
  run();
  EXPECT_EQ(textAt(eWindow::DialogueOK, "Window/MainDesc"), "Your friend has left.");
}

}  // namespace
}  // namespace client
