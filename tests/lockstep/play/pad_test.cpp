/*
 * Drives the on-screen pad with simulated fingers and checks which actions reach a player. A touch
 * goes from finger() into the scene's input, through the pad and InputControl into a single-player
 * match, and comes back some frames later as Action_ calls on hero. The Input_ calls, counted in
 * hero.shown, answer the touch itself, so shown can change while angle and speed still wait.
 * finger() also runs one frame, which counts towards the waiting times in the tests.
 */
#include "engine/files/files.h"
#include "engine/scene/class_info.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/panel.h"
#include "fixed/frame_timer.h"
#include "lockstep/play/classes.h"
#include "lockstep/play/input_control.h"
#include "lockstep/play/lockstep_manager.h"
#include "lockstep/play/pad_root.h"
#include "tests/engine/ui/ui_scene.h"
#include "tests/lockstep/two_figures.h"
#include "ui/classes.h"
#include "ui/panel_changer.h"

namespace client {
namespace {

constexpr engine::Vec2 kStick{-464, -194}, kA{552, -248}, kC{490, -138};  // where the pad's parts stand

struct Game : engine::Component, TwoFigures {};

struct Screen : PanelBase {
  std::vector<float> angles;
  void JoystickAngle(float fAngle) override { angles.push_back(fAngle); }
  static void describe(engine::Description& d) { PanelBase::describe(d); }
};

// A player alone with the client's own pad; each frame is a game frame.
class PadTest : public engine::UiScene {
 protected:
  // The classes must be registered before add() reads JSON that names them. The static switches
  // outlive a test, and the test with four arrows changes one of them, so they are set anew here.
  PadTest() {
    engine::registerClasses<Screen>();
    RegisterInterfaceClasses();
    RegisterLockStepClasses();
    world.templates().setSource(
        [](const std::string& name) { return engine::readFile(CLIENT_ROOT "/content/" + name + ".json"); });
    PadRoot::ms_bEnable = true;
    PadRoot::SetUseAnalogStick(true);
    LockStepManager::ms_singleGame = true;
    pad = add(R"({"name": "Pad", "include": "ui/pad"})")->get<PadRoot>();
    game = world.create("Game")->add<Game>();
    auto* match = game->object().add<LockStepManager>();
    match->SetSimulator(game);
    // hero is not one of game's two figures. It takes the actions of player 0, but Simulate does
    // not step it, so its position stays where it is.
    InputControl::Instance()->AddPlayer(0, &hero);
    match->PrepGameStart();
    match->GameStart();
    run(2);
  }
  void run(int frames) {
    for (int i = 0; i < frames; ++i) world.step(0.02f, 1);
  }
  void finger(engine::InputEvent::Type type, engine::Vec2 units, int id = 0) {
    input.add({type, id, pixels(units)});
    run(1);
  }
  void down(engine::Vec2 units, int id = 0) { finger(engine::InputEvent::Type::FingerDown, units, id); }
  void move(engine::Vec2 units, int id = 0) { finger(engine::InputEvent::Type::FingerMove, units, id); }
  void up(engine::Vec2 units, int id = 0) { finger(engine::InputEvent::Type::FingerUp, units, id); }

  engine::Style style{*engine::readFile(CLIENT_ROOT "/content/ui/style.json")};
  PadRoot* pad = nullptr;
  Game* game = nullptr;
  Figure hero;
};

TEST_F(PadTest, TheStickSteersOneToTwoTurnsLater) {
  down(kStick + engine::Vec2(20, 10));
  run(5);
  EXPECT_TRUE(hero.speed.IsZero());  // the finger only rests there
  // From where the finger came down this is (3, 0), straight to the right, hence the right angle
  // below. Measured from the stick's centre, (23, 10) would be about 66 degrees.
  move(kStick + engine::Vec2(23, 10));
  EXPECT_EQ(hero.shown, 1);
  EXPECT_TRUE(hero.speed.IsZero());
  run(4);
  EXPECT_EQ(hero.angle, IFloat::RightAngle);
  EXPECT_FALSE(hero.speed.IsZero());
  move(kStick + engine::Vec2(20, -300));
  const engine::SceneObject* knob = pad->object().find("Anchor/AnalogStick/MoveObject/Arrow");
  EXPECT_NEAR(knob->localPosition().y, -93.6f, 0.1f);  // on the rim
  run(4);
  up(kStick);
  run(4);
  EXPECT_EQ(hero.angle, IFloat::HalfMaxDeg);
  EXPECT_TRUE(hero.speed.IsZero());
  EXPECT_EQ(hero.shown, 2);
}

TEST_F(PadTest, ButtonsTapHoldAndRelease) {
  down(kA);
  run(6);
  EXPECT_EQ(hero.taps[0], 1);
  EXPECT_EQ(hero.held, 1);
  up(kA);
  run(4);
  EXPECT_EQ(hero.held, 0);
  down(kC);
  run(1);
  up(kC);
  run(5);
  EXPECT_EQ(hero.taps[2], 1);

  // A script taps within one frame.
  hero.held = 1;
  // held was set by hand, so its return to 0 shows that the release arrives too, although no frame
  // lies between press and release.
  InputControl::Instance()->OnPressAButton();
  InputControl::Instance()->OnReleaseAButton();
  run(6);
  EXPECT_EQ(hero.taps[0], 2);
  EXPECT_EQ(hero.held, 0);
}

TEST_F(PadTest, WhatIsLetGoWhileThePadIsOffIsReleasedWhenItIsOnAgain) {
  down(kStick);
  move(kStick + engine::Vec2(0, 50));
  down(kA, 1);
  run(6);
  pad->SetEnablePad(false);
  EXPECT_FLOAT_EQ(pad->object().get<engine::Panel>()->alpha(), 0.2f);
  up(kStick);
  up(kA, 1);
  run(6);
  // Both fingers are up by now, yet the hero goes on, because lifting them has no effect while the
  // pad is off. The release follows once it is on again, and the tap made in between is dropped,
  // so taps[0] stays 1.
  EXPECT_EQ(hero.held, 1);
  EXPECT_FALSE(hero.speed.IsZero());
  down(kA);
  up(kA);
  pad->SetEnablePad(true);
  run(6);
  EXPECT_EQ(hero.held, 0);
  EXPECT_TRUE(hero.speed.IsZero());
  EXPECT_EQ(hero.taps[0], 1);

  // A finger that stays is not let go.
  down(kA);
  run(6);
  pad->SetEnablePad(false);
  run(6);
  pad->SetEnablePad(true);
  run(6);
  EXPECT_EQ(hero.held, 1);
  up(kA);
  run(6);
  EXPECT_EQ(hero.held, 0);
}

TEST_F(PadTest, FourArrowsMakeEightDirections) {
  PadRoot::SetUseAnalogStick(false);
  const struct {
    engine::Vec2 place;
    int angle;
  } touches[] = {{{0, 60}, 0},    {{40, 50}, 45},   {{60, 5}, 90}, {{50, -50}, 135},
                 {{-60, 0}, -90}, {{-40, 40}, -45}, {{0, 35}, 0},  {{89, 0}, 90}};
  for (const auto& touch : touches) {
    // None of the touches gives this angle, so one left over from the round before cannot pass for
    // the new one.
    hero.angle = IFloat::iThousand;
    down(kStick + touch.place);
    run(4);
    EXPECT_EQ(hero.angle, IFloat::Create(touch.angle)) << touch.place.x << " " << touch.place.y;
    up(kStick + touch.place);
    run(4);
    EXPECT_TRUE(hero.speed.IsZero());
  }
  // Together with the last two touches above, this bounds the arrows: 35 up and 89 to the right
  // still count, 30 to the right and 95 up do not.
  for (const engine::Vec2 outside : {engine::Vec2(30, 0), engine::Vec2(0, 95)}) {
    down(kStick + outside);
    run(4);
    EXPECT_TRUE(hero.speed.IsZero());
    up(kStick + outside);
  }
  // Opposite ways cancel each other.
  down(kStick + engine::Vec2(0, 60));
  down(kStick + engine::Vec2(0, -60), 1);
  run(4);
  EXPECT_TRUE(hero.speed.IsZero());
}

TEST_F(PadTest, AScreenAboveTheGameTakesTapsAndSteps) {
  add(R"({"name": "Screens", "PanelChanger": {"m_listWindow": ["Screen"]}, "children": [
        {"name": "Screen", "Screen": {"m_eType": "Panel_Ready"}}]})");
  run(1);
  PanelChanger::OpenPanel(0);
  down(kA);
  run(6);
  // The screen keeps the tap from the hero but not the hold, so held is set while taps[0] stays 0.
  EXPECT_EQ(hero.taps[0], 0);
  EXPECT_EQ(hero.held, 1);
  up(kA);

  // The next pad lays its own StickMode over the included one. The old pad goes first, and the
  // pointer pad must not be used from here on.
  pad->object().destroyNow();
  add(R"({"name": "Pad", "include": "ui/pad", "children": [{"name": "Anchor", "children": [
        {"name": "AnalogStick", "AnalogMoveHandler": {"StickMode": 1}}]}]})");
  run(1);
  down(kStick);
  // 25 moves of one frame, 0.02 seconds each, make half a second, in which the screen hears three
  // steps. The moves go straight up, so the angles are 0.
  for (int i = 1; i <= 25; ++i) move(kStick + engine::Vec2(0, i));
  up(kStick);
  const auto* screen = world.findFirst<Screen>();
  EXPECT_EQ(screen->angles, std::vector<float>(3, 0));  // in half a second
}

}  // namespace
}  // namespace client
