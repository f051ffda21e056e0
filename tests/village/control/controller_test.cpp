/*
 * Drives the avatar with taps, a held finger, the on-screen stick and direct calls to the
 * controller, and reads the outcome from its animation state, path and position. A test opens a
 * stage, with extra objects given as JSON, and runs it until the avatar is out of the portal; only
 * then does its input count. Taps are aimed at points in the world, the stick's finger at pixels
 * around the stick. Where props are involved, a counter on their click handler tells whether a tap
 * reached them.
 */
#include <glm/geometric.hpp>

#include "engine/ui/button.h"
#include "engine/ui/panel.h"
#include "engine/ui/touch_area.h"
#include "engine/ui/ui_camera.h"
#include "engine/ui/widget.h"
#include "tests/village/control/stage.h"
#include "village/actors/mmo_analog_move_handler.h"
#include "village/actors/mmo_local_prop.h"
#include "village/actors/mmo_prop_button.h"
#include "village/props/mmo_npc_name.h"

namespace client {
namespace {

using engine::Vec3;

// Without a connection every wish is done at once.
class ControllerTest : public StageTest {
 protected:
  // The text starts with a comma because it continues a list of objects. That also lets a test
  // append another such piece to it.
  static constexpr const char* kStick = R"(, {"name": "Interface", "layer": 5, "UiRoot": {}, "children": [
    {"name": "Camera", "UiCamera": {}},
    {"name": "Stick", "at": [-400, -200, 0], "Widget": {"size": [300, 300]}, "TouchArea": {},
      "MMOAnalogMoveHandler": {}, "children": [{"name": "MoveObject", "children": [{"name": "Arrow"}]}]}]})";

  static MMOAnalogMoveHandler& stick() { return *MMOAnalogMoveHandler::Instance(); }
  // Where the knob's finger is, in pixels from the stick's middle.
  void stickFinger(engine::InputEvent::Type type, engine::Vec2 offset) {
    // The stick is a widget, so its middle is found through the UI camera and not the one that
    // follows the avatar. No id is given, so successive calls speak of the same finger.
    const Vec3 middle = engine::UiCamera::first()->worldToScreen(stick().object().position());
    input.add({.type = type, .position = engine::Vec2(middle) + offset});
    world.step(0.02f);
  }
  // The finger goes down in the middle first and moves in a step of its own. It stays down
  // afterwards, so the avatar keeps being steered until a test sends FingerUp.
  void pushStick(engine::Vec2 offset) {
    stickFinger(engine::InputEvent::Type::FingerDown, {0, 0});
    stickFinger(engine::InputEvent::Type::FingerMove, offset);
  }
  // Gives the way covered as a vector, so that a test can check the direction by its sign: z is
  // ahead and x is to the right.
  Vec3 walked(float seconds) {
    const Vec3 before = ann().GetRenderPos();
    run(seconds);
    return ann().GetRenderPos() - before;
  }
};

TEST_F(ControllerTest, ATapWalksASecondOneJumpsAndAFingerThatStaysIsRunAfter) {
  StoredOptions::ms_bTouchMoveMode = true;
  open();
  run(6);  // out of the portal
  tap({2, 0, 2});
  EXPECT_TRUE(ann().IsPathAlive());
  EXPECT_EQ(ann().GetCurAniState(), MMO_ACTOR_ANISTATE_WALK);
  // This comes while the first tap's walk is still going on, and so counts as the second of a pair
  // although it is aimed elsewhere.
  tap({-2, 0, 2});
  EXPECT_TRUE(ann().IsJump());
  run(2);
  EXPECT_FALSE(ann().IsJump());

  // The finger stays down from here to lift. After 0.1 seconds the avatar still walks, and after
  // 0.4 it runs.
  press({2, 0, 0});
  run(0.1f);
  EXPECT_EQ(ann().GetCurAniState(), MMO_ACTOR_ANISTATE_WALK);
  run(0.3f);
  EXPECT_EQ(ann().GetCurAniState(), MMO_ACTOR_ANISTATE_RUN);
  lift({2, 0, 0});
}

TEST_F(ControllerTest, OfTwoFingersThatZoomTheLastOneLeadsNobody) {
  StoredOptions::ms_bTouchMoveMode = true;
  open();
  run(6);
  // Each event gets a step of its own, and the point is projected anew each time because the
  // camera moves along with the avatar.
  const auto touch = [&](engine::InputEvent::Type type, int id, float x) {
    input.add({.type = type, .id = id, .position = engine::Vec2(camera().worldToScreen({x, 0, 2}))});
    world.step(0.02f);
  };
  using enum engine::InputEvent::Type;
  touch(FingerDown, 0, -1);
  run(0.5f);
  // Ends the walk that the first finger began. A path found later can then only come from the
  // second finger or from the one left behind.
  ann().DoMoveStopAndStopPathFind();
  touch(FingerDown, 1, 1);
  touch(FingerMove, 1, 2);
  touch(FingerUp, 1, 2);
  run(1);
  EXPECT_FALSE(ann().IsPathAlive());
  // Once both fingers are up, a new touch leads the avatar again.
  touch(FingerUp, 0, -1);
  touch(FingerDown, 0, -1);
  EXPECT_TRUE(ann().IsPathAlive());
  touch(FingerUp, 0, -1);
}

TEST_F(ControllerTest, WithTheStickATapOnTheGroundOnlyJumpsAtTheSecondTime) {
  open();
  run(6);
  tap({2, 0, 2});
  run(0.5f);
  EXPECT_FALSE(ann().IsPathAlive());
  EXPECT_FALSE(ann().IsJump());
  // The half second since the first tap keeps that one out of the pair, so these two make the
  // jump.
  tap({2, 0, 2});
  tap({2, 0, 2});
  EXPECT_TRUE(ann().IsJump());
}

TEST_F(ControllerTest, TheStickSteersFromWhereTheCameraLooks) {
  open(kStick);
  run(6);
  pushStick({0, 12});
  EXPECT_GT(walked(1).z, 0.8f) << "exactly straight up is ahead";
  stickFinger(engine::InputEvent::Type::FingerMove, {60, 0});
  run(0.3f);
  EXPECT_EQ(ann().GetCurAniState(), MMO_ACTOR_ANISTATE_RUN) << "as far as the knob goes";
  EXPECT_GT(walked(1).x, 1.6f);
  EXPECT_FALSE(TargetAttachCamera::ms_bEnableZoom);
  stickFinger(engine::InputEvent::Type::FingerUp, {60, 0});
  run(0.1f);
  EXPECT_EQ(ann().GetCurAniState(), MMO_ACTOR_ANISTATE_IDLE);
  EXPECT_TRUE(TargetAttachCamera::ms_bEnableZoom);
}

TEST_F(ControllerTest, OfTwoFingersOnTheStickTheFirstSteers) {
  open(kStick);
  run(6);
  const engine::Vec2 middle(engine::UiCamera::first()->worldToScreen(stick().object().position()));
  // Unlike stickFinger this doesn't step the world, so the events of both fingers arrive together
  // in the next step.
  const auto touch = [&](engine::InputEvent::Type type, int id, engine::Vec2 offset) {
    input.add({.type = type, .id = id, .position = middle + offset});
  };
  using enum engine::InputEvent::Type;
  touch(FingerDown, 0, {0, 0});
  touch(FingerDown, 1, {40, 0});
  world.step(0.02f);
  // The fingers pull in opposite directions, 30 pixels up and 30 down. If the second one steered,
  // z would shrink.
  touch(FingerMove, 0, {0, 30});
  touch(FingerMove, 1, {40, -30});
  EXPECT_GT(walked(0.5f).z, 0.3f);
  // Lifting the second finger must not end the steering of the first, which is still down.
  touch(FingerUp, 1, {40, -30});
  EXPECT_GT(walked(0.5f).z, 0.5f);
  touch(FingerUp, 0, {0, 30});
}

TEST_F(ControllerTest, WindowsBlockTheStickEachForItselfAndSwitchTheHandOff) {
  open(kStick);
  run(6);
  pushStick({0, 30});
  run(0.3f);
  // Two windows close the stick, so it takes two calls with true to open it: after the first it is
  // still off, after the second it is on. The third is surplus. If it were counted, the single
  // false at the end would merely cancel it and leave the stick on.
  stick().SetCollider(false);
  stick().SetCollider(false);
  run(0.1f);
  EXPECT_FALSE(ann().IsPathAlive()) << "a window in front of the finger stops the avatar";
  stick().SetCollider(true);
  EXPECT_FALSE(stick().object().get<engine::TouchArea>()->enabled());
  stick().SetCollider(true);
  stick().SetCollider(true);  // one too many counts nothing
  EXPECT_TRUE(stick().object().get<engine::TouchArea>()->enabled());
  stick().SetCollider(false);
  EXPECT_FALSE(stick().object().get<engine::TouchArea>()->enabled());
}

TEST_F(ControllerTest, ADialogInFrontOfTheFingerStopsTheAvatar) {
  open(kStick);
  run(6);
  pushStick({0, 30});
  run(0.3f);
  // The dialog shares the stick's parent and layer, so both are seen by the same UI camera. Its
  // size and its depth of 10 put it over the finger.
  engine::SceneObject* dialog = world.create("Dialog", stick().object().parent());
  dialog->setLayer(5);
  dialog->add<engine::Widget>()->setSize({1280, 720});
  dialog->get<engine::Widget>()->setDepth(10);
  dialog->add<engine::TouchArea>();
  run(0.1f);
  EXPECT_EQ(walked(0.5f), Vec3(0));
  dialog->destroy();
  EXPECT_GT(walked(0.5f).z, 0.3f) << "the finger is still there";
}

TEST_F(ControllerTest, ATapGoesToWhatLiesBelowTheFinger) {
  open(
      R"(, {"name": "Shop", "at": [3, 0.5, 0], "layer": 15, "BoxCollider": {}, "MMOPropButton": {"m_fExcuteDistance": 1}},
    {"name": "Bench", "at": [-3, 0.25, 0], "layer": 16, "BoxCollider": {"size": [1, 0.5, 1]},
      "MMOLocalProp": {"Idx": 5, "playPos": ["Left", "Right"]},
      "children": [{"name": "Left", "at": [-0.4, 0.3, 0]}, {"name": "Right", "at": [0.4, 0.3, 0]}]})");
  // The bench must be known to the manager, since DoRideLocalProp further down names it only by
  // its Idx, 5.
  MMOActorManager::AddMMOLocalProp(world.findFirst<MMOLocalProp>());
  run(6);
  ann().SetPosImm3({0, 0, 0});
  run(4);
  int opened = 0;
  world.findFirst<MMOPropButton>()->GetOnButton().handlers.add([&opened] { ++opened; });
  // The shop is at x 3 and works from a distance of 1. From x 0 the tap only sets the avatar
  // walking, and the shop opens once he is near x 2.
  tap({3, 1, 0});
  EXPECT_EQ(opened, 0) << "it is too far away";
  run(3);
  EXPECT_EQ(opened, 1) << "the avatar has gone there";
  EXPECT_NEAR(ann().GetRenderPos().x, 2, 0.2f);

  // Right is at x -2.6 and Left at -3.4. Right is nearer both to this tap and to the avatar, who
  // comes from x 2.
  tap({-2.7f, 0.5f, 0});
  run(5);
  ASSERT_TRUE(ann().GetRidingLocalProp());
  EXPECT_EQ(ann().GetRidingLocalProp()->GetSeatOf(ann())->name(), "Right") << "the nearest place";
  tap({0, 0, 3});
  run(1);
  EXPECT_FALSE(ann().GetRidingLocalProp());

  // Friends keep their places.
  using message::VillageUser;
  // The order matters, because whoever sits down stays. In the first round player 3 takes Right
  // and leaves Left to Ann; in the second player 2 takes Left as well, and the bench is full.
  for (const std::int32_t taken : {1, 0}) {
    ann().SetPosImm3({0, 0, 0});
    run(4);
    manager().CreatePlayerActor({VillageUser{.idx = 2 + taken, .look = {.record = MMOUserCustomData()}}, false, 0, {}});
    EXPECT_TRUE(MMOActorManager::GetMMOActorPlayer(2 + taken)->DoRideLocalProp(5, taken));
    tap({-2.7f, 0.5f, 0});
    run(5);
    EXPECT_EQ(ann().IsRidingLocalProp(), taken == 1);
    if (!ann().IsRidingLocalProp()) continue;
    EXPECT_EQ(ann().GetRidingLocalProp()->GetSeatOf(ann())->name(), "Left");
    // Ann has to get off, or Left would still be hers when player 2 wants it.
    tap({0, 0, 3});
    run(1);
  }
}

TEST_F(ControllerTest, WhoStandsBehindAStallCanTapHisWayOut) {
  StoredOptions::ms_bTouchMoveMode = true;
  // The stall fills z -2.1 to -1.1, between the camera and the avatar at z 0, so a tap on the
  // ground near him passes through it. The middle of its name is at (1.5, 1.45, -1.6), where the
  // last tap goes.
  open(R"(, {"name": "Stall", "at": [0, 1, -1.6], "layer": 15, "BoxCollider": {"size": [2, 2, 1], "trigger": true},
    "MMOPropButton": {"m_fExcuteDistance": 3}, "children": [
      {"name": "Name", "at": [1.5, 0.45, 0], "layer": 5, "SphereCollider": {"radius": 0.4, "trigger": true},
        "MMONPCName": {"m_kPropButton": "/Stage/Stall"}}]})");
  run(6);
  // Stops what is left of the walk out of the portal, which could otherwise carry him on from the
  // place set next.
  ann().DoMoveStopAndStopPathFind();
  ann().SetPosImm3({0, 0, 0});
  run(4);
  int opened = 0;
  world.findFirst<MMOPropButton>()->GetOnButton().handlers.add([&opened] { ++opened; });
  tap({0.5f, 0, 0.3f});
  EXPECT_EQ(opened, 0);
  EXPECT_TRUE(ann().IsPathAlive());
  run(2);
  tap({-0.9f, 0.3f, -2});
  EXPECT_EQ(opened, 1) << "farther from him it is there";
  tap({1.5f, 1.45f, -1.6f});
  EXPECT_EQ(opened, 2) << "and so is its name";
}

TEST_F(ControllerTest, ASignBeforeTheFaceIsOutOfTheWay) {
  // The shop has no collider of its own, so a tap can reach it only through its name.
  open(R"(, {"name": "Shop", "layer": 15, "MMOPropButton": {"m_fExcuteDistance": 9}},
    {"name": "Name", "at": [0, 1.57, -1.81], "layer": 5, "SphereCollider": {"radius": 0.35, "trigger": true},
      "MMONPCName": {"m_kPropButton": "/Stage/Shop"}, "children": [
        {"name": "Sign", "size": 0.01, "Panel": {}, "SpriteWidget": {"size": [70, 70]}}]})");
  run(6);
  int opened = 0;
  world.findFirst<MMOPropButton>()->GetOnButton().handlers.add([&opened] { ++opened; });
  const engine::Panel& sign = *world.findFirst<MMONPCName>()->object().getBelow<engine::Panel>();
  for (const bool before : {true, false}) {
    // At x 0 he stands behind the sign as the camera sees it, and at 1.2 beside it. The hidden
    // sign comes first, so the count is 0 and then 1.
    ann().SetPosImm3({before ? 0.0f : 1.2f, 0, 0});
    run(5);
    EXPECT_FLOAT_EQ(sign.alpha(), before ? 0 : 1);
    tap({0, 1.57f, -1.81f});
    EXPECT_EQ(opened, before ? 0 : 1);
  }
}

// Signs are drawn above all, so one behind the avatar covers it, too. Others may show on the panel that it is on.
TEST_F(ControllerTest, ASignBehindTheFaceGoesAloneOrStays) {
  // Own has a panel to itself and can fade alone. Shared is drawn on the panel of Signs, and
  // fading that would take everything else on it away too.
  open(R"(, {"name": "Signs", "Panel": {}, "children": [
    {"name": "Own", "at": [0, 0.33, 1.81], "size": 0.01, "Panel": {}, "SpriteWidget": {"size": [70, 70]}},
    {"name": "Shared", "at": [0, 0.33, 1.81], "size": 0.01, "SpriteWidget": {"size": [70, 70]}}]})");
  run(6);
  ann().SetPosImm3({0, 0, 0});
  run(5);
  for (const bool own : {true, false}) {
    SignFade fade;
    fade.SetSign(*world.findObject(own ? "Own" : "Shared"));
    // Process is called by hand without stepping the world, often enough for the fade to come to
    // its end.
    for (int i = 0; i < 60; ++i) fade.Process(world);
    EXPECT_EQ(fade.IsThere(), !own);
  }
  EXPECT_FLOAT_EQ(world.findObject("Own")->get<engine::Panel>()->alpha(), 0);
  EXPECT_FLOAT_EQ(world.findObject("Signs")->get<engine::Panel>()->alpha(), 1);
}

// It is drawn above the avatar, which hides who stands behind it.
TEST_F(ControllerTest, ANoticeBehindTheAvatarTakesItsTapsOnce) {
  open(
      R"(, {"name": "Notice", "layer": 9, "at": [0, 0.3, 0.4], "BoxCollider": {"size": [0.9, 0.5, 0.1], "trigger": true},
    "Button": {}})");
  run(6);
  ann().SetPosImm3({0, 0, 0});
  run(5);
  int taken = 0;
  world.findFirst<engine::Button>()->onClicked.handlers.add([&taken] { ++taken; });
  // The tap is on the avatar. The camera looks down from behind him, so the line through height
  // 0.7 at z 0 is lower by z 0.4, where the notice reaches up to 0.55.
  tap({0, 0.7f, 0});
  EXPECT_EQ(taken, 1);
}

TEST_F(ControllerTest, ASteeringThumbTapsNothingBehindTheStick) {
  // The shop's box lies under the whole view and works from a distance of 100, so a tap that got
  // past the stick would open it at once.
  open(std::string(kStick) + R"(, {"name": "Shop", "at": [0, 0, 0], "layer": 15, "BoxCollider": {"size": [60, 1, 60]},
    "MMOPropButton": {"m_fExcuteDistance": 100}})");
  run(6);
  int opened = 0;
  world.findFirst<MMOPropButton>()->GetOnButton().handlers.add([&opened] { ++opened; });
  pushStick({0, 30});
  EXPECT_EQ(opened, 0);
  EXPECT_NE(walked(1), Vec3(0));
  stickFinger(engine::InputEvent::Type::FingerUp, {0, 30});
  run(0.3f);
  tap({2, 0.5f, 2});
  EXPECT_EQ(opened, 1) << "beside the stick it is there";
}

TEST_F(ControllerTest, WhoLocksTheControlLiftsOnlyHisOwnLock) {
  open(kStick);
  run(6);
  controller().SetLock(eControlLock::Fishing, true);
  controller().SetLock(eControlLock::Shop, true);
  controller().SetLock(eControlLock::Shop, false);
  // Enabling the control in general doesn't lift the lock that Fishing still holds.
  controller().SetEnable(true);
  controller().Jump();
  EXPECT_FALSE(ann().IsJump());
  pushStick({0, 30});
  EXPECT_EQ(walked(0.5f), Vec3(0));
  // The finger has been down since before the lock was lifted, and steers without a new touch.
  controller().SetLock(eControlLock::Fishing, false);
  EXPECT_GT(walked(0.5f).z, 0.5f);
}

TEST_F(ControllerTest, AFrozenAvatarThawsAfterFiveSeconds) {
  open();
  run(6);
  controller().JustAction(MMO_ACTOR_ACTION_FREEZE, 0);
  // At 4.8 seconds both the greeting and the jump are still ignored. The 0.3 seconds that follow
  // bring it to 5.1, past the limit.
  run(4.8f);
  controller().JustAction(MMO_ACTOR_ACTION_HI, 0);
  controller().Jump();
  EXPECT_EQ(ann().GetCurAniState(), MMO_ACTOR_ANISTATE_IDLE);
  run(0.3f);
  controller().JustAction(MMO_ACTOR_ACTION_HI, 0);
  EXPECT_EQ(ann().GetCurAniState(), MMO_ACTOR_ANISTATE_ACTION_HI);
  controller().Jump();
  EXPECT_TRUE(ann().IsJump());
}

TEST_F(ControllerTest, SittingDownAgainStandsUp) {
  open();
  run(6);
  controller().JustAction(MMO_ACTOR_ACTION_SIT, 0);
  EXPECT_EQ(ann().GetCurAniState(), MMO_ACTOR_ANISTATE_ACTION_SIT);
  // The same call as before: the controller turns it into standing up because the avatar already
  // sits.
  controller().JustAction(MMO_ACTOR_ACTION_SIT, 0);
  EXPECT_EQ(ann().GetCurAniState(), MMO_ACTOR_ANISTATE_ACTION_STANDUP);
}

}  // namespace
}  // namespace client
